#pragma once
#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/base/date_time.h"
#include "engine/base/event.h"
#include "game/core/singleton.h"
#include "game/data/login/profile_sections.h"

namespace engine {
class Sprite;
class Texture;
}   // namespace engine

namespace korvanta {

class TournamentsProgressData;
class UserDataContainer;

enum class UserProgressSelect { Remote = 0, Local = 1, RequiresManualSelection = 2 };

// Owns the player's profile: everybody reads and changes its records in place, the manager stores them and keeps a
// copy on the server. A login, also the one after a pause in the middle of a match, may replace all four records:
// ask for them at each use, and find cards by their id.
class UserDataManager final : public Singleton<UserDataManager> {
public:
    static constexpr const char* USERDATA_LEGACY = "user";
    static constexpr const char* USERDATA_UID = "uduid";
    static constexpr const char* USERDATA_INFO_BIN = "uduinfobin";
    static constexpr const char* USERDATA_EMBLEM_BIN = "uduemblembin";
    static constexpr const char* USERDATA_TEAMKIT_BIN = "uduteamkitbin";
    static constexpr const char* USERDATA_TEAMPLAYERS_BIN = "uduteamplayersbin";
    static constexpr const char* USERDATA_BASEREVISION = "udbaserev";
    static constexpr const char* USERDATA_LOCALREVISION = "udlocalrev";
    static constexpr const char* USERDATA_COMMIT_HASH = "udcommith";
    static constexpr int SERVER_RESPONSE_OK = 0, SERVER_RESPONSE_USER_NOT_FOUND = 1, SERVER_RESPONSE_UNKNOWN_ERROR = 2;

    enum class Result { UserLoaded = 1, ErrCannotConnectToServer = 2, ErrCommandNotExpectedResponse = 3 };

    // The current records; none before the login has read or made them, and after ResetUser.
    std::shared_ptr<korvanta::UserDataInfo> UserDataInfo() const { return sections.info; }
    std::shared_ptr<korvanta::UserDataEmblem> UserDataEmblem() const { return sections.emblem; }
    std::shared_ptr<korvanta::UserDataTeamKit> UserDataTeamKit() const { return sections.teamKit; }
    std::shared_ptr<korvanta::UserDataTeamPlayers> UserDataTeamPlayers() const { return sections.teamPlayers; }
    const ProfileSections& Sections() const { return sections; }
    // Nothing is saved by these.
    void SetUserDataInfo(std::shared_ptr<korvanta::UserDataInfo> ud) { sections.info = std::move(ud); }
    void SetUserDataEmblem(std::shared_ptr<korvanta::UserDataEmblem> ude) { sections.emblem = std::move(ude); }
    void SetUserDataTeamKit(std::shared_ptr<korvanta::UserDataTeamKit> udtk) { sections.teamKit = std::move(udtk); }
    void SetUserDataTeamPlayers(std::shared_ptr<korvanta::UserDataTeamPlayers> udtp) { sections.teamPlayers = std::move(udtp); }
    void SetSections(ProfileSections all) { sections = std::move(all); }

    // Login: reads or makes the profile and settles it with the server's copy. The answer comes in a later frame.
    void InitUserData(Callback<Result> cb);
    void SetResult(Result res);
    // Before the game rests or ends, when no frame may lead a login on that the next save would wait for. Who waits for its result
    // gets that of the next one.
    void GiveUpLogin();
    void AddLogMessage(std::string_view msg);
    // Login with all that follows from it: missions, events, levels. False once the player has read that there is no
    // connection.
    void SyncServer(Callback<bool> cbResult);

    // For whoever has changed something: at once on this device, and now and then on the server too, or when forced. It waits
    // for the disk, so a match saves before its first and after its last whistle.
    void Save(bool forceSaveInServer = false);
    // For the login alone, which settles with the server by itself.
    void SaveUserLocal();
    // The player reads it when a save has failed, and again on each screen after a load until one succeeds. What lies on the
    // disk meanwhile is the last whole game.
    void TellIfNotSaved() const;

