/*
 * Shows the squad as portraits taken from two pools, one for cards that are ready and one for
 * those that rest. LoadCards gives the old portraits back, sorts, fills both grids and ends with
 * Filter, which only hides and shows what is already there. A refresh loads again, and disabling
 * the screen returns the portraits.
 */
#include "game/squad/cards/players_screen.h"

#include <algorithm>
#include <functional>

#include "engine/scene/value_types.h"
#include "game/core/pool.h"
#include "game/data/login/user_data_manager.h"
#include "game/data/save/user_data_info.h"
#include "game/data/save/user_data_team_players.h"
#include "game/squad/cards/player_data_props.h"
#include "game/ui/norl_ui_manager.h"

namespace korvanta {

void PlayersScreen::Describe(Fields<PlayersScreen>& f) {
    f("grid", &PlayersScreen::grid).Required();
    f("restingGrid", &PlayersScreen::restingGrid).Required();
    f("restingTitle", &PlayersScreen::restingTitle).Required();
    f("packTile", &PlayersScreen::packTile).Required();
    f("count", &PlayersScreen::count).Required();
    f("filters", &PlayersScreen::filters);
    f.Operation("OnPackClick", &PlayersScreen::OnPackClick);
}

void PlayersScreen::InitCommon() {
    for (const auto& filter : filters)
        filter->onValueChanged.Add(this, [this](bool on) {
            if (on) Filter();
        });
    LoadCards();
}

void PlayersScreen::LoadCards() {
    ReturnCards();
    std::vector<std::shared_ptr<PlayerDataProps>> squad = Squad().players;
    // Sorts a copy, so the squad keeps its own order. Quality decides first and the rating only
    // within one quality: quality 2 with rating 60 stands before quality 1 with rating 90. Full
    // ties stay as the squad has them.
    std::ranges::stable_sort(squad, std::greater(), [](const auto& card) { return std::pair(card->quality, GetRating(card)); });
    Pool &ready = *PoolManager::Instance()->GetPool("PlayerCard"), &resting = *PoolManager::Instance()->GetPool("RestingCard");
    for (const auto& card : squad) {
        const bool isReady = card->IsReadyToUse();
        auto& portrait = *(isReady ? ready : resting).Retrieve()->Owner().Get<PlayerPortraitElement>();
        portrait.Owner().SetParent(isReady ? grid.Get() : restingGrid.Get());
        // A portrait from the pool may still have an old place among its siblings; going last each
        // time makes the grid follow the sorting.
        portrait.Owner().ToLast();
        portrait.Init({.card = card, .marksNew = true});
        cards.push_back(portrait);
    }
    packTile->ToLast();
    count->SetTags({static_cast<int>(squad.size())});
    Filter();
}

void PlayersScreen::ReturnCards() {
    for (const auto& card : cards)
        if (card) card->Owner().Get<PooledObject>()->Return();
    // Emptied so that a later call, from a reload or from OnDisable, does not return the same
    // portraits twice.
    cards.clear();
}

void PlayersScreen::Filter() {
    const auto chosen = std::ranges::find_if(filters, [](const auto& filter) { return filter->IsOn(); });
    // The first toggle means everybody: index 0 becomes -1, which shows each card, and index 1
    // becomes 0, the first value of PlayerType. The toggles must therefore follow the order of
    // that enum.
    const auto position = chosen - filters.begin() - 1;
    bool anyRests = false;
    for (const auto& card : cards) {
        const bool isShown = position < 0 || static_cast<int>(card->PlayerData()->playerType) == position;
        card->Owner().SetActive(isShown);
        anyRests = anyRests || (isShown && card->Owner().Parent() == restingGrid.Get());
    }
    restingTitle->SetActive(anyRests);
    restingGrid->SetActive(anyRests);
}

// Packs that he has wait on the main menu.
void PlayersScreen::OnPackClick() {
    const bool hasPack = !Profile().boosterPackSlots.empty();
    NorlUIManager::Instance()->ExecuteTransition({.name = hasPack ? "mainmenu" : "shopscreen"});
}

}   // namespace korvanta
