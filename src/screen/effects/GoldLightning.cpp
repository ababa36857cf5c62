#include "screen/effects/GoldLightning.h"

#include <cmath>
#include <numbers>

#include "board/clears/GoldOffer.h"
#include "host/PlatformBridge.h"
#include "motion/Tween.h"
#include "screen/board/BlockItem.h"
#include "screen/board/GamePlayDialog.h"
#include "services/audio/ManagerAudio.h"
#include "services/phone/ManagerVibrator.h"
#include "state/GameGlobals.h"

namespace game {

using namespace engine;

namespace {

constexpr float step = 0.1f;              // between two blocks
constexpr float strikeSeconds = 1.f / 3;  // from the gold block to another
constexpr float boltLength = 540, boltWidth = 0.8f;
constexpr float sparkSeconds = 0.6f, backSeconds = 0.3f, withdrawSeconds = 1;

const Shows<GoldLightning, PreviewGold, ClearByGold> shows;

}  // namespace

void GoldLightning::Show(const PreviewGold& gold, Answer answer) {
  _held = Strike(gold.gold, gold.cells, [answer](Bolts&) {});
}

void GoldLightning::Show(const ClearByGold& gold, Answer answer) {
  for (size_t i = 0; i < gold.cleared.size(); ++i) {
    auto take = [this, cells = gold.cleared[i], answer](Bolts& bolts) {
      End(bolts);
      Board().ClearBlocks(cells);
    };
    Held held = i == 0 && gold.isPreviewed ? std::exchange(_held, nullptr) : nullptr;
    if (held) {
      take(*held);
    } else {
      Strike(gold.gold, gold.cleared[i], take);
    }
  }
}

GoldLightning::Held GoldLightning::Strike(int gold, const std::vector<int>& cells,
                                          std::function<void(Bolts&)> end) {
  auto bolts = std::make_shared<Bolts>();
  BlockItem* source = BlockAt(gold);
  if (!source) {
    end(*bolts);
    return bolts;
  }
  Play(*source, "charged");
  bolts->blocks.emplace_back(source);
  ManagerAudio::PlaySound("thunder");
  Stage().After(SecondsOfGold(cells.size()), [bolts, end = std::move(end)] { end(*bolts); });

  size_t number = 0;
  for (int cell : cells) {
    BlockItem* target = BlockAt(cell);
    if (!target) continue;
    Stage().After(step * static_cast<float>(number++),
                  [this, bolts, from = MiddleOf(*source), target = Ref(target)] {
                    if (target && target->Owner().IsVisible()) SendBolt(bolts, from, *target);
                  });
  }
  if (number > 0) Vibrate(number);
  return bolts;
}

void GoldLightning::SendBolt(const Held& bolts, Vec2 from, BlockItem& target) {
  Object* light = Stage().effGroup ? _lights.Take(*Stage().effGroup, from) : nullptr;
  if (!light) return;
  Vec2 way = MiddleOf(target) - from;
  float length = way.Length() / boltLength;
  light->place.turn = std::atan2(way.y, way.x) * 180 / std::numbers::pi_v<float>;
  light->place.scale = {length, boltWidth * std::max(1.f, length)};
  light->Part<Animator>().Play("strike", [light = Ref(light)] {
    if (light) light->Part<Animator>().Play("hold");
  });
  bolts->lights.emplace_back(light);
  // Where the hand feels short taps each bolt has its own.
  ManagerVibrator& vibrator = ManagerVibrator::Instance();
  if (vibrator.IsUseHapticFeedback()) vibrator.VibratorStart(eVibratorMode::special_gold);
  Stage().After(strikeSeconds, [this, bolts, light = Ref(light), target = Ref(&target)] {
    // The lightning may be over by now, and the block gone.
    if (!light || !light->IsShown() || !target || !target->Owner().IsVisible()) return;
    Play(*target, "struck");
    bolts->blocks.push_back(target);
    _sparks.TakeFor(sparkSeconds, *Stage().effGroup, MiddleOf(*target));
  });
}

void GoldLightning::Vibrate(size_t blocks) {
  constexpr float after = 0.3f;
  ++GameGlobals::Round.vibrations.gold;
  ManagerVibrator::Instance().VibratorStart(eVibratorMode::special_gold);
  Stage().After(step * static_cast<float>(blocks) + after, &PlatformBridge::AndroidVibratorStop);
}

void GoldLightning::End(Bolts& bolts) {
  for (auto& light : bolts.lights)
    if (light) _lights.Put(light.Get());
  for (auto& block : bolts.blocks)
    if (block) Calm(*block);
  bolts = {};
}

void GoldLightning::Withdraw(Answer done) {
  Held bolts = std::exchange(_held, nullptr);
  if (!bolts) return;
  for (auto& block : bolts->blocks)
    if (block) Calm(*block);
  for (auto& light : bolts->lights)
    if (light) light->Part<Animator>().Play("back");
  Stage().After(backSeconds, [this, bolts] { End(*bolts); });
  if (goldOffer->hasLightning) Stage().After(withdrawSeconds, [done] {});
}

}  // namespace game