    void CreateNewUser();
    void ResetUser();   // here and on the server
    void RemoveServerUserEditorOnly(std::string_view userSocId);
    void OnNewSession();
    void OnStarted();   // what the start has changed by itself does not count as played

    // Which state of the server's copy this profile grew from, and the mark of its last upload.
    std::int64_t GetBaseRevision() const { return serverBaseRevision; }
    void SetBaseRevision(std::int64_t rev);
    void ReadServerBaseRevisionFromLocalStorage();
    void SetCommitHash(std::int64_t commitH);
    void ClearCommitHash() { SetCommitHash(0); }
    std::int64_t ReadCommitHash();
    void SettleWithServer(std::int64_t rev, std::int64_t hash);   // both have the same state now

    // Two copies of one profile that have both moved on.
    static UserProgressSelect GetAutoProgressSelection(const korvanta::UserDataInfo& udInfoRemote,
                                                       const korvanta::UserDataTeamPlayers& udPlayersRemote,
                                                       const korvanta::UserDataInfo& udInfoLocal,
                                                       const korvanta::UserDataTeamPlayers& udPlayersLocal);
    void SelectServerUserProgress(const ProfileSections& server, std::int64_t rev, std::int64_t commitHash);
    void SelectLocalUserProgress(const ProfileSections& local, std::int64_t rev, std::int64_t commitHash);

    void SetGameplayTutorialDone();
    std::shared_ptr<TournamentsProgressData> GetTournamentProgress(std::string_view id) const;
    bool IsUserLevelOk(int level) const;

    // Players who joined during this run of the game.
    void AddNewAcquiredPlayer(std::string_view id) { newPlayersAcquired.emplace_back(id); }
    bool IsNewPlayer(std::string_view id) const;
    void RemoveAsNewPlayer(std::string_view id);

    // The team's shirts as player portraits show them.
    void SetTeamShirtTexture(std::shared_ptr<Texture> texture);
    void SetTeamGoalKeeperShirtTexture(std::shared_ptr<Texture> texture);
    std::shared_ptr<Sprite> portraitShirt, portraitGoalKeeperShirt;

    bool updateUserEnergy = false;   // the top bar shows at once how many drinks there are
    bool isANewUser = false;         // made in this run, not read
    bool profileIsLive = false;      // the next login keeps it: screens and matches hold its cards

private:
    enum class Saved { Yes, DiskRefuses, TooLarge };
    // One upload at a time: a second one would carry the same base revision and be refused.
    enum class Upload { None, Sent, Conflict };
    bool IsUploadDue(bool forced);
    void StartUpload();
    void OnUploaded(std::int64_t userId, bool res, bool revMatch, std::int64_t serverBaseRev, std::int64_t serverCommitHash);
    void ResolveConflict(const UserDataContainer* copy);
    void EndUpload();
    void TellReplaced();

    ProfileSections sections;
    std::int64_t serverBaseRevision = 0;
    std::int64_t commitHash = 0;
    Upload upload = Upload::None;
    bool uploadWanted = false;   // by a save that came during another upload or a login
    Saved lastSave = Saved::Yes;
    DateTime lastSaveOnServerTimeStamp;
    int serverSaveFrequencyInMinutes = 0;   // 0: not yet read
    std::vector<std::string> newPlayersAcquired;
    std::vector<Callback<Result>> finishCb;   // of all who wait for the login under way
    bool loggingIn = false;
    bool cameUnplayed = false;   // as the login found or took it
};

// What the player has now, for all who come after the login. Ask at each use, and keep neither.
inline UserDataInfo& Profile() { return *UserDataManager::Instance().UserDataInfo(); }
inline UserDataTeamPlayers& Squad() { return *UserDataManager::Instance().UserDataTeamPlayers(); }

// For log lines: whoever knows an id can load its profile.
inline const char* Masked(std::string_view socialId) { return socialId.empty() ? "" : "***"; }

}   // namespace korvanta
