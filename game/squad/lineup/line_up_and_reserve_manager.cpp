/*
 * Shows the saved squad on its points and the other players in a panel below, and writes changes
 * of the line-up back to the squad. It hooks into LineUpManager, which does the dragging and
 * choosing, by overriding where the team comes from and what a drop means. A reserve player comes
 * in by two steps: OnReplaceClick parks his card beside the points, then a touch or a drop names
 * the one who leaves. Between the two, reservePortraitToReplace is set, and that alone marks the
 * mode.
 */
#include "game/squad/lineup/line_up_and_reserve_manager.h"

#include <algorithm>

#include "engine/scene/value_types.h"
#include "game/app/tutorials/tutorial_manager.h"
#include "game/core/audio_manager.h"
#include "game/core/events/club_events.h"
#include "game/core/game_event_dispatcher.h"
#include "game/data/login/user_data_manager.h"
#include "game/data/save/user_data_team_players.h"
#include "game/progress/missions/manager_actions_tracker.h"
#include "game/squad/cards/player_data_props.h"
#include "game/squad/cards/team_data.h"
#include "game/squad/development/character_screen.h"

namespace korvanta {

void LineUpAndReserveManager::Describe(Fields<LineUpAndReserveManager>& f) {
    using L = LineUpAndReserveManager;
    f.Base<LineUpManager>();
    f("replaceArea", &L::replaceArea).Required();
    f("reserveArea", &L::reserveArea).Required();
    f("reservePanel", &L::reservePanel).Required();
    f("replacePivotPoint", &L::replacePivotPoint).Required();
    f("noReserve", &L::noReserve).Required();
    f("reserveCount", &L::reserveCount).Required();
    f("playerPortraitMenu", &L::playerPortraitMenu).Required();
    f("filters", &L::filters).Required();
    f.Operation("CancelReplace", &L::CancelReplace);
}

void LineUpAndReserveManager::Init() {
    // Builds the cards already, through the LoadPortraits below.
    LineUpManager::Init();
    playerPortraitMenu->replaceCallback = {this, &LineUpAndReserveManager::OnReplaceClick};
    filters->onChanged = {this, &LineUpAndReserveManager::ShowReserve};
    playerPortraitMenu->soldCallback = {this, &LineUpManager::RefreshPortraits};
}

void LineUpAndReserveManager::OnClose() {
    CancelReplace();
    UserDataManager::Instance().Save();
}

bool LineUpAndReserveManager::StepBack() {
    // Asked before the next two calls close both.
    const bool isOpen = playerPortraitMenu->rootGO->IsActive() || IsOnReplaceMode();
    playerPortraitMenu->Deactivate();
    CancelReplace();
    // The base stands on the left so that it runs even when isOpen is true; otherwise a chosen
    // card would stay chosen.
    return LineUpManager::StepBack() || isOpen;
}

// --- the saved squad ---

AlignmentType LineUpAndReserveManager::GetAlignmentType() const { return Squad().defFormation; }
std::vector<std::string> LineUpAndReserveManager::GetTeamPlayers() const { return Squad().teamPlayerIds; }
bool LineUpAndReserveManager::IsCaptain(const std::string& playerId) const { return Squad().IsCaptain(playerId); }

void LineUpAndReserveManager::LoadPortraits() {
    // Not CancelReplace: on a refresh the waiting card is already back in the pool and must not be
    // hung into the panel again.
    EndReplace();
    playerPortraitMenu->Deactivate();
    LineUpManager::LoadPortraits();
    // Point -1 gives these cards slot -1, by which UpdateTeamData passes them over.
    for (const auto& card : Squad().players)
        if (Squad().IsOnlyReservePlayer(card->playerId))
            CreatePortrait(*reservePanel, card->playerId, PortraitType::RESERVE, -1).OnReserveClick = {
                this, &LineUpAndReserveManager::OnReservePortraitClick};
    ShowReserve();
}

void LineUpAndReserveManager::ShowReserve() {
    int count = 0;
    for (const auto& portrait : playerPortraits) {
        // Cards of the line-up pass whatever the filter says; only the reserve is filtered and
        // counted.
        const bool isShown = !portrait->IsReserve() || filters->filter.Passes(*portrait->PlayerData());
        portrait->Owner().SetActive(isShown);
        count += portrait->IsReserve() && isShown;
    }
    reserveCount->SetTags({count});
    noReserve->Owner().SetActive(count == 0);
    noReserve->SetMeshText("TeamScreen", filters->filter.IsEmpty() ? "NoReserve" : "NoneOfThese");
}

void LineUpAndReserveManager::UpdateTeamData() {
    // Starts from the saved ids, so a slot without a card keeps its own. Two cards must never
    // share a point here, or the later one in the list would win the slot.
    std::vector<std::string> team = Squad().teamPlayerIds;
    for (const auto& portrait : playerPortraits) {
        portrait->teamIndex = GetTeamIndexByPosition(portrait->positionPointIndex);
        if (portrait->teamIndex != -1) team[portrait->teamIndex] = portrait->PlayerId();
    }
    Squad().SaveTeam(std::move(team), aligmentType);
    UserDataManager::Instance().Save();
}

// Hands the captaincy to the keeper when the captain sits on the bench or, with point -1, in the
// reserve. Call it after the points have changed: if the captain was the keeper himself, point 0
// then yields his successor. The new captainId is saved by the UpdateTeamData that follows.
bool LineUpAndReserveManager::CheckCaptainPortrait(Portrait& portrait) {
    Portrait* keeper = KeeperPortrait();
    const bool isOnField = portrait.positionPointIndex >= 0 && portrait.positionPointIndex < TeamData::START_PLAYERS;
    if (!keeper || !portrait.IsCaptain() || isOnField) return false;
    keeper->SetCaptain(true);
    portrait.SetCaptain(false);
    Squad().captainId = keeper->PlayerId();
    return true;
}

// --- touching ---

void LineUpAndReserveManager::OnReservePortraitClick(Portrait& portrait) {
    if (IsOnReplaceMode()) return;
    PlaySound(SndId::UiClick);
    ForgetChosen();
    playerPortraitMenu->Activate(portrait);
}

void LineUpAndReserveManager::OnLineUpPortraitClick(Portrait& portrait) {
    if (IsOnReplaceMode()) {
        // After a refusal the reserve player goes on waiting and another can be touched.
        if (!CanSubstituteInjured(*reservePortraitToReplace, portrait)) return;
        ReplaceLineUpPlayerWithReservePlayer(portrait);
    } else {
        PlaySound(SndId::UiClick);
        // In a lesson nothing else can be opened. By keys, who is pressed twice shows his sheet.
        const bool isLesson = TutorialManager::IsAnyActive(), opens = !isLesson && (!Pointers::SelectsByKeys() || chosen == &portrait);
        // The first press marks the card; a press on another one then changes the two through
        // Dropped.
        if (!opens) return Choose(portrait);
        ForgetChosen();
        CharacterScreen::Open(portrait.PlayerId());
    }
}

void LineUpAndReserveManager::OnDragBegin(PointerEvent& event) {
    playerPortraitMenu->Deactivate();
    LineUpManager::OnDragBegin(event);
}

// The waiting card belongs to the pivot, so PutBack and a change of size bring it there. Once its
// type is LINE_UP the usual point counts, even though reservePortraitToReplace is still set.
const Object* LineUpAndReserveManager::PointOf(const Portrait& portrait) const {
    return &portrait == reservePortraitToReplace.Get() && portrait.IsReserve() ? replacePivotPoint.Get() : LineUpManager::PointOf(portrait);
}

bool LineUpAndReserveManager::IgnorePortrait(const Portrait& portrait) const {
    // The waiting card is the one reserve card that can be a target, so either of the two may be
    // dragged onto the other.
    return LineUpManager::IgnorePortrait(portrait) || !portrait.canBeReplaced ||
           (portrait.IsReserve() && &portrait != reservePortraitToReplace.Get());
}

void LineUpAndReserveManager::Dropped() {
    // While a reserve player waits, the others go on shivering, since the drop may be refused;
    // EndReplace stops them.
    if (!IsOnReplaceMode()) ToggleShiver(false);
    // Copies, because LetGo clears portraitOverlapped.
    const Ref<Portrait> held = dragged, other = portraitOverlapped;
    const bool changes = other && CanSubstituteInjured(*held, *other);
    if (!changes) PutBack();
    else if (held->IsReserve() || other->IsReserve()) {
        LetGo();
        ReplaceLineUpPlayerWithReservePlayer(held->IsReserve() ? *other : *held);
    } else {
        ChangePlaces(*held, *other);
        LetGo();
        // Either of the two may be the captain who has landed on the bench. This comes before
        // UpdateTeamData, which saves.
        if (!CheckCaptainPortrait(*held)) CheckCaptainPortrait(*other);
        UpdateTeamData();
        ManagerActionsTracker::Instance().TrackTeamSubstitution();
    }
    // Sent after a refused drop too, so whoever heard the beginning hears the end.
    Post(EvnDragPlayerEnd{.successfull = changes}, this);
}

// --- a reserve player comes in ---

void LineUpAndReserveManager::OnReplaceClick(Portrait& reserve) {
    reservePortraitToReplace = reserve;
    // Read before SetParent takes the card out of its row; CancelReplace and ToReserve need it.
    reservePortraitToReplacePreviousIndex = reserve.Owner().SiblingIndex();
    reserveArea->SetActive(false);
    replaceArea->SetActive(true);
    // TakesDrag accepts only children of cards, so this also makes him draggable.
    reserve.Owner().SetParent(cards.Get());
    reserve.Owner().ToLast();
    reserve.Owner().SetPosition(replacePivotPoint->Position());
    ToggleShiver(true);
}

void LineUpAndReserveManager::CancelReplace() {
    if (!IsOnReplaceMode()) return;
    Object& reserve = reservePortraitToReplace->Owner();
    reserve.SetParent(reservePanel.Get());
    // Both moves need the reference that EndReplace clears.
    reserve.SetSiblingIndex(reservePortraitToReplacePreviousIndex);
    EndReplace();
}

void LineUpAndReserveManager::EndReplace() {
    reservePortraitToReplace = nullptr;
    replaceArea->SetActive(false);
    reserveArea->SetActive(true);
    ToggleShiver(false);
}

// The one takes the other's place and everything that goes with it.
void LineUpAndReserveManager::ReplaceLineUpPlayerWithReservePlayer(Portrait& lineUpPortrait) {
    // Needs a waiting player. If the starter stood on point 4, the reserve card gets 4 and the
    // starter -1, so that UpdateTeamData finds one card for the point. The point is copied before
    // ToReserve wipes it, and the captain is checked after that, when the one who leaves counts as
    // off the field.
    Portrait& reserve = *reservePortraitToReplace;
    reserve.positionPointIndex = lineUpPortrait.positionPointIndex;
    reserve.portraitType = PortraitType::LINE_UP;
    reserve.OnReserveClick = nullptr;
    reserve.OnLineUpClick = {this, &LineUpAndReserveManager::OnLineUpPortraitClick};
    reserve.MoveTo(PointOf(reserve)->Position());
    reserve.Owner().ToLast();
    SoundChange();
    ToReserve(lineUpPortrait);
    CheckCaptainPortrait(lineUpPortrait);
    EndReplace();
    UpdateTeamData();
    // The one who left may not pass the filter, so the reserve is counted anew.
    ShowReserve();
}

void LineUpAndReserveManager::ToReserve(Portrait& portrait) {
    // He must be stilled here: ToggleShiver of the manager skips reserve cards, and he is one from
    // now on.
    portrait.ToggleShiver(false);
    portrait.positionPointIndex = -1;
    portrait.portraitType = PortraitType::RESERVE;
    portrait.OnLineUpClick = nullptr;
    portrait.OnReserveClick = {this, &LineUpAndReserveManager::OnReservePortraitClick};
    portrait.Owner().SetParent(reservePanel.Get());
    // He gets the row of the one who came in, so the others keep their order.
    portrait.Owner().SetSiblingIndex(reservePortraitToReplacePreviousIndex);
}

}   // namespace korvanta
