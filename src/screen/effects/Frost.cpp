#include "board/Requests.h"
#include "board/clears/Combo.h"
#include "motion/Tween.h"
#include "screen/board/BlockItem.h"
#include "screen/effects/BlockEffect.h"
#include "screen/effects/EffectPool.h"
#include "services/audio/ManagerAudio.h"

namespace game {

using namespace engine;

namespace {

constexpr float answerSeconds = 0.2f, growSeconds = 0.25f;
constexpr float snowSeconds = 1.2f, windSeconds = 3;
constexpr int loudCombo = 3;  // from here on the praise is heard, and the frost stays quiet

// A cold wind blows over the board, and frost grows over blocks from left to right.
class Frost : public BlockEffect {
 public:
  void Show(const Freeze& freeze, Answer answer) {
    if (freeze.cells.empty()) return;
    if (Stage().effGroup) _winds.TakeFor(windSeconds, *Stage().effGroup, {});
    ManagerAudio::PlaySound("wind");
    ManagerAudio::PlaySound("frozen", Combo::Instance().Count() < loudCombo ? 1 : 0.5f);
    for (int cell : freeze.cells)
      if (BlockItem* item = BlockAt(cell)) Cover(*item);
    Stage().After(answerSeconds, [answer] {});
  }

 private:
  void Cover(BlockItem& item) {
    item.ShowFrost();
    if (item.ice)
      Start(Tween::Value(&item.ice->Owner(), 0, 1, growSeconds, [ice = item.ice](float share) {
              ice->share = share;
            }).With(Ease::Linear));
    if (Stage().effGroup) _snow.TakeFor(snowSeconds, *Stage().effGroup, MiddleOf(item));
  }

  EffectPool _winds{"Prefabs_Scene2/WindEff"}, _snow{"ToIceEff", 2};
};

const Shows<Frost, Freeze> shows;

}  // namespace

}  // namespace game
