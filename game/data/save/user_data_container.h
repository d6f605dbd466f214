#pragma once
#include <cstdint>
#include <memory>
#include <string>
#include <string_view>

#include "engine/base/bytes.h"
#include "game/core/engine.h"

namespace korvanta {

class UserDataEmblem;
class UserDataInfo;
class UserDataTeamKit;
class UserDataTeamPlayers;

// The cloud copy of a whole profile: its four sections, whose they are, and which state of the server's copy they grew from.
class UserDataContainer {
public:
    UserDataContainer() = default;
    // Throws std::length_error for a section that its format cannot hold: such a profile is not to be sent.
    UserDataContainer(const UserDataInfo& userDataInfo, const UserDataEmblem& userDataEmblem, const UserDataTeamKit& userDataTeamKit,
                      const UserDataTeamPlayers& userDataTeamPlayers, std::int64_t baseRev, std::int64_t commitH, bool forceUpd);

    std::string ToJson() const;   // in ASCII, and without "[": it travels in an envelope of brackets
    // Throws std::invalid_argument for what is no JSON object, or when a section does not unpack.
    static std::shared_ptr<UserDataContainer> CreateFromSeverJSON(std::string_view userDataContainerJson);

    std::int64_t userId = 0;
    std::string socId;
    std::int64_t socType = 0;   // always sent as 0
    std::string teamName;
    std::int64_t trophies = 0;
    Bytes userDataInfoBin, userDataEmblemBin, userDataTeamKitBin, userDataTeamPlayersBin;   // unpacked
    std::int64_t baseRevision = 0;
    std::int64_t commitHash = 0;   // the mark of this upload
    bool forceUpdate = false;      // whatever the server holds
};

}   // namespace korvanta
