/*
 * Arranges the closing scene of a match: the own side on fixed spots, the rivals hidden, the ball
 * out of sight, the camera tilted to suit the mood. Stage first cancels running actions and then
 * poses the players, since a pose starts actions of its own. For champions it also gathers the
 * cups, which are handed out by spot and then set on the grass. MakeRoomForResult later tilts the
 * same camera from the champions' view down to the one for the result.
 */
#include "game/match/flow/curtain_call.h"

#include <algorithm>
#include <array>
#include <vector>

#include "engine/base/log.h"
#include "engine/motion/animator.h"
#include "engine/motion/tween.h"
#include "engine/render/camera.h"
#include "engine/scene/template.h"
#include "game/career/map/nodes_map_manager.h"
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
    {{-0.3f, 3, -8}, {0.75f, -1.3f, 4}, {-1.6f, 0.9f, 10}, {1.5f, 1, -24}, {-0.85f, -1.4f, 9}, {2.2f, -1.7f, -28}, {-2.2f, -1.8f, 19}}};

// Where cups stand that nobody has a hand for; their feet reach below the place where they are held
constexpr std::array<Vec3, 3> kGrass{{{-1.15f, 0.15f, 4.6f}, {-0.15f, 0.15f, 5}, {0.85f, 0.15f, 4.6f}}};

constexpr float kWithTheSky = 3.5f, kOverASheet = 16.5f;   // degrees down: the result covers the lower half of the picture
const Vec3 kSunOnFaces(38, 205, 0);                        // past the arm that lifts the cup
// The camera of the cup celebration must exist; at() throws if its place in the list is missing.
void TiltView(float pitch) {
    GameCamera::Instance()->vcams.at(static_cast<std::size_t>(GameCameraMode::CupCelebration))->Owner().SetEuler({pitch, 180, 0});
}

using Cups = std::vector<std::shared_ptr<Template>>;

// The one that was won; with the last of them all, the dearest first.
Cups WonCups() {
    std::vector<std::shared_ptr<TournamentEntry>> won{StartMatchInfo::tournamentSelected};
    // After the last match the whole list of visible tournaments stands in for the one that was
    // played, turned round from its catalog order.
    if (Ask(&NodesMapManager::IsLastMatchOfAll)) {
        won = TournamentMasterList::Instance().Entries();
        std::ranges::reverse(won);
        std::erase_if(won, [](const auto& cup) { return !cup->Visible; });
    }
    Cups cups;
    for (const auto& cup : won) {
        const std::string path = cup ? "Cups3D/" + cup->CupName : "";
        // A cup without a model is logged and skipped, so the later ones move up a place.
        if (Resources::Exists(path, ".xml")) cups.push_back(Resources::Load<Template>(path));
        else Log::Error("There is no cup {0} to lift", path);
    }
    return cups;
}

void LiftCup(PlayerLogic& player, const Template& cup) {
    player.StartAction_CupCelebrate(true);
    player.AttachCup(cup, {0.15f, -0.08f, 0}, FromEuler({114, -35.8f, -47.4f}));
}

void StandOnTheGrass(const Template& cup, Vec3 place) {
    Object& standing = Clone(cup);
    standing.SetPosition(place);
    standing.SetLocalRotation(FromEuler({-90, 0, 0}));
}

void HangHead(PlayerLogic& player) {
    player.LookSad(true);
    player.GetAnimator().SetInt("variation", 1);
    player.GetAnimator().SetTrigger("defeat");
}

// A cup in hand comes before any mood, and its holder starts no other celebration. Players of a
// drawn match get neither and just stand there.
void Pose(PlayerLogic& player, std::size_t place, Mood mood, const Cups& cups) {
    const Spot& spot = kSpots[place];
    player.Owner().SetPosition({spot.x, 0, spot.z});
    player.Owner().SetEuler({0, spot.yaw, 0});
    player.LookAtBall(false);
    if (place < cups.size()) return LiftCup(player, *cups[place]);
    if (mood == Mood::Lost) HangHead(player);
    // Neighbouring places get different variations, so they do not move alike: place 0 takes 5,
    // place 1 takes 0, place 5 takes 4, and the keeper at place 6 takes 5 again.
    if (mood == Mood::Champions || mood == Mood::Won)
        player.StartAction_Celebrate({.onTheSpot = true, .variation = static_cast<int>((place + 5) % 6), .loop = true}, true);
}

}   // namespace

void CurtainCall::Stage(Mood mood) {
    Team &own = *TeamManager::Instance()->GetTeam1(), &rivals = *TeamManager::Instance()->GetTeam2();
    // Old actions have to end before the poses below, or they would cancel the new ones.
    own.ForceCancelAllActions();
    rivals.ForceCancelAllActions();
    rivals.ForAll([](PlayerLogic& player) { player.HidePlayer(); });
    // The ball is taken from its owner before it is moved away.
    Ball::Instance()->SetPlayerOwner(nullptr, true);
    Ball::Instance()->TelePort({-6.2f, 4, 24.5f});   // out of the picture
    const Cups cups = mood == Mood::Champions ? WonCups() : Cups{};
    const auto& players = own.GetPlayers();
    // At most six outfield players are placed, as the last spot is kept for the keeper. A gap in
    // the list leaves its spot empty and nobody moves up.
    for (std::size_t i = 0; i < std::min(players.size(), kSpots.size() - 1); ++i)
        if (players[i]) Pose(*players[i], i, mood, cups);
    if (PlayerLogic* keeper = own.GetGoalKeeper()) Pose(*keeper, kSpots.size() - 1, mood, cups);
    // Cups beyond the seven spots go on the grass, three at most. With nine cups, numbers 7 and 8
    // of the list, counted from 0, take the first two places there.
    for (std::size_t i = kSpots.size(); i < std::min(cups.size(), kSpots.size() + kGrass.size()); ++i)
        StandOnTheGrass(*cups[i], kGrass[i - kSpots.size()]);
    TeamManager::Instance()->HideAllPlayerUI();
    const bool isHappy = mood == Mood::Champions || mood == Mood::Won;
    if (const auto confetti = isHappy ? Resources::Load<Template>("Particles/Confetti_01") : nullptr) Clone(*confetti);
    if (const auto light = mood == Mood::Champions ? Resources::Load<Template>("Particles/God_ray_01") : nullptr)
        Clone(*light).SetPosition({kSpots[0].x, 0, kSpots[0].z});
    if (const SunLight* sun = SunLight::Current()) sun->Owner().SetEuler(kSunOnFaces);
    // Without a game camera the scene is still set; the view alone is left out.
    if (!GameCamera::IsAvailable()) return;
    TiltView(mood == Mood::Champions ? kWithTheSky : kOverASheet);
    GameCamera::Instance()->SwitchToCupCelebration(true);
}

// Belongs after a champions' scene, as the tilt starts from that view: from 3.5 degrees through 10
// at a share of a half to 16.5. The game camera must be there.
void CurtainCall::MakeRoomForResult() {
    StartTween(*GameCamera::Instance(), 0.4f, Ease::InOutCubic, [](float share) { TiltView(Lerp(kWithTheSky, kOverASheet, share)); });
}

CurtainCall::Mood CurtainCall::MoodOfResult() {
    // Team 1 is the own side, so 2:1 gives a lead of 1 and Won.
    const int lead = StartMatchInfo::goalsTeam1 - StartMatchInfo::goalsTeam2;
    return lead > 0 ? Mood::Won : lead == 0 ? Mood::Drawn : Mood::Lost;
}

}   // namespace korvanta
