/*
 * Takes a player who was hit through his fall: sliding, lying and getting up. The angle and kind
 * of the hit, set before OnStart, choose one table entry, which is copied into animInfo and then
 * rules the slide and the length of the states. A stumble leaves out the time on the floor.
 */
#include "game/match/players/actions/fall_down.h"

#include <array>
#include <cmath>
#include <span>

#include "engine/base/clock.h"
#include "engine/base/enums.h"
#include "engine/base/log.h"
#include "engine/base/random.h"
#include "engine/motion/animator.h"
#include "game/core/audio_manager.h"
#include "game/match/players/player_logic.h"
#include "game/match/players/player_logic_helper.h"
#include "game/match/players/player_mover.h"
#include "game/match/players/teams/team_manager.h"

namespace korvanta {

namespace {

constexpr float kOnTheFloor = 3;   // seconds

// In order: variation, seconds of falling, seconds of getting up, speed, metres. The first row
// falls for 2.2 s, lies for 3 and rises in 0.9, which makes 6.1 s.
constexpr FallDownAnimInfo kFrontNormal[] = {{0, 2.2f, 0.9f, 4, 4}, {1, 1.6f, 0.76f, 4, 7}};
constexpr FallDownAnimInfo kFrontHard[] = {{2, 1.47f, 0.84f, 4, 20}, {3, 1.57f, 0.83f, 4, 4}};
constexpr FallDownAnimInfo kBackNormal[] = {{4, 1.09f, 0.75f, 4, 2}};
constexpr FallDownAnimInfo kBackHard[] = {{6, 1.3f, 0.84f, 8, 4}};
constexpr FallDownAnimInfo kSideNormal[] = {{8, 2.15f, 0.81f, 8, 5}};
constexpr FallDownAnimInfo kSideHard[] = {{10, 1.48f, 0.73f, 4, 6}, {11, 2.19f, 0.76f, 4, 6}};
// The false skips the floor, so it is over after 0.5 + 0.1 = 0.6 s.
constexpr FallDownAnimInfo kStumble{12, 0.5f, 0.1f, 3, 6, false};

// The spans point into the constant tables and stay valid. Arrays of different length have no
// common type in a conditional, hence the explicit span; the two front tables do without it only
// while they have equally many rows.
std::span<const FallDownAnimInfo> Falls(TackleAngle from, bool isHard) {
    switch (from) {
        case TackleAngle::Side: return isHard ? std::span<const FallDownAnimInfo>(kSideHard) : kSideNormal;
        case TackleAngle::Back: return isHard ? std::span<const FallDownAnimInfo>(kBackHard) : kBackNormal;
        default: return isHard ? kFrontHard : kFrontNormal;
    }
}

}   // namespace

const FallDownAnimInfo& FallDownAnims::GetRandomAnimInfo(TackleAngle tackleAngle, FallDownType fallDownType) {
    Log::Info("GetRandomAnimInfo fallDownType: {0}", EnumName(fallDownType));
    // A stumble is the same from whatever side it comes.
    if (fallDownType == FallDownType::Stumble) return kStumble;
    return Random::Pick(Falls(tackleAngle, fallDownType == FallDownType::FallDownHard));
}

// Compares the ways the two players face, and the sign does not matter. Facing nearly alike, say
// 30 degrees, means a hit from behind, 90 one from the side and 170 one from the front.
void PA_FallDown::SetStartParams(float angleDegDif, FallDownType type) {
    fallDownType = type;
    const float angle = std::abs(angleDegDif);
    tackleFromPosition = angle < 45 ? TackleAngle::Back : angle > 45 && angle < 135 ? TackleAngle::Side : TackleAngle::Front;
}

void PA_FallDown::OnStart() {
    accumTime = 0;
    state = State::FallDown;
    PassControlOn();
    animInfo = FallDownAnims::GetRandomAnimInfo(tackleFromPosition, fallDownType);
    if (AudioManager::IsAvailable()) {
        static constexpr SndId kPunches[] = {SndId::PunchHit1, SndId::PunchHit2, SndId::PunchHit3, SndId::PunchHit4};
        PlaySound(Random::Pick(std::span(kPunches)));
    }
    // Comes before the trigger, because a fall to the side also sets "mirror".
    Slide();
    Anim().SetInt("variation", animInfo.varNum);
    Anim().SetTrigger("fall");
    player.LookAtBall(false);
}

// The human goes on with somebody who stands.
void PA_FallDown::PassControlOn() {
    if (!player.IsTheControlledPlayer()) return;
    TeamManager& teams = *TeamManager::Instance();
    // If there is nobody else to steer, control stays with the fallen player.
    if (auto* next = PlayerLogicHelper::GetNextToSteer(*teams.GetTeam1(), &player)) teams.SetControlledPlayer(next, false);
}

void PA_FallDown::Slide() {
    const Object& body = player.Owner();
    Vec3 way = body.Forward();
    if (tackleFromPosition == TackleAngle::Back) way = -way;
    if (tackleFromPosition == TackleAngle::Side) {
        // One draw decides both the mirrored animation and the slide, so that they go the same
        // way.
        const bool toTheLeft = Random::Inclusive() < 0.5f;
        Anim().SetBool("mirror", toTheLeft);
        way = toTheLeft ? -body.Right() : body.Right();
    }
    Mover().StartMoveNoEvade(
        {.target = player.Position() + way * animInfo.fallDistance, .speed = animInfo.fallDownForce, .looksAhead = false});
}

// Each state starts again from zero and runs for its own length.
void PA_FallDown::OnUpdate() {
    accumTime += Clock::Delta();
    const float length = state == State::FallDown  ? animInfo.fallDownAnimLen
                         : state == State::InFloor ? kOnTheFloor
                                                   : animInfo.standUpAnimLen;
    if (accumTime <= length) return;
    accumTime = 0;
    if (state == State::StandingUp) return SetActionFinished();
    // The slide ends with the fall; only one who lay on the floor needs the trigger to rise.
    if (state == State::FallDown) Mover().StopMove();
    else Anim().SetTrigger("finishAnim");
    state = state == State::FallDown && animInfo.goToFloor ? State::InFloor : State::StandingUp;
}

// Serves a cancel too, so that he does not stay in the fall when something breaks it off.
void PA_FallDown::OnFinish() {
    Anim().SetTrigger("finishAnim");
    player.LookAtBall(true);
}

}   // namespace korvanta
