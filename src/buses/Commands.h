#pragma once
#include <string_view>

namespace game {

// The channels on which the screen speaks to the round: the player's slides, and answers to its requests.

struct BlocksCommand {
  static constexpr std::string_view Channel = "BlocksCommand";
  static constexpr std::string_view BlocksMoveStart =
      "BlocksMoveStart";  // (Move) the player has pushed a block
  static constexpr std::string_view BlocksMoveEnd = "BlocksMoveEnd";
  static constexpr std::string_view BlocksFallEnd = "BlocksFallEnd";
  static constexpr std::string_view BlocksEliminateEnd = "BlocksEliminateEnd";
  static constexpr std::string_view BlocksRiseEnd = "BlocksRiseEnd";
  static constexpr std::string_view BlocksGenerateEnd = "BlocksGenerateEnd";
  static constexpr std::string_view BlocksMoveCancelEnd = "BlocksMoveCancelEnd";
  static constexpr std::string_view ChangeBlockType = "ChangeBlockType";  // (Block) with its new kind
};

struct GameCommand {
  static constexpr std::string_view Channel = "GameCommand";
  static constexpr std::string_view UIInitEnd = "UIInitEnd";
  static constexpr std::string_view BlockInitEnd = "BlockInitEnd";
  static constexpr std::string_view GameStartEnd = "GameStartEnd";
  static constexpr std::string_view SplashAnimationEnd = "SplashAnimationEnd";
  static constexpr std::string_view BestScoreBoardEnd = "BestScoreBoardEnd";
  static constexpr std::string_view GameSecondChanceEnd = "GameSecondChanceEnd";
  static constexpr std::string_view GameOverEnd = "GameOverEnd";
  static constexpr std::string_view GameWinEnd = "GameWinEnd";
  static constexpr std::string_view ShowClearTip = "ShowClearTip";
  static constexpr std::string_view IdleEffectEnd = "IdleEffectEnd";
  static constexpr std::string_view GameRestartStart = "GameRestartStart";  // a new round in mid-game
  static constexpr std::string_view GameOverRestartStart =
      "GameOverRestartStart";  // a new round after the result
  static constexpr std::string_view GoldBlockEliminateADSuccess = "GoldBlockEliminateADSuccess";
  static constexpr std::string_view GoldBlockEliminateADFail = "GoldBlockEliminateADFail";
  static constexpr std::string_view GuidePauseEnd = "GuidePauseEnd";
  static constexpr std::string_view UseToolStart = "UseToolStart";
};

struct EffectCommand {
  static constexpr std::string_view Channel = "EffectCommand";
  static constexpr std::string_view IceEffEnd = "IceEffEnd";
  static constexpr std::string_view IceTipEffEnd = "IceTipEffEnd";
  static constexpr std::string_view StoneEffEnd = "StoneEffEnd";
  static constexpr std::string_view StoneTipEffEnd = "StoneTipEffEnd";
  static constexpr std::string_view StreamLightEffEnd = "StreamLightEffEnd";
  static constexpr std::string_view SplitTipEffEnd = "SplitTipEffEnd";
  static constexpr std::string_view BronzeEffectEnd = "BronzeEffectEnd";
  static constexpr std::string_view ClearBlocksEnd = "ClearBlocksEnd";
  static constexpr std::string_view ShowScoreEffEnd = "ShowScoreEffEnd";
  static constexpr std::string_view GoldEffectEnd = "GoldEffectEnd";
  static constexpr std::string_view GoldEffectPreviewEnd = "GoldEffectPreviewEnd";
  static constexpr std::string_view GrayBlockEffectEnd = "GrayBlockEffectEnd";
  static constexpr std::string_view UseToolEffectEnd = "UseToolEffectEnd";
};

}  // namespace game
