#pragma once
#include <memory>
#include <string>

#include "engine/base/date_time.h"
#include "game/core/ui_effects.h"
#include "game/store/shop/price_tag.h"
#include "game/store/shop/quality_pips.h"
#include "game/ui/countdown_pace.h"
#include "game/ui/widgets/norl_ui_layout.h"

namespace korvanta {

class PlayerFigure;
class TimeLimitedOffersEntry;

// A player who is for sale: himself, how good he is, and whose page of the album he belongs to. What a template leaves out
// stays unseen.
class PlayerLimitedOfferUI final : public Component {
public:
    static void Describe(Fields<PlayerLimitedOfferUI>& f);
    void SetPlayerInfo(const std::string& playerId);

    Ref<NorlUIMeshText> nameText, albumCategoryText;
    Ref<QualityPips> starsLayout;
    Ref<Image> cardFrame, flagIcon;
    Ref<Object> albumCategoryGO;
    Ref<PlayerFigure> playerImage;
};

// What a button that sells him says: "Sign", or what he gains who is in the club already.
std::string WordToSign(const std::string& playerId);

// The shop's player of the moment. Each row of the table lasts until the next begins; an empty one ends the offers.
class TimeLimitedSection final : public Component {
public:
    static constexpr int HURRY_UP_TIME = 120;   // seconds
    static void Describe(Fields<TimeLimitedSection>& f);
    void OnStart() override;
    void OnFrame() override;

    void SetOffer(int currentOfferIndex);
    void OnBuyClick();

    Ref<NorlUIMeshText> offerTimeText, signText;
    Ref<Graphic> timeChip;
    Ref<Pulse> timePulse;
    Ref<PriceTag> price;
    Ref<PlayerLimitedOfferUI> playerLimitedOfferUI;
    Color normalCountdownColor, finalCountdownColor;

private:
    void UpdateTime();
    void GivePlayer(const TimeLimitedOffersEntry& offer);

    std::shared_ptr<TimeLimitedOffersEntry> offerEntry;
    int currentOfferIndex = 0;
    DateTime endDate;
    CountdownPace pace;
    bool hurryUpActivated = false;   // once: whoever has been hurried is not hurried again
};

}   // namespace korvanta
