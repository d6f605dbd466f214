#include "game/data/login/profile_sections.h"

#include "engine/base/guard.h"
#include "game/data/save/section_codecs.h"
#include "game/data/save/user_data_container.h"
#include "game/data/save/user_data_emblem.h"
#include "game/data/save/user_data_info.h"
#include "game/data/save/user_data_team_kit.h"
#include "game/data/save/user_data_team_players.h"
#include "game/squad/cards/player_data_props.h"

namespace korvanta {

void ProfileSections::Link() const {
    if (!teamPlayers) return;
    teamPlayers->userDataInfo = info;
    teamPlayers->userDataTeamKit = teamKit;
}

bool ProfileSections::Fit() const {
    try {
        if (info) UserDataInfoWriter::WriteToStream(*info);
        if (emblem) UserDataEmblemWriter::WriteToStream(*emblem);
        if (teamKit) UserDataTeamKitWriter::WriteToStream(*teamKit);
        if (teamPlayers) UserDataTeamPlayersWriter::WriteToStream(*teamPlayers);
        return true;
    } catch (const std::length_error& failure) {
        Log::Error("[UserData] The profile cannot be saved, its last state stays: {0}", failure.what());
        return false;
    }
}

ProfileSections ProfileSections::ReadFromLocal() {
    ProfileSections read;
    Guard("Reading the stored profile", [&read] {
        read = {UserDataInfo::ReadFromLocal(), UserDataEmblem::ReadFromLocal(), UserDataTeamKit::ReadFromLocal(),
                UserDataTeamPlayers::ReadFromLocal()};
    });
    return read.Ready();
}

ProfileSections ProfileSections::Decode(const UserDataContainer& copy) {
    ProfileSections read;
    Guard("Decoding the server's copy of the profile", [&read, &copy] {
        ProfileSections decoded{UserDataInfoReader::ReadFromStream(copy.userDataInfoBin),
                                UserDataEmblemReader::ReadFromStream(copy.userDataEmblemBin),
                                UserDataTeamKitReader::ReadFromStream(copy.userDataTeamKitBin),
                                UserDataTeamPlayersReader::ReadFromStream(copy.userDataTeamPlayersBin)};
        if (!decoded.IsComplete() || decoded.info->cutOff || decoded.emblem->cutOff || decoded.teamKit->cutOff ||
            decoded.teamPlayers->cutOff)
            throw std::invalid_argument("a section is missing or cut off");
        // The copy's own fields overrule those in the section.
        decoded.info->trophies = static_cast<std::int32_t>(copy.trophies);
        decoded.info->teamName = copy.teamName;
        read = std::move(decoded);
    });
    return read.Ready();
}

ProfileSections ProfileSections::Ready() const {
    if (!IsComplete()) return {};
    info->MendLimits();
    teamKit->MendLimits();
    teamPlayers->MendLimits();
    Link();
    return *this;
}

std::array<int, 5> CountCardsByQuality(const UserDataTeamPlayers& squad) {
    std::array<int, 5> cards{};
    for (const auto& card : squad.players)
        if (const auto quality = static_cast<std::size_t>(card->GetQuality()); quality < cards.size()) ++cards[quality];
    return cards;
}

}   // namespace korvanta
