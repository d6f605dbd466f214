#pragma once
#include <memory>
#include <vector>

#include "engine/base/date_time.h"
#include "engine/canvas/image.h"
#include "game/ui/countdown_pace.h"
#include "game/ui/norl_ui_screen.h"
#include "game/ui/texts/norl_ui_mesh_text.h"
#include "game/ui/widgets/norl_ui_button.h"
#include "game/ui/widgets/norl_ui_layout.h"

namespace korvanta {

class BasicEventItem;
class EventChallenge;
class EventsEntry;
class NorlUITransitionPro;
class PooledObject;
struct EvnRefreshEvent;

// One event that runs: what it is about, what can be won, and the way in, or why there is none yet.
class EventItemList final : public Component {
public:
    static void Describe(Fields<EventItemList>& f);

    void UpdateView(const std::shared_ptr<EventChallenge>& event);
    void UpdateTime(const DateTime& now);   // that is left to whoever enters
    void EnterEvent();
    bool IsOpen() const { return enterObject->IsActiveSelf(); }
    bool IsFree() const;   // and open

    Ref<NorlUILayout> norlUILayout;   // "Available", "Completed", "Blocked"
    Ref<NorlUILayout> feeLayout;      // "Next", "Free", "Skullies", "Gems"
    Ref<Image> imgReward, imgRewardShirt;
    Ref<NorlUIMeshText> txtRewardAmount, txtStageTitle, txtTitle, txtFee, txtRequirementLvlLock, txtTime;
    Ref<Object> enterObject, timeObject;

private:
    void ShowFee(bool isFirst);
    void ShowReward(const EventChallenge& event);
    std::string Lock(const EventChallenge& event) const;   // why it is closed; empty when it is open

    std::shared_ptr<EventsEntry> eventEntry;
    std::string lock;
    friend class EventsScreen;
};

// The events of these days; or the one that the player has entered, until he leaves it or has all of it.
class EventsScreen final : public NorlUIScreen {
public:
    static constexpr const char* GUIName = "EventsScreen";
    static inline bool showTransition = true;   // not for whoever comes straight from a play
    static void Describe(Fields<EventsScreen>& f);
    void OnCreate() override;
    void OnFrame() override;
    void OnDisable() override;

    Ref<NorlUITransitionPro> transition;
    Ref<Object> eventItemParent, eventListContainer, eventOpenedContainer, noEventObject, timerObject;
    Ref<Image> bannerImage;
    Ref<NorlUIMeshText> timerLabel, eventNameText, eventDescriptionText, noEventText;

protected:
    void InitCommon() override;

private:
    void UpdateView();
    void LoadOpenedEventOrList();
    void LoadOpenedEvent();
    void LoadEvents();
    void ShowNoEvents();
    void ClearView();
    void ShowMainEvent(const std::shared_ptr<EventChallenge>& event);
    void UpdateTime();
    void RefreshEventHandler(const EvnRefreshEvent& refresh);
    bool KeepsOpenedEvent() const;

    std::vector<Ref<PooledObject>> eventItems;
    Ref<PooledObject> currentEventObject;
    Ref<BasicEventItem> currentEventItem;
    std::shared_ptr<EventChallenge> mainEvent;
    CountdownPace pace;
};

}   // namespace korvanta
