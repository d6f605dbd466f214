#pragma once
#include <string>

#include "engine/canvas/image.h"
#include "game/progress/vocabulary.h"
#include "game/ui/back_key.h"
#include "game/ui/norl_ui_screen.h"
#include "game/ui/texts/norl_ui_mesh_text.h"

namespace korvanta {

class Confetti;
class Floodlights;
class NorlUIButton;
class RestsAtFirst;

// A prize in the floodlights: where it comes from, what it is, and for a pack that waits in a slot a way to start its time.
// It has been granted before: whoever leaves loses nothing.
class PrizeScreen final : public NorlUIScreen, public BackKeyTarget {
public:
    static constexpr const char* GUIName = "PrizeScreen";
    static constexpr float ENABLE_CLOSE_TIME = 1;   // seconds in which a tap that was meant for something else does nothing
    static void Describe(Fields<PrizeScreen>& f);
    void OnFrame() override;

    static void Show(RewardType rewardType, PrizeItemType itemType, const std::string& id, int amount, int dailyRewardDay);
    void Close();
    void OnStartUnlockClicked();
    bool OnBackKey() override {
        Close();
        return true;
    }

    Ref<NorlUIMeshText> title, dailyRewardTitle, description, unlockTime, closeText;
    Ref<Image> prizeImage;
    Ref<Label> cardCount;   // of a pack
    Ref<NorlUIButton> closeButton;
    Ref<RestsAtFirst> closeRest;
    Ref<Object> unlockArea, noSlotArea;
    Ref<Floodlights> lights;
    Ref<Confetti> confetti;

protected:
    void InitCommon() override;

private:
    void ShowTitle();
    void OfferUnlock(bool isPack);

    static inline RewardType rewardType{};
    static inline PrizeItemType itemType{};
    static inline std::string prizeId;
    static inline int prizeAmount = 0, dailyRewardDay = 0;

    double openedTime = 0;
    bool hasBurst = false;
};

}   // namespace korvanta
