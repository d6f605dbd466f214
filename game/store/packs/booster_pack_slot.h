#pragma once
#include "engine/canvas/image.h"
#include "game/core/ui_effects.h"
#include "game/store/vocabulary.h"
#include "game/ui/countdown_pace.h"
#include "game/ui/texts/norl_ui_mesh_text.h"
#include "game/ui/widgets/norl_ui_button.h"
#include "game/ui/widgets/norl_ui_layout.h"

namespace korvanta {

enum class AdResult;

enum class BoosterPackSlotState { EMPTY = 0, OCCUPIED = 1, ACTIVE = 2, READY_TO_OPEN = 3, ACTIVE_WITH_ADS = 4 };

// A place of the main menu where a pack waits until its time is up. The profile says how far it is.
class BoosterPackSlot final : public Component {
public:
    static void Describe(Fields<BoosterPackSlot>& f);
    void OnCreate() override;
    void OnFrame() override;

    void SetPack(BoosterPackType type, int index);
    void DropIn();   // the pack has just been won
    void SetSlotEmpty() { ChangeState(BoosterPackSlotState::EMPTY); }
    BoosterPackSlotState CurrentState() const { return currentState; }

    void OnOpenClick();
    void OnOpenWithAdsClick();

    Callback<> onChange;
    Ref<NorlUILayout> slotLayout;   // one for each state, by its name
    Ref<Image> packImage;
    Ref<Label> cardCount;
    Ref<UIMoveOnSin> readyEffect;
    Ref<NorlUIMeshText> priceText, timeText, lockTimeText;
    Ref<NorlUIButton> openWithAdsButton;

private:
    void ChangeState(BoosterPackSlotState newState);
    void Refresh();
    void OnVideoEnd(AdResult result);

    BoosterPackType boosterPackType = BoosterPackType::None;
    BoosterPackSlotState currentState = BoosterPackSlotState::EMPTY;
    int slotListIndex = 0;
    CountdownPace pace;
    Vec2 packPlace{0};
};

}   // namespace korvanta
