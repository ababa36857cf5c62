#include "menus/home/MenuStrip.h"

#include "base/Clock.h"
#include "board/loops/RoundNow.h"
#include "board/model/Demonstration.h"
#include "board/round/RoundRestart.h"
#include "host/Vibrations.h"
#include "menus/home/MenuCounts.h"
#include "menus/settings/RestartQuestion.h"
#include "services/dialogs/DialogController.h"
#include "services/phone/ManagerVibrator.h"
#include "state/GameGlobals.h"
#include "state/LogHelper.h"
#include "state/ManagerLocalData.h"
#include "state/ModeOfPlay.h"
#include "state/PlayerProfile.h"
#include "state/neighbours/Reports.h"
#include "state/player/Milestones.h"
#include "state/player/PlayerSwitches.h"

namespace game {

namespace {

constexpr double pauseBetweenTaps = 1;
constexpr std::string_view settings = "SettingsDialog";

void CountSettingsTap() {
  CountInMenus("left_button_click");
  if (std::exchange(Milestones::OfLife()->setting_click, true)) return;
  Reports::Get().TriggerEvent("setting_click");
  Milestones::OfLife().Store();
}

}  // namespace

void MenuStrip::Started() {
  ManagerLocalData::SetIntData("homepage_layout", 1);
  PlayerSwitches::OfferVibration(vibrations->AreOn());
  if (!PlayerSwitches::IsVibrationSet()) PlayerSwitches::SwitchVibration(true);
}

bool MenuStrip::Operate(std::string_view operation, std::string_view argument) {
  bool isSettings = operation == "open" && argument.starts_with(settings);
  if (!isSettings && operation != "restart") return false;
  auto question = Owner().GetBelow<RestartQuestion>();
  bool isAnswer = !isSettings && question && question->IsAsking();
  if (engine::Clock::Unscaled() < _freeAt && !isAnswer) return true;
  _freeAt = engine::Clock::Unscaled() + pauseBetweenTaps;
  if (PlayerProfile::IsInGuide() || Demonstration::Current().isRunning) return true;
  LogHelper::Log(operation, false);
  isSettings ? OpenSettings(std::string(argument.substr(std::min(settings.size() + 1, argument.size()))))
             : Restart();
  return true;
}

void MenuStrip::OpenSettings(std::string entrance) {
  CountSettingsTap();
  Stop(_opening);
  _opening = Run(RoundNow::AtRest([entrance = std::move(entrance)] {
    DialogController::Open(settings, entrance);
    Reports::Get().Event("Left_Button_Click", engine::Json::Object({{"LeftButtonType", "settings"}}));
  }));
}

void MenuStrip::Restart() {
  if (!RoundNow::UserCanMove()) return;
  if (auto question = Owner().GetBelow<RestartQuestion>(); question && !question->Touched()) return;
  ManagerVibrator::Instance().VibratorStart(eVibratorMode::replay);
  Reports::Get().RuleEvent("replay_click");
  std::optional<AdPlace> ad = AdPlace::MainGameReplay;
  if (PlayerProfile::ConsumeRateSkipAdTime()) ad.reset();
  bool hasPlayed = GameGlobals::Round.slides > 0 || PlayerProfile::CurScore() > 0;
  RoundRestart::Restart(ad, "reply_button_outside_click");
  if (!ModeOfPlay::Current().CountsForPlayer()) return;
  constexpr std::string_view here = "from_replay";
  PlayerProfile::PendingRoundStartFrom = hasPlayed ? here : "";
  if (!hasPlayed) PlayerProfile::SetRoundStartFrom(std::string(here));
}

}  // namespace game
