#include "menus/level/LevelTuning.h"

#include <fmt/ranges.h>

#include "board/model/CurrentBoard.h"
#include "board/modes/GameMode.h"
#include "modes/journey/JourneyRound.h"
#include "modes/level/LevelLoop.h"
#include "modes/level/PlayedLevel.h"
#include "state/PlayerProfile.h"

namespace game {

namespace {

// How hard a level of the journey is meant to be, and why.
std::string Hardness(const JourneyHardness& hardness) {
  const JourneyHardness::Parts& parts = hardness.Last();
  return fmt::format("\nhardness {}: attempt {}, place on the map {}, streak {}\nin a row: {} won, {} lost",
                     parts.Sum(), parts.attempt, parts.place, parts.streak, hardness.WinsInARow(),
                     hardness.LossesInARow());
}

}  // namespace

bool LevelTuning::Operate(std::string_view operation, std::string_view) {
  if (operation == "tuning") {
    lines->Say(Figures());
    lines->Owner().Show(!lines->Owner().IsShown());
  } else if (operation == "win") {
    if (auto loop = dynamic_cast<LevelLoop*>(BaseGameLoop::Current())) loop->WinAtOnce();
  } else {
    return false;
  }
  return true;
}

std::string LevelTuning::Figures() {
  auto level = dynamic_cast<PlayedLevel*>(GameMode::Current().Goal());
  auto rows = level ? dynamic_cast<GoalRows*>(level->Rows()) : nullptr;
  if (!rows) return "";
  const LevelFigures& figures = level->figures;
  const PlayedLevel::Progress& way = level->HowFar();
  std::string lines = fmt::format(
      "script {}\nmissing {} ({} %)\nfree rows {}, escapes {}, near the top {} %\nslides {}, fragments {}\n"
      "helping rows {}, rescues {}\ngrade {}\nat least {} rows, {} % help\nlengths {}",
      level->Script(), way.missing, way.total > 0 ? way.missing * 100 / way.total : 0,
      CurrentBoard::FreeRows(), figures.escapes,
      figures.slides > 0 ? figures.slidesNearTop * 100 / figures.slides : 0, figures.slides,
      fmt::join(figures.hardFragments, ", "), figures.helpingRows - figures.rescues, figures.rescues,
      PlayerProfile::AudienceAbilityGrade(), rows->LowestStack(), rows->HelpChance(0),
      fmt::join(rows->LengthWeights(), ", "));
  bool isOnJourney = level == &JourneyRound::Instance().played;
  return isOnJourney ? lines + Hardness(JourneyRound::Instance().hardness) : lines;
}

}  // namespace game
