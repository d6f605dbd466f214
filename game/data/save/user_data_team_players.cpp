/*
 * Keeps the cards that a user owns and the line-up made from them. players holds the cards;
 * teamPlayerIds names some of them by id, goalkeeper first, then the other starters, then the
 * bench. The captain should be one of the starters, so whoever changes cards or places has to mend
 * him afterwards, as RemovePlayer and MendLimits do. Levels and experience are measured against
 * PlayerLevelProgressMasterList. maxPlayerAbsXpByQuality remembers its limits, so that
 * RefreshPlayersLevelIfNecessary can tell how far the table has moved.
 */
#include "game/data/save/user_data_team_players.h"

#include <algorithm>
#include <ranges>

#include "engine/base/random.h"
#include "engine/base/text.h"
#include "game/app/game_loader.h"
#include "game/core/cheats.h"
#include "game/core/mini_json_utils.h"
#include "game/core/string_util.h"
#include "game/data/catalog/game_constants.h"
#include "game/data/login/user_data_manager.h"
#include "game/data/save/section_codecs.h"
#include "game/data/save/user_data_info.h"
#include "game/data/save/user_data_team_kit.h"
#include "game/identity/players/player_appearance.h"
#include "game/progress/missions/manager_actions_tracker.h"
#include "game/squad/album.h"
#include "game/squad/cards/player_data_props.h"
#include "game/squad/cards/player_level_progress.h"
#include "game/squad/cards/player_portrait.h"
#include "game/squad/cards/player_properties.h"
#include "game/squad/cards/team_data.h"
#include "game/squad/development/scouting.h"

