#pragma once
#include <cstdint>
#include <memory>

#include "game/data/save/profile_section.h"
#include "game/identity/vocabulary.h"

namespace korvanta {

class TeamEntry;
class UserDataOld;

// The club's kit. Colours are packed by ColorEx.
class UserDataTeamKit : public ProfileSection {
public:
    explicit UserDataTeamKit(std::int64_t uid) : userId(uid) {}
    static std::shared_ptr<UserDataTeamKit> CreateForNewUser(std::int64_t uid);   // dressed as the catalog's "default" team
    static std::shared_ptr<UserDataTeamKit> ConvertFromUserDataLegacy(const UserDataOld& userDataOld);

    bool SaveToLocal();
    static std::shared_ptr<UserDataTeamKit> ReadFromLocal();
    void MendLimits();
    void CopyFromTeamEntry(const TeamEntry& teamEntry);   // all but the crest's place

    std::int64_t userId;
    std::int32_t shirtPattern = 0, shirtColor1 = 0, shirtColor2 = 0;
    std::int32_t gkShirtPattern = 0, gkShirtColor1 = 0, gkShirtColor2 = 0;
    std::int32_t shortColor = 0, socksColor = 0, gkShortColor = 0, gkSocksColor = 0;
    EmblemAlignment emblemAlignment = EmblemAlignment::None;
};

}   // namespace korvanta
