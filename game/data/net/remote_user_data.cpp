#include "game/data/net/remote_user_data.h"

#include "engine/base/seam.h"

namespace korvanta {

std::string RemoteUserData::ToJson() const { return SEAM("write the record's JSON form"), "{}"; }
std::shared_ptr<RemoteUserData> RemoteUserData::FromJson(std::string_view) { return SEAM("read the record's JSON form"), std::make_shared<RemoteUserData>(); }

}   // namespace korvanta
