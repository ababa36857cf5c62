#pragma once
#include <string_view>

#include "canvas/Image.h"
#include "canvas/Label.h"
#include "controls/Button.h"
#include "menus/settings/MiniGameEntry.h"
#include "minigames/pages/LevelTrack.h"
#include "modes/minigames/MiniGameUnlocks.h"
#include "motion/Animator.h"

namespace game {

// The face of a card whose game is open: the way through its levels, how it is played, and the way in.
class OpenMiniGame : public MiniGameEntry {
 public:
  engine::Ref<LevelTrack> track;
  engine::Ref<engine::Label> goal;  // in place of the track, for a game without levels
  engine::Ref<engine::Object> how, isNew, passed;
  Fields(picture, kind, title, percent, loading, bar, button, track, goal, how, isNew, passed)

  void Show(MiniGameType game);
  void ShowStatus(MiniGameStatus status);
  void EachFrame(double seconds) override;
  bool Operate(std::string_view operation, std::string_view argument) override;  // "play" or "how"

 protected:
  engine::Json Place() const override;
  void Play() override;

 private:
  void Explain();
};

// A mini game in the list. While it is locked its card lies under water and says what opens it; the next one
// to open also shows how far the player is.
class MiniGameCard : public engine::Component, public engine::Operator {
 public:
  engine::Ref<OpenMiniGame> open;
  engine::Ref<engine::Object> locked, progress;
  engine::Ref<engine::Image> picture, bar;
  engine::Ref<engine::Label> name, needed, count;
  Fields(open, locked, progress, picture, bar, name, needed, count)

  void Show(MiniGameType game, int place);
  MiniGameType Game() const { return _game; }
  MiniGameStatus Status() const { return MiniGameUnlocks::StatusOf(_game); }
  // What has happened since the player was last here, as he sees it.
  engine::Task<> Uncover();
  engine::Task<> Celebrate();

  bool Operate(std::string_view operation, std::string_view argument) override;  // "locked": it stays shut

 private:
  void ShowNeeded(int place);
  engine::Task<> Play(std::string_view clip);
  void Become(MiniGameStatus status);

  MiniGameType _game = MiniGameType::None;
};

}  // namespace game
