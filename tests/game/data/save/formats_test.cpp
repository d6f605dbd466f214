#include <algorithm>
#include <bit>

#include "engine/base/json.h"
#include "game/core/string_util.h"
#include "game/data/save/saved_fields.h"
#include "game/data/save/section_codecs.h"
#include "game/data/save/user_data_container.h"
#include "game/data/save/user_data_old.h"
#include "game/squad/cards/saved_card_fields.h"
#include "tests/game/data/save/profile_test.h"

using namespace korvanta;

namespace {

// Writes records by the description of their format, knowing nothing of the game's own writers.
struct Golden {
    std::string bytes;

    Golden& Raw(std::uint64_t value, int size) {
        for (int i = 0; i < size; ++i) bytes += static_cast<char>(value >> 8 * i);
        return *this;
    }
    Golden& Byte(int value) { return Raw(static_cast<std::uint64_t>(value), 1); }
    Golden& Int(std::int64_t value) { return Raw(static_cast<std::uint64_t>(value), 4); }
    Golden& Long(std::int64_t value) { return Raw(static_cast<std::uint64_t>(value), 8); }
    Golden& Text(std::string_view text) {   // shorter than 128
        Byte(1).Byte(static_cast<int>(text.size())).bytes += text;
        return *this;
    }
    Golden& Add(const Golden& other) { return bytes += other.bytes, *this; }
    Golden& Sized(const Golden& inner) { return Raw(inner.bytes.size(), 2).Add(inner); }
    Golden& Block(int code, const Golden& inner) { return Byte(code).Sized(inner); }
    Golden& Section(const Golden& fields) { return Int(100).Sized(Golden(fields).Byte(255)); }
};
Golden Int(std::int64_t value) { return Golden().Int(value); }
Golden Long(std::int64_t value) { return Golden().Long(value); }
Golden Bool(bool value) { return Golden().Byte(value); }
Golden Text(std::string_view text) { return Golden().Text(text); }
Golden Texts(std::initializer_list<const char*> texts) {
    Golden list = Int(static_cast<std::int64_t>(texts.size()));
    for (const char* text : texts) list.Text(text);
    return list;
}
Golden Ints(std::initializer_list<int> values) {
    Golden list = Int(static_cast<std::int64_t>(values.size()));
    for (const int value : values) list.Int(value);
    return list;
}

std::string Hex(const Bytes& bytes) { return ToHex(bytes); }
std::string Hex(const Golden& golden) { return ToHex(AsBytes(golden.bytes)); }

}   // namespace

class SavedFormats : public ProfileTest {
protected:
    static std::shared_ptr<UserDataInfo> ReadInfo(const Golden& section) {
        return UserDataInfoReader::ReadFromStream(AsBytes(section.bytes));
    }

