#include "menus/shortcuts/Shortcuts.h"

#include <algorithm>
#include <deque>

#include "app/Lasting.h"
#include "menus/shortcuts/ShortcutSign.h"
#include "modes/daily/DailyProgress.h"
#include "modes/journey/JourneyProgress.h"
#include "modes/minigames/MiniGameHub.h"
#include "scene/Template.h"
#include "state/GameGlobals.h"
#include "state/LogHelper.h"
#include "state/ManagerLocalData.h"
#include "state/PlayerProfile.h"

namespace game {

using engine::Object;

namespace {

struct Turns {
  std::optional<ShortcutQuotas> left;  // read once: a new day begins with the next start of the game
  int lastRound = 0;                   // that had one; 0: none yet
  std::deque<ShortcutKind> waiting;
  engine::Ref<Object> sign;
};
Turns& The() { return Lasting<Turns>(); }

}  // namespace

bool Shortcuts::TakeTurn() {
  if (!shortcutPlan->isOn) return false;
  if (!The().left) The().left = shortcutPlan->TakeToday();
  ShortcutQuotas& left = *The().left;
  auto next = HasRested() ? std::ranges::find_if(
                                left, [](auto& quota) { return quota.second > 0 && IsUseful(quota.first); })
                          : left.end();
  bool hasOne = next != left.end();
  if (hasOne) {
    The().lastRound = PlayerProfile::TotalRound();
    --next->second;
    The().waiting.push_back(next->first);
    std::rotate(next, next + 1, left.end());  // the others come first now
    ShortcutPlan::Store(left);
    ManagerLocalData::SaveData();
  }
  ShowNext();
  return hasOne;
}

bool Shortcuts::HasRested() {
  int last = The().lastRound;
  return last == 0 || PlayerProfile::TotalRound() - last >= shortcutPlan->roundsBetween;
}

bool Shortcuts::IsUseful(ShortcutKind kind) {
  JourneyProgress& journey = JourneyProgress::Instance();
  switch (kind) {
    case ShortcutKind::MiniGames:
      return MiniGameHub::Instance().IsAnyUnlocked();
    case ShortcutKind::Journey:
      return journey.Status() == JourneyStatus::Open && journey.SecondsLeft() > 0 && journey.IsOnPhone();
    case ShortcutKind::Daily:
      return DailyProgress::Instance().HasNews();
    default:
      return false;
  }
}

// The chest with the tools stands where a sign would hang.
bool Shortcuts::MayShow() {
  return !The().sign && !GameGlobals::Round.hasShownShortcut && !Object::Find("btnTimeLimited");
}

void Shortcuts::ShowNext() {
  if (!MayShow() || The().waiting.empty()) return;
  ShortcutKind kind = The().waiting.front();
  The().waiting.pop_front();
  Show(kind);
}

void Shortcuts::Show(ShortcutKind kind) {
  bool isMode = kind == ShortcutKind::Daily || kind == ShortcutKind::Journey;
  Object* bar = Object::Find("GamePlayDialog/topUI");
  if (!bar) LogHelper::LogError("EntranceQueueManager root node is null");
  Object* sign =
      bar ? Object::Make(engine::Templates::Find(isMode ? "GamesEntranceGroup" : "MiniGameEntranceGroup"),
                         bar)
          : nullptr;
  ShortcutSign* part = sign ? sign->Get<ShortcutSign>() : nullptr;
  if (!part) {
    if (sign) sign->Destroy();  // a damaged one keeps no other away
    return;
  }
  The().sign = sign;
  part->SetData(kind);
}

}  // namespace game
