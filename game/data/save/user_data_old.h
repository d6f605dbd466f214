#pragma once
#include <array>
#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "game/data/save/user_data_info.h"
#include "game/identity/vocabulary.h"

namespace korvanta {

class PlayerDataProps;

// The profile as the first games stored it: one JSON object with crest, kit and squad in it. It is read once, made into
// today's four sections, and deleted. What both formats have lies in the fields of today's profile.
class UserDataOld : public UserDataInfo {
public:
    static void Describe(Fields<UserDataOld>& f);
    UserDataOld();
    static std::shared_ptr<UserDataOld> FromStoredText(std::string_view base64);   // throws for what is no such profile

    std::vector<std::shared_ptr<PlayerDataProps>> players;
    SavedText captainId, emblemDataJson = SavedText::Absent(), emblemId = SavedText::Absent();
    std::int32_t shirtPattern = 0, shirtColor1 = 0, shirtColor2 = 0;
    std::int32_t gkShirtPattern = 0, gkShirtColor1 = 0, gkShirtColor2 = 0;
    std::int32_t shortColor = 0, socksColor = 0, gkShortColor = 0, gkSocksColor = 0;
    EmblemAlignment emblemAlignment = EmblemAlignment::None;
    std::array<std::int32_t, 3> defFormations{};
    std::vector<std::string> team1PlayerIds;   // two more line-ups are not taken over
};

}   // namespace korvanta
