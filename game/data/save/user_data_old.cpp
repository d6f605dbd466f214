/*
 * Reads the profile's old form, Base64 text around one JSON object, and splits it into the objects
 * that hold a profile now. FromStoredText decodes and parses the text, fills a UserDataOld through
 * the key tables in the Describe functions, and mends records that are null afterwards. The
 * ConvertFromUserDataLegacy functions then each copy their share from that object. Info and kit
 * have to be there before the squad is converted, since it takes both of them. SavedType lets the
 * key tables handle Saved fields like plain ones.
 */
#include "game/data/save/user_data_old.h"

#include <stdexcept>

#include "engine/base/log.h"
#include "engine/scene/value_types.h"
#include "game/core/string_util.h"
#include "game/data/save/user_data_emblem.h"
#include "game/data/save/user_data_team_kit.h"
#include "game/data/save/user_data_team_players.h"
#include "game/squad/cards/player_data_props.h"

// Saved texts and lists are read as the plain ones that they are.
namespace engine::detail {
// Stands between the reader and a Saved field: text and JSON calls go on to the plain type's
// handler with a pointer to the value inside. Copy assigns whole Saved objects instead, so that
// what they hold beside the value goes along.
template <class Value> class SavedType final : public ValueType {
public:
    std::string Expected() const override { return Plain().Expected(); }
    bool FromText(void* value, std::string_view text, const ReadContext& context) const override {
        return Plain().FromText(In(value), text, context);
    }
    std::string ToText(const void* value) const override { return Plain().ToText(In(value)); }
    Json ToJson(const void* value) const override { return Plain().ToJson(In(value)); }
    bool FromJson(void* value, const Json& json) const override { return Plain().FromJson(In(value), json); }
    void Copy(void* to, const void* from) const override {
        *static_cast<korvanta::Saved<Value>*>(to) = *static_cast<const korvanta::Saved<Value>*>(from);
    }

private:
    static const ValueType& Plain() { return TypeOfValue<Value>(); }
    // The cast goes by way of Saved<Value>, because the void pointer stands for an object of that
    // type, and its Value base need not lie at the same address.
    static void* In(void* value) { return static_cast<Value*>(static_cast<korvanta::Saved<Value>*>(value)); }
    static const void* In(const void* value) { return static_cast<const Value*>(static_cast<const korvanta::Saved<Value>*>(value)); }
};
// Has to be declared before the first use with a Saved field, or the general template would
// already have been chosen for it.
template <class Value> struct ValueTypeFor<korvanta::Saved<Value>> { using Type = SavedType<Value>; };
}   // namespace engine::detail

