#pragma once
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "game/identity/vocabulary.h"
#include "game/squad/vocabulary.h"

namespace korvanta {

class PlayerDataProps;

// One side of a match or a line-up: who plays, in what. Slot 0 is the keeper, 1 to 6 are on the field, 7 to 9 alternates.
class TeamData {
public:
    std::string teamId, teamName;
    AlignmentType defAlignment = AlignmentType::Balanced;
    std::int32_t shirtPattern = 0, shirtColor1 = 0, shirtColor2 = 0;
    std::int32_t gkShirtPattern = 0, gkShirtColor1 = 0, gkShirtColor2 = 0;
    std::int32_t shortColor = 0, socksColor = 0, gkShortColor = 0, gkSocksColor = 0;
    std::string emblemId;
    std::string emblemDataJson;   // of a crest that no catalog has
    EmblemAlignment emblemAlignment = EmblemAlignment::None;
    std::vector<std::string> players;            // 6 ids
    std::string goalKeeper;
    std::vector<std::string> alternatePlayers;   // 3 ids
    std::string captain;                         // empty while nobody has asked
    std::vector<std::shared_ptr<PlayerDataProps>> playerDatas;   // the user's own 10 cards; empty for teams of the catalog
    std::vector<std::string> playersSubstituted;                 // in this match
};

}   // namespace korvanta
