#include "menus/settings/MiniGameEntry.h"

#include <fmt/format.h>

#include <algorithm>

#include "base/Clock.h"
#include "modes/journey/InsertedRound.h"
#include "modes/minigames/MiniGameHub.h"
#include "scene/Object.h"
#include "state/MiniGameFacts.h"
#include "state/neighbours/Reports.h"
#include "state/store/DayCounter.h"

namespace game {

namespace {

constexpr int noticesEver = 6, noticesADay = 2;
constexpr double noticeSeconds = 3, pauseBetweenTaps = 1;

}  // namespace

void MiniGameEntry::Show(MiniGameType game) {
  _game = game;
  title->SayWords(FactsOf(game).title);
  picture->SetSprite(PictureOf(game, kind));
  if (!notice) return;
  notice->Hide();
  if (TakeNotice() && canNotice && !MiniGameHub::Instance().IsHere(game)) Run(ShowNotice());
}

// All games share these few times.
bool MiniGameEntry::TakeNotice() {
  StoredValue<int> total{"show_settings_minigame_item_notice_total_times"};
  DayCounter today("show_settings_minigame_item_notice_date", DayCounter::millis,
                   "show_settings_minigame_item_notice_daily_times");
  total.Load();
  if (total >= noticesEver || today.Today() >= noticesADay) return false;
  total.Add(1);
  today.Add();
  return true;
}

engine::Task<> MiniGameEntry::ShowNotice() {
  notice->Show();
  co_await engine::Seconds(noticeSeconds);
  notice->Hide();
}

// The player waits wherever he sees at least one of them.
void MiniGameEntry::EachFrame(double) {
  MiniGameHub& games = MiniGameHub::Instance();
  games.WaitHere(true);
  bool isHere = games.IsHere(_game), isComing = games.IsOnItsWay(_game);
  loading->Show(isComing);
  button->SetUsable(!isComing);
  if (download) {
    button->Owner().Show(isHere);
    download->Show(!isHere && !isComing);
  }
  if (!isComing) return;
  _progress = std::max(_progress, games.Arrived(_game));
  percent->Say(fmt::format("{}%", static_cast<int>(_progress * 100)));
  bar->share = _progress;
}

bool MiniGameEntry::Operate(std::string_view operation, std::string_view) {
  if (operation != "play") return false;
  if (engine::Clock::Unscaled() < _freeAt) return true;
  _freeAt = engine::Clock::Unscaled() + pauseBetweenTaps;
  Play();
  return true;
}

// Whatever he was at on the journey, this is a game of its own.
void MiniGameEntry::Play() {
  InsertedRound::Instance().End();
  Reports::Get().Event("Minigames_Play_Button_Click", Place());
  MiniGameHub::Instance().Enter(_game);
}

engine::Json MiniGameEntry::Place() const {
  std::vector<MiniGameType> listed = MiniGameHub::Instance().TypesInSettings();
  auto place = std::ranges::find(listed, _game);
  if (place == listed.end()) return {};
  return engine::Json::Object({{"chapter_order", -static_cast<int>(place - listed.begin()) - 1},
                               {"chapter_content", FactsOf(_game).name},
                               {"chapter_location", "settings"}});
}

}  // namespace game
