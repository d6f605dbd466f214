/*
 * Runs target practice: each round raises one target of a drawn size, height and place, and pays
 * for the first hit on it. A TargetTrigger posts EvnTargetHit when a collider enters it, and
 * HitTarget, called in answer, turns the ball's distance from the middle into a share from 0 to 1
 * that GivePrize changes into points and prizes. SetMiniGame has to come before StartRound, since
 * the difficulty and the prize ranges are read from miniGame without a check. While current is
 * null no target stands, and both OnLateFrame and HitTarget do nothing.
 */
#include "game/modes/kick_to_targets_manager.h"

#include <algorithm>
#include <cmath>

#include "engine/base/random.h"
#include "engine/scene/template.h"
#include "engine/scene/value_types.h"
#include "game/career/events/event_challenge_manager.h"
#include "game/core/audio_manager.h"
#include "game/core/events/match_events.h"
#include "game/core/game_event_dispatcher.h"
#include "game/match/world/ball.h"
#include "game/match/world/field.h"
#include "game/modes/mini_game_scoreboard.h"
#include "game/modes/mini_games_master_list.h"

namespace korvanta {

void TargetTrigger::OnTriggerEnter(Collider&) { Post(EvnTargetHit::notifier, this); }

void KickToTargetsManager::Describe(Fields<KickToTargetsManager>& f) {
    using K = KickToTargetsManager;
    f("spawnPoint", &K::spawnPoint).Required(), f("refPoint", &K::refPoint).Required(), f("targetsParent", &K::targetsParent).Required();
    f("targetBig", &K::targetBig).Required(), f("targetMedium", &K::targetMedium).Required();
    f("targetSmall", &K::targetSmall).Required();
    f("hitFXPrefab", &K::hitFXPrefab);
}

void KickToTargetsManager::SetMiniGame(std::shared_ptr<MiniGamesEntry> row) {
    miniGame = std::move(row);
    // The gem limit is counted from here and runs on over all rounds; StartRound leaves it alone.
    totalGems = 0;
    HideTargets();
}

// --- a target ---

void KickToTargetsManager::HideTargets() {
    for (const auto& target : {targetBig, targetMedium, targetSmall}) target->Owner().SetActive(false);
    current = nullptr;
    // The effect of the last hit may still be playing, so it goes together with its target.
    if (currentEffect) DestroyNow(*currentEffect);
}

void KickToTargetsManager::StartRound() {
    // This only raises a flag on the scoreboard, so from the second round on the clock keeps
    // running and the time already spent still counts.
    Tell(&MiniGameScoreboard::StartTimer);
    ignoreHits = false;
    PlaySound(SndId::WhistleShort);
    HideTargets();
    const auto height = static_cast<TargetYPos>(Random::Range(0, 3));
    const float r = Random::Inclusive();
    // Difficulty settles the size alone, as the height is drawn the same way for all. At Medium an
    // r of 0.5 is past 0.33 but below 0.66 and gives the medium target; levels not named here get
    // the small one.
    switch (miniGame->difficulty) {
        case MiniGameDifficulty::Easy: return ShowStatic(TargetType::Big, height);
        case MiniGameDifficulty::NotSoEasy: return ShowStatic(r < 0.5f ? TargetType::Medium : TargetType::Big, height);
        case MiniGameDifficulty::Medium:
            return ShowStatic(r < 0.33f ? TargetType::Small : r < 0.66f ? TargetType::Medium : TargetType::Big, height);
        default: return ShowStatic(TargetType::Small, height);
    }
}

static const char* NameOf(KickToTargetsManager::TargetYPos height, bool isHit) {
    // Rows follow the order of TargetYPos and the bool picks the column, so High with isHit true
    // gives "hitHigh". A new height needs a row in the same place.
    static constexpr const char* names[][2] = {{"raiseLow", "hitLow"}, {"raiseMed", "hitMed"}, {"raiseHigh", "hitHigh"}};
    return names[static_cast<std::size_t>(height)][isHit];
}

void KickToTargetsManager::ShowStatic(TargetType size, TargetYPos height) {
    currentTargetType = size;
    yPosType = height;
    current = size == TargetType::Small ? targetSmall : size == TargetType::Medium ? targetMedium : targetBig;
    current->Owner().SetActive(true);
    const float half = Field::Instance()->GetGoalWidth() / 2;
    // The place is only drawn here, up to half a goal width to either side; OnLateFrame is what
    // moves the target there.
    xPos = Random::Range(-half, half);
    current->SetTrigger(NameOf(height, false));
    PlaySound(SndId::TargetRaise);
}

void KickToTargetsManager::OnLateFrame() {
    if (!current) return;
    const Vec3 place = current->Owner().LocalPosition();
    // Set again each late frame so that x holds whatever else moves the target, while y and z stay
    // as they are found.
    current->Owner().SetLocalPosition({xPos, place.y, place.z});
}

// --- a hit ---

void KickToTargetsManager::HitTarget() {
    if (ignoreHits || !current) return;
    ignoreHits = true;
    PlaySound(SndId::TargetHit);
    current->SetTrigger(NameOf(yPosType, true));
    const Vec3 middle = current->Owner().Position();
    if (hitFXPrefab) {
        currentEffect = Clone(*hitFXPrefab, targetsParent.Get());
        currentEffect->SetPosition(middle + Vec3(0, 0, 0.5f));
    }
    const Vec3 ball = Ball::Instance()->Position();
    const float reach = currentTargetType == TargetType::Small    ? MaxDistanceSmall
                        : currentTargetType == TargetType::Medium ? MaxDistanceMed
                                                                  : MaxDistanceBig;
    // Vec2 drops z, so depth doesn't count, only how far off the ball is sideways and in height.
    // On the big target 0.6 from the middle gives 0.6 / 1.2 = 0.5, and anything beyond 1.2 is held
    // at 1.
    GivePrize(Clamp01(glm::distance(Vec2(ball), Vec2(middle)) / reach));
}

// 0 is the very middle.
void KickToTargetsManager::GivePrize(float t) {
    // The larger amount comes first because t grows away from the middle: with 100 and 20, a t of
    // 0.25 gives 80.
    const auto between = [t](int most, int least) { return Lerp(static_cast<float>(most), static_cast<float>(least), t); };
    const auto rounded = [&](int most, int least) { return std::max(1, RoundToInt(between(most, least))); };
    if (!MiniGameScoreboard::IsAvailable()) return;
    MiniGameScoreboard& board = *MiniGameScoreboard::Instance();
    const Vec3 at = current->Owner().Position();
    const int points = rounded(miniGame->maxScorePerHit, miniGame->minScorePerHit);
    board.AddScore(points);
    // In an event a hit brings points and nothing else: no skullies, gems or experience.
    if (EventChallengeManager::IsPlayingEvent()) return board.ShowPrize(PrizeItemType::NONE, points, at);
    // Once the gem limit is reached each prize is skullies, whatever the draw. The other branch
    // can therefore count on at least one gem being left to give.
    if (Random::Inclusive() < miniGame->skulliesProb || totalGems >= miniGame->totalMaxGems) {
        PlaySound(SndId::MiniPrizeDing);
        // Skullies round up where the other amounts go to the nearest, so 2.1 pays 3.
        const int skullies = std::max(1, static_cast<int>(std::ceil(between(miniGame->maxSkullies, miniGame->minSkullies))));
        board.AddSkulliesAmount(skullies);
        board.ShowPrize(PrizeItemType::SKULLIES, skullies, at);
    } else {
        PlaySound(SndId::MiniPrizeDong);
        // Cut to what the limit leaves: with a limit of 10 and 8 already won, a prize of 5 becomes
        // 2.
        const int gems = std::min(rounded(miniGame->maxGems, miniGame->minGems), miniGame->totalMaxGems - totalGems);
        totalGems += gems;
        board.AddGemsAmount(gems);
        board.ShowPrize(PrizeItemType::GEMS, gems, at);
    }
    board.AddXPAmount(rounded(miniGame->maxXP, miniGame->minXP));
}

}   // namespace korvanta
