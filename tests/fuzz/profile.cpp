#include <stdexcept>

#include "engine/base/log.h"
#include "game/core/string_util.h"
#include "game/data/catalog/user_level_progress.h"
#include "game/data/save/profile_section.h"
#include "game/data/save/section_codecs.h"
#include "game/data/save/user_data_container.h"
#include "game/data/save/user_data_emblem.h"
#include "game/data/save/user_data_info.h"
#include "game/data/save/user_data_old.h"
#include "game/data/save/user_data_team_kit.h"
#include "game/data/save/user_data_team_players.h"
#include "game/squad/cards/player_level_progress.h"

using namespace korvanta;

// Whatever a store or a server may hold for a profile. The first byte chooses the decoder. What was read must be fit to
// be written, and what was written to be read.
//
// Watches game/data/save/section_codecs.cpp game/data/save/block_codec.cpp game/data/save/profile_section.cpp
// game/data/save/user_data_container.cpp game/data/save/user_data_old.cpp engine/base/json.cpp
template <class Section, class Reader, class Writer> static void Check(ByteView bytes) {
    const auto section = Reader::ReadFromStream(bytes);
    if (!section) return;
    if constexpr (requires { section->MendLimits(); }) section->MendLimits();
    const Bytes written = Writer::WriteToStream(*section);
    const auto again = Reader::ReadFromStream(written);
    if (!again || again->cutOff || Writer::WriteToStream(*again) != written) std::abort();
}

extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* data, std::size_t size) {
    static const bool ready = [] {
        Log::SetQuiet(true);
        return UserLevelProgressMasterList::Instance().Init(1, 1,
                                                            R"([{"RequiredXP":100,"MaxEnergy":5},{"RequiredXP":150,"MaxEnergy":6}])") &&
               PlayerLevelProgressMasterList::Instance().Init(
                   1, 1, R"([{"AbsLevel":1,"RequiredXP":10},{"PlayerQuality":1,"AbsLevel":2,"RequiredXP":10},
                   {"PlayerQuality":2,"AbsLevel":3,"RequiredXP":10},{"PlayerQuality":3,"AbsLevel":4,"RequiredXP":10},{"PlayerQuality":4,"AbsLevel":5}])");
    }();
    if (!ready || size == 0) return 0;
    const ByteView bytes(data + 1, size - 1);
    try {
        switch (data[0] % 7) {
            case 0: Check<UserDataInfo, UserDataInfoReader, UserDataInfoWriter>(bytes); break;
            case 1: Check<UserDataEmblem, UserDataEmblemReader, UserDataEmblemWriter>(bytes); break;
            case 2: Check<UserDataTeamKit, UserDataTeamKitReader, UserDataTeamKitWriter>(bytes); break;
            case 3: Check<UserDataTeamPlayers, UserDataTeamPlayersReader, UserDataTeamPlayersWriter>(bytes); break;
            case 4: UnpackSection(AsText(bytes)); break;
            case 5: UserDataContainer::CreateFromSeverJSON(UserDataContainer::CreateFromSeverJSON(AsText(bytes))->ToJson()); break;
            default:
                UserDataInfoWriter::WriteToStream(
                    *UserDataInfo::ConvertFromUserDataLegacy(*UserDataOld::FromStoredText(StringUtil::EncodeTo64(bytes))));
        }
    } catch (const std::invalid_argument&) {
    } catch (const std::length_error&) {
    }
    return 0;
}
