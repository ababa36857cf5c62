#include "menus/score/NewScoreGroup.h"

#include "app/Tools.h"
#include "board/neighbours/BoardScreen.h"
#include "buses/CommandQueue.h"
#include "buses/MessageQueue.h"
#include "menus/score/BestScoreEffect.h"
#include "menus/score/BestScorePeriod.h"
#include "menus/score/BestScoreTargetDialog.h"
#include "motion/Tween.h"
#include "services/audio/ManagerAudio.h"
#include "services/dialogs/DialogController.h"
#include "services/dialogs/ManagerDialog.h"
#include "services/phone/ManagerVibrator.h"
#include "state/PlayerProfile.h"
#include "state/scores/BestScoreRequests.h"

namespace game {

using engine::Label;
using engine::Tween;
using engine::Tweens;

namespace {

constexpr float countSeconds = 0.5f;

std::string TextOf(const std::map<std::string, std::string>& texts, const std::string& key) {
  auto found = texts.find(key);
  return found == texts.end() ? "" : found->second;
}

}  // namespace

void NewScoreGroup::Shown() {
  auto listen = [this](std::string_view channel, void (NewScoreGroup::*take)(const Texts&)) {
    _subscriptions.push_back(MessageQueue::SubscribeAlone<Texts>(channel, {this, take}, &Owner()));
  };
  listen(GameMessage::ResetScoreUiStart, &NewScoreGroup::ResetScoreUi);
  listen(GameMessage::UpdateScoreUiStart, &NewScoreGroup::UpdateScoreUi);
  _subscriptions.push_back(
      On<ShowBestScoreGoal>(Owner(), [this](const ShowBestScoreGoal& goal, engine::Answer answer) {
        ShowBestScoreTarget(goal.texts, std::move(answer));
      }));
  _subscriptions.push_back(
      On<ShowBeatenBest>(Owner(), [this](const ShowBeatenBest& beaten, engine::Answer answer) {
        ShowBestScoreEffect(beaten.texts, std::move(answer));
      }));
}

void NewScoreGroup::Hidden() {
  for (auto& subscription : _subscriptions) subscription->Dispose();
  _subscriptions.clear();
}

// Without goals for the day, the week, ... there is still the best score of all time.
NewScoreGroup::Goal NewScoreGroup::GoalOf(const Texts& texts, const std::string& type,
                                          const std::string& score) {
  if (!BestScorePeriod::AreGoals()) return {BestScoreType::all_time, PlayerProfile::BestScore()};
  return {BestScorePeriod::Named(TextOf(texts, type)), Tools::ParseInt(TextOf(texts, score))};
}

void NewScoreGroup::ResetScoreUi(const Texts& texts) {
  StopScoreAnim();
  bestScoreTitle->Owner().Hide();
  Goal goal = GoalOf(texts, "type", "score");
  _hasBest = goal.score > 0;
  ShowAtOnce(0, goal);
  level->Owner().Show(!PlayerProfile::IsInGuide());
  level->Reset();
}

void NewScoreGroup::UpdateScoreUi(const Texts& texts) {
  if (TextOf(texts, "showEff") != "True") _hasBest = GoalOf(texts, "type", "bestScore").score > 0;
  bestScoreTitle->Owner().Show(_hasBest);
  int score = Tools::ParseInt(TextOf(texts, "score"));
  bool isCountedUp = TextOf(texts, "showEff") == "True";
  if (isCountedUp) {
    CountUp(score, texts);
  } else {
    StopScoreAnim();
    ShowAtOnce(score, GoalOf(texts, "type", "bestScore"));
  }
  level->Owner().Show(!PlayerProfile::IsInGuide());
  level->Show(score, isCountedUp);
}

void NewScoreGroup::ShowAtOnce(int score, const Goal& goal) {
  bool hasGoal = goal.type != BestScoreType::None;
  textNormal->Say(Tools::NumToStandard(score));
  textBest->Say(Tools::NumToStandard(hasGoal ? goal.score : score));
  bestScoreTitle->SetTitle(hasGoal ? goal.type : BestScoreType::all_time);
}

void NewScoreGroup::CountUp(int score, const Texts& texts) {
  CountTo(*textNormal, score, _scoreCounts);
  if (!PlayerProfile::IsNewBest()) return;
  CountTo(*textBest, score, _bestCounts);
  if (TextOf(texts, "firstAboveBest") == "True")
    ManagerVibrator::Instance().VibratorStart(eVibratorMode::bestscore_ingame);
  if (TextOf(texts, "newBest") != "True") return;
  if (!BestScorePeriod::AreGoals())  // else the effect of the beaten best brings its own sound
    Start(Tween::Row(&Owner()).Wait(0.1f).Call([] { ManagerAudio::PlaySound("newBest"); }));
  BoardEffects::Current().ShowManEffByName("newbest", 0);
}

void NewScoreGroup::CountTo(Label& label, int score, int& running) {
  Tweens::Stop(running);
  running = Tools::NumChange(label, score, countSeconds, nullptr, true, nullptr);
}

void NewScoreGroup::StopScoreAnim() {
  Tweens::Stop(_scoreCounts);
  Tweens::Stop(_bestCounts);
}

void NewScoreGroup::ShowBestScoreTarget(const Texts& texts, engine::Answer answer) {
  Goal goal = GoalOf(texts, "type", "score");
  auto showTitle = [this, strip = engine::Ref(this), goal, answer = std::move(answer)] {
    if (!strip) return;
    textBest->Say(Tools::NumToStandard(goal.score));
    bestScoreTitle->AppearTitle(goal.type);
  };
  if (ManagerDialog::IsTargetDialogExist("MiniGameCenter")) return showTitle();
  DialogController::Open<BestScoreTargetDialog>(goal.type, goal.score, showTitle);
}

void NewScoreGroup::ShowBestScoreEffect(const Texts& texts, engine::Answer answer) {
  Goal next = GoalOf(texts, "targetType", "score");
  auto refresh = [this, strip = engine::Ref(this), next, answer = std::move(answer)] {
    if (!strip) return;
    textBest->Say(Tools::NumToStandard(next.score));
    bestScoreTitle->ChangeTitle(next.type);
  };
  BestScoreType beaten = BestScorePeriod::Named(TextOf(texts, "effectType"));
  if (beaten <= BestScoreType::daily) return refresh();  // every day has one; that is no feast
  BoardEffects::Current().EndCelebration();
  DialogController::Open<BestScoreEffect>(beaten, refresh);
}

}  // namespace game
