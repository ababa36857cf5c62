#include "menus/shortcuts/ShortcutSign.h"

#include <fmt/format.h>

#include <array>

#include "assets/Pictures.h"
#include "base/Clock.h"
#include "board/loops/RoundNow.h"
#include "board/round/OneVoice.h"
#include "buses/Announce.h"
#include "menus/TimeLeft.h"
#include "modes/daily/DailyProgress.h"
#include "modes/journey/JourneyProgress.h"
#include "modes/journey/JourneyReports.h"
#include "modes/minigames/MiniGameHub.h"
#include "state/GameGlobals.h"
#include "state/ManagerLocalData.h"
#include "state/neighbours/Reports.h"

namespace game {

namespace {

constexpr double hangSeconds = 10, leaveSeconds = 1, bubbleAfter = 1, bubbleSeconds = 5;
constexpr std::string_view fromHere = "from_maingame_shortcut";

struct Kind {
  std::string_view reported, words;
};
constexpr std::array<Kind, 4> kinds{
    {{"dc", "210001"}, {"events", "140010"}, {"bundle", "220003"}, {"minigame", "220003"}}};
const Kind& Facts(ShortcutKind kind) { return kinds.at(static_cast<size_t>(kind)); }

}  // namespace

std::string_view ShortcutSign::ReportedKind() const { return Facts(_kind).reported; }

void ShortcutSign::SetData(ShortcutKind kind) {
  _kind = kind;
  GameGlobals::Round.hasShownShortcut = true;
  bool isJourney = kind == ShortcutKind::Journey;
  if (dailyItem) dailyItem->Show(kind == ShortcutKind::Daily);
  if (timeItem) timeItem->Show(isJourney);
  if (journeyImage) {
    journeyImage->Owner().Show(isJourney);
    std::string own = fmt::format("journey/{}/icon", JourneyProgress::Instance().CurJourneyId());
    if (isJourney && engine::Pictures::Sheet().Find(own)) journeyImage->SetSprite(own);
  }
  if (isJourney) JourneyReports::EntranceShown(fromHere);
  Reports::Get().ShortcutShown(ReportedKind());
  Run(HangThere());
  Run(SayWhatItIs());
  On<BlockSpeaks>(Owner(), [this] { bubbleAnimator->Owner().alpha = 0; });
}

void ShortcutSign::EachFrame(double) {
  if (!timeItem || !timeItem->IsShown()) return;
  JourneyProgress::Instance().CloseWhenOver();
  timeText->Say(HoursLeft(JourneyProgress::Instance().SecondsLeft()));
}

engine::Task<> ShortcutSign::HangThere() {
  auto animator = Owner().Get<engine::Animator>();
  animator->Play("vfx_maingame_shortcut_pulldown");
  co_await engine::Seconds(hangSeconds);
  animator->Play("vfx_maingame_shortcut_pullup");
  co_await engine::Seconds(leaveSeconds);
  bool isMode = _kind == ShortcutKind::Daily || _kind == ShortcutKind::Journey;
  if (isMode) Reports::Get().ShortcutLiked(ReportedKind(), 0);
  Owner().Destroy();
}

engine::Task<> ShortcutSign::SayWhatItIs() {
  bubbleAnimator->Owner().Hide();
  std::string known = "entrance_bubble_show" + std::string(NameOf(_kind));
  if (ManagerLocalData::GetIntData(known) == 1 || !OneVoice::TakeTurn()) co_return;
  ManagerLocalData::SetInt(known, 1);
  ManagerLocalData::SaveData();
  co_await engine::Seconds(bubbleAfter);
  bubbleAnimator->Owner().Show();
  bubbleText->SayWords(Facts(_kind).words);
  bubbleAnimator->Play("vfx_maingame_text_popup_open");
  co_await engine::Seconds(bubbleSeconds);
  bubbleAnimator->Play("vfx_maingame_text_popup_close");
  co_await engine::Seconds(bubbleAnimator->LengthOf("vfx_maingame_text_popup_close"));
  bubbleAnimator->Owner().Hide();
}

bool ShortcutSign::Operate(std::string_view operation, std::string_view) {
  if (operation != "go") return false;
  if (RoundNow::UserCanMove()) Go();
  return true;
}

void ShortcutSign::Go() {
  Reports& reports = Reports::Get();
  reports.ShortcutClicked(ReportedKind());
  ShortcutKind kind = _kind;
  Owner().Destroy();
  if (kind == ShortcutKind::Journey) {
    reports.ShortcutLiked("events", 1);
    JourneyReports::EntranceTaken(fromHere);
    JourneyProgress::Instance().OpenMap(fromHere);
  } else if (kind == ShortcutKind::Daily) {
    reports.ShortcutLiked("dc", 1);
    DailyProgress::Instance().Play(fromHere);
  } else {
    MiniGameHub::Instance().OpenedFrom("bundle_entrance");
    MiniGameHub::Instance().Open();
  }
}

}  // namespace game
