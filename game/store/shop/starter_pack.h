#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/base/date_time.h"
#include "game/core/pool.h"
#include "game/store/vocabulary.h"
#include "game/ui/countdown_pace.h"
#include "game/ui/popups/norl_ui_msg_box.h"
#include "game/ui/widgets/confetti.h"
#include "game/ui/widgets/norl_ui_layout.h"

namespace korvanta {

class PacksOffersEntry;
class PlayerFigure;

// One of the five things in a bundle.
class PackOfferItem final : public Component {
public:
    static void Describe(Fields<PackOfferItem>& f);

    void InitWithPack(BoosterPackType type);
    void InitWithGems(const std::string& amount) { Init("Gem", "GemIcon", amount); }
    void InitWithSkullies(const std::string& amount) { Init("Skullie", "CoinIcon", amount); }
    void InitWithPlayer(const std::string& playerId);
    void InitWithBall(const std::string& ballId);

    // Always in the same order; what a bundle lacks has no place.
    static std::vector<Ref<PooledObject>> Place(const PacksOffersEntry& bundle, Object& parent);

    Ref<Image> icon, playerGround;
    Ref<NorlUIMeshText> descriptionText, cardCount;   // the latter of the pack
    Ref<NorlUILayout> layout;

private:
    void Init(const char* kind, const std::string& iconName, const std::string& text);
};

// The bundle that a new club may take, with gems on the days after it.
class StarterPackSection final : public Component {
public:
    static void Describe(Fields<StarterPackSection>& f);
    void OnStart() override;
    void OnFrame() override;
    void OnDisable() override { ReturnToPool(items); }

    void OnBuyButtonClick();

    Ref<Object> itemsListParent, endingOfferTextGO;
    Ref<NorlUIMeshText> titleText, timeLeftText, dailyGiftText, worthText;
    Ref<PlayerFigure> player;
    Ref<Confetti> confetti;

private:
    void UpdateTime();

    std::vector<Ref<PooledObject>> items;
    std::shared_ptr<PacksOffersEntry> packEntry;
    DateTime endTime;
    CountdownPace pace;
    bool updateTime = true;
};

// What was in the bundle; its pack is opened next.
class PackOfferRewardPopup final : public NorlUIMsgBox {
public:
    static constexpr const char* GUIName = "PackOfferRewardsPopup";
    static void Describe(Fields<PackOfferRewardPopup>& f);
    static void Show(const PacksOffersEntry& bundle);
    void OnDisable() override { ReturnToPool(items); }

    Ref<Object> itemsParent;
    Ref<NorlUIMeshText> dailyGiftText;

private:
    std::vector<Ref<PooledObject>> items;
};

}   // namespace korvanta
