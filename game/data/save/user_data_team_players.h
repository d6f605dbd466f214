#pragma once
#include <cstdint>
#include <memory>
#include <string>
#include <string_view>

#include "game/data/save/profile_section.h"
#include "game/data/save/saved.h"
#include "game/squad/vocabulary.h"

namespace korvanta {

class PlayerAppearance;
class PlayerDataProps;
class TeamData;
class UserDataInfo;
class UserDataOld;
class UserDataTeamKit;

// The squad: every owned card, the captain, the line-up and its formation.
class UserDataTeamPlayers : public ProfileSection {
public:
    explicit UserDataTeamPlayers(std::int64_t uid) : userId(uid) {}
    UserDataTeamPlayers(std::shared_ptr<UserDataInfo> userDataInfo, std::shared_ptr<UserDataTeamKit> userDateTeamKit);
    // With the ten players of a new club, in their places.
    static std::shared_ptr<UserDataTeamPlayers> CreateForNewUser(std::shared_ptr<UserDataInfo> userDataInfo,
                                                                 std::shared_ptr<UserDataTeamKit> userDateTeamKit);
    static std::shared_ptr<UserDataTeamPlayers> ConvertFromUserDataLegacy(const UserDataOld& userDataOld,
                                                                          std::shared_ptr<UserDataInfo> userDataInfo,
                                                                          std::shared_ptr<UserDataTeamKit> userDateTeamKit);

    bool SaveToLocal();
    static std::shared_ptr<UserDataTeamPlayers> ReadFromLocal();
    void MendLimits();

    // Line-up: slot 0 the keeper, 1 to 6 on the field, 7 to 9 alternates.
    void SaveTeam(SavedList<std::string> teamIds, AlignmentType defForm);
    bool IsCaptain(std::string_view playerId) const;
    int GetPlayerIndexOnTeam(std::string_view playerId) const;   // -1 when he is not in the line-up
    bool IsOnlyReservePlayer(std::string_view playerId) const { return GetPlayerIndexOnTeam(playerId) == -1; }

    // Cards
    std::shared_ptr<PlayerDataProps> GetPlayerData(std::string_view playerId) const;
    bool HasPlayer(std::string_view playerId) const;
    void AddPlayer(std::string_view playerId);                        // nobody when the catalog does not know him
    void AddPlayer(const std::shared_ptr<PlayerDataProps>& player);   // one already owned gains experience instead
    void RemovePlayer(std::shared_ptr<PlayerDataProps> playerData);   // a reserve takes his place
    int GetGoalkeepersAmount() const;
    std::string GetPlayerIds() const;   // "a, b, c"
    std::shared_ptr<TeamData> GetTeamData() const { return GetTeamData(teamPlayerIds, defFormation); }
    std::shared_ptr<TeamData> GetTeamData(const SavedList<std::string>& playerIds, AlignmentType alignment) const;

    // For menus and mini-games; none when no card fits.
    std::shared_ptr<PlayerAppearance> GetRandomOutfieldPlayer() const { return GetRandomAppearance(false); }
    std::shared_ptr<PlayerAppearance> GetRandomGoalkeeper() const { return GetRandomAppearance(true); }
    std::shared_ptr<PlayerAppearance> GetFirstPlayer() const;
    std::shared_ptr<PlayerDataProps> GetRandomPlayerData() const;

    // When the catalog's levels have changed, cards are brought back into them.
    void SetMaxPlayerAbsXPQuality();
    void RefreshPlayersLevelIfNecessary();

    void ResetAllPlayersData();       // for developers
    void RemoveAllReservePlayers();   // for developers

    std::int64_t userId;
    SavedList<std::shared_ptr<PlayerDataProps>> players;   // in the order they came
    SavedText captainId;
    SavedList<std::string> teamPlayerIds = decltype(teamPlayerIds)::Absent();
    AlignmentType defFormation = AlignmentType::Balanced;
    SavedList<std::int32_t> maxPlayerAbsXpByQuality = decltype(maxPlayerAbsXpByQuality)::Absent();   // the catalog's, when last seen

    // Newly collected cards go into the album of the one, teams are dressed in the other.
    std::shared_ptr<UserDataInfo> userDataInfo;
    std::shared_ptr<UserDataTeamKit> userDataTeamKit;

private:
    std::shared_ptr<PlayerAppearance> GetRandomAppearance(bool goalKeeper) const;
    void AddRandomReservePlayerToTeam(int playerIndex);
};

}   // namespace korvanta
