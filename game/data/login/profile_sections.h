#pragma once
#include <array>
#include <memory>

#include "game/core/engine.h"

namespace korvanta {

class UserDataContainer;
class UserDataEmblem;
class UserDataInfo;
class UserDataTeamKit;
class UserDataTeamPlayers;

// The four records that make up a profile. They are read, stored and replaced together.
struct ProfileSections {
    std::shared_ptr<UserDataInfo> info;
    std::shared_ptr<UserDataEmblem> emblem;
    std::shared_ptr<UserDataTeamKit> teamKit;
    std::shared_ptr<UserDataTeamPlayers> teamPlayers;

    bool IsComplete() const { return info && emblem && teamKit && teamPlayers; }
    void Link() const;   // the squad to its own record and kit
    bool Fit() const;    // into the format they are stored in; logs what is too large

    // None at all when one is missing or makes no sense: half a profile is worse than the other copy.
    static ProfileSections ReadFromLocal();
    static ProfileSections Decode(const UserDataContainer& copy);

private:
    ProfileSections Ready() const;   // to become current
};

// How many cards the squad has of each quality, from the lowest.
std::array<int, 5> CountCardsByQuality(const UserDataTeamPlayers& squad);

}   // namespace korvanta