    // One profile with another value in every field, and its bytes.
    static UserDataInfo FullProfile() {
        UserDataInfo u(kUser, "soc", "Fútbol");
        u.userName = "N", u.socialPlatformType = SocialPlatformType::GPGS, u.isNewUser = true;
        u.userLevel = 7, u.absUserXP = 8, u.softCurrency = 9, u.hardCurrency = -10, u.trophies = 11, u.stars = 12, u.energyDrinks = 13;
        u.lastEnergyDrinksCharge = -1, u.xpCans = std::vector<std::int32_t>{1, 0, 2}, u.isCheater = true;
        u.boosterPackSlots = std::vector{BoosterPackType::Gold, BoosterPackType::Free};
        u.slotActive = 18, u.slotsReadyToOpen = 19, u.slotActiveStartTime = 20, u.playersCards = std::vector<std::string>{"p1", "p2"};
        auto cup = std::make_shared<TournamentsProgressData>("cup1");
        cup->lastMatchUnlocked = 2, cup->tournamentUnlocked = true, cup->tournamentCompleted = true, cup->currentDifficultyLevel = 1;
        cup->highestDifficultyLevel = 3, cup->matchResults = std::vector<MatchResult>{{2, 1}, {0, 4}};
        u.tournamentsProgress.push_back(cup);
        u.currentTournamentPlayedIndex = 23, u.currentTournamentPlayedDifficulty = 24, u.lastTournamentPlayedIndex = 25;
        u.lastTournamentUnlocked = "cup2", u.oneTimeRewardsClaimed = std::vector<std::string>{"m1"}, u.showCupFixture = true;
        u.playerShirtPatterns.bits = 29, u.gkShirtPatterns.bits = 30, u.balls.bits = ~0ull, u.selectedBallId = 32, u.labelEmblems.bits = 33;
        u.shapeEmblems.bits = 34, u.decorationEmblems.bits = 35, u.patternEmblems.bits = 36, u.serverSaveTime = 76, u.saveTime = 77;
        u.currentPackOffer = PackOfferType::STARTER_PACK, u.currentPackOfferStartTime = 38, u.packsAcquired = 39;
        PackDailyGift gift;
        gift.daysLeft = 3, gift.dailyAmount = 20, gift.lastGiftTime = 40;
        u.packsDailyGifts.push_back(gift);
        u.missionAssignTimestamp = 42, u.missionGlobalProgress = 43;
        u.kickToTargetsHighScore = std::vector<std::int32_t>{1, 2, 3, 4, 5, 6},
        u.kickBallsHighScore = std::vector<std::int32_t>{6, 5, 4, 3, 2, 1};
        u.workingOutSlots[1] = "p2";
        u.scoutingLastRefreshTicks = 48, u.scoutingLastRollFreeTicks = 49, u.scoutingLastRollForAdsTicks = 80;
        u.scoutingPrizes.push_back(ScoutingItem("p3", 50, 50)), u.scoutingOutItems = std::vector<std::int32_t>{5};
        u.currentOpenedEventPlays = 53, u.currentOpenedEventWonCount = 54, u.currentOpenedEventLostCount = 55;
        u.currentOpenedEventRewardClaimPending = true, u.currentOpenedEventStepCount = 57, u.currentOpenedEventPoints = 58;
        u.currentOpenedEventPointsLastShown = 59, u.currentOpenedEventStep = 60, u.currentOpenedEventEnergies = 61;
        u.currentOpenedEventIsRecoveringEnergy = true, u.currentOpenedEventEnergyRecoverTime = 63, u.eventAnnouncementLastDayShown = 64;
        u.playedEvents = std::vector<std::string>{"e1", "e2"}, u.wonEvents = std::vector<std::string>{"e2"};
        u.currentOpentEventClaimedRewards = std::vector<std::int32_t>{0, 1}, u.preferredInputType = InputType::Gamepad;
        u.gameplayTutorialDone = true, u.boughtHardCurrency = true, u.teamsPlayedAgainst = std::vector<std::string>{"t1"};
        auto& session = *u.userSessionData;
        session.sessionNumber = 1, session.lastSessionTicks = 2, session.sessionsTimeAccum = 0.5, session.lastCalendar = 4,
        session.currentCalendar = 5;
        session.currentRewardIndex = 6;
        auto day = std::make_shared<DailyRewardsEntry>();
        day->calendarId = 5, day->rewardIndex = 1, day->rewardType = PrizeItemType::GEMS, day->amount = 4, day->prizeId = "x";
        session.rewards = std::vector{day};
        u.enableAllEmblemParts = true, u.lastNodeMapCompleted = 79;
        auto mission = std::make_shared<MissionProgressData>();
        mission->missionType = MissionType::CHALLENGE, mission->entryId = "c1", mission->previusProgress = 3, mission->progress = 4,
        mission->completed = true;
        mission->progressRequired = 7, mission->lastMilestone = 9;
        u.missionsData.push_back(mission);
        u.matchMissionsCompleted = std::vector<std::string>{"mm"}, u.challengesCompleted = std::vector<std::string>{"cc"};
        return u;
    }

