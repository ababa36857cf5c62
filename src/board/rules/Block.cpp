#include "board/rules/Block.h"

#include "state/records/SpecialKind.h"

using engine::Json;

namespace game {

bool IsKnown(BlockColor color) { return color >= BlockColor::None && color < BlockColor::Count; }

bool Block::IsStone() const { return special == SpecialKind::Stone || IsStoneCollect(special); }

void ToJson(const Block& block, Json& into) {
  into = Json::Array({block.length, static_cast<int>(block.color), block.pos, static_cast<int>(block.special),
                      block.ice, block.prop});
}

void FromJson(const Json& json, Block& into) {
  auto number = [&](int place) { return static_cast<int>(json[place].AsInt()); };
  into = {number(0), static_cast<BlockColor>(number(1)),
          number(2), static_cast<SpecialKind>(number(3)),
          number(4), number(5)};
}

void ToJson(const Move& move, Json& into) { into = Json::Array({move.dx, move.dy, move.cell}); }

void FromJson(const Json& json, Move& into) {
  auto number = [&](int place) { return static_cast<int>(json[place].AsInt()); };
  into = {number(0), number(1), number(2)};
}

}  // namespace game
