#include "game/squad/development/sacrifice.h"

#include <algorithm>

#include "game/data/catalog/game_constants.h"
#include "game/data/login/user_data_manager.h"
#include "game/data/save/user_data_info.h"
#include "game/data/save/user_data_team_players.h"
#include "game/identity/players/player_ui_camera.h"
#include "game/progress/missions/manager_actions_tracker.h"
#include "game/squad/cards/player_data_props.h"
#include "game/squad/cards/player_level_progress.h"
#include "game/store/wallet.h"

namespace korvanta {

static PlayerLevelProgressMasterList& Levels() { return PlayerLevelProgressMasterList::Instance(); }
static float Constant(const char* id, float otherwise) { return GameConstantsMasterList::Instance().GetFloat(id, otherwise); }

static float GetOfferedXP(const Sacrifice& sacrifice) {
    float xp = 0;
    for (const auto& card : sacrifice.cards)
        xp += std::max(static_cast<float>(card->absXP) * Constant("SacrificeXpPercentage", 20) / 100, Constant("SacrificeMinimumXp", 25));
    for (std::size_t i = 0; i < sacrifice.cans.size(); ++i) xp += static_cast<float>(sacrifice.cans[i] * GameConstants::xpCanContent[i]);
    return xp;
}

UpgradeResult GetUpgradeResult(const PlayerDataProps& target, const Sacrifice& sacrifice) {
    UpgradeResult result{target.absLevel, target.absXP, 0, target.HasReachedMaxLevel()};
    if (sacrifice.IsEmpty() || result.willBeMaxed) return result;
    const float xp = GetOfferedXP(sacrifice);
    result.price = static_cast<int>(Constant("SacrificeCost", 50) / 100 * xp);
    const CardLevel grown = Levels().GetCardLevel(target.quality, target.absXP + static_cast<int>(xp));
    result.absLevel = grown.absLevel, result.absXP = grown.absXP;
    result.willBeMaxed = target.WouldReachedMaxLevel(result.absLevel);
    return result;
}

bool IsStillThere(const PlayerDataProps& target, const Sacrifice& sacrifice) {
    const UserDataManager& user = UserDataManager::Instance();
    const auto& squad = user.UserDataTeamPlayers()->players;
    for (std::size_t i = 0; i < sacrifice.cans.size(); ++i)
        if (sacrifice.cans[i] > GetXpCanAmount(*user.UserDataInfo(), static_cast<int>(i))) return false;
    return std::ranges::any_of(squad, [&](const auto& card) { return card.get() == &target; }) &&
           std::ranges::all_of(sacrifice.cards, [&](const auto& card) { return std::ranges::count(squad, card) > 0; });
}

bool TakesEveryKeeper(const Sacrifice& sacrifice) {
    const auto keepers = std::ranges::count(sacrifice.cards, PlayerType::Gk, [](const auto& card) { return card->playerType; });
    return keepers > 0 && keepers == Squad().GetGoalkeepersAmount();
}

static void GiveUp(const Sacrifice& sacrifice) {
    auto& user = UserDataManager::Instance();
    for (const auto& card : sacrifice.cards) user.UserDataTeamPlayers()->RemovePlayer(card);
    for (std::size_t i = 0; i < sacrifice.cans.size(); ++i)
        if (sacrifice.cans[i] > 0) ChangeXPCan(*user.UserDataInfo(), static_cast<int>(i), -sacrifice.cans[i]);
    Tell(&PlayerUICamera::CheckAndReplaceCachedPlayers);
}

void Upgrade(PlayerDataProps& target, const Sacrifice& sacrifice) {
    const UpgradeResult result = GetUpgradeResult(target, sacrifice);
    target.SetUpgradeData(result.absLevel, result.absXP);
    GiveUp(sacrifice);
    auto& tracker = ManagerActionsTracker::Instance();
    tracker.TrackSacrificePlayerMission(static_cast<int>(sacrifice.cards.size()));
    tracker.TrackPlayerMission(MissionActionTypes::UPGRADE_PLAYER, target);
    UserDataManager::Instance().Save();
}

// --- evolution ---

int GetEvolutionSlots(PlayerQuality quality) { return std::max(0, 4 - static_cast<int>(quality)); }

int GetEvolutionPrice(PlayerQuality quality) {
    constexpr const char* kPrices[] = {"OneStarEvolve", "TwoStarsEvolve", "ThreeStarsEvolve", "FourStarsEvolve"};
    return GetEvolutionSlots(quality) == 0 ? 0 : GameConstantsMasterList::Instance().GetInt32(kPrices[static_cast<int>(quality)], 25'000);
}

bool HelpsToEvolve(const PlayerDataProps& target, const PlayerDataProps& card) {
    return card.HasReachedMaxLevel() && card.IsMinQuality(target.quality);
}

void Evolve(PlayerDataProps& target, const Sacrifice& sacrifice) {
    const auto next = static_cast<PlayerQuality>(std::min(static_cast<int>(target.quality) + 1, static_cast<int>(PlayerQuality::MYTHICAL)));
    const int absLevel = Levels().GetBaseAbsLevelForQuality(next);
    target.SetUpgradeData(absLevel, Levels().GetBaseAbsXPForLevel(next, absLevel));
    target.Evolve();
    GiveUp(sacrifice);
    UserDataManager::Instance().Save();
}

}   // namespace korvanta
