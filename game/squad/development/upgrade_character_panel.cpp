/*
 * Lets the player put reserve cards and XP cans into slots and spends them to raise one target
 * card, or to evolve it once it has reached its highest level. Init fills the list from pools;
 * clicks and drags move elements between list and slots, and after each such change
 * UpdateSacrificeResults redraws price, forecast and buttons. The slots are the only record of
 * what is to be spent: GetSacrifice reads them anew each time. An upgrade passes its checks and
 * questions, then is paid, carried out, and followed by a fresh Init.
 */
#include "game/squad/development/upgrade_character_panel.h"

#include <algorithm>
#include <cmath>

#include "engine/base/clock.h"
#include "engine/base/text.h"
#include "engine/canvas/layout.h"
#include "engine/canvas/size_watch.h"
#include "engine/scene/value_types.h"
#include "game/core/audio_manager.h"
#include "game/core/math_utils.h"
#include "game/core/pool.h"
#include "game/data/catalog/game_constants.h"
#include "game/data/login/user_data_manager.h"
#include "game/data/save/user_data_info.h"
#include "game/data/save/user_data_team_players.h"
#include "game/match/players/player_props.h"
#include "game/squad/cards/player_data_props.h"
#include "game/squad/cards/player_level_progress.h"
#include "game/squad/development/evolve_info_popup.h"
#include "game/store/not_enough_currency.h"
#include "game/store/packs/player_reward_popup.h"
#include "game/store/wallet.h"
#include "game/ui/norl_ui_manager.h"
#include "game/ui/popups/norl_ui_msg_box_manager.h"
#include "game/ui/popups/toast.h"
#include "game/ui/texts/norl_ui_localization.h"
#include "game/ui/texts/shown_number.h"

