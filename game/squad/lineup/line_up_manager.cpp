/*
 * Lays the team's cards on the points of a formation and lets two of them change places, noting
 * substitutions for the match. Two numberings run side by side: positionPointIndex is the point
 * where a card is drawn, teamIndex the slot in the team's list, and SlotsOn translates between
 * them for the current formation. A drag and a choice of two cards both end in Dropped, which
 * reads dragged and portraitOverlapped. After points or formation change, UpdateTeamData must run
 * to bring teamIndex and the list into line. Cards are borrowed from a pool and given back by
 * UnloadPortraits.
 */
#include "game/squad/lineup/line_up_manager.h"

#include <algorithm>

#include "engine/canvas/size_watch.h"
#include "engine/scene/value_types.h"
#include "engine/store/settings.h"
#include "game/core/audio_manager.h"
#include "game/core/events/club_events.h"
#include "game/core/game_event_dispatcher.h"
#include "game/core/pool.h"
#include "game/data/login/user_data_manager.h"
#include "game/data/save/user_data_team_players.h"
#include "game/match/flow/start_match_info.h"
#include "game/squad/cards/player_data_props.h"
#include "game/squad/cards/team_data.h"
#include "game/ui/popups/dialog_manager.h"
#include "game/ui/popups/toast.h"
#include "game/ui/texts/norl_ui_localization.h"
#include "game/ui/widgets/norl_ui_button.h"
#include "game/ui/widgets/norl_ui_layout.h"

