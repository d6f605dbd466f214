/*
 * Draws the contents of packs and holds each one as JSON text in the profile until it is granted.
 * A draw takes the counts from BoosterPackProbability, picks ids from one pool for each quality,
 * adds customisations and finally builds the cards. Granting removes the entry and hands the
 * content to the rewards, while a reroll overwrites the entry in its place. The pools come from
 * the catalog and are built anew whenever it has been read. The fixed packs for lessons go past
 * both the pools and the waiting list.
 */
#include "game/store/booster_pack_manager.h"

#include <algorithm>

#include "engine/base/log.h"
#include "engine/base/random.h"
#include "game/core/events/club_events.h"
#include "game/core/game_event_dispatcher.h"
#include "game/core/mini_json_utils.h"
#include "game/data/login/user_data_manager.h"
#include "game/data/save/user_data_info.h"
#include "game/data/save/user_data_team_players.h"
#include "game/identity/crests/emblem_manager.h"
#include "game/identity/kits/shirt_pattern_manager.h"
#include "game/progress/missions/manager_actions_tracker.h"
#include "game/progress/rewards/rewards_data_manager.h"
#include "game/squad/ball_manager.h"
#include "game/squad/cards/player_data_props.h"
#include "game/squad/cards/player_level_progress.h"
#include "game/squad/cards/player_properties.h"
#include "game/store/booster_pack_content.h"
#include "game/store/booster_pack_probability.h"
#include "game/store/booster_packs_master_list.h"

