/*
 * Carries the login from the stored profile to a reported result, one small graph step or question
 * at a time. The profile being worked on lives in UserDataManager, while what one step has to tell
 * another goes over the graph's board. LoginOnServer puts the server's copy there, the comparison
 * reads it and leaves a number for the action to take, and the upload, download and merge steps
 * act on the same copy. So the steps that need the server's copy must run after LoginOnServer, and
 * the questions about the current profile after a step that has loaded, converted or created one.
 */
#include "game/data/login/login_tasks.h"

#include <stdexcept>

#include "engine/base/clock.h"
#include "engine/graph/blackboard.h"
#include "game/core/string_util.h"
#include "game/data/login/profile_history.h"
#include "game/data/login/progress_choice.h"
#include "game/data/login/social_platform_manager.h"
#include "game/data/login/user_data_manager.h"
#include "game/data/net/black_norl.h"
#include "game/data/save/user_data_container.h"
#include "game/data/save/user_data_emblem.h"
#include "game/data/save/user_data_info.h"
#include "game/data/save/user_data_old.h"
#include "game/data/save/user_data_team_kit.h"
#include "game/data/save/user_data_team_players.h"
#include "game/data/storage/local_storage.h"

namespace korvanta {

static UserDataManager& Manager() { return UserDataManager::Instance(); }

// What is missing ends the step that needs it, never the login.
template <class T> static T& Needed(T* thing, const char* name) {
    if (!thing) throw std::logic_error(std::string("there is no ") + name);
    return *thing;
}
// Throws unless all sections are present, so callers may dereference each of them unchecked. The
// const covers only the set of pointers: the sections behind them can still be changed, as
// SetSocIdFromLoggedSocialId does.
static const ProfileSections& CurrentProfile() {
    return Needed(Manager().Sections().IsComplete() ? &Manager().Sections() : nullptr, "profile");
}
// The reference owns nothing, it points into the record kept on the board. Whoever needs the copy
// beyond the current call, like the merge callback, must take values out of it first.
static UserDataContainer& ServersCopy(const GraphTask& task) {
    return Needed(task.Board().GetRecord<UserDataContainer>("userDataContainer").get(), "copy from the server");
}
// Decodes anew on each call. LoginOnServer::ReadCopy has already made the same test before it put
// a copy on the board, so the throw guards against a container that came another way.
static ProfileSections ServersProfile(const GraphTask& task) {
    const ProfileSections server = ProfileSections::Decode(ServersCopy(task));
    if (!server.IsComplete()) throw std::invalid_argument("the server's copy makes no sense");
    return server;
}

// --- this device ---

void ConvertUserDataFromLegacy::OnExecute() {
    LocalStorage& store = LocalStorage::Instance();
    const bool exists = store.HasKey(UserDataManager::USERDATA_LEGACY);
    Log::Info("Exist UserData legacy entry: {0}", exists);
    // The step is ended before the conversion starts, so it counts as done even when the code
    // below throws.
    EndAction();
    if (!exists) return;
    try {
        const auto old = UserDataOld::FromStoredText(store.GetString(UserDataManager::USERDATA_LEGACY, ""));
        ProfileSections converted;
        converted.info = UserDataInfo::ConvertFromUserDataLegacy(*old);
        const auto& social = SocialPlatformManager::Instance();
        // Only a signed-in account overrides the id, otherwise the one that came out of the
        // conversion stays.
        if (social.IsLoggedIn()) converted.info->userSocId = social.socialId;
        converted.emblem = UserDataEmblem::ConvertFromUserDataLegacy(*old);
        converted.teamKit = UserDataTeamKit::ConvertFromUserDataLegacy(*old);
        // Comes last because it takes the already converted info and team kit as input.
        converted.teamPlayers = UserDataTeamPlayers::ConvertFromUserDataLegacy(*old, converted.info, converted.teamKit);
        Manager().SetSections(converted);
        Manager().SetBaseRevision(1);
        // The old text goes only when the new ones are there, in the same flush.
        Manager().SaveUserLocal();
        store.DeleteKey("user_id");
        store.DeleteKey(UserDataManager::USERDATA_LEGACY);
        store.Save();
        Log::Info("UserData legacy conversion complete");
    } catch (const std::exception& failure) {
        // A failure before the deletions leaves the legacy entry in place, so the next run of this
        // step finds it and tries again.
        Log::Error("ConvertUserDataFromLegacy not handled exception. Msg: {0}", failure.what());
        throw;
    }
}

// Turns a read failure into null, so that one damaged section makes a question answer no instead
// of throwing out of it.
template <class Section> static std::shared_ptr<Section> ReadSection() {
    try {
        return Section::ReadFromLocal();
    } catch (const std::exception& failure) {
        Log::Error("[UserDataLoginManager] Exception reading {0}. Exception: {1}", PlainName(typeid(Section)), failure.what());
        return nullptr;
    }
}

bool ExistUserIdOnLocal::OnCheck() {
    const LocalStorage& store = LocalStorage::Instance();
    // Looks for all five keys before anything is read: the user id and the four sections. One
    // missing key is the normal case of a device without a full profile and gives a plain false.
    for (const char* key : {UserDataManager::USERDATA_UID, UserDataManager::USERDATA_INFO_BIN, UserDataManager::USERDATA_EMBLEM_BIN,
                            UserDataManager::USERDATA_TEAMKIT_BIN, UserDataManager::USERDATA_TEAMPLAYERS_BIN})
        if (!store.HasKey(key)) {
            Log::Info("[UserDataLoginManager] ExistUserIdOnLocal. Res: false");
            return false;
        }
    const std::string userIdStr = store.GetStringSecure(UserDataManager::USERDATA_UID, "").value_or("");
    const auto userId = ParseInteger(userIdStr);
    // An id that is present but is no number is not treated like a missing one: it throws instead
    // of answering false.
    if (!userId) {
        Log::Error("Cannot parse userId to long. userIdStr: {0}", userIdStr);
        throw std::invalid_argument("the stored user id is no number");
    }
    const auto info = ReadSection<UserDataInfo>();
    // Each section is read only if the one before it could be. A non-null teamPlayers therefore
    // proves that all four are there, which is why the single test below is enough for the
    // dereferences after it.
    const auto emblem = info ? ReadSection<UserDataEmblem>() : nullptr;
    const auto teamKit = emblem ? ReadSection<UserDataTeamKit>() : nullptr;
    const auto teamPlayers = teamKit ? ReadSection<UserDataTeamPlayers>() : nullptr;
    if (!teamPlayers) return false;
    // One stranger among the sections spoils the whole: with a stored id of 42 and sections of 42,
    // 42, 42 and 7 the answer is false.
    const bool res = info->userId == *userId && emblem->userId == *userId && teamKit->userId == *userId && teamPlayers->userId == *userId;
    Log::Info("[UserDataLoginManager] ExistUserIdOnLocal. Res: {0}", res);
    return res;
}

// The profile knows its account, also when nobody has signed in on this start.
static void UseAccountOf(const UserDataInfo& info) { SocialPlatformManager::Instance().SetSocialId(info.userSocId, info.userName, false); }

void ReadUserFromLocal::OnExecute() {
    const ProfileSections stored = ProfileSections::ReadFromLocal();
    // Thrown before anything has been touched, so the profile in memory, its live flag and the
    // account stay as they were.
    if (!stored.IsComplete()) throw std::runtime_error("the stored profile cannot be read");
    if (stored.info->HasSocialId()) UseAccountOf(*stored.info);
    const auto live = Manager().UserDataInfo();
    // Keeps the profile in memory only if it was flagged live, exists and has the stored user id;
    // otherwise the stored one replaces it. The exchange must stay first in the condition, because
    // it clears the flag on every run and the later tests may be skipped. With the flag set and id
    // 42 on both sides the live profile stays; on the next run, unless the flag was set again, the
    // stored one is taken.
    if (!std::exchange(Manager().profileIsLive, false) || !live || live->userId != stored.info->userId) Manager().SetSections(stored);
    Manager().ReadServerBaseRevisionFromLocalStorage();
    Manager().ReadCommitHash();
    Manager().isANewUser = false;
    Log::Info("[UserDataLoginManager] ReadUserLocal. UserId: {0} SocId: {1}", stored.info->userId, Masked(stored.info->userSocId));
    EndAction();
}

void CreateLocalUser::OnExecute() {
    Manager().CreateNewUser();
    EndAction();
}

void SaveUserToLocal::OnExecute() {
    Manager().SaveUserLocal();
    EndAction();
}

// --- the player's account ---

bool IsLoggedOnSocial::OnCheck() {
    // Asks the stored profile, not the one in memory, so it can be used before a profile is
    // loaded. A stored social id counts as logged on without asking the platform, and the question
    // then has a side effect: it hands that account to SocialPlatformManager. Only without such an
    // id does the platform's own state decide.
    const auto userDataInfo = ReadSection<UserDataInfo>();
    Log::Info("IsLoggedOnSocial. userDataInfo is null: {0}", !userDataInfo);
    if (userDataInfo) {
        Log::Info("IsLoggedOnSocial. userDataInfo.HasSocialId: {0}", userDataInfo->HasSocialId());
        if (userDataInfo->HasSocialId()) {
            UseAccountOf(*userDataInfo);
            return true;
        }
    }
    const bool res = SocialPlatformManager::Instance().IsLoggedIn();
    Log::Info("[UserDataLoginManager] IsLoggedOnSocial: {0}", res);
    return res;
}

bool UserDataHasSocialId::OnCheck() {
    const bool res = CurrentProfile().info->HasSocialId();
    Log::Info("[UserDataLoginManager] UserDataHasSocialId HasSocialId: {0}", res);
    return res;
}

bool SocIdEqualToLoggedSocialId::OnCheck() {
    const bool res = CurrentProfile().info->userSocId == SocialPlatformManager::Instance().socialId;
    Log::Info("[UserDataLoginManager] SocIdEqualToLoggedSocialId res: {0}", res);
    return res;
}

void SetSocIdFromLoggedSocialId::OnExecute() {
    // Changes the profile in memory only; nothing in this step stores it.
    CurrentProfile().info->userSocId = SocialPlatformManager::Instance().socialId;
    Log::Info("[UserDataLoginManager] SetSocIdFromLoggedSocialId");
    EndAction();
}

// --- the server's copy ---

void LoginOnServer::OnExecute() {
    const std::string& socialId = SocialPlatformManager::Instance().socialId;
    Log::Info("[UserDataLoginManager] LoginOnServer. SocId: {0}", Masked(socialId));
    // Reset before the command goes out: the task may run more than once, and an answer that came
    // at once must not have its flag wiped.
    finish = false;
    Needed(BlackNorl::Instance(), "server").CmdLoginUser(socialId, {this, &LoginOnServer::OnAnswer});
}

void LoginOnServer::OnAnswer(bool res, const std::string& text) {
    // Set first, so the step ends at its next update even if the handling below fails. The graph
    // goes on only then, when the variables have been written.
    finish = true;
    Log::Info("[UserDataLoginManager] LoginOnServer. Res: {0}", res);
    Board().Set("serverResponseData", text);   // holds the salt of all tokens: never shown or logged
    Board().Set("forceServerUpdate", false);
    // The container and the response start with their failing values, so nothing of an earlier
    // login can be mistaken for this answer. An answer that reports success but lacks the salt or
    // the point leaves them so.
    Board().Set("userDataContainer", SharedRecord());
    int response = UserDataManager::SERVER_RESPONSE_UNKNOWN_ERROR;
    // Called for every answer, failed ones included, and therefore kept out of the condition
    // below, where a short circuit could skip it.
    const bool hasSalt = BlackNorl::Instance()->TakeTokenSalt(res, text);
    // The first point parts the head from the JSON, and later points belong to the JSON. In
    // "abc.{"x":1.5}" the point is found at 3, and the text from 4 on, {"x":1.5}, is parsed.
    const auto point = text.find('.');
    if (res && hasSalt && point != text.npos) {
        const auto copy = ReadCopy(std::string_view(text).substr(point + 1));
        if (copy) Board().Set("userDataContainer", SharedRecord(copy));
        // A copy that cannot be read is reported like an account the server does not know, and the
        // container stays null.
        response = copy ? UserDataManager::SERVER_RESPONSE_OK : UserDataManager::SERVER_RESPONSE_USER_NOT_FOUND;
    } else if (!res && text.find("Item not found") != text.npos) response = UserDataManager::SERVER_RESPONSE_USER_NOT_FOUND;
    Board().Set("serverResponse", response);
}

// Returns null instead of throwing. The decoded sections are thrown away here, since the decoding
// only proves that later steps will be able to repeat it.
std::shared_ptr<UserDataContainer> LoginOnServer::ReadCopy(std::string_view json) const {
    try {
        const auto copy = UserDataContainer::CreateFromSeverJSON(json);
        if (!ProfileSections::Decode(*copy).IsComplete()) throw std::invalid_argument("its sections make no sense");
        return copy;
    } catch (const std::exception& failure) {
        Log::Error("Error parsing string coming from server. exception: {0}", failure.what());
        return nullptr;
    }
}

bool LocalSocIdEqualToServerSocId::OnCheck() {
    const std::string& local = CurrentProfile().info->userSocId;
    const std::string& servers = ServersCopy(*this).socId;
    if (local.empty()) Log::Info("UserDataManager.Instance.UserDataInfo.userSocId is null");
    if (servers.empty()) Log::Info("udc.socId is null");
    // Two empty ids count as equal.
    const bool res = local == servers;
    Log::Info("[UserDataLoginManager] LocalSocIdEqualToServerSocId res: {0}", res);
    return res;
}

void CompareLocalUserDataWithServerUserData::OnExecute() {
    const auto copy = Board().GetRecord<UserDataContainer>("userDataContainer");
    if (!copy) Log::Info("[UserDataLoginManager] Compare UserData (server vs local). udcServer is null. Update Server.");
    // Without a copy there is nothing to judge, so the local profile is to be uploaded.
    Board().Set("compareAction", copy ? Compare(*copy) : ActionUpdateUserDataOnServer);
    EndAction();
}

// Decides in two stages. ProfileHistory first tells from commit hashes, revisions and device marks
// whether one state follows from the other; only when both were played on does the progress itself
// decide, and the player is asked if that is not clear either.
int CompareLocalUserDataWithServerUserData::Compare(const UserDataContainer& copy) {
    const ProfileSections server = ServersProfile(*this);
    // A set of its own, because Judge may swap damaged sections in it for the server's. It has to
    // be given back to the manager right after the judgement, whatever the result, or later steps
    // would work with the damaged ones.
    ProfileSections local = CurrentProfile();
    Log::Info("[UserDataLoginManager] Server Rev: {0} server commitHash: {1}", copy.baseRevision, copy.commitHash);
    Log::Info("[UserDataLoginManager] Local Rev: {0} commitHash: {1}", Manager().GetBaseRevision(), Manager().ReadCommitHash());
    const auto result = ProfileHistory::Judge(copy, server, local);
    Manager().SetSections(local);
    switch (result) {
        case ProfileHistory::Copy::Same:
            Log::Info("[UserDataLoginManager] Compare UserData (server vs local). Commit hash is equal. Syncronized.");
            Manager().SetBaseRevision(copy.baseRevision);
            return ActionDoNothing;
        case ProfileHistory::Copy::Older:
            Log::Info("[UserDataLoginManager] Compare UserData (server vs local). Commit hash is different. Update Server");
            // The upload sends the manager's base revision, so the server's must be taken over
            // before that step runs.
            Manager().SetBaseRevision(copy.baseRevision);
            return ActionUpdateUserDataOnServer;
        case ProfileHistory::Copy::Newer:
            Log::Info("[UserDataLoginManager] Compare UserData (server vs local). Nobody has played here since. Server wins");
            // The revision is not set here, as OverwriteLocalUserDataWithServerInfo passes it on
            // together with the sections.
            return ActionDownloadFromServer;
        case ProfileHistory::Copy::Apart: break;
    }
    // The server's sections go first and the local ones second, which is what gives Remote and
    // Local their meaning below.
    switch (UserDataManager::GetAutoProgressSelection(*server.info, *server.teamPlayers, *local.info, *local.teamPlayers)) {
        case UserProgressSelect::Local:
            // Raises the local marks to the server's, so that its state counts as the older one
            // from now on. If a device has 50 on the server and 30 here, it gets 50, and this
            // device's own mark then moves forward. The flag set next reaches
            // UpdateUserDataOnServer over the board.
            ProfileHistory::Supersede(local, server);
            Board().Set("forceServerUpdate", true);
            Log::Info(
                "[UserDataLoginManager] Compare UserData (server vs local). Commit hash is different but differences in UD are minor. "
                "Local wins. "
                "FORCE server update");
            return ActionUpdateUserDataOnServer;
        case UserProgressSelect::Remote:
            Log::Info(
                "[UserDataLoginManager] Compare UserData (server vs local). Commit hash is different but differences in UD are minor. "
                "Server wins");
            return ActionDownloadFromServer;
        case UserProgressSelect::RequiresManualSelection: break;
    }
    Log::Info("[UserDataLoginManager]  Compare UserData (server vs local). Revision is different. Requires Merge");
    return ActionMerge;
}

void UpdateUserDataOnServer::OnExecute() {
    Log::Info("[UserDataLoginManager] UpdateUserDataOnServer...");
    const ProfileSections& current = CurrentProfile();
    if (!current.Fit()) return EndAction();   // the server's copy stays, as the stored one does
    // The commit hash is no checksum but the moment of sending in clock ticks. ProfileHistory
    // relies on that order: a copy with 500 was sent later than one with 400.
    const std::int64_t hash = Clock::LocalNow().Ticks();
    // Must come before the container is built and the profile is saved, so that the sent and the
    // stored state both carry the new device mark.
    ProfileHistory::Sign(current);
    const UserDataContainer copy(*current.info, *current.emblem, *current.teamKit, *current.teamPlayers, Manager().GetBaseRevision(), hash,
                                 Board().GetBool("forceServerUpdate"));
    finish = false;
    Manager().SaveUserLocal();   // before the server knows it
    Needed(BlackNorl::Instance(), "server")
        .CmdUpdateUserData(current.info->userId, copy.ToJson(),
                           {this, [this](bool res, bool, std::int64_t serverBaseRev, std::int64_t serverCommitHash) {
                                // A refused upload ends the step as well; only a successful one
                                // settles the revision and hash.
                                finish = true;
                                // Once the login has been given up, a later upload is on its way.
                                if (res && IsRunning()) Manager().SettleWithServer(serverBaseRev, serverCommitHash);
                                Log::Info(
                                    "[UserDataLoginManager] UpdateUserDataOnServer. res: {0} serverBaseRev: {1} serverCommitHash: {2}", res,
                                    serverBaseRev, serverCommitHash);
                            }});
}

void OverwriteLocalUserDataWithServerInfo::OnExecute() {
    const UserDataContainer& copy = ServersCopy(*this);
    // The copy is decoded before the manager is called, so one that makes no sense throws and
    // leaves the local profile as it was.
    Manager().SelectServerUserProgress(ServersProfile(*this), copy.baseRevision, copy.commitHash);
    Manager().isANewUser = false;
    Log::Info("[UserDataLoginManager] OverwriteLocalUserDataWithServerInfo. Revision: {0}", copy.baseRevision);
    EndAction();
}

void MergeUserDataLocalAndServer::OnExecute() {
    const UserDataContainer& copy = ServersCopy(*this);
    const ProfileSections server = ServersProfile(*this);
    finish = false;
    // The choice comes later, when the board may hold another copy. That is why the sections,
    // revision and hash are captured by value and not through the reference.
    ProgressChoice::Ask(server, {this, [this, server, rev = copy.baseRevision, hash = copy.commitHash](UserProgressSelect choice) {
                                     finish = true;
                                     // Undecided, both copies stay as they are until the next time they meet.
                                     if (choice == UserProgressSelect::Remote) Manager().SelectServerUserProgress(server, rev, hash);
                                     if (choice != UserProgressSelect::Local) return;
                                     // Fetched when the answer arrives, not when the question was
                                     // asked, so the player's choice applies to the profile as it
                                     // is by then.
                                     const ProfileSections& local = CurrentProfile();
                                     // Comes before the selection, so the profile handed to the
                                     // manager already outranks the server's state in its marks.
                                     ProfileHistory::Supersede(local, server);
                                     Manager().SelectLocalUserProgress(local, rev, hash);
                                 }});
}

// --- the result ---

void FinishUserReadOK::OnExecute() {
    const bool isThere = Manager().Sections().IsComplete();
    Log::Info("[UserDataLoginManager] FinishUserReadOK. Revision: {0}", Manager().GetBaseRevision());
    EndAction();
    // Reaching this step is not enough: without a complete profile it reports the same error as
    // FinishCannotConnectToServer. The result goes out last, after the step has ended.
    Manager().SetResult(isThere ? UserDataManager::Result::UserLoaded : UserDataManager::Result::ErrCannotConnectToServer);
}

void FinishCannotConnectToServer::OnExecute() {
    EndAction();
    Manager().SetResult(UserDataManager::Result::ErrCannotConnectToServer);
}

// Names each concrete task of the header, and a new one needs its line here too. WaitingTask is
// left out, being only a base for the steps that wait for an answer.
void RegisterLoginTasks() {
    GraphTasks::Register<ConvertUserDataFromLegacy>();
    GraphTasks::Register<ExistUserIdOnLocal>();
    GraphTasks::Register<ReadUserFromLocal>();
    GraphTasks::Register<CreateLocalUser>();
    GraphTasks::Register<SaveUserToLocal>();
    GraphTasks::Register<IsLoggedOnSocial>();
    GraphTasks::Register<UserDataHasSocialId>();
    GraphTasks::Register<SocIdEqualToLoggedSocialId>();
    GraphTasks::Register<SetSocIdFromLoggedSocialId>();
    GraphTasks::Register<LoginOnServer>();
    GraphTasks::Register<LocalSocIdEqualToServerSocId>();
    GraphTasks::Register<CompareLocalUserDataWithServerUserData>();
    GraphTasks::Register<UpdateUserDataOnServer>();
    GraphTasks::Register<OverwriteLocalUserDataWithServerInfo>();
    GraphTasks::Register<MergeUserDataLocalAndServer>();
    GraphTasks::Register<FinishUserReadOK>();
    GraphTasks::Register<FinishCannotConnectToServer>();
}

}   // namespace korvanta
