#pragma once
#include <memory>
#include <vector>

#include "engine/canvas/image.h"
#include "game/core/events/match_events.h"
#include "game/match/vocabulary.h"

namespace korvanta {

// A side's special action: the ring fills with what its players do well. When it is full, icons run by until the chosen
// one is there; then the ring shows how long the action lasts. All of it in real time.
class ActionButtonUI final : public Component {
public:
    static constexpr float SPEED = 10;           // of a rise, a second
    static constexpr float FULL_VALUE = 0.99f;   // counts as full
    static void Describe(Fields<ActionButtonUI>& f);
    static constexpr auto frameOrder = FrameOrder::Hud;
    void OnCreate() override;
    void OnFrame() override;

    enum class State { FILLING = 0, SHOW_ACTION_ICONS = 1, READY_TO_USE = 2, EMPTYING = 3 };

    Ref<Image> fillMeter, iconImage, timeLeftBar;
    std::vector<std::shared_ptr<Sprite>> icons;   // by the action's index
    Ref<Object> actionGO;                         // holds the icon
    TeamSide teamSide = TeamSide::Team1;
    State state = State::FILLING;

private:
    void OnUpdateEvent(const EvnActionMeterUpdate& event);
    void UpdateToValue(float toValue);
    void StartUnfill(float seconds);
    void Reset();
    void Fill(float delta);
    void RunIcons(float delta);
    void Empty(float delta);

    float fillingInitialValue = 0, fillingTargetValue = 0, accumTime = 0, accumTimeRandomIcon = 0;
    std::size_t selectedActionIndex = 0, currentActionIconIndex = 0;
    float emptyingSpeed = 0, accumTimeEmptying = 0;
    float hidesIconIn = 0;
};

}   // namespace korvanta
