/*
 * Draws the rewards of a match, one element for each. RewardsMatchPanel takes elements from a
 * pool, fills them from the match's rewards and its one-time reward, and sets the columns of the
 * grid. RewardElement picks one layout for the icon and one for the text by the names of enum
 * values, then fills only the texts belonging to that layout. As elements are used again and
 * again, each Init has to set everything an earlier use may have changed.
 */
#include "game/progress/rewards/reward_element.h"

#include <algorithm>
#include <cmath>

#include "engine/base/enums.h"
#include "engine/base/text.h"
#include "engine/canvas/layout_group.h"
#include "engine/scene/value_types.h"
#include "game/career/tournament_master_lists.h"
#include "game/core/pool.h"
#include "game/core/ui_effects.h"
#include "game/data/login/user_data_manager.h"
#include "game/data/save/user_data_info.h"
#include "game/progress/rewards/rewards_data_manager.h"
#include "game/progress/rewards/rewards_view_manager.h"
#include "game/ui/texts/shown_number.h"
#include "game/ui/widgets/norl_ui_layout.h"

namespace korvanta {

void RewardElement::Describe(Fields<RewardElement>& f) {
    using R = RewardElement;
    f("iconImage", &R::iconImage).Required();
    f("percentageText", &R::percentageText).Required(), f("rangeText", &R::rangeText).Required(), f("infoText", &R::infoText).Required();
    f("playerNameText", &R::playerNameText).Required(), f("playerPercentageText", &R::playerPercentageText).Required();
    f("iconLayout", &R::iconLayout).Required(), f("textLayout", &R::textLayout).Required();
    f("oneTimeRewardBackground", &R::oneTimeRewardBackground).Required(), f("shine", &R::shine).Required();
    f("pulseComponent", &R::pulseComponent).Required();
}

// The cases go by rank. A range comes before all else, even when the reward is certain; then a
// certain reward shows its name alone. Only for uncertain ones does the kind decide whether the
// name stands beside the percentage.
void RewardElement::Init(const MatchReward& matchReward) {
    const std::string name = ShowIcon(matchReward.prizeType, matchReward.amountOrId);
    const bool isSure = matchReward.chance >= 1;
    // Rounds to one decimal place of a percent: a chance of 0.1234 becomes 123.4, then 123, then
    // 12.3.
    const std::string percent = Format("{0}", std::round(matchReward.chance * 1000) / 10);   // 25, 2.5
    // An uncertain range starts at 0, because the match may give nothing: 100 to 300 with a chance
    // of 0.5 reads 0 to 300, and 100 to 300 with a chance of 1.
    if (matchReward.hasRangeAmount)
        SetText(TextType::RANGE, ShownNumber(isSure ? matchReward.minRange : 0), ShownNumber(matchReward.maxRange));
    else if (isSure) SetText(TextType::INFO, name);
    else if (MustShowNameAndPercentage(matchReward.prizeType)) SetText(TextType::NAME_AND_PERCENTAGE, name, percent);
    else SetText(TextType::PERCENTAGE, percent);
    // The element may have shown a one-time reward before it went back to the pool; without this
    // it would go on shining and pulsing.
    ShowOneTime(false);
}

void RewardElement::InitWithInfo(PrizeItemType prizeType, const std::string& amountOrId, bool isOneTimeReward) {
    SetText(TextType::INFO, ShowIcon(prizeType, amountOrId));
    ShowOneTime(isOneTimeReward);
}

std::string RewardElement::ShowIcon(PrizeItemType prizeType, const std::string& amountOrId) {
    LoadIconLayout(prizeType);
    const auto data = RewardsViewManager::GetPrizeBasicUIData(prizeType, amountOrId, true);
    iconImage->SetSprite(data.iconSprite);
    return data.name;
}

void RewardElement::ShowOneTime(bool isOneTimeReward) {
    oneTimeRewardBackground->SetActive(isOneTimeReward);
    shine->SetActive(isOneTimeReward);
    if (isOneTimeReward) pulseComponent->StartPulse();
    else pulseComponent->EndPulse();
}

// Packs and drop bags share a layout. Four further kinds have one named after their enum value, so
// renaming such a value means renaming its layout too; the rest share "OTHER".
void RewardElement::LoadIconLayout(PrizeItemType prizeType) {
    const auto name = [prizeType]() -> std::string {
        if (prizeType == PrizeItemType::DROP_BAG || RewardsDataManager::IsBoosterPack(prizeType)) return "BOOSTER_PACK";
        switch (prizeType) {
            case PrizeItemType::PLAYER:
            case PrizeItemType::SKULLIES:
            case PrizeItemType::GEMS:
            case PrizeItemType::BALL: return std::string(EnumName(prizeType));
            default: return "OTHER";
        }
    };
    iconLayout->LoadFromLayout(name());
}

void RewardElement::SetText(TextType textType, const std::string& desc1, const std::string& desc2) {
    // The layout is found by the enumerator's name, which therefore has to match the name in the
    // layout data. desc2 is used only for RANGE and NAME_AND_PERCENTAGE.
    textLayout->LoadFromLayout(EnumName(textType));
    switch (textType) {
        case TextType::PERCENTAGE: return percentageText->SetTags({desc1});
        case TextType::RANGE: return rangeText->SetTags({desc1, desc2});
        case TextType::INFO: return infoText->SetTags({desc1});
        case TextType::NAME_AND_PERCENTAGE: playerNameText->SetTags({desc1}), playerPercentageText->SetTags({desc2});
    }
}

bool RewardElement::MustShowNameAndPercentage(PrizeItemType prizeType) {
    return prizeType == PrizeItemType::PLAYER || prizeType == PrizeItemType::DROP_BAG || RewardsDataManager::IsBoosterPack(prizeType);
}

// --- all of a match ---

void RewardsMatchPanel::Describe(Fields<RewardsMatchPanel>& f) {
    // The only field not required here: a panel may do without a title, which is why Init tests it
    // before use.
    f("titleText", &RewardsMatchPanel::titleText);
    f("rewardsArea", &RewardsMatchPanel::rewardsArea).Required();
}

void RewardsMatchPanel::Init(const TournamentsTeamsEntry* match, const std::string& title) {
    // Comes before everything else, so that a second Init does not add to the elements of the
    // first, and so that a missing match leaves the panel empty. The title is still set in that
    // case.
    ReturnPoolObjects();
    if (titleText) titleText->SetText(title);
    if (!match) return;
    for (const MatchReward& reward : match->matchRewards)
        if (auto* element = reward.prizeType == PrizeItemType::NONE ? nullptr : Add()) element->Init(reward);
    const auto& claimed = Profile().oneTimeRewardsClaimed;
    // Left out once the match's Id is among the claimed ones, so a match already won shows only
    // what it can still give.
    if (match->OneTimeReward != PrizeItemType::NONE && std::ranges::count(claimed, match->Id) == 0)
        if (auto* element = Add()) element->InitWithInfo(match->OneTimeReward, match->OneTimeRewardAmountOrId, true);
    // Three in a row; four stand two by two.
    const int count = static_cast<int>(rewardObjectsList.size());
    // An empty panel still gets one column. Two elements stand in two columns, five in three, and
    // four are the exception with two.
    rewardsArea->constraintCount = count == 4 ? 2 : std::clamp(count, 1, 3);
    rewardsArea->Changed();
}

RewardElement* RewardsMatchPanel::Add() {
    PooledObject* taken = TakeFromPool(ELEMENT, rewardsArea->Owner());
    // Noted before the component is looked up, so that the object goes back to the pool even if it
    // has no RewardElement.
    if (taken) rewardObjectsList.emplace_back(taken);
    return taken ? taken->Owner().Get<RewardElement>() : nullptr;
}

void RewardsMatchPanel::ReturnPoolObjects() { ReturnToPool(rewardObjectsList); }

}   // namespace korvanta
