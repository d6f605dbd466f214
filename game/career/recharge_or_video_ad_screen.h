#pragma once
#include "engine/canvas/slider.h"
#include "game/core/game_event.h"
#include "game/ui/popups/norl_ui_msg_box.h"
#include "game/ui/texts/norl_ui_mesh_text.h"
#include "game/ui/widgets/norl_ui_button.h"

namespace korvanta {

struct EvnCurrencyValueUpdate;

// Too few energy drinks to play: all missing ones for gems, or one play for a video.
class RechargeOrVideoAdScreen final : public NorlUIMsgBox {
public:
    static constexpr const char* GUIName = "RechargeOrVideoAdScreen";
    static void Describe(Fields<RechargeOrVideoAdScreen>& f);
    void OnFrame() override;

    static void Show(const Callback<bool>& onClickCallback);
    // Hears true after a refill, so that the play is charged, and false after a video.
    void SetPlayCallback(Callback<bool> callback) { onClickCallback = std::move(callback); }

    void OnRechargeClicked();
    void OnVideoClicked();

    Ref<NorlUIButton> rechargeButton, videoButton;
    Ref<NorlUIMeshText> amountText, priceText, nextText;
    Ref<ProgressBar> bar;

protected:
    void OnAwake() override;
    void OnMsgBoxInit(const std::shared_ptr<NorlUIMsgBoxParameters>&) override { Refresh(); }

private:
    void OnCurrencyChanged(const EvnCurrencyValueUpdate&) { Refresh(); }
    void Refresh();

    Callback<bool> onClickCallback;
    int rechargePrice = 0;   // gems
    int shownSeconds = -1;   // to the next drink
};

}   // namespace korvanta
