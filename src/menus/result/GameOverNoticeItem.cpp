#include "menus/result/GameOverNoticeItem.h"

#include <fmt/format.h>

#include <algorithm>

#include "modes/minigames/MiniGameHub.h"
#include "scene/Object.h"
#include "state/MiniGameFacts.h"

namespace game {

std::string_view GameOverNoticeItem::Words(bool isBesideButton) {
  struct Texts {
    std::string_view first, next;
  };
  // By what opens the games: a score, rows in all, rows since the last one.
  constexpr Texts alone[] = {{"130005", "130006"}, {"130007", "130008"}, {"130074", "130075"}};
  constexpr Texts beside[] = {{"130009", "130010"}, {"130011", "130012"}, {"130076", "130077"}};
  const Texts& texts = (isBesideButton ? beside : alone)[static_cast<size_t>(MiniGameUnlocks::CountedIn())];
  return MiniGameHub::Instance().IsFirstUnlocked() ? texts.next : texts.first;
}

void GameOverNoticeItem::SayMissing(int number) {
  text->SayWords(Words(true), {{"0", fmt::to_string(number)}});
}

void GameOverNoticeItem::ShowGame(MiniGameType game) { picture->SetSprite(PictureOf(game, "emblem")); }

void GameOverNoticeItem::ShowProgress(int rows, int neededRows) {
  if (neededRows <= 0) return;
  bar->Owner().Parent()->Show();
  bar->share = std::clamp(static_cast<float>(rows) / static_cast<float>(neededRows), 0.f, 1.f);
  count->Say(fmt::format("{}/{}", rows, neededRows));
}

void GameOverNoticeItem::PointAt(float x) { arrow->SetPosition({x, arrow->Position().y}); }

}  // namespace game
