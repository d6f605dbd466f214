/*
 * Shows the collectable players of one category at a time, with a row of toggles to change the
 * category and a large view of a single card. A toggle's id goes to OnCategorySelected, which sets
 * title and colour and has LoadCards fill the page; a click on a portrait leads to ShowCard.
 * Toggles and cards are borrowed from pools: they go back before each refill and when the screen
 * is disabled. currentCategoryId ties the page, the toggles and the filter together.
 */
#include "game/store/packs/album_screen.h"

#include <algorithm>

#include "engine/canvas/look.h"
#include "engine/motion/tween.h"
#include "engine/scene/value_types.h"
#include "game/core/mini_json_utils.h"
#include "game/core/string_util.h"
#include "game/data/login/user_data_manager.h"
#include "game/data/save/user_data_info.h"
#include "game/data/save/user_data_team_players.h"
#include "game/squad/album.h"
#include "game/squad/cards/player_data_props.h"
#include "game/squad/cards/player_properties.h"
#include "game/store/packs/album_card.h"
#include "game/store/packs/album_category_toggle.h"
#include "game/store/shop_master_lists.h"

namespace korvanta {

void AlbumScreen::Describe(Fields<AlbumScreen>& f) {
    using A = AlbumScreen;
    f("sectionScrollRect", &A::sectionScrollRect).Required(), f("categoriesScrollRect", &A::categoriesScrollRect).Required();
    f("albumSection", &A::albumSection).Required(), f("categorySelectorsParent", &A::categorySelectorsParent).Required();
    f("cardDetailsArea", &A::cardDetailsArea).Required(), f("cardDetailParent", &A::cardDetailParent).Required();
    f("detailCard", &A::detailCard).Required();
    f("title", &A::title).Required(), f("count", &A::count).Required(), f("corner", &A::corner).Required();
    f("hint", &A::hint).Required();
    f.Operation("CloseDetails", &A::CloseDetails);
}

void AlbumScreen::InitCommon() {
    const auto& categories = AlbumCategoriesMasterList::Instance().Entries();
    if (categories.empty()) return;
    CloseDetails();
    // Forced, because currentCategoryId may still name this category from the last showing, while
    // OnDisable has given its cards back. It must come before the toggles are made, as they
    // compare their ids with currentCategoryId to know which of them is on.
    OnCategorySelected(categories.front()->Id, true);
    ReturnToPool(albumTogglesList);
    for (const auto& category : categories) {
        // A category that is not active on the album gets no toggle, and neither does one for
        // which the pool has none to give.
        PooledObject* taken = category->activeOnAlbum ? TakeFromPool("AlbumCategoryToggle", *categorySelectorsParent) : nullptr;
        if (!taken) continue;
        albumTogglesList.push_back(*taken);
        auto& toggle = *taken->Owner().Get<AlbumCategoryToggle>();
        toggle.Init(category->Id, SameId(category->Id, currentCategoryId));
        toggle.OnCategorySelected = {this, [this](const std::string& id) { OnCategorySelected(id, false); }};
    }
    categoriesScrollRect->SetNormalizedPosition({0, 1});
}

void AlbumScreen::OnDisable() {
    ReturnToPool(albumTogglesList);
    ReturnToPool(cardsList);
}

void AlbumScreen::OnCategorySelected(const std::string& categoryId, bool force) {
    // A tap on the category already shown would otherwise rebuild the page and lose the place in
    // it.
    if (!force && SameId(categoryId, currentCategoryId)) return;
    currentCategoryId = categoryId;
    title->SetMeshText("AlbumScreen", categoryId);
    corner->SetColor(LookColor("flag_" + categoryId));
    LoadCards();
    // Stopped first, or the swing of the old page could carry the new one away from its start.
    sectionScrollRect->StopMovement();
    sectionScrollRect->SetNormalizedPosition({0, 1});
}

// The rarest first: a page shall not open on what everybody has.
void AlbumScreen::LoadCards() {
    ReturnToPool(cardsList);
    std::vector<std::shared_ptr<PlayerPropertiesEntry>> players;
    // A player without a CollectablePack entry reads as 0 and is left out, whatever his category.
    for (const auto& player : PlayerPropertiesMasterList::Instance().Entries())
        if (MiniJSONUtils::GetInt32(player->playerPropsDic, "CollectablePack", 0) != 0 &&
            SameId(MiniJSONUtils::GetString(player->playerPropsDic, "AlbumCategory", ""), currentCategoryId))
            players.push_back(player);
    // Descending by quality. The sort is stable, so players of equal quality keep the order of the
    // master list.
    std::ranges::stable_sort(players, std::greater{}, [](const auto& player) { return player->playerQuality; });

    const auto& user = UserDataManager::Instance();
    int collected = 0;
    for (const auto& player : players) {
        PooledObject* taken = TakeFromPool("AlbumCard", *albumSection);
        if (!taken) return;
        cardsList.push_back(*taken);
        // Two separate questions: the squad gives the card's data, the profile says whether he
        // counts as collected. For a player not in the squad a plain card is made from his id and
        // appearance, so that InitWithPlayer has a name and a quality to show.
        auto card = user.UserDataTeamPlayers()->GetPlayerData(player->Id);
        if (!card) card = std::make_shared<PlayerDataProps>(player->Id, player->appearanceId);
        const bool isCollected = HasCard(*user.UserDataInfo(), player->Id);
        collected += isCollected;
        auto& place = *taken->Owner().Get<AlbumCard>();
        place.InitWithPlayer(card, isCollected);
        // Assigned, not added: a reused portrait loses the handler of its former place.
        place.portrait->OnLineUpClick = {this, [this](PlayerPortraitElement& portrait) { ShowCard(portrait.PlayerData()); }};
    }
    count->SetTags({collected, static_cast<int>(players.size())});
    // With 5 of 12 collected the count gets 5 and 12 and the hint shows. At 12 of 12 it goes, and
    // also on a page without players, as 0 is not less than 0.
    hint->SetActive(collected < std::ssize(players));
}

// --- one card, large ---

void AlbumScreen::ShowCard(const std::shared_ptr<PlayerDataProps>& card) {
    if (std::abs(sectionScrollRect->Velocity().y) > 0.1f) return;   // the end of a drag
    cardDetailsArea->SetActive(true);
    detailCard->Init({.card = card, .takesClicks = false});
    StartTween(*this, 0.233f, engine::Ease::OutBack, [this](float share) { cardDetailParent->SetLocalScale(Vec3(Lerp(1.2f, 2, share))); });
}

void AlbumScreen::CloseDetails() { cardDetailsArea->SetActive(false); }

// The state is read before closing, so the result tells whether this press had a card to close.
bool AlbumScreen::OnBackKey() {
    const bool isOpen = cardDetailsArea->IsActiveSelf();
    CloseDetails();
    return isOpen;
}

}   // namespace korvanta
