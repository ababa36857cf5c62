/*
 * Passes three lessons and no closing rows. In the third, the gem block in cell 31 moves two
 * columns left and drops into the gap at 21.
 */
#include "screen/guide/scripts/EventsTutorial.h"

namespace game {

EventsTutorial::EventsTutorial()
    : TutorialScript({lessons::FillTheGap(),
                      lessons::FillTheNextGap(),
                      {.rows = {"...33..1",  //
                                "PBbbb.1b",  //
                                "Yyyy.1bb",  //
                                "Rrr.1bbb"},
                       .slide = {31, 21},
                       .minStackHeight = 4,
                       .showsGoals = true}},
                     {}) {}

}  // namespace game