    static Golden FullProfileBytes() {
        // clang-format off
        const Golden matchResults = Int(2).Sized(Golden().Block(1, Int(2)).Block(2, Int(1))).Sized(Golden().Block(1, Int(0)).Block(2, Int(4)));
        const Golden cup = Golden().Block(1, Text("cup1")).Block(2, Int(2)).Block(3, Bool(true)).Block(4, Bool(true)).Block(5, Int(1)).Block(6, Int(3)).Block(7, matchResults);
        // clang-format on
        const Golden gift = Golden().Block(1, Int(3)).Block(2, Int(20)).Block(3, Long(40));
        const Golden scouted = Golden().Block(1, Text("p3")).Block(2, Int(50));
        const Golden day = Golden().Block(1, Int(5)).Block(2, Int(1)).Block(3, Int(2)).Block(4, Int(4)).Block(5, Text("x"));
        const Golden session = Golden()
                                   .Block(1, Int(1))
                                   .Block(2, Long(2))
                                   .Block(3, Long(std::bit_cast<std::int64_t>(0.5)))
                                   .Block(4, Int(4))
                                   .Block(5, Int(5))
                                   .Block(6, Int(6))
                                   .Block(7, Int(1).Sized(day));
        // clang-format off
        const Golden mission = Golden().Block(1, Int(2)).Block(2, Text("c1")).Block(3, Int(3)).Block(4, Int(4)).Block(5, Bool(true)).Block(6, Bool(false)).Block(7, Int(7));
        // clang-format on
        Golden f;
        // clang-format off
        f.Block(1, Long(kUser)).Block(2, Text("N")).Block(3, Text("soc")).Block(4, Text("Fútbol")).Block(5, Int(3)).Block(6, Bool(true)).Block(7, Int(7)).Block(8, Int(8));
        f.Block(9, Int(9)).Block(10, Int(-10)).Block(11, Int(11)).Block(12, Int(12)).Block(13, Int(13)).Block(14, Long(-1)).Block(15, Ints({1, 0, 2})).Block(16, Bool(true));
        f.Block(17, Ints({5, 1})).Block(18, Int(18)).Block(19, Int(19)).Block(20, Long(20)).Block(21, Texts({"p1", "p2"})).Block(22, Int(1).Sized(cup));
        // clang-format on
        f.Block(23, Int(23)).Block(24, Int(24)).Block(25, Int(25)).Block(26, Text("cup2")).Block(27, Texts({"m1"})).Block(28, Bool(true));
        // clang-format off
        f.Block(29, Long(29)).Block(30, Long(30)).Block(31, Long(-1)).Block(32, Int(32)).Block(33, Long(33)).Block(34, Long(34)).Block(35, Long(35)).Block(36, Long(36));
        f.Block(76, Long(76)).Block(77, Long(77)).Block(37, Int(1)).Block(38, Long(38)).Block(39, Int(39)).Block(40, Int(1).Sized(gift)).Block(42, Long(42)).Block(43, Int(43));
        // clang-format on
        f.Block(45, Ints({1, 2, 3, 4, 5, 6})).Block(46, Ints({6, 5, 4, 3, 2, 1})).Block(47, Int(3).Byte(0).Text("p2").Byte(0));
        f.Block(48, Long(48))
            .Block(49, Long(49))
            .Block(80, Long(80))
            .Block(50, Int(1).Sized(scouted))
            .Block(51, Ints({5}))
            .Block(52, Golden().Byte(0));
        for (const int code : {53, 54, 55}) f.Block(code, Int(code));
        f.Block(56, Bool(true));
        for (const int code : {57, 58, 59, 60, 61}) f.Block(code, Int(code));
        // clang-format off
        f.Block(62, Bool(true)).Block(63, Long(63)).Block(64, Long(64)).Block(65, Texts({"e1", "e2"})).Block(66, Texts({"e2"})).Block(67, Ints({0, 1})).Block(68, Int(2));
        f.Block(69, Bool(true)).Block(70, Bool(false)).Block(71, Bool(true)).Block(72, Bool(false)).Block(73, Texts({"t1"})).Block(74, session).Block(75, Bool(true));
        // clang-format on
        f.Block(79, Int(79)).Block(82, Int(1).Sized(mission)).Block(83, Texts({"mm"})).Block(84, Texts({"cc"}));
        return Golden().Section(f);
    }
};

