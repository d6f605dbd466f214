#pragma once
#include <memory>
#include <vector>

#include "engine/canvas/image.h"
#include "game/progress/vocabulary.h"
#include "game/squad/cards/player_portrait.h"

namespace korvanta {

// Where a card lies: its middle, from that of what it lies on, and its size.
struct CardPlace {
    Vec2 at{0};
    float scale = 1;
};

// One card of an opened pack. It lies face down until it is revealed, and flies from place to place.
class BoosterPackCard final : public Component {
public:
    static constexpr const char* BOOSTER_PACK_CARD = "BoosterPackCard";   // the pool of these
    static constexpr float TURNING = 0.3f;
    static void Describe(Fields<BoosterPackCard>& f);
    void OnEnable() override;
    static BoosterPackCard& Take(Object& parent);   // out of its pool

    void InitWithPlayer(const std::shared_ptr<PlayerDataProps>& card, bool isGiven = false);   // or will be when it closes
    void InitWithOther(int amount, PrizeItemType rewardType);   // or the number of a ball, a shirt, a part of a crest

    void FlyTo(const CardPlace& place, float seconds, float after = 0, float arc = 0);   // so high above the straight way
    void RevealCard(bool atOnce);
    void ShowSmallPrint(bool on);   // all that nobody can read on a small card
    void CountGain(float after);    // what somebody brings whom the club has already: experience, or coins
    void PlayFoundSound() const;

    int Worth() const;   // 1 to 5, by quality; things come before all players
    PlayerQuality Quality() const;
    bool IsPlayer() const { return otherRewardCardType == PrizeItemType::NONE; }

    Ref<PlayerPortraitElement> portrait;
    Ref<Object> body, back, cardFront, thing;
    Ref<Image> thingImage;
    Ref<Label> thingText;
    Ref<Object> gain;
    Ref<Label> gainText;
    std::vector<Ref<Object>> smallPrint;

private:
    PrizeItemType otherRewardCardType = PrizeItemType::NONE;
    int flight = 0, turn = 0, counting = 0, gained = 0;
    bool gainsCoins = false, revealed = false;
};

}   // namespace korvanta
