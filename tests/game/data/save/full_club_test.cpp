/*
 * Measures how large a saved club can get, and what happens when one no longer fits. The fixture
 * fills the current profile, squad and crest from the loaded tables, so its size grows with the
 * catalogs. The first test saves that club, reads it back and compares the sections and the upload
 * copy with their limits. The other two inflate one section of an ordinary club by hand and check
 * which coins the store holds afterwards. They work on global singletons, so whatever is to be
 * stored must be changed before the save runs.
 */
#include "backend/user_data.h"
#include "game/app/game_app_manager.h"
#include "game/career/tournament_master_lists.h"
#include "game/data/login/profile_history.h"
#include "game/data/save/block_codec.h"
#include "game/data/save/section_codecs.h"
#include "game/data/save/user_data_container.h"
#include "game/data/save/user_data_emblem.h"
#include "game/data/save/user_data_team_kit.h"
#include "game/data/save/user_data_team_players.h"
#include "game/identity/crests/emblem_catalogs.h"
#include "game/identity/crests/emblem_data_definition.h"
#include "game/progress/missions/challenges_manager.h"
#include "game/progress/missions/mission_master_lists.h"
#include "game/progress/rewards/start_announcements.h"
#include "game/squad/cards/player_data_props.h"
#include "game/squad/cards/player_level_progress.h"
#include "game/squad/cards/player_properties.h"
#include "game/store/booster_pack_content.h"
#include "game/store/booster_pack_manager.h"
#include "game/ui/norl_ui_manager.h"
#include "game/ui/popups/toast.h"
#include "game/ui/texts/norl_ui_mesh_text.h"
#include "tests/game/career/in_the_menu.h"

using namespace korvanta;

// Somebody who has everything that the tables hold, and looks at nothing.
class FullClub : public InTheMenu {
protected:
    template <class Table> static SavedList<std::string> Ids() {
        SavedList<std::string> ids;
        for (const auto& row : Table::Instance().Entries()) ids.push_back(row->Id);
        return ids;
    }
    // Adds to the list without emptying it, so that two tables can share it; the caller has to
    // clear it first.
    template <class Table> static void HoldMissions() {
        for (const auto& row : Table::Instance().Entries()) {
            const auto& mission = Profile().missionsData.emplace_back(std::make_shared<MissionProgressData>(*row));
            mission->completed = true;
        }
    }
    // From packs, and as prizes of events; each at his highest level
    static void SignEverybody() {
        for (const auto& row : PlayerPropertiesMasterList::Instance().Entries())
            if (row->collectableType == CollectableTypes::COLLECTABLE) Squad().AddPlayer(row->Id);
        // An event can give a player as its own first prize or in a step inside its event data.
        // With a PLAYER prize the amount field carries the player's id. A player met twice brings
        // no second card, since AddPlayer turns a double into experience.
        for (const auto& row : EventsMasterList::Instance().Entries()) {
            if (row->rewardType1 == PrizeItemType::PLAYER) Squad().AddPlayer(row->rewardAmountOrId1);
            const auto event = EventDataDefinition::FromText(row->eventData);
            for (const auto& step : event->steps)
                if (step.rewardType == PrizeItemType::PLAYER) Squad().AddPlayer(step.rewardAmount);
        }
        // Levels come last, because doubles above still add experience and the loop needs the
        // finished list of cards.
        const auto& levels = PlayerLevelProgressMasterList::Instance();
        for (const auto& card : Squad().players)
            card->SetUpgradeData(levels.GetMaxAbsLevelForQuality(card->quality), levels.GetMaxAbsXPByQuality(card->quality));
    }
    static void WinEverything() {
        UserDataInfo& profile = Profile();
        for (const auto& cup : TournamentMasterList::Instance().Entries()) {
            auto progress = UserDataManager::Instance().GetTournamentProgress(cup->Id);
            // A cup that has a record already reuses it, which keeps one record per cup.
            if (!progress) progress = profile.tournamentsProgress.emplace_back(std::make_shared<TournamentsProgressData>(cup->Id));
            progress->matchResults = std::vector<MatchResult>(TournamentsTeamsMasterList::Instance().GetRivals(cup->Id).size());
        }
        profile.oneTimeRewardsClaimed = Ids<TournamentsTeamsMasterList>();
        profile.playedEvents = profile.wonEvents = Ids<EventsMasterList>();
        profile.matchMissionsCompleted = Ids<MatchMissionsMasterList>();
        profile.missionsData.clear();
        HoldMissions<MatchMissionsMasterList>(), HoldMissions<DailyMissionsMasterList>();
        ChallengesManager::Instance().SetNewChallenge();
        profile.challengesCompleted = Ids<ChallengesMasterList>();
        for (std::int64_t device = 1; device <= 64; ++device) profile.deviceMarks.push_back({device, device});
    }
    static void DrawTheRichestCrest() {
        EmblemDataDefinition crest = EmblemDataDefinition::Random();
        // Its length as text is what counts: it stands five times in a label and four times in a
        // decoration, so 2 * 5 + 6 * 4 = 34 times in the crest.
        const float longest = -123.456789f;
        crest.labels.assign(2, {"labelHorizontalC", 0xFFFFFF, 0xFFFFFF, longest, longest, longest, longest, "ÑÑÑÑ", longest, 99});
        crest.decos.assign(6, {"decoration10", longest, longest, longest, longest, 99, true});
        UserDataManager::Instance().UserDataEmblem()->emblemDataJson = crest.ToJson();
    }
};

