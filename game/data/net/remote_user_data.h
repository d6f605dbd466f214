#pragma once
#include <array>
#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/fields.h"
#include "game/core/engine.h"
#include "game/identity/vocabulary.h"

namespace korvanta {

class PlayerDataProps;
class TeamData;

// Another user's public team, as the game server hands it out.
class RemoteUserData {
public:
    static void Describe(Fields<RemoteUserData>& f);   // all but the cards
    std::string ToJson() const;
    static std::shared_ptr<RemoteUserData> FromJson(std::string_view json);   // throws for what is no such record

    // A saved line-up, 0 to 2, made into a team; null for any other number.
    std::shared_ptr<TeamData> GetTeamData(int teamNum);
    int GetPlayerIndexOnTeam(std::string_view playerId, int teamIndex) const;   // -1 when he is not in it
    const std::vector<std::string>& GetTeamPlayersArray(int teamIndex) const;
    std::shared_ptr<PlayerDataProps> GetPlayerData(std::string_view playerId) const;
    std::string GetUserDescription() const;

    std::string userId;   // the team's id too
    std::string userName = "Your Name";
    std::string socialPlatformId;
    std::string teamName = "Your Team";
    std::int32_t userLevel = 0, userXP = 0;
    std::string emblemDataJson;
    std::vector<std::shared_ptr<PlayerDataProps>> players;
    std::string emblemId;
    std::int32_t shirtPattern = 0, shirtColor1 = 0, shirtColor2 = 0;
    std::int32_t gkShirtPattern = 0, gkShirtColor1 = 0, gkShirtColor2 = 0;
    std::int32_t shortColor = 0, socksColor = 0, gkShortColor = 0, gkSocksColor = 0;
    EmblemAlignment emblemAlignment = EmblemAlignment::None;
    std::int32_t shirtLogoId = 0, sponsorId = 0;
    std::array<std::int32_t, 3> defFormations{};
    std::vector<std::string> team1PlayerIds, team2PlayerIds, team3PlayerIds;   // goalkeeper, six field players, three alternates

private:
    std::shared_ptr<TeamData> GetTeamData(const std::vector<std::string>& playerIds, std::int32_t alignment);
};

}   // namespace korvanta
