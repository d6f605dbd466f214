#include "game/squad/development/upgrade_character_panel.h"

#include <algorithm>
#include <cmath>

#include "engine/base/text.h"
#include "engine/scene/value_types.h"
#include "game/core/audio_manager.h"
#include "game/core/pool.h"
#include "game/data/catalog/game_constants.h"
#include "game/data/login/user_data_manager.h"
#include "game/data/save/user_data_info.h"
#include "game/data/save/user_data_team_players.h"
#include "game/match/players/player_props.h"
#include "game/squad/cards/player_data_props.h"
#include "game/store/not_enough_currency.h"
#include "game/store/wallet.h"
#include "game/ui/norl_ui_localization.h"
#include "game/ui/norl_ui_msg_box_manager.h"

namespace korvanta {

static std::string Text(const std::string& id) { return NorlUILocalization::Instance().GetText("CharacterScreen", id, id); }

// What it takes to evolve, by the number of slots
static std::string EvolveInfo(int places) {
    constexpr const char* kTexts[] = {"", "EvolveInfoFourStars", "EvolveInfoThreeStars", "EvolveInfoTwoStars", "EvolveInfoOneStar"};
    return Text(kTexts[places]);
}

static void Say(const std::string& title, const std::string& text) {
    NorlUIMsgBoxManager::Instance()->ShowPopup({.name = "MessagePopup", .title = title, .text = text});
}

// --- cans ---

void CannedXpItem::Describe(Fields<CannedXpItem>& f) {
    f("button", &CannedXpItem::button).Required();
    f("xpText", &CannedXpItem::xpText).Required();
    f("cansAmountText", &CannedXpItem::cansAmountText).Required();
}

void CannedXpItem::Init(int newCanIndex, int amount) {
    canIndex = newCanIndex;
    xpText->SetText(Format("{0} XP", GameConstants::xpCanContent.at(static_cast<std::size_t>(canIndex))));
    cansAmountText->SetText(std::to_string(amount));
    cansAmountText->Owner().Parent()->SetActive(amount > 0);
    Owner().SetName("Can" + std::to_string(canIndex + 1));   // by which scripts know it
}

// --- showing ---

void UpgradeCharacterPanel::Describe(Fields<UpgradeCharacterPanel>& f) {
    using U = UpgradeCharacterPanel;
    f("playerToUpgradePortrait", &U::playerToUpgradePortrait).Required();
    f("levelBar", &U::levelBar).Required();
    f("stats", &U::stats);
    f("upgradeSlots", &U::upgradeSlots), f("removeButtons", &U::removeButtons);
    f("portraitsParent", &U::portraitsParent).Required();
    f("filters", &U::filters).Required();
    f("upgradeZoneGO", &U::upgradeZoneGO).Required(), f("maxPlayerBlockerGO", &U::maxPlayerBlockerGO).Required();
    f("upgradeButton", &U::upgradeButton).Required(), f("upgradeText", &U::upgradeText).Required();
    f.Operation("OnUpgradeClick", &U::OnUpgradeClick);
}

void UpgradeCharacterPanel::Init(std::shared_ptr<PlayerDataProps> newTarget) {
    target = std::move(newTarget);
    for (std::size_t i = 0; i < removeButtons.size(); ++i) removeButtons[i]->SetListener({this, [this, i] { ClearSlot(i); }});
    ReturnPoolObjects();
    LoadList();
    filters->onChanged = {this, &UpgradeCharacterPanel::RefreshFilters};
    RefreshFilters();
    UpdateSacrificeResults();
}

// Whoever lies in a slot stays in sight.
void UpgradeCharacterPanel::RefreshFilters() {
    for (const auto& element : elements)
        if (const auto* portrait = element->Get<PlayerPortraitElement>())
            element->SetActive(element->Parent() != portraitsParent.Get() || filters->filter.Passes(*portrait->PlayerData()));
}

void UpgradeCharacterPanel::LoadList() {
    LoadCans();
    Pool& pool = *PoolManager::Instance()->GetPool("PlayerPortrait");
    const auto squad = UserDataManager::Instance().UserDataTeamPlayers();
    for (const auto& card : squad->players) {
        if (card->IsWorkingOut() || card == target || !squad->IsOnlyReservePlayer(card->playerId)) continue;
        Object& element = pool.Retrieve()->Owner();
        element.SetParent(portraitsParent.Get());
        element.ToLast();
        auto& portrait = *element.Get<PlayerPortraitElement>();
        portrait.Init({.card = card, .type = PortraitType::RESERVE, .marksNew = true});
        portrait.OnReserveClick = {this, [this](PlayerPortraitElement& one) { Place(one.Owner()); }};
        elements.push_back(element);
    }
}

void UpgradeCharacterPanel::LoadCans() {
    Pool& pool = *PoolManager::Instance()->GetPool("XpCan");
    for (int i = 0; i < static_cast<int>(GameConstants::xpCanContent.size()); ++i)
        for (int amount = GetXpCanAmount(*UserDataManager::Instance().UserDataInfo(), i), n = 0; n < std::min(amount, 4); ++n) {
            Object& element = pool.Retrieve()->Owner();
            element.SetParent(portraitsParent.Get());
            element.ToLast();
            auto& can = *element.Get<CannedXpItem>();
            can.Init(i, n == 0 ? amount : 0);
            can.button->SetListener({this, [this, &element] { Place(element); }});
            elements.push_back(element);
        }
}

void UpgradeCharacterPanel::ReturnPoolObjects() {
    for (const auto& element : elements)
        if (element) element->Get<PooledObject>()->Return();
    elements.clear();
    slots = {};
    dragged = nullptr;
}

// --- slots ---

void UpgradeCharacterPanel::Place(Object& element) {
    const auto* portrait = element.Get<PlayerPortraitElement>();
    const auto* can = element.Get<CannedXpItem>();
    const bool evolves = target->HasReachedMaxLevel();
    const std::size_t places = evolves ? static_cast<std::size_t>(GetEvolutionSlots(target->quality)) : slots.size();
    const auto free = std::ranges::find_if(slots, [](const Slot& slot) { return !slot.element; });
    const auto index = static_cast<std::size_t>(free - slots.begin());
    if (std::ranges::any_of(slots, [&element](const Slot& slot) { return slot.element.Get() == &element; }) || index >= places) return;
    if (evolves && (!portrait || !HelpsToEvolve(*target, *portrait->PlayerData()))) {
        if (places > 0) Say(Text("Evolve"), EvolveInfo(static_cast<int>(places)));
        return;
    }
    if (!evolves && GetUpgradeResult(*target, GetSacrifice()).willBeMaxed) return;
    *free = {element, portrait ? portrait->PlayerData() : nullptr, can ? can->canIndex : -1};
    element.SetParent(upgradeSlots[index].Get());
    element.ToFirst();
    element.Get<Rect>()->SetAnchor({});
    element.Get<Rect>()->SetAnchoredPosition(Vec2(0));
    AudioManager::Instance()->PlaySound(SndId::PlayerToSacrificeDrop);
    UpdateSacrificeResults();
}

void UpgradeCharacterPanel::ClearSlot(std::size_t index) {
    if (const auto element = std::exchange(slots[index], {}).element) element->SetParent(portraitsParent.Get());
    AudioManager::Instance()->PlaySound(SndId::UpgradePlayerRemove);
    RefreshFilters();
    UpdateSacrificeResults();
}

Sacrifice UpgradeCharacterPanel::GetSacrifice() const {
    Sacrifice sacrifice;
    for (const Slot& slot : slots) {
        if (slot.card) sacrifice.cards.push_back(slot.card);
        if (slot.can >= 0) ++sacrifice.cans[static_cast<std::size_t>(slot.can)];
    }
    return sacrifice;
}

void UpgradeCharacterPanel::UpdateSacrificeResults() {
    const bool evolves = target->HasReachedMaxLevel();
    const int places = evolves ? GetEvolutionSlots(target->quality) : static_cast<int>(slots.size());
    const Sacrifice sacrifice = GetSacrifice();
    const UpgradeResult result = GetUpgradeResult(*target, sacrifice);
    upgradeZoneGO->SetActive(places > 0);
    maxPlayerBlockerGO->SetActive(places == 0);
    for (std::size_t i = 0; i < slots.size(); ++i) {
        upgradeSlots[i]->SetActive(static_cast<int>(i) < places);
        removeButtons[i]->Owner().SetActive(static_cast<bool>(slots[i].element));
    }
    playerToUpgradePortrait->Init({.card = target, .takesClicks = false});
    levelBar->SetData(target);
    if (!sacrifice.IsEmpty() && !evolves) levelBar->SetUpgradeBarXP(result.absLevel, result.absXP);
    upgradeButton->SetInteractable(evolves ? places > 0 : !sacrifice.IsEmpty());
    upgradeText->SetText(
        Format("{0} <sprite=coin> {1}", Text(evolves ? "Evolve" : "Upgrade"), evolves ? GetEvolutionPrice(target->quality) : result.price));

    const PlayerProps props(target);
    using Skill = float (PlayerProps::*)(int) const;
    constexpr Skill kSkills[] = {&PlayerProps::GetSpeedN,          &PlayerProps::GetShootForceN,   &PlayerProps::GetShootPrecisionN,
                                 &PlayerProps::GetDribblingSkillN, &PlayerProps::GetDefenseSkillN, &PlayerProps::GetPhysicSkillN};
    for (std::size_t i = 0; i < stats.size() && i < std::size(kSkills); ++i) {
        const float now = (props.*kSkills[i])(target->absLevel);
        stats[i]->SetStatValue(now);
        stats[i]->SetUpgradeValue(now, result.absLevel > target->absLevel ? (props.*kSkills[i])(result.absLevel) : 0);
    }
}

// --- dragging ---

bool UpgradeCharacterPanel::TakesDrag(const PointerEvent& event) const {
    const Vec2 way = event.position - event.pressedAt;
    return !dragged && event.pressed && event.pressed->IsBelow(*portraitsParent) && std::abs(way.y) > std::abs(way.x);
}

void UpgradeCharacterPanel::OnDragBegin(PointerEvent& event) {
    const auto found = std::ranges::find_if(elements, [&event](const auto& one) { return event.pressed->IsBelow(*one); });
    if (found == elements.end()) return;
    dragged = *found;
    dragged->SetParent(&Owner(), true);
    dragged->ToLast();
    dragOffset = dragged->Position() - Owner().ToWorld(Vec3(event.canvas->ScreenToLocal(event.pressedAt, *Owner().Get<Rect>()), 0));
}

void UpgradeCharacterPanel::OnDrag(PointerEvent& event) {
    if (dragged)
        dragged->SetPosition(dragOffset + Owner().ToWorld(Vec3(event.canvas->ScreenToLocal(event.position, *Owner().Get<Rect>()), 0)));
}

void UpgradeCharacterPanel::OnDragEnd(PointerEvent&) {
    if (!dragged) return;
    const Ref<Object> element = std::exchange(dragged, nullptr);
    const bool isOnSlot = std::ranges::any_of(upgradeSlots, [&element](const auto& slot) {
        return slot->IsActive() && NorlUIRectUtils::GetWorldCornersRect(*slot->template Get<Rect>())
                                       .Overlaps(NorlUIRectUtils::GetWorldCornersRect(*element->template Get<Rect>()));
    });
    element->SetParent(portraitsParent.Get());
    if (isOnSlot) Place(*element);
}

// --- growing ---

void UpgradeCharacterPanel::OnUpgradeClick() {
    if (target->HasReachedMaxLevel()) return TryEvolve();
    if (TakesEveryKeeper(GetSacrifice())) return Say(Text("CantUpgradeTitle"), Text("MinimumGKMessage"));
    AskAboutHigherOnes();
}

void UpgradeCharacterPanel::AskAboutHigherOnes() {
    std::string names;
    for (const auto& card : GetSacrifice().cards)
        if (card->quality > target->quality) names += Format("- {0}\n", card->GetName());
    if (names.empty()) return TryUpgrade();
    NorlUIMsgBoxManager::Instance()->ShowPopup(
        {.name = "ConfirmPopup", .title = Text("HigherTitle"), .text = names, .onClose = {this, [this](NorlUIMsgBox*, MsgBoxResult result) {
                                                                                              if (result == MsgBoxResult::Yes) TryUpgrade();
                                                                                          }}});
}

void UpgradeCharacterPanel::TryUpgrade() {
    const Sacrifice sacrifice = GetSacrifice();
    const int price = GetUpgradeResult(*target, sacrifice).price;
    if (!Pay(*UserDataManager::Instance().UserDataInfo(), {.skullies = price})) return NotEnoughCurrency::ShowForSkullies(price);
    Upgrade(*target, sacrifice);
    Grown();
}

void UpgradeCharacterPanel::TryEvolve() {
    const Sacrifice sacrifice = GetSacrifice();
    const int needed = GetEvolutionSlots(target->quality), price = GetEvolutionPrice(target->quality);
    if (static_cast<int>(sacrifice.cards.size()) < needed) return Say(Text("Evolve"), EvolveInfo(needed));
    if (!Pay(*UserDataManager::Instance().UserDataInfo(), {.skullies = price})) return NotEnoughCurrency::ShowForSkullies(price);
    Evolve(*target, sacrifice);
    Grown();
}

void UpgradeCharacterPanel::Grown() {
    AudioManager::Instance()->PlaySound(SndId::UpgradePlayer);
    Init(target);
    OnUpgrade();
}

}   // namespace korvanta
