#include "modes/minigames/LeverRound.h"

#include <algorithm>
#include <optional>
#include <string>

#include "assets/Files.h"
#include "base/Strings.h"
#include "host/topics/RemoteRecord.h"
#include "modes/minigames/MiniGameUnlocks.h"
#include "state/MiniGameFacts.h"
#include "state/store/StoredValue.h"

namespace game {

namespace {

const RemoteRecord<Rhythms> rhythms{"topic-8ukp3qchb", [](const Topic& topic) {
                                      return topic.Whole<Rhythms>("content_strategy/single_lv_rhythm");
                                    }};

std::string_view NameOfMode(const MiniGameFacts& game) {
  if (game.isCollecting) return "CollectSurvival";
  return game.isRace ? "SpeedTask" : "SpeedSurvival";
}

std::vector<MiniGameSkillDescriptionData> ReadHints() {
  std::optional<std::string> text = engine::Files::Read(
      "Assets/AssetBundleGroup/MiniGame/Common/SkillDescription/skillDescription", ".json");
  engine::Json hints;
  if (!text || !engine::Json::TryParse(*text, hints)) return {};
  return engine::FromJson<std::vector<MiniGameSkillDescriptionData>>(hints);
}

}  // namespace

void LeverRound::Begin(MiniGameType game) {
  stack.Load(game, _rhythm.Begin(*rhythms));
  int level = levels.Level(game);
  if (level == 1 && MiniGameUnlocks::IsPassed(game)) levels.Set(game, level = 2);
  _difficulty = LeverDifficulty(game, _order.PlaceOf(game), level);
  _hints = ReadHints();
  streak.Begin(NameOfMode(FactsOf(game)), levels.Level(game), levels.Count(game), _rhythm.LossesInARow());
}

void LeverRound::Won(MiniGameType game) {
  _rhythm.Won(*rhythms);
  levels.Set(game, CountOn(levels.Level(game)));
}

const MiniGameSkillDescriptionData* LeverRound::Hint(MiniGameType game) {
  std::string name = KeyOf("", game), level = std::to_string(levels.Shown(game));
  auto hint = std::ranges::find_if(_hints, [&](const MiniGameSkillDescriptionData& known) {
    return engine::SameIgnoringCase(known.chapterName, name) && engine::SameIgnoringCase(known.lv, level);
  });
  return hint == _hints.end() ? nullptr : &*hint;
}

}  // namespace game