namespace korvanta {

namespace {

// Compared with slots and with points alike, so a formation may reorder the starters among
// themselves but must not carry a slot across this bound.
constexpr int kFirstOfBench = TeamData::START_PLAYERS;
constexpr const char* kInjuredSaid = "InjuredSubstitutionShowed";

// The slot that stands on each point.
constexpr std::array<int, LineUpManager::POINTS> kDefensive{0, 1, 2, 3, 4, 5, 6, 7, 8, 9}, kBalanced{0, 3, 1, 2, 4, 5, 6, 7, 8, 9},
    kOffensive{0, 3, 1, 2, 4, 6, 5, 7, 8, 9};

// The index is the point, the value the slot: in Balanced, point 1 holds slot 3, in Offensive,
// point 5 holds slot 6. A value without a case of its own is treated as Balanced.
const std::array<int, LineUpManager::POINTS>& SlotsOn(AlignmentType alignment) {
    switch (alignment) {
        case AlignmentType::Defensive: return kDefensive;
        case AlignmentType::Offensive: return kOffensive;
        default: return kBalanced;
    }
}

// Whether the one may go out for the other: a starter for anybody, a substitute for a reserve, a reserve never.
bool MayGoOut(int slot, int forSlot) { return slot != -1 && (slot < kFirstOfBench || forSlot == -1); }

// In world units, so that cards can be compared whatever their parent and scale.
Area AreaOf(const Component& portrait) { return NorlUIRectUtils::GetWorldCornersRect(*portrait.Owner().Get<Rect>()); }

// What a card must be laid on to change with another: its middle.
Area CoreOf(const Component& portrait) {
    // Of a card 100 by 200 this leaves 30 by 100, starting at 35 and 50 from its corner. Brushing
    // a neighbour's edge is thus not enough to pick it.
    const Area all = AreaOf(portrait);
    const Vec2 size = all.Size() * Vec2(0.3f, 0.5f), corner = all.Center() - size * 0.5f;
    return {corner.x, corner.y, size.x, size.y};
}

}   // namespace

void LineUpManager::Describe(Fields<LineUpManager>& f) {
    using L = LineUpManager;
    f("aligmentLayout", &L::aligmentLayout).Required();
    f("defensiveToggle", &L::defensiveToggle).Required();
    f("balancedToggle", &L::balancedToggle).Required();
    f("offensiveToggle", &L::offensiveToggle).Required();
    f("positionPoints", &L::positionPoints);
    f("cards", &L::cards).Required();
    f("portraitsScaleModifier", &L::portraitsScaleModifier).Range(0.1f, 4);
}

// --- showing ---

void LineUpManager::Init() {
    portraitsPool = PoolManager::Instance()->GetPool("PlayerPortrait");
    // Init may run again, so the cards of the last time go back first.
    UnloadPortraits();
    LoadPortraits();
    // The toggles are heard once only; a second listener would set the formation twice for one
    // touch.
    if (listensToToggles) return;
    listensToToggles = true;
    ListenTo(defensiveToggle, AlignmentType::Defensive);
    ListenTo(balancedToggle, AlignmentType::Balanced);
    ListenTo(offensiveToggle, AlignmentType::Offensive);
}

void LineUpManager::ListenTo(const Ref<Toggle>& toggle, AlignmentType alignment) {
    toggle->onValueChanged.Add(this, [this, alignment](bool on) {
        // The toggle that goes off reports as well, and must not bring its formation back.
        if (!on) return;
        PlaySound(SndId::UiClick);
        SetAligmentMode(alignment);
    });
}

AlignmentType LineUpManager::GetAlignmentType() const { return StartMatchInfo::alignmentTypeSubstitution; }

std::vector<std::string> LineUpManager::GetTeamPlayers() const {
    // The place in this list is the slot: the keeper gets 0, then come the players on the field,
    // then the alternates.
    std::vector<std::string> team{StartMatchInfo::goalKeeperSubstitution};
    for (const auto* part : {&StartMatchInfo::playersSubstitution, &StartMatchInfo::alternatePlayersSubstitution})
        team.insert(team.end(), part->begin(), part->end());
    return team;
}

bool LineUpManager::IsCaptain(const std::string& playerId) const {
    return StartMatchInfo::team1Def && StartMatchInfo::team1Def->IsCaptain(playerId);
}

void LineUpManager::LoadPortraits() {
    // Set before anything below, since the layout and the points of the slots are looked up by it.
    aligmentType = GetAlignmentType();
    UpdateAligment(false);
    for (const auto& [toggle, alignment] : {std::pair(defensiveToggle, AlignmentType::Defensive),
                                            {balancedToggle, AlignmentType::Balanced},
                                            {offensiveToggle, AlignmentType::Offensive}})
        toggle->SetQuietly(alignment == aligmentType);
    const auto team = GetTeamPlayers();
    // Both lists start as the team and then part: the first follows formations and changes between
    // starters, the second whoever now stands on the points.
    teamPlayersImmediateChanges = teamPlayersWithSubstitutions = team;
    for (int slot = 0; slot < static_cast<int>(team.size()); ++slot) {
        const std::string& playerId = team[slot];
        // A slot whose player is not found gets no card, but its id stays in both lists.
        if (!Squad().GetPlayerData(playerId)) continue;
        const int position = GetPositionByTeamIndex(slot);
        Portrait& portrait = CreatePortrait(*cards, playerId, PortraitType::LINE_UP, position);
        portrait.OnLineUpClick = {this, &LineUpManager::OnLineUpPortraitClick};
    }
    // The cards are laid on their points anew when the size of their area changes.
    SizeWatch::Follow(*cards->Get<Rect>(), {this, &LineUpManager::PutOnPoints});
}

// Needs the pool that Init sets. position is a point, not a slot; -1 means none and gives
// teamIndex -1.
PlayerPortraitElement& LineUpManager::CreatePortrait(Object& parent, const std::string& playerId, PortraitType type, int position) {
    Portrait& portrait = *portraitsPool->Retrieve()->Owner().Get<Portrait>();
    playerPortraits.push_back(portrait);
    portrait.Owner().SetParent(&parent);
    portrait.Owner().ToLast();
    portrait.Init({.card = Squad().GetPlayerData(playerId),
                   .type = type,
                   .isCaptain = IsCaptain(playerId),
                   .marksNew = true,
                   .scale = portraitsScaleModifier});
    portrait.positionPointIndex = position;
    portrait.teamIndex = GetTeamIndexByPosition(position);
    return portrait;
}

void LineUpManager::RefreshPortraits() {
    UnloadPortraits();
    LoadPortraits();
}

void LineUpManager::UnloadPortraits() {
    // Cleared before the cards go back, so that nothing here still points to one the pool may hand
    // out elsewhere.
    dragged = portraitOverlapped = chosen = nullptr;
    for (const auto& portrait : playerPortraits) {
        if (!portrait) continue;
        // A card from the pool must not call back to the screen that had it before.
        portrait->OnLineUpClick = portrait->OnReserveClick = nullptr;
        portrait->Owner().Get<PooledObject>()->Return();
    }
    playerPortraits.clear();
}

void LineUpManager::RefreshPlayersCondition() {
    for (const auto& portrait : playerPortraits) portrait->RefreshPlayerCondition();
}

// --- formations ---

int LineUpManager::GetPositionByTeamIndex(int slot) const {
    // The reverse of GetTeamIndexByPosition: in Balanced, slot 3 is found on point 1. A slot that
    // is not in the table yields point 0.
    const auto& slots = SlotsOn(aligmentType);
    const auto found = std::ranges::find(slots, slot);
    return found == slots.end() ? 0 : static_cast<int>(found - slots.begin());
}

int LineUpManager::GetTeamIndexByPosition(int position) const {
    return position < 0 || position >= POINTS ? -1 : SlotsOn(aligmentType)[position];
}

// Everybody keeps his point, and so plays where he is drawn.
void LineUpManager::SetAligmentMode(AlignmentType alignment) {
    // The ids are read from a copy, because writing in place would overwrite some that are still
    // needed. From Balanced to Defensive, point 1 changes from slot 3 to slot 1, so the id in
    // before[3] goes to slot 1. The list must have an id for each of the POINTS slots.
    const auto before = teamPlayersImmediateChanges;
    for (int position = 0; position < POINTS; ++position) {
        const auto from = static_cast<std::size_t>(GetTeamIndexByPosition(position)),
                   to = static_cast<std::size_t>(SlotsOn(alignment)[position]);
        teamPlayersImmediateChanges[to] = before[from];
    }
    // Only now, because GetTeamIndexByPosition in the loop has to answer for the old formation.
    aligmentType = alignment;
    UpdateAligment(true);
    UpdateTeamData();
}

void LineUpManager::UpdateAligment(bool movePortraits) {
    aligmentLayout->LoadFromLayout(EnumName(aligmentType));
    if (!movePortraits) return;
    // Reserve cards have point -1 and would read outside positionPoints.
    for (const auto& portrait : playerPortraits)
        if (!portrait->IsReserve()) portrait->MoveTo(positionPoints[portrait->positionPointIndex]->Position());
}

const Object* LineUpManager::PointOf(const Portrait& portrait) const {
    return portrait.positionPointIndex >= 0 ? positionPoints[portrait.positionPointIndex].Get() : nullptr;
}

void LineUpManager::PutOnPoints() {
    // The dragged card follows the finger and is left out, as are cards without a point.
    for (const auto& portrait : playerPortraits)
        if (const Object* point = portrait == dragged ? nullptr : PointOf(*portrait)) portrait->PutAt(point->Position());
}

// --- dragging ---

PlayerPortraitElement* LineUpManager::PortraitOf(const PointerEvent& event) {
    return event.pressed ? event.pressed->GetAbove<Portrait>() : nullptr;
}

// One drag at a time, and just for direct children of cards; a card lying in another parent is
// left to whoever else wants the drag.
bool LineUpManager::TakesDrag(const PointerEvent& event) const {
    const Portrait* portrait = PortraitOf(event);
    return !dragged && portrait && portrait->Owner().Parent() == cards.Get();
}

Vec3 LineUpManager::PlaceOf(const PointerEvent& event, Vec2 pixels) const {
    return cards->ToWorld(Vec3(event.canvas->ScreenToLocal(pixels, *cards->Get<Rect>()), 0));
}

void LineUpManager::OnDragBegin(PointerEvent& event) {
    ForgetChosen();
    dragged = PortraitOf(event);
    if (!dragged) return;
    Post(EvnDragPlayerBegin{}, this);
    // With the card at x 100 and the press at 90 the offset is 10, so a finger at 130 puts the
    // card at 140 and it does not jump under the finger.
    dragOffset = dragged->Owner().Position() - PlaceOf(event, event.pressedAt);   // a quick finger is already further
    dragged->Owner().ToLast();
    // Done for him alone, since the manager's ToggleShiver passes over the dragged card.
    dragged->ToggleShiver(false);
    dragged->Lift(true);
    DragStarted();
}

void LineUpManager::OnDrag(PointerEvent& event) {
    if (!dragged) return;
    dragged->Owner().SetPosition(PlaceOf(event, event.position) + dragOffset);
    UpdatePortraitOverlapped(GetOverlappedPortrait());
}

void LineUpManager::OnDragEnd(PointerEvent& event) {
    if (!dragged) return;
    // This also looks again for the card underneath, so Dropped judges by the last place.
    OnDrag(event);   // to where the finger was lifted
    dragged->Lift(false);
    Dropped();
    // Kept until Dropped has read it; while it is set, TakesDrag refuses a new drag.
    dragged = nullptr;
}

void LineUpManager::ToggleShiver(bool on) {
    for (const auto& portrait : playerPortraits)
        if (portrait != dragged && !portrait->IsReserve()) portrait->ToggleShiver(on);
}

// The whole of the held card is tested against the middles of the others. If it covers several,
// the first in playerPortraits wins.
PlayerPortraitElement* LineUpManager::GetOverlappedPortrait() const {
    const Area held = AreaOf(*dragged);
    for (const auto& portrait : playerPortraits)
        if (!IgnorePortrait(*portrait) && held.Overlaps(CoreOf(*portrait))) return portrait.Get();
    return nullptr;
}

void LineUpManager::UpdatePortraitOverlapped(Portrait* candidate) {
    // Runs with each movement of the finger; the same card must not be scaled up again and again.
    if (portraitOverlapped.Get() == candidate) return;
    LetGo();
    portraitOverlapped = candidate;
    if (!candidate) return;
    candidate->ScaleUp();
    // First the candidate goes above the rest, then the dragged card above the candidate.
    candidate->Owner().ToLast();
    dragged->Owner().ToLast();
}

void LineUpManager::LetGo() {
    if (portraitOverlapped) portraitOverlapped->ScaleDown();
    portraitOverlapped = nullptr;
}

void LineUpManager::PutBack() {
    LetGo();
    if (const Object* point = PointOf(*dragged)) dragged->MoveTo(point->Position());   // else he has gone back to his row meanwhile
}

// Both need a point, as PointOf is used unchecked. Only the points are exchanged; teamIndex keeps
// the old slots until UpdateTeamData.
void LineUpManager::ChangePlaces(Portrait& one, Portrait& other) {
    std::swap(one.positionPointIndex, other.positionPointIndex);
    for (Portrait* moved : {&one, &other}) moved->MoveTo(PointOf(*moved)->Position());
    SoundChange();
}

void LineUpManager::SoundChange() { PlaySound(SndId::PlayerToSacrificeDrop); }

// --- choosing ---

void LineUpManager::OnLineUpPortraitClick(Portrait& portrait) {
    if (!Pointers::SelectsByKeys()) return;   // fingers drag
    PlaySound(SndId::UiClick);
    Choose(portrait);
}

void LineUpManager::Choose(Portrait& portrait) {
    // Remembered before ForgetChosen clears it.
    const Ref<Portrait> first = chosen;
    ForgetChosen();
    // The same card pressed twice, or one that cannot be replaced, just ends the choice.
    if (!portrait.canBeReplaced || first == &portrait) return;
    if (!first) {
        chosen = portrait;
        portrait.SetSelected(true);
        // The others shiver as possible partners; the chosen card itself is stilled again.
        ToggleShiver(true);
        return portrait.ToggleShiver(false);
    }
    // Plays the end of a drag: the first card counts as held, the second as the one beneath, and
    // dragged is cleared afterwards as in OnDragEnd.
    dragged = first;
    portraitOverlapped = portrait;
    Dropped();
    dragged = nullptr;
}

// True when there was a choice to take back, so the caller knows whether the step has been used
// up.
bool LineUpManager::StepBack() {
    const bool waits{chosen};
    ForgetChosen();
    return waits;
}

void LineUpManager::ForgetChosen() {
    if (!chosen) return;
    chosen->SetSelected(false);
    chosen = nullptr;
    ToggleShiver(false);
}

// --- substitutions ---

void LineUpManager::Dropped() {
    ToggleShiver(false);
    // Copied, because LetGo clears portraitOverlapped while the other card is still needed.
    const Ref<Portrait> held = dragged, other = portraitOverlapped;
    // Two cards of the bench have nothing to change with each other. teamIndex still tells the
    // slots from before the drop.
    if (!other || (held->teamIndex >= kFirstOfBench && other->teamIndex >= kFirstOfBench) || !IsValidSubstitution(*held, *other))
        return PutBack();
    // Read before ChangePlaces swaps them; they tell where each of the two came from.
    const int from = held->positionPointIndex, to = other->positionPointIndex;
    ChangePlaces(*held, *other);
    LetGo();
    // Whoever came from the bench goes in, the other goes out. If neither did, starters have only
    // moved and no substitution is noted.
    if (from >= kFirstOfBench) AddSubstitution(*held, *other);
    else if (to >= kFirstOfBench) AddSubstitution(*other, *held);
    // Points become slots first: in Balanced, a change between points 1 and 2 swaps the entries 3
    // and 1. Changes with the bench leave this list alone, and one that touches point 0 only
    // raises gkChanged, even when it is a substitution as well.
    if (from > 0 && from < kFirstOfBench && to > 0 && to < kFirstOfBench) {
        const auto slot = [this](int position) { return static_cast<std::size_t>(GetTeamIndexByPosition(position)); };
        std::swap(teamPlayersImmediateChanges[slot(from)], teamPlayersImmediateChanges[slot(to)]);
    } else if (from == 0 || to == 0) gkChanged = true;
    UpdateTeamData();
}

void LineUpManager::AddSubstitution(const Portrait& in, Portrait& out) {
    substitutions.push_back({in.PlayerId(), out.PlayerId()});
    if (StartMatchInfo::team1Def) StartMatchInfo::team1Def->AddSubstitutedPlayer(out.PlayerId());
    // Relies on ChangePlaces having run: it looks at the new point of the one who went out and at
    // who is keeper now.
    CheckCaptainPortrait(out);
}

void LineUpManager::ClearSubstitutions() {
    gkChanged = false;
    substitutions.clear();
}

// The starters without the keeper, who has slot 0. The list must reach at least to the bench.
std::vector<std::string> LineUpManager::GetPlayersWithImmediateChanges() const {
    const auto& team = teamPlayersImmediateChanges;
    return {team.begin() + 1, team.begin() + kFirstOfBench};
}

// Asked in both directions, as each of the two leaves his place for the other. An injured starter
// may go out for anybody, an injured substitute only for a reserve, and an injured reserve cannot
// come in. A refusal opens a dialog, so ask when a change is really wanted, not while a card
// hovers.
bool LineUpManager::CanSubstituteInjured(const Portrait& one, const Portrait& other) const {
    const auto mayGo = [](const Portrait& player, const Portrait& forPlayer) {
        return !player.PlayerData()->IsInjured() || MayGoOut(player.teamIndex, forPlayer.teamIndex);
    };
    if (mayGo(one, other) && mayGo(other, one)) return true;
    // The setting outlasts this screen: the first refusal gets its own dialog, later ones the
    // other.
    const bool isFirst = Settings::GetInt(kInjuredSaid) == 0;
    if (isFirst) Settings::SetInt(kInjuredSaid, 1);
    DialogManager::Instance()->StartDialog(isFirst ? "InvalidInjuredSubstitution1_1" : "InvalidInjuredSubstitution2");
    return false;
}

// Who works out may leave the field, but not come on.
bool LineUpManager::IsValidSubstitution(const Portrait& one, const Portrait& other) const {
    if (!CanSubstituteInjured(one, other)) return false;
    // If neither works out, this picks the second, and the next line lets the change pass.
    const Portrait& busy = one.PlayerData()->IsWorkingOut() ? one : other;
    if (!busy.PlayerData()->IsWorkingOut() || MayGoOut(busy.teamIndex, (&busy == &one ? other : one).teamIndex)) return true;
    Toast::Show(Text("TeamScreen", "InTheGym"));
    return false;
}

PlayerPortraitElement* LineUpManager::KeeperPortrait() const {
    // Point 0 is the keeper's in all three formations. It is empty when his id gave no card, so
    // callers check for null.
    const auto found = std::ranges::find_if(playerPortraits, [](const auto& portrait) { return portrait->positionPointIndex == 0; });
    return found == playerPortraits.end() ? nullptr : found->Get();
}

// Acts only when the captain now sits on the bench; the keeper takes over. True tells that the
// captaincy has changed hands.
bool LineUpManager::CheckCaptainPortrait(Portrait& portrait) {
    Portrait* keeper = KeeperPortrait();
    if (!keeper || !portrait.IsCaptain() || portrait.positionPointIndex < kFirstOfBench) return false;
    keeper->SetCaptain(true);
    portrait.SetCaptain(false);
    StartMatchInfo::team1Def->SetCaptain(keeper->PlayerId());
    return true;
}

// Works from the points alone, so it fits after a swap as well as after a new formation. A slot on
// whose point no card lies keeps the id it had.
void LineUpManager::UpdateTeamData() {
    for (const auto& portrait : playerPortraits) {
        portrait->teamIndex = GetTeamIndexByPosition(portrait->positionPointIndex);
        if (portrait->teamIndex != -1) teamPlayersWithSubstitutions[portrait->teamIndex] = portrait->PlayerId();
    }
}

}   // namespace korvanta
