#pragma once
#include "engine/canvas/image.h"
#include "game/store/packs/drop_rates.h"
#include "game/store/shop/price_tag.h"
#include "game/store/vocabulary.h"
#include "game/ui/norl_ui_screen.h"
#include "game/ui/widgets/norl_ui_button.h"
#include "game/ui/widgets/norl_ui_layout.h"

namespace korvanta {

enum class AdResult;

// What a pack holds and how likely, with the ways to open it: wait, watch a video, pay; or to buy it.
class BoosterPackDetailsScreen final : public NorlUIScreen {
public:
    static constexpr const char* GUIName = "BoosterPackDetailsScreen";
    using OnBuyCallback = Callback<>;
    static void Describe(Fields<BoosterPackDetailsScreen>& f);

    static void ShowWithBuyLayout(BoosterPackType type, OnBuyCallback buyCallback, CurrencyType currencyType, int price);
    static BoosterPackDetailsScreen* ShowWithTimedLayout(BoosterPackType type, int slotIndex);
    static BoosterPackDetailsScreen* Shown();   // with a slot; else null

    // Told by the slot whose time runs
    void UpdateRemainingTime(int totalSeconds);
    void UpdatePrice(int value);
    void OnWaitFinished();

    void OnStartUnlock();
    void OnOpenNow();
    void OnOpenFree();
    void OnVideo();
    void OnBuy();
    void Close();

    Ref<NorlUILayout> bottomAreaLayout, contentLayout;
    Ref<NorlUIMeshText> titleText, cardsText, skulliesText, gemsText, startUnlockTimeText, remainingTimeText, openNowPriceText;
    Ref<PriceTag> buyPrice;
    Ref<Image> boosterPackImage, corner;
    Ref<DropRates> dropRates;
    Ref<NorlUIButton> showVideoButton, startButton;

protected:
    void InitCommon() override;
    void OnShowTransitionsEnd(bool refresh) override;

private:
    void SetBasicPackInfo();
    void ShowWays();
    void OpenPack();
    void OnVideoEnd(AdResult result);

    static inline int detailsSlotIndex = -1;   // -1: it is for sale
    static inline BoosterPackType detailsPackType = BoosterPackType::None;
    static inline korvanta::CurrencyType currencyType = korvanta::CurrencyType::HARD_CASH;
    static inline int price = 0;
    static inline OnBuyCallback OnBuyClicked;
};

}   // namespace korvanta
