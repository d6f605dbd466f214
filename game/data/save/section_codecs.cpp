#include "game/data/save/section_codecs.h"

#include "game/data/save/nested_codecs.h"
#include "game/data/save/user_data_emblem.h"
#include "game/data/save/user_data_info.h"
#include "game/data/save/user_data_team_kit.h"
#include "game/data/save/user_data_team_players.h"
#include "game/squad/cards/player_data_props.h"

namespace korvanta {

// --- the profile ---

struct UserDataInfoCodes {
    static constexpr std::uint8_t CodeUserId = 1, CodeUserName = 2, CodeSocId = 3, CodeTeamName = 4, CodeSocialPlatformType = 5,
                                  CodeIsNewUser = 6, CodeUserLevel = 7, CodeUserAbsXP = 8, CodeSoftCurrency = 9, CodeHardCurrency = 10,
                                  CodeTrophies = 11, CodeStars = 12, CodeEnergyDrinks = 13, CodeLastEnergyDrinksCharge = 14,
                                  CodeXpCanList = 15, CodeIsCheater = 16, CodeBoosterPackSlots = 17, CodeSlotActive = 18,
                                  CodeSlotsReadyToOpen = 19, CodeSlotActiveStartTime = 20, CodePlayersCard = 21,
                                  CodeTournamentsProgressInformation = 22, CodeCurrentTournamentPlayedIndex = 23,
                                  CodeCurrentTournamentPlayedDif = 24, CodeLastTournamentPlayedIdx = 25, CodeLastTournamentUnlocked = 26,
                                  CodeOneTimeRewardsClaimed = 27, CodeShowCupFixture = 28, CodePlayerShirtPatterns = 29,
                                  CodeGkShirtPatterns = 30, CodeBalls = 31, CodeSelectedBallId = 32, CodeLabelEmblems = 33,
                                  CodeShapeEmblems = 34, CodeDecorationEmblems = 35, CodePatternEmblems = 36, CodeCurrentPackOffer = 37,
                                  CodeCurrentPackOfferStartTime = 38, CodePacksAcquired = 39, CodePacksDailyGifts = 40,
                                  CodeMissionAssignTimestamp = 42, CodeMissionGlobalProgress = 43, CodeKickToTargetsHighScore = 45,
                                  CodeKickBallsHighScore = 46, CodeTraining = 47, CodeScoutingLastRefreshTicks = 48,
                                  CodeScoutingLastRollFreeTicks = 49, CodeScoutingPrizes = 50, CodeScoutingOutItems = 51,
                                  CodeCurrentOpenedEvent = 52, CodeCurrentOpenedEventPlays = 53, CodeCurrentOpenedEventWonCount = 54,
                                  CodeCurrentOpenedEventLostCount = 55, CodeCurrentOpenedEventRewardClaimPending = 56,
                                  CodeCurrentOpenedEventStepCount = 57, CodeCurrentOpenedEventPoints = 58,
                                  CodeCurrentOpenedEventPointsLastShown = 59, CodeCurrentOpenedEventStep = 60,
                                  CodeCurrentOpenedEventEnergies = 61, CodeCurrentOpenedEventIsRecoveringEnergy = 62,
                                  CodeCurrentOpenedEventEnergyRecoverTime = 63, CodeEventAnnouncementLastDayShown = 64,
                                  CodePlayedEvents = 65, CodeWonEvents = 66, CodeCurrentOpenEventClaimedRewards = 67,
                                  CodePreferredInputType = 68, CodeGameplayTutorialDone = 69, CodeUiTutorialDone = 70,
                                  CodeBoughtHardCurrency = 71, CodeFirstItemBoughtWithHardCurrency = 72, CodeTeamsPlayedAgainst = 73,
                                  CodeUserSessionData = 74, CodeEnableAllEmblemParts = 75, CodeServerSaveTime = 76, CodeSaveTime = 77,
                                  CodeLastNodeMapCompleted = 79, CodeScoutingLastRollForAdsTicks = 80, CodeNewMissionsData = 82,
                                  CodeNewMatchMissionsComplete = 83,
                                  CodeChallengesCompleted = 84;   // 41, 44, 78 and 81 stay free: old games wrote them
};

template <> struct SavedFields<UserDataInfo> {
    using C = UserDataInfoCodes;
    using U = UserDataInfo;
    static constexpr auto Empty = AbsentList::ReadsAsEmpty;
    static constexpr auto list = std::tuple(
        SavedField{C::CodeUserId, &U::userId}, SavedField{C::CodeUserName, &U::userName}, SavedField{C::CodeSocId, &U::userSocId},
        SavedField{C::CodeTeamName, &U::teamName}, SavedField{C::CodeSocialPlatformType, &U::socialPlatformType},
        SavedField{C::CodeIsNewUser, &U::isNewUser}, SavedField{C::CodeUserLevel, &U::userLevel},
        SavedField{C::CodeUserAbsXP, &U::absUserXP}, SavedField{C::CodeSoftCurrency, &U::softCurrency},
        SavedField{C::CodeHardCurrency, &U::hardCurrency}, SavedField{C::CodeTrophies, &U::trophies}, SavedField{C::CodeStars, &U::stars},
        SavedField{C::CodeEnergyDrinks, &U::energyDrinks}, SavedField{C::CodeLastEnergyDrinksCharge, &U::lastEnergyDrinksCharge},
        SavedField{C::CodeXpCanList, &U::xpCans}, SavedField{C::CodeIsCheater, &U::isCheater},
        SavedField{C::CodeBoosterPackSlots, &U::boosterPackSlots, AbsentList::WrittenAsEmpty},
        SavedField{C::CodeSlotActive, &U::slotActive}, SavedField{C::CodeSlotsReadyToOpen, &U::slotsReadyToOpen},
        SavedField{C::CodeSlotActiveStartTime, &U::slotActiveStartTime}, SavedField{C::CodePlayersCard, &U::playersCards, Empty},
        SavedField{C::CodeTournamentsProgressInformation, &U::tournamentsProgress},
        SavedField{C::CodeCurrentTournamentPlayedIndex, &U::currentTournamentPlayedIndex},
        SavedField{C::CodeCurrentTournamentPlayedDif, &U::currentTournamentPlayedDifficulty},
        SavedField{C::CodeLastTournamentPlayedIdx, &U::lastTournamentPlayedIndex},
        SavedField{C::CodeLastTournamentUnlocked, &U::lastTournamentUnlocked},
        SavedField{C::CodeOneTimeRewardsClaimed, &U::oneTimeRewardsClaimed, Empty}, SavedField{C::CodeShowCupFixture, &U::showCupFixture},
        SavedField{C::CodePlayerShirtPatterns, &U::playerShirtPatterns}, SavedField{C::CodeGkShirtPatterns, &U::gkShirtPatterns},
        SavedField{C::CodeBalls, &U::balls}, SavedField{C::CodeSelectedBallId, &U::selectedBallId},
        SavedField{C::CodeLabelEmblems, &U::labelEmblems}, SavedField{C::CodeShapeEmblems, &U::shapeEmblems},
        SavedField{C::CodeDecorationEmblems, &U::decorationEmblems}, SavedField{C::CodePatternEmblems, &U::patternEmblems},
        SavedField{C::CodeServerSaveTime, &U::serverSaveTime}, SavedField{C::CodeSaveTime, &U::saveTime},
        SavedField{C::CodeCurrentPackOffer, &U::currentPackOffer},
        SavedField{C::CodeCurrentPackOfferStartTime, &U::currentPackOfferStartTime}, SavedField{C::CodePacksAcquired, &U::packsAcquired},
        SavedField{C::CodePacksDailyGifts, &U::packsDailyGifts}, SavedField{C::CodeMissionAssignTimestamp, &U::missionAssignTimestamp},
        SavedField{C::CodeMissionGlobalProgress, &U::missionGlobalProgress},
        SavedField{C::CodeKickToTargetsHighScore, &U::kickToTargetsHighScore},
        SavedField{C::CodeKickBallsHighScore, &U::kickBallsHighScore}, SavedField{C::CodeTraining, &U::workingOutSlots},
        SavedField{C::CodeScoutingLastRefreshTicks, &U::scoutingLastRefreshTicks},
        SavedField{C::CodeScoutingLastRollFreeTicks, &U::scoutingLastRollFreeTicks},
        SavedField{C::CodeScoutingLastRollForAdsTicks, &U::scoutingLastRollForAdsTicks},
        SavedField{C::CodeScoutingPrizes, &U::scoutingPrizes}, SavedField{C::CodeScoutingOutItems, &U::scoutingOutItems},
        SavedField{C::CodeCurrentOpenedEvent, &U::currentOpenedEvent},
        SavedField{C::CodeCurrentOpenedEventPlays, &U::currentOpenedEventPlays},
        SavedField{C::CodeCurrentOpenedEventWonCount, &U::currentOpenedEventWonCount},
        SavedField{C::CodeCurrentOpenedEventLostCount, &U::currentOpenedEventLostCount},
        SavedField{C::CodeCurrentOpenedEventRewardClaimPending, &U::currentOpenedEventRewardClaimPending},
        SavedField{C::CodeCurrentOpenedEventStepCount, &U::currentOpenedEventStepCount},
        SavedField{C::CodeCurrentOpenedEventPoints, &U::currentOpenedEventPoints},
        SavedField{C::CodeCurrentOpenedEventPointsLastShown, &U::currentOpenedEventPointsLastShown},
        SavedField{C::CodeCurrentOpenedEventStep, &U::currentOpenedEventStep},
        SavedField{C::CodeCurrentOpenedEventEnergies, &U::currentOpenedEventEnergies},
        SavedField{C::CodeCurrentOpenedEventIsRecoveringEnergy, &U::currentOpenedEventIsRecoveringEnergy},
        SavedField{C::CodeCurrentOpenedEventEnergyRecoverTime, &U::currentOpenedEventEnergyRecoverTime},
        SavedField{C::CodeEventAnnouncementLastDayShown, &U::eventAnnouncementLastDayShown},
        SavedField{C::CodePlayedEvents, &U::playedEvents, Empty}, SavedField{C::CodeWonEvents, &U::wonEvents, Empty},
        SavedField{C::CodeCurrentOpenEventClaimedRewards, &U::currentOpentEventClaimedRewards},
        SavedField{C::CodePreferredInputType, &U::preferredInputType}, SavedField{C::CodeGameplayTutorialDone, &U::gameplayTutorialDone},
        SavedField{C::CodeUiTutorialDone, &U::uiTutorialDone}, SavedField{C::CodeBoughtHardCurrency, &U::boughtHardCurrency},
        SavedField{C::CodeFirstItemBoughtWithHardCurrency, &U::firstItemBoughtWithHardCurrency},
        SavedField{C::CodeTeamsPlayedAgainst, &U::teamsPlayedAgainst, Empty}, SavedField{C::CodeUserSessionData, &U::userSessionData},
        SavedField{C::CodeEnableAllEmblemParts, &U::enableAllEmblemParts},
        SavedField{C::CodeLastNodeMapCompleted, &U::lastNodeMapCompleted}, SavedField{C::CodeNewMissionsData, &U::missionsData, Empty},
        SavedField{C::CodeNewMatchMissionsComplete, &U::matchMissionsCompleted, Empty},
        SavedField{C::CodeChallengesCompleted, &U::challengesCompleted, Empty});
};

// --- crest and kit ---

struct UserDataEmblemCodes {
    static constexpr std::uint8_t CodeUserId = 1, CodeEmblemId = 2, CodeEmblemDataJson = 3;
};
template <> struct SavedFields<UserDataEmblem> {
    using Codes = UserDataEmblemCodes;
    static constexpr auto list =
        std::tuple(SavedField{Codes::CodeUserId, &UserDataEmblem::userId}, SavedField{Codes::CodeEmblemId, &UserDataEmblem::emblemId},
                   SavedField{Codes::CodeEmblemDataJson, &UserDataEmblem::emblemDataJson});
};

struct UserDataTeamKitCodes {
    static constexpr std::uint8_t CodeUserId = 1, CodeShirtPattern = 2, CodeShirtColor1 = 3, CodeShirtColor2 = 4, CodeGkShirtPattern = 5,
                                  CodeGkShirtColor1 = 6, CodeGkShirtColor2 = 7, CodeShortColor = 8, CodeSocksColor = 9,
                                  CodeGkShortColor = 10, CodeGkSocksColor = 11, CodeEmblemAlignment = 12;
};
template <> struct SavedFields<UserDataTeamKit> {
    using C = UserDataTeamKitCodes;
    using K = UserDataTeamKit;
    static constexpr auto list =
        std::tuple(SavedField{C::CodeUserId, &K::userId}, SavedField{C::CodeShirtPattern, &K::shirtPattern},
                   SavedField{C::CodeShirtColor1, &K::shirtColor1}, SavedField{C::CodeShirtColor2, &K::shirtColor2},
                   SavedField{C::CodeGkShirtPattern, &K::gkShirtPattern}, SavedField{C::CodeGkShirtColor1, &K::gkShirtColor1},
                   SavedField{C::CodeGkShirtColor2, &K::gkShirtColor2}, SavedField{C::CodeShortColor, &K::shortColor},
                   SavedField{C::CodeSocksColor, &K::socksColor}, SavedField{C::CodeGkShortColor, &K::gkShortColor},
                   SavedField{C::CodeGkSocksColor, &K::gkSocksColor}, SavedField{C::CodeEmblemAlignment, &K::emblemAlignment});
};

// --- the squad ---

template <> struct SavedFields<PlayerCustomization> {
    static constexpr std::uint8_t CodeId = 1, CodeValue = 2;
    static constexpr auto list =
        std::tuple(SavedField{CodeId, &PlayerCustomization::id}, SavedField{CodeValue, &PlayerCustomization::value});
};

template <> struct SavedFields<PlayerDataProps> {
    static constexpr std::uint8_t CodePlayerId = 1, CodeAppearanceId = 2, CodeQuality = 3, CodePlayerType = 4, CodePreviousQualityLevel = 5,
                                  CodeAbsLevel = 6, CodeAbsXP = 7, CodeStamina = 8, CodeMatchStamina = 9,
                                  CodeStaminaUpdateTimeStampTicks = 10, CodeInjuryType = 11, CodeInjureStartTimeTicks = 12,
                                  CodeInjureDurationInSeconds = 13, CodeSuspensionStartTimeTicks = 14, CodeSuspensionDurationInSeconds = 15,
                                  CodeWorkingoutStartTimeTicks = 16, CodeWorkingoutDurationInSeconds = 17, CodeIsWorkingOut = 18,
                                  CodeWorkingOutXPApplied = 19, CodePlayerCustomization = 20;
    using P = PlayerDataProps;
    static constexpr auto list = std::tuple(
        SavedField{CodePlayerId, &P::playerId}, SavedField{CodeAppearanceId, &P::appearanceId}, SavedField{CodeQuality, &P::quality},
        SavedField{CodePlayerType, &P::playerType}, SavedField{CodePreviousQualityLevel, &P::previousQualityLevel},
        SavedField{CodeAbsLevel, &P::absLevel}, SavedField{CodeAbsXP, &P::absXP}, SavedField{CodeStamina, &P::stamina},
        SavedField{CodeMatchStamina, &P::matchStamina}, SavedField{CodeStaminaUpdateTimeStampTicks, &P::staminaUpdateTimeStampTicks},
        SavedField{CodeInjuryType, &P::injuryType}, SavedField{CodeInjureStartTimeTicks, &P::injureStartTimeTicks},
        SavedField{CodeInjureDurationInSeconds, &P::injureDurationInSeconds},
        SavedField{CodeSuspensionStartTimeTicks, &P::suspensionStartTimeTicks},
        SavedField{CodeSuspensionDurationInSeconds, &P::suspensionDurationInSeconds},
        SavedField{CodeWorkingoutStartTimeTicks, &P::workingoutStartTimeTicks},
        SavedField{CodeWorkingoutDurationInSeconds, &P::workingoutDurationInSeconds}, SavedField{CodeIsWorkingOut, &P::isWorkingOut},
        SavedField{CodeWorkingOutXPApplied, &P::workingOutXPApplied}, SavedField{CodePlayerCustomization, &P::customizations});
};

// A card is made from its two ids, which come first: the catalogs then give whatever an older profile did not store.
template <> std::shared_ptr<PlayerDataProps> RecordReader<PlayerDataProps>::ReadFromStream(std::size_t deltaSize, ByteReader& reader) {
    using Codes = SavedFields<PlayerDataProps>;
    std::string playerId;
    std::shared_ptr<PlayerDataProps> card;
    const std::size_t end = reader.Position() + deltaSize;
    while (reader.Position() < end) {
        const std::uint8_t code = BlockReader::ReadCode(reader);
        const std::size_t size = BlockReader::ReadSize(reader);
        if (code == Codes::CodePlayerId) playerId = StringVarReader::ReadFromStream(reader);
        else if (code == Codes::CodeAppearanceId)
            card = std::make_shared<PlayerDataProps>(playerId, StringVarReader::ReadFromStream(reader));
        else if (!detail::ReadField(reader, code, size, card.get())) detail::SkipUnknown(reader, code, size);
    }
    return card;
}

struct UserDataTeamPlayersCodes {
    static constexpr std::uint8_t CodeUserId = 1, CodePlayers = 2, CodeCaptainId = 3, CodeTeamPlayerIds = 4, CodeDefFormation = 5,
                                  CodeMaxPlayerAbsXpByQuality = 6;
};
template <> struct SavedFields<UserDataTeamPlayers> {
    using C = UserDataTeamPlayersCodes;
    using S = UserDataTeamPlayers;
    static constexpr auto list = std::tuple(
        SavedField{C::CodeUserId, &S::userId}, SavedField{C::CodePlayers, &S::players}, SavedField{C::CodeCaptainId, &S::captainId},
        SavedField{C::CodeTeamPlayerIds, &S::teamPlayerIds}, SavedField{C::CodeDefFormation, &S::defFormation},
        SavedField{C::CodeMaxPlayerAbsXpByQuality, &S::maxPlayerAbsXpByQuality});
};

// --- whole sections: a version, the size of the rest, the fields, an end mark ---

constexpr std::int32_t kVersion = 100;   // written, and never looked at: new fields need none

template <class Section> static Bytes WriteSection(const Section& section) {
    ByteWriter writer;
    writer.bytes.reserve(BlockWriter::MaxSize + 6);
    writer.Put(kVersion);
    const std::size_t body = BlockWriter::StartBlock(writer, BlockWriter::DoNotWriteCode);
    detail::WriteFields(writer, section);
    writer.Put(BlockWriter::CodeEndOfStream);
    BlockWriter::EndBlock(writer, body);
    return std::move(writer.bytes);
}

template <class Section> static std::shared_ptr<Section> ReadSection(ByteView buffer, std::string_view name) {
    ByteReader reader(buffer);
    if (buffer.size() < 6) throw std::invalid_argument(Format("{0} bytes are no {1}", buffer.size(), name));
    reader.Skip(sizeof kVersion);
    const std::size_t size = BlockReader::ReadSize(reader);
    const std::size_t end = reader.Position() + size;
    auto section = std::make_shared<Section>(-1);
    try {
        while (reader.Position() < end) {
            const std::uint8_t code = BlockReader::ReadCode(reader);
            if (code == BlockWriter::CodeEndOfStream) break;
            const std::size_t blockSize = BlockReader::ReadSize(reader);
            if (detail::ReadField(reader, code, blockSize, section.get())) continue;
            if constexpr (std::is_same_v<Section, UserDataInfo>) detail::SkipUnknown(reader, code, blockSize);
            else detail::SkipUnknown(reader, code, blockSize, "Code: {0} not recognized, jump to the next one");
        }
    } catch (const EndOfData&) {
        Log::Warning("[UserDataManager]: {0} End of Stream exception ------ ", name);
        section->cutOff = true;
    } catch (const std::exception& failure) {
        Log::Error("[UserDataManager] Error reading {0} stream. Message: {1}", name, failure.what());
        return nullptr;
    }
    return section;
}

Bytes UserDataInfoWriter::WriteToStream(const UserDataInfo& udi) { return WriteSection(udi); }
Bytes UserDataEmblemWriter::WriteToStream(const UserDataEmblem& ude) { return WriteSection(ude); }
Bytes UserDataTeamKitWriter::WriteToStream(const UserDataTeamKit& udtk) { return WriteSection(udtk); }
Bytes UserDataTeamPlayersWriter::WriteToStream(const UserDataTeamPlayers& udtp) { return WriteSection(udtp); }
std::shared_ptr<UserDataInfo> UserDataInfoReader::ReadFromStream(ByteView buffer) {
    return ReadSection<UserDataInfo>(buffer, "UserDataInfo");
}
std::shared_ptr<UserDataEmblem> UserDataEmblemReader::ReadFromStream(ByteView buffer) {
    return ReadSection<UserDataEmblem>(buffer, "UserDataEmblem");
}
std::shared_ptr<UserDataTeamKit> UserDataTeamKitReader::ReadFromStream(ByteView buffer) {
    return ReadSection<UserDataTeamKit>(buffer, "UserDataTeamKit");
}
std::shared_ptr<UserDataTeamPlayers> UserDataTeamPlayersReader::ReadFromStream(ByteView buffer) {
    return ReadSection<UserDataTeamPlayers>(buffer, "UserDataTeamPlayers");
}

}   // namespace korvanta
