#pragma once
#include <memory>
#include <vector>

#include "engine/base/event.h"
#include "engine/canvas/image.h"
#include "game/core/singleton.h"
#include "game/core/transform_motions.h"
#include "game/store/vocabulary.h"

namespace korvanta {

class UIFlyingObjectsManager;

// An icon on its way: it pops up, turns, and flies in a curve to whatever it belongs to.
class UIFlyingObject final : public Component {
public:
    static void Describe(Fields<UIFlyingObject>& f);
    void OnFrame() override;

    void Init(const UIFlyingObjectsManager& manager, Vec2 initialPosition, Vec2 finalPosition, float secondsToWait);

    enum class States { NONE, WAITING, SCALING, FLYING };
    Ref<Image> icon;
    Ref<RotateOverAxis> rotateOverAxis;
    Callback<> OnFinishCallback;   // it has landed

private:
    void Enter(States state);
    void Fly();
    void Land();

    Ref<const UIFlyingObjectsManager> flyingObjectsManager;
    States currentState = States::NONE;
    float currentTime = 0, currentSpeed = 0, waitTime = 0;
    Vec2 initialPos{0}, middlePoint{0}, endPos{0};
};

// What flies: ShowFlyingObject({.type = FlyingObjectTypes::GEMS, .amount = 3, .to = counter->icon, .onLanded = …})
struct FlyingObjects {
    FlyingObjectTypes type = FlyingObjectTypes::SKULLIES;
    int amount = 0;
    Ref<Rect> to;
    Callback<> onLanded;             // once for each
    bool usePreviousStart = false;   // from where the last ones came
};

// Gains are seen: their icons fly from where they were made to the counter that receives them, above all screens.
class UIFlyingObjectsManager final : public SceneSingleton<UIFlyingObjectsManager> {
public:
    static constexpr int MAX_FLYING_ITEMS = 12;   // of one gain
    static constexpr const char* GUIName = "FlyingObjectsGUI";
    static void Describe(Fields<UIFlyingObjectsManager>& f);

    void ShowFlyingObject(const FlyingObjects& what);
    void SetInitialPosition(const Rect& from);   // of the next ones; else they come from the middle of the screen

    std::vector<std::shared_ptr<Sprite>> icons;   // by FlyingObjectTypes; kinds beyond them do not fly
    std::vector<Color> colors;                    // of those that are not coloured themselves
    std::vector<float> sizes;                     // of all kinds
    float scalingTime = 1, flyingTime = 1;        // seconds; the flight is shorter as it gains speed
    float middleVariation = 5;                    // how far the curves spread
    Vec2 initPosVariation{0};
    float minSpeed = 0, maxSpeed = 5, accel = 3;   // a second
    float waitTimeModifier = 0.1f;                 // between two of them

private:
    Vec2 initialPosition{0};   // in pixels
    bool initialPositionSetted = false;
};

}   // namespace korvanta
