#pragma once
#include <string_view>

namespace game {

// The channels on which the round speaks to the screen. A name that ends in Start is a request: the screen
// answers it, exactly once, with the command that ends in End. In brackets: what the message carries, then
// its arguments.

struct BlocksMessage {
  static constexpr std::string_view Channel = "BlocksMessage";
  static constexpr std::string_view BlocksMoveConfirmStart = "BlocksMoveConfirmStart",  // (Move)
      BlocksFallStart = "BlocksFallStart",  // (vector<rules::Fall>)
      BlocksRiseStart = "BlocksRiseStart",
                                    BlocksGenerateStart = "BlocksGenerateStart",  // (Row) the new lowest row
      ResetUIBlock = "ResetUIBlock",                    // (int) cell of a block that was refused; no answer
      CheckGuideStatus = "CheckGuideStatus",            // no answer
      BlocksMoveCancelStart = "BlocksMoveCancelStart",  // the drag is to be dropped
      AddBlocksEnd = "AddBlocksEnd";                    // no answer
  // Channels of their own, which carry their value alone.
  static constexpr std::string_view ReadyBlocks = "ReadyBlocks",  // Row: the one that rises next
      UpdateReadyBlocksUI = "UpdateReadyBlocksUI",                // Row
      HideReadyBlocksUI = "HideReadyBlocksUI", RemoveReadyBgIceEff = "RemoveReadyBgIceEff",
                                    WaterBlockCollect = "WaterBlockCollect";  // Vec2
};

struct EffectMessage {
  static constexpr std::string_view Channel = "EffectMessage";
  static constexpr std::string_view ClearBlocksStart =
                                        "ClearBlocksStart",  // (vector<int> rows; isSpecialBlockShaked)
      ClearBlocksByPosStart = "ClearBlocksByPosStart",       // (vector<int> cells; isSpecialBlockShaked)
      ShowScoreEffStart = "ShowScoreEffStart",               // (; int clearScore, int iceBlockNum)
      BronzeEffectStart = "BronzeEffectStart",               // (; specialEdgeBronzeToNew, newBlocks)
      GoldEffectPreviewStart = "GoldEffectPreviewStart",  // (; int goldPosition, vector<int> goldClearBlocks)
      GoldEffectStart = "GoldEffectStart",                // (; int goldPosition, clearSpecialEdgeBlocksGold)
      IceEffStart = "IceEffStart",                        // (vector<int>) cells that freeze
      IceTipEffStart = "IceTipEffStart",
                                    StoneEffStart =
                                        "StoneEffStart",  // (vector<int>) cells that turn to stone
      StoneTipEffStart = "StoneTipEffStart",
                                    SplitTipEffStart = "SplitTipEffStart",  // (int) cell
      StreamLightEffStart = "StreamLightEffStart",                          // (vector<int>) cells
      GrayBlockEffectStart = "GrayBlockEffectStart",
                                    CheckDeaWarning = "CheckDeaWarning",  // no answer
      CloseToolsGuide = "CloseToolsGuide",                                // no answer
      BomberEffectStart = "BomberEffectStart", HammerEffectStart = "HammerEffectStart",
                                    ShuffleEffectStart = "ShuffleEffectStart";
};

struct GameMessage {
  static constexpr std::string_view Channel = "GameMessage";
  static constexpr std::string_view GameStartStart =
                                        "GameStartStart",  // (Board) of a continued round, or nothing
      SplashAnimationStart = "SplashAnimationStart",
                                    SecondChanceStart =
                                        "SecondChanceStart",  // (bool) whether there is an offer
      GameOverStart = "GameOverStart", GameWinStart = "GameWinStart",
                                    AdventureGuidePause = "AdventureGuidePause",  // answered by GuidePauseEnd
      GoldBlockEliminateADStart =
          "GoldBlockEliminateADStart",  // (int) cell; answered by ...ADSuccess or ...ADFail
      GoldBlockSecondEliminateADStart = "GoldBlockSecondEliminateADStart",  // the same
      // The others have no answer.
      GameRestartEnd = "GameRestartEnd", GameOverRestartEnd = "GameOverRestartEnd",
                                    RefreshScoreType = "RefreshScoreType",
                                    ShowGameOverDialog = "ShowGameOverDialog",
                                    ShowJourneyGameOverDialog = "ShowJourneyGameOverDialog",
                                    ShowMiniGameNoticeDialog = "ShowMiniGameNoticeDialog",
                                    PlayTheRecord = "PlayTheRecord", ShakeNoticeStart = "ShakeNoticeStart",
                                    GoldBlockEliminateFail = "GoldBlockEliminateFail",
                                    AdventureGuideClickEnd = "AdventureGuideClickEnd",
                                    RemoteBundleResult = "RemoteBundleResult",
                                    SHOW_LIMIT_REWRAD_BTN = "SHOW_LIMIT_REWRAD_BTN",
                                    SHOW_LIMIT_REWRAD_GUIDE = "SHOW_LIMIT_REWRAD_GUIDE",
                                    FIRST_SHOW_LIMIT_REWRAD_GUIDE = "FIRST_SHOW_LIMIT_REWRAD_GUIDE",
                                    RewardVideoLoadStatus = "",
                                    ShowHomeMainPageDialog = "ShowHomeMainPageDialog";
  // Channels of their own, which carry a table of texts: the score and what it is compared with.
  static constexpr std::string_view UpdateScoreUiStart = "UpdateScoreUiStart",
                                    ResetScoreUiStart = "ResetScoreUi",
                                    BestScoreBoardStart =
                                        "BestScoreToastShowStart",  // answered by BestScoreBoardEnd
      BestScoreEffectShowStart = "BestScoreEffectShowStart",        // answered by IdleEffectEnd
      GuideDestroy = "GuideDestroy";                                // carries nothing
};

struct MiniGameMessage {
  static constexpr std::string_view Channel = "MiniGameMessage";
  static constexpr std::string_view MiniGameCountDownTick = "MiniGameCountDownTick",  // int: seconds left
      MiniGameCountDownFinish = "MiniGameCountDownFinish", DebugWin = "debug_mini_game_win";
};

}  // namespace game