namespace korvanta {

constexpr std::size_t kQualities = static_cast<std::size_t>(PlayerQuality::TOTAL_AMOUNT);

// userId has to be declared before userDataInfo in the class: members are initialised in the order
// of their declaration, and info is null once it has been moved. Info must not be null on entry.
UserDataTeamPlayers::UserDataTeamPlayers(std::shared_ptr<UserDataInfo> info, std::shared_ptr<UserDataTeamKit> kit)
    : userId(info->userId), userDataInfo(std::move(info)), userDataTeamKit(std::move(kit)) {}

// Whoever keeps the goal leads a team that its captain has left.
static void MendCaptain(UserDataTeamPlayers& squad) {
    const auto starters = squad.teamPlayerIds | std::views::take(UserDataInfo::START_PLAYERS_AMOUNT);
    // A captain on the bench does not count. Empty places are skipped, so that an empty captainId
    // cannot pass for a captain who is present.
    const bool hasCaptain = std::ranges::any_of(starters, [&squad](const auto& id) { return !id.empty() && squad.IsCaptain(id); });
    if (!hasCaptain && !squad.teamPlayerIds.empty()) squad.captainId = squad.teamPlayerIds.front();
}

std::shared_ptr<UserDataTeamPlayers> UserDataTeamPlayers::CreateForNewUser(std::shared_ptr<UserDataInfo> info,
                                                                           std::shared_ptr<UserDataTeamKit> kit) {
    auto squad = std::make_shared<UserDataTeamPlayers>(std::move(info), std::move(kit));
    auto ids = GameLoader::Instance().GetInitialPlayers();
    for (const auto& id : ids) {
        squad->AddPlayer(id);
        // Has to come after AddPlayer, which is what reports the player as new.
        UserDataManager::Instance().RemoveAsNewPlayer(id);   // the first ones are no news
    }
    // The weakest of the three in front comes last: he is the one whom the coach lets rest.
    auto front = ids | std::views::drop(4) | std::views::take(3);
    // Sorts places 4 to 6 of ids in place, best rating first: 60, 72, 65 becomes 72, 65, 60, and
    // equal ratings keep their order. The cards must have been added by now, because the ratings
    // are read from them, and the line-up is saved after this.
    std::ranges::stable_sort(front, std::greater(), [&](const std::string& id) { return GetRating(squad->GetPlayerData(id)); });
    squad->SaveTeam(ids, AlignmentType::Balanced);
    MendCaptain(*squad);
    return squad;
}

// --- storage ---

bool UserDataTeamPlayers::SaveToLocal() {
    return Store(UserDataManager::USERDATA_TEAMPLAYERS_BIN, "UserDataTeamPlayers",
                 [this] { return UserDataTeamPlayersWriter::WriteToStream(*this); });
}

std::shared_ptr<UserDataTeamPlayers> UserDataTeamPlayers::ReadFromLocal() {
    const auto record = Load(UserDataManager::USERDATA_TEAMPLAYERS_BIN, "UserDataTeamPlayers");
    return record ? UserDataTeamPlayersReader::ReadFromStream(*record) : nullptr;
}

void UserDataTeamPlayers::MendLimits() {
    auto& levels = PlayerLevelProgressMasterList::Instance();
    // Maximum levels are worked out here if the table has rows but no maxima yet. If there are
    // still none, the cards' levels are left as they are.
    if (!levels.HasMaximumLevels() && !levels.Entries().empty()) levels.SetMaximumLevels();
    for (const auto& card : players) {
        // Quality comes before level, because the limits of the level are looked up by quality.
        card->quality = std::clamp(card->quality, PlayerQuality::COMMON, PlayerQuality::MYTHICAL);
        card->playerType = std::clamp(card->playerType, PlayerType::Gk, PlayerType::Fwd);
        if (levels.HasMaximumLevels())
            card->absLevel =
                std::clamp(card->absLevel, levels.GetBaseAbsLevelForQuality(card->quality), levels.GetMaxAbsLevelForQuality(card->quality));
        for (auto* time : {&card->staminaUpdateTimeStampTicks, &card->injureStartTimeTicks, &card->suspensionStartTimeTicks,
                           &card->workingoutStartTimeTicks})
            *time = Clamp(*time, 0, DateTime::kMaxTicks);
    }
    defFormation = std::clamp(defFormation, AlignmentType::Balanced, AlignmentType::Defensive);
    // Places without a player of their own go to reserves.
    teamPlayerIds.resize(UserDataInfo::TEAM_SIZE);
    for (int i = 0; i < UserDataInfo::TEAM_SIZE; ++i) {
        const auto& id = teamPlayerIds[i];
        // The second test finds doubles: in a, b, a the last one has its first index 0, below its
        // own 2, so that place gets a reserve and the earlier one stays.
        if (!HasPlayer(id) || GetPlayerIndexOnTeam(id) < i) AddRandomReservePlayerToTeam(i);
    }
    // Comes last, since the loop may have replaced the captain.
    MendCaptain(*this);
}

// --- line-up ---

void UserDataTeamPlayers::SaveTeam(SavedList<std::string> teamIds, AlignmentType defForm) {
    teamPlayerIds = std::move(teamIds);
    defFormation = defForm;
}

bool UserDataTeamPlayers::IsCaptain(std::string_view playerId) const { return SameId(playerId, captainId); }

int UserDataTeamPlayers::GetPlayerIndexOnTeam(std::string_view playerId) const {
    const auto found = std::ranges::find(teamPlayerIds, playerId);
    return found == teamPlayerIds.end() ? -1 : static_cast<int>(found - teamPlayerIds.begin());
}

// --- cards ---

std::shared_ptr<PlayerDataProps> UserDataTeamPlayers::GetPlayerData(std::string_view playerId) const {
    const auto found = std::ranges::find_if(players, [&](const auto& card) { return SameId(card->playerId, playerId); });
    return found == players.end() ? nullptr : *found;
}

bool UserDataTeamPlayers::HasPlayer(std::string_view playerId) const {
    // Compares ids exactly, whereas GetPlayerData goes by SameId.
    return std::ranges::any_of(players, [&](const auto& card) { return card->playerId == playerId; });
}

void UserDataTeamPlayers::AddPlayer(std::string_view playerId) {
    // An id that the catalog does not know adds nothing, and the caller is not told.
    if (const auto row = PlayerPropertiesMasterList::Instance().GetEntryById(playerId))
        AddPlayer(std::make_shared<PlayerDataProps>(row->Id, row->appearanceId));
}

void UserDataTeamPlayers::AddPlayer(const std::shared_ptr<PlayerDataProps>& player) {
    const auto& levels = PlayerLevelProgressMasterList::Instance();
    // A second copy of a player is not stored but turned into experience for the card already
    // owned. With 100 points and a bonus of 50, the level is looked up for 150.
    if (const auto owned = GetPlayerData(player->playerId)) {
        owned->justAdded = false;
        // Asked before the upgrade, so xpAdded tells whether the card could still grow when the
        // copy came, not whether it can afterwards.
        owned->xpAdded = !owned->HasReachedMaxLevel();
        // All of it counts at once, as a can's does; only a match raises by one level at most.
        const CardLevel grown = levels.GetCardLevel(owned->quality, owned->absXP + GameConstants::GetRepeatedXPBonus(owned->quality));
        const bool isSound = grown.absLevel >= owned->absLevel;   // a damaged table knows no levels
        if (owned->xpAdded && isSound) owned->SetUpgradeData(grown.absLevel, grown.absXP);
        return;
    }
    // He may have waited in a pack or with the scouts while the table of levels changed.
    player->absXP = std::max(player->absXP, levels.GetBaseAbsXPForLevel(player->quality, player->absLevel));
    UserDataManager::Instance().AddNewAcquiredPlayer(player->playerId);
    players.push_back(player);
    player->justAdded = true;

    const auto row = PlayerPropertiesMasterList::Instance().GetEntryById(player->playerId);
    // From here on it is about the album. A collectable player enters playersCards and counts for
    // the mission once. RemovePlayer leaves that list alone, so getting him again later does not
    // count anew.
    if (!row || MiniJSONUtils::GetInt32(row->playerPropsDic, "CollectablePack", 0) == 0 || !userDataInfo ||
        HasCard(*userDataInfo, player->playerId))
        return;
    userDataInfo->playersCards.push_back(player->playerId);
    ManagerActionsTracker::Instance().TrackPlayerMission(MissionActionTypes::COLLECT_PLAYERS, *player);
}

// Holds the card itself: callers may name it by its place in the list.
void UserDataTeamPlayers::RemovePlayer(std::shared_ptr<PlayerDataProps> playerData) {
    // The card leaves the list before a reserve is sought, so it cannot be picked to replace
    // itself.
    std::erase(players, playerData);
    const int place = GetPlayerIndexOnTeam(playerData->playerId);
    if (place == -1) return;
    AddRandomReservePlayerToTeam(place);
    MendCaptain(*this);
}

// The first in the order they came; without any the place keeps whom it had.
void UserDataTeamPlayers::AddRandomReservePlayerToTeam(int playerIndex) {
    const auto reserve = std::ranges::find_if(players, [&](const auto& card) { return IsOnlyReservePlayer(card->playerId); });
    // playerIndex is not checked and has to be a valid place in teamPlayerIds.
    if (reserve != players.end()) teamPlayerIds[playerIndex] = (*reserve)->playerId;
}

int UserDataTeamPlayers::GetGoalkeepersAmount() const {
    return static_cast<int>(std::ranges::count_if(players, [](const auto& card) {
        // The position comes from the catalog, not from the card, so a card without a row there is
        // not counted.
        const auto row = PlayerPropertiesMasterList::Instance().GetEntryById(card->playerId);
        return row && row->playerType == PlayerType::Gk;
    }));
}

std::string UserDataTeamPlayers::GetPlayerIds() const {
    std::vector<std::string> ids;
    for (const auto& card : players) ids.push_back(card->playerId);
    return Join(ids, ", ");
}

// Builds the team for the ids given, which need not be the saved line-up. userDataInfo and
// userDataTeamKit must both be set.
std::shared_ptr<TeamData> UserDataTeamPlayers::GetTeamData(const SavedList<std::string>& playerIds, AlignmentType alignment) const {
    auto team = std::make_shared<TeamData>();
    team->teamId = team->emblemId = ToText(userDataInfo->userId);
    team->teamName = userDataInfo->teamName.empty() ? UserDataInfo::DEFAULT_TEAM_NAME : std::string(userDataInfo->teamName);
    team->defAlignment = alignment;
    const UserDataTeamKit& kit = *userDataTeamKit;
    team->emblemAlignment = kit.emblemAlignment;
    team->shirtPattern = kit.shirtPattern, team->shirtColor1 = kit.shirtColor1, team->shirtColor2 = kit.shirtColor2;
    team->gkShirtPattern = kit.gkShirtPattern, team->gkShirtColor1 = kit.gkShirtColor1, team->gkShirtColor2 = kit.gkShirtColor2;
    team->shortColor = kit.shortColor, team->socksColor = kit.socksColor;
    team->gkShortColor = kit.gkShortColor, team->gkSocksColor = kit.gkSocksColor;

    team->playerDatas.resize(UserDataInfo::TEAM_SIZE);
    for (std::size_t i = 0; i < UserDataInfo::TEAM_SIZE; ++i) {
        // A list that is too short is filled up with empty ids, and what goes beyond TEAM_SIZE is
        // ignored. A place whose id has no card gets null in playerDatas.
        const std::string id = i < playerIds.size() ? playerIds[i] : "";
        team->playerDatas[i] = GetPlayerData(id);
        // Place 0 goes to goalKeeper alone, so index 0 of players is place 1 of the line-up, while
        // playerDatas keeps the places as they are.
        if (i == 0) team->goalKeeper = id;
        else (i < UserDataInfo::START_PLAYERS_AMOUNT ? team->players : team->alternatePlayers).push_back(id);
    }
    return team;
}

// --- random picks ---

std::shared_ptr<PlayerAppearance> UserDataTeamPlayers::GetFirstPlayer() const {
    return players.empty() ? nullptr : players.front()->AppearanceDefinition();
}

std::shared_ptr<PlayerDataProps> UserDataTeamPlayers::GetRandomPlayerData() const {
    return players.empty() ? nullptr : Random::Pick(players);
}

std::shared_ptr<PlayerAppearance> UserDataTeamPlayers::GetRandomAppearance(bool goalKeeper) const {
    const auto fits = [&](const auto& card) {
        const auto look = card->AppearanceDefinition();
        return look && look->isGoalKeeper == goalKeeper;
    };
    // Ten draws can all miss: with one keeper among 20 cards and even odds, they do so in about 60
    // of 100 cases. The search below then takes the first card that fits, so null means that there
    // is none.
    for (int i = 0; i < 10 && !players.empty(); ++i)
        if (const auto card = GetRandomPlayerData(); fits(card)) return card->AppearanceDefinition();
    const auto first = std::ranges::find_if(players, fits);
    return first == players.end() ? nullptr : (*first)->AppearanceDefinition();
}

// --- levels ---

void UserDataTeamPlayers::SetMaxPlayerAbsXPQuality() {
    maxPlayerAbsXpByQuality.assign(kQualities, 0);
    for (std::size_t q = 0; q < kQualities; ++q)
        maxPlayerAbsXpByQuality[q] = PlayerLevelProgressMasterList::Instance().GetMaxAbsXPByQuality(static_cast<PlayerQuality>(q));
}

void UserDataTeamPlayers::RefreshPlayersLevelIfNecessary() {
    const auto& levels = PlayerLevelProgressMasterList::Instance();
    // Leaving here also keeps the remembered limits, so a later call with a sound table can still
    // compare with them.
    if (!levels.HasMaximumLevels()) return;   // a damaged table takes nobody's experience
    // The copy has to be taken before the next line overwrites the limits. If they were not all
    // known, nothing counts as moved, and the cards are merely capped.
    auto before = maxPlayerAbsXpByQuality;
    SetMaxPlayerAbsXPQuality();
    const bool known = before.size() >= kQualities;
    before.resize(kQualities);
    // By how much the last level of a quality begins later on the scale of all experience
    const auto moved = [&](std::size_t quality) { return known ? maxPlayerAbsXpByQuality[quality] - before[quality] : 0; };
    for (const auto& card : players) {
        const auto q = static_cast<std::size_t>(card->quality);
        if (known && moved(q) == 0) continue;
        // The card keeps its level and shifts with its quality's limit: if that went from 1000 to
        // 1200, 1050 points become 1250, subject to the cap for its level.
        int xp = levels.CapAbsXPByAbsLevel(card->quality, card->absLevel, card->absXP + moved(q));
        // Nobody loses what he has earned in his quality: below its last level it may be worth several that are still to come.
        if (known && !card->HasReachedMaxLevel()) xp = std::max(xp, card->absXP + (q == 0 ? 0 : moved(q - 1)));
        card->SetUpgradeData(card->absLevel, xp);
    }
    // Whom the scouts offer is known by his experience alone, which may be worth fewer levels now.
    const bool hasScouts = userDataInfo && !userDataInfo->scoutingPrizes.empty();
    if (hasScouts && known && before != maxPlayerAbsXpByQuality) RenewScoutingOffers(*userDataInfo);
}

// --- for developers ---

void UserDataTeamPlayers::ResetAllPlayersData() {
    if (!Cheats::IsCheatsOn()) return;
    for (const auto& card : players) card->ResetXP();
}

void UserDataTeamPlayers::RemoveAllReservePlayers() {
    if (!Cheats::IsCheatsOn()) return;
    // Goes by IsOnlyReservePlayer and leaves teamPlayerIds untouched, so no place has to be filled
    // afterwards.
    std::erase_if(players, [&](const auto& card) { return IsOnlyReservePlayer(card->playerId); });
    UserDataManager::Instance().Save();
}

}   // namespace korvanta