TEST_F(SavedFormats, TheProfileMatchesItsDescriptionFieldByField) {
    const Golden golden = FullProfileBytes();
    EXPECT_EQ(Hex(UserDataInfoWriter::WriteToStream(FullProfile())), Hex(golden));
    const auto read = ReadInfo(golden);
    EXPECT_EQ(Hex(UserDataInfoWriter::WriteToStream(*read)), Hex(golden));
    EXPECT_EQ(read->missionsData[0]->lastMilestone, -1);
    EXPECT_FALSE(read->cutOff);
}

TEST_F(SavedFormats, CrestKitAndSquadMatchTheirDescriptions) {
    UserDataEmblem emblem(kUser);
    emblem.emblemId = "e7";
    EXPECT_EQ(Hex(UserDataEmblemWriter::WriteToStream(emblem)),
              Hex(Golden().Section(Golden().Block(1, Long(kUser)).Block(2, Text("e7")).Block(3, Golden().Byte(0)))));

    UserDataTeamKit kit(kUser);
    Golden kitFields = Golden().Block(1, Long(kUser));
    std::int32_t* const colors[] = {&kit.shirtPattern,  &kit.shirtColor1, &kit.shirtColor2, &kit.gkShirtPattern, &kit.gkShirtColor1,
                                    &kit.gkShirtColor2, &kit.shortColor,  &kit.socksColor,  &kit.gkShortColor,   &kit.gkSocksColor};
    for (int code = 2; code < 12; ++code) kitFields.Block(code, Int(*colors[code - 2] = code * 1000));
    kit.emblemAlignment = EmblemAlignment::Center;
    kitFields.Block(12, Int(3));
    EXPECT_EQ(Hex(UserDataTeamKitWriter::WriteToStream(kit)), Hex(Golden().Section(kitFields)));

    UserDataTeamPlayers squad(kUser);
    auto card = std::make_shared<PlayerDataProps>("s", "look");
    card->quality = PlayerQuality::EPIC, card->playerType = PlayerType::Fwd, card->previousQualityLevel = 5, card->absLevel = 6,
    card->absXP = 7;
    card->stamina = 0.5f, card->matchStamina = 0.25f, card->staminaUpdateTimeStampTicks = 10, card->injuryType = 11,
    card->injureStartTimeTicks = 12;
    card->injureDurationInSeconds = 13, card->suspensionStartTimeTicks = 14, card->suspensionDurationInSeconds = 15,
    card->workingoutStartTimeTicks = 16;
    card->workingoutDurationInSeconds = 17, card->isWorkingOut = true, card->customizations = {{"hair", "3"}};
    squad.players.push_back(card), squad.captainId = "s", squad.teamPlayerIds = std::vector<std::string>{"s", ""},
                                   squad.defFormation = AlignmentType::Defensive;
    const Golden custom = Int(1).Sized(Golden().Block(1, Text("hair")).Block(2, Text("3")));
    // clang-format off
    const Golden cardFields = Golden().Block(1, Text("s")).Block(2, Text("look")).Block(3, Int(2)).Block(4, Int(3)).Block(5, Int(5)).Block(6, Int(6)).Block(7, Int(7))
                                  .Block(8, Int(std::bit_cast<std::int32_t>(0.5f))).Block(9, Int(std::bit_cast<std::int32_t>(0.25f))).Block(10, Long(10)).Block(11, Int(11))
                                  .Block(12, Long(12)).Block(13, Int(13)).Block(14, Long(14)).Block(15, Int(15)).Block(16, Long(16)).Block(17, Int(17)).Block(18, Bool(true))
                                  .Block(19, Bool(false)).Block(20, custom);
    const Golden golden = Golden().Section(Golden().Block(1, Long(kUser)).Block(2, Int(1).Sized(cardFields)).Block(3, Text("s")).Block(4, Texts({"s", ""})).Block(5, Int(2))
                                               // clang-format on
                                               .Block(6, Int(-1)));
    EXPECT_EQ(Hex(UserDataTeamPlayersWriter::WriteToStream(squad)), Hex(golden));
    const auto read = UserDataTeamPlayersReader::ReadFromStream(AsBytes(golden.bytes));
    EXPECT_EQ(Hex(UserDataTeamPlayersWriter::WriteToStream(*read)), Hex(golden));
}