namespace korvanta {

constexpr int kMostFailedPicks = 1000;

// The profile's own list by reference, so each change here changes the save data. New packs are
// appended, which puts the oldest first.
static SavedList<std::string>& Waiting() { return Profile().openedPacks; }
static std::string Kept(const BoosterPackContent& content) { return content.ToJson().ToText(); }
static std::optional<BoosterPackContent> Read(const std::string& kept) {
    const auto json = Json::Parse(kept);
    // Text that does not parse, or is no JSON object, gives nothing instead of an empty pack.
    return json && json->IsObject() ? std::optional(BoosterPackContent::FromJson(*json)) : std::nullopt;
}

// --- pools ---

void BoosterPackManager::Initialize() {
    Listen<&BoosterPackManager::OnMasterListReadFinished>(*this);
    // Covers a catalog that is already there; the event covers later readings.
    FillPools();
}

void BoosterPackManager::OnMasterListReadFinished(const EvnMasterListReadFinished&) { FillPools(); }

void BoosterPackManager::FillPools() {
    // Starts from nothing, or another reading of the catalog would put the players in twice.
    pools = {};
    std::array<float, 4> sums{};
    for (const auto& player : PlayerPropertiesMasterList::Instance().Entries()) {
        const auto quality = static_cast<std::size_t>(player->playerQuality);
        // There are pools for COMMON to LEGENDARY only, so a MYTHICAL player is left out along
        // with those marked NO_BOOSTER.
        if (player->collectableType == CollectableTypes::NO_BOOSTER || quality >= pools.size()) continue;
        // Running sums become shares below: weights of 10, 30 and 60 are stored as 10, 40 and 100
        // and end as 0.1, 0.4 and 1.
        sums[quality] += static_cast<float>(MiniJSONUtils::GetInt32(player->playerPropsDic, "ProbsToGet", 0));
        pools[quality].push_back({player->Id, sums[quality]});
    }
    // Where all weights of a pool are zero, the shares stay 0 and nobody can be drawn from it.
    for (std::size_t i = 0; i < pools.size(); ++i)
        for (auto& player : pools[i]) player.probToGetAcum = sums[i] > 0 ? player.probToGetAcum / sums[i] : 0;
}

PlayerQuality BoosterPackManager::GetPlayerQuality(std::string_view playerId) const {
    const auto player = PlayerPropertiesMasterList::Instance().GetEntryById(playerId);
    return player && player->collectableType != CollectableTypes::NO_BOOSTER ? player->playerQuality : PlayerQuality::COMMON;
}

// --- opening ---

std::shared_ptr<BoosterPackContent> BoosterPackManager::OpenPack(BoosterPackType packType) {
    // Gives out the oldest packs until nine wait, so that the new one makes ten.
    GrantOpenedPacks(MOST_UNSEEN_PACKS - 1);
    const auto content = Draw(packType);
    Waiting().push_back(Kept(*content));
    return content;
}

std::shared_ptr<BoosterPackContent> BoosterPackManager::Draw(BoosterPackType packType) {
    // The number of items still locked limits how many customisations the pack may promise.
    const int locked = EmblemManager::Instance()->GetNumberLockedItems() + BallManager::Instance()->GetNumberLockedItems() +
                       ShirtPatternManager::Instance()->GetNumberLockedItems();
    const auto content = BoosterPackProbability::GetDroppables(packType, locked);
    const std::int32_t totals[] = {content->totalCommon, content->totalRare, content->totalEpic, content->totalLegendary};
    for (std::size_t i = 0; i < pools.size(); ++i) GetPlayerIds(totals[i], pools[i], *content);
    // Must stand between the player draws and LoadPlayerDatas: it may add common players to the
    // ids, and those need cards too.
    AddCustomItems(*content);
    lastOpenedPackContent = content;
    ManagerActionsTracker::Instance().TrackOpenBoosterPack(packType);
    LoadPlayerDatas(*content);
    return content;
}

void BoosterPackManager::GetPlayerIds(int amount, const Pool& pool, BoosterPackContent& packContent) const {
    auto& ids = packContent.playerIdList;
    for (int failed = 0; amount > 0;) {
        const float draw = Random::Inclusive();
        // Takes the first player whose share is above the draw: with 0.1, 0.4 and 1, a draw of
        // 0.25 picks the second. A player of weight 0 has the same share as the one before him and
        // is never reached.
        const auto picked = std::ranges::find_if(pool, [draw](const auto& player) { return player.probToGetAcum > draw; });
        // A player who is already in the pack counts as a failed pick. The failures add up over
        // the whole call, so a pool with fewer players than asked for ends it after 1000 of them,
        // with fewer ids than the totals say.
        if (picked != pool.end() && std::ranges::find(ids, picked->playerId) == ids.end()) {
            ids.push_back(picked->playerId);
            --amount;
        } else if (++failed == kMostFailedPicks) {
            return Log::Error("BossterPackManager tries 1000 to get a card but always returned null.");
        }
    }
}

// There is room for one of each kind, and none is in two packs that wait to be seen. Where nobody has another, a common player
// fills the place.
void BoosterPackManager::AddCustomItems(BoosterPackContent& packContent) const {
    std::array<ICustomizableItemGetter*, 3> getters{EmblemManager::Instance(), BallManager::Instance(), ShirtPatternManager::Instance()};
    const int wanted = packContent.totalCustomItems;
    for (int i = 0; i < wanted; ++i) {
        // Shuffled for each item, so that no kind is always asked first.
        Random::Shuffle(std::span<ICustomizableItemGetter*>(getters));
        const int before = packContent.GetTotalParts();
        // Stops at the first getter that really adds a part. If its part is in a waiting pack too,
        // TakeOutPartsOf clears it again, the count does not rise and the next getter has its
        // turn.
        std::ranges::any_of(getters, [&](auto* getter) {
            if (!getter->GetRandomNotAvailableItem(packContent)) return false;
            for (const auto& pack : Waiting())
                if (const auto opened = Read(pack)) packContent.TakeOutPartsOf(*opened);
            return packContent.GetTotalParts() > before;
        });
    }
    // With 3 wanted and 2 found, the total is corrected to 2, totalCommon rises by 1 and one more
    // common id is drawn.
    packContent.totalCustomItems = packContent.GetTotalParts();
    packContent.totalCommon += wanted - packContent.totalCustomItems;
    GetPlayerIds(wanted - packContent.totalCustomItems, pools[0], packContent);
}

void BoosterPackManager::LoadPlayerDatas(BoosterPackContent& packContent) const {
    auto& levels = PlayerLevelProgressMasterList::Instance();
    for (const auto& id : packContent.playerIdList) {
        const auto player = PlayerPropertiesMasterList::Instance().GetEntryById(id);
        // An id unknown to the catalog stays in the list but gets no card.
        if (!player) continue;
        const auto quality = player->playerQuality;
        // The experience is capped for the quality first and the level is derived from the capped
        // value, so the two agree.
        const int xp = levels.CapAbsXPByQuality(
            quality, BoosterPacksMasterList::Instance().GetRandomAbsPlayerXp(packContent.boosterPackType, quality));
        const auto card = std::make_shared<PlayerDataProps>(player->Id, player->appearanceId);
        card->SetUpgradeData(levels.GetAbsLevelFromAbsXP(quality, xp), xp);
        packContent.playerDatas.push_back(card);
    }
}

// --- giving ---

std::shared_ptr<BoosterPackContent> BoosterPackManager::GetNextOpenedPack(BoosterPackType only) const {
    auto& waiting = Waiting();
    for (auto pack = waiting.begin(); pack != waiting.end();) {
        const auto content = Read(*pack);
        if (content && (only == BoosterPackType::None || content->boosterPackType == only))
            return std::make_shared<BoosterPackContent>(*content);
        // Logged before the erase, which ends the life of the text. Unreadable entries are removed
        // even though the method is const, because the list belongs to the profile; readable packs
        // of another type are only passed over.
        if (!content) Log::Error("An opened pack of the profile cannot be read: {0}", *pack);
        pack = content ? pack + 1 : waiting.erase(pack);
    }
    return nullptr;
}

// As it is read: since it was written, an update may have taken cards out of the catalog.
static auto FindWaiting(const BoosterPackContent& content) {
    // Of two packs with equal content the first is found, which makes no difference to what is
    // given.
    return std::ranges::find_if(Waiting(), [wanted = Kept(content)](const std::string& pack) {
        const auto opened = Read(pack);
        return opened && Kept(*opened) == wanted;
    });
}

bool BoosterPackManager::GrantOpenedPack(const BoosterPackContent& content) {
    auto& waiting = Waiting();
    const auto kept = FindWaiting(content);
    // This is what prevents giving twice: once the entry is gone, the same content finds nothing,
    // unless an equal pack waits too.
    if (kept == waiting.end()) return false;
    waiting.erase(kept);
    RewardsDataManager::Instance().AssignBoosterPackContentToUser(content);
    return true;
}

std::shared_ptr<BoosterPackContent> BoosterPackManager::Reroll(const BoosterPackContent& content) {
    auto& waiting = Waiting();
    // An index, which for a pack that is not found equals the size of the list.
    const auto place = FindWaiting(content) - waiting.begin();
    if (place == static_cast<std::ptrdiff_t>(waiting.size())) return nullptr;
    // The entry is emptied, not erased, so that the new pack keeps the old one's turn. Nothing may
    // call GetNextOpenedPack before it is filled again: that would erase the entry and shift the
    // index.
    waiting[place] = {};   // what was in it may come again
    const auto other = Draw(content.boosterPackType);
    waiting[place] = Kept(*other);
    return other;
}

void BoosterPackManager::GrantOpenedPacks(std::size_t butFor) {
    while (Waiting().size() > butFor) {
        const auto content = GetNextOpenedPack();
        // Leaves the loop when nothing readable is left or an entry cannot be granted; otherwise
        // it could run forever.
        if (!content || !GrantOpenedPack(*content)) return;
    }
}

// --- lessons ---

std::shared_ptr<BoosterPackContent> BoosterPackManager::OpenFixedBoosterPack(const std::vector<std::string>& players,
                                                                             BoosterPackType packType) {
    lastOpenedPackContent = std::make_shared<BoosterPackContent>(packType);
    lastOpenedPackContent->playerIdList = players;
    // The cards come from the squad itself, not from a roll of experience, and nothing is added to
    // the waiting list.
    for (const auto& id : players) lastOpenedPackContent->playerDatas.push_back(Squad().GetPlayerData(id));
    return lastOpenedPackContent;
}

std::shared_ptr<BoosterPackContent> BoosterPackManager::OpenFixedPackAndAddPrizes(const std::vector<std::string>& players,
                                                                                  BoosterPackType packType) {
    const auto content = OpenFixedBoosterPack(players, packType);
    // The players join the squad directly, without GrantOpenedPack, and only after the content has
    // been put together.
    for (const auto& id : players) Squad().AddPlayer(id);
    return content;
}

}   // namespace korvanta
