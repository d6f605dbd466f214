#pragma once
#include <cstdint>
#include <deque>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/date_time.h"
#include "game/core/singleton.h"
#include "game/data/net/bz_command.h"

namespace korvanta {

class PlayerAppearance;
class UserDataContainer;
struct BoosterPackContent;
struct EmblemDataDefinition;
struct EmblemDefShortList;
struct PlayerDefShort;
struct PrizePacketDefinition;
struct StartupGiftsResponse;

// After a failure the record is null and the date the first moment of year 1.
using GetServerDateRes = Callback<bool, DateTime>;
using UserDataContainerRes = Callback<bool, const std::string&, std::shared_ptr<UserDataContainer>>;   // the text says why
using UpdateUserDataRes =
    Callback<bool, bool, std::int64_t, std::int64_t>;   // accepted; else whether the revision matched; new base revision, commit hash
using GetStartupGiftRes = Callback<bool, std::shared_ptr<StartupGiftsResponse>>;
using GetGiftCodeRes = Callback<bool, std::shared_ptr<PrizePacketDefinition>>;
using GetPlayerDataRes = Callback<bool, std::shared_ptr<PlayerAppearance>>;
using GetPlayerListRes = Callback<bool, const std::vector<PlayerDefShort>&>;
using GetAllPlayersRes = Callback<bool, const std::vector<PlayerAppearance>&>;
using GetEmblemDataRes = Callback<bool, std::shared_ptr<EmblemDataDefinition>>;
using GetEmblemListRes = Callback<bool, std::shared_ptr<EmblemDefShortList>>;
using GetAllEmblemsRes = Callback<bool, const std::vector<EmblemDataDefinition>&>;
using OpenPackRes = Callback<bool, std::shared_ptr<BoosterPackContent>>;

// The catalog and user-data server: sign-in, the profile's copy in the cloud, the server's date, gifts. One command
// is under way at a time, the others wait in order; callbacks run in its frame hook, and while the game rests.
class BlackNorl final : public SceneSingleton<BlackNorl> {
public:
    void OnFrame() override;
    void OnRest();   // instead, while the game is minimised and at its end: any moment may be the last, so nothing waits
    void ExecuteCommandNowOrQueue(std::shared_ptr<BZCommand> cmd);

    // Signing in and the copy of the profile
    void CmdLoginUser(std::string_view socialId, BlackNorlRes cb);   // the salt, a point and the copy's JSON
    void CmdUpdateUserData(std::int64_t userId, std::string_view userDataContainerJson, UpdateUserDataRes cb);
    void GetUserDataBySocId(std::string_view socialId, UserDataContainerRes cb);
    void GetUserDataByUserId(std::int64_t userId, UserDataContainerRes cb);
    void GetUserDataByUserName(std::string_view userName, UserDataContainerRes cb);
    void CmdExistSocialId(std::string_view socialId, BlackNorlRes cb);
    void CmdRemoveUser(std::int64_t userId, std::string_view socialId, BlackNorlRes cb);
    void CmdRemoveUserEditorOnly(std::string_view socialId, BlackNorlRes cb);   // sends nothing
    bool TakeTokenSalt(bool res, std::string_view answer);                      // of a login; false when it brought none
    void SetTokenSalt(std::int64_t tkSalt) { tokenSalt = tkSalt; }              // from the answer to the login
    std::int64_t GetToken(std::int64_t userId) const;

    // Date, gifts, packs
    void GetDateTimeNow(GetServerDateRes cb);
    void CheckStartupGifts(std::string_view playerId, GetStartupGiftRes cb);
    void RedeemGiftCode(std::string_view code, GetGiftCodeRes cb);
    void RedeemGiftCodeSocId(std::int64_t userId, std::string_view socialId, std::string_view code, BlackNorlRes cb);
    void OpenPack(std::int64_t userId, int packType, OpenPackRes cb);

    // Looks and crests of the server's catalog; most are for the makers' tools
    void GetPlayerData(std::string_view playerId, GetPlayerDataRes cb);
    void GetPlayerList(GetPlayerListRes cb);
    void GetAllPlayers(int catalogVersion, GetAllPlayersRes cb);
    void AddPlayer(const PlayerAppearance& playerData, BlackNorlRes cb);
    void AddPlayerJSON(std::string_view playerDataJson, BlackNorlRes cb);
    void RemovePlayer(std::string_view playerId, BlackNorlRes cb);
    void AddPlayerCatalogVersion(BlackNorlRes cb);
    void GetPlayerCatalogVersions(BlackNorlRes cb);
    void SyncPlayerCatalog(int catalogVersion, std::string_view playerListJson, BlackNorlRes cb);
    void GetEmblemData(std::string_view emblemId, GetEmblemDataRes cb);
    void GetEmblemList(GetEmblemListRes cb);
    void GetAllEmblems(int catalogVersion, GetAllEmblemsRes cb);
    void UpdateEmblem(const EmblemDataDefinition& emblemData, BlackNorlRes cb);
    void SyncEmblemCatalog(int catalogVersion, std::string_view emblemListJson, BlackNorlRes cb);

    bool IsAvailable() const;   // the device has a network
    std::string GetUsername() const;
    bool IsUserAuthenticated();
    void SetTestUserName(std::string_view un);

protected:
    void Initialize() override;

private:
    void Send(const char* operation, BZCommandType type, std::string url, std::string name, std::string chunk, BlackNorlRes cb);
    void AskCatalog(const char* operation, BZCommandType type, std::string name, std::string chunk, BlackNorlRes cb);
    void AskUserData(const char* operation, BZCommandType type, std::string name, std::string chunk, BlackNorlRes cb);

    std::shared_ptr<BZCommand> curCommand;
    std::string username, editorTestUserName;
    std::int64_t tokenSalt = 0;   // 0 until the first login of this run
    std::deque<std::shared_ptr<BZCommand>> commandQueue;
};

}   // namespace korvanta
