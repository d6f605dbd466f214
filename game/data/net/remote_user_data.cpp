/*
 * Reads and writes another user's public record and builds a playable team from one of its three
 * line-ups. Plain fields go through Describe in both directions, while the cards are added by hand
 * in ToJson and FromJson. Line-ups hold only player ids, in a fixed order that gives each player
 * his role. GetTeamData cuts that order into roles and picks the matching cards from the list of
 * players.
 */
#include "game/data/net/remote_user_data.h"

#include <algorithm>
#include <stdexcept>

#include "engine/scene/value_types.h"
#include "game/core/string_util.h"
#include "game/squad/cards/player_data_props.h"
#include "game/squad/cards/team_data.h"

namespace korvanta {

constexpr const char* kDefaultTeamName = "Your Team";
// One goalkeeper, six field players and three alternates: 1 + 6 + 3.
constexpr std::size_t kLineUp = 10;

// The quoted names are the JSON keys, so changing one breaks the reading of existing records. A
// new plain field needs an entry here to be carried at all.
void RemoteUserData::Describe(Fields<RemoteUserData>& f) {
    using R = RemoteUserData;
    f("userId", &R::userId), f("userName", &R::userName), f("socialPlatformId", &R::socialPlatformId), f("teamName", &R::teamName);
    f("userLevel", &R::userLevel), f("userXP", &R::userXP), f("emblemDataJson", &R::emblemDataJson), f("emblemId", &R::emblemId);
    f("shirtPattern", &R::shirtPattern), f("shirtColor1", &R::shirtColor1), f("shirtColor2", &R::shirtColor2);
    f("gkShirtPattern", &R::gkShirtPattern), f("gkShirtColor1", &R::gkShirtColor1), f("gkShirtColor2", &R::gkShirtColor2);
    f("shortColor", &R::shortColor), f("socksColor", &R::socksColor), f("gkShortColor", &R::gkShortColor),
        f("gkSocksColor", &R::gkSocksColor);
    f("emblemAlignment", &R::emblemAlignment), f("shirtLogoId", &R::shirtLogoId), f("sponsorId", &R::sponsorId),
        f("defFormations", &R::defFormations);
    f("team1PlayerIds", &R::team1PlayerIds), f("team2PlayerIds", &R::team2PlayerIds), f("team3PlayerIds", &R::team3PlayerIds);
}

std::string RemoteUserData::ToJson() const {
    Json json = engine::ToJson(*this);
    // Cards have their own JSON form and are missing from Describe, so they are put in separately
    // under the key that FromJson reads.
    Json cards = Json::List();
    for (const auto& card : players) cards.Add(engine::ToJson(*card));
    json.Set("players", std::move(cards));
    return json.ToText();
}

std::shared_ptr<RemoteUserData> RemoteUserData::FromJson(std::string_view text) {
    const auto json = Json::Parse(text);
    // Checked before any field is read, since a list or a bare number is valid JSON too.
    if (!json || !json->IsObject()) throw std::invalid_argument("another user's data is no JSON object");
    auto data = std::make_shared<RemoteUserData>();
    engine::FromJson(*data, *json);
    for (const Json& item : (*json)["players"].Items()) data->players.push_back(PlayerDataProps::FromJson(item));
    return data;
}

std::shared_ptr<TeamData> RemoteUserData::GetTeamData(int teamNum) {
    // Needed before the calls below: GetTeamPlayersArray takes any other number for the third
    // line-up, and defFormations has just three entries.
    if (teamNum < 0 || teamNum > 2) return nullptr;
    return GetTeamData(GetTeamPlayersArray(teamNum), defFormations[teamNum]);
}

std::shared_ptr<TeamData> RemoteUserData::GetTeamData(const std::vector<std::string>& playerIds, std::int32_t alignment) {
    // The fixed positions below reach up to index 9, so nine ids throw here instead of reading
    // past the end.
    if (playerIds.size() < kLineUp) throw std::invalid_argument("another user's line-up is not complete");
    // This changes the record itself, not just the team, which is why GetTeamData is not const.
    if (teamName.empty()) teamName = kDefaultTeamName;
    auto team = std::make_shared<TeamData>();
    team->teamId = team->emblemId = userId;
    team->emblemDataJson = emblemDataJson;
    team->emblemAlignment = emblemAlignment;
    team->teamName = teamName;
    team->defAlignment = static_cast<AlignmentType>(alignment);
    team->shirtPattern = shirtPattern, team->shirtColor1 = shirtColor1, team->shirtColor2 = shirtColor2;
    team->gkShirtPattern = gkShirtPattern, team->gkShirtColor1 = gkShirtColor1, team->gkShirtColor2 = gkShirtColor2;
    team->shortColor = shortColor, team->socksColor = socksColor, team->gkShortColor = gkShortColor, team->gkSocksColor = gkSocksColor;
    team->goalKeeper = playerIds[0];
    // The end is exclusive: indexes 1 to 6 are the field players and 7 to 9 the alternates.
    team->players.assign(playerIds.begin() + 1, playerIds.begin() + 7);
    team->alternatePlayers.assign(playerIds.begin() + 7, playerIds.begin() + kLineUp);
    // Cards keep the order of players, not that of the line-up, and an id without a card is passed
    // over. The result can thus be shorter than the line-up and must not be indexed by position.
    for (const auto& card : players)
        if (std::find(playerIds.begin(), playerIds.end(), card->playerId) != playerIds.end()) team->playerDatas.push_back(card);
    return team;
}

const std::vector<std::string>& RemoteUserData::GetTeamPlayersArray(int teamIndex) const {
    return teamIndex == 0 ? team1PlayerIds : teamIndex == 1 ? team2PlayerIds : team3PlayerIds;
}

// The index also tells the role: 0 is the goalkeeper, 1 to 6 are field players, and 7 to 9
// alternates.
int RemoteUserData::GetPlayerIndexOnTeam(std::string_view playerId, int teamIndex) const {
    const auto& ids = GetTeamPlayersArray(teamIndex);
    const auto found = std::find(ids.begin(), ids.end(), playerId);
    return found == ids.end() ? -1 : static_cast<int>(found - ids.begin());
}

std::shared_ptr<PlayerDataProps> RemoteUserData::GetPlayerData(std::string_view playerId) const {
    // Ids are compared through SameId here, but with plain equality in the line-up searches above.
    const auto found = std::find_if(players.begin(), players.end(), [&](const auto& card) { return SameId(card->playerId, playerId); });
    return found == players.end() ? nullptr : *found;
}

std::string RemoteUserData::GetUserDescription() const {
    return Format("User: {0}\nLevel: {1}\nPlayers {2}\n", userName, userLevel, players.size());
}

}   // namespace korvanta
