#include "game/data/login/user_data_manager.h"

#include <algorithm>
#include <array>

#include "engine/base/clock.h"
#include "engine/base/guard.h"
#include "engine/render/texture.h"
#include "game/app/game_app_manager.h"
#include "game/career/events/event_challenge_manager.h"
#include "game/career/map/nodes_map_manager.h"
#include "game/core/events/club_events.h"
#include "game/core/game_event_dispatcher.h"
#include "game/core/string_util.h"
#include "game/data/catalog/game_constants.h"
#include "game/data/catalog/user_level_progress.h"
#include "game/data/login/profile_history.h"
#include "game/data/login/progress_choice.h"
#include "game/data/login/social_platform_manager.h"
#include "game/data/login/user_data_manager_behaviour_tree.h"
#include "game/data/net/black_norl.h"
#include "game/data/save/stored_profile.h"
#include "game/data/save/user_data_container.h"
#include "game/data/save/user_data_emblem.h"
#include "game/data/save/user_data_info.h"
#include "game/data/save/user_data_team_kit.h"
#include "game/data/save/user_data_team_players.h"
#include "game/data/storage/local_storage.h"
#include "game/progress/missions/challenges_manager.h"
#include "game/progress/missions/daily_missions_manager.h"
#include "game/progress/progress_manager.h"
#include "game/progress/user_level.h"
#include "game/squad/cards/player_data_props.h"
#include "game/store/energy_drinks.h"
#include "game/ui/popups/norl_ui_msg_box_manager.h"
#include "game/ui/popups/toast.h"
#include "game/ui/texts/norl_ui_localization.h"

