#pragma once
#include <string_view>

#include "buses/Request.h"
#include "screen/effects/EffectStage.h"

namespace game {

class BlockItem;
class GamePlayDialog;

// An effect that plays on the blocks of the board. Most show something that the round asks for, and say so in
// their own file; nobody else has to know them:
//
//   class BronzeCuts : public BlockEffect {
//    public:
//     void Show(const CutByBronze& request, engine::Answer answer);
//   };
//   const Shows<BronzeCuts, CutByBronze> shows;
//
// One that only watches leaves the answer out. It hears of a clear before the blocks go.
class BlockEffect : public Effect {
 protected:
  GamePlayDialog& Board() const;
  BlockItem* BlockAt(int cell) const;                   // null when nothing is seen there
  static engine::Vec2 MiddleOf(const BlockItem& item);  // as seen from the middle of the board
  static void Play(BlockItem& item, std::string_view clip);
  static void Calm(BlockItem& item);  // ends a clip that goes on and on
};

template <class E, Wired... Requests>
class Shows {
 public:
  Shows() {
    EffectStage::Hear([](EffectStage& stage) { (Listen<Requests>(stage), ...); });
  }

 private:
  template <class R>
  static void Listen(EffectStage& stage) {
    if constexpr (requires(E & effect, const R& request) { effect.Show(request); }) {
      On<R>(stage.Owner(), [&stage](const R& request) { stage.Get<E>().Show(request); });
    } else if constexpr (Offer<R>) {
      On<R>(stage.Owner(),
            [&stage](const R& request, Choice choice) { stage.Get<E>().Show(request, std::move(choice)); });
    } else {
      On<R>(stage.Owner(), [&stage](const R& request, engine::Answer answer) {
        stage.Get<E>().Show(request, std::move(answer));
      });
    }
  }
};

}  // namespace game
