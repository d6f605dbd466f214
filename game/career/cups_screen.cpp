/*
 * Lets the player browse the visible cups and start what is on offer in each.
 * CupsScreen::InitCommon builds the list, picks a cup and fills two CupElements plus pooled
 * SettingEventItem rows; a row's play button leads back into PlayTournament or PlayMiniGame.
 * Choosing a tournament only records the choice and begins the crest generation; OnFrame opens the
 * fixture screen when that is finished. One clock, currentTime, serves both the pause before the
 * automatic slide and the slide itself, and IsTransitioning holds off cup changes and play clicks
 * meanwhile.
 */
#include "game/career/cups_screen.h"

#include <algorithm>

#include "engine/base/clock.h"
#include "engine/base/enums.h"
#include "engine/base/text.h"
#include "engine/render/material.h"
#include "engine/scene/resources.h"
#include "engine/scene/value_types.h"
#include "game/app/scene_loader.h"
#include "game/app/tutorials/tutorial_manager.h"
#include "game/career/cup_run.h"
#include "game/career/fixture_screen.h"
#include "game/career/map/map_view.h"
#include "game/career/map/nodes_map_manager.h"
#include "game/career/tournament_master_lists.h"
#include "game/core/audio_manager.h"
#include "game/core/math_utils.h"
#include "game/core/pool.h"
#include "game/core/string_util.h"
#include "game/data/catalog/game_constants.h"
#include "game/data/login/user_data_manager.h"
#include "game/data/save/profile_records.h"
#include "game/data/save/user_data_info.h"
#include "game/data/storage/local_storage.h"
#include "game/identity/crests/emblem_cache.h"
#include "game/identity/icon_factory.h"
#include "game/match/flow/start_match_info.h"
#include "game/modes/mini_games_master_list.h"
#include "game/progress/progress_manager.h"
#include "game/squad/lineup/team_screen.h"
#include "game/ui/norl_ui_manager.h"
#include "game/ui/popups/norl_ui_msg_box_manager.h"
#include "game/ui/texts/norl_ui_localization.h"

