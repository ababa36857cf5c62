/*
 * Passes three lessons whose order matters: the second slides the two-cell block that the first
 * leaves over.
 */
#include "screen/guide/scripts/DefaultTutorial.h"

namespace game {

DefaultTutorial::DefaultTutorial()
    : TutorialScript({lessons::DropIntoTheGap(), {.rows = {"Ppp..Ppp"}, .slide = {9, 3}}, lessons::Cascade()},
                     {"Pp..Rrr.",  //
                      "YyBbb...",  //
                      "P..RrrBb"}) {}

}  // namespace game