TEST_F(SavedFormats, TextsAndListsMayBeAbsent) {
    const auto written = [](auto codec, const auto& value) {
        ByteWriter writer;
        codec.WriteToStream(writer, value);
        return Hex(writer.bytes);
    };
    EXPECT_EQ(written(StringVarWriter(), SavedText::Absent()), "00");
    EXPECT_EQ(written(StringVarWriter(), SavedText("")), "0100");
    EXPECT_EQ(written(StringVarWriter(), SavedText("abc")), "0103616263");
    EXPECT_EQ(written(StringVarWriter(), SavedText(std::string(200, 'a'))).substr(0, 6), "01c801");

    // An absent list has the length -1. Some read it as an empty one, and packs are never written so.
    Golden fields;
    for (const int code : {15, 17, 21, 47, 50, 82}) fields.Block(code, Int(-1));
    const auto read = ReadInfo(Golden().Section(fields));
    EXPECT_TRUE(read->xpCans.IsAbsent() && read->boosterPackSlots.IsAbsent() && read->workingOutSlots.IsAbsent());
    EXPECT_TRUE(read->scoutingPrizes.IsAbsent());
    EXPECT_FALSE(read->playersCards.IsAbsent() || read->missionsData.IsAbsent());
    const std::string again = Hex(UserDataInfoWriter::WriteToStream(*read));
    EXPECT_NE(again.find(Hex(Golden().Block(15, Int(-1)).Block(16, Bool(false)).Block(17, Int(0)))), again.npos);
}

TEST_F(SavedFormats, ReadersTakeWhatOtherVersionsWrite) {
    // Unknown fields are passed over, others keep their defaults; energy drinks those of level 1.
    auto read = ReadInfo(Golden().Section(
        Golden().Block(200, Golden().Byte(0xAA).Byte(0xBB).Byte(0xCC)).Block(1, Long(42)).Block(41, Int(1)).Block(7, Int(3))));
    EXPECT_TRUE(log.Has("Code: 200 not recognized, jump to the next one. Jump 3 bytes forward."));
    EXPECT_EQ(read->userId, 42);
    EXPECT_EQ(read->userLevel, 3);
    EXPECT_EQ(read->energyDrinks, 5);
    EXPECT_EQ(read->teamName, "Your Team");
    EXPECT_FALSE(read->cutOff);
    const auto crest =
        UserDataEmblemReader::ReadFromStream(AsBytes(Golden().Section(Golden().Block(9, Int(1)).Block(3, Text("{}"))).bytes));
    EXPECT_EQ(crest->emblemDataJson, "{}");
    EXPECT_TRUE(log.Has("Code: 9 not recognized, jump to the next one"));
    EXPECT_FALSE(log.Has("Code: 9 not recognized, jump to the next one."));
    // A body may end without its mark, and before the bytes do.
    read = ReadInfo(Golden().Int(7).Raw(11, 2).Block(1, Long(42)).Block(7, Int(3)));
    EXPECT_EQ(read->userId, 42);
    EXPECT_EQ(read->userLevel, 1);
    EXPECT_FALSE(read->cutOff);
    // A length below -1 makes no sense at all.
    EXPECT_EQ(ReadInfo(Golden().Section(Golden().Block(1, Long(42)).Block(15, Int(-2)))), nullptr);
    ExpectLogged("[UserDataManager] Error reading UserDataInfo stream. Message: ");
    EXPECT_ANY_THROW(ReadInfo(Golden().Int(100)));
}

