#pragma once
#include <memory>
#include <vector>

#include "engine/canvas/image.h"
#include "game/ui/popups/norl_ui_msg_box.h"
#include "game/ui/texts/norl_ui_mesh_text.h"
#include "game/ui/widgets/norl_ui_button.h"
#include "game/ui/widgets/norl_ui_layout.h"

namespace korvanta {

class EventChallenge;
class EventReward;
class EventsEntry;

// An event in short: its time, its prizes, and the way in, or in again, for its fee.
class BasicEventItemPopup final : public NorlUIMsgBox {
public:
    static constexpr const char* POPUP_NAME = "BasicEventItemPopup";
    static void Describe(Fields<BasicEventItemPopup>& f);

    static void Show(const std::shared_ptr<EventChallenge>& event);
    void BuyEntryFee();

    Ref<NorlUIMeshText> timeText, entryFeeValue;
    Ref<Object> timeObject;
    Ref<Image> icon;
    std::vector<Ref<EventReward>> rewards;   // the middle one for a single prize
    Ref<NorlUIButton> buyEntryButton;
    Ref<NorlUILayout> buyLayout;   // "ButtonSkullies", "ButtonGems", "ButtonStartFree"

private:
    void ShowEventEntry(const std::shared_ptr<EventChallenge>& event);
    void ShowRewards(const EventChallenge& event);
    std::shared_ptr<EventsEntry> currentEventEntry;
};

// Tells of an event that has begun.
class NewEventPopup final : public NorlUIMsgBox {
public:
    static constexpr const char* POPUP_NAME = "NewEventPopup";
    static void Describe(Fields<NewEventPopup>& f);

    Ref<Image> imgBg;
    std::vector<Ref<EventReward>> imgRewards;
    Ref<NorlUIMeshText> txtTimer, txtDescription;

protected:
    void OnAwake() override;
    void OnMsgBoxInit(const std::shared_ptr<NorlUIMsgBoxParameters>& parameters) override;
};

}   // namespace korvanta
