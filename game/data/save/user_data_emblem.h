#pragma once
#include <cstdint>
#include <memory>
#include <string>
#include <utility>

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

    std::int64_t GetUserId() const { return userId; }
    void SetUserId(std::int64_t uid) { userId = uid; }
    bool CheckUserId(std::int64_t uid) const { return userId == uid; }

    const SavedText& GetEmblemId() const { return emblemId; }
    void SetEmblemId(SavedText eid) { emblemId = std::move(eid); }
    const SavedText& GetEmblemDataJson() const { return emblemDataJson; }
    void SetEmblemDataJson(SavedText json) { emblemDataJson = std::move(json); }

    std::int64_t userId;
    SavedText emblemId = SavedText::Absent();
    SavedText emblemDataJson = SavedText::Absent();
};

}   // namespace korvanta
