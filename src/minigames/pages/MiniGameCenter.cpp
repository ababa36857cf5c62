#include "minigames/pages/MiniGameCenter.h"

#include <algorithm>
#include <optional>

#include "base/Clock.h"
#include "canvas/Line.h"
#include "modes/minigames/MiniGameHub.h"
#include "motion/Tween.h"
#include "scene/Template.h"
#include "state/MiniGameFacts.h"
#include "state/neighbours/Reports.h"

using engine::Object;

namespace game {

namespace {
constexpr float scrollSeconds = 2;
}

void MiniGameCenter::Opened(std::string_view entrance) {
  _entrance = entrance;
  const MiniGameOrder& order = MiniGameHub::Instance().order;
  for (MiniGameType game : MiniGameHub::Instance().Types()) {
    Object* made = Object::Make(engine::Templates::Find("MiniGameCard"), cards.Get());
    if (!made) return;
    made->Rename(FactsOf(game).name);
    _cards.emplace_back(&made->Part<MiniGameCard>());
    _cards.back()->Show(game, order.PlaceOf(game));
  }
  cards->Part<engine::Line>().Arrange();
  Run(ShowNews());
  MiniGameHub::Report("minigames_list_show",
                      engine::Json::Object({{"list_type", "main_list"}, {"open_type", entrance}}));
}

engine::Task<> MiniGameCenter::ShowNews() {
  auto isNews = [](const auto& card) {
    return card->Status() == MiniGameStatus::Passed || card->Status() == MiniGameStatus::Unlocked;
  };
  if (std::ranges::none_of(_cards, isNews)) co_return Begin();
  Object& content = Owner().Part("content");
  content.takesTouches = false;
  for (MiniGameStatus status : {MiniGameStatus::Passed, MiniGameStatus::Unlocked}) {
    for (auto& card : _cards) {
      if (card->Status() != status) continue;
      co_await ScrollTo(*card);
      co_await (status == MiniGameStatus::Passed ? card->Celebrate() : card->Uncover());
    }
  }
  if (MiniGameCard* unplayed = FirstUnplayed()) co_await ScrollTo(*unplayed);
  content.takesTouches = true;
}

MiniGameCard* MiniGameCenter::FirstUnplayed() const {
  auto first = std::ranges::find(_cards, MiniGameStatus::New, [](auto& card) { return card->Status(); });
  return first == _cards.end() ? nullptr : first->Get();
}

// At the first game that the player hasn't tried. Else the next one to open is in sight, and when all are
// open it is the one that he comes from.
void MiniGameCenter::Begin() {
  if (MiniGameCard* unplayed = FirstUnplayed()) return list->ScrollTo({0, PlaceOf(*unplayed)});
  auto next = std::ranges::find(_cards, MiniGameStatus::Locked, [](auto& card) { return card->Status(); });
  if (next == _cards.end()) {
    std::optional<MiniGameType> last = MiniGameHub::Instance().LastPlayed();
    auto played = std::ranges::find_if(_cards, [&](auto& card) { return card->Game() == last; });
    if (played != _cards.end()) list->ScrollTo({0, PlaceOf(**played)});
  } else if (next != _cards.begin()) {
    list->ScrollTo({0, PlaceOf(**std::prev(next))});
  }
}

// As far as the list goes.
float MiniGameCenter::PlaceOf(const MiniGameCard& card) const {
  float top = cards->Rect().Max().y - (card.Owner().Position().y + card.Owner().Rect().Max().y);
  return std::clamp(top, 0.f, std::max(cards->Size().y - list->Owner().Size().y, 0.f));
}

engine::Task<> MiniGameCenter::ScrollTo(const MiniGameCard& card) {
  float from = list->Position().y, to = PlaceOf(card);
  if (from == to) co_return;
  Start(engine::Tween::Value(&Owner(), from, to, scrollSeconds, [this](float y) {
          list->ScrollTo({0, y});
        }).With(engine::Ease::InOutSine));
  co_await engine::Seconds(scrollSeconds);
}

bool MiniGameCenter::Operate(std::string_view operation, std::string_view argument) {
  if (operation == "close" && _entrance == "from_quit_minigames")
    Reports::Get().RuleEvent("mg_quit_enter_main");
  return NamedDialog::Operate(operation, argument);
}

}  // namespace game
