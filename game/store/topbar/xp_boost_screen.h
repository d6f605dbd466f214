#pragma once
#include "engine/canvas/slider.h"
#include "game/ui/popups/norl_ui_msg_box.h"

namespace korvanta {

struct EvnCurrencyValueUpdate;

// Energy drinks: how many there are, when the next one comes, and all that are missing at once for gems.
class XpBoostScreen final : public NorlUIMsgBox {
public:
    static constexpr const char* POPUP_NAME = "XPBoostPopup";
    static void Describe(Fields<XpBoostScreen>& f);
    void OnFrame() override;

    void Recharge();

    Ref<NorlUIMeshText> amountText, timeText, priceText;
    Ref<ProgressBar> bar;
    Ref<Object> barFullText;   // in place of the time
    Ref<Button> rechargeButton;

protected:
    void OnMsgBoxInit(const std::shared_ptr<NorlUIMsgBoxParameters>& parameters) override;

private:
    void OnCurrencyChanged(const EvnCurrencyValueUpdate&) { Refresh(); }
    void Refresh();
    void ShowTime();

    int rechargePrice = 0;
    std::int64_t shownSeconds = -1;
};

}   // namespace korvanta
