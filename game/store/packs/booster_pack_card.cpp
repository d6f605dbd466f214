/*
 * Runs one card of an opened pack, which carries either a player or another prize. One of the two
 * Init methods must come first, since it sets the type and the gain that the sound, the worth and
 * the counting go by. The card then flies, turns over and counts up its gain in separate tweens,
 * whose ids are kept so that they can be stopped. Cards are pooled, so OnEnable puts each one back
 * face down.
 */
#include "game/store/packs/booster_pack_card.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/motion/tween.h"
#include "engine/scene/value_types.h"
#include "game/core/audio_manager.h"
#include "game/core/pool.h"
#include "game/data/catalog/game_constants.h"
#include "game/data/login/user_data_manager.h"
#include "game/data/save/user_data_team_players.h"
#include "game/progress/rewards/prize_basic_ui_data.h"
#include "game/progress/rewards/rewards_view_manager.h"
#include "game/squad/cards/player_data_props.h"
#include "game/squad/cards/sell_player.h"
#include "game/ui/texts/norl_ui_localization.h"
#include "game/ui/texts/shown_number.h"

namespace korvanta {

void BoosterPackCard::Describe(Fields<BoosterPackCard>& f) {
    using C = BoosterPackCard;
    f("portrait", &C::portrait).Required();
    f("body", &C::body).Required(), f("back", &C::back).Required(), f("cardFront", &C::cardFront).Required();
    f("thing", &C::thing).Required(), f("thingImage", &C::thingImage).Required(), f("thingText", &C::thingText).Required();
    f("gain", &C::gain).Required(), f("gainText", &C::gainText).Required();
    // Not required: with an empty list ShowSmallPrint has nothing to do.
    f("smallPrint", &C::smallPrint);
}

BoosterPackCard& BoosterPackCard::Take(Object& parent) { return *TakeFromPool(BOOSTER_PACK_CARD, parent)->Owner().Get<BoosterPackCard>(); }

void BoosterPackCard::OnEnable() {
    // Tweens from the card's last use would go on moving it, or turn it face up, in its new place.
    for (const int movement : {flight, turn, counting}) engine::StopTween(movement);
    // RevealCard does nothing while this is true, so a reused card could not be turned without the
    // reset.
    revealed = false;
    back->SetActive(true);
    cardFront->SetActive(false);
    gain->SetActive(false);
    body->SetLocalScale(Vec3(1));
    ShowSmallPrint(true);
}

// --- what it shows ---

void BoosterPackCard::InitWithPlayer(const std::shared_ptr<PlayerDataProps>& card, bool isGiven) {
    otherRewardCardType = PrizeItemType::NONE;
    gained = 0;
    portrait->Owner().SetActive(true);
    thing->SetActive(false);
    const auto owned = Squad().GetPlayerData(card->playerId);
    // When the cards are given already, the squad holds this player even if he came from this very
    // pack, and justAdded tells the difference. Reading it clears it: of two copies of a new
    // player the first shows as new, the second as a repeat with a gain.
    const bool isNew = !owned || (isGiven && std::exchange(owned->justAdded, false));
    portrait->Init({.card = isNew ? card : owned, .takesClicks = false});
    // Returns with gained still 0, by which CountGain knows that there is nothing to count.
    if (isNew) return portrait->levelText->SetText(Text("BoosterPackScreen", "New"));
    portrait->levelText->SetText(WrittenLevel(*owned));
    // At the highest level experience would be of no use, so the repeat is worth coins; below it,
    // experience by quality.
    gainsCoins = owned->HasReachedMaxLevel();
    gained = gainsCoins ? GetDoublesWorth(*owned) : GameConstants::GetRepeatedXPBonus(owned->quality);
}

// What a number means: "ball7" is the ball with that number; of shirts the number alone is the name.
static std::string PrizeId(PrizeItemType type, int number) {
    switch (type) {
        case PrizeItemType::BALL: return Format("ball{0}", number);
        case PrizeItemType::LABEL_EMBLEM: return Format("label{0}", number);
        case PrizeItemType::SHAPE_EMBLEM: return Format("shape{0}", number);
        case PrizeItemType::PATTERN_EMBLEM: return Format("pattern{0}", number);
        case PrizeItemType::DECORATION_EMBLEM: return Format("decoration{0}", number);
        default: return Format("{0}", number);
    }
}

void BoosterPackCard::InitWithOther(int amount, PrizeItemType rewardType) {
    otherRewardCardType = rewardType;
    gained = 0;
    Owner().SetName(std::string(EnumName(rewardType)));
    portrait->Owner().SetActive(false);
    thing->SetActive(true);
    const auto look = RewardsViewManager::Instance().GetPrizeBasicUIData(rewardType, PrizeId(rewardType, amount), false);
    thingImage->SetSprite(look.iconSprite);
    // For these types the number is a quantity and is written out. For the rest it only picks the
    // item: a ball with 7 looks up "ball7" and shows the name found.
    const bool isAmount =
        rewardType == PrizeItemType::SKULLIES || rewardType == PrizeItemType::GEMS || rewardType == PrizeItemType::XP_BOOST;
    thingText->SetText(isAmount ? ShownNumber(amount) : look.name);
}

// A thing counts as COMMON and so has the worth of a common player. Before either Init the type is
// NONE, which means a player, and the portrait would be asked for data it may not have.
PlayerQuality BoosterPackCard::Quality() const { return IsPlayer() ? portrait->PlayerData()->quality : PlayerQuality::COMMON; }
int BoosterPackCard::Worth() const { return static_cast<int>(Quality()) + 1; }

void BoosterPackCard::ShowSmallPrint(bool on) {
    for (const auto& print : smallPrint) print->SetActive(on);
}

void BoosterPackCard::CountGain(float after) {
    if (gained == 0) return;
    constexpr float kCounting = 0.6f;
    const float whole = after + kCounting;
    counting = StartTween(*this, whole, engine::Ease::Linear, [this, after, whole](float time) {
        // One tween covers both the wait and the counting. With after = 0.4 the whole is 1 s: at
        // 0.2 s the share is below 0 and the gain stays hidden; at 0.7 s it is 0.5, and a gain of
        // 50 shows 25.
        const float share = (time * whole - after) / kCounting;
        gain->SetActive(share >= 0);
        const int amount = RoundToInt(share * static_cast<float>(gained));
        gainText->SetText(gainsCoins ? Format("<sprite=coin> {0}", ShownNumber(amount))
                                     : Format(Text("BoosterPackScreen", "GainsXP"), ShownNumber(amount)));
    });
}

// --- how it moves ---

void BoosterPackCard::FlyTo(const CardPlace& place, float seconds, float after, float arc) {
    // Two flights at once would pull the card to and fro. The new one starts from wherever the old
    // one left it.
    engine::StopTween(flight);
    const Vec2 from = Rect::Of(Owner())->AnchoredPosition();
    const float size = Owner().LocalScale().x, whole = std::max(seconds + after, 0.001f);
    const auto show = [=, this](float share) {
        // 4 * share * (1 - share) is 0 at both ends and 1 in the middle: an arc of 80 lifts the
        // card by 60 at a quarter of the way and by 80 at half.
        Rect::Of(Owner())->SetAnchoredPosition(from + (place.at - from) * share + Vec2(0, arc * 4 * share * (1 - share)));
        Owner().SetLocalScale(Vec3(Lerp(size, place.scale, share)));
    };
    // Without a flight time the card is placed at once, and the delay is not waited for either.
    if (seconds <= 0) return show(1);
    // The clamp holds the card still during the delay. With 0.3 s after 0.2 s, time 0.4 still
    // gives 0, and time 0.7 gives (0.35 - 0.2) / 0.3 = 0.5 before easing.
    flight = StartTween(*this, whole, engine::Ease::Linear,
                        [=](float time) { show(Apply(engine::Ease::OutCubic, Clamp01((time * whole - after) / seconds))); });
}

// Turns over its long axis and rises a little as it does.
void BoosterPackCard::RevealCard(bool atOnce) {
    // Turns once for each time the card is enabled; later calls change nothing.
    if (std::exchange(revealed, true)) return;
    const auto show = [this](float share) {
        const bool front = share >= 0.5f;
        back->SetActive(!front);
        cardFront->SetActive(front);
        const float lift = 1 + 0.1f * std::sin(share * std::numbers::pi_v<float>);
        // The width shrinks to nearly nothing at half and grows again, and the faces change just
        // there, where the card is thinnest. At a quarter it is 0.5 wide before the lift; the lift
        // is greatest at half, with 1.1. The floor of 0.02 keeps the scale from reaching zero.
        body->SetLocalScale({std::max(0.02f, std::abs(1 - 2 * share)) * lift, lift, 1});
    };
    if (atOnce) return show(1);
    turn = StartTween(*this, TURNING, engine::Ease::InOutQuad, show);
}

// --- what it tells ---

void BoosterPackCard::PlayFoundSound() const {
    auto* audio = AudioManager::Instance();
    switch (otherRewardCardType) {
        case PrizeItemType::SKULLIES:
        case PrizeItemType::GEMS: audio->PlaySound(SndId::CardSkulliesFound); return;
        case PrizeItemType::XP_BOOST:
        case PrizeItemType::PATTERN_EMBLEM:
        case PrizeItemType::SHAPE_EMBLEM:
        case PrizeItemType::LABEL_EMBLEM:
        case PrizeItemType::DECORATION_EMBLEM: audio->PlaySound(SndId::CardXPBoostFound); return;
        // NONE means a player, whose sound is chosen by quality below. Types not named here, such
        // as a ball, make no sound.
        case PrizeItemType::NONE: break;
        default: return;
    }
    switch (Quality()) {
        case PlayerQuality::COMMON:
        case PlayerQuality::RARE: audio->PlaySound(SndId::CardCommonFound); return;
        case PlayerQuality::EPIC: audio->PlaySound(SndId::CardEpicFound); return;
        case PlayerQuality::LEGENDARY: audio->PlaySound(SndId::CardLegendaryFound); return;
        default: return;
    }
}

}   // namespace korvanta
