#include "bench/soccer/view_record.h"

#include <algorithm>

#include "engine/render/camera.h"
#include "game/match/players/player_logic.h"
#include "game/match/players/teams/team.h"
#include "game/match/players/teams/team_manager.h"
#include "game/match/world/ball.h"
#include "game/match/world/field.h"
#include "game/match/world/game_camera.h"

namespace korvanta {

namespace {

bool IsSeen(Vec3 point) {
    const Vec3 at = Camera::Main()->WorldToViewport(point);
    return at.z > 0 && at.x > 0 && at.x < 1 && at.y > 0 && at.y < 1;
}

bool IsSeen(const PlayerLogic& player) { return IsSeen(player.Position() + Vec3(0, 1, 0)); }

}   // namespace

void ViewWatcher::Frame(bool isPlaying) {
    if (!isPlaying) {
        steady = 0;
        return;
    }
    const Team& own = *TeamManager::Instance()->GetTeam1();
    NoteMates(own);
    NoteShot(own);
    NoteJolt();
}

void ViewWatcher::NoteMates(const Team& own) {
    const PlayerLogic* holder = Ball::Instance()->GetBallPlayerOwner();
    if (!holder || holder->GetTeam() != &own || holder->IsGoalKeeper()) return;
    ++record.withBall;
    record.withMate += std::ranges::any_of(own.GetPlayers(), [&](const auto& mate) { return mate != holder && IsSeen(*mate); });
}

void ViewWatcher::NoteShot(const Team& own) {
    const Ball& ball = *Ball::Instance();
    const bool shoots = ball.IsShootingToGoal() && ball.GetShootingToGoalTeamSide() == TeamSide::Team2;
    if (shoots && !wasShooting) {
        ++record.shots;
        record.goalsSeen += IsSeen(Field::Instance()->GetGoalPos(TeamSide::Team1) + Vec3(0, 1, 0));
        record.keepersSeen += IsSeen(*own.GetGoalKeeper());
    }
    wasShooting = shoots;
}

// A picture that slides on as it slid before is calm, however fast. The film of a super kick is cut in and out.
void ViewWatcher::NoteJolt() {
    const Camera& camera = *Camera::Main();
    const bool isPlay = Ask(&GameCamera::CanMoveCtrlPlayer);
    const Vec3 now = camera.WorldToViewport(middle);
    const Vec2 slide{now.x - 0.5f, now.y - 0.5f};
    steady = isPlay ? steady + 1 : 0;
    if (steady > 3) record.jolt = std::max(record.jolt, glm::distance(slide, slid));
    slid = slide;
    const auto [eye, ahead] = camera.ScreenRay(camera.TargetSize() / 2.0f);
    middle = eye - ahead * (eye.y / ahead.y);
}

}   // namespace korvanta
