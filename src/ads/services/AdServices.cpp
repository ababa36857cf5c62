/*
 * Translates what the mediation reports about an ad into the game's own records, so that reports
 * needn't know its types. Facts copies the ad's fields and passes its waterfall through AnswersOf,
 * which keeps the order of the networks.
 */
#include "ads/services/AdServices.h"

#include "adevents/records/Names.h"
#include "base/Strings.h"

namespace game {

AdFacts AdInfo::Facts() const {
  return {.unit = adUnit,
          .format = formatLabel,
          .network = network,
          .networkUnit = networkPlacement,
          .placement = placement,
          .requestId = requestId,
          .revenue = revenue,
          .answers = AnswersOf(waterfall)};
}

std::vector<AdAnswer> AnswersOf(const std::vector<adevents::NetworkResponse>& waterfall) {
  using State = adevents::NetworkResponse::State;
  std::vector<AdAnswer> answers;
  for (const adevents::NetworkResponse& response : waterfall) {
    // A state that is neither Loaded nor Failed becomes NotAsked.
    AdAnswer answer{.network = response.network,
                    .adapterVersion = response.adapterVersion,
                    .state = response.state == State::Loaded   ? AdAnswer::State::Loaded
                             : response.state == State::Failed ? AdAnswer::State::Failed
                                                               : AdAnswer::State::NotAsked,
                    .millis = response.latencyMillis};
    // Other answers keep an empty error.
    if (response.state == State::Failed)
      answer.error = {adevents::ErrorName(response.errorCode), response.errorMessage, response.errorMessage};
    answers.push_back(std::move(answer));
  }
  return answers;
}

bool IsGoogle(std::string_view network) {
  // Small letters first, so that "AdMob" and "ADMOB" both match. Part of the name is enough.
  std::string name = engine::InSmallLetters(network);
  return name.find("admob") != name.npos || name.find("google") != name.npos || name.find("adx") != name.npos;
}

}  // namespace game
