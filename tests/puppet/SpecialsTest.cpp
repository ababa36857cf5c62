#include <fmt/format.h>
#include <gtest/gtest.h>

#include <array>

#include "base/Log.h"
#include "base/Random.h"
#include "board/model/CurrentBoard.h"
#include "board/neighbours/BoardScreen.h"
#include "board/rows/WaitingRows.h"
#include "board/tools/ToolChest.h"
#include "input/Touches.h"
#include "puppet/Puppet.h"
#include "screen/board/BlockItem.h"
#include "state/GameGlobals.h"
#include "state/records/SpecialKind.h"

namespace game {

namespace {

using engine::Random;

// Somebody who plays without thinking and touches whatever there is to touch, in a game in which any block
// may be special.
class Fidget {
 public:
  int wrongBoards = 0;
  std::string state;

  explicit Fidget(std::string_view folder = "") {
    if (!folder.empty()) Do(fmt::format("data {}", folder));
    for (std::string_view known : {"IS_MOVIE_MODE_SHOWED", "FIRST_SHOW_TIME_LIMITED_BTN", "TOTAL_ROUND"})
      Do(fmt::format("put {} 1", known));
    Do(R"(put GUIDE {"step":0,"end":true})");
    // Nothing calls him away from the board.
    Do(R"(host jrypr-1anc2nuzr/menu_homepage_switch {"homepage_switch":"off"})");
    Do(R"(host topic-8kiwr54pb/dc_switch {"dc_switch":"off"})");
    Do("host topic-8lk9ijstx/events_switch false");
    Do("host topic-8yyx9xk5o/minigame_switch false");
    Do(R"(host topic-8i8anz65e/switch {"function_switch":"off"})");
    Do("start");
    Do("until Idle");
    GameGlobals::Specials.hasStones = GameGlobals::Specials.hasIce = true;
    GameGlobals::Specials.rowsBetweenStones = 1;
    _listener = engine::Log::Listen([this](engine::LogKind, std::string_view line) {
      wrongBoards += line.starts_with("The player saw another board");
    });
  }
  ~Fidget() { engine::Log::Unlisten(_listener); }

  std::string Do(std::string_view line) { return _puppet.Do(line); }
  std::string LastSteps() {
    std::string log = Do("log");
    return log.substr(log.size() - std::min<size_t>(log.size(), 3000));
  }

  void MakeSpecials() {
    constexpr std::array kinds{SpecialKind::Bronze, SpecialKind::Gold,      SpecialKind::Rainbow,
                               SpecialKind::Stone,  SpecialKind::Collect_1, SpecialKind::Stone_Collect_2};
    WaitingRows& ready = WaitingRows::Instance();
    std::vector<Row> rows = ready.Rows();
    for (Row& row : rows)
      for (Block& block : row) {
        if (_luck.Int(0, 3) == 0) block.special = _luck.Pick(kinds);
        if (_luck.Int(0, 9) == 0) block.ice = _luck.Int(2, 3);
      }
    ready.ClearData();
    ready.AddRange(rows);
  }

  // One slide, a tool, or the next round; false when the game stands still.
  bool Play() {
    MakeSpecials();
    std::vector<Move> moves = rules::AllSlides(CurrentBoard::GetBoard());
    if (moves.empty() || _luck.Int(0, 11) == 0) {
      constexpr std::array tools{"bomber", "hammer", "shuffle"};
      ToolChest::Instance().Use(_luck.Pick(tools), "click");
    } else {
      Move move = _luck.Pick(moves);
      Do(fmt::format("slide {} {}", move.cell, move.dx));
    }
    constexpr int longest = 400;
    for (int i = 0, rest = 0; i < longest; ++i) {
      Do("wait 0.1");
      state = Do("state");
      rest = state == "Idle" && FindDialog().empty() ? rest + 1 : 0;
      if (rest == 8) return true;
      if (i > longest / 4 && engine::Object::Find("close")) Do("tap close");
      Touch();
    }
    return false;
  }

  // What the player sees is what lies on the board, block by block.
  static std::string FindDifference() {
    for (int cell = 0; cell < CurrentBoard::GetBoard().Cells(); ++cell) {
      const Block* block = CurrentBoard::GetBlockAt(cell);
      auto seen = dynamic_cast<BlockItem*>(BoardScreen::Current().GetBlockTouchHandler(cell));
      if (!block && !seen) continue;
      if (!block || !seen || seen->GetLength() != block->length || seen->GetSpecial() != block->special ||
          seen->GetData().color != block->color || seen->ice->Owner().IsShown() != block->IsFrozen())
        return fmt::format("cell {}", cell);
    }
    return "";
  }

 private:
  static std::string_view FindDialog() {
    for (std::string_view button : {"btnUse", "btnPlayOn", "btnAgain", "IceTip(Clone)"})
      if (engine::Object::Find(button)) return button;
    return "";
  }
  void Touch() {
    std::string_view dialog = FindDialog();
    if (!dialog.empty() && (dialog == "btnAgain" || _luck.Int(0, 2) > 0)) {
      Do(dialog == "IceTip(Clone)" ? "tap 540 200" : fmt::format("tap {}", dialog));
    } else if (!dialog.empty() && engine::Object::Find("close")) {
      Do("tap close");
    } else {
      Do(fmt::format("tap {} {}", _luck.Int(80, 1000), _luck.Int(430, 1500)));
    }
  }

  Puppet _puppet;
  Random _luck{7};
  int _listener = 0;
};

}  // namespace

TEST(Specials, NeverStandStillWhateverThePlayerTouches) {
  Fidget player;
  const char* more = getenv("SLIDES");
  for (int slide = 0, slides = more ? atoi(more) : 250; slide < slides; ++slide) {
    ASSERT_TRUE(player.Play()) << "after " << slide << " slides it is still " << player.state << "\n"
                               << player.Do("tree CanvasDialogGroup");
    ASSERT_EQ(Fidget::FindDifference(), "") << "after " << slide << " slides";
    ASSERT_EQ(player.wrongBoards, 0) << "the view had to be repaired: " << player.LastSteps();
  }
}

}  // namespace game
