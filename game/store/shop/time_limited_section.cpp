/*
 * Sells one player at a time from a table of dated rows and goes on to the next when his time is
 * up. SetOffer picks the row, fills the widgets and calls UpdateTime, which shows the time left
 * and calls SetOffer again once none is left. A purchase goes through the confirm popup to
 * GivePlayer, which then sets the current row anew. When the chosen row cannot be sold, the
 * section switches itself off.
 */
#include "game/store/shop/time_limited_section.h"

#include "engine/scene/value_types.h"
#include "game/core/date_util.h"
#include "game/core/mini_json_utils.h"
#include "game/core/string_util.h"
#include "game/data/catalog/game_constants.h"
#include "game/data/login/krv_analytics.h"
#include "game/data/login/user_data_manager.h"
#include "game/data/net/date_time_manager.h"
#include "game/data/save/user_data_info.h"
#include "game/data/save/user_data_team_players.h"
#include "game/identity/icon_factory.h"
#include "game/identity/players/cheering_players.h"
#include "game/squad/cards/player_data_props.h"
#include "game/squad/cards/player_properties.h"
#include "game/store/packs/player_reward_popup.h"
#include "game/store/shop/offer_sales.h"
#include "game/store/shop/shop_confirm_popup.h"
#include "game/store/shop_master_lists.h"
#include "game/ui/texts/norl_ui_localization.h"
#include "game/ui/texts/shown_number.h"

