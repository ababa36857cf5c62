/*
 * Turns a player's results and answers into two ability grades, one from the best and average
 * score, one from the first round and what a new player said. Both take the same path:
 * WeightedScore picks the configured factors that can be judged, Bucket or Answered gives each its
 * points, and the weighted mean goes through Bucket once more to become the grade. PlayerProfile
 * supplies the results and keeps the grades, and Reports hears of a grade only when it changes.
 */
#include <algorithm>
#include <cctype>
#include <span>

#include "host/beans/Ability.h"
#include "host/topics/VantorConfig.h"
#include "state/GameGlobals.h"
#include "state/LogHelper.h"
#include "state/PlayerProfile.h"
#include "state/neighbours/Reports.h"

namespace game {

namespace {

// Each bound ends the bucket below it; whoever reaches the last bound stays in the last bucket.
template <class Bound>
std::optional<int> Bucket(double value, std::span<const Bound> bounds, std::span<const int> results) {
  if (bounds.empty()) return {};
  // Takes the first bound above the value, so the bounds must ascend. A value equal to a bound
  // belongs to the next bucket: with bounds 10, 50, 100 and results 1, 2, 3, a 9 gives 1 and a 10
  // gives 2.
  auto above = std::ranges::find_if(bounds, [&](Bound bound) { return value < bound; });
  // Past the last bound the search ends at 3 in that example; the cut to 2 keeps 100 and more in
  // the bucket of 50 to 99.
  auto place = std::min(static_cast<size_t>(above - bounds.begin()), bounds.size() - 1);
  if (place >= results.size()) return {};
  return results[place];
}

// The answer's place in selection picks the result at the same place. An unlisted answer, or one
// without a result, gives nothing.
std::optional<int> Answered(std::string_view answer, std::span<const std::string> selection,
                            std::span<const int> results) {
  auto place = static_cast<size_t>(std::ranges::find(selection, answer) - selection.begin());
  if (place >= selection.size() || place >= results.size()) return {};
  return results[place];
}

std::string_view AnswerOfPlayer() {
  switch (PlayerProfile::UserSelectedAbility()) {
    case PlayerAbility::UserAbility::Pro:
      return "pro";
    case PlayerAbility::UserAbility::New:
      return "new";
    case PlayerAbility::UserAbility::UnSelected:
      return "unselected";
    default:
      // GetNewUserAbilityScore compares with exactly this spelling to leave the factor out, so
      // both must change together.
      return "unknow";
  }
}

// The mean of what each factor gives, by weight. Factors that can't be judged yet have no say.
class WeightedScore {
 public:
  template <class T>
  WeightedScore(const std::vector<T>& factors, auto weight, auto isReady, auto judge) {
    // Only ready factors count towards the total. Grades 4 and 2 with weights 1 and 3 give (4 * 1
    // + 2 * 3) / 4 = 2.5; if the second isn't ready, the first alone gives 4.
    int total = 0;
    for (auto& factor : factors)
      if (isReady(factor)) total += weight(factor);
    // With no ready factor the score stays 0 and the division below is never reached.
    if (total == 0) return;
    for (auto& factor : factors) {
      auto result = isReady(factor) ? judge(factor) : std::nullopt;
      // A ready factor without a result adds nothing, but its weight is still in the total and
      // lowers the mean.
      if (result) _score += static_cast<float>(*result * weight(factor)) / static_cast<float>(total);
    }
  }
  operator float() const { return _score; }

