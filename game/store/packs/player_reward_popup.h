#pragma once
#include <memory>

#include "game/progress/vocabulary.h"
#include "game/store/packs/card_stage.h"
#include "game/ui/back_key.h"
#include "game/ui/norl_ui_screen.h"
#include "game/ui/widgets/rests_at_first.h"

namespace korvanta {

// Somebody who joins the club, and did not come in a pack. He has been given before: whoever leaves loses nothing.
class PlayerRewardPopup final : public NorlUIScreen, public BackKeyTarget {
public:
    static constexpr const char* GUIName = "PlayerRewardPopup";
    static constexpr float ENABLE_CLOSE_TIME = 1500;   // milliseconds in which a tap only hurries him
    static void Describe(Fields<PlayerRewardPopup>& f);
    void OnDisable() override;

    static void Show(std::shared_ptr<PlayerDataProps> card, RewardType kind = RewardType::GENERIC);
    static void ShowEvolved(std::shared_ptr<PlayerDataProps> card);   // one of the club's, who is as good as new
    void Close();
    bool OnBackKey() override {
        Close();
        return true;
    }

    Ref<CardStage> stage;
    Ref<RestsAtFirst> closeRest;
    Ref<NorlUIMeshText> gainText, closeText;

protected:
    void InitCommon() override;

private:
    void ShowGain();

    static inline std::shared_ptr<PlayerDataProps> playerDataProps;
    static inline RewardType rewardType = RewardType::GENERIC;
    static inline bool hasEvolved = false;
    Ref<BoosterPackCard> playerCard;
};

}   // namespace korvanta
