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

    std::int64_t GetUserId() const { return userId; }
    void SetUserId(std::int64_t uid) { userId = uid; }
    bool CheckUserId(std::int64_t uid) const { return userId == uid; }

    std::int32_t GetShirtPattern() const { return shirtPattern; }
    void SetShirtPattern(std::int32_t value) { shirtPattern = value; }
    std::int32_t GetShirtColor1() const { return shirtColor1; }
    void SetShirtColor1(std::int32_t value) { shirtColor1 = value; }
    std::int32_t GetShirtColor2() const { return shirtColor2; }
    void SetShirtColor2(std::int32_t value) { shirtColor2 = value; }
    std::int32_t GetGkShirtPattern() const { return gkShirtPattern; }
    void SetGkShirtPattern(std::int32_t value) { gkShirtPattern = value; }
    std::int32_t GetGkShirtColor1() const { return gkShirtColor1; }
    void SetGkShirtColor1(std::int32_t value) { gkShirtColor1 = value; }
    std::int32_t GetGkShirtColor2() const { return gkShirtColor2; }
    void SetGkShirtColor2(std::int32_t value) { gkShirtColor2 = value; }
    std::int32_t GetShortColor() const { return shortColor; }
    void SetShortColor(std::int32_t value) { shortColor = value; }
    std::int32_t GetSocksColor() const { return socksColor; }
    void SetSocksColor(std::int32_t value) { socksColor = value; }
    std::int32_t GetGkShortColor() const { return gkShortColor; }
    void SetGkShortColor(std::int32_t value) { gkShortColor = value; }
    std::int32_t GetGkSocksColor() const { return gkSocksColor; }
    void SetGkSocksColor(std::int32_t value) { gkSocksColor = value; }
    EmblemAlignment GetEmblemAlignment() const { return emblemAlignment; }
    void SetEmblemAlignment(EmblemAlignment value) { emblemAlignment = value; }
    void CopyFromTeamEntry(const TeamEntry& teamEntry);   // all but the crest's place

    std::int64_t userId;
    std::int32_t shirtPattern = 0, shirtColor1 = 0, shirtColor2 = 0;
    std::int32_t gkShirtPattern = 0, gkShirtColor1 = 0, gkShirtColor2 = 0;
    std::int32_t shortColor = 0, socksColor = 0, gkShortColor = 0, gkSocksColor = 0;
    EmblemAlignment emblemAlignment = EmblemAlignment::None;
};

}   // namespace korvanta
