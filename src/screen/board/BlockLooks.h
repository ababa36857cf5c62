#pragma once
#include <string>
#include <string_view>

#include "base/Vec.h"
#include "board/rules/Block.h"

namespace game {

// How a block looks to the player, as names of pictures. Bars and plates have one for each length:
// "block/blue" stands for "block/blue-1" to "block/blue-4".
struct BlockLook {
  // What flies from each cell when the block goes. The crumbs have a light of their own.
  struct Burst {
    std::string_view crumb;
    engine::Color light;
    std::string_view pearl = "fx/pearl", spark = "fx/spark";
  };

  std::string_view bar;
  std::string_view ready;  // the flat bar in the row that rises next
  Burst burst;

  // Only special blocks have these.
  std::string_view plate;           // over the bar
  std::string_view mark;            // on the ready bar
  std::string_view treasure, dish;  // to be collected, and what it lies on
  bool isOpen = false;              // the bar's middle is free for the treasure

  std::string Bar(int length) const;
  std::string Plate(int length) const;  // empty when it has none
};

BlockLook LookOf(const Block& block);

// From now on what is to be collected looks as in this folder of pictures: "item", or that of a journey.
void TakeTreasuresFrom(std::string_view folder);

}  // namespace game