TEST_F(SavedFormats, ACutOrAnImpossibleLengthKeepsTheFieldsBeforeIt) {
    const std::string whole = FullProfileBytes().bytes;
    for (std::size_t size = 6; size < whole.size(); ++size) {
        const auto read = UserDataInfoReader::ReadFromStream(AsBytes(whole).first(size));
        ASSERT_TRUE(read) << size;
        ASSERT_TRUE(read->cutOff) << size;
        ASSERT_EQ(read->userId, size < 17 ? -1 : kUser) << size;
    }
    const auto unknown = ReadInfo(Golden().Section(Golden().Block(1, Long(42)).Byte(200).Raw(0xFFFF, 2).Block(7, Int(3))));
    EXPECT_TRUE(unknown->cutOff) << "an unknown block led past the end";
    for (const Golden& tooLong : {Int(0x7FFFFFFF), Golden().Byte(1).Raw(0x0FFFFFFFFF, 5)}) {
        const int code = tooLong.bytes.size() == 4 ? 21 : 2;
        const auto read = ReadInfo(Golden().Section(Golden().Block(1, Long(42)).Block(code, tooLong)));
        ASSERT_TRUE(read);
        EXPECT_EQ(read->userId, 42);
        EXPECT_TRUE(read->cutOff);
    }
}

TEST_F(SavedFormats, ACardIsMadeFromItsIds) {
    // What stands before the ids is lost: the catalog says what the card is.
    const auto read = [](const Golden& card) {
        return UserDataTeamPlayersReader::ReadFromStream(AsBytes(Golden().Section(Golden().Block(2, Int(1).Sized(card))).bytes))->players;
    };
    const auto players = read(Golden().Block(1, Text("r")).Block(3, Int(2)).Block(2, Text("look")).Block(7, Int(33)));
    ASSERT_EQ(players.size(), 1u);
    EXPECT_EQ(players[0]->quality, PlayerQuality::RARE);
    EXPECT_EQ(players[0]->absXP, 33);
    EXPECT_TRUE(read(Golden().Block(1, Text("r"))).empty());
}

TEST_F(SavedFormats, TheCloudCopyKeepsEveryDigitAndLetter) {
    UserDataInfo info(kUser, "", "Fútbol [/res]");
    info.trophies = 7;
    const UserDataEmblem emblem(kUser);
    UserDataTeamKit kit(kUser);
    const UserDataTeamPlayers squad(kUser);
    const UserDataContainer copy(info, emblem, kit, squad, 3, kUser + 1, true);
    const std::string text = copy.ToJson();
    EXPECT_TRUE(std::ranges::all_of(text, [](char c) { return c >= ' ' && c <= '~' && c != '['; }));

    const auto json = Json::Parse(text);
    std::string keys;
    for (const auto& [key, value] : json->Members()) keys += key + " ";
    EXPECT_EQ(
        keys,
        "userId socId socType teamName trophies userDataInfoZipB64 userDataEmblemZipB64 userDataTeamKitZipB64 userDataTeamPlayersZipB64 "
        "baseRevision commitHash forceUpdate ");

    const auto back = UserDataContainer::CreateFromSeverJSON(text);
    EXPECT_EQ(back->userId, kUser);
    EXPECT_EQ(back->commitHash, kUser + 1);
    EXPECT_EQ(back->teamName, "Fútbol [/res]");
    EXPECT_TRUE(back->forceUpdate);
    EXPECT_EQ(back->trophies, 7);
    EXPECT_EQ(back->userDataInfoBin, UserDataInfoWriter::WriteToStream(info));
    EXPECT_EQ(back->userDataTeamKitBin, UserDataTeamKitWriter::WriteToStream(kit));

    EXPECT_TRUE(UserDataContainer::CreateFromSeverJSON("{}")->userDataInfoBin.empty());
    for (const char* bad : {"", "[]", R"({"userDataInfoZipB64":"!"})", R"({"userDataInfoZipB64":"AAAA"})"})
        EXPECT_ANY_THROW(UserDataContainer::CreateFromSeverJSON(bad)) << bad;
}