namespace korvanta {

// --- the player ---

void PlayerLimitedOfferUI::Describe(Fields<PlayerLimitedOfferUI>& f) {
    using P = PlayerLimitedOfferUI;
    f("nameText", &P::nameText), f("starsLayout", &P::starsLayout).Required();
    f("cardFrame", &P::cardFrame).Required(), f("playerImage", &P::playerImage).Required();
    f("albumCategoryGO", &P::albumCategoryGO).Required(), f("albumCategoryText", &P::albumCategoryText).Required();
    f("flagIcon", &P::flagIcon).Required();
}

void PlayerLimitedOfferUI::SetPlayerInfo(const std::string& playerId) {
    const auto player = PlayerPropertiesMasterList::Instance().GetEntryById(playerId);
    if (!player) return;
    if (nameText) nameText->SetText(player->playerName);
    starsLayout->Show(player->playerQuality);
    cardFrame->SetSprite(Resources::Load<Sprite>(Format("Sprites/Cards/L_{0}", EnumName(player->playerQuality))));
    playerImage->Show(playerId);

    // A missing property counts as 0. Such a player has no album part, and the null category ends
    // the method below.
    const bool isCollectable = MiniJSONUtils::GetInt32(player->playerPropsDic, "CollectablePack", 0) != 0;
    albumCategoryGO->SetActive(isCollectable);
    const std::string id = MiniJSONUtils::GetString(player->playerPropsDic, "AlbumCategory", "");
    const auto category = isCollectable ? AlbumCategoriesMasterList::Instance().GetEntryById(id) : nullptr;
    if (!category) return;
    const bool isFlag = SameId(category->iconLayout, "Flag");
    flagIcon->Owner().SetActive(isFlag);
    if (isFlag) {
        flagIcon->SetSprite(IconFactory::Instance()->GetIcon(id + "_Flag"));
        albumCategoryText->SetMeshText("AlbumScreen", id);
    } else {
        // A World id gives its last character, so GroupC would show C; this needs an id that is
        // not empty. Other layouts get the fixed text.
        albumCategoryText->SetText(SameId(category->iconLayout, "World") ? id.substr(id.size() - 1) : "'78");
    }
}

std::string WordToSign(const std::string& playerId) {
    // Null when the club does not have him. The bonus goes by the quality of the club's own card,
    // not by the offer.
    const auto own = Squad().GetPlayerData(playerId);
    return own ? Format(Text("BoosterPackScreen", "GainsXP"), ShownNumber(GameConstants::GetRepeatedXPBonus(own->quality)))
               : Text("ShopScreen", "Sign");
}

// --- his offer ---

void TimeLimitedSection::Describe(Fields<TimeLimitedSection>& f) {
    using T = TimeLimitedSection;
    f("offerTimeText", &T::offerTimeText).Required(), f("timeChip", &T::timeChip).Required();
    f("timePulse", &T::timePulse).Required();
    f("price", &T::price).Required(), f("signText", &T::signText).Required();
    f("playerLimitedOfferUI", &T::playerLimitedOfferUI).Required();
    f("normalCountdownColor", &T::normalCountdownColor), f("finalCountdownColor", &T::finalCountdownColor);
    f.Operation("OnBuyClick", &T::OnBuyClick);
}

void TimeLimitedSection::OnStart() { SetOffer(TimeLimitedOffersMasterList::Instance().GetCurrentOfferIndex()); }

void TimeLimitedSection::SetOffer(int index) {
    const auto& rows = TimeLimitedOffersMasterList::Instance().Entries();
    const DateTime now = GameNow();
    const int count = static_cast<int>(rows.size());
    // Those that have ended while nobody looked are passed at once. Only the start of the next row ends one, so the last is none.
    while (index >= 0 && index + 1 < count && rows[index + 1]->StartDate <= now) ++index;
    // With rows that start on Monday, Wednesday and Friday, index 0 has become 1 by now if it is
    // Thursday, and Friday will be the end.
    currentOfferIndex = index;
    // A negative index or the last row gives null, and the test below then hides the section
    // before offerEntry is used.
    offerEntry = index >= 0 && index + 1 < count ? rows[index] : nullptr;
    if (!offerEntry || offerEntry->RewardType != TimeLimitedRewardType::PLAYER || !IsForSale(*offerEntry)) return Owner().SetActive(false);
    endDate = rows[index + 1]->StartDate;
    price->Show(CurrencyType::HARD_CASH, offerEntry->Price);
    signText->SetText(WordToSign(offerEntry->RewardId));
    playerLimitedOfferUI->SetPlayerInfo(offerEntry->RewardId);
    timeChip->SetColor(normalCountdownColor);
    timePulse->EndPulse();
    UpdateTime();
}

void TimeLimitedSection::OnFrame() {
    if (pace.IsDue()) UpdateTime();
}

void TimeLimitedSection::UpdateTime() {
    const double left = (endDate - GameNow()).TotalSeconds();
    // Calls back into SetOffer, which skips rows already over and so comes back here with time
    // left, or hides the section.
    if (left <= 0) return SetOffer(currentOfferIndex + 1);
    offerTimeText->SetTags({DateUtil::FormatTimeToSmallDHMS(static_cast<std::int32_t>(left))});
    // At 121 seconds nothing happens yet; at 120 the chip changes its colour and starts to pulse.
    if (hurryUpActivated || left > HURRY_UP_TIME) return;
    hurryUpActivated = true;
    timeChip->SetColor(finalCountdownColor);
    timePulse->StartPulse();
}

// Who was asked about is bought, though the next one may have come meanwhile.
void TimeLimitedSection::OnBuyClick() {
    // The copied pointer keeps the entry alive while the popup is open, even when SetOffer
    // replaces offerEntry. It must not be null here, which holds while the section is shown.
    ShopConfirmPopup::Show({this, [this, offer = offerEntry] { GivePlayer(*offer); }}, *offerEntry);
}

void TimeLimitedSection::GivePlayer(const TimeLimitedOffersEntry& offer) {
    const auto card = BuyOfferedPlayer(offer);
    // Done even when nothing was bought. A player now in the club gets the other word on the
    // button, or the section hides if he is no longer for sale.
    SetOffer(currentOfferIndex);   // he has come, or grown up
    if (!card) return;
    PlayerRewardPopup::Show(card);
    KrvAnalytics::StoreTransactionLimitedOffer(card->playerId, CurrencyType::HARD_CASH, static_cast<float>(Profile().hardCurrency),
                                               "PLAYER");
}

}   // namespace korvanta
