#pragma once
#include <array>
#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "game/identity/vocabulary.h"
#include "game/squad/vocabulary.h"

namespace korvanta {

class PlayerDataProps;

// One side of a match: its name, kit, formation and line-up. Slot 0 keeps goal, 1 to 6 are on the pitch, 7 to 9 on the
// bench. The user's side brings his cards, the same ones as in his squad; teams of the catalog bring ids alone.
class TeamData {
public:
    static constexpr int START_PLAYERS = 7;

    std::shared_ptr<PlayerDataProps> GetPlayerDataProps(std::string_view id) const;   // null when he is not in the line-up
    bool IsCaptain(std::string_view playerId);   // of the squad, as long as nobody was chosen for this line-up
    void SetCaptain(std::string_view playerId) { captain = playerId; }
    bool CanUseAllStartPlayers() const;
    bool HasEnoughReadyPlayers() const;   // seven, wherever they sit
    bool IsSomeOneWorkingOut() const;
    bool HasReachedMaximumInjuredInTheMatch() const;   // also by those who came injured
    void ClearSubstitutedPlayers() { playersSubstituted.clear(); }
    void AddSubstitutedPlayer(std::string_view playerId) { playersSubstituted.emplace_back(playerId); }
    // Changes every starter who cannot play for somebody from the bench, the likeliest first. All or nothing.
    bool ReplaceDisabledPlayers();
    void ResetTeam();   // the ids follow the cards
    // By which the pictures of its shirts are called.
    const std::string& ShirtsId() const { return changeKit.empty() ? teamId : changeKit; }

    std::string teamId, teamName;
    AlignmentType defAlignment = AlignmentType::Balanced;
    std::int32_t shirtPattern = 0, shirtColor1 = 0, shirtColor2 = 0;
    std::int32_t gkShirtPattern = 0, gkShirtColor1 = 0, gkShirtColor2 = 0;
    std::int32_t shortColor = 0, socksColor = 0, gkShortColor = 0, gkSocksColor = 0;
    std::string changeKit;   // what it wears in this match when that is not its own kit
    std::string emblemId;
    std::string emblemDataJson;   // of a crest of its own
    EmblemAlignment emblemAlignment = EmblemAlignment::None;
    std::int32_t shirtLogoNum = 0, sponsorLogoId = 0, sponsorId = 0;   // nobody's
    std::vector<std::string> players;                                  // slots 1 to 6
    std::string goalKeeper;
    std::vector<std::string> alternatePlayers;   // slots 7 to 9
    std::string captain;
    std::vector<std::shared_ptr<PlayerDataProps>> playerDatas;   // slots 0 to 9, or empty
    std::vector<std::string> playersSubstituted;                 // in this match
};

}   // namespace korvanta
