#include "screen/decor/RedPoint.h"

#include "buses/Announce.h"
#include "screen/start/HomeVisit.h"
#include "state/Announcements.h"
#include "state/neighbours/Collections.h"
#include "state/neighbours/DailyChallenge.h"
#include "state/neighbours/Journey.h"
#include "state/neighbours/MiniGames.h"

namespace game {

std::span<const std::string_view> NamesOf(RedPoint::News) {
  static constexpr std::string_view names[] = {"Settings",       "Home",    "MiniGames",
                                               "DailyChallenge", "Journey", "Collections"};
  return names;
}

bool RedPoint::Has(News news) {
  switch (news) {
    case News::MiniGames: {
      MiniGamesButton button = MiniGames::Get().Button();
      return button == MiniGamesButton::CanUnlock || button == MiniGamesButton::NotPlayed;
    }
    case News::DailyChallenge:
      return DailyChallenge::Get().HasNews();
    case News::Journey:
      return Journey::Get().Status() == JourneyStatus::Open && Journey::Get().SecondsLeft() > 0;
    case News::Collections:
      return Collections::Get().HasNews();
    case News::Home:
      return HomeVisit::IsNew() || Has(News::MiniGames) || Has(News::DailyChallenge) || Has(News::Journey);
    default:
      return Has(News::Home) || Has(News::Collections);
  }
}

void RedPoint::Created() {
  On<NewsChanged>(Owner(), [this] { Refresh(); });
}

void RedPoint::Refresh() {
  if (mark) mark->Show(Has(of));
}

}  // namespace game
