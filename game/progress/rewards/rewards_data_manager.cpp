/*
 * Grants prizes to the profile and draws the rewards of a match. The AddReward overloads lead into
 * one another: the one with id and amount picks the text or the number form, and the text form
 * deals with players and balls itself and turns other ids into numbers. Packs either go into a
 * slot to be opened later or are opened and granted at once. Players come in through AddPlayer,
 * which pays for cards of no more use. AddMatchRewards also keeps a list of what the last match
 * brought, in recentMatchRewards.
 */
#include "game/progress/rewards/rewards_data_manager.h"

#include <algorithm>

#include "engine/base/random.h"
#include "engine/base/text.h"
#include "game/career/tournament_master_lists.h"
#include "game/core/cheats.h"
#include "game/data/login/user_data_manager.h"
#include "game/data/save/user_data_info.h"
#include "game/data/save/user_data_team_players.h"
#include "game/match/flow/start_match_info.h"
#include "game/progress/missions/held_missions.h"
#include "game/squad/ball_manager.h"
#include "game/squad/cards/player_data_props.h"
#include "game/squad/cards/player_properties.h"
#include "game/squad/cards/sell_player.h"
#include "game/squad/cards/team_data.h"
#include "game/store/booster_pack_content.h"
#include "game/store/booster_pack_manager.h"
#include "game/store/booster_pack_slots.h"
#include "game/store/booster_packs_master_list.h"
#include "game/store/energy_drinks.h"
#include "game/store/shop_master_lists.h"
#include "game/store/wallet.h"

