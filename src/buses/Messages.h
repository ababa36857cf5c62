#pragma once
#include <string_view>

namespace game {

// The channels on which the round speaks to the screen. A name that ends in Start is a request: the screen
// answers it, exactly once, with the command that ends in End. In brackets: what the message carries, then
// its arguments.

struct BlocksMessage {
  static constexpr std::string_view Channel = "BlocksMessage";
  static constexpr std::string_view BlocksMoveConfirmStart = "BlocksMoveConfirmStart";  // (Move)
  static constexpr std::string_view BlocksFallStart = "BlocksFallStart";  // (vector<rules::Fall>)
  static constexpr std::string_view BlocksRiseStart = "BlocksRiseStart";
  static constexpr std::string_view BlocksGenerateStart = "BlocksGenerateStart";  // (Row) the new lowest row
  static constexpr std::string_view ResetUIBlock =
      "ResetUIBlock";  // (int) cell of a block that was refused; no answer
  static constexpr std::string_view CheckGuideStatus = "CheckGuideStatus";  // no answer
  static constexpr std::string_view BlocksMoveCancelStart =
      "BlocksMoveCancelStart";                                      // the drag is to be dropped
  static constexpr std::string_view AddBlocksEnd = "AddBlocksEnd";  // no answer
  // Channels of their own, which carry their value alone.
  static constexpr std::string_view ReadyBlocks = "ReadyBlocks";  // Row: the one that rises next
  static constexpr std::string_view UpdateReadyBlocksUI = "UpdateReadyBlocksUI";  // Row
  static constexpr std::string_view HideReadyBlocksUI = "HideReadyBlocksUI";
  static constexpr std::string_view RemoveReadyBgIceEff = "RemoveReadyBgIceEff";
  static constexpr std::string_view WaterBlockCollect = "WaterBlockCollect";  // Vec2
};

struct EffectMessage {
  static constexpr std::string_view Channel = "EffectMessage";
  static constexpr std::string_view ClearBlocksStart =
      "ClearBlocksStart";  // (vector<int> rows; isSpecialBlockShaked)
  static constexpr std::string_view ClearBlocksByPosStart =
      "ClearBlocksByPosStart";  // (vector<int> cells; isSpecialBlockShaked)
  static constexpr std::string_view ShowScoreEffStart =
      "ShowScoreEffStart";  // (; int clearScore, int iceBlockNum)
  static constexpr std::string_view BronzeEffectStart =
      "BronzeEffectStart";  // (; specialEdgeBronzeToNew, newBlocks)
  static constexpr std::string_view GoldEffectPreviewStart =
      "GoldEffectPreviewStart";  // (; int goldPosition, vector<int> goldClearBlocks)
  static constexpr std::string_view GoldEffectStart =
      "GoldEffectStart";  // (; int goldPosition, clearSpecialEdgeBlocksGold)
  static constexpr std::string_view IceEffStart = "IceEffStart";  // (vector<int>) cells that freeze
  static constexpr std::string_view IceTipEffStart = "IceTipEffStart";
  static constexpr std::string_view StoneEffStart =
      "StoneEffStart";  // (vector<int>) cells that turn to stone
  static constexpr std::string_view StoneTipEffStart = "StoneTipEffStart";
  static constexpr std::string_view SplitTipEffStart = "SplitTipEffStart";        // (int) cell
  static constexpr std::string_view StreamLightEffStart = "StreamLightEffStart";  // (vector<int>) cells
  static constexpr std::string_view GrayBlockEffectStart = "GrayBlockEffectStart";
  static constexpr std::string_view CheckDeaWarning = "CheckDeaWarning";  // no answer
  static constexpr std::string_view CloseToolsGuide = "CloseToolsGuide";  // no answer
  static constexpr std::string_view BomberEffectStart = "BomberEffectStart";
  static constexpr std::string_view HammerEffectStart = "HammerEffectStart";
  static constexpr std::string_view ShuffleEffectStart = "ShuffleEffectStart";
};

struct GameMessage {
  static constexpr std::string_view Channel = "GameMessage";
  static constexpr std::string_view GameStartStart =
      "GameStartStart";  // (Board) of a continued round, or nothing
  static constexpr std::string_view SplashAnimationStart = "SplashAnimationStart";
  static constexpr std::string_view SecondChanceStart =
      "SecondChanceStart";  // (bool) whether there is an offer
  static constexpr std::string_view GameOverStart = "GameOverStart";
  static constexpr std::string_view GameWinStart = "GameWinStart";
  static constexpr std::string_view AdventureGuidePause = "AdventureGuidePause";  // answered by GuidePauseEnd
  static constexpr std::string_view GoldBlockEliminateADStart =
      "GoldBlockEliminateADStart";  // (int) cell; answered by ...ADSuccess or ...ADFail
  static constexpr std::string_view GoldBlockSecondEliminateADStart =
      "GoldBlockSecondEliminateADStart";  // the same
  // The others have no answer.
  static constexpr std::string_view GameRestartEnd = "GameRestartEnd";
  static constexpr std::string_view GameOverRestartEnd = "GameOverRestartEnd";
  static constexpr std::string_view RefreshScoreType = "RefreshScoreType";
  static constexpr std::string_view ShowGameOverDialog = "ShowGameOverDialog";
  static constexpr std::string_view ShowJourneyGameOverDialog = "ShowJourneyGameOverDialog";
  static constexpr std::string_view ShowMiniGameNoticeDialog = "ShowMiniGameNoticeDialog";
  static constexpr std::string_view PlayTheRecord = "PlayTheRecord";
  static constexpr std::string_view ShakeNoticeStart = "ShakeNoticeStart";
  static constexpr std::string_view GoldBlockEliminateFail = "GoldBlockEliminateFail";
  static constexpr std::string_view AdventureGuideClickEnd = "AdventureGuideClickEnd";
  static constexpr std::string_view RemoteBundleResult = "RemoteBundleResult";
  static constexpr std::string_view SHOW_LIMIT_REWRAD_BTN = "SHOW_LIMIT_REWRAD_BTN";
  static constexpr std::string_view SHOW_LIMIT_REWRAD_GUIDE = "SHOW_LIMIT_REWRAD_GUIDE";
  static constexpr std::string_view FIRST_SHOW_LIMIT_REWRAD_GUIDE = "FIRST_SHOW_LIMIT_REWRAD_GUIDE";
  static constexpr std::string_view RewardVideoLoadStatus = "";
  static constexpr std::string_view ShowHomeMainPageDialog = "ShowHomeMainPageDialog";
  // Channels of their own, which carry a table of texts: the score and what it is compared with.
  static constexpr std::string_view UpdateScoreUiStart = "UpdateScoreUiStart";
  static constexpr std::string_view ResetScoreUiStart = "ResetScoreUi";
  static constexpr std::string_view BestScoreBoardStart =
      "BestScoreToastShowStart";  // answered by BestScoreBoardEnd
  static constexpr std::string_view BestScoreEffectShowStart =
      "BestScoreEffectShowStart";                                   // answered by IdleEffectEnd
  static constexpr std::string_view GuideDestroy = "GuideDestroy";  // carries nothing
};

struct MiniGameMessage {
  static constexpr std::string_view Channel = "MiniGameMessage";
  static constexpr std::string_view MiniGameCountDownTick = "MiniGameCountDownTick";  // int: seconds left
  static constexpr std::string_view MiniGameCountDownFinish = "MiniGameCountDownFinish";
  static constexpr std::string_view DebugWin = "debug_mini_game_win";
};

}  // namespace game
