#pragma once
#include <string_view>

namespace game {

// What the player and the screen say unasked; the loop that is played hears it (board/loops/ModelAcceptor).
// On the same channels come the answers to the round's requests, which only those know.

struct BlocksCommand {
  static constexpr std::string_view Channel = "BlocksCommand";
  static constexpr std::string_view BlocksMoveStart = "BlocksMoveStart";  // (Move) a block has been pushed
  static constexpr std::string_view ChangeBlockType = "ChangeBlockType";  // (Block) with its new kind
};

struct GameCommand {
  static constexpr std::string_view Channel = "GameCommand";
  static constexpr std::string_view UIInitEnd = "UIInitEnd";
  static constexpr std::string_view BlockInitEnd = "BlockInitEnd";
  static constexpr std::string_view ShowClearTip = "ShowClearTip";
  static constexpr std::string_view UseToolStart = "UseToolStart";
  static constexpr std::string_view GameRestartStart = "GameRestartStart";  // a new round in mid-game
  static constexpr std::string_view GameOverRestartStart =
      "GameOverRestartStart";  // a new round after the result
};

struct EffectCommand {
  static constexpr std::string_view Channel = "EffectCommand";
};

}  // namespace game