namespace korvanta {

namespace {

// The one place that pairs prize kinds with pack types. IsBoosterPack and both conversions read
// it, so a new kind of pack needs a row here or it is not treated as a pack at all.
constexpr std::pair<PrizeItemType, BoosterPackType> kPacks[] = {
    {PrizeItemType::BOOSTER_PACK_FREE, BoosterPackType::Free},       {PrizeItemType::BOOSTER_PACK_COMMON, BoosterPackType::Common},
    {PrizeItemType::BOOSTER_PACK_BRONZE, BoosterPackType::Bronze},   {PrizeItemType::BOOSTER_PACK_SILVER, BoosterPackType::Silver},
    {PrizeItemType::BOOSTER_PACK_GOLD, BoosterPackType::Gold},       {PrizeItemType::BOOSTER_PACK_PLATINUM, BoosterPackType::Platinum},
    {PrizeItemType::BOOSTER_PACK_INITIAL, BoosterPackType::Initial},
};

// Crest parts, balls and shirts are flags of the profile.
BitShiftStorage* UnlocksOf(PrizeItemType type) {
    // Answers a pointer into the live profile, so Add on it changes the club's own flags. Null
    // means the kind is not kept as numbered flags here; balls are handled apart, because their
    // ids must first go through BallManager.
    UserDataInfo& profile = Profile();
    switch (type) {
        case PrizeItemType::LABEL_EMBLEM: return &profile.labelEmblems;
        case PrizeItemType::SHAPE_EMBLEM: return &profile.shapeEmblems;
        case PrizeItemType::DECORATION_EMBLEM: return &profile.decorationEmblems;
        case PrizeItemType::PATTERN_EMBLEM: return &profile.patternEmblems;
        case PrizeItemType::PLAYER_SHIRT_PATTERN: return &profile.playerShirtPatterns;
        case PrizeItemType::GK_SHIRT_PATTERN: return &profile.gkShirtPatterns;
        default: return nullptr;
    }
}

// "label7" for a crest's label 7: the kind's name may stand before the number.
std::string_view WithoutKind(PrizeItemType type, std::string_view id) {
    constexpr std::pair<PrizeItemType, std::string_view> kinds[] = {{PrizeItemType::LABEL_EMBLEM, "label"},
                                                                    {PrizeItemType::SHAPE_EMBLEM, "shape"},
                                                                    {PrizeItemType::DECORATION_EMBLEM, "decoration"},
                                                                    {PrizeItemType::PATTERN_EMBLEM, "pattern"}};
    // Only the name of the prize's own kind is cut off: "label7" becomes "7" for a label, while
    // "shape7" stays whole for a label and then fails to parse as a number. The result is a view
    // into the caller's text and must not outlive it.
    for (const auto& [kind, name] : kinds)
        if (kind == type && id.starts_with(name)) id.remove_prefix(name.size());
    return id;
}

}   // namespace

// --- kinds of packs ---

bool RewardsDataManager::IsBoosterPack(PrizeItemType type) {
    return std::ranges::find(kPacks, type, &std::pair<PrizeItemType, BoosterPackType>::first) != std::end(kPacks);
}

BoosterPackType RewardsDataManager::ConvertPrizeItemTypeToBoosterPackType(PrizeItemType type) {
    for (const auto& [prize, pack] : kPacks)
        if (prize == type) return pack;
    // A kind that is no pack also ends up as Free, so this answer alone does not prove that there
    // is a pack. Ask IsBoosterPack first where the kind is open.
    return BoosterPackType::Free;
}

PrizeItemType RewardsDataManager::ConvertBoosterPackTypeToPrizeItemType(BoosterPackType type) {
    for (const auto& [prize, pack] : kPacks)
        if (pack == type) return prize;
    return PrizeItemType::NONE;
}

// --- one prize ---

void RewardsDataManager::AddReward(PrizeItemType prizeItemType, int amountOrId, RewardType rewardType) {
    UserDataInfo& profile = Profile();
    // For packs the number is ignored and one pack is given. DIALOG_REWARD sends it to a slot;
    // with another source it is opened on the spot.
    if (IsBoosterPack(prizeItemType))
        return OpenBoosterPack(ConvertPrizeItemTypeToBoosterPackType(prizeItemType), rewardType == RewardType::DIALOG_REWARD);
    // For crest and shirt parts the number is not an amount but the part itself: 7 unlocks part 7,
    // not seven parts.
    if (auto* unlocks = UnlocksOf(prizeItemType)) return unlocks->Add(amountOrId);
    switch (prizeItemType) {
        case PrizeItemType::SKULLIES: return ChangeSoftCurrency(profile, amountOrId);
        case PrizeItemType::GEMS: return ChangeHardCurrency(profile, amountOrId);
        case PrizeItemType::XP_BOOST: return ChangeEnergyDrinkAmount(profile, amountOrId, true);
        // ChangeXPCan counts the cans from 0, the enum from 1, so XP_CAN_3 has index 2.
        case PrizeItemType::XP_CAN_1: return ChangeXPCan(profile, 0, amountOrId);
        case PrizeItemType::XP_CAN_2: return ChangeXPCan(profile, 1, amountOrId);
        case PrizeItemType::XP_CAN_3: return ChangeXPCan(profile, 2, amountOrId);
        case PrizeItemType::CHEAT_CONSOLE: return Cheats::EnableCheats();
        default: return;   // players and balls go by their ids
    }
}

// Here the text may be an id, an amount or a part's number, depending on the kind. Players and
// balls have to be dealt with before the parsing below, as their ids are looked up and not read as
// numbers.
void RewardsDataManager::AddReward(PrizeItemType prizeItemType, std::string_view amountOrId) {
    if (prizeItemType == PrizeItemType::PLAYER) {
        if (const auto row = PlayerPropertiesMasterList::Instance().GetEntryById(amountOrId))
            AddPlayer(std::make_shared<PlayerDataProps>(row->Id, row->appearanceId));
        return;
    }
    if (prizeItemType == PrizeItemType::BALL) {
        // A ball the club already has is paid out in skullies, since setting its flag again would
        // bring nothing.
        if (IsOfUse(prizeItemType, amountOrId)) return Profile().balls.Add(BallManager::GetBallId(amountOrId));
        return ChangeSoftCurrency(Profile(), BallManager::GetDoublesWorth());
    }
    if (IsBoosterPack(prizeItemType)) return AddReward(prizeItemType, 1, RewardType::GENERIC);   // one, whatever is written
    // Covers plain amounts and numbered parts alike: "500" for skullies gives 500, and "label7"
    // for a label gives 7. A text that is no number is logged and grants nothing.
    if (const auto number = ParseInteger(WithoutKind(prizeItemType, amountOrId)))
        return AddReward(prizeItemType, static_cast<int>(*number), RewardType::GENERIC);
    Log::Error("A prize of kind {0} cannot be \"{1}\"", static_cast<int>(prizeItemType), amountOrId);
}

// An id wins over the amount: as soon as one is given, the amount is not looked at. Prizes that
// are counted must therefore leave the id empty.
void RewardsDataManager::AddReward(PrizeItemType prizeItemType, std::string_view id, int amount) {
    if (id.empty()) AddReward(prizeItemType, amount, RewardType::GENERIC);
    else AddReward(prizeItemType, id);
}

void RewardsDataManager::AddPlayer(const std::shared_ptr<PlayerDataProps>& card) {
    // IsOfUse is false for a player only if the club owns the card and it has reached its top
    // level, so the pointer followed here is not null. It has to be asked before AddPlayer, which
    // changes the squad. The card is handed on in either case; the skullies come on top.
    if (!IsOfUse(PrizeItemType::PLAYER, card->playerId))
        ChangeSoftCurrency(Profile(), GetDoublesWorth(*Squad().GetPlayerData(card->playerId)));
    Squad().AddPlayer(card);
}

// Tells whether the club would gain from the prize. A player counts until the owned card is at its
// top level, balls and numbered parts until their flag is set. Kinds without flags, such as
// currencies and cans, are of use without further question.
bool RewardsDataManager::IsOfUse(PrizeItemType type, std::string_view id) {
    if (type == PrizeItemType::PLAYER) {
        const auto own = Squad().GetPlayerData(id);
        return !own || !own->HasReachedMaxLevel();
    }
    if (type == PrizeItemType::BALL) return !Profile().balls.Has(BallManager::GetBallId(id));
    const auto* unlocks = UnlocksOf(type);
    return !unlocks || !unlocks->Has(static_cast<int>(ParseInteger(WithoutKind(type, id)).value_or(0)));
}

// Replaces a ball the club already has by the skullies that AddReward would pay for it, so that a
// prize can be shown as what it will really bring. The empty id matters: it makes AddReward go by
// the amount. Players stay as they are, because AddPlayer still takes the card.
Prize RewardsDataManager::ForThisClub(Prize prize) {
    const bool isDouble = prize.type == PrizeItemType::BALL && !IsOfUse(prize.type, prize.id);
    return isDouble ? Prize{PrizeItemType::SKULLIES, "", BallManager::GetDoublesWorth()} : prize;
}

// --- packs ---

void RewardsDataManager::OpenBoosterPack(BoosterPackType boosterPackType, bool forSlots, bool assignContent) {
    // A pack for a slot is only stored, so assignContent plays no part here. If all slots are
    // taken, the pack is not kept, and callers that care look at the slots beforehand, as
    // AddDropBag does.
    if (forSlots) {
        if (!AreAllSlotsOccupied(Profile())) Profile().boosterPackSlots.push_back(boosterPackType);
        return;
    }
    auto& packs = *BoosterPackManager::Instance();
    const auto content = packs.OpenPack(boosterPackType);
    // Without assignContent the pack is opened but nothing is granted yet; that is left to a later
    // step.
    if (assignContent) packs.GrantOpenedPack(*content);
}

// Puts the content of an opened pack into the profile. Cards take the way through AddPlayer, so
// one at its top level is paid for here as well.
void RewardsDataManager::AssignBoosterPackContentToUser(const BoosterPackContent& packContent) {
    UserDataInfo& profile = Profile();
    for (const auto& card : packContent.playerDatas) AddPlayer(card);
    ChangeSoftAndHardCurrency(profile, packContent.totalSoftCurrency, packContent.totalHardCurrency);
    if (packContent.totalEnergy > 0) ChangeEnergyDrinkAmount(profile, packContent.totalEnergy, true);   // 0 would restart the recharge
    // Each kind of can is read as yes or no, so a pack brings at most one of each.
    const bool cans[] = {packContent.xpCan1, packContent.xpCan2, packContent.xpCan3};
    for (int i = 0; i < 3; ++i)
        if (cans[i]) ChangeXPCan(profile, i, 1);
    // Number 0 means none, yet its flag is set: stored profiles have it so, and nothing that can be won bears it.
    profile.labelEmblems.Add(packContent.labelEmblem);
    profile.patternEmblems.Add(packContent.patternEmblem);
    profile.decorationEmblems.Add(packContent.decorationEmblem);
    profile.shapeEmblems.Add(packContent.shapeEmblem);
    profile.balls.Add(packContent.ball);
    profile.playerShirtPatterns.Add(packContent.playerShirtPattern);
    profile.gkShirtPatterns.Add(packContent.gkShirtPattern);
}

// Currencies are added without a test, whereas an empty player id, an empty ball id and pack type
// None mean that the offer lacks that part. The pack is opened at once and needs no free slot.
void RewardsDataManager::AddStarterPackReward(const PacksOffersEntry& packEntry) {
    AddReward(PrizeItemType::SKULLIES, packEntry.skullies, RewardType::GENERIC);
    AddReward(PrizeItemType::GEMS, packEntry.gems, RewardType::GENERIC);
    if (!packEntry.playerId.empty()) AddReward(PrizeItemType::PLAYER, packEntry.playerId);
    if (!packEntry.ballId.empty()) AddReward(PrizeItemType::BALL, packEntry.ballId);
    if (packEntry.boosterPack != BoosterPackType::None) OpenBoosterPack(packEntry.boosterPack, false);
}

// --- after a match ---

bool RewardsDataManager::CalculateProbability(float chance) { return Random::Inclusive() <= chance; }

// Each reward of the match is drawn for itself, so one match may bring several or none. The list
// is cleared before the match is even looked up; if that fails, it stays empty and shows nothing
// of the match before.
void RewardsDataManager::AddMatchRewards() {
    recentMatchRewards.clear();
    // The id joins tournament, opposing team and difficulty, the last counted from 1: tournament
    // "A", team "B" and selectedDifficulty 0 give "A-B-1". A missing selection leaves its place
    // empty. If no row has the id, the one-time reward is not given either.
    const std::string id = Format("{0}-{1}-{2}", StartMatchInfo::tournamentSelected ? StartMatchInfo::tournamentSelected->Id : "",
                                  StartMatchInfo::team2Def ? StartMatchInfo::team2Def->teamId : "", StartMatchInfo::selectedDifficulty + 1);
    const auto match = TournamentsTeamsMasterList::Instance().GetEntryById(id);
    if (!match) return Log::Error("Cannot find tournament {0}", id);
    for (const auto& reward : match->matchRewards) {
        if (reward.prizeType == PrizeItemType::NONE || !CalculateProbability(reward.chance)) continue;
        // Has to be sorted out before the other kinds: its text names a row of pack bags and would
        // not parse as a number in AddReward.
        if (reward.prizeType == PrizeItemType::DROP_BAG) {
            AddDropBag(reward.amountOrId);
        } else if (reward.hasRangeAmount) {
            // The + 1 lets maxRange itself be drawn, so a range of 100 to 300 can give 300.
            const int amount = Random::Range(reward.minRange, reward.maxRange + 1);
            AddReward(reward.prizeType, amount, RewardType::GENERIC);
            // Notes the amount drawn, not the text of the row, so that what is shown agrees with
            // what was granted.
            recentMatchRewards.push_back({reward.prizeType, ToText(std::int64_t{amount})});
        } else {
            AddReward(reward.prizeType, reward.amountOrId);
            recentMatchRewards.push_back({reward.prizeType, reward.amountOrId});
        }
    }
    AddOneTimeReward(*match);
}

void RewardsDataManager::AddDropBag(const std::string& bagId) {
    // Without a free slot the bag is not drawn at all, and nothing is noted for the match.
    if (AreAllSlotsOccupied(Profile())) return;
    const auto bag = PackBagsMasterList::Instance().GetEntryById(bagId);
    if (!bag) return Log::Error("There is no pack bag with id {0}", bagId);
    const auto pack = bag->GetBoosterPackReward();
    if (pack == BoosterPackType::None) return;
    OpenBoosterPack(pack, true);
    // Noted as the pack that came out and not as DROP_BAG, so the player sees which one it was.
    // The bag itself may also yield None, which ends above without an entry.
    recentMatchRewards.push_back({ConvertBoosterPackTypeToPrizeItemType(pack), ""});
}

// Given once for each match Id. As the difficulty is part of that Id, the same opponent on another
// difficulty has a one-time reward of its own. The Id is marked as claimed right after the grant,
// and the last field of the entry sets it apart from the rewards that were drawn.
void RewardsDataManager::AddOneTimeReward(const TournamentsTeamsEntry& match) {
    if (match.OneTimeReward == PrizeItemType::NONE || WasOneTimeRewardClaimed(Profile(), match.Id)) return;
    AddReward(match.OneTimeReward, match.OneTimeRewardAmountOrId);
    AddOneTimeRewardAsClaimed(Profile(), match.Id);
    recentMatchRewards.push_back({match.OneTimeReward, match.OneTimeRewardAmountOrId, true});
}

}   // namespace korvanta
