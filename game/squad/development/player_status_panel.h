#pragma once
#include <memory>

#include "engine/canvas/slider.h"
#include "game/squad/cards/recovery.h"
#include "game/ui/countdown_pace.h"
#include "game/ui/popups/norl_ui_msg_box.h"
#include "game/ui/texts/norl_ui_mesh_text.h"
#include "game/ui/widgets/norl_ui_button.h"

namespace korvanta {

// How a player feels, how long that will last and what ends it at once; whoever is well and not in the line-up can be sold.
class PlayerStatusPanel final : public Component {
public:
    static void Describe(Fields<PlayerStatusPanel>& f);
    void OnFrame() override;

    void InitValues(std::shared_ptr<PlayerDataProps> newCard);
    void RecoverButtonDown();
    void SellPlayer();

    Callback<> OnRecover;   // he may have come back with more than he had
    Ref<Image> arc, icon;
    Ref<NorlUIMeshText> statusText, timeleftText, priceText, sellPriceText;
    Ref<NorlUIButton> recoverButton, sellButton;

private:
    void Refresh();

    std::shared_ptr<PlayerDataProps> card;
    CountdownPace pace;
};

// Asks whether to pay for it.
class RecoverNowPopup final : public NorlUIMsgBox {
public:
    static constexpr const char* POPUP_NAME = "RecoverConfirmPopup";
    static constexpr float FILL_TIME = 1, CLOSE_TIME = 0.5f;   // seconds
    static void Describe(Fields<RecoverNowPopup>& f);
    void OnFrame() override;

    void SetPlayer(std::shared_ptr<PlayerDataProps> newCard);
    void RecoverNowDown();

    Ref<NorlUIMeshText> nameText, valueText, timeLeftText, priceText;
    Ref<ProgressBar> staminaBar;
    Ref<NorlUIButton> recoverButton;

private:
    void Refresh();
    void ShowStamina(float stamina);

    std::shared_ptr<PlayerDataProps> card;
    PlayerConditionState condition = PlayerConditionState::ReadyToPlay;
    int recoverCost = 0;   // as it stands on the button
    CountdownPace pace;    // until he pays
    float accumTime = 0, initialStamina = 0;
    bool isPaid = false;
};

}   // namespace korvanta
