/*
 * Shows a round of the glass game and leads out of it. Started() fills the displays and listens to
 * the board's messages; Begin() starts the clock, which reports back through ShowTime(). A win or
 * a loss goes through End(), a panel's animation and an ad to the score dialog, while Leave() goes
 * back to the page at once. Both ways set _isOver first, which calms the danger sign and makes a
 * later "leave" do nothing.
 */
#include "minigames/depth/GlassRound.h"

#include <fmt/format.h>

#include <cmath>

#include "board/BoardModel.h"
#include "board/Requests.h"
#include "board/modes/GameMode.h"
#include "minigames/round/RoundReports.h"
#include "modes/minigames/MiniGameFacts.h"
#include "modes/minigames/MiniGameHub.h"
#include "scene/World.h"
#include "services/audio/ManagerAudio.h"
#include "services/dialogs/DialogController.h"
#include "state/AssetTools.h"
#include "state/GameGlobals.h"
#include "state/neighbours/Ads.h"

namespace game {

using namespace engine;

namespace {

constexpr int dangerousRows = 9;
constexpr int lastSeconds = 10;
// The bar moves on by one of these at a time: nobody sees less.
constexpr double barSteps = 420;

DepthRound& Round() { return MiniGameHub::Instance().depth; }

}  // namespace

void GlassRound::Started() {
  GameMode::Music music = GameMode::Current().BoardMusic();
  ManagerAudio::SetMusicVolume(music.volume);
  ManagerAudio::PlayMusic(music.name);
  ShowTime(DepthRound::Seconds(), DepthRound::Seconds());
  ShowRows();
  On<ClearRows>(Owner(), [this](const ClearRows& clear) {
    ShowRows();
    if (rowsMove) rowsMove->Play("count");
    if (mascot) mascot->React(clear.rows.size() > 1 ? "xingfen" : "wave");
  });
  On<WarnOfTop>(Owner(), [this](const WarnOfTop&) { ShowDanger(); });
  On<ShowLoss>(Owner(), [this](const ShowLoss&, Answer) { End(false); });
  On<ShowWin>(Owner(), [this](const ShowWin&, Answer) { End(true); });
}

// After Leave() this is the second call of Left() for the same round.
void GlassRound::Destroyed() { Round().Left(); }

void GlassRound::Begin() {
  // The clock belongs to the hub's round and not to this component, so the callback checks that
  // the component is still there.
  Round().StartClock([self = Ref(this)](double left, double all) {
    if (self) self->ShowTime(left, all);
  });
}

void GlassRound::ShowTime(double left, double all) {
  // Whole seconds, rounded down: 9.9 left is shown as 9 and already counts as low. SecondsPlayed()
  // and the score dialog use this number too.
  _left = static_cast<int>(left);
  // Rounded up to the next of 420 steps: 30.5 of 60 seconds make 213.5 steps, so the bar stands at
  // 214/420.
  if (bar) bar->Set(static_cast<float>(std::ceil(left / all * barSteps) / barSteps));
  if (seconds) seconds->Say(fmt::to_string(_left));
  if (fill) fill->SetSprite(_left < lastSeconds ? "minigame/fill-low" : "minigame/fill-time");
}

void GlassRound::ShowRows() {
  if (rows)
    rows->SayWords("130037", {{"0", fmt::to_string(GameGlobals::MiniGameClearedLines)},
                              {"1", fmt::to_string(DepthRound::Goal())}});
}

void GlassRound::ShowDanger() {
  bool isInDanger = BoardModel::StackHeight() >= dangerousRows && !_isOver;
  // The new state is stored even if there is no sign to show it. Only a change goes further, so
  // the sound and the worried mascot come once for each time the stack reaches nine rows.
  if (std::exchange(_isInDanger, isInDanger) == isInDanger || !danger) return;
  danger->Owner().Show();
  danger->Play(isInDanger ? "warn" : "calm");
  if (!isInDanger) return;
  ManagerAudio::PlaySound("tide_line");
  if (mascot) mascot->React("worried");
}

// --- its end ---

int GlassRound::SecondsPlayed() const { return DepthRound::Seconds() - _left; }

void GlassRound::End(bool isWon) {
  _isOver = true;
  // With _isOver set, the danger counts as past at any height, so a sign that still warns turns
  // calm.
  ShowDanger();
  if (mascot) mascot->React(isWon ? "newbest" : "jusang");
  ManagerAudio::PlaySound(isWon ? "ok" : "gameOver");
  std::string_view name = isWon ? "pass" : "fail";
  Object& panel = Owner().Part(name);
  panel.Show();
  panel.Part<Animator>().Play(name, [self = Ref(this), panel = Ref(&panel), isWon] {
    if (!self) return;
    panel->Hide();
    self->ShowResult(isWon);
    RoundReports::Played(self->SecondsHere());
  });
}

void GlassRound::ShowResult(bool isWon) const {
  // The text is made before the ad, for example "won 12", and the callback does not touch this
  // component. If the dialog does not open, the player still gets back to the page.
  MiniGameHub::Instance().ShowAd(isWon ? AdPlace::MiniGamePassed : AdPlace::MiniGameFailed,
                                 [told = fmt::format("{} {}", isWon ? "won" : "lost", _left)] {
                                   if (DialogController::Open("MiniGameScoreDialog", told)) return;
                                   MiniGameHub::Instance().ReturnToPage();
                                   World::Load("GameScene3");
                                 });
}

bool GlassRound::Operate(std::string_view operation, std::string_view) {
  if (operation != "leave") return false;
  if (!_isOver) Leave();
  // The operation counts as handled also after the end, when the panel and the result are already
  // on their way.
  return true;
}

// A round that is left counts neither as won nor as lost.
void GlassRound::Leave() {
  _isOver = true;
  MiniGameHub& hub = MiniGameHub::Instance();
  hub.ReportLeaving(SecondsPlayed());
  RoundReports::Played(SecondsHere());
  Round().Left();
  hub.ReturnToPage();
  // The scene's name is taken before the ad, and its assets are unloaded only after the call that
  // loads the other scene.
  hub.ShowAd(AdPlace::MiniGameLeft, [scene = FactsOf(CurrentMiniGame()).scene] {
    World::Load("GameScene3");
    AssetTools::UnloadSceneAsset(scene, false);
  });
}

}  // namespace game
