#pragma once
#include <array>
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "base/Answer.h"
#include "board/rules/Rules.h"
#include "buses/Request.h"

namespace game {

// All that a round says to its screen. What has an answer is waited for; Request.h tells how.

// --- one slide ---

struct ShowSlide {
  static constexpr Wire wire = BlocksWire("BlocksMoveConfirmStart", "BlocksMoveEnd");
  Move move;
};
struct FallBlocks {
  static constexpr Wire wire = BlocksWire("BlocksFallStart", "BlocksFallEnd");
  std::vector<rules::Fall> falls;
};
struct AddRow {  // below the board, where nobody sees it yet
  static constexpr Wire wire = BlocksWire("BlocksGenerateStart", "BlocksGenerateEnd");
  Row row;
};
struct RaiseBoard {
  static constexpr Wire wire = BlocksWire("BlocksRiseStart", "BlocksRiseEnd");
};
struct PutBack {  // a slide that was refused
  static constexpr Wire wire = BlocksWire("ResetUIBlock");
  int cell = 0;
};
struct DropDrag {  // the board is about to move under the finger
  static constexpr Wire wire = BlocksWire("BlocksMoveCancelStart", "BlocksMoveCancelEnd");
};
struct RowsAreAdded {
  static constexpr Wire wire = BlocksWire("AddBlocksEnd");
};

// --- clears ---

struct ClearRows {
  static constexpr Wire wire = EffectWire("ClearBlocksStart", "ClearBlocksEnd");
  std::vector<int> rows;
  bool hasShaken = false;  // the phone has vibrated for the special blocks in them
};
struct ClearCells {
  static constexpr Wire wire = EffectWire("ClearBlocksByPosStart", "ClearBlocksEnd");
  std::vector<int> cells;
  bool hasShaken = false;
};
struct FlyScore {  // to the goal of a level
  static constexpr Wire wire = EffectWire("ShowScoreEffStart", "ShowScoreEffEnd");
  int score = 0, frozen = 0;
};
struct CutByBronze {
  static constexpr Wire wire = EffectWire("BronzeEffectStart", "BronzeEffectEnd");
  std::map<int, std::vector<std::array<int, 2>>> pairs;  // by the bronze block's cell
  std::vector<Block> newBlocks;
  static constexpr float seconds = 2;  // that the player needs to see it
};
// Lightning runs from the gold block to each that it takes, one after the other.
constexpr float SecondsOfGold(size_t blocks) { return 0.75f + 0.1f * static_cast<float>(blocks); }
struct PreviewGold {
  static constexpr Wire wire = EffectWire("GoldEffectPreviewStart", "GoldEffectPreviewEnd");
  int gold = 0;
  std::vector<int> cells;
};
struct ClearByGold {
  static constexpr Wire wire = EffectWire("GoldEffectStart", "GoldEffectEnd");
  int gold = 0;
  std::vector<std::vector<int>> cleared;  // once, or twice with a second video
  bool isPreviewed = false;               // lightning holds the first ones already
};
struct OfferGold {
  static constexpr Wire wire =
      GameWire("GoldBlockEliminateADStart", "GoldBlockEliminateADFail", "GoldBlockEliminateADSuccess");
  int gold = 0;
};
struct OfferMoreGold {
  static constexpr Wire wire =
      GameWire("GoldBlockSecondEliminateADStart", "GoldBlockEliminateADFail", "GoldBlockEliminateADSuccess");
  int gold = 0;
};

// --- between two slides ---

struct Freeze {
  static constexpr Wire wire = EffectWire("IceEffStart", "IceEffEnd");
  std::vector<int> cells;
};
struct ExplainIce {
  static constexpr Wire wire = EffectWire("IceTipEffStart", "IceTipEffEnd");
  int cell = 0;
};
struct TurnToStone {
  static constexpr Wire wire = EffectWire("StoneEffStart", "StoneEffEnd");
  std::vector<int> cells;
};
struct ExplainStone {
  static constexpr Wire wire = EffectWire("StoneTipEffStart", "StoneTipEffEnd");
  int cell = 0;
};
struct ExplainBronze {
  static constexpr Wire wire = EffectWire("SplitTipEffStart", "SplitTipEffEnd");
  int cell = 0;
};
struct LightUp {
  static constexpr Wire wire = EffectWire("StreamLightEffStart", "StreamLightEffEnd");
  std::vector<int> cells;
};
struct GoOnWithGuide {
  static constexpr Wire wire = BlocksWire("CheckGuideStatus");
};
struct WarnOfTop {
  static constexpr Wire wire = EffectWire("CheckDeaWarning");
};

// --- tools: they have changed the board, and the round waits until that has been seen ---

struct BombCells {
  static constexpr Wire wire = EffectWire("BomberEffectStart", "UseToolEffectEnd");
  std::vector<int> cells;
};
struct StrikeBlock {
  static constexpr Wire wire = EffectWire("HammerEffectStart", "UseToolEffectEnd");
  int cell = 0;
  int strike = 1, strikes = 1;
  engine::Answer seen;  // goes with this blow; only the last one ends the tool
  bool IsAnswered() const { return strike == strikes; }
};
struct ShuffleBlocks {
  static constexpr Wire wire = EffectWire("ShuffleEffectStart", "UseToolEffectEnd");
  std::map<int, int> cells;  // from each to its new one
};

struct OpenToolChest {
  static constexpr Wire wire = GameWire("TimeLimitedRewardDialog");
  std::string opened;  // by what, for the reports
  int gold = -1;       // the cell of the gold block that has opened it
};

// --- the round ---

struct ShowSplash {
  static constexpr Wire wire = GameWire("SplashAnimationStart", "SplashAnimationEnd");
};
struct ShowBoard {
  static constexpr Wire wire = GameWire("GameStartStart", "GameStartEnd");
  std::optional<Board> continued;
};
struct PauseForGuide {
  static constexpr Wire wire = GameWire("AdventureGuidePause", "GuidePauseEnd");
};
struct TurnGrey {
  static constexpr Wire wire = EffectWire("GrayBlockEffectStart", "GrayBlockEffectEnd");
};
struct OfferSecondChance {
  static constexpr Wire wire = GameWire("SecondChanceStart", "GameSecondChanceEnd");
  bool isOffered = false;
};
struct ShowLoss {
  static constexpr Wire wire = GameWire("GameOverStart", "GameOverEnd");
};
struct ShowWin {
  static constexpr Wire wire = GameWire("GameWinStart", "GameWinEnd");
};
struct ShowResult {
  static constexpr Wire wire = GameWire("ShowGameOverDialog");
};
struct ShowJourneyResult {
  static constexpr Wire wire = GameWire("ShowJourneyGameOverDialog");
};
struct AnnounceMiniGame {
  static constexpr Wire wire = GameWire("ShowMiniGameNoticeDialog");
};
struct AnnounceVibration {
  static constexpr Wire wire = GameWire("ShakeNoticeStart");
};
struct PlayRecord {
  static constexpr Wire wire = GameWire("PlayTheRecord");
};

}  // namespace game
