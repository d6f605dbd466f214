/*
 * Puts together TeamData for three needs: the user's own uniform, a rival in one player's colours,
 * and the teams of other users. The first is filled from the profile and returned directly. The
 * other two answer through a callback, after a request to a server unless the id is one of two
 * built-in ones. Both kinds of request keep the callback in getTeamDataCallback until their
 * handler calls it, so one request may be under way at a time.
 */
#include "game/identity/team_catalog.h"

#include <utility>

#include "game/data/login/user_data_manager.h"
#include "game/data/net/black_norl.h"
#include "game/data/net/game_server.h"
#include "game/data/net/game_server_commands.h"
#include "game/data/net/remote_user_data.h"
#include "game/data/save/user_data_emblem.h"
#include "game/data/save/user_data_team_kit.h"
#include "game/identity/players/player_appearance.h"
#include "game/squad/cards/team_data.h"

namespace korvanta {

namespace {
// Packed as 0xRRGGBB: kMagenta is full red and full blue without green.
constexpr int kWhite = 0xFFFFFF, kRed = 0xFF0000, kGreen = 0x00FF00, kBlue = 0x0000FF, kMagenta = 0xFF00FF;
constexpr const char *kFakeUser = "fake_user", *kThirdUser = "fake_user3";

// To try things out with.
std::shared_ptr<TeamData> MakeFakeTeam(std::string name, std::string emblemId) {
    auto team = std::make_shared<TeamData>();
    team->teamName = std::move(name);
    team->emblemId = std::move(emblemId);
    team->shirtPattern = 4, team->shirtColor1 = kWhite, team->shirtColor2 = kRed;
    team->gkShirtPattern = 1, team->gkShirtColor1 = kMagenta, team->gkShirtColor2 = kGreen;
    team->gkShortColor = team->gkSocksColor = kGreen;
    team->players = {"plonkew", "trundlock", "wobbus", "pesket", "trundlew", "huffew"};
    team->goalKeeper = "gubbin";
    team->alternatePlayers = {""};
    return team;
}
}   // namespace

// GetUserTeamDataUniform writes into this team and relies on its being there.
TeamCatalog::TeamCatalog() : tduser(MakeFakeTeam(kFakeUser, "emblem_evilteam2")) {}

// Returns the same object each time, so whoever kept it from an earlier call sees the new colours
// as well. Only emblem and kit come from the profile; name and players remain those of the fake
// team.
std::shared_ptr<TeamData> TeamCatalog::GetUserTeamDataUniform() {
    const auto& user = UserDataManager::Instance();
    const UserDataTeamKit& kit = *user.UserDataTeamKit();
    tduser->emblemId = user.UserDataEmblem()->emblemId;
    tduser->shirtPattern = kit.shirtPattern;
    tduser->shirtColor1 = kit.shirtColor1;
    tduser->shirtColor2 = kit.shirtColor2;
    tduser->gkShirtPattern = kit.gkShirtPattern;
    tduser->gkShirtColor1 = kit.gkShirtColor1;
    tduser->gkShirtColor2 = kit.gkShirtColor2;
    tduser->shortColor = kit.shortColor;
    tduser->socksColor = kit.socksColor;
    tduser->gkShortColor = kit.gkShortColor;
    tduser->gkSocksColor = kit.gkSocksColor;
    tduser->emblemAlignment = kit.emblemAlignment;
    return tduser;
}

// --- a rival in one player's colours ---

void TeamCatalog::GetRivalTeamUniform(const std::string& playerId, GetTeamDataDlg getTeamDataDlgCallback) {
    // Stored before the request goes out, so that an answer arriving during the call already finds
    // it.
    getTeamDataCallback = std::move(getTeamDataDlgCallback);
    BlackNorl::Instance()->GetPlayerData(playerId, {this, &TeamCatalog::HandleGetPlayerDataRes});
}

// Without an appearance the caller gets false and null, whatever res says. Otherwise res is passed
// on along with the team.
void TeamCatalog::HandleGetPlayerDataRes(bool res, std::shared_ptr<PlayerAppearance> pd) {
    if (!pd) return getTeamDataCallback(false, nullptr);
    auto team = std::make_shared<TeamData>();
    team->teamName = "fake_rival";
    team->shirtPattern = 4;   // whatever he wears, so that field players and keeper differ
    // The keeper gets the player's whole outfit, while the field players share only his shirt
    // colours. The same id stands for both.
    team->gkShirtPattern = pd->shirtPattern;
    team->shirtColor1 = team->gkShirtColor1 = pd->shirtColor1;
    team->shirtColor2 = team->gkShirtColor2 = pd->shirtColor2;
    team->gkShortColor = pd->shortsColor;
    team->gkSocksColor = pd->socksColor;
    team->players = {pd->pid};
    team->goalKeeper = pd->pid;
    getTeamDataCallback(res, team);
}

// --- other users ---

void TeamCatalog::LoadFakeInfo() {
    const auto academia = MakeFakeTeam("Academia", "emblem1");
    academia->shirtPattern = academia->gkShirtPattern = 0;
    academia->shirtColor1 = academia->gkShirtColor1 = academia->gkShirtColor2 = kGreen;
    academia->shirtColor2 = kBlue;
    // Replaces the whole dictionary, so each lookup hands out freshly made teams. Those returned
    // earlier live on with their holders, and changes made to them do not show up in the next
    // lookup.
    teamDataDictionary = {{"fake_user1", academia},
                          {"fake_user2", MakeFakeTeam("Lantern Town", "emblem2")},
                          {kThirdUser, MakeFakeTeam("Night Shift", "sparring")},
                          {kFakeUser, MakeFakeTeam(kFakeUser, "emblem_evilteam2")}};
}

std::shared_ptr<TeamData> TeamCatalog::GetTeamDataFromUserId(const std::string& userId) {
    LoadFakeInfo();
    const auto found = teamDataDictionary.find(userId);
    return found == teamDataDictionary.end() ? nullptr : found->second;
}

// Two ids are answered from the fake teams before this returns, without a look at the platform:
// 99999999 gives Night Shift, fake_user the team of that name. Other ids go to the server and are
// answered by OnGetRemoteUserData.
void TeamCatalog::RetrieveTeamDataFromSocialId(const std::string& socialId, int socialPlatformType, GetTeamDataDlg cbk) {
    if (socialId == "99999999") return cbk(true, GetTeamDataFromUserId(kThirdUser));
    if (socialId == kFakeUser) return cbk(true, GetTeamDataFromUserId(kFakeUser));
    getTeamDataCallback = std::move(cbk);
    GameServer::Instance()->GetRemoteUserData({this, &TeamCatalog::OnGetRemoteUserData}, socialId, socialPlatformType);
}

void TeamCatalog::OnGetRemoteUserData(bool res, std::shared_ptr<RemoteUserDataResponse> response) {
    // The team is null if the request failed or the response or its user data is missing. As res
    // is passed on unchanged, true can come with a null team, and callers have to check both.
    getTeamDataCallback(res, res && response && response->userData ? response->userData->GetTeamData(0) : nullptr);
}

}   // namespace korvanta