namespace korvanta {

// In seconds, for the way back of whatever was dropped outside a fitting slot.
static constexpr float kFlightTime = 0.233f;
static constexpr float kDimmed = 0.4f;   // whoever is of no use

// World coordinates make slots and dragged cards comparable although they hang under different
// parents.
static Area AreaOf(const Object& object) { return NorlUIRectUtils::GetWorldCornersRect(*object.Get<Rect>()); }

// --- showing ---

void UpgradeCharacterPanel::Describe(Fields<UpgradeCharacterPanel>& f) {
    using U = UpgradeCharacterPanel;
    f("playerToUpgradePortrait", &U::playerToUpgradePortrait).Required();
    f("levelBar", &U::levelBar).Required();
    f("stats", &U::stats), f("upgradeSlots", &U::upgradeSlots);
    f("evolved", &U::evolved).Required(), f("evolvedPortrait", &U::evolvedPortrait).Required();
    f("evolvedNote", &U::evolvedNote).Required();
    f("portraitsParent", &U::portraitsParent).Required(), f("gap", &U::gap).Required();
    f("nothingText", &U::nothingText).Required();
    f("filters", &U::filters).Required();
    f("upgradeZoneGO", &U::upgradeZoneGO).Required(), f("maxPlayerBlockerGO", &U::maxPlayerBlockerGO).Required();
    f("upgradeButton", &U::upgradeButton).Required();
    f("upgradeText", &U::upgradeText).Required(), f("priceText", &U::priceText).Required();
    f("grown", &U::grown).Required();
    f.Operation("OnUpgradeClick", &U::OnUpgradeClick);
}

// Runs on opening and again after every growth. The old elements must go back to their pools
// before the list is loaded, or they would stand in it twice; the filter and the results need the
// finished list.
void UpgradeCharacterPanel::Init(std::shared_ptr<PlayerDataProps> newTarget) {
    target = std::move(newTarget);
    for (const auto& slot : upgradeSlots) slot->removeButton->SetListener({this, [this, slot] { ClearSlot(*slot); }});
    ReturnPoolObjects();
    LoadList();
    filters->onChanged = {this, &UpgradeCharacterPanel::RefreshFilters};
    RefreshFilters();
    UpdateSacrificeResults();
}

// Whoever lies in a slot stays in sight.
void UpgradeCharacterPanel::RefreshFilters() {
    // Cans have no portrait and are passed over, so no filter hides them.
    for (const auto& element : elements)
        if (const auto* portrait = element->Get<PlayerPortraitElement>())
            element->SetActive(element->Parent() != portraitsParent.Get() || filters->filter.Passes(*portrait->PlayerData()));
    // Cans and cards in slots are elements too, so one of them that is active keeps this text
    // away.
    nothingText->Owner().SetActive(std::ranges::none_of(elements, [](const auto& element) { return element->IsActiveSelf(); }));
    nothingText->SetMeshText("TeamScreen", filters->filter.IsEmpty() ? "NobodyFree" : "NoneOfThese");
}

void UpgradeCharacterPanel::LoadList() {
    LoadCans();
    Pool& pool = *PoolManager::Instance()->GetPool("PlayerCard");
    const auto squad = UserDataManager::Instance().UserDataTeamPlayers();
    for (const auto& card : squad->players) {
        // Offered are only cards that nothing else needs: not in training, not the target itself,
        // and in the reserve alone.
        if (card->IsWorkingOut() || card == target || !squad->IsOnlyReservePlayer(card->playerId)) continue;
        Object& element = pool.Retrieve()->Owner();
        element.SetParent(portraitsParent.Get());
        element.ToLast();
        auto& portrait = *element.Get<PlayerPortraitElement>();
        portrait.Init({.card = card, .type = PortraitType::RESERVE, .marksNew = true});
        portrait.OnReserveClick = {this, [this](PlayerPortraitElement& one) { Place(one.Owner(), FreeSlot()); }};
        elements.push_back(element);
    }
    // While evolving, cans and unsuitable cards are dimmed but can still be clicked; Accepts then
    // explains what is needed.
    for (const auto& element : elements) element->GetOrAdd<CanvasGroup>().alpha = Evolves() && !HelpsToEvolve(*element) ? kDimmed : 1;
}

void UpgradeCharacterPanel::LoadCans() {
    Pool& pool = *PoolManager::Instance()->GetPool("XpCan");
    for (int i = 0; i < static_cast<int>(GameConstants::xpCanContent.size()); ++i) {
        Object& element = pool.Retrieve()->Owner();
        element.SetParent(portraitsParent.Get());
        element.ToLast();
        auto& stack = *element.Get<CannedXpItem>();
        stack.Init(i, GetXpCanAmount(Profile(), i));
        stack.button->SetListener({this, [this, &element] { Place(element, FreeSlot()); }});
        // Pushed in the order of the can types, so that stacks[canIndex] finds the stack of a can.
        // MoveElementToScroll and OnFrame rely on this.
        stacks.push_back(stack);
        elements.push_back(element);
    }
}

void UpgradeCharacterPanel::ReturnPoolObjects() {
    // The slots let go first, so that none still holds an object which the pool may hand out
    // elsewhere. Single cans are not counted back to their stacks here, since the next LoadCans
    // reads the amounts from the profile.
    for (const auto& slot : upgradeSlots) slot->Take();
    for (const auto& element : elements) {
        if (!element) continue;
        // The dimming must not travel with the card to whoever takes it from the pool next.
        element->GetOrAdd<CanvasGroup>().alpha = 1;
        element->Get<PooledObject>()->Return();
    }
    elements.clear();
    stacks.clear();
    // Both would otherwise point at objects that are back in the pool, and OnFrame would go on
    // moving them.
    dragged = returning = nullptr;
    gap->SetActive(false);
}

// --- what lies where ---

bool UpgradeCharacterPanel::Evolves() const { return target->HasReachedMaxLevel(); }

// How many slots count at present, from the first on. If an evolution takes 3 cards, slots 0 to 2
// are used and the others are hidden. The number must not exceed the slots in the scene, as
// FreeSlot and SlotUnder index them with it.
std::size_t UpgradeCharacterPanel::Places() const {
    return Evolves() ? static_cast<std::size_t>(GetEvolutionSlots(target->quality)) : upgradeSlots.size();
}

UpgradeSlot* UpgradeCharacterPanel::FreeSlot() const {
    for (std::size_t i = 0; i < Places(); ++i)
        if (upgradeSlots[i]->IsFree()) return upgradeSlots[i].Get();
    return nullptr;
}

// The free one that it covers most of.
UpgradeSlot* UpgradeCharacterPanel::SlotUnder(const Object& element) const {
    const Area held = AreaOf(element);
    UpgradeSlot* found = nullptr;
    float nearest = 0;
    for (std::size_t i = 0; i < Places(); ++i) {
        UpgradeSlot& slot = *upgradeSlots[i];
        const Area area = AreaOf(slot.Owner());
        const float distance = glm::distance(area.Center(), held.Center());
        // Among the free slots that overlap the element the nearest centre wins: of two at
        // distances 40 and 70 it is the one at 40. At equal distances the earlier slot stays.
        if (!slot.IsFree() || !area.Overlaps(held) || (found && distance >= nearest)) continue;
        found = &slot;
        nearest = distance;
    }
    return found;
}

// Gives back what may really be moved. A card or single can is returned as it is; from a stack one
// can is taken, which gets an object of its own while the stack counts one less. This changes the
// amounts, so call it only when the move is certain to begin.
Object& UpgradeCharacterPanel::Lift(Object& element) {
    auto* stack = element.Get<CannedXpItem>();
    // Stacks and single cans carry the same component; only membership in stacks tells them apart.
    if (!stack || std::ranges::count(stacks, Ref<CannedXpItem>(*stack)) == 0) return element;
    Object& single = PoolManager::Instance()->GetPool("XpCan")->Retrieve()->Owner();
    single.SetParent(&Owner());
    single.SetPosition(element.Position());
    single.Get<CannedXpItem>()->Init(stack->canIndex, 1);
    stack->ChangeStackAmount(-1);
    // Single cans are listed as well, so that ReturnPoolObjects finds them.
    elements.push_back(single);
    return single;
}

bool UpgradeCharacterPanel::HelpsToEvolve(const Object& element) const {
    const auto* portrait = element.Get<PlayerPortraitElement>();
    return portrait && korvanta::HelpsToEvolve(*target, *portrait->PlayerData());
}

// Tells the player itself why something is refused, so callers need only give up. The element
// asked about is not in a slot yet: the one that reaches the highest level is still taken, and the
// next one is refused.
bool UpgradeCharacterPanel::Accepts(const Object& element) const {
    if (Evolves()) {
        if (HelpsToEvolve(element)) return true;
        EvolveInfoPopup::Show(target->quality);
        return false;
    }
    if (!GetUpgradeResult(*target, GetSacrifice()).willBeMaxed) return true;
    Toast::Show(Text("CharacterScreen", "NoMoreNeeded"));
    return false;
}

void UpgradeCharacterPanel::Place(Object& element, UpgradeSlot* slot) {
    // Clicks count only for elements lying in the list, and not while another is dragged or flying
    // back.
    if (dragged || returning || element.Parent() != portraitsParent.Get() || !Accepts(element)) return;
    if (!slot) return Toast::Show(Text("CharacterScreen", "SlotsFull"));
    // Lift comes last because it already takes a can off its stack; after a refusal above, the
    // stack would be one short.
    slot->Put(Lift(element));
    PlaySound(SndId::PlayerToSacrificeDrop);
    UpdateSacrificeResults();
}

// A can joins its stack again.
void UpgradeCharacterPanel::MoveElementToScroll(Object& element) {
    const auto* can = element.Get<CannedXpItem>();
    // Dragging leaves a tilt and a larger scale. They are undone first, as a can goes back to the
    // pool and would come out of it crooked.
    element.SetLocalEuler(Vec3(0));
    element.SetLocalScale(Vec3(1));
    if (!can) return element.SetParent(portraitsParent.Get());
    stacks[can->canIndex]->ChangeStackAmount(1);
    std::erase(elements, Ref<Object>(element));
    element.Get<PooledObject>()->Return();
}

void UpgradeCharacterPanel::ClearSlot(UpgradeSlot& slot) {
    if (Object* element = slot.Take()) MoveElementToScroll(*element);
    PlaySound(SndId::UpgradePlayerRemove);
    // The card is back in the list, where the filter applies to it again.
    RefreshFilters();
    UpdateSacrificeResults();
}

// --- what comes of it ---

Sacrifice UpgradeCharacterPanel::GetSacrifice() const {
    Sacrifice sacrifice;
    for (const auto& slot : upgradeSlots) {
        if (auto card = slot->Card()) sacrifice.cards.push_back(std::move(card));
        // Cans are counted by type: two of type 0 and one of type 2 give cans[0] = 2 and cans[2] =
        // 1.
        if (const auto* can = slot->Can()) ++sacrifice.cans[can->canIndex];
    }
    return sacrifice;
}

// Has to follow every change in the slots, since nothing watches them. It changes only what is
// shown.
void UpgradeCharacterPanel::UpdateSacrificeResults() {
    const Sacrifice sacrifice = GetSacrifice();
    const UpgradeResult result = GetUpgradeResult(*target, sacrifice);
    // At the highest level without evolution slots there is nothing more to gain, and the blocker
    // takes the place of the upgrade zone.
    const bool canGrow = Places() > 0;
    upgradeZoneGO->SetActive(canGrow);
    maxPlayerBlockerGO->SetActive(!canGrow);
    playerToUpgradePortrait->Init({.card = target, .takesClicks = false});
    levelBar->SetData(target);
    // The forecast goes on top of the data set just before, so the order matters.
    if (!sacrifice.IsEmpty() && !Evolves()) levelBar->SetUpgradeBarXP(result.absLevel, result.absXP);
    // For an evolution the button works even with cards missing, because the click then shows what
    // is needed.
    upgradeButton->SetInteractable(Evolves() ? canGrow : !sacrifice.IsEmpty());
    upgradeText->SetText(Text("CharacterScreen", Evolves() ? "Evolve" : "Upgrade"));
    const int price = Evolves() ? GetEvolutionPrice(target->quality) : result.price;
    // A price that is too high is only coloured; the button stays usable and leads to the popup
    // about missing currency.
    const bool canPay = CanPay(Profile(), {.skullies = price});
    priceText->SetText(Format(canPay ? "{0}" : "<color=bad>{0}</color>", ShownNumber(price)));
    priceText->Owner().GetOrAdd<LayoutElement>().minWidth = priceText->PreferredWidth();   // on narrow phones the words give way
    RefreshSlots(result.willBeMaxed && !Evolves());
    // -1 lies below his level, so no gain is shown beside the skills while evolving.
    RefreshStatTexts(Evolves() ? -1 : result.absLevel);
}

void UpgradeCharacterPanel::RefreshSlots(bool isFull) {
    for (std::size_t i = 0; i < upgradeSlots.size(); ++i) {
        upgradeSlots[i]->Owner().SetActive(i < Places());
        upgradeSlots[i]->ShowLocked(isFull);
        upgradeSlots[i]->ShowNeeded(target->quality, Evolves());
    }
    for (const auto& part : {evolved, evolvedNote}) part->SetActive(Evolves() && Places() > 0);
    // Without this return the quality below could be raised past the last one.
    if (!evolved->IsActiveSelf()) return;
    // A card made only for the preview; the target stays as it is. It gets the first level of the
    // next quality, so that quality and level fit together.
    const auto next = std::make_shared<PlayerDataProps>(target->playerId, target->appearanceId);
    next->quality = static_cast<PlayerQuality>(static_cast<int>(target->quality) + 1);
    next->absLevel = PlayerLevelProgressMasterList::Instance().GetBaseAbsLevelForQuality(next->quality);
    evolvedPortrait->Init({.card = next, .takesClicks = false});
    SizeWatch::Follow(*upgradeSlots[0]->room->Get<Rect>(), {this, &UpgradeCharacterPanel::FitEvolved});
}

void UpgradeCharacterPanel::FitEvolved() {
    // The portrait is scaled, not resized: at 200 wide over a slot of 150 it gets 0.75.
    evolvedPortrait->Owner().SetLocalScale(Vec3(upgradeSlots[0]->Width() / evolvedPortrait->Owner().Get<Rect>()->Size().x));
}

void UpgradeCharacterPanel::RefreshStatTexts(int newAbsLevel) {
    const PlayerProps props(target);
    using Skill = float (PlayerProps::*)(int) const;
    // The order must match that of stats in the scene, since the two are paired by index alone.
    // The loop stops at the shorter one.
    constexpr Skill kSkills[] = {&PlayerProps::GetSpeedN,          &PlayerProps::GetShootForceN,   &PlayerProps::GetShootPrecisionN,
                                 &PlayerProps::GetDribblingSkillN, &PlayerProps::GetDefenseSkillN, &PlayerProps::GetPhysicSkillN};
    for (std::size_t i = 0; i < stats.size() && i < std::size(kSkills); ++i) {
        const float now = (props.*kSkills[i])(target->absLevel);
        stats[i]->SetStatValue(now);
        // 0 tells StatText that no upgrade is prepared.
        stats[i]->SetUpgradeValue(now, newAbsLevel > target->absLevel ? (props.*kSkills[i])(newAbsLevel) : 0);
    }
}

// --- dragging ---

void UpgradeDragAndDrop::Describe(Fields<UpgradeDragAndDrop>& f) { f("panel", &UpgradeDragAndDrop::panel).Required(); }

// Towards the slots a card is lifted, also on a slant; sideways the finger moves the list.
bool UpgradeCharacterPanel::TakesDrag(const PointerEvent& event) const {
    const Vec2 way = event.position - event.pressedAt;
    // Up to about 63 degrees off the vertical still lifts: 60 across and 40 up gives 80 > 60,
    // while 100 across and 40 up leaves the finger to the list. A downward way never lifts.
    return !dragged && !returning && event.pressed && event.pressed->IsBelow(*portraitsParent) && 2 * way.y > std::abs(way.x);
}

void UpgradeCharacterPanel::OnDragBegin(PointerEvent& event) {
    // Relies on TakesDrag having made sure that something was pressed.
    const auto found = std::ranges::find_if(elements, [&event](const auto& one) { return event.pressed->IsBelow(*one); });
    if (found == elements.end()) return;
    // A copy, not a reference into the list: Lift may append to elements and move its storage.
    const Ref<Object> grabbed = *found;
    Object& lifted = Lift(*grabbed);
    // Only a card leaves a hole. The gap holds its place, which keeps the list from closing up and
    // remembers where the card belongs; a can's stack stays where it is.
    if (&lifted == grabbed.Get()) {
        gap->SetSiblingIndex(lifted.SiblingIndex());
        gap->SetActive(true);
    }
    dragged = lifted;
    lifted.SetParent(&Owner(), true);
    lifted.ToLast();
    lifted.SetLocalScale(Vec3(1.05f));
    lifted.SetLocalEuler({0, 0, 7});
    // Measured from where the finger went down, not from where the drag was recognised, so the
    // card keeps its place under the finger and does not jump.
    dragOffset = lifted.Position() - Owner().ToWorld(Vec3(event.canvas->ScreenToLocal(event.pressedAt, *Owner().Get<Rect>()), 0));
}

void UpgradeCharacterPanel::OnDrag(PointerEvent& event) {
    if (!dragged) return;
    dragged->SetPosition(dragOffset + Owner().ToWorld(Vec3(event.canvas->ScreenToLocal(event.position, *Owner().Get<Rect>()), 0)));
    const UpgradeSlot* under = SlotUnder(*dragged);
    // With no slot under the card the comparison fails for each of them, which puts out the last
    // highlight.
    for (const auto& slot : upgradeSlots) slot->ShowWanted(slot.Get() == under);
}

void UpgradeCharacterPanel::OnDragEnd(PointerEvent& event) {
    if (!dragged) return;
    OnDrag(event);   // to where the finger was lifted
    const Ref<Object> element = std::exchange(dragged, nullptr);
    for (const auto& slot : upgradeSlots) slot->ShowWanted(false);
    UpgradeSlot* slot = SlotUnder(*element);
    // Accepts is asked only over a slot, so a card dropped elsewhere flies back without a message.
    // A refused one takes the same way home.
    if (slot && Accepts(*element)) {
        gap->SetActive(false);
        slot->Put(*element);
        PlaySound(SndId::PlayerToSacrificeDrop);
        return UpdateSacrificeResults();
    }
    returning = element;
    returnFrom = element->Position();
    returnTime = 0;
}

void UpgradeCharacterPanel::OnFrame() {
    if (!returning) return;
    // Unscaled time, so the flight does not depend on the speed of the game.
    returnTime += Clock::UnscaledDelta();
    const auto* can = returning->Get<CannedXpItem>();
    // Read in each frame, as the list may move during the flight.
    const Object& home = can ? stacks[can->canIndex]->Owner() : *gap;
    returning->SetPosition(Lerp(returnFrom, home.Position(), MathUtils::CubicEaseOut(std::min(returnTime / kFlightTime, 1.0f), 1, 0, 1)));
    if (returnTime < kFlightTime) return;
    // Taken before the card rejoins the list at its end; with this index it then returns to where
    // it was lifted.
    const int place = gap->SiblingIndex();
    const Ref<Object> element = std::exchange(returning, nullptr);
    MoveElementToScroll(*element);
    // A can is already back in the pool at this point and must not be touched.
    if (!can) element->SetSiblingIndex(place);
    gap->SetActive(false);
}

// --- growing ---

void UpgradeCharacterPanel::OnUpgradeClick() {
    const Sacrifice sacrifice = GetSacrifice();
    // The slots may hold what the club no longer has. Then nothing on this panel is valid and the
    // screen is left.
    if (!IsStillThere(*target, sacrifice)) return NorlUIManager::Instance()->ExecuteTransition({.name = "back"});
    // Only an evolution needs every place filled: with 3 slots and 2 cards the popup comes
    // instead. An upgrade takes any number.
    if (Evolves() && std::ssize(sacrifice.cards) < GetEvolutionSlots(target->quality)) return EvolveInfoPopup::Show(target->quality);
    if (!TakesEveryKeeper(sacrifice)) return AskAboutHigherOnes();
    NorlUIMsgBoxManager::Instance()->ShowPopup({.name = "MessagePopup",
                                                .title = Text("CharacterScreen", "CantUpgradeTitle"),
                                                .text = Text("CharacterScreen", "MinimumGKMessage")});
}

void UpgradeCharacterPanel::AskAboutHigherOnes() {
    // Passed by value into the callback, because this function has long returned when the popup is
    // answered. It reads the slots again and carries no list along.
    const auto grow = [this] { Evolves() ? TryEvolve() : TryUpgrade(); };
    std::string names;
    for (const auto& card : GetSacrifice().cards)
        if (card->quality > target->quality) names += Format(names.empty() ? "- {0}" : "\n- {0}", card->GetName());
    if (names.empty()) return grow();
    NorlUIMsgBoxManager::Instance()->ShowPopup({.name = "HigherSacrificePopup",
                                                .title = Text("CharacterScreen", "HigherTitle"),
                                                .text = names,
                                                .onClose = {this, [grow](NorlUIMsgBox*, MsgBoxResult result) {
                                                                if (result == MsgBoxResult::Yes) grow();
                                                            }}});
}

void UpgradeCharacterPanel::TryUpgrade() {
    const Sacrifice sacrifice = GetSacrifice();
    // Price and payment come before Upgrade, which works on the target that the price is reckoned
    // from. If the payment fails, the slots keep what lies in them.
    const int price = GetUpgradeResult(*target, sacrifice).price;
    if (!Pay(Profile(), {.skullies = price})) return NotEnoughCurrency::ShowForSkullies(price);
    Upgrade(*target, sacrifice);
    Grown();
}

void UpgradeCharacterPanel::TryEvolve() {
    const Sacrifice sacrifice = GetSacrifice();
    // Taken before Evolve, since it depends on the quality he has now.
    const int price = GetEvolutionPrice(target->quality);
    if (!Pay(Profile(), {.skullies = price})) return NotEnoughCurrency::ShowForSkullies(price);
    Evolve(*target, sacrifice);
    Grown();
    PlayerRewardPopup::ShowEvolved(target);
}

void UpgradeCharacterPanel::Grown() {
    PlaySound(SndId::UpgradePlayer);
    // What was spent must leave slots and list, so everything is loaded again. The listeners of
    // OnUpgrade are called last and find the panel already up to date.
    Init(target);
    // Reset first, so that the effect plays from its beginning at each further upgrade.
    grown->Reset();
    grown->StartIntroTransition();
    OnUpgrade();
}

}   // namespace korvanta