TEST_F(FullClub, IsSavedAndFoundAgainWithAHundredPacksThatNobodyHasLookedAt) {
    SignEverybody();
    WinEverything();
    DrawTheRichestCrest();
    Profile().teamName = Profile().userName = "ÑÑÑÑÑÑÑÑÑÑÑÑÑÑÑÑÑÑÑÑ";
    for (int pack = 0; pack < 100; ++pack) BoosterPackManager::Instance()->OpenPack(BoosterPackType::Platinum);

    auto& users = UserDataManager::Instance();
    users.Save();
    // Read from the store, so that the sizes below are those of what was really saved. The
    // assertion must end the test if a section is missing, because the pointers are dereferenced
    // further down.
    const auto stored = ProfileSections::ReadFromLocal();
    ASSERT_TRUE(stored.IsComplete());
    EXPECT_TRUE(ProfileHistory::IsSameGame(stored, users.Sections()));

    // Room for tables that grow
    const std::pair<const char*, std::size_t> sizes[] = {{"profile", UserDataInfoWriter::WriteToStream(*stored.info).size()},
                                                         {"crest", UserDataEmblemWriter::WriteToStream(*stored.emblem).size()},
                                                         {"kit", UserDataTeamKitWriter::WriteToStream(*stored.teamKit).size()},
                                                         {"squad", UserDataTeamPlayersWriter::WriteToStream(*stored.teamPlayers).size()}};
    const UserDataContainer copy(*stored.info, *stored.emblem, *stored.teamKit, *stored.teamPlayers, 1, 1, false);
    const std::size_t upload = copy.ToJson().size();
    RecordProperty("upload", static_cast<int>(upload));
    // A quarter of the limit, doubled for a real club, still leaves half of it free.
    EXPECT_LT(upload, backend::UserData::kCopyLimit / 4) << "the numbers of real clubs are less regular, and take up to twice as much";
    for (const auto& [name, bytes] : sizes) {
        RecordProperty(name, static_cast<int>(bytes));
        EXPECT_LT(bytes, BlockWriter::MaxSize * 9 / 10) << name;
    }
}

// The game once kept each pack until it was seen.
TEST_F(InTheMenu, AClubThatPacksHadFilledSavesAgainFromItsNextStartOn) {
    auto& users = UserDataManager::Instance();
    // Bytes left until the record counts as full. The result is unsigned and would wrap round to a
    // huge number beyond that size, so the loop below stops while there is still space.
    const auto room = [] { return BlockWriter::MaxSize + 6 - UserDataInfoWriter::WriteToStream(Profile()).size(); };
    BoosterPackManager::Instance()->OpenPack(BoosterPackType::Platinum);
    auto& packs = Profile().openedPacks;
    while (room() > packs.front().size() + 10) packs.push_back(packs.front());
    // One space per free byte fills the record exactly: with 17 bytes left, 17 spaces are added.
    // The assertion catches a longer string that also needs more bytes for its length.
    packs.back() += std::string(room(), ' ');
    ASSERT_EQ(room(), 0u);
    users.Save();

    GameAppManager::Instance()->StartLoadingGame();
    Seconds(4);
    ASSERT_TRUE(GameLoader::Instance().Finished());
    // A new amount, set after loading, tells a save that worked from an older state still in the
    // store.
    Profile().softCurrency = 12'345;
    users.Save();
    EXPECT_EQ(UserDataInfo::ReadFromLocal()->softCurrency, 12'345);
    EXPECT_EQ(UserDataInfo::ReadFromLocal()->openedPacks.size(), BoosterPackManager::MOST_UNSEEN_PACKS);
}

// It may be that of a server with hundreds of players of its own.
TEST_F(InTheMenu, AClubTooLargeToBeSavedGoesOnAndIsToldSo) {
    auto& users = UserDataManager::Instance();
    users.isANewUser = false;
    Profile().softCurrency = 500;
    users.Save();
    // The list gets 500 pointers to this one card, which costs little memory but makes the written
    // squad too long.
    const auto card = Squad().players.back();
    Squad().players.insert(Squad().players.end(), 500, card);
    Profile().softCurrency = 900;
    // More than a day passes, so the daily reward falls due and its window shows that the game
    // goes on. The test calls no save here; the toast comes from one that the game makes itself.
    Clock::Skip(25 * 3600);
    StartAnnouncementsManager::Instance() = {};
    Seconds(1);
    const auto& ui = *NorlUIManager::Instance();
    EXPECT_TRUE(ui.IsActive("DailyRewards"));
    ASSERT_TRUE(ui.IsActive(Toast::GUIName));
    EXPECT_EQ(ui.GetActiveGUIComponent<Toast>(Toast::GUIName)->label->GetText(), "Not saved. Your club has grown too big.");
    std::erase_if(log.lines, [](const LogLine& line) { return line.text.find("its last state stays") != line.text.npos; });
    // The squad did not fit, so the 900 coins are held back with it and the 500 of the last
    // complete save stay.
    EXPECT_EQ(UserDataInfo::ReadFromLocal()->softCurrency, 500) << "coins and cards go together";

    Squad().players.resize(10);
    users.Save();
    EXPECT_EQ(UserDataInfo::ReadFromLocal()->softCurrency, Profile().softCurrency);
}
