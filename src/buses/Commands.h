#pragma once
#include <string_view>

namespace game {

// The channels on which the screen speaks to the round: the player's slides, and answers to its requests.

struct BlocksCommand {
  static constexpr std::string_view Channel = "BlocksCommand";
  static constexpr std::string_view BlocksMoveStart =
                                        "BlocksMoveStart",  // (Move) the player has pushed a block
      BlocksMoveEnd = "BlocksMoveEnd", BlocksFallEnd = "BlocksFallEnd",
                                    BlocksEliminateEnd = "BlocksEliminateEnd",
                                    BlocksRiseEnd = "BlocksRiseEnd", BlocksGenerateEnd = "BlocksGenerateEnd",
                                    BlocksMoveCancelEnd = "BlocksMoveCancelEnd",
                                    ChangeBlockType = "ChangeBlockType";  // (Block) with its new kind
};

struct GameCommand {
  static constexpr std::string_view Channel = "GameCommand";
  static constexpr std::string_view UIInitEnd = "UIInitEnd", BlockInitEnd = "BlockInitEnd",
                                    GameStartEnd = "GameStartEnd", SplashAnimationEnd = "SplashAnimationEnd",
                                    BestScoreBoardEnd = "BestScoreBoardEnd",
                                    GameSecondChanceEnd = "GameSecondChanceEnd", GameOverEnd = "GameOverEnd",
                                    GameWinEnd = "GameWinEnd", ShowClearTip = "ShowClearTip",
                                    IdleEffectEnd = "IdleEffectEnd",
                                    GameRestartStart = "GameRestartStart",  // a new round in mid-game
      GameOverRestartStart = "GameOverRestartStart",                        // a new round after the result
      GoldBlockEliminateADSuccess = "GoldBlockEliminateADSuccess",
                                    GoldBlockEliminateADFail = "GoldBlockEliminateADFail",
                                    GuidePauseEnd = "GuidePauseEnd", UseToolStart = "UseToolStart";
};

struct EffectCommand {
  static constexpr std::string_view Channel = "EffectCommand";
  static constexpr std::string_view IceEffEnd = "IceEffEnd", IceTipEffEnd = "IceTipEffEnd",
                                    StoneEffEnd = "StoneEffEnd", StoneTipEffEnd = "StoneTipEffEnd",
                                    StreamLightEffEnd = "StreamLightEffEnd",
                                    SplitTipEffEnd = "SplitTipEffEnd", BronzeEffectEnd = "BronzeEffectEnd",
                                    ClearBlocksEnd = "ClearBlocksEnd", ShowScoreEffEnd = "ShowScoreEffEnd",
                                    GoldEffectEnd = "GoldEffectEnd",
                                    GoldEffectPreviewEnd = "GoldEffectPreviewEnd",
                                    GrayBlockEffectEnd = "GrayBlockEffectEnd",
                                    UseToolEffectEnd = "UseToolEffectEnd";
};

}  // namespace game