namespace korvanta {

// The strings here and in the functions below are the keys in the stored JSON. They have to stay
// as they are even when a member is renamed, or the value under that key is no longer found.
void BitShiftStorage::Describe(Fields<BitShiftStorage>& f) { f("bits", &BitShiftStorage::bits); }
void MatchResult::Describe(Fields<MatchResult>& f) { f("userGoals", &MatchResult::userGoals), f("rivalGoals", &MatchResult::rivalGoals); }
void ScoutingItem::Describe(Fields<ScoutingItem>& f) { f("playerId", &ScoutingItem::playerId), f("absXP", &ScoutingItem::absXP); }
void PackDailyGift::Describe(Fields<PackDailyGift>& f) {
    f("daysLeft", &PackDailyGift::daysLeft), f("dailyAmount", &PackDailyGift::dailyAmount), f("lastGiftTime", &PackDailyGift::lastGiftTime);
}
void TournamentsProgressData::Describe(Fields<TournamentsProgressData>& f) {
    using T = TournamentsProgressData;
    f("tournamentId", &T::tournamentId), f("lastMatchUnlocked", &T::lastMatchUnlocked);
    f("tournamentUnlocked", &T::tournamentUnlocked), f("tournamentCompleted", &T::tournamentCompleted);
    f("currentDifficultyLevel", &T::currentDifficultyLevel), f("highestDifficultyLevel", &T::highestDifficultyLevel),
        f("matchResults", &T::matchResults);
}
void UserSessionData::Describe(Fields<UserSessionData>& f) {   // the rewards come anew from the catalog at each start
    using S = UserSessionData;
    f("sessionNumber", &S::sessionNumber), f("lastSessionTicks", &S::lastSessionTicks), f("sessionsTimeAccum", &S::sessionsTimeAccum);
    f("lastCalendar", &S::lastCalendar), f("currentCalendar", &S::currentCalendar), f("currentRewardIndex", &S::currentRewardIndex);
}

// Fields inherited from UserDataInfo are filled here as well, so the conversion of that section
// can copy them in one go. The "players" array has no entry, because FromStoredText builds the
// cards by itself.
void UserDataOld::Describe(Fields<UserDataOld>& f) {
    using O = UserDataOld;
    f("userId", &O::userId), f("userName", &O::userName), f("socialPlatformId", &O::userSocId), f("teamName", &O::teamName);
    f("socialPlatformType", &O::socialPlatformType), f("isNewUser", &O::isNewUser);
    f("userLevel", &O::userLevel), f("absUserXP", &O::absUserXP), f("softCurrency", &O::softCurrency), f("hardCurrency", &O::hardCurrency);
    // Key and member differ in name here: a stored "xpBooster" of 3 becomes energyDrinks 3. The
    // same holds for "socialPlatformId" and userSocId above.
    f("xpBooster", &O::energyDrinks), f("lastXpBoosterCharge", &O::lastEnergyDrinksCharge);
    f("boosterPackSlots", &O::boosterPackSlots), f("slotActive", &O::slotActive), f("slotsReadyToOpen", &O::slotsReadyToOpen);
    f("slotActiveStartTime", &O::slotActiveStartTime);
    f("captainId", &O::captainId), f("playersCards", &O::playersCards);
    f("tournamentsProgress", &O::tournamentsProgress), f("currentTournamentPlayedIndex", &O::currentTournamentPlayedIndex);
    f("currentTournamentPlayedDifficulty", &O::currentTournamentPlayedDifficulty),
        f("lastTournamentPlayedIndex", &O::lastTournamentPlayedIndex);
    f("lastTournamentUnlocked", &O::lastTournamentUnlocked), f("showCupFixture", &O::showCupFixture);
    f("emblemDataJson", &O::emblemDataJson), f("emblemId", &O::emblemId);
    f("shirtPattern", &O::shirtPattern), f("shirtColor1", &O::shirtColor1), f("shirtColor2", &O::shirtColor2);
    f("gkShirtPattern", &O::gkShirtPattern), f("gkShirtColor1", &O::gkShirtColor1), f("gkShirtColor2", &O::gkShirtColor2);
    f("shortColor", &O::shortColor), f("socksColor", &O::socksColor), f("gkShortColor", &O::gkShortColor),
        f("gkSocksColor", &O::gkSocksColor);
    // Three formation numbers are read; the conversion of the squad uses the first, together with
    // team1PlayerIds.
    f("emblemAlignment", &O::emblemAlignment), f("defFormations", &O::defFormations), f("team1PlayerIds", &O::team1PlayerIds);
    f("playerShirtPatterns", &O::playerShirtPatterns), f("gkShirtPatterns", &O::gkShirtPatterns), f("balls", &O::balls),
        f("selectedBallId", &O::selectedBallId);
    f("labelEmblems", &O::labelEmblems), f("shapeEmblems", &O::shapeEmblems), f("decorationEmblems", &O::decorationEmblems);
    f("patternEmblems", &O::patternEmblems), f("serverSaveTime", &O::serverSaveTime), f("saveTime", &O::saveTime);
    f("currentPackOffer", &O::currentPackOffer), f("currentPackOfferStartTime", &O::currentPackOfferStartTime),
        f("packsAcquired", &O::packsAcquired);
    f("packsDailyGifts", &O::packsDailyGifts), f("missionAssignTimestamp", &O::missionAssignTimestamp);
    f("missionGlobalProgress", &O::missionGlobalProgress);
    f("kickToTargetsHighScore", &O::kickToTargetsHighScore), f("kickBallsHighScore", &O::kickBallsHighScore),
        f("workingOutSlots", &O::workingOutSlots);
    f("scoutingLastRefreshTicks", &O::scoutingLastRefreshTicks), f("scoutingLastRollFreeTicks", &O::scoutingLastRollFreeTicks);
    f("scoutingPrizes", &O::scoutingPrizes), f("scoutingOutItems", &O::scoutingOutItems);
    f("currentOpenedEvent", &O::currentOpenedEvent), f("currentOpenedEventPlays", &O::currentOpenedEventPlays);
    f("currentOpenedEventWonCount", &O::currentOpenedEventWonCount), f("currentOpenedEventLostCount", &O::currentOpenedEventLostCount);
    f("currentOpenedEventRewardClaimPending", &O::currentOpenedEventRewardClaimPending),
        f("currentOpenedEventStepCount", &O::currentOpenedEventStepCount);
    f("currentOpenedEventPoints", &O::currentOpenedEventPoints),
        f("currentOpenedEventPointsLastShown", &O::currentOpenedEventPointsLastShown);
    f("currentOpenedEventStep", &O::currentOpenedEventStep), f("currentOpenedEventEnergies", &O::currentOpenedEventEnergies);
    f("currentOpenedEventIsRecoveringEnergy", &O::currentOpenedEventIsRecoveringEnergy);
    f("currentOpenedEventEnergyRecoverTime", &O::currentOpenedEventEnergyRecoverTime);
    f("playedEvents", &O::playedEvents), f("wonEvents", &O::wonEvents),
        f("currentOpentEventClaimedRewards", &O::currentOpentEventClaimedRewards);
    f("preferredInputType", &O::preferredInputType), f("gameplayTutorialDone", &O::gameplayTutorialDone),
        f("uiTutorialDone", &O::uiTutorialDone);
    f("boughtHardCurrency", &O::boughtHardCurrency), f("firstItemBoughtWithHardCurrency", &O::firstItemBoughtWithHardCurrency);
    f("teamsPlayedAgainst", &O::teamsPlayedAgainst), f("userSessionData", &O::userSessionData),
        f("enableAllEmblemParts", &O::enableAllEmblemParts);
}

// Set in the body because energyDrinks belongs to the base class and cannot stand in this
// initialiser list. The zero holds until a stored "xpBooster" is read over it.
UserDataOld::UserDataOld() : UserDataInfo(-1) { energyDrinks = 0; }

std::shared_ptr<UserDataOld> UserDataOld::FromStoredText(std::string_view base64) {
    const auto json = Json::Parse(StringUtil::DecodeFrom64(base64));
    // Text that does not parse and JSON of another kind, such as "[1]", end alike in this
    // exception, before a profile object is made.
    if (!json || !json->IsObject()) throw std::invalid_argument("the old profile is no JSON object");
    auto old = std::make_shared<UserDataOld>();
    // Comes before the two repairs below, since what it reads can bring in the nulls that they
    // deal with.
    FromJson(*old, *json);
    std::erase(old->tournamentsProgress, nullptr);   // JSON may say "null" for any record
    // If there is no session record after reading, a fresh one takes its place, so that the
    // converted profile has one to work with.
    if (!old->userSessionData) old->userSessionData = std::make_shared<UserSessionData>();
    // The cards keep the order of the JSON array. It matters later, because
    // AddRandomReservePlayerToTeam takes the first reserve it meets.
    for (const Json& item : (*json)["players"].Items()) old->players.push_back(PlayerDataProps::FromJson(item));
    return old;
}

// --- into today's sections ---

std::shared_ptr<UserDataInfo> UserDataInfo::ConvertFromUserDataLegacy(const UserDataOld& userDataOld) {
    Log::Info("Convert from UserDataOld to UserData");
    // Copies the UserDataInfo part of the old object alone. Crest, kit and cards are cut off by
    // this and have to go through the three functions below.
    return std::make_shared<UserDataInfo>(userDataOld);   // all that the old one had; the rest is as in a new profile
}

std::shared_ptr<UserDataEmblem> UserDataEmblem::ConvertFromUserDataLegacy(const UserDataOld& userDataOld) {
    auto emblem = std::make_shared<UserDataEmblem>(userDataOld.userId);
    emblem->emblemId = userDataOld.emblemId;
    emblem->emblemDataJson = userDataOld.emblemDataJson;
    return emblem;
}

std::shared_ptr<UserDataTeamKit> UserDataTeamKit::ConvertFromUserDataLegacy(const UserDataOld& old) {
    // The numbers go over unchanged. An emblemAlignment outside the enum's range passes here too;
    // MendLimits turns it into None.
    auto kit = std::make_shared<UserDataTeamKit>(old.userId);
    kit->shirtPattern = old.shirtPattern, kit->shirtColor1 = old.shirtColor1, kit->shirtColor2 = old.shirtColor2;
    kit->gkShirtPattern = old.gkShirtPattern, kit->gkShirtColor1 = old.gkShirtColor1, kit->gkShirtColor2 = old.gkShirtColor2;
    kit->shortColor = old.shortColor, kit->socksColor = old.socksColor, kit->gkShortColor = old.gkShortColor,
    kit->gkSocksColor = old.gkSocksColor;
    kit->emblemAlignment = old.emblemAlignment;
    return kit;
}

std::shared_ptr<UserDataTeamPlayers> UserDataTeamPlayers::ConvertFromUserDataLegacy(const UserDataOld& userDataOld,
                                                                                    std::shared_ptr<UserDataInfo> info,
                                                                                    std::shared_ptr<UserDataTeamKit> kit) {
    // The constructor reads the user's id through info, so info must not be null.
    auto squad = std::make_shared<UserDataTeamPlayers>(std::move(info), std::move(kit));
    // The cards are assigned as a list and not passed to AddPlayer, so nobody is announced as new,
    // no mission counts, and a card that is there twice earns no bonus. The old object and the
    // squad then share the same cards.
    squad->players = userDataOld.players;
    squad->captainId = userDataOld.captainId;
    // Neither ids nor formation are checked here. MendLimits looks for reserves to fill places
    // without an owned player, and clamps the formation.
    squad->SaveTeam(userDataOld.team1PlayerIds, static_cast<AlignmentType>(userDataOld.defFormations[0]));
    Log::Info("Players of the old profile: {0}", squad->players.size());
    return squad;
}

}   // namespace korvanta
