/*
 * Translates the scenes of the guide plan into lessons, keeping their order, and hands them to the
 * base class with two closing rows. Scenes with an unknown id are left out, so there may be fewer
 * steps than scenes, or none at all.
 */
#include "screen/guide/scripts/MixTutorial.h"

#include <optional>

#include "state/PlayerProfile.h"

namespace game {

namespace {

std::optional<Lesson> LessonOf(const GuidePlan::Scene& scene) {
  switch (scene.id) {
    case 1:
      return lessons::DropIntoTheGap("110015");
    case 2:
      // Gg leaves column 2 for the gap at columns 6 and 7. After scene 1 its leftover Bb lies on
      // Gg and falls into columns 1 and 2, so that the bottom row fills from both sides.
      return Lesson{.rows = {"..Gg....",  //
                             "P..Yyy.."},
                    .slide = {10, 6},
                    .text = "110016",
                    .minStackHeight = 3};
    case 3:
      // The kind selects the shared cascade of five rows; any other kind gets the board of eight
      // rows below.
      if (scene.kind == "5lines_secondline_slide_combo2") return lessons::Cascade("110017");
      return Lesson{.rows = {"Pp.B....",  //
                             "G.BBbbRr",  //
                             "R.R.Yyyy",  //
                             "BbPB..RB",  //
                             "PppB.GPp",  //
                             ".GgPpBb.",  //
                             "Pp.YyyRG",  //
                             ".Bb.RGgg"},
                    .slide = {38, 28},
                    .text = "110017",
                    .minStackHeight = 8};
    case 4:
      // The stack height stays at 2, so the last row is still waiting. Bb moves to columns 2 and
      // 3, above that row's gap, and falls in once it rises; Pppp then comes down beside Yyyy and
      // fills a second row.
      return Lesson{.rows = {"Pppp....",  //
                             ".Bb.Yyyy",  //
                             "Pp..YyyB"},
                    .slide = {1, 2},
                    .text = "110018",
                    .showsReadyRow = true};
    default:
      return {};  // a tip that is shown later in the game, if at all
  }
}

std::vector<Lesson> LessonsOf(std::span<const GuidePlan::Scene> scenes) {
  std::vector<Lesson> lessons;
  // A step is an index into the result, so a scene that is skipped moves the later ones forward.
  for (const GuidePlan::Scene& scene : scenes)
    if (auto lesson = LessonOf(scene)) lessons.push_back(*std::move(lesson));
  return lessons;
}

}  // namespace

MixTutorial::MixTutorial(std::span<const GuidePlan::Scene> scenes)
    : TutorialScript(LessonsOf(scenes), {"Bbb..YBb",  //
                                         "..Gg.Ggg"}) {}

// After the third slide, which clears the most.
bool MixTutorial::NeedsIdleDelay() const {
  return PlayerProfile::IsInGuide() && PlayerProfile::GuideStep() == 3;
}

}  // namespace game