 private:
  float _score = 0;
};

}  // namespace

int VantorConfig::GetHistoryRoundCount() {
  auto& factors = AudienceAbilityGradeStrategyConfig()->AbilityFactor.factor_list;
  auto average = std::ranges::find(factors, "maingame_average_score", &Factor::factor);
  // Falls back to 10 rounds when the average score is not among the factors.
  return average == factors.end() ? 10 : average->round_count;
}

float VantorConfig::GetAbilityScore() {
  return WeightedScore(
      AudienceAbilityGradeStrategyConfig()->AbilityFactor.factor_list,
      [](const Factor& factor) { return factor.weight; },
      [this](const Factor& factor) {
        // Other factor names are never ready, so the judge below may take everything but the best
        // score for the average.
        if (factor.factor == "maingame_best_score") return PlayerProfile::BestScore() > 0;
        return factor.factor == "maingame_average_score" &&
               PlayerProfile::HistoryScoreCount() >= GetHistoryRoundCount();
      },
      [](const Factor& factor) {
        double value = factor.factor == "maingame_best_score" ? PlayerProfile::BestScore()
                                                              : PlayerProfile::HistoryScoreAverage();
        return Bucket<int>(value, factor.grade_range, factor.grade_score);
      });
}

void VantorConfig::SetAudienceAbilityGrade() {
  auto& grades = AudienceAbilityGradeStrategyConfig()->AbilityGrade;
  // No grade ranges, or too few grades for the range reached, gives grade 0.
  int grade = Bucket<float>(GetAbilityScore(), grades.grade_score_range, grades.grade).value_or(0);
  int old = PlayerProfile::AudienceAbilityGrade();
  LogHelper::LogFormat("AudienceAbilityGrade grade: {}, before: {}", grade, old);
  if (grade == old) return;
  // Saved before the report goes out, so whoever handles it gets the old grade as argument and can
  // read the new one from the profile.
  PlayerProfile::SetAudienceAbilityGrade(grade);
  Reports::Get().AbilityGradeChanged(old);
}

float VantorConfig::GetNewUserAbilityScore() {
  return WeightedScore(
      NewUserAudienceAbilityGradeStrategyConfig()->AbilityFactor.FactorList,
      [](const NewUserFactor& factor) { return factor.Weight; },
      [](const NewUserFactor& factor) {
        // Keeps negative weights from shrinking the total or bringing it to 0.
        if (factor.Weight <= 0) return false;
        if (factor.Factor == "first_round_score") return PlayerProfile::BestScore() > 0;
        // "unselected" passes, so not choosing can earn points too if Selection lists it.
        if (factor.Factor == "new_user_selected") return AnswerOfPlayer() != "unknow";
        // These two are ready from the start: no clears yet counts as 0, and a slide not yet
        // solved as "unsolved".
        return factor.Factor == "first_round_eliminate_count" || factor.Factor == "first_slide_question";
      },
      [](const NewUserFactor& factor) {
        if (factor.Factor == "first_round_score")
          return Bucket<int>(PlayerProfile::BestScore(), factor.GradeRange, factor.GradScore);
        if (factor.Factor == "new_user_selected")
          return Answered(AnswerOfPlayer(), factor.Selection, factor.GradScore);
        if (factor.Factor == "first_slide_question")
          return Answered(PlayerProfile::FirstEliminateSlideNumber() == 1 ? "solved" : "unsolved",
                          factor.Selection, factor.GradScore);
        int cleared = PlayerProfile::FirstRoundClears(GameGlobals::Round.clearingSlides);
        return Bucket<int>(cleared, factor.GradeRange, factor.GradScore);
      });
}

void VantorConfig::SetNewUserAudienceAbilityGrade(bool isGameOver) {
  auto& grades = NewUserAudienceAbilityGradeStrategyConfig()->AbilityGrade;
  float score = GetNewUserAbilityScore();
  int grade = Bucket<float>(score, grades.GradeScoreRange, grades.Grade).value_or(0);
  LogHelper::LogFormat("NewUserAudienceAbilityGrade grade: {}", grade);
  if (grade != PlayerProfile::NewUserAudienceAbilityGrade()) {
    PlayerProfile::SetNewUserAudienceAbilityGrade(grade);
    Reports::Get().NewUserAbilityGrade(grade);
  }
  // Stands outside the test above, because the score is reported at the end of a game even when
  // the grade stays the same.
  if (isGameOver) Reports::Get().NewUserAbility(score);
}

int VantorConfig::GetFirstRoundStepCount() {
  auto& factors = NewUserAudienceAbilityGradeStrategyConfig()->AbilityFactor.FactorList;
  auto first = std::ranges::find(factors, "first_round_eliminate_count", &NewUserFactor::Factor);
  // Gives -1 when the factor is missing or its weight is below 1, so callers must check before
  // they count steps.
  return first == factors.end() || first->Weight < 1 ? -1 : first->StepCount;
}

}  // namespace game
