#include "game/match/flow/curtain_call.h"

#include <algorithm>
#include <array>

#include "engine/base/log.h"
#include "engine/motion/animator.h"
#include "engine/scene/template.h"
#include "game/career/tournament_master_lists.h"
#include "game/match/flow/start_match_info.h"
#include "game/match/players/player_logic.h"
#include "game/match/players/teams/team.h"
#include "game/match/players/teams/team_manager.h"
#include "game/match/world/ball.h"
#include "game/match/world/game_camera.h"

namespace korvanta {

namespace {

using Mood = CurtainCall::Mood;

struct Spot {
    float x, z, yaw;
};
// The one in front holds the cup; the keeper is the last.
constexpr std::array<Spot, 7> kSpots{
    {{-0.5f, 3.3f, -11}, {-1.95f, -2.1f, 8}, {-2, 1.9f, 9}, {1.9f, 2.6f, -32}, {0.5f, -2, -4}, {2.25f, -2, -26}, {-1.05f, -4.4f, 19}}};

void LiftCup(PlayerLogic& captain) {
    const auto& won = StartMatchInfo::tournamentSelected;
    const std::string path = won ? "Cups3D/" + won->CupName : "";
    captain.StartAction_CupCelebrate(true);
    if (const auto cup = Resources::Exists(path, ".xml") ? Resources::Load<Template>(path) : nullptr)
        captain.AttachCup(*cup, {0.15f, -0.08f, 0}, FromEuler({114, -35.8f, -47.4f}));
    else Log::Error("There is no cup {0} to lift", path);
}

void HangHead(const PlayerLogic& player) {
    player.GetAnimator().SetInt("variation", 1);
    player.GetAnimator().SetTrigger("defeat");
}

void Pose(PlayerLogic& player, std::size_t place, Mood mood) {
    const Spot& spot = kSpots[place];
    player.Owner().SetPosition({spot.x, 0, spot.z});
    player.Owner().SetEuler({0, spot.yaw, 0});
    player.LookAtBall(false);
    if (mood == Mood::Champions && place == 0) return LiftCup(player);
    if (mood == Mood::Lost) HangHead(player);
    if (mood == Mood::Champions || mood == Mood::Won)
        player.StartAction_Celebrate({.onTheSpot = true, .variation = static_cast<int>((place + 5) % 6), .loop = true}, true);
}

}   // namespace

void CurtainCall::Stage(Mood mood) {
    Team &own = *TeamManager::Instance()->GetTeam1(), &rivals = *TeamManager::Instance()->GetTeam2();
    own.ForceCancelAllActions();
    rivals.ForceCancelAllActions();
    rivals.ForAll([](PlayerLogic& player) { player.HidePlayer(); });
    Ball::Instance()->SetPlayerOwner(nullptr, true);
    Ball::Instance()->TelePort({-6.2f, 4, 24.5f});   // out of the picture
    const auto& players = own.GetPlayers();
    for (std::size_t i = 0; i < std::min(players.size(), kSpots.size() - 1); ++i)
        if (players[i]) Pose(*players[i], i, mood);
    if (PlayerLogic* keeper = own.GetGoalKeeper()) Pose(*keeper, kSpots.size() - 1, mood);
    TeamManager::Instance()->HideAllPlayerUI();
    const bool isHappy = mood == Mood::Champions || mood == Mood::Won;
    if (const auto confetti = isHappy ? Resources::Load<Template>("Particles/Confetti_01") : nullptr) Clone(*confetti);
    Tell(&GameCamera::SwitchToCupCelebration, true);
}

CurtainCall::Mood CurtainCall::MoodOfResult() {
    const int lead = StartMatchInfo::goalsTeam1 - StartMatchInfo::goalsTeam2;
    return lead > 0 ? Mood::Won : lead == 0 ? Mood::Drawn : Mood::Lost;
}

}   // namespace korvanta
