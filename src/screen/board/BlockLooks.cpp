#include "screen/board/BlockLooks.h"

#include <fmt/format.h>

#include <algorithm>
#include <iterator>
#include <map>
#include <utility>

#include "state/records/SpecialKind.h"

namespace game {

namespace {

// In the order of BlockColor. What has no colour is soil.
constexpr BlockLook colors[] = {
    {"block/soil", "ready/plain", {"fx/drop", {.525f, .784f, 1}}},
    {"block/blue", "ready/blue", {"fx/drop", {.525f, .784f, 1}}},
    {"block/green", "ready/green", {"fx/leaf", {.561f, .937f, .776f}}},
    {"block/pink", "ready/pink", {"fx/scallop", {1, .839f, .925f}}},
    {"block/red", "ready/red", {"fx/star", {1, .584f, .557f}}},
    {"block/yellow", "ready/yellow", {"fx/sun", {1, .941f, .682f}}},
};
static_assert(std::size(colors) == static_cast<size_t>(BlockColor::Count), "each colour has its look");

constexpr engine::Color sand{.82f, .84f, .87f};
constexpr BlockLook::Burst dust{"fx/chip", sand, "fx/puff"}, rubble{"fx/chip", sand, "fx/chip", "fx/puff"};

constexpr BlockLook Treasure(std::string_view gem) {
  return {.burst = dust, .mark = gem, .treasure = gem, .dish = "item/dish", .isOpen = true};
}
constexpr BlockLook InStone(std::string_view gem, std::string_view mark) {
  return {.bar = "block/stone",
          .ready = "ready/stone",
          .burst = dust,
          .mark = mark,
          .treasure = gem,
          .dish = "item/stone-dish"};
}

// What a special block has in place of its colour's, or beside it.
constexpr std::pair<SpecialKind, BlockLook> specials[] = {
    {SpecialKind::Rainbow, {.bar = "block/rainbow", .ready = "ready/rainbow"}},
    {SpecialKind::Bronze, {.plate = "block/bronze-plate", .mark = "ready/bronze-mark"}},
    {SpecialKind::Gold, {.plate = "block/gold-plate", .mark = "ready/gold-mark"}},
    {SpecialKind::Stone, {.bar = "block/stone", .ready = "ready/stone", .burst = rubble}},
    {SpecialKind::Ice, {.ready = "ready/stone"}},
    {SpecialKind::Collect_1, Treasure("item/gem-1")},
    {SpecialKind::Collect_2, Treasure("item/gem-2")},
    {SpecialKind::Collect_3, Treasure("item/gem-3")},
    {SpecialKind::Collect_4, Treasure("item/gem-4")},
    {SpecialKind::Stone_Collect_1, InStone("item/stone-gem-1", "item/gem-1")},
    {SpecialKind::Stone_Collect_2, InStone("item/stone-gem-2", "item/gem-2")},
    {SpecialKind::Stone_Collect_3, InStone("item/stone-gem-3", "item/gem-3")},
    {SpecialKind::Stone_Collect_4, InStone("item/stone-gem-4", "item/gem-4")},
    {SpecialKind::MiniGameWater, {.bar = "block/water"}},
};

// Their names in the folder that holds now, by their usual ones.
std::map<std::string_view, std::string>& Treasures() {
  static std::map<std::string_view, std::string> treasures;
  return treasures;
}

std::string_view InFolder(std::string_view treasure) {
  auto own = Treasures().find(treasure);
  return own == Treasures().end() ? treasure : std::string_view(own->second);
}

std::string OfLength(std::string_view picture, int length) { return fmt::format("{}-{}", picture, length); }

}  // namespace

std::string BlockLook::Bar(int length) const {
  return isOpen ? fmt::format("{}-clear-{}", bar, length) : OfLength(bar, length);
}

std::string BlockLook::Plate(int length) const { return plate.empty() ? "" : OfLength(plate, length); }

void TakeTreasuresFrom(std::string_view folder) {
  Treasures().clear();
  for (auto& [kind, look] : specials)
    for (std::string_view picture : {look.mark, look.treasure})
      if (picture.starts_with("item/"))
        Treasures()[picture] = fmt::format("{}/{}", folder, picture.substr(picture.find('/') + 1));
}

BlockLook LookOf(const Block& block) {
  BlockLook look = colors[static_cast<size_t>(IsKnown(block.color) ? block.color : BlockColor::None)];
  if (block.IsPlain()) return look;
  auto found = std::ranges::find(specials, block.special, &std::pair<SpecialKind, BlockLook>::first);
  if (found == std::end(specials)) return look;
  const BlockLook& special = found->second;
  if (!special.bar.empty()) look.bar = special.bar;
  if (!special.ready.empty()) look.ready = special.ready;
  if (!special.burst.crumb.empty()) look.burst = special.burst;
  look.plate = special.plate;
  look.mark = InFolder(special.mark);
  look.treasure = InFolder(special.treasure);
  look.dish = special.dish;
  look.isOpen = special.isOpen && block.color != BlockColor::None;  // soil has no such bar
  return look;
}

}  // namespace game
