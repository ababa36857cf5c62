#include "menus/result/GameOverDialog.h"

#include "app/Tools.h"
#include "board/round/AdBreak.h"
#include "board/round/PlayerTags.h"
#include "board/round/RoundEnd.h"
#include "buses/Announce.h"
#include "buses/CommandQueue.h"
#include "buses/MessageQueue.h"
#include "canvas/Image.h"
#include "host/PlatformBridge.h"
#include "host/topics/RemoteRecord.h"
#include "menus/PlayThenLoop.h"
#include "menus/score/BestScorePeriod.h"
#include "menus/score/LargeScore.h"
#include "modes/journey/JourneyProgress.h"
#include "motion/Animator.h"
#include "motion/Tween.h"
#include "services/audio/ManagerAudio.h"
#include "services/phone/ManagerVibrator.h"
#include "state/Announcements.h"
#include "state/GameGlobals.h"
#include "state/ManagerLocalData.h"
#include "state/ModeOfPlay.h"
#include "state/PlayerProfile.h"
#include "state/neighbours/Reports.h"

namespace game {

using engine::Object;
using engine::Seconds;
using engine::Task;
using engine::Tween;

namespace {

constexpr double pauseBefore = 0.25;
constexpr float crownSeconds = 0.7f;  // the crown comes first, then the score
constexpr float pauseAfterCount = 0.3f;
constexpr float bestSeconds = 2.5f;  // a new best has this moment for itself
constexpr float idleSeconds = 8;     // Kip looks about that often
constexpr double jingleSeconds = 2.5, musicComesBack = 1.5;
constexpr float musicBehind = 0.5f;  // how loud it is behind the result

struct NextRoundButton {
  std::string face;  // "triangle", "newgame" or "continue"
  Fields(face)
  static NextRoundButton Read(const Topic& topic) {
    return {topic.Text("continue_button_ui/button_ui", "triangle")};
  }
};
RemoteRecord<NextRoundButton> nextRoundButton{"jrypr-1anc2nuzr"};

std::string Written(int score) {
  return BestScorePeriod::AreGoals() ? Tools::NumToStandard(score) : std::to_string(score);
}

}  // namespace

void GameOverDialog::Created() {
  _result = RoundEnd::Result();
  btnAgain->Hide();
  ManagerAudio::PauseBgm();
  JourneyProgress::Instance().FetchDue();  // while the player reads
  ShowBestScore();
  group->Show(!_result.isBest);
  groupNewBest->Show(_result.isBest);
  score->fontSize = LargeScore::FontSizeFor(_result.score);
  ShowScore(0);
}

void GameOverDialog::Shown() {
  Run(ShowResult());
  Run(BringMusicBack());
}

// After the jingle it must not stay silent.
Task<> GameOverDialog::BringMusicBack() {
  co_await Seconds(jingleSeconds);
  ManagerAudio::FadeBgm(musicBehind, musicComesBack);
}

// Who has just made a new best wants to know by how much; its number stands above already.
void GameOverDialog::ShowBestScore() {
  int lastBest = _result.lastBest;
  if (_result.score <= lastBest) return bestScore->SayWords("best", {{"0", Written(lastBest)}});
  if (lastBest > 0) return bestScore->SayWords("last-best", {{"0", Written(lastBest)}});
  bestScore->SayWords("first-best");
}

Task<> GameOverDialog::ShowResult() {
  co_await Seconds(pauseBefore);
  ShowMan();
  if (_result.isBest) ShowCrown();
  CountScore();
  if (_result.isBest) ManagerAudio::PlaySound("newRecord");
}

void GameOverDialog::ShowCrown() {
  if (const BestScorePeriod* period = BestScorePeriod::Of(_result.beaten)) {
    bestScoreTitle->SayWords(period->beaten);
    crown->SetSprite(period->crown);
  }
  groupNewBest->Get<engine::Animator>()->Play("open");
}

void GameOverDialog::CountScore() {
  int reached = _result.score;
  if (reached <= 0) return ShowButtons();
  Object& number = score->Owner();
  _counting = Start(Tween::Row(&number)
                        .Wait(_result.isBest ? crownSeconds : 0)
                        .Next(LargeScore::CountUp(number, reached, [this](int value) { ShowScore(value); }))
                        .Call([this, reached] { ShowScore(reached); })
                        .Next(Tween::Scale(number, 1.12f, pauseAfterCount / 2))
                        .Next(Tween::Scale(number, 1, pauseAfterCount / 2))
                        .Unscaled()
                        .Then([this] { EndCount(); }));
}

void GameOverDialog::EndCount() {
  engine::Tweens::Stop(std::exchange(_counting, 0));
  score->Owner().place.scale = {1, 1};
  ShowScore(_result.score);
  if (_result.isBest) (LargeScore::IsHigh(_result.score) ? xing_5 : xing_3)->Show();
  ShowButtons();
}

void GameOverDialog::ShowScore(int value) { score->Say(Written(value)); }

void GameOverDialog::ShowButtons() {
  std::string_view asked = nextRoundButton->face;
  std::string_view face = asked == "newgame" ? "NewGame" : asked == "continue" ? "Continues" : "Triangle";
  for (std::string_view name : {"Triangle", "NewGame", "Continues"})
    if (Object* child = btnAgain->FindBelow(name)) child->Show(name == face);
  btnAgain->Show();
  Run(ShowWays());
  PlayThenLoop(*btnAgain, "btnPlayAgain", "btnPlayAgainBreath");
}

// The ways to other games bring what is new there, which may cover this page. Whoever plays again at once
// finds it behind his next round.
Task<> GameOverDialog::ShowWays() {
  if (_result.isBest) co_await Tools::WaitSecondsOrUntil(bestSeconds, [this] { return _hasSeenBest; });
  if (shortcuts && !_isLeaving) shortcuts->Show();
}

// He falls in as a shell, comes out, and looks about now and then.
void GameOverDialog::ShowMan() {
  if (!man) return;
  man->onComplete = [this](const std::string& animation) { ShowManAfter(animation); };
  man->Owner().Show();
}

void GameOverDialog::ShowManAfter(std::string_view animation) {
  if (animation == "JS_1" && _result.isBest) {
    man->Play("newbest", false);
  } else if (animation == "JS_1" || animation == "newbest") {
    man->WearSkin(_result.isBest ? "crown" : "default");
    man->Play("JS_daiji1", false);
  } else if (animation == "JS_daiji1") {
    man->Play("JS_daiji", true);
    Start(Tween::Row(&man->Owner()).Wait(idleSeconds).Call([this] { man->Play("JS_daiji1", false); }));
  }
}

bool GameOverDialog::Operate(std::string_view operation, std::string_view argument) {
  if (operation == "hurry") {
    if (_counting != 0) {
      EndCount();
    } else {
      _hasSeenBest = true;
    }
    return true;
  }
  if (operation != "again") return NamedDialog::Operate(operation, argument);
  if (!std::exchange(_isLeaving, true)) PlayAgain();
  return true;
}

void GameOverDialog::PlayAgain() {
  ManagerVibrator::Instance().VibratorStart(eVibratorMode::play);
  if (ModeOfPlay::Current().CountsForPlayer()) {
    PlayerProfile::SetRoundStartFrom("from_result_page_continue");
    PlayerProfile::PendingRoundStartFrom.clear();
  }
  Announce(NewsChanged{});
  Close();
  AdBreak::Offer(InterAdEntrance::RoundStart, AdPlace::RoundStart);
  Reports::Get().TopicEvent("jrypr-1anc2nuzr", "continue_click");
  PlayerTags::NotePlayerGoesOn();
  Reports::Get().Event("continue_click");
  CommandQueue::Send<GameCommand>(GameCommand::GameOverRestartStart);
  MessageQueue::Post<GameMessage>(GameMessage::SHOW_LIMIT_REWRAD_BTN, false);
  ManagerAudio::ResumeBgm();
}

}  // namespace game
