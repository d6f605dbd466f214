#pragma once
#include <vector>

#include "engine/physics/collider.h"
#include "game/app/tutorials/tutorial_drill.h"

namespace korvanta {

using TriggerEnterCallback = Callback<>;

// A place on the pitch to run to: hears when the player comes with the ball.
class TutorialMovementArea final : public Component {
public:
    enum class MovAreaState { NextTarget = 0, PastTarget = 1, Disabled = 2 };

    static void Describe(Fields<TutorialMovementArea>& f);
    void OnCreate() override;
    void OnTriggerEnter(Collider& other) override;

    void SetTarget(MovAreaState sta);   // only the next one hears

    TriggerEnterCallback OnPlayerEnter;
    Ref<Object> area;    // the mark on the grass
    Ref<Object> light;   // on it, while it is the next one

private:
    Ref<BoxCollider> boxCollider;
};

// The first lesson: running with the ball, to three places one after the other.
class TutorialMovement final : public TutorialDrill {
public:
    TutorialMovement() : TutorialDrill("Tutorial/TutorialStep1") {}

    void Prepare() override;
    void Destroy() override;
    void Update() override;
    void Start() override;
    void OnDialogEnd(const std::string& dialogId) override;
    void OnTimeOut() override;
    bool AllowMove() const override { return !hasArrived; }

    static void PlaceRunner(PlayerLogic& player, Vec3 place, Vec3 lookAt);   // areas hear him
    // Who has lost the ball, or does not see his target any more, begins that way anew.
    static void BringBack(PlayerLogic* player, Vec3 from, const TutorialMovementArea* target);

private:
    void PlacePlayers();
    void HideAreas();
    void ToggleMovementArea(int index, bool value);
    void OnMovementAreaEntered();

    std::vector<Ref<TutorialMovementArea>> movementAreas;
    int currentMovementArea = 0;
    Vec3 wayBegan{0};
    bool initialized = false;   // the overlay shows this try
    bool hasArrived = false;    // and stands still until the coach has spoken, though the thumb still pulls
};

}   // namespace korvanta
