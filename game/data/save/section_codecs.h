#pragma once
#include <memory>

#include "engine/base/bytes.h"
#include "game/core/engine.h"

// The bytes of the profile's sections, as they are stored and sent. Writers throw std::length_error for a section that
// the format cannot hold. Readers give what stood before a cut, with cutOff set, and none for what makes no sense;
// with less than a header they throw std::invalid_argument.
namespace korvanta {

class UserDataEmblem;
class UserDataInfo;
class UserDataTeamKit;
class UserDataTeamPlayers;

struct UserDataInfoWriter {
    static Bytes WriteToStream(const UserDataInfo& udi);
};
struct UserDataInfoReader {
    static std::shared_ptr<UserDataInfo> ReadFromStream(ByteView buffer);
};

struct UserDataEmblemWriter {
    static Bytes WriteToStream(const UserDataEmblem& ude);
};
struct UserDataEmblemReader {
    static std::shared_ptr<UserDataEmblem> ReadFromStream(ByteView buffer);
};

struct UserDataTeamKitWriter {
    static Bytes WriteToStream(const UserDataTeamKit& udtk);
};
struct UserDataTeamKitReader {
    static std::shared_ptr<UserDataTeamKit> ReadFromStream(ByteView buffer);
};

struct UserDataTeamPlayersWriter {
    static Bytes WriteToStream(const UserDataTeamPlayers& udtp);
};
struct UserDataTeamPlayersReader {
    static std::shared_ptr<UserDataTeamPlayers> ReadFromStream(ByteView buffer);
};

}   // namespace korvanta
