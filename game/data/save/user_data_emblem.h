#pragma once
#include <cstdint>
#include <memory>
#include <string>

#include "game/data/save/profile_section.h"
#include "game/data/save/saved.h"

namespace korvanta {

class UserDataOld;

// The club's crest: the id of one from the catalog, and what the player made of it as JSON.
class UserDataEmblem : public ProfileSection {
public:
    explicit UserDataEmblem(std::int64_t uid) : userId(uid) {}
    static std::shared_ptr<UserDataEmblem> CreateForNewUser(std::int64_t uid);   // that of the catalog's "default" team
    static std::shared_ptr<UserDataEmblem> ConvertFromUserDataLegacy(const UserDataOld& userDataOld);

    bool SaveToLocal();
    static std::shared_ptr<UserDataEmblem> ReadFromLocal();

    std::int64_t userId;
    SavedText emblemId = SavedText::Absent();
    SavedText emblemDataJson = SavedText::Absent();
};

}   // namespace korvanta
