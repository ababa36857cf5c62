#pragma once
#include <string>
#include <string_view>

#include "minigames/lever/Act.h"
#include "minigames/lever/RoundFigures.h"
#include "minigames/round/MiniGameRound.h"

namespace game {

class Lever;
class LeverScreen;
class SinkingWorld;

// What happens above the stack: somebody's fate hangs on how high the blocks stand. A game derives from it,
// sits on its screen's object, and says what its character does:
//
//   Prepare      the scene stands; nobody plays yet
//   Begin        the player's turn comes; by itself it plays at once
//   GoesOn       the round begins, or goes on after a dialog
//   StandsStill  a dialog lies over it, or it is over
//   PlayFrame    each frame while it goes on
//   TimeIsUp     in most games the player has won by then
//
// Whoever sees the round decided asks Decide first, which only the first end passes, lets the character have
// his moment, and then calls ShowEnding:
//
//   if (!Decide(Ending::Lost)) return;
//   Act(*man, "man_fail", false, [this] { ShowEnding(true); });
class LeverStory : public MiniGameRound {
 public:
  enum class Ending { None, Won, Lost, Left };

  void Started() override;
  void EachFrame(double seconds) override;
  void Resumed() override;
  void Leave() override;

  bool IsPlaying() const;  // and nothing stands still
  Ending Decided() const { return _ending; }

  // Rows from the target line up to the top of the stack; below 0 while the stack is lower.
  float RowsAboveTarget() const;

 protected:
  // --- what each game says ---
  virtual void Prepare() {}
  void Begin() override { Play(); }
  virtual void GoesOn() {}
  virtual void StandsStill() {}
  virtual void PlayFrame(float /*seconds*/) {}
  virtual void Ticked(int /*secondsLeft*/) {}  // also while the round stands still, then with the same number
  virtual void TimeIsUp() = 0;
  virtual void WinAtOnce() { TimeIsUp(); }  // for testers

  // How the character is, from 0 to 1: how far he has come, and how long he can hold on.
  virtual float Way() const { return 0; }
  virtual float Stamina() const { return 0; }
  // What is gone of it: his strength, or the way before him. By this the round gets harder for who does well.
  virtual float Spent() const { return 1 - Stamina(); }

  // --- what it can do ---
  void Play();                 // the clock runs and the world sinks
  bool Decide(Ending ending);  // from now on it counts, whatever the player still sees of it
  // The panel "pass" or "fail", then gift, ad and result. Before its word comes the character has a moment to
  // himself, unless he had it already.
  void ShowEnding(bool hadHisMoment = false);
  void Warn(bool isInDanger);  // light round the screen

  LeverScreen& Screen() const;
  SinkingWorld& World() const;
  Lever& TheLever() const;
  int Seconds() const;  // of the whole round
  int SecondsLeft() const { return _left; }

 private:
  void Tick(int left);
  void Finish();
  void ShowBubble(std::string_view name);
  float TimePassed() const;  // from 0 to 1
  RoundFigures::Now FiguresNow() const;
  engine::Task<> Sink();
  void Count(bool isWon);
  std::string TakeGift();
  void Conclude();

  Ending _ending = Ending::None;
  bool _isOn = false, _wentOn = false, _wantsOut = false;
  int _left = 0, _tenths = 0;
  std::string _gift;  // that he has won; "" when there is none
  RoundFigures _figures;
};

}  // namespace game
