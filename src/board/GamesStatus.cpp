#include "board/GamesStatus.h"

namespace game {

namespace {

// In the order of their numbers.
constexpr std::string_view names[] = {
    "InitStart",
    "InitEnd",
    "SplashStart",
    "SplashEnd",
    "BestScoreBoardStart",
    "BestScoreBoardEnd",
    "GameStartStart",
    "GameStartEnd",
    "GameSecondChanceStart",
    "GameSecondChanceEnd",
    "GameOverStart",
    "GameOverEnd",
    "GameStop",
    "GameWinStart",
    "GameWinEnd",
    "GamePauseStart",
    "GamePauseEnd",
    "FallAndEliminateEnd",
    "Idle",
    "MoveStart",
    "MoveEnd",
    "FallStart",
    "FallEnd",
    "EliminateStart",
    "EliminateEnd",
    "RiseStart",
    "RiseEnd",
    "GenerateStart",
    "GenerateEnd",
    "CancelMoveStart",
    "CancelMoveEnd",
    "IdleEffectStart",
    "UseToolStart",
    "UseToolEnd",
};

}  // namespace

std::string_view NameOf(GamesStatus status) { return names[static_cast<int>(status)]; }

}  // namespace game
