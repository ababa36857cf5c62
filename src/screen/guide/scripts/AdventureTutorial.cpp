/*
 * Supplies the three lessons of this tutorial and a table of explanations that _pausePhase walks
 * through, one entry for each pause that ends.
 */
#include "screen/guide/scripts/AdventureTutorial.h"

#include <algorithm>
#include <array>

#include "screen/guide/GuideVeil.h"

namespace game {

namespace {

// The empty last entry is where the walk comes to rest: it stands for having nothing more to
// explain.
constexpr std::array<AdventureTutorial::Pause, 5> pauses{{
    {"110038", GuideText::Type::Bottom, false, 1},                    // the full row
    {"110041", GuideText::Type::Bottom, true, 0},                     // the row that rises next
    {"110042", GuideText::Type::Above, false, 10},                    // the top of the board
    {"110043", GuideText::Type::Top, false, GuideVeil::wholeScreen},  // the score
    {},
}};

}  // namespace

AdventureTutorial::AdventureTutorial()
    : TutorialScript({lessons::FillTheGap(),
                      lessons::FillTheNextGap(),
                      {.rows = {"......Gg"}, .slide = {0}, .text = "110040", .minStackHeight = 3}},
                     {".Bbb.Ppp",  //
                      "Pp.BbbRr"}) {}

const AdventureTutorial::Pause& AdventureTutorial::CurrentPause() const {
  // The phase may run past the table, so it is held at the last entry.
  return pauses[std::min(static_cast<size_t>(_pausePhase), pauses.size() - 1)];
}

bool AdventureTutorial::IsGuideFinished(int step) const {
  // Both must be done, the slides and the reading: with five entries the phase has to reach 4.
  return TutorialScript::IsGuideFinished(step) && _pausePhase >= std::ssize(pauses) - 1;
}

}  // namespace game