namespace korvanta {

// The enumerator's own name is the text key, so renaming one in DiffcultyNames also changes which
// text is looked up.
std::string DifficultyName(int difficulty) { return Text("CupsScreen", std::string(EnumName(static_cast<DiffcultyNames>(difficulty)))); }

// --- a place ---

void CupElement::Describe(Fields<CupElement>& f) {
    f("locationImage", &CupElement::locationImage).Required(), f("lockIcon", &CupElement::lockIcon).Required();
    f("matLocationBlackAndWhite", &CupElement::matLocationBlackAndWhite).Required();
}

void CupElement::SetTournamentInfo(const TournamentEntry& entry, const TournamentsProgressData& progress) {
    locationImage->SetSprite(Resources::Load<Sprite>("Map/Fixture/" + LocationTypeHelper::GetLocationTypeName(entry.LocationId)));
    // Both elements are reused for one cup after another, so an open cup has to put the material
    // back to null; otherwise the black-and-white one of an earlier locked cup would stay.
    locationImage->SetMaterial(progress.tournamentUnlocked ? nullptr : matLocationBlackAndWhite);
    lockIcon->SetActive(!progress.tournamentUnlocked);
}

// --- what can be played there ---

void SettingEventItem::Describe(Fields<SettingEventItem>& f) {
    using S = SettingEventItem;
    f("typeLayout", &S::typeLayout).Required(), f("iconActiveLayout", &S::iconActiveLayout).Required();
    f("playButton", &S::playButton).Required();
    f("difArrowLeft", &S::difArrowLeft).Required(), f("difArrowRight", &S::difArrowRight).Required();
    f("difficultyGroup", &S::difficultyGroup).Required(), f("difficultyBlocker", &S::difficultyBlocker).Required();
    f("titleText", &S::titleText).Required(), f("descriptionText", &S::descriptionText).Required();
    f("playButtonText", &S::playButtonText).Required(), f("minigameScoreText", &S::minigameScoreText).Required();
    f("difficultyText", &S::difficultyText).Required(), f("difficultyPips", &S::difficultyPips);
    f("cupImage", &S::cupImage).Required();
    f.Operation("OnPlayClick", &S::OnPlayClick);
    f.Operation("NextDifficulty", &S::NextDifficulty);
    f.Operation("PrevDifficulty", &S::PrevDifficulty);
}

// Rows come from a pool, so what an earlier use left behind is overwritten here. The group's
// visibility, tournamentIdx and highestDifficulty must be set before ShowDifficulty, which reads
// all three.
void SettingEventItem::InitWithTournamentEvent(const std::shared_ptr<TournamentEntry>& entry, bool isUnlocked, CupsScreen& screen) {
    const UserDataInfo& profile = Profile();
    cupsScreen = screen;
    // OnPlayClick tells a cup row from a mini-game row by this pointer alone.
    miniGameInfo = nullptr;
    typeLayout->LoadFromLayout("Cup");
    iconActiveLayout->LoadFromLayout(isUnlocked ? "Active" : "Locked");
    playButton->SetInteractable(isUnlocked);
    difficultyGroup->SetActive(isUnlocked);
    titleText->SetTags({Text("Cups", entry->Id)});
    descriptionText->Owner().SetActive(!isUnlocked);
    descriptionText->SetTags({Format(Text("CupsScreen", "UnlockDescription"), entry->UnlockLevel)});
    cupImage->SetSprite(IconFactory::Instance()->GetIcon(entry->CupIcon));
    highestDifficulty = ProgressManager::Instance().GetTournamentProgress(entry->Id)->highestDifficultyLevel;
    // This is the place in the profile, where hidden cups count too, and not the place in the
    // screen's list of visible cups.
    tournamentIdx = TournamentIndex(profile, entry->Id);
    // The cup in play opens at the difficulty of its run, others at the highest one reached. With
    // a run at 1 and 2 already reached, the row starts on 1 and its button offers to continue.
    difficultySelected =
        tournamentIdx == profile.currentTournamentPlayedIndex ? profile.currentTournamentPlayedDifficulty : highestDifficulty;
    ShowDifficulty();
}

void SettingEventItem::InitWithMiniGameEvent(const std::shared_ptr<MiniGamesEntry>& miniGame, CupsScreen& screen) {
    // Either the user's level or a node for this game on the map is enough to open it.
    const bool isOpen =
        Profile().userLevel >= miniGame->unlockLevel || NodesMapManager::Instance()->GetMapModel().GetMinigameNode(*miniGame);
    const std::string type(EnumName(miniGame->miniGameType));
    cupsScreen = screen;
    miniGameInfo = miniGame;
    typeLayout->LoadFromLayout("MiniGame");
    iconActiveLayout->LoadFromLayout(isOpen ? "Active" : "Locked");
    playButton->SetInteractable(isOpen);
    titleText->SetTags({Text("MiniGames", type)});
    descriptionText->Owner().SetActive(true);
    // The description is shown in both states: an open game explains itself, a locked one names
    // the level it needs.
    descriptionText->SetTags(
        {isOpen ? Text("MiniGames", type + "Desc") : Format(Text("MiniGames", "UnlockDescription"), miniGame->unlockLevel)});
    cupImage->SetSprite(
        IconFactory::Instance()->GetIcon(miniGame->miniGameType == MiniGameType::KickBalls ? "KickBallsIcon" : "KickToTargetIcon"));
    minigameScoreText->Owner().SetActive(isOpen);
    minigameScoreText->SetTags({Format(Text("MiniGames", "Highscore"), miniGame->GetHighScore(Profile()))});
    playButtonText->SetTags({Text("CommonOptions", "Play")});
}

// Cup and difficulty must both match: the same cup at another difficulty counts as a different
// run, and starting it asks for confirmation first.
bool SettingEventItem::IsBeingPlayed() const {
    return tournamentIdx == Profile().currentTournamentPlayedIndex && difficultySelected == Profile().currentTournamentPlayedDifficulty;
}

void SettingEventItem::SetDifficulty(int difficulty) {
    // The range is 0 to 3, so a step up from 3 gives 4 and is brought back to 3.
    difficultySelected = std::clamp(difficulty, 0, static_cast<int>(DiffcultyNames::EXPERT));
    ShowDifficulty();
}

// Brings the row in line with difficultySelected. Difficulties above the highest one reached can
// be looked at but not played: with 1 reached and 2 selected, the blocker appears and the play
// button is disabled.
void SettingEventItem::ShowDifficulty() {
    playButtonText->SetTags({Text("CommonOptions", IsBeingPlayed() ? "ContinueLabel" : "Play")});
    difArrowLeft->SetActive(difficultySelected > 0);
    difArrowRight->SetActive(difficultySelected < static_cast<int>(DiffcultyNames::EXPERT));
    difficultyText->SetTags({DifficultyName(difficultySelected)});
    // Pips light up to and including the selected difficulty: 2 lights the pips 0, 1 and 2.
    for (std::size_t i = 0; i < difficultyPips.size(); ++i) difficultyPips[i]->SetActive(static_cast<int>(i) <= difficultySelected);
    const bool isReached = difficultySelected <= highestDifficulty;
    difficultyBlocker->SetActive(!isReached);
    // The group is hidden for a locked cup. Its row starts on highestDifficulty, which counts as
    // reached, so going on would enable the play button again and replace the text that names the
    // unlock level.
    if (!difficultyGroup->IsActiveSelf()) return;
    playButton->SetInteractable(isReached);
    descriptionText->Owner().SetActive(HasWonCup(Profile(), *Profile().tournamentsProgress.at(tournamentIdx), difficultySelected));
    descriptionText->SetTags({Text("CupsScreen", "WonTitle")});
}

// The order of the checks matters: a mini-game has no run to lose, and a tutorial skips both
// popups. For the rest, a click that would replace another run has to be confirmed first.
void SettingEventItem::OnPlayClick() {
    if (cupsScreen->IsTransitioning()) return;
    if (miniGameInfo) return cupsScreen->PlayMiniGame(miniGameInfo);
    if (TutorialManager::IsAnyActive()) return cupsScreen->PlayTournament(difficultySelected);
    if (!GameConstants::SubstitutionsOnCup) return;
    if (!IsPlayingATournament(Profile()) || IsBeingPlayed()) return EnterNewTournament();
    // Nothing of the current run is touched before the answer; any result but Yes leaves it as it
    // was.
    NorlUIMsgBoxManager::Instance()->ShowPopup({.name = "ConfirmLossPopup",
                                                .title = Text("CupsScreen", "ConfirmTitle"),
                                                .text = Text("CupsScreen", "LoseProgress"),
                                                .onClose = {this, [this](NorlUIMsgBox*, MsgBoxResult result) {
                                                                if (result == MsgBoxResult::Yes) EnterNewTournament();
                                                            }}});
}

// Also serves to continue the run in play. Difficulty 0 and a continued run start at once, others
// show the rules first. Someone with a run in one cup who picks another at difficulty 2 therefore
// answers two popups in turn.
void SettingEventItem::EnterNewTournament() {
    const auto play = [this] {
        Profile().showCupFixture = true;
        cupsScreen->PlayTournament(difficultySelected);
    };
    if (difficultySelected == 0 || IsBeingPlayed()) return play();
    // The callback holds its own copy of play, because the local one is gone by the time the popup
    // closes.
    NorlUIMsgBoxManager::Instance()->ShowPopup(
        {.name = CupRulesPopup::POPUP_NAME, .onClose = {this, [play](NorlUIMsgBox*, MsgBoxResult result) {
                                                            if (result == MsgBoxResult::Yes) play();
                                                        }}});
}

// --- the carousel ---

void CupsScreen::Describe(Fields<CupsScreen>& f) {
    using C = CupsScreen;
    f("cupElementA", &C::cupElementA).Required(), f("cupElementB", &C::cupElementB).Required();
    f("cupArrowLeft", &C::cupArrowLeft).Required(), f("cupArrowRight", &C::cupArrowRight).Required();
    f("cupTitleText", &C::cupTitleText).Required(), f("eventItemsParent", &C::eventItemsParent).Required();
    // Slide divides by this duration, so the range starts above zero.
    f("transitionDuration", &C::transitionDuration).Range(0.01f, 10);
    f.Operation("NextCup", &C::NextCup);
    f.Operation("PreviousCup", &C::PreviousCup);
    f.Operation("OnCloseClick", &C::OnCloseClick);
}

// The steps build on each other: the unlocks come before ChooseCup, which looks for the newest
// cup, and UpdateSetting needs the index that ChooseCup sets. TellOutcome comes last because it
// clears the flags that ChooseCup reads.
void CupsScreen::InitCommon() {
    ScreenAfterLoading::InitCommon();
    auto& progress = ProgressManager::Instance();
    tournamentsList.clear();
    std::ranges::copy_if(TournamentMasterList::Instance().Entries(), std::back_inserter(tournamentsList),
                         [](const auto& cup) { return cup->Visible; });
    // Everything below indexes the list or takes its front, so an empty one ends here.
    if (tournamentsList.empty()) return;
    OpenCupsWonOnMap(Profile());
    // The first visible cup is open to everyone, so there is at least one to play.
    if (!progress.GetTournamentProgress(tournamentsList.front()->Id)->tournamentUnlocked)
        progress.UnlockTournament(tournamentsList.front()->Id);
    if (Profile().lastTournamentUnlocked.empty()) SetLastTournamentUnlocked(Profile());
    ChooseCup();
    // doTransition is left alone here, since ChooseCup has just decided it.
    transitioning = waitingEmblemGeneration = false;
    currentTime = 0;
    // Passing the current index as the one before means that nothing leaves, so the second element
    // stays hidden.
    UpdateSetting(currentTournamentIndex);
    TellOutcome();
}

// Whoever comes back finds the cup that he has left; from the map he comes to the one in play, else to the newest.
void CupsScreen::ChooseCup() {
    const auto& progress = ProgressManager::Instance();
    const std::string last = Profile().lastTournamentUnlocked;
    // An id that is not among the visible cups gives place 0, the first cup.
    const auto placeOf = [&](std::string_view id) {
        const auto found = std::ranges::find_if(tournamentsList, [&](const auto& cup) { return SameId(cup->Id, id); });
        return found == tournamentsList.end() ? 0 : static_cast<int>(found - tournamentsList.begin());
    };
    const int newest = placeOf(last);
    currentTournamentIndex = leftAt >= 0 ? leftAt : newest;
    if (leftAt < 0 && IsPlayingATournament(Profile()))
        currentTournamentIndex = placeOf(Profile().tournamentsProgress.at(Profile().currentTournamentPlayedIndex)->tournamentId);
    // leftAt is static and outlives the screen, while the list is built anew each time and may
    // have become shorter.
    currentTournamentIndex = std::min(currentTournamentIndex, static_cast<int>(tournamentsList.size()) - 1);
    // A new one slides in, once, but not while there is something to say of another.
    const std::string key = ProgressManager::TOURNAMENT_TRANSITION_KEY_PREFIX + last;
    doTransition = false;
    // Leaving here does not mark the cup as shown, so its slide is still due at a later opening.
    if (progress.eliminatedFromCup || progress.difficultyOpened || LocalStorage::Instance().GetInt(key, 0) != 0) return;
    LocalStorage::Instance().SetInt(key, 1);
    // With the newest cup at place 3, the screen starts on 2 and OnFrame moves on to 3 after the
    // pause. A newest cup at place 0 has no neighbour to slide from and is simply shown. Either
    // way this overrides the cup chosen above.
    doTransition = newest > 0;
    currentTournamentIndex = std::max(newest - 1, 0);
}

// Of the match before, once
void CupsScreen::TellOutcome() {
    auto& progress = ProgressManager::Instance();
    const auto tell = [](std::string title, std::string text) {
        NorlUIMsgBoxManager::Instance()->ShowPopup({.name = "MessagePopup", .title = std::move(title), .text = std::move(text)});
    };
    // The exchange reads and clears in one step, so reopening the screen does not repeat the
    // message.
    if (std::exchange(progress.eliminatedFromCup, false))
        tell(Text("CupsScreen", "EliminatedTitle"), Text("CupsScreen", "EliminatedMessage"));
    // Zero means that nothing was opened. A value of 2 names HARD, while 4 lies beyond EXPERT and
    // gives the text for having won them all.
    if (const int opened = std::exchange(progress.difficultyOpened, 0))
        tell(Text("CupsScreen", "WonTitle"), opened > static_cast<int>(DiffcultyNames::EXPERT)
                                                 ? Text("CupsScreen", "WonAll")
                                                 : Format(Text("CupsScreen", "DifficultyOpened"), DifficultyName(opened)));
}

void CupsScreen::OnCloseClick() {
    PlaySound(SndId::UiClose);
    // Forgetting the place lets the next opening choose the cup in play or the newest one again.
    leftAt = -1;
    if (MapViewManager::IsAvailable()) MapViewManager::GoBack();
    else SceneLoader::Instance().LoadNodesMap();
}

bool CupsScreen::OnBackKey() {
    // Takes the same way out as the close button, so the remembered place is dropped here too.
    OnCloseClick();
    return true;
}

void CupsScreen::OnDisable() {
    ScreenAfterLoading::OnDisable();
    ReturnToPool(eventItemsList);
}

// Three states are handled in order: waiting for crests, a slide under way, and the pause before
// the automatic slide.
void CupsScreen::OnFrame() {
    ScreenAfterLoading::OnFrame();
    if (waitingEmblemGeneration) {
        if (!EmblemCache::Instance()->EmblemsWereGenerated()) return;
        // Cleared before the transition is requested, so that later frames do not request it
        // again.
        waitingEmblemGeneration = false;
        return NorlUIManager::Instance()->ExecuteTransition({.name = "fixturescreen", .parameters = std::make_shared<KnockoutParameter>()});
    }
    if (!IsTransitioning()) return;
    currentTime += Clock::UnscaledDelta();
    if (transitioning) return Slide();
    if (currentTime < TIME_TO_TRANSITION) return;
    // Must be cleared first: ShowCup refuses to move while IsTransitioning is true, and
    // doTransition is part of that.
    doTransition = false;
    NextCup();
}

// Moves to a neighbouring cup unless a transition is under way. Going past either end is clamped
// back to the current index and does nothing.
void CupsScreen::ShowCup(int index) {
    index = std::clamp(index, 0, static_cast<int>(tournamentsList.size()) - 1);
    if (IsTransitioning() || index == currentTournamentIndex) return;
    const int from = std::exchange(currentTournamentIndex, index);
    slideDirection = index > from ? 1 : -1;
    UpdateSetting(from);
    transitioning = true;
    currentTime = 0;
    // Places both elements at once; otherwise the new cup could be seen for a frame where the last
    // slide ended.
    Slide();
}

// Moves both elements together, exactly one width apart. With a width of 800, direction 1 and 300
// covered, the new cup stands at 500 and the old one at -300; direction -1 mirrors this.
void CupsScreen::Slide() {
    const float share = std::min(currentTime / transitionDuration, 1.0f);
    const float way = MathUtils::ExpEaseOut(share, 1, 0, 1) * static_cast<float>(slideDirection) * cupElementA->GetWidth();
    cupElementA->Owner().Get<Rect>()->SetAnchoredPosition({static_cast<float>(slideDirection) * cupElementA->GetWidth() - way, 0});
    cupElementB->Owner().Get<Rect>()->SetAnchoredPosition({-way, 0});
    if (share < 1) return;
    transitioning = false;
    cupElementA->Owner().Get<Rect>()->SetAnchoredPosition({0, 0});
    cupElementB->ToggleElement(false);
}

// Fills element A with the current cup and element B with the one at from, so
// currentTournamentIndex has to be changed before the call. It also remembers the place in leftAt
// for the next time the screen opens.
void CupsScreen::UpdateSetting(int from) {
    auto& progress = ProgressManager::Instance();
    leftAt = currentTournamentIndex;
    const TournamentEntry& cup = *tournamentsList[currentTournamentIndex];
    const TournamentEntry& before = *tournamentsList[from];
    cupElementA->SetTournamentInfo(cup, *progress.GetTournamentProgress(cup.Id));
    cupElementB->SetTournamentInfo(before, *progress.GetTournamentProgress(before.Id));
    cupElementA->ToggleElement(true);
    cupElementB->ToggleElement(from != currentTournamentIndex);
    cupTitleText->SetTags({Text("CupLocations", LocationTypeHelper::GetLocationTypeName(cup.LocationId))});
    cupArrowLeft->SetActive(currentTournamentIndex > 0);
    cupArrowRight->SetActive(currentTournamentIndex + 1 < std::ssize(tournamentsList));
    LoadEventItems();
}

// Gives the old rows back before taking new ones, so that they can be used again. If the pool
// yields nothing, that row is left out.
void CupsScreen::LoadEventItems() {
    ReturnToPool(eventItemsList);
    const auto add = [this](const char* pool) -> SettingEventItem* {
        PooledObject* taken = TakeFromPool(pool, *eventItemsParent);
        if (taken) eventItemsList.emplace_back(taken);
        return taken ? taken->Owner().Get<SettingEventItem>() : nullptr;
    };
    const auto& cup = tournamentsList[currentTournamentIndex];
    const bool isOpen = ProgressManager::Instance().GetTournamentProgress(cup->Id)->tournamentUnlocked;
    if (auto* item = add("SettingEventItem")) item->InitWithTournamentEvent(cup, isOpen, *this);
    // The lookup goes by the cup's LocationId, not by its Id.
    for (const auto& game : MiniGamesMasterList::Instance().GetMiniGamesByCupId(cup->LocationId)) {
        // PlayMiniGame turns whatever is not KickBalls into KickToTargets, so other kinds must not
        // get a row.
        if (!game->visible || (game->miniGameType != MiniGameType::KickToTargets && game->miniGameType != MiniGameType::KickBalls))
            continue;
        if (auto* item = add("SettingMiniGameItem")) item->InitWithMiniGameEvent(game, *this);
    }
}

// Records the choice, then waits: the flag set at the end blocks further clicks through
// IsTransitioning until OnFrame leaves for the fixture screen.
void CupsScreen::PlayTournament(int difficulty) {
    NodesMapManager::Instance()->LeaveMap();
    StartMatchInfo::tournamentSelected = tournamentsList[currentTournamentIndex];
    StartMatchInfo::miniGameSelected = nullptr;
    // The index is translated because the profile counts hidden cups. If a hidden one has place 1
    // there, the second visible cup is 1 on this screen but 2 in the profile.
    SetCurrentTournament(Profile(), TournamentIndex(Profile(), StartMatchInfo::tournamentSelected->Id), difficulty);
    EmblemCache::Instance()->GenerateTournamentEmblems();
    waitingEmblemGeneration = true;   // until the rivals' crests are there
}

void CupsScreen::PlayMiniGame(const std::shared_ptr<MiniGamesEntry>& miniGame) {
    auto& map = *NodesMapManager::Instance();
    if (const auto node = map.GetMapModel().GetMinigameNode(*miniGame)) return map.PlayMinigame(node);   // and its star is won there
    map.LeaveMap();
    // Of the two selections one is set and the other cleared, here as in PlayTournament, so a
    // choice made earlier does not linger.
    StartMatchInfo::tournamentSelected = nullptr;
    StartMatchInfo::miniGameSelected = miniGame;
    StartMatchInfo::tournamentMatchIndex = currentTournamentIndex;
    StartMatchInfo::isMultiplayerMatch = false;
    StartMatchInfo::gameModeType =
        miniGame->miniGameType == MiniGameType::KickBalls ? MatchModeType::KickBalls : MatchModeType::KickToTargets;
    NorlUIManager::Instance()->ExecuteTransition({.name = "minigamescreen"});
}

// --- the rules ---

void CupRulesPopup::Describe(Fields<CupRulesPopup>& f) {
    f.Base<NorlUIMsgBox>();
    f.Operation("EditTeam", &CupRulesPopup::EditTeam);
}

void CupRulesPopup::EditTeam() {
    NorlUIManager::Instance()->ExecuteTransition({.name = "teamscreen", .parameters = std::make_shared<TeamScreenParams>(true)});
    // Closing with No keeps the popup's callback from starting the cup while the team is being
    // edited.
    Close(MsgBoxResult::No);
}

}   // namespace korvanta
