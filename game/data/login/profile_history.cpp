#include "game/data/login/profile_history.h"

#include <algorithm>
#include <array>
#include <bit>

#include "engine/base/clock.h"
#include "engine/base/files.h"
#include "engine/base/text.h"
#include "game/career/events/event_challenge_manager.h"
#include "game/core/string_util.h"
#include "game/data/login/user_data_manager.h"
#include "game/data/save/section_codecs.h"
#include "game/data/save/user_data_container.h"
#include "game/data/save/user_data_emblem.h"
#include "game/data/save/user_data_info.h"
#include "game/data/save/user_data_team_kit.h"
#include "game/data/save/user_data_team_players.h"
#include "game/data/storage/local_storage.h"
#include "game/squad/cards/player_data_props.h"
#include "game/store/booster_pack_slots.h"

namespace korvanta {

constexpr std::array kKeys = {UserDataManager::USERDATA_INFO_BIN, UserDataManager::USERDATA_EMBLEM_BIN,
                              UserDataManager::USERDATA_TEAMKIT_BIN, UserDataManager::USERDATA_TEAMPLAYERS_BIN};
using Checksums = std::array<std::uint32_t, kKeys.size()>;

static LocalStorage& Store() { return LocalStorage::Instance(); }

// --- what was played ---

// Energies come back, and packs become ready, though nobody plays.
static void LetTimePass(UserDataInfo& club) {
    club.currentOpenedEventEnergies = 0, club.currentOpenedEventIsRecoveringEnergy = false;
    club.currentOpenedEventEnergyRecoverTime = 0;
    if (club.slotActive != -1) AddSlotReadyToOpen(club, club.slotActive);
    ResetBoosterPackSlotActive(club);
}

// Without what time and the menu's news change, and whose account it is.
static Bytes PlayedPart(const UserDataInfo& info, bool letsTimePass = true) {
    UserDataInfo played = info;
    if (letsTimePass) LetTimePass(played);
    played.userSessionData = std::make_shared<UserSessionData>();
    played.energyDrinks = 0, played.lastEnergyDrinksCharge = 0;
    played.currentPackOffer = PackOfferType::NONE, played.currentPackOfferStartTime = 0;
    played.eventAnnouncementLastDayShown = 0;
    played.userSocId = SavedText(), played.deviceMarks = {};
    return UserDataInfoWriter::WriteToStream(played);
}

static Bytes PlayedPart(const UserDataTeamPlayers& squad) {
    UserDataTeamPlayers played = squad;
    for (auto& card : played.players) {
        card = std::make_shared<PlayerDataProps>(*card);
        card->stamina = card->matchStamina = 1, card->staminaUpdateTimeStampTicks = 0;
        card->injuryType = 0, card->injureStartTimeTicks = 0, card->injureDurationInSeconds = 0;
        card->suspensionStartTimeTicks = 0, card->suspensionDurationInSeconds = 0;
    }
    return UserDataTeamPlayersWriter::WriteToStream(played);
}

// None of a game that has grown out of its format: it equals none that was ever stored or sent.
static std::optional<Checksums> Played(const ProfileSections& game) {
    if (!game.Fit()) return std::nullopt;
    return Checksums{Crc32(PlayedPart(*game.info)), Crc32(UserDataEmblemWriter::WriteToStream(*game.emblem)),
                     Crc32(UserDataTeamKitWriter::WriteToStream(*game.teamKit)), Crc32(PlayedPart(*game.teamPlayers))};
}

bool ProfileHistory::IsSameGame(const ProfileSections& one, const ProfileSections& other) {
    const auto played = Played(one);
    return played && played == Played(other);
}

void ProfileHistory::SetUnplayed(const ProfileSections& local) {
    const auto now = Played(local);
    if (!now) return;
    std::string text;
    for (const std::uint32_t sum : *now) text += ToText(std::int64_t{sum}) + ",";
    Store().SetString(UNPLAYED_KEY, text);
}

static bool IsLost(const char* sectionKey) { return Store().GetString(ProfileHistory::LOST_KEY, "").find(sectionKey) != std::string::npos; }

bool ProfileHistory::IsUnplayed(const ProfileSections& local) {
    const auto before = Split(Store().GetString(UNPLAYED_KEY, ""), ",");
    const auto now = Played(local);
    if (!now || before.size() < now->size()) return false;
    for (std::size_t i = 0; i < now->size(); ++i) {
        const auto sum = ParseInteger(before[i]);
        if (sum == (*now)[i] || IsLost(kKeys[i])) continue;
        // Earlier versions of the game have stored the first with what time changes.
        if (i > 0 || sum != Crc32(PlayedPart(*local.info, false))) return false;
    }
    return true;
}

// --- marks ---

// A copied data folder is another device from then on.
static std::int64_t ThisDevice() {
    constexpr const char* kKey = "uddevice";
    const std::string place = "@" + DataFolder().string(), known = Store().GetString(kKey, "");
    if (known.ends_with(place))
        if (const auto device = ParseInteger(known.substr(0, known.size() - place.size()))) return *device;
    std::array<std::uint8_t, 8> bytes;
    FillRandom(bytes);
    const auto device = std::bit_cast<std::int64_t>(bytes);
    Store().SetString(kKey, ToText(device) + place);
    return device;
}

static DeviceMark& MarkOf(std::int64_t device, UserDataInfo& info) {
    for (DeviceMark& mark : info.deviceMarks)
        if (mark.device == device) return mark;
    return info.deviceMarks.emplace_back(DeviceMark{device, 0});
}

// Whoever plays on another device each time would fill his profile with them: it keeps the latest.
constexpr std::size_t kMostMarks = 64;

static void ForgetOldest(UserDataInfo& info) {
    auto& marks = info.deviceMarks;
    while (marks.size() > kMostMarks) marks.erase(std::ranges::min_element(marks, {}, &DeviceMark::played));
}

static bool HasGrownFrom(const UserDataInfo& earlier, const UserDataInfo& later) {
    const auto& marks = later.deviceMarks;
    const std::int64_t forgotten = marks.size() < kMostMarks ? 0 : std::ranges::min(marks, {}, &DeviceMark::played).played;
    return std::ranges::all_of(earlier.deviceMarks, [&](const DeviceMark& old) {
        return old.played <= forgotten ||
               std::ranges::any_of(marks, [&](const DeviceMark& mark) { return mark.device == old.device && mark.played >= old.played; });
    });
}

static void Touch(UserDataInfo& info) {
    auto& played = MarkOf(ThisDevice(), info).played;
    played = std::max(played + 1, Clock::LocalNow().Ticks());   // the clock may have been set back
    ForgetOldest(info);
}

void ProfileHistory::Sign(const ProfileSections& local) {
    MarkOf(ThisDevice(), *local.info);   // also of a game that was never played: it then has no other
    ForgetOldest(*local.info);
    if (IsUnplayed(local)) return;
    Touch(*local.info);
    SetUnplayed(local);
}

bool ProfileHistory::Supersede(const ProfileSections& chosen, const ProfileSections& other) {
    if (HasGrownFrom(*other.info, *chosen.info)) return false;
    for (const DeviceMark& mark : other.info->deviceMarks) {
        auto& known = MarkOf(mark.device, *chosen.info).played;
        known = std::max(known, mark.played);
    }
    Touch(*chosen.info);   // another device may have decided otherwise
    return true;
}

// --- damaged sections ---

void ProfileHistory::RememberLost(const char* sectionKey, std::uint32_t madeAnew) {
    Store().SetString(LOST_KEY, Store().GetString(LOST_KEY, "") + Format("{0}={1},", sectionKey, madeAnew));
}

// They stay as they are where they belong to another player, or have been changed since.
void ProfileHistory::Restore(const UserDataContainer& copy, const ProfileSections& server, ProfileSections& local) {
    const std::string lost = Store().GetString(LOST_KEY, "");
    if (lost.empty() || server.info->userId != local.info->userId) return;
    const auto isLost = [&](const char* key, const Bytes& now) { return lost.find(Format("{0}={1},", key, Crc32(now))) != lost.npos; };
    Log::Info("[UserData] What was damaged is taken from the server's copy");
    if (isLost(kKeys[0], UserDataInfoWriter::WriteToStream(*local.info))) {
        local.info = server.info;
        // Its marks are lost, too. Unless the copy is what was sent from here, the other sections may be older than it.
        if (copy.commitHash != UserDataManager::Instance().ReadCommitHash()) local = server;
    }
    if (isLost(kKeys[1], UserDataEmblemWriter::WriteToStream(*local.emblem))) local.emblem = server.emblem;
    if (isLost(kKeys[2], UserDataTeamKitWriter::WriteToStream(*local.teamKit))) local.teamKit = server.teamKit;
    if (isLost(kKeys[3], UserDataTeamPlayersWriter::WriteToStream(*local.teamPlayers))) local.teamPlayers = server.teamPlayers;
    local.Link();
}

// --- two states ---

static ProfileHistory::Copy Compare(const UserDataContainer& copy, const UserDataInfo& server, const ProfileSections& local) {
    using enum ProfileHistory::Copy;
    UserDataManager& manager = UserDataManager::Instance();
    const std::int64_t localHash = manager.ReadCommitHash();
    if (copy.commitHash == localHash) return Same;
    const bool isLater = copy.commitHash > localHash;   // both are the moments when they were sent
    if (server.deviceMarks.empty()) {
        // Sent by an older version of the game, which tells no more than its revision.
        if (copy.baseRevision == manager.GetBaseRevision()) return Older;
        return isLater && ProfileHistory::IsUnplayed(local) ? Newer : Apart;
    }
    const bool isOlder = HasGrownFrom(server, *local.info), isNewer = HasGrownFrom(*local.info, server);
    // Neither was played on, but a start may have brought a present: more visits count, and else the later copy. No event's match
    // is broken off for that.
    const int visitsThere = server.userSessionData->sessionNumber, visitsHere = local.info->userSessionData->sessionNumber;
    const bool isAhead = visitsThere == visitsHere ? isLater : visitsThere > visitsHere && !EventChallengeManager::IsPlayingEvent();
    if (isNewer && (isAhead || !isOlder) && ProfileHistory::IsUnplayed(local)) return Newer;
    return isOlder ? Older : Apart;
}

ProfileHistory::Copy ProfileHistory::Judge(const UserDataContainer& copy, const ProfileSections& server, ProfileSections& local) {
    Restore(copy, server, local);
    const Copy result = Compare(copy, *server.info, local);
    Store().DeleteKey(LOST_KEY);
    return result;
}

}   // namespace korvanta