TEST_F(SavedFormats, TheFirstGamesProfileBecomesFourSections) {
    const auto old = UserDataOld::FromStoredText(
        StringUtil::EncodeTo64(std::string_view(R"({"userId":640000000000000001,"socialPlatformId":"soc","teamName":"Old","userLevel":3,
        "isCheater":true,"xpBooster":2,"lastXpBoosterCharge":77,"boosterPackSlots":[5],"emblemId":"e1","shirtColor2":6,"emblemAlignment":2,"balls":{"bits":5},
        "players":[{"playerId":"s","appearanceId":"look","absXP":44,"customizations":[{"id":"a","value":"b"}]}],"captainId":"s","defFormations":[2,0,0],
        "team1PlayerIds":["s","k"],"team2PlayerIds":["k"],"currentTeamIndex":2,"tournamentsProgress":[{"tournamentId":"cup1","matchResults":[{"userGoals":3}]}],
        "userSessionData":{"sessionNumber":8},"workingOutSlots":[null,"s",null]})")));
    const auto info = UserDataInfo::ConvertFromUserDataLegacy(*old);
    EXPECT_EQ(info->userId, kUser);
    EXPECT_EQ(info->userSocId, "soc");
    EXPECT_EQ(info->teamName, "Old");
    EXPECT_EQ(info->energyDrinks, 2);
    EXPECT_EQ(info->lastEnergyDrinksCharge, 77);
    EXPECT_FALSE(info->isCheater);
    EXPECT_EQ(info->boosterPackSlots, std::vector{BoosterPackType::Gold});
    EXPECT_TRUE(info->balls.Has(2));
    EXPECT_EQ(info->tournamentsProgress.at(0)->matchResults.at(0).userGoals, 3);
    EXPECT_EQ(info->userSessionData->sessionNumber, 8);
    EXPECT_EQ(info->workingOutSlots[1], "s");
    EXPECT_EQ(info->lastNodeMapCompleted, -2);
    EXPECT_EQ(UserDataEmblem::ConvertFromUserDataLegacy(*old)->emblemId, "e1");
    const auto kit = UserDataTeamKit::ConvertFromUserDataLegacy(*old);
    EXPECT_EQ(kit->shirtColor2, 6);
    EXPECT_EQ(kit->emblemAlignment, EmblemAlignment::Right);
    const auto squad = UserDataTeamPlayers::ConvertFromUserDataLegacy(*old, info, kit);
    EXPECT_EQ(squad->players.at(0)->absXP, 44);
    EXPECT_EQ(squad->players.at(0)->quality, PlayerQuality::RARE);
    EXPECT_EQ(squad->players.at(0)->customizations.at(0).value, "b");
    EXPECT_EQ(squad->teamPlayerIds, (std::vector<std::string>{"s", "k"}));
    EXPECT_EQ(squad->defFormation, AlignmentType::Defensive);
    EXPECT_ANY_THROW(UserDataOld::FromStoredText("bm90IGpzb24="));

    const auto hollow = UserDataOld::FromStoredText(
        StringUtil::EncodeTo64(std::string_view(R"({"tournamentsProgress":[null,{}],"userSessionData":null})")));
    EXPECT_EQ(ReadInfo({std::string(AsText(UserDataInfoWriter::WriteToStream(*hollow)))})->tournamentsProgress.size(), 1u);
}

// The bytes that a new record sets, but no saved field holds. What lies between fields for alignment keeps what it was.
template <class Record, class... Args> static std::string Forgotten(std::size_t from, std::size_t to, const Args&... args) {
    std::vector<int> owner(sizeof(Record));   // the code of the field that each byte belongs to
    std::vector<bool> isSet(sizeof(Record), true);
    for (const int filling : {0x5A, 0xA5}) {
        alignas(Record) std::array<unsigned char, sizeof(Record)> memory;
        memory.fill(static_cast<unsigned char>(filling));
        auto* record = new (memory.data()) Record(args...);
        for (std::size_t i = 0; i < memory.size(); ++i) isSet[i] = isSet[i] && memory[i] != filling;
        const auto mark = [&](const auto& field) {
            const auto at = reinterpret_cast<unsigned char*>(&(record->*field.member)) - memory.data();
            std::fill_n(owner.begin() + at, sizeof(record->*field.member), field.code);
        };
        std::apply([&](const auto&... field) { (mark(field), ...); }, SavedFields<Record>::list);
        record->~Record();
    }
    for (std::size_t i = from; i < to; ++i)
        if (isSet[i] && owner[i] == 0)
            return Format("the field behind the one with code {0} is not saved",
                          *std::find_if(owner.rend() - static_cast<std::ptrdiff_t>(i), owner.rend(), [](int code) { return code != 0; }));
    return "";
}

TEST_F(SavedFormats, NoFieldIsForgotten) {
    const char* const cure = "a field of the profile needs its line in saved_fields.h, one of a card in saved_card_fields.h";
    const auto at = [](auto member, const auto& record) {
        return static_cast<std::size_t>(reinterpret_cast<const char*>(&(record.*member)) - reinterpret_cast<const char*>(&record));
    };
    EXPECT_EQ(Forgotten<UserDataInfo>(at(&UserDataInfo::userId, UserDataInfo(1)), sizeof(UserDataInfo), 1), "") << cure;
    const PlayerDataProps card("a", "");
    EXPECT_EQ(Forgotten<PlayerDataProps>(at(&PlayerDataProps::playerId, card), at(&PlayerDataProps::justAdded, card), "a", ""), "") << cure;
}

// The codes above this one with which an empty record is written.
template <class Record> static std::string WrittenWhenEmpty(const Record& empty, int last) {
    ByteWriter writer;
    korvanta::detail::WriteFields(writer, empty);
    std::string codes;
    for (ByteReader reader(writer.bytes); reader.Left() > 0;) {
        const int code = BlockReader::ReadCode(reader);
        reader.Skip(BlockReader::ReadSize(reader));
        if (code > last) codes += Format("{0} ", code);
    }
    return codes;
}

TEST_F(SavedFormats, ANewFieldLeavesClubsThatLackItAsTheyWere) {
    const char* const cure = "a new field begins empty and is LeftOutWhenEmpty: else all devices take their clubs for played on";
    const auto info = std::make_shared<UserDataInfo>(1);
    EXPECT_EQ(WrittenWhenEmpty(*info, 84), "") << cure;
    EXPECT_EQ(WrittenWhenEmpty(TournamentsProgressData(), 7), "") << cure;
    EXPECT_EQ(WrittenWhenEmpty(MissionProgressData(), 7), "") << cure;
    EXPECT_EQ(WrittenWhenEmpty(UserSessionData(), 7), "") << cure;
    EXPECT_EQ(WrittenWhenEmpty(UserDataEmblem(1), 3), "") << cure;
    EXPECT_EQ(WrittenWhenEmpty(UserDataTeamKit(1), 12), "") << cure;
    EXPECT_EQ(WrittenWhenEmpty(UserDataTeamPlayers(info, nullptr), 6), "") << cure;
    EXPECT_EQ(WrittenWhenEmpty(PlayerDataProps("a", ""), 20), "") << cure;
    EXPECT_EQ(WrittenWhenEmpty(PlayerCustomization(), 2), "") << cure;
    EXPECT_EQ(WrittenWhenEmpty(MatchResult(), 2), "") << cure;
    EXPECT_EQ(WrittenWhenEmpty(ScoutingItem(), 2), "") << cure;
    EXPECT_EQ(WrittenWhenEmpty(PackDailyGift(), 3), "") << cure;
}
