#pragma once

// Words of penalties and mini-games that other rooms need to speak of them.
namespace korvanta {

enum class MiniGameType { KickToTargets = 0, KickPenalties = 1, CatchPenalties = 2, KickBalls = 3, FreeStyle = 4 };
enum class MiniGameDifficulty { Easy = 0, NotSoEasy = 1, Medium = 2, Hard = 3, SuperHard = 4, Nightmare = 5 };

}   // namespace korvanta
