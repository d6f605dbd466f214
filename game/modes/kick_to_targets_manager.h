#pragma once
#include <memory>

#include "engine/motion/animator.h"
#include "game/core/singleton.h"

namespace engine {
class Collider;
class Template;
}   // namespace engine

namespace korvanta {

class MiniGamesEntry;

// Tells of a ball that touches its target.
class TargetTrigger final : public Component {
public:
    static void Describe(Fields<TargetTrigger>&) {}
    void OnTriggerEnter(Collider&) override;
};

// Target practice: one target at a time rises in the goal, and pays by how near its middle the ball comes.
class KickToTargetsManager final : public SceneSingleton<KickToTargetsManager> {
public:
    enum class TargetType { Small = 0, Medium = 1, Big = 2 };
    enum class TargetYPos { Low = 0, Med = 1, High = 2 };
    // Metres from the middle: there a hit is worth the least.
    static constexpr float MaxDistanceBig = 1.2f, MaxDistanceMed = 1, MaxDistanceSmall = 0.75f;

    static void Describe(Fields<KickToTargetsManager>& f);
    void OnLateFrame() override;

    void SetMiniGame(std::shared_ptr<MiniGamesEntry> row);
    void StartRound();
    void ShowStatic(TargetType size, TargetYPos height);
    void HitTarget();   // only the first in a round counts
    Object* CurrentTarget() const { return current ? &current->Owner() : nullptr; }

    Ref<Object> spawnPoint, refPoint, targetsParent;   // of the ball; of the camera; of what flies off a target
    Ref<Animator> targetBig, targetMedium, targetSmall;
    std::shared_ptr<Template> hitFXPrefab;

private:
    void HideTargets();
    void GivePrize(float t);

    std::shared_ptr<MiniGamesEntry> miniGame;
    TargetType currentTargetType = TargetType::Big;
    TargetYPos yPosType = TargetYPos::Low;
    Ref<Animator> current;
    Ref<Object> currentEffect;
    float xPos = 0;
    int totalGems = 0;
    bool ignoreHits = false;
};

}   // namespace korvanta
