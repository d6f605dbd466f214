/*
 * Keeps the recent match rewards in LocalStorage so that a popup can show them later. Remember
 * writes the list as JSON, Tell reads it, deletes it and fills a MatchNewsPopup, and Forget drops
 * it unshown. No prize is granted here; the list just serves the display.
 */
#include "game/progress/rewards/untold_rewards.h"

#include "engine/base/json.h"
#include "engine/scene/value_types.h"
#include "game/core/events/club_events.h"
#include "game/core/game_event_dispatcher.h"
#include "game/core/pool.h"
#include "game/data/storage/local_storage.h"
#include "game/progress/rewards/reward_element.h"
#include "game/ui/popups/norl_ui_msg_box_manager.h"

namespace korvanta {

static constexpr const char* kKey = "UntoldMatchRewards";

void UntoldRewards::Remember() {
    const auto& rewards = RewardsDataManager::Instance().recentMatchRewards;
    if (rewards.empty()) return;
    Json list = Json::List();
    // The type is saved as its number and cast back in Tell, so renumbering PrizeItemType would
    // change the meaning of a list already stored.
    for (const auto& one : rewards)
        list.Add(Json::Object({{"type", static_cast<int>(one.prizeType)}, {"id", one.amountOrId}, {"once", one.oneTime}}));
    LocalStorage::Instance().SetString(kKey, list.ToText());
}

void UntoldRewards::Forget() {
    auto& store = LocalStorage::Instance();
    if (!store.HasKey(kKey)) return;
    store.DeleteKey(kKey);
    store.Save();
}

void UntoldRewards::Tell() {
    const auto list = Json::Parse(LocalStorage::Instance().GetString(kKey, ""));
    // Deleted before the tests and the popup, so a list is told at most once, even if it cannot be
    // read or shown.
    Forget();
    if (!list || list->Items().empty() || !NorlUIMsgBoxManager::Instance()) return;
    std::vector<RecentMatchRewards> rewards;
    for (const Json& one : list->Items())
        rewards.push_back({static_cast<PrizeItemType>(one["type"].AsInteger()), one["id"].AsText(), one["once"].AsBool()});
    auto* popup = dynamic_cast<MatchNewsPopup*>(
        NorlUIMsgBoxManager::Instance()->ShowPopup({.name = MatchNewsPopup::POPUP_NAME, .onClose = [](NorlUIMsgBox*, MsgBoxResult) {
                                                        Post(EvnShowFlyingObjects{.flyingObjectType = FlyingObjectTypes::UNSPECIFIED});
                                                    }}));
    if (popup) popup->ShowRewards(rewards);
}

void MatchNewsPopup::Describe(Fields<MatchNewsPopup>& f) {
    f.Base<NorlUIMsgBox>();
    f("rewardsParent", &MatchNewsPopup::rewardsParent).Required();
}

void MatchNewsPopup::ShowRewards(const std::vector<RecentMatchRewards>& rewards) {
    for (const auto& reward : rewards) {
        PooledObject* taken = TakeFromPool(RewardsMatchPanel::ELEMENT, rewardsParent->Owner());
        // If the pool gives nothing, the remaining rewards are left out of the popup; this affects
        // the display, not the prizes.
        if (!taken) return;
        taken->Owner().Get<RewardElement>()->InitWithInfo(reward.prizeType, reward.amountOrId, reward.oneTime);
        elements.emplace_back(taken);
    }
}

// The panels are borrowed from the pool and go back when the popup is disabled.
void MatchNewsPopup::OnDisable() { ReturnToPool(elements); }

}   // namespace korvanta
