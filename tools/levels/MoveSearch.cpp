#include "MoveSearch.h"

#include <algorithm>
#include <string>
#include <unordered_set>
#include <vector>

#include "board/rules/Rules.h"

namespace game {

namespace {

// Colours don't matter here.
std::string KeyOf(const Board& board) {
  std::string key;
  for (const Block& block : board.Blocks()) {
    if (!block.IsThere()) continue;
    key += static_cast<char>(block.pos);
    key += static_cast<char>(block.length);
    key += static_cast<char>(block.special);
  }
  return key;
}

void Settle(Board& board) {
  while (rules::DropBlocksUnseen(board) || rules::HasFullRow(board)) rules::ClearFullRows(board, {});
}

// All that is still to be collected lies on the board, so what has gone is what was collected.
bool IsReached(const Board& board, const LevelGoal::Items& inAll, const LevelGoal::Items& goal) {
  return std::ranges::all_of(goal, [&](auto& item) {
    auto left = std::ranges::count(board.Blocks(), item.first, &Block::special);
    return inAll.at(item.first) - left >= item.second;
  });
}

}  // namespace

std::optional<int> MoveSearch::FewestSlides(const Board& board, const LevelGoal::Items& goal) const {
  LevelGoal::Items inAll;
  for (auto& [kind, count] : goal)
    inAll[kind] = static_cast<int>(std::ranges::count(board.Blocks(), kind, &Block::special));
  std::vector<Board> now{board};
  std::unordered_set<std::string> seen{KeyOf(board)};
  for (int slides = 1; slides <= _mostSlides; ++slides) {
    std::vector<Board> next;
    for (const Board& from : now)
      for (const Move& move : rules::AllSlides(from)) {
        Board tried = from;
        rules::Slide(tried, move);
        Settle(tried);
        if (!seen.insert(KeyOf(tried)).second) continue;
        if (IsReached(tried, inAll, goal)) return slides;
        if (static_cast<int>(seen.size()) > _mostBoards) return {};
        next.push_back(tried);
      }
    now = std::move(next);
  }
  return {};
}

}  // namespace game
