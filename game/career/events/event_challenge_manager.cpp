#include "game/career/events/event_challenge_manager.h"

#include <algorithm>
#include <cmath>

#include "game/app/scene_loader.h"
#include "game/app/tutorials/tutorial_manager.h"
#include "game/career/events/events_master_list.h"
#include "game/data/login/user_data_manager.h"
#include "game/data/net/date_time_manager.h"
#include "game/data/save/user_data_info.h"
#include "game/data/save/user_data_team_kit.h"
#include "game/data/save/user_data_team_players.h"
#include "game/match/flow/start_match_info.h"
#include "game/match/players/player_logic.h"
#include "game/match/players/teams/team.h"
#include "game/modes/mini_games_master_list.h"
#include "game/progress/missions/match_missions_manager.h"
#include "game/squad/cards/player_data_props.h"
#include "game/squad/cards/player_level_progress.h"
#include "game/squad/cards/team_data.h"
#include "game/squad/lineup/needs_substitution_screen.h"
#include "game/ui/flow/camera_fader.h"
#include "game/ui/popups/dialog_manager.h"
#include "game/ui/popups/norl_ui_msg_box_manager.h"
#include "game/ui/texts/norl_ui_localization.h"

namespace korvanta {

static bool Holds(const SavedList<std::string>& ids, std::string_view id) { return std::ranges::count(ids, id) > 0; }

// --- what runs ---

void EventChallengeManager::LoadEvents() {
    events.clear(), soonEvents.clear();
    for (const auto& row : EventsMasterList::Instance().Entries()) {
        if (!row->visible) continue;
        if (auto event = EventChallenge::Make(row)) events.push_back(std::move(event));
    }
    SortByTime();
    if (Profile().currentOpenedEvent.empty()) {
        currentOpenedEvent = nullptr;
        return;
    }
    LoadOpenedEvent(Profile().currentOpenedEvent);
    HasToCloseEvent();
}

void EventChallengeManager::SortByTime() {
    auto all = std::exchange(events, {});
    std::ranges::move(std::exchange(soonEvents, {}), std::back_inserter(all));
    // What has just begun has its place among the others: a season stands first.
    const auto& rows = EventsMasterList::Instance().Entries();
    std::ranges::sort(all, {}, [&rows](const auto& event) { return std::ranges::find(rows, event->entry) - rows.begin(); });
    for (auto& event : all) {
        const EventsEntry& row = *event->entry;
        if (!IsEventOver(row)) (GameNow() > row.startDateTime ? events : soonEvents).push_back(std::move(event));
    }
    mainEvent = GetMainEvent(events);
}

EventChallengeManager::EventPtr EventChallengeManager::GetEvent(std::string_view eventId) const {
    const auto found = std::ranges::find_if(events, [eventId](const auto& event) { return event->entry->Id == eventId; });
    return found == events.end() ? nullptr : *found;
}

EventChallengeManager::EventPtr EventChallengeManager::GetMainEvent(const std::vector<EventPtr>& events) {
    if (events.size() == 1) return events.front();
    const auto found = std::ranges::find_if(events, [](const auto& event) { return event->definition.isMainTier; });
    return found == events.end() ? nullptr : *found;
}

bool EventChallengeManager::IsEventStarted(const EventsEntry& entry) { return GameNow() >= entry.startDateTime; }

bool EventChallengeManager::IsEventOver(const EventsEntry& entry) {
    return GameNow() >= entry.startDateTime.AddSeconds(entry.durationInSecs);
}

bool EventChallengeManager::HasEventToAnnounce() {
    const auto* dialogs = DialogManager::IfAny();
    if (TutorialManager::IsAnyActive() || (dialogs && dialogs->HasActiveDialog()) || UserDataManager::Instance().isANewUser ||
        !Profile().uiTutorialDone || SceneLoader::Instance().IsLoadingNodesmap())
        return false;
    // By the calendar: who plays each evening never stays away for a whole day.
    const bool isNewDay = GameNow().Date() != DateTime(Profile().eventAnnouncementLastDayShown).Date();
    Profile().eventAnnouncementLastDayShown = GameNow().Ticks();
    if (!mainEvent) return false;
    const std::string& id = mainEvent->entry->Id;
    if (currentOpenedEvent ? currentOpenedEvent->entry->Id == id : !isNewDay) return false;
    return !EventWasAlreadyPlayed(id) && !EventWasAlreadyWon(id);
}

bool EventChallengeManager::EventWasAlreadyPlayed(std::string_view eventId) { return Holds(Profile().playedEvents, eventId); }
bool EventChallengeManager::EventWasAlreadyWon(std::string_view eventId) { return Holds(Profile().wonEvents, eventId); }

static bool IsShootOut(KrvEventType type) {
    return type == KrvEventType::EvnShooterPenaltyChallenge || type == KrvEventType::EvnShooterPenaltyMilestonesChallenge;
}

// Who has entered another one may have left it without a kick; who has won one knows.
bool EventChallengeManager::IsFirstShootOut() const {
    const auto isAnother = [this](const std::string& id) {
        const auto row = EventsMasterList::Instance().GetEntryById(id);
        return row && IsShootOut(row->eventType) && row != currentOpenedEvent->entry;
    };
    return !isOpenedAgain && Profile().currentOpenedEventPlays == 1 && std::ranges::none_of(Profile().wonEvents, isAnother);
}

// Each stands there once, however often it is won. When there are many, those that the table no longer has go.
static void Remember(SavedList<std::string>& ids, const std::string& id) {
    constexpr std::size_t kMany = 100;
    std::erase(ids, id);
    ids.push_back(id);
    if (ids.size() <= kMany) return;
    std::erase_if(ids, [](const std::string& one) { return !EventsMasterList::Instance().GetEntryById(one); });
}

// --- the opened one ---

void EventChallengeManager::LoadOpenedEvent(std::string_view eventId) {
    const auto row = EventsMasterList::Instance().GetEntryById(eventId);
    // What was won in it can still be claimed when it is over.
    const bool isOpen = row && (row->visible || Profile().currentOpenedEventRewardClaimPending);
    currentOpenedEvent = isOpen ? EventChallenge::Make(row) : nullptr;
    if (currentOpenedEvent && currentOpenedEvent->HasMilestones()) FollowSeason();
}

// A new catalog may have cut or lengthened it meanwhile, or ask for fewer points.
void EventChallengeManager::FollowSeason() {
    UserDataInfo& profile = Profile();
    auto& claimed = profile.currentOpentEventClaimedRewards;
    profile.currentOpenedEventStepCount = currentOpenedEvent->GetNumMilestones();
    profile.currentOpenedEventStep = std::min(profile.currentOpenedEventStep, profile.currentOpenedEventStepCount);
    claimed.resize(static_cast<std::size_t>(profile.currentOpenedEventStepCount));
    const bool isAtItsEnd = profile.currentOpenedEventStep == profile.currentOpenedEventStepCount;
    if (ReachMilestones() || (isAtItsEnd && !EventWasAlreadyWon(currentOpenedEvent->entry->Id))) SetOpenedEventWon();
    if (std::ranges::count(claimed, 2) < std::ssize(claimed)) return;
    EventRewardClaimed();   // as with the last prize
    CloseEvent();
}

void EventChallengeManager::HasToCloseEvent() {
    const bool isKnown = !EventsMasterList::Instance().Entries().empty();   // else the table is damaged, and what was won in it waits
    if (isKnown && !Profile().currentOpenedEvent.empty() && !currentOpenedEvent) CloseEvent();
}

static void ClearProgress(UserDataInfo& profile) {
    profile.currentOpenedEventStep = profile.currentOpenedEventPoints = profile.currentOpenedEventPointsLastShown = 0;
    profile.currentOpenedEventEnergies = 0;
    profile.currentOpenedEventEnergyRecoverTime = 0;
    profile.currentOpentEventClaimedRewards = std::vector<std::int32_t>();
}

void EventChallengeManager::OpenEvent(const std::shared_ptr<EventsEntry>& entry) {
    UserDataInfo& profile = Profile();
    ClearProgress(profile);
    profile.currentOpenedEvent = entry->Id;
    profile.currentOpenedEventPlays = profile.currentOpenedEventWonCount = profile.currentOpenedEventLostCount = 0;
    profile.currentOpenedEventRewardClaimPending = false;
    LoadOpenedEvent(entry->Id);
    if (currentOpenedEvent && currentOpenedEvent->HasMilestones())
        profile.currentOpenedEventEnergies = currentOpenedEvent->definition.energies;
    isOpenedAgain = EventWasAlreadyPlayed(entry->Id);
    Remember(profile.playedEvents, entry->Id);
}

void EventChallengeManager::CloseEvent() {
    Profile().currentOpenedEvent = SavedText::Absent();
    ClearProgress(Profile());
    currentOpenedEvent = nullptr;
}

void EventChallengeManager::ResetEvent() {
    if (currentOpenedEvent) currentOpenedEvent->result.Reset();
}

// --- energies ---

void EventChallengeManager::OnFrame() {
    if (!UserDataManager::Instance().UserDataInfo()) return;   // a developer has just deleted the club
    if (currentOpenedEvent && currentOpenedEvent->HasEnergies() && Profile().currentOpenedEventIsRecoveringEnergy) RecoverEnergies();
}

void EventChallengeManager::RecoverEnergies() {
    UserDataInfo& profile = Profile();
    // After a flight westwards it began in the future.
    auto& began = profile.currentOpenedEventEnergyRecoverTime;
    began = std::min<std::int64_t>(began, GameNow().Ticks());
    std::int64_t elapsed = (GameNow().Ticks() - began) / TimeSpan::kPerSecond;
    const auto& definition = currentOpenedEvent->definition;
    if (elapsed < definition.energyRecoverTime) return;
    for (; profile.currentOpenedEventEnergies < definition.energies && elapsed >= definition.energyRecoverTime;
         elapsed -= definition.energyRecoverTime)
        ++profile.currentOpenedEventEnergies;
    profile.currentOpenedEventIsRecoveringEnergy = false;
    profile.currentOpenedEventEnergyRecoverTime = 0;
    if (currentOpenedEvent->CanRecoverEnergy()) currentOpenedEvent->StartRecoverEnergy();
}

// --- playing ---

bool EventChallengeManager::IsTeamFit(const EventChallenge& event, int milestoneId, Callback<> onFit) {
    if (!event.IsClubsMatch(milestoneId)) return true;
    const auto team = Squad().GetTeamData();
    if (benchStepsIn) team->ReplaceDisabledPlayers();
    StartMatchInfo::RefreshUserTeam(team);
    return NeedsSubstitutionScreen::IsTeamFit({this, [this, onFit = std::move(onFit)] {
                                                   benchStepsIn = true;
                                                   onFit();
                                               }});
}

void EventChallengeManager::PlayEvent() {
    if (!currentOpenedEvent || isPlaying) return;   // a second tap, while the picture fades
    EventChallenge& event = *currentOpenedEvent;
    if (event.HasEnergies() && !event.HasAvailableEnergy()) {
        NorlUIMsgBoxManager::Instance()->ShowPopup(
            {.name = "MessagePopup", .title = Text("EventsScreen", "NoTicketTitle"), .text = Text("EventsScreen", "NoTicketDesc")});
        return;
    }
    if (!IsTeamFit(event, Profile().currentOpenedEventStep, {this, &EventChallengeManager::PlayEvent})) return;
    benchStepsIn = false;
    if (event.HasEnergies()) {
        event.ConsumeEnergy();
        if (event.CanRecoverEnergy()) event.StartRecoverEnergy();
        UserDataManager::Instance().Save();
    }
    isPlaying = true;
    CameraFader::Instance()->FadeOut(0.5f, {this, &EventChallengeManager::PlayChallenge});
}

void EventChallengeManager::PlayChallenge() {
    if (!currentOpenedEvent || !isPlaying) {   // it has ended while the picture faded
        isPlaying = false;
        return CameraFader::Instance()->FadeIn(0.5f);
    }
    MatchMissionsManager::Instance().currentMatchMissions.clear();   // those of the last cup match do not count here
    currentOpenEventLocation = currentOpenedEvent->HasMilestones()
                                   ? currentOpenedEvent->Milestone(Profile().currentOpenedEventStep).locationId
                                   : LocationType::Backyard;
    switch (currentOpenedEvent->entry->eventType) {
        case KrvEventType::EvnShooterPenaltyChallenge:
        case KrvEventType::EvnShooterPenaltyMilestonesChallenge:
            return SceneLoader::Instance().LoadMatchScene(MatchModeType::ShooterPenaltyChallenge);
        case KrvEventType::EvnClassicMatch7vs7:
        case KrvEventType::EvnMatchMilestonesChallenge: return SceneLoader::Instance().LoadMatchScene(MatchModeType::Classic7vs7);
        case KrvEventType::EvnShootOnTargetMilestonesChallenge: return PlayTargets();
        default: return;
    }
}

void EventChallengeManager::PlayTargets() {
    const int step = Profile().currentOpenedEventStep;
    const auto& definition = currentOpenedEvent->definition;
    const auto game = std::make_shared<MiniGamesEntry>();
    game->miniGameType = MiniGameType::KickToTargets;
    game->locId = currentOpenEventLocation;
    game->difficulty = definition.difficulty;
    game->totalTimeInSecs = definition.oportunitiesPerEnergy;
    game->minScorePerHit = definition.minScore, game->maxScorePerHit = definition.maxScore;
    StartMatchInfo::tournamentSelected = nullptr;
    StartMatchInfo::miniGameSelected = game;
    StartMatchInfo::tournamentMatchIndex = -1;
    StartMatchInfo::isMultiplayerMatch = false;
    StartMatchInfo::gameModeType = MatchModeType::KickToTargets;
    StartMatchInfo::SetMiniGameTeams(currentOpenedEvent->GetMilestonePlayer(step));
    SceneLoader::Instance().StartMatch();
}

// --- results ---

void EventChallengeManager::SetOpenedEventWon() {
    isPlaying = false;
    if (!currentOpenedEvent) return;
    UserDataInfo& profile = Profile();
    currentOpenedEvent->result.currentEventResult = EventResult::Won;
    profile.currentOpenedEventRewardClaimPending = true;
    if (currentOpenedEvent->HasMilestones() && profile.currentOpenedEventStep < profile.currentOpenedEventStepCount) return;
    ++profile.currentOpenedEventWonCount;
    Remember(profile.wonEvents, currentOpenedEvent->entry->Id);
}

void EventChallengeManager::SetOpenedEventLost() {
    SetOpenedEventStartPlayResult();
    ++Profile().currentOpenedEventLostCount;
    isPlaying = false;
}

void EventChallengeManager::SetOpenedEventNotPlayed() {
    if (currentOpenedEvent) currentOpenedEvent->result.currentEventResult = EventResult::NotPlayed;
    isPlaying = false;
}

void EventChallengeManager::SetOpenedEventStartPlayResult() {
    if (currentOpenedEvent) currentOpenedEvent->result.currentEventResult = EventResult::Lost;
}

void EventChallengeManager::EventRewardClaimed() { Profile().currentOpenedEventRewardClaimPending = false; }

void EventChallengeManager::CheckMilestonesCompletion() {
    if (!currentOpenedEvent) return;
    if (ReachMilestones()) SetOpenedEventWon();
    else SetOpenedEventNotPlayed();
}

bool EventChallengeManager::ReachMilestones() {
    auto& claimed = Profile().currentOpentEventClaimedRewards;
    bool reached = false;
    for (int i = 0; i < std::min(currentOpenedEvent->GetNumMilestones(), static_cast<int>(claimed.size())); ++i) {
        auto& state = claimed[i];
        if (state != 0 || Profile().currentOpenedEventPoints < currentOpenedEvent->GetMilestoneAccumPoints(i)) continue;
        state = 1;
        Profile().currentOpenedEventStep = i + 1;
        reached = true;
    }
    return reached;
}

// --- rivals ---

float EventChallengeManager::ShareOfPoints() const {
    return static_cast<float>(Profile().currentOpenedEventPoints) * 100 / static_cast<float>(currentOpenedEvent->definition.complete) / 100;
}

static int Scaled(int start, int end, float share) {
    return std::clamp(static_cast<int>(static_cast<float>(end - start) * share), start, std::max(start, end));
}

int EventChallengeManager::OverrideTeamOpponentLevel() const {
    const auto& definition = currentOpenedEvent->definition;
    return Scaled(definition.startDifficultyLevel, definition.endDifficultyLevel, ShareOfPoints());
}

void EventChallengeManager::OverrideTeamOpponentPayerLevel(const Team& team) const {
    if (!currentOpenedEvent || currentOpenedEvent->entry->eventType != KrvEventType::EvnShooterPenaltyMilestonesChallenge) return;
    const auto& definition = currentOpenedEvent->definition;
    const int level = Scaled(definition.goalkeeperLevelStart, definition.goalkeeperLevelEnd, ShareOfPoints());
    // Not by the card's own upgrade: that would count for the player's missions.
    team.ForAll([level](const PlayerLogic& player) {
        PlayerDataProps& card = *player.GetPlayerData();
        card.absLevel = level;
        card.absXP = PlayerLevelProgressMasterList::Instance().GetRequiredAbsXPForLevel(card.GetQuality(), level);
    });
}

}   // namespace korvanta
