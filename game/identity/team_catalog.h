#pragma once
#include <memory>
#include <string>
#include <unordered_map>

#include "engine/base/event.h"
#include "game/core/singleton.h"

namespace korvanta {

class PlayerAppearance;
class TeamData;
struct RemoteUserDataResponse;

// Kits and crests for matches that are not one team of the catalog against the whole squad.
class TeamCatalog final : public SceneSingleton<TeamCatalog> {
public:
    using GetTeamDataDlg = Callback<bool, std::shared_ptr<TeamData>>;
    TeamCatalog();

    // The user's kit as it is now. Always the same record: whoever needs players in it puts in his own.
    std::shared_ptr<TeamData> GetUserTeamDataUniform();
    // A kit in the colours of that player. A later request takes over the answer to an earlier one.
    void GetRivalTeamUniform(const std::string& playerId, GetTeamDataDlg getTeamDataDlgCallback);

    // Another user's team. Two ids answer at once, with a team to try things out.
    void RetrieveTeamDataFromSocialId(const std::string& socialId, int socialPlatformType, GetTeamDataDlg cbk);
    std::shared_ptr<TeamData> GetTeamDataFromUserId(const std::string& userId);   // of those to try things out; else null

private:
    void LoadFakeInfo();
    void HandleGetPlayerDataRes(bool res, std::shared_ptr<PlayerAppearance> pd);
    void OnGetRemoteUserData(bool res, std::shared_ptr<RemoteUserDataResponse> response);

    GetTeamDataDlg getTeamDataCallback;
    std::unordered_map<std::string, std::shared_ptr<TeamData>> teamDataDictionary;
    std::shared_ptr<TeamData> tduser;
};

}   // namespace korvanta