namespace korvanta {

// --- login ---

void UserDataManager::InitUserData(Callback<Result> cb) {
    lastSaveOnServerTimeStamp = Clock::LocalNow();
    finishCb.push_back(std::move(cb));
    auto* tree = UserDataManagerBehaviourTree::Instance();
    if (!tree) return SetResult(Result::ErrCannotConnectToServer);
    if (loggingIn && tree->IsRunning()) return;   // its result serves this caller too
    loggingIn = true;
    if (upload == Upload::Conflict) {
        // The login settles what the conflict was about.
        upload = Upload::None;
        ProgressChoice::Close();
    }
    Guard("Mending the stored profile", [] { StoredProfile::Mend(); });
    tree->StartBehaviour();
}

void UserDataManager::SetResult(Result res) {
    loggingIn = false;
    if (res == Result::UserLoaded) {
        cameUnplayed = ProfileHistory::IsUnplayed(sections);
        TellReplaced();
    }
    // Those who are told may ask for the next login at once.
    const auto waiting = std::exchange(finishCb, {});
    for (const auto& callback : waiting) callback(res);
    if (upload == Upload::None) EndUpload();   // for those who have saved meanwhile
}

void UserDataManager::GiveUpLogin() {
    if (!loggingIn || ProgressChoice::IsAsking()) return;   // until the player has chosen, the server refuses this game anyway
    loggingIn = false;
    Tell(&UserDataManagerBehaviourTree::StopBehaviour);
}

void UserDataManager::AddLogMessage(std::string_view msg) { Log::Info(msg); }

void UserDataManager::SyncServer(Callback<bool> cbResult) {
    InitUserData([cbResult](Result res) {
        if (res == Result::UserLoaded) {
            const auto info = Instance().UserDataInfo();
            Log::Info("socialId: {0} userName: {1}", Masked(info->userSocId), info->userName);
            UserLevelProgressMasterList::Instance().CalculateRequiredAbsXP();
            CheckLevelCap(*info);   // a newer game may have gone further: no missions here are for its levels
            DailyMissionsManager::Instance().LoadDailyMissions();
            ChallengesManager::Instance().LoadChallenges();
            // What is being played goes on: its kicks would be forgotten.
            if (EventChallengeManager::IsAvailable() && !EventChallengeManager::IsPlayingEvent())
                EventChallengeManager::Instance()->LoadEvents();
            Instance().OnStarted();
            return cbResult(true);
        }
        Log::Error("Cannot connect to server");
        const OnMsgBoxCloseHandler onClose = [cbResult](NorlUIMsgBox*, MsgBoxResult) { cbResult(false); };
        auto* popups = NorlUIMsgBoxManager::Instance();
        if (popups && !popups->IsShowing("ErrorRetryPopup"))   // others may have told the player already
            popups->ShowPopup({.name = "ErrorRetryPopup",
                               .title = Text("Common", "NoInternetTitle"),
                               .text = Text("Common", "NoInternetMessage"),
                               .onClose = onClose});
        else cbResult(false);
    });
}

// --- saving ---

void UserDataManager::Save(bool forceSaveInServer) {
    if (!sections.info) return;
    const DateTime now = Clock::LocalNow();
    Log::Info("------ Save. forceSaveInServer: {0} time: {1}", forceSaveInServer, now.ToText());
    SaveUserLocal();
    if (!IsUploadDue(forceSaveInServer)) Log::Info("Will not Save on server. Server rev: {0}", serverBaseRevision);
    else if (upload != Upload::None || loggingIn) uploadWanted = true;
    else StartUpload();
}

bool UserDataManager::IsUploadDue(bool forced) {
    if (serverSaveFrequencyInMinutes == 0)
        serverSaveFrequencyInMinutes = GameConstantsMasterList::Instance().GetInt32("ServerSaveFrequency", 60);
    return sections.info->HasSocialId() &&
           (forced || (Clock::LocalNow() - lastSaveOnServerTimeStamp).TotalMinutes() > serverSaveFrequencyInMinutes);
}

void UserDataManager::SaveUserLocal() {
    if (!sections.info) return Log::Info("UserDataManager.SaveUserLocal. userDataInfo is null. Will not save.");
    if (!sections.Fit()) {
        lastSave = Saved::TooLarge;
        return TellIfNotSaved();
    }
    LocalStorage& store = LocalStorage::Instance();
    store.SetStringSecure(USERDATA_UID, ToText(sections.info->userId));
    const bool info = sections.info->SaveToLocal();
    const bool emblem = sections.emblem && sections.emblem->SaveToLocal();
    const bool teamKit = sections.teamKit && sections.teamKit->SaveToLocal();
    const bool teamPlayers = sections.teamPlayers && sections.teamPlayers->SaveToLocal();
    if (!info && !emblem && !teamKit && !teamPlayers && lastSave == Saved::Yes)
        return Log::Info("[UserData] SaveUserLocal. Save is not necessary");
    Log::Info("[UserData] Modifications on UserData. Info: {0} Emblem: {1} TeamKit: {2} TeamPlayers: {3}", info, emblem, teamKit,
              teamPlayers);
    lastSave = store.Save() ? Saved::Yes : Saved::DiskRefuses;
    if (lastSave == Saved::Yes) return Log::Info("[UserData] SaveUserLocal");
    Log::Error("[UserData] SaveUserLocal. The profile is not on the disk; the next save tries again");
    TellIfNotSaved();
}

void UserDataManager::TellIfNotSaved() const {
    if (lastSave != Saved::Yes) Toast::Show(Text("Common", lastSave == Saved::TooLarge ? "ClubTooLarge" : "NotSaved"));
}

void UserDataManager::StartUpload() {
    uploadWanted = false;
    auto* server = BlackNorl::Instance();
    if (!server || !sections.IsComplete() || !sections.info->HasSocialId() || lastSave == Saved::TooLarge) return;
    const DateTime now = Clock::LocalNow();
    lastSaveOnServerTimeStamp = now;
    Guard("Sending the profile", [&] {
        ProfileHistory::Sign(sections);
        const UserDataContainer copy(*sections.info, *sections.emblem, *sections.teamKit, *sections.teamPlayers, serverBaseRevision,
                                     now.Ticks(), false);
        Log::Info("------ Saving on server. time: {0} baseRev: {1}", now.ToText(), serverBaseRevision);
        SetCommitHash(now.Ticks());
        SaveUserLocal();   // before the server knows it
        upload = Upload::Sent;
        const std::int64_t userId = sections.info->userId;
        server->CmdUpdateUserData(userId, copy.ToJson(),
                                  {this, [this, userId](bool res, bool revMatch, std::int64_t rev, std::int64_t hash) {
                                       OnUploaded(userId, res, revMatch, rev, hash);
                                   }});
    });
}

void UserDataManager::OnUploaded(std::int64_t userId, bool res, bool revMatch, std::int64_t serverBaseRev, std::int64_t serverCommitHash) {
    Log::Info("[UserDataLoginManager] UpdateUserDataOnServer. res: {0} serverBaseRev: {1} serverCommitHash: {2}", res, serverBaseRev,
              serverCommitHash);
    const bool isOurs = sections.info && sections.info->userId == userId;   // the profile may have been removed meanwhile
    if (res && isOurs) SettleWithServer(serverBaseRev, commitHash);
    if (res || revMatch || !isOurs || loggingIn) return EndUpload();   // a login compares the two copies anyway
    Log::Info("------ Ops. Revision on server did not match. Get UserData from server");
    upload = Upload::Conflict;
    BlackNorl::Instance()->GetUserDataBySocId(
        sections.info->userSocId, {this, [this](bool found, const std::string&, const std::shared_ptr<UserDataContainer>& copy) {
                                       if (upload == Upload::Conflict) ResolveConflict(found ? copy.get() : nullptr);
                                   }});
}

void UserDataManager::EndUpload() {
    upload = Upload::None;
    // What has changed since goes with it, so it has to be stored here as well.
    if (!loggingIn && std::exchange(uploadWanted, false)) Save(true);
}

void UserDataManager::ResolveConflict(const UserDataContainer* copy) {
    if (!copy || !sections.IsComplete()) return EndUpload();
    const std::int64_t rev = copy->baseRevision, hash = copy->commitHash;
    const ProfileSections server = ProfileSections::Decode(*copy);
    if (!server.IsComplete()) return EndUpload();
    const auto result = ProfileHistory::Judge(*copy, server, sections);
    const auto select = [this, server, rev, hash](UserProgressSelect choice) {
        if (!sections.IsComplete()) return EndUpload();   // removed while the player was asked
        if (choice == UserProgressSelect::Remote) SelectServerUserProgress(server, rev, hash);
        else if (choice == UserProgressSelect::Local) {
            ProfileHistory::Supersede(sections, server);
            SelectLocalUserProgress(sections, rev, hash);
        }
        // At once: with the server's mark, what is stored would pass for the server's copy.
        if (choice != UserProgressSelect::RequiresManualSelection) SaveUserLocal();
        if (choice == UserProgressSelect::Remote) TellReplaced();
        EndUpload();
    };
    if (result == ProfileHistory::Copy::Same || result == ProfileHistory::Copy::Older) {
        // What was refused may be the last save for long. It goes again, unless it had the right revision already.
        if (result == ProfileHistory::Copy::Older && rev != serverBaseRevision) uploadWanted = true;
        SetBaseRevision(rev);
        return EndUpload();
    }
    if (result == ProfileHistory::Copy::Newer) return select(UserProgressSelect::Remote);
    switch (GetAutoProgressSelection(*server.info, *server.teamPlayers, *sections.info, *sections.teamPlayers)) {
        case UserProgressSelect::Remote: Log::Info("Server user data selected automatically"); return select(UserProgressSelect::Remote);
        case UserProgressSelect::Local: Log::Info("Local user data selected automatically"); return select(UserProgressSelect::Local);
        case UserProgressSelect::RequiresManualSelection: ProgressChoice::Ask(server, {this, select});
    }
}

// --- the profile's life ---

void UserDataManager::CreateNewUser() {
    const std::int64_t uid = Clock::LocalNow().Ticks();
    Log::Info("[UserDataLoginManager] Creating New User: {0}", uid);
    const auto& social = SocialPlatformManager::Instance();
    sections = {};
    sections.info = std::make_shared<korvanta::UserDataInfo>(uid, social.socialId, social.socialName);
    sections.emblem = korvanta::UserDataEmblem::CreateForNewUser(uid);
    sections.teamKit = korvanta::UserDataTeamKit::CreateForNewUser(uid);
    SetBaseRevision(1);
    SetCommitHash(0);
    LocalStorage::Instance().DeleteKey(ProfileHistory::LOST_KEY);
    isANewUser = true;
    // Both find the new record here.
    ProgressManager::Instance().ResetTournamentsProgress();
    sections.teamPlayers = korvanta::UserDataTeamPlayers::CreateForNewUser(sections.info, sections.teamKit);
    ProfileHistory::SetUnplayed(sections);
}

void UserDataManager::ResetUser() {
    if (sections.info) {
        Log::Info("UserDataManager.ResetUser userId: {0} socId: {1}", sections.info->userId, Masked(sections.info->userSocId));
        if (auto* server = BlackNorl::Instance()) server->CmdRemoveUser(sections.info->userId, sections.info->userSocId, {});
    }
    LocalStorage& store = LocalStorage::Instance();
    for (const char* key : {USERDATA_UID, USERDATA_INFO_BIN, USERDATA_EMBLEM_BIN, USERDATA_TEAMKIT_BIN, USERDATA_TEAMPLAYERS_BIN,
                            USERDATA_BASEREVISION, USERDATA_LOCALREVISION, ProfileHistory::UNPLAYED_KEY, ProfileHistory::LOST_KEY})
        store.DeleteKey(key);
    store.Save();
    sections = {};
}

void UserDataManager::RemoveServerUserEditorOnly(std::string_view userSocId) {
    Log::Info("UserDataManager.RemoveServerUser socId: {0}", Masked(userSocId));
    if (auto* server = BlackNorl::Instance()) server->CmdRemoveUserEditorOnly(userSocId, {});
}

void UserDataManager::OnNewSession() {
    CheckEnergyDrinksAtStart(*sections.info, false);
    // Starts in the middle of the first lessons do not count: they empty the purse, and with it any reward. Later a day that
    // brings one begins when the main menu tells of it.
    auto& sessions = *sections.info->userSessionData;
    if (sessions.sessionNumber < 0 || (sections.info->uiTutorialDone && !sessions.IsTimeForAReward())) sessions.OnNewSession();
}

void UserDataManager::OnStarted() {
    if (!cameUnplayed) return;
    ProfileHistory::SetUnplayed(sections);
    SaveUserLocal();   // both together, or the next start would take the difference for play
}

// The top bar, the menus and the career map show what was there before.
void UserDataManager::TellReplaced() {
    if (auto* map = NodesMapManager::IsAvailable() ? NodesMapManager::Instance() : nullptr) map->Reload();
    Post(EvnCurrencyValueUpdate::notifier, sections.info.get());
    updateUserEnergy = true;   // drinks that came back meanwhile are no gain that flies in
}

// --- what ties it to the server's copy ---

void UserDataManager::SetBaseRevision(std::int64_t rev) {
    Log::Info("SetBaseRevision: {0}", rev);
    serverBaseRevision = rev;
    LocalStorage::Instance().SetStringSecure(USERDATA_BASEREVISION, ToText(rev));
}

// Answers the default for what cannot be read.
static std::optional<std::int64_t> ReadNumber(const char* key, const char* otherwise) {
    try {
        return ParseInteger(LocalStorage::Instance().GetStringSecure(key, otherwise).value_or(""));
    } catch (const std::exception& failure) {
        Log::Warning("The stored \"{0}\" cannot be read: {1}", key, failure.what());
        return std::nullopt;
    }
}

void UserDataManager::ReadServerBaseRevisionFromLocalStorage() {
    // A revision that cannot be read counts as the first: the login then compares both copies.
    serverBaseRevision = ReadNumber(USERDATA_BASEREVISION, "1").value_or(1);
}

void UserDataManager::SetCommitHash(std::int64_t commitH) {
    commitHash = commitH;
    LocalStorage::Instance().SetStringSecure(USERDATA_COMMIT_HASH, ToText(commitH));
}

std::int64_t UserDataManager::ReadCommitHash() {
    const auto stored = ReadNumber(USERDATA_COMMIT_HASH, "0");
    if (stored) commitHash = *stored;
    return stored.value_or(0);
}

void UserDataManager::SettleWithServer(std::int64_t rev, std::int64_t hash) {
    SetBaseRevision(rev);
    SetCommitHash(hash);
}

// --- two copies that have both moved on ---

// What counts, in order; more is better everywhere.
static std::array<std::int32_t, 12> Measure(const UserDataInfo& info, const UserDataTeamPlayers& squad) {
    const auto cards = CountCardsByQuality(squad);
    return {info.absUserXP, info.softCurrency, info.hardCurrency, info.stars, info.trophies, info.packsAcquired,
            cards[4],       cards[3],          cards[2],          cards[1],   cards[0],      info.userLevel};
}

UserProgressSelect UserDataManager::GetAutoProgressSelection(const korvanta::UserDataInfo& udInfoRemote,
                                                             const korvanta::UserDataTeamPlayers& udPlayersRemote,
                                                             const korvanta::UserDataInfo& udInfoLocal,
                                                             const korvanta::UserDataTeamPlayers& udPlayersLocal) {
    Log::Info("Remote trophies: {0} Local trophies: {1}", udInfoRemote.trophies, udInfoLocal.trophies);
    const auto remote = Measure(udInfoRemote, udPlayersRemote), local = Measure(udInfoLocal, udPlayersLocal);
    bool remoteAhead = false, localAhead = false;
    for (std::size_t i = 0; i < remote.size(); ++i) {
        remoteAhead |= remote[i] > local[i];
        localAhead |= remote[i] < local[i];
    }
    if (!localAhead) return UserProgressSelect::Remote;
    return remoteAhead ? UserProgressSelect::RequiresManualSelection : UserProgressSelect::Local;
}

// Screens and matches hold cards: who is still in the squad stays the same one, and becomes what he is now.
static void KeepCards(const UserDataTeamPlayers& held, UserDataTeamPlayers& squad) {
    for (auto& card : squad.players) {
        const auto known = held.GetPlayerData(card->playerId);
        if (!known) continue;
        card->SetPlayerAppearanceDef(known->GetPlayerAppearanceDef());   // which may be on the pitch
        *known = *card;
        card = known;
    }
}

void UserDataManager::SelectServerUserProgress(const ProfileSections& server, std::int64_t rev, std::int64_t hash) {
    // A device that was only looked at sends the same game again: what is open here goes on.
    const bool isNews = !sections.IsComplete() || !ProfileHistory::IsSameGame(server, sections);
    // Another server may still have the game that gives way here.
    if (sections.info && sections.info->userSocId == server.info->userSocId && ProfileHistory::Supersede(server, sections))
        uploadWanted = true;
    if (sections.teamPlayers) KeepCards(*sections.teamPlayers, *server.teamPlayers);
    sections = server;
    ProfileHistory::SetUnplayed(sections);
    SettleWithServer(rev, hash);
    Log::Info("Server selected. Rev: {0} Commit Hash: {1}", rev, hash);
    if (isNews) Tell(&GameAppManager::OnClubReplaced);
}

void UserDataManager::SelectLocalUserProgress(const ProfileSections& local, std::int64_t rev, std::int64_t hash) {
    sections = local;
    SettleWithServer(rev, hash);
    uploadWanted = true;
    Log::Info("Local selected. Rev: {0} Commit Hash: {1}", rev, hash);
}

// --- small services ---

void UserDataManager::SetGameplayTutorialDone() {
    Log::Info("SetGameplayTutorialDone");
    if (sections.info->gameplayTutorialDone) return;
    sections.info->gameplayTutorialDone = true;
    Save();
}

std::shared_ptr<TournamentsProgressData> UserDataManager::GetTournamentProgress(std::string_view id) const {
    const auto& cups = sections.info->tournamentsProgress;
    const auto found = std::ranges::find_if(cups, [id](const auto& cup) { return SameId(cup->tournamentId, id); });
    return found == cups.end() ? nullptr : *found;
}

bool UserDataManager::IsUserLevelOk(int level) const { return sections.info->userLevel >= level; }

bool UserDataManager::IsNewPlayer(std::string_view id) const { return std::ranges::count(newPlayersAcquired, id) > 0; }

void UserDataManager::RemoveAsNewPlayer(std::string_view id) {
    const auto found = std::ranges::find(newPlayersAcquired, id);
    if (found != newPlayersAcquired.end()) newPlayersAcquired.erase(found);
}

void UserDataManager::SetTeamShirtTexture(std::shared_ptr<Texture> texture) {
    portraitShirt = std::make_shared<Sprite>(std::move(texture));
}
void UserDataManager::SetTeamGoalKeeperShirtTexture(std::shared_ptr<Texture> texture) {
    portraitGoalKeeperShirt = std::make_shared<Sprite>(std::move(texture));
}

}   // namespace korvanta
