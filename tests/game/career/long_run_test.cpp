/*
 * Leads a club through months of simulated time with the shipped tables, and checks that packs
 * stay within their rows, that there is progress week by week, and that nothing earned is lost. A
 * visit collects packs and gifts, plays matches from the cup tables, claims missions and then
 * spends. For a match, the difference of two team strengths becomes goals by dice, and the score
 * goes through the shared match info to the progress and reward managers. The clock is skipped
 * ahead between visits, so the order within a visit decides what the next one finds.
 */
#include <array>
#include <cmath>
#include <functional>
#include <iostream>
#include <set>

#include "engine/base/random.h"
#include "engine/loop/frame.h"
#include "engine/scene/resources.h"
#include "game/app/master_list_sequence.h"
#include "game/career/cup_run.h"
#include "game/career/map/nodes_map_manager.h"
#include "game/career/tournament_master_lists.h"
#include "game/match/flow/match_manager.h"
#include "game/match/flow/match_statistics.h"
#include "game/match/flow/start_match_info.h"
#include "game/match/hud/scoreboard.h"
#include "game/progress/missions/challenges_manager.h"
#include "game/progress/missions/daily_missions_manager.h"
#include "game/progress/missions/match_missions_manager.h"
#include "game/progress/progress_manager.h"
#include "game/progress/rewards/rewards_data_manager.h"
#include "game/squad/cards/team_data.h"
#include "game/squad/development/sacrifice.h"
#include "game/store/booster_pack_slots.h"
#include "game/store/energy_drinks.h"
#include "game/store/pack_offers.h"
#include "game/store/shop_manager.h"
#include "game/store/shop_master_lists.h"
#include "game/store/wallet.h"
#include "tests/game/progress/club_test.h"

using namespace korvanta;

// With the tables that ship with the game.
class SlowLongRun : public ClubTest {
protected:
    SlowLongRun() {
        // The root comes before the tables are started, because it decides where their content is
        // found. The two level lists are worked on after that, since their calculations need the
        // loaded rows.
        Resources::SetRoot(kShippedContent);
        tables.Start(nullptr, true, {});
        PlayerLevelProgressMasterList::Instance().SetMaximumLevels();
        UserLevelProgressMasterList::Instance().CalculateRequiredAbsXP();
        // A fixed start makes slots, sessions and daily missions depend on the skips in the tests
        // and not on the day they are run.
        Clock::UseSimulated(DateTime(2026, 1, 5, 8));
    }
    MasterListSequence tables;
};

TEST_F(SlowLongRun, TenThousandPacksOfEachKindKeepEveryPromise) {
    for (const auto& row : BoosterPacksMasterList::Instance().Entries()) {
        if (row->packType == BoosterPackType::Initial) continue;   // it holds the first team, and nothing is drawn
        for (int i = 0; i < 10'000; ++i) {
            const auto pack = packs.OpenPack(row->packType);
            // Opened packs wait in the profile until they are granted. Emptying the list each time
            // keeps ten thousand rounds from piling up in it.
            profile->openedPacks.clear();
            const std::array players{pack->totalCommon, pack->totalRare, pack->totalEpic, pack->totalLegendary};
            const std::array least{row->minCommon, row->minRare, row->minEpic, row->minLegendary};
            // Common cards have no maximum of their own here, so the number of cards in the whole
            // pack is their limit.
            const std::array most{row->cardCount, row->maxRare, row->maxEpic, row->maxLegendary};
            std::array<int, 4> cards{};
            for (const auto& card : pack->playerDatas) {
                const auto quality = card->GetQuality();
                // at() throws on a quality beyond the four that are counted, where plain indexing
                // would write past the array.
                ++cards.at(static_cast<std::size_t>(quality));
                // The lower bound belongs to the range and the upper one doesn't: with 100 and
                // 200, a card may have 100 to 199 XP.
                ASSERT_TRUE(card->absXP >= row->minAbsXP.at(quality) && card->absXP < row->maxAbsXP.at(quality)) << row->Id;
            }
            for (std::size_t q = 0; q < 4; ++q) {
                ASSERT_TRUE(players[q] >= least[q] && players[q] <= most[q]) << row->Id << " quality " << q;
            }
            // The pack's totals are stated apart from its cards, so both must tell the same story,
            // quality by quality.
            ASSERT_EQ(cards, players);
            // A set drops duplicates, so equal sizes mean that no player comes twice in one pack.
            ASSERT_EQ(std::set(pack->playerIdList.begin(), pack->playerIdList.end()).size(), pack->playerIdList.size());
            // Nothing at all is allowed, but whatever is there must lie in the range, both ends
            // included. With 10 to 20, an amount of 0 passes and 9 fails.
            const auto within = [](int amount, int from, int to) { return amount == 0 || (amount >= from && amount <= to); };
            ASSERT_TRUE(within(pack->totalSoftCurrency, row->minSoft, row->maxSoft) &&
                        within(pack->totalHardCurrency, row->minHard, row->maxHard) &&
                        within(pack->totalEnergy, row->minEnergy, row->maxEnergy));
            // A currency takes up one card whatever its amount, while cans and custom items count
            // by the piece. Three players, 50 coins and two cans make 3 + 1 + 2 = 6 cards.
            ASSERT_EQ(pack->GetTotalPlayers() + (pack->totalSoftCurrency > 0) + (pack->totalHardCurrency > 0) + (pack->totalEnergy > 0) +
                          pack->xpCan1 + pack->xpCan2 + pack->xpCan3 + pack->totalCustomItems,
                      row->cardCount)
                << row->Id;
        }
    }
}

// How somebody plays: how often a day, how many matches at a time, and whether he takes the offer for new players.
struct Habits {
    const char* name;
    // The career test plays whole weeks, so days should be a multiple of 7, and visits must not be
    // 0 because the day is divided by it.
    int days, visits, matches;
    bool paysMoney;
};

// A club that is led by simple habits through the game's rules; only the matches themselves are thrown by dice, weighed by
// how strong both sides are.
class Career : public SlowLongRun, public testing::WithParamInterface<Habits> {
protected:
    Career() {
        profile->gameplayTutorialDone = profile->uiTutorialDone = true;
        // The kit must be with the manager before the new club is created, which takes it from
        // there. The board and the map already exist at this point, as their member initializers
        // run before this body.
        manager.SetUserDataTeamKit(std::make_shared<UserDataTeamKit>(kUser));
        crestParts.UpdateDefaultsToUserData(), shirts.UpdateDefaultsToUserData(), balls.UpdateDefaultsToUserData();
        own = UserDataTeamPlayers::CreateForNewUser(profile, manager.UserDataTeamKit());
        // The manager and this fixture share one team object, so what a reward adds through the
        // manager shows up in own as well.
        manager.SetUserDataTeamPlayers(own);
        ProgressManager::Instance().ResetTournamentsProgress();
        // Switched off before the first frames run, as the matches here are thrown by dice and not
        // played on a pitch.
        Object::Create("Match").Add<MatchManager>().initMatch = false;
        map.Load();
        Frames();
    }

    // --- strength, as a match weighs skills and levels ---

    static float Strength(const PlayerPropertiesEntry& player, int level) {
        // The mean of six skills plus the logarithm of the level to base 54. Level 1 adds 0 and
        // level 54 adds 1, so with a mean of 0.5 they give 0.5 and 1.5. The level must be at least
        // 1, or the logarithm has no finite value.
        const float skills = player.baseSpeed + player.baseShoot + player.baseShootPrecision + player.baseDefense +
                             player.baseDribbleSkill + player.basePhysic;
        return skills / 6 + std::log10(static_cast<float>(level)) / std::log10(54.0f);
    }
    static float Strength(const PlayerDataProps& card) {
        return Strength(*PlayerPropertiesMasterList::Instance().GetEntryById(card.playerId), card.absLevel);
    }
    void ChooseTeam() {
        auto cards = std::vector(own->players.begin(), own->players.end());
        // Strongest first; the stable sort leaves equally strong cards in the order in which the
        // club holds them, so that a choice can be repeated.
        std::ranges::stable_sort(cards, std::greater(), [](const auto& card) { return Strength(*card); });
        std::vector<std::string> team;
        // Goes down the ranking and passes over whoever is in the team already, so a second call
        // for keepers finds the second best. With too few cards it takes fewer, and those that
        // follow move up.
        const auto take = [&](int count, bool keeper) {
            for (const auto& card : cards)
                if (count > 0 && (card->playerType == PlayerType::Gk) == keeper && std::ranges::find(team, card->playerId) == team.end())
                    team.push_back(card->playerId), --count;
        };
        // The order makes the places: a keeper at 0, six field players at 1 to 6, then a keeper
        // and two more as the reserve. TeamStrength and WeakestStarter rely on it.
        take(1, true), take(6, false), take(1, true), take(2, false);
        own->SaveTeam(team, AlignmentType::Balanced);
    }
    float TeamStrength() {
        float sum = 0;
        // Begins at 1 to leave out the keeper, so the mean is that of the six field players.
        // ChooseTeam must have saved at least seven ids before.
        for (int i = 1; i < 7; ++i) sum += Strength(*own->GetPlayerData(own->teamPlayerIds[i]));
        return sum / 6;
    }
    static float RivalStrength(const TournamentsTeamsEntry& match) {
        float sum = 0;
        const auto team = TeamMasterList::Instance().GetEntryById(match.TeamId);
        for (const auto& id : team->Players) {
            const auto player = PlayerPropertiesMasterList::Instance().GetEntryById(id);
            // A rival's level is the base of his quality, raised by the match and by his own row:
            // 10 + 3 + 1 gives 14. The sum is divided by six as in TeamStrength, which makes the
            // difference of both a fair lead for a team of six listed players.
            sum += Strength(*player, PlayerLevelProgressMasterList::Instance().GetBaseAbsLevelForQuality(player->playerQuality) +
                                         match.TeamLevel + player->npcAbsLevel);
        }
        return sum / 6;
    }

    // --- a visit ---

    void Visit(const Habits& habits) {
        // Packs left waiting since the last visit come first, so that their contents are there for
        // this one.
        packs.GrantOpenedPacks();
        if (habits.paysMoney && !IsPackAcquired(*profile, PackOfferType::STARTER_PACK)) {
            const auto offer = PacksOffersMasterList::Instance().GetEntryByPackType(PackOfferType::STARTER_PACK);
            RewardsDataManager::Instance().AddStarterPackReward(*offer);
            // Marked as acquired at once, so the condition above lets the offer through on one
            // visit only. Its daily gift is on the list before the gifts are checked below.
            AddPackAcquired(*profile, PackOfferType::STARTER_PACK);
            profile->packsDailyGifts.push_back(PackDailyGift(offer->dailyGiftDuration, offer->dailyGiftGems));
        }
        profile->userSessionData->OnNewSession();
        CheckAcquiredDailyGifts(*profile);
        CheckEnergyDrinksAtStart(*profile, false);
        DailyMissionsManager::Instance().LoadDailyMissions();
        ChallengesManager::Instance().LoadChallenges();
        // Slots are looked at before and after the matches. The second look can start a pack that
        // arrived in between, so that its hours already run until the next visit.
        OpenSlots();
        // The visit's matches end early when PlayNext can't pay the energy. Missions are claimed
        // after each match, not just at the end.
        for (int i = 0; i < habits.matches && PlayNext(); ++i) ClaimAll();
        OpenSlots();
        Spend();
        // Spending may have opened packs, so they are granted before the team is chosen. That way
        // new cards can play from the next visit on, and the save holds the final state.
        packs.GrantOpenedPacks();
        ChooseTeam();
        manager.Save();
    }
    void OpenSlots() {
        const auto now = GameNow().Ticks();
        if (profile->slotActive >= 0) {
            const auto type = profile->boosterPackSlots[profile->slotActive];
            const auto hours = BoosterPacksMasterList::Instance().GetUnlockTimeInHoursByType(type);
            // The slot's start is in ticks, so the hours are turned into ticks too: 3 hours are
            // 10,800 seconds' worth. Returning here also keeps a second slot from starting while
            // one is still unlocking.
            if (now - profile->slotActiveStartTime < hours * 3600 * TimeSpan::kPerSecond) return;
            AddSlotReadyToOpen(*profile, profile->slotActive);
            OnOpenSlot(*profile, profile->slotActive);
            // Frees the active place, so that the line at the end can start the next pack. The
            // type was copied before the slot was opened and is still needed for the reward.
            ResetBoosterPackSlotActive(*profile);
            RewardsDataManager::Instance().OpenBoosterPack(type, false);
            ++opened;
        }
        if (!profile->boosterPackSlots.empty()) SetBoosterPackSlotActive(*profile, 0, now);
    }
    void ClaimAll() {
        auto& daily = DailyMissionsManager::Instance();
        // Goes over a copy, because claiming may change the profile's own list and would then
        // break the loop over it.
        for (const auto& mission : std::vector(profile->missionsData.begin(), profile->missionsData.end())) {
            daily.ClaimMission(mission->entryId);
            opened += daily.ClaimMeter();   // a full one takes no more
        }
    }

    // --- a match ---

    // The next one on the map, or the first behind it that still has stars to win.
    NodeMapBase::Node ChooseNode() {
        // A profile without a completed match starts at the main node. If the next match is there
        // but not enabled, as when its cup still waits for stars, the search goes back to the
        // beginning for stars left behind.
        const auto last = map.GetMapModel().GetLastNodeCompleted();
        auto next = last ? last->GetNextNodeByType(NodeMapType::Match) : map.GetMapModel().GetMainNode();
        if (next && next->GetNodeMapStatus() == NodeMapStatus::Enabled) return next;
        for (auto node = map.GetMapModel().GetMainNode(); node && node->IsCompleted(); node = node->GetNextNodeByType(NodeMapType::Match))
            if (node->GetStars() < 1 + std::ssize(node->GetMissions())) return node;
        return nullptr;
    }
    bool PlayNext() {
        const auto node = ChooseNode();
        // Once the road is won, an even count of matches goes to a knockout cup and an odd one
        // back to the map. When ChooseNode finds nothing, the cups get every turn.
        if (!node || (map.IsRoadWon() && matches % 2 == 0)) return PlayKnockout();   // by turns with the last stars
        const auto row = TournamentsTeamsMasterList::Instance().GetEntryByIndex(node->Index());
        if (!Pay(*profile, {.energyDrinks = row->EnergyDrinkRequired})) return false;
        // Read before the match, since afterwards a first win can't be told from a replay.
        const bool wasWon = node->IsCompleted();
        map.PlayMatch(node);
        PlayAgainst(row, false);
        // Counts tries up to and including the first win: two defeats and a win make 3. Replays of
        // a won match add 0, and a match whose predecessor is still open isn't counted.
        if (!node->GetPreviousNode() || node->GetPreviousNode()->IsCompleted()) tries[node->Index()] += !wasWon;
        if (!wasWon && node->IsCompleted() && map.IsLastMatchInTournament()) OnCupWonOnMap(node->CupId());
        map.Load();   // as the map does when it is shown
        return true;
    }
    void PlayAgainst(const std::shared_ptr<TournamentsTeamsEntry>& row, bool isKnockout) {
        // The match info is shared state that the missions, progress and rewards read, so it is
        // filled before any of them is called.
        StartMatchInfo::SetTournamentInfo(TournamentMasterList::Instance().GetEntryById(row->TournamentId), isKnockout);
        StartMatchInfo::tournamentTeamsEntry = row;
        const auto rival = std::make_shared<TeamData>();
        rival->teamId = row->TeamId;
        StartMatchInfo::SetMatchTeams(own->GetTeamData(), rival);
        MatchMissionsManager::Instance().LoadMatchMissions();
        ThrowMatch(TeamStrength() - RivalStrength(*row));
        // The score has to be in the match info before the progress manager is told that the match
        // is over.
        StartMatchInfo::goalsTeam1 = board.GetTeam1Score(), StartMatchInfo::goalsTeam2 = board.GetTeam2Score();
        ProgressManager::Instance().OnMatchOver();
        // A draw counts as a match but neither as a win nor for the rewards.
        const bool won = board.GetTeam1Score() > board.GetTeam2Score();
        if (won) RewardsDataManager::Instance().AddMatchRewards();
        ++matches, wins += won;
    }

    // --- knockout cups, for whom has won the map ---

    struct Knockouts {
        std::array<int, 4> lost{};   // by difficulty
        int won = 0;                 // difficulties, the map's among them
    };
    static std::shared_ptr<TournamentsTeamsEntry> MatchOf(const std::string& cup, int match, int difficulty) {
        auto& rows = TournamentsTeamsMasterList::Instance();
        // Difficulties count from 0 here and from 1 in the ids. Match 2 of cup "A" against "t3" at
        // difficulty 0 is the row "A-t3-1". A match beyond the cup's rivals throws in at().
        return rows.GetEntryById(Format("{0}-{1}-{2}", cup, rows.GetRivals(cup).at(match), difficulty + 1));
    }
    // Where he has been knocked out least
    void EnterCup() {
        OpenCupsWonOnMap(*profile);
        // Pairs compare by their first part, and false comes before true: a cup whose highest open
        // difficulty isn't won yet goes first, even with many defeats, as (false, 5) comes before
        // (true, 0). Looking a cup up also creates its entry, and HasWonAll counts on those
        // entries.
        const auto weariness = [this](const auto& cup) {
            const Knockouts& past = knockouts[cup->tournamentId];
            return std::pair(past.won > cup->highestDifficultyLevel, past.lost[cup->highestDifficultyLevel]);
        };
        const auto& cups = profile->tournamentsProgress;
        const auto cup = std::ranges::min_element(cups, {}, weariness);
        // The distance from the beginning is the cup's index. The list must not be empty, since
        // its end would be taken for a cup.
        SetCurrentTournament(*profile, static_cast<int>(cup - cups.begin()), (*cup)->highestDifficultyLevel);
    }
    bool PlayKnockout() {
        // A cup once begun is played to its end, over several visits if the energy runs out,
        // before another one is chosen.
        if (!IsPlayingATournament(*profile)) EnterCup();
        // Cup and difficulty are kept here because the match may end the tournament, and the
        // profile's current values can't be relied on after that.
        const auto cup = profile->tournamentsProgress[profile->currentTournamentPlayedIndex];
        const int difficulty = profile->currentTournamentPlayedDifficulty;
        const auto row = MatchOf(cup->tournamentId, cup->lastMatchUnlocked, difficulty);
        if (!Pay(*profile, {.energyDrinks = row->EnergyDrinkRequired})) return false;
        map.LeaveMap();
        StartMatchInfo::tournamentMatchIndex = cup->lastMatchUnlocked;
        StartMatchInfo::selectedDifficulty = difficulty;
        PlayAgainst(row, true);
        // Still in the cup means that nothing is decided yet. Otherwise it ended either by
        // elimination, which adds a defeat, or by winning: difficulty 2 won makes past.won 3.
        if (IsPlayingATournament(*profile)) return true;
        Knockouts& past = knockouts[cup->tournamentId];
        if (ProgressManager::Instance().eliminatedFromCup) ++past.lost[difficulty];
        else past.won = difficulty + 1;
        return true;
    }
    bool HasWonAll() const {
        // all_of is true for an empty map, so the sizes are compared first: each cup in the
        // profile needs an entry before four won difficulties in each one count.
        return std::ssize(knockouts) == std::ssize(profile->tournamentsProgress) &&
               std::ranges::all_of(knockouts, [](const auto& cup) { return cup.second.won == 4; });
    }
    // Whoever has just won a cup on the map finds it harder with each difficulty.
    virtual void OnCupWonOnMap(const std::string& cup) {
        std::array<double, 4> chances{};
        for (int difficulty = 0; difficulty < 4; ++difficulty) chances[difficulty] = CupChance(cup, difficulty);
        std::cout << Format("{0}, just won, at each difficulty: {1:0.000} {2:0.000} {3:0.000} {4:0.000}\n", cup, chances[0], chances[1],
                            chances[2], chances[3]);
        std::cout << "its club, as korvanta-soccer takes it: ";
        for (const auto& id : own->teamPlayerIds) {
            std::cout << (id == own->teamPlayerIds.front() ? "" : ",") << id << ':' << own->GetPlayerData(id)->absLevel;
        }
        std::cout << '\n';
        // The three checks allow a gentle slope. Chances of 0.50, 0.35, 0.30 and 0.25 pass: they
        // fall, 0.35 is above 0.6 * 0.50 = 0.30, and 0.25 is below 0.8 * 0.35 = 0.28.
        EXPECT_TRUE(std::ranges::is_sorted(chances, std::ranges::greater_equal())) << cup;
        EXPECT_GT(chances[1], 0.6 * chances[0]) << cup << " is much harder at the second than on the map";
        EXPECT_LT(chances[3], 0.8 * chances[1]) << cup << " is hardly harder at the last than at the second";
    }

    // Of each number of goals, by the dice below
    static std::vector<double> ChancesOfGoals(float expected) {
        // Each side has 30 chances in a match, so 3.3 expected goals make 0.11 for each chance.
        // The cap keeps it a probability. ThrowMatch rolls with the same numbers, and the two must
        // change together.
        const double each = std::min(expected / (3 * kChances), 1.0f);
        std::vector<double> chances{1};
        for (int i = 0; i < 3 * kChances; ++i) {
            chances.push_back(0);
            // Works from the top down, so that the entry below still has its value from the round
            // before. With 0.1 for each chance, two rounds lead from {1} over {0.9, 0.1} to {0.81,
            // 0.18, 0.01}.
            for (std::size_t goals = chances.size(); --goals > 0;) chances[goals] = chances[goals] * (1 - each) + chances[goals - 1] * each;
            chances[0] *= 1 - each;
        }
        return chances;
    }
    // To win a cup without a defeat; draws are played again.
    double CupChance(const std::string& cup, int difficulty) {
        double chance = 1;
        for (int match = 0; match < TournamentsTeamsMasterList::Instance().GetRivalsCount(cup); ++match) {
            // The club's strength of today is used for the whole cup; no training in between is
            // reckoned with.
            const float lead = TeamStrength() - RivalStrength(*MatchOf(cup, match, difficulty));
            const auto ours = ChancesOfGoals(GoalsFor(lead)), theirs = ChancesOfGoals(GoalsAgainst(lead));
            double won = 0, lost = 0;
            for (std::size_t i = 0; i < ours.size(); ++i)
                for (std::size_t k = 0; k < theirs.size(); ++k)
                    if (i != k) (i > k ? won : lost) += ours[i] * theirs[k];
            // Replaying draws until somebody wins leaves the share of wins among the decided
            // matches. With 0.5 won, 0.25 drawn and 0.25 lost that is 0.5 / 0.75, about 0.67, and
            // the matches of a cup multiply.
            chance *= won / (won + lost);
        }
        return chance;
    }

    // As often as a beginner's thumb scored and let in goals in 3900 real matches, at all leads between -0.8 and 1
    static float GoalsFor(float lead) { return lead > 0 ? 3.3f + 9 * lead : 3.3f * std::exp(3 * lead); }
    // Equal teams get 3.3 goals for and 1.1 against. A lead of 0.5 makes that 7.8 and about 0.37,
    // and a deficit of 0.5 about 0.74 and 3.3.
    static float GoalsAgainst(float lead) { return 1.1f * std::exp(-2.2f * lead); }
    void ThrowMatch(float lead) {
        MatchStatistics::Instance().Reset();
        board.Reset(), board.ShowScoreboard();
        Post(EvnStartMatch{});
        // A curve between 0 and 1 for the chance of a shot: about 0.65 for equal teams and 0.97
        // with a lead of 0.5.
        const float share = 1 / (1 + std::exp(-6 * lead - 0.6f));
        // Time runs sixty times as fast so that the board's minutes pass in few frames. It is set
        // back at the end, because the clock is shared with everything after the match.
        Clock::SetScale(60);
        for (const int minute : {20, 50, 80}) {
            while (board.MatchMinutes() < minute) RunEngineFrame(0.1);
            // Up to so many tries, each with its own chance: twelve passes at 0.7 are 8.4 on
            // average in a third of the match.
            const auto happens = [&](MatchActionTypes type, int most, float chance) {
                for (int i = 0; i < most; ++i)
                    if (Random::Value() < chance) MatchStatistics::RegisterMatchAction(type, TeamSide::Team1, own->teamPlayerIds[3]);
            };
            happens(MatchActionTypes::PASS, 12, 0.7f), happens(MatchActionTypes::GOAL_SHOT, 3, share);
            happens(MatchActionTypes::STEAL_BALL, 3, 0.5f), happens(MatchActionTypes::PASS_INTERCEPTED, 2, 0.5f);
            happens(MatchActionTypes::TACKLE, 2, 0.4f), happens(MatchActionTypes::SKILL_SHOT, 1, 0.2f);
            for (int i = 0; i < kChances; ++i)
                for (const bool ours : {true, false}) {
                    // For 3.3 expected goals a roll below 0.11 scores. Ten chances in each of
                    // three thirds bring the average back to 3.3.
                    if (Random::Value() * 3 * kChances >= (ours ? GoalsFor(lead) : GoalsAgainst(lead))) continue;
                    board.SetScore(board.GetTeam1Score() + ours, board.GetTeam2Score() + !ours);
                    MatchStatistics::RegisterMatchAction(MatchActionTypes::GOAL, ours ? TeamSide::Team1 : TeamSide::Team2,
                                                         own->teamPlayerIds[5]);
                }
        }
        board.HideScoreboard();
        Clock::SetScale(1);
    }

    // --- spending ---

    // Coins train the team's weakest and lift it to the next quality, the rest goes into gems; and those into packs.
    void Spend() {
        // The team is chosen anew first, because the weakest starter is looked up by its places,
        // and packs or matches may have brought better cards.
        ChooseTeam();
        for (int slot = 0; slot < 3; ++slot) {
            const int xp = GameConstants::TrainingSlotBaseXP[slot] * profile->userLevel;
            // Asked again for each slot, since the last training may have made somebody else the
            // weakest. Without a student or enough coins the remaining slots are left alone.
            const auto weakest = Student();
            if (!weakest || !Pay(*profile, {.skullies = xp * GameConstants::TrainingCost})) break;
            Teach(*weakest, xp);
        }
        for (int can = 0; can < 3; ++can)
            for (auto card = Student(); card && GetXpCanAmount(*profile, can) > 0; ChangeXPCan(*profile, can, -1))
                Teach(*card, GameConstants::xpCanContent[can]);
        // Goes on until no grown starter is left or the weakest of them can't evolve, for want of
        // helpers or coins.
        while (const auto card = WeakestStarter(true))
            if (!TryToEvolve(*card)) break;
        auto& shop = ShopManager::Instance();
        const auto grown = WeakestStarter(true);
        // The price of an evolution is held back only if its helpers are there, since coins alone
        // wouldn't bring it about. With 5,000 kept, 9,500 coins fall to 7,500, 5,500 and 3,500:
        // the last exchange may go below the savings.
        const int savings = kSavings + (grown && HasHelpers(*grown) ? GetEvolutionPrice(grown->GetQuality()) : 0);
        while (profile->softCurrency > savings && Pay(*profile, {.skullies = kCoinsForTenGems})) ChangeHardCurrency(*profile, 10);
        // One of each is tried in a visit, and the order gives the platinum pack the first call on
        // the gems.
        for (const char* pack : {"packPlatinum", "packGold"})
            shop.Buy(ShopMasterList::Instance().GetEntryById(pack), [this](bool, std::shared_ptr<ShopEntry>) { ++opened; });
    }
    std::shared_ptr<PlayerDataProps> WeakestStarter(bool grown) {
        std::shared_ptr<PlayerDataProps> weakest;
        for (std::size_t i = 0; i < 7; ++i) {
            const auto card = own->GetPlayerData(own->teamPlayerIds[i]);
            // The flag chooses between starters at their maximum level and those still growing.
            // Mythical cards are left out in both cases, and of equally weak ones the first stays.
            // Null means that nobody fits.
            if (card->HasReachedMaxLevel() == grown && card->GetQuality() != PlayerQuality::MYTHICAL &&
                (!weakest || Strength(*card) < Strength(*weakest)))
                weakest = card;
        }
        return weakest;
    }
    // The team's weakest; when all have grown up, the strongest behind them, who then outdoes one or helps him to evolve.
    std::shared_ptr<PlayerDataProps> Student() {
        if (const auto starter = WeakestStarter(false)) return starter;
        // If this is null too, the loop below accepts nobody, and the caller gets null and stops
        // training.
        const auto weakest = WeakestStarter(true);
        std::shared_ptr<PlayerDataProps> student;
        for (const auto& card : own->players)
            if (weakest && card->IsMinQuality(weakest->GetQuality()) && !card->HasReachedMaxLevel() && card->playerType != PlayerType::Gk &&
                (!student || Strength(*card) > Strength(*student)))
                student = card;
        return student;
    }
    // Takes the first fitting reserve players up to the number of slots. Starters aren't
    // considered, so an evolution doesn't tear a hole in the team.
    Sacrifice HelpersOf(const PlayerDataProps& card) const {
        Sacrifice helpers;
        for (const auto& other : own->players)
            if (std::ssize(helpers.cards) < GetEvolutionSlots(card.GetQuality()) && own->IsOnlyReservePlayer(other->playerId) &&
                HelpsToEvolve(card, *other))
                helpers.cards.push_back(other);
        return helpers;
    }
    bool HasHelpers(const PlayerDataProps& card) const { return std::ssize(HelpersOf(card).cards) == GetEvolutionSlots(card.GetQuality()); }
    bool TryToEvolve(PlayerDataProps& card) {
        // Helpers are checked before paying, so that no coins go when the evolution can't happen.
        if (!HasHelpers(card) || !Pay(*profile, {.skullies = GetEvolutionPrice(card.GetQuality())})) return false;
        Evolve(card, HelpersOf(card));
        ++evolved;
        return true;
    }
    static void Teach(PlayerDataProps& card, int xp) {
        auto& levels = PlayerLevelProgressMasterList::Instance();
        // XP beyond the quality's limit is dropped: with a limit of 1,000, a card at 900 that is
        // taught 300 ends at 1,000. The level is then read from the capped sum, so level and XP
        // agree.
        const int sum = levels.CapAbsXPByQuality(card.GetQuality(), card.absXP + xp);
        card.SetUpgradeData(levels.GetAbsLevelFromAbsXP(card.GetQuality(), sum), sum);
    }

    std::shared_ptr<UserDataTeamPlayers> own;
    Scoreboard& board = Object::Create("Board").Add<Scoreboard>();
    NodesMapManager& map = Object::Create("Map").Add<NodesMapManager>();
    int matches = 0, wins = 0, opened = 0, evolved = 0;
    std::map<int, int> tries;   // until each match of the cups was won
    std::map<std::string, Knockouts> knockouts;
    static constexpr int kChances = 10;                              // of each side in a third of a match
    static constexpr int kSavings = 5000, kCoinsForTenGems = 2000;   // as each week's offers have it
};

TEST_P(Career, AlwaysHasSomethingNewAndUsesWhatItEarns) {
    const Habits& habits = GetParam();
    std::cout << habits.name << "\nweek  level  matches  won  cups' matches  stars  players  packs  strength  coins  gems\n";
    // A new club's value is negative, and counting it as 0 keeps it from lowering the table and
    // the sum of news.
    const auto completed = [this] { return std::max(profile->lastNodeMapCompleted, 0); };
    int coinsBefore = 0;
    for (int week = 1; week <= habits.days / 7; ++week) {
        // Adds up everything that can be new to a player, so that growth in one of them is enough
        // for a week to count.
        const auto news = [&] {
            int cups = 0;
            for (const auto& [cup, past] : knockouts) cups += past.won;
            return completed() + profile->userLevel + evolved + std::ssize(own->players) + std::ssize(profile->matchMissionsCompleted) +
                   cups;
        };
        const auto before = news();
        const int matchesBefore = matches;
        for (int day = 0; day < 7; ++day)
            for (int visit = 0; visit < habits.visits; ++visit) {
                Visit(habits);
                // The visits share the day evenly: four of them lie 21,600 seconds apart.
                Clock::Skip(86'400.0 / habits.visits);
            }
        std::cout << Format("{0}  {1}  {2}  {3}  {4}  {5}  {6}  {7}  {8:0.00}  {9}  {10}\n", week, profile->userLevel, matches, wins,
                            completed(), map.GetMapModel().Stars(), own->players.size(), opened, TeamStrength(), profile->softCurrency,
                            profile->hardCurrency);
        EXPECT_GT(matches, matchesBefore) << "stuck in week " << week;
        // With every cup won at every difficulty there may be nothing new left, so such a week is
        // let off.
        EXPECT_TRUE(news() > before || HasWonAll()) << "nothing new in week " << week;
        coinsBefore = profile->softCurrency;
    }
    std::cout << "tries until each match was won:";
    for (const auto& [match, count] : tries) {
        std::cout << ' ' << count;
        EXPECT_LE(count, 25) << "a wall at match " << match;
    }
    std::cout << '\n';
    for (const auto& [cup, past] : knockouts) {
        std::cout << Format("{0}: {1} difficulties won, knocked out {2} {3} {4}\n", cup, past.won, past.lost[1], past.lost[2],
                            past.lost[3]);
    }
    // Eager with 8 matches and NeverPays with 5 must win everything; Casual with 3 is not held to
    // it.
    if (habits.matches > 3) {
        EXPECT_TRUE(HasWonAll()) << "whoever plays much wins every cup at last";
    }
    EXPECT_LT(coinsBefore, 20'000) << "coins pile up";
    EXPECT_LT(profile->hardCurrency, 400) << "gems pile up";
    EXPECT_GE(matches, 100);
}

// The numbers are days, visits a day and matches a visit, so Eager plays at most 56 * 4 * 8 =
// 1,792 matches and Casual 336. The names become parts of test names and may hold only letters,
// digits and underscores.
INSTANTIATE_TEST_SUITE_P(Slow, Career,
                         testing::Values(Habits{"Eager", 56, 4, 8, true}, Habits{"Casual", 112, 1, 3, false},
                                         Habits{"NeverPays", 84, 3, 5, false}),
                         [](const auto& one) { return std::string(one.param.name); });

// He takes what each day brings, and leaves before he has seen the cards of his packs.
class HastyCareer : public Career {
protected:
    static std::int64_t Worth(const BoosterPackContent& pack) {
        // Cans count by the piece beside coins and gems. That is enough to notice a loss, and
        // Wealth must add up the same kinds.
        return pack.totalSoftCurrency + pack.totalHardCurrency + pack.xpCan1 + pack.xpCan2 + pack.xpCan3;
    }
    // Also of what waits to be seen. Nothing is spent here.
    std::int64_t Wealth() const {
        std::int64_t sum = profile->softCurrency + profile->hardCurrency;
        for (int can = 0; can < 3; ++can) sum += GetXpCanAmount(*profile, can);
        // A pack counts the same whether it waits here or has been granted, so wealth doesn't dip
        // between opening and seeing it.
        for (const auto& pack : profile->openedPacks) sum += Worth(BoosterPackContent::FromJson(*Json::Parse(pack)));
        return sum;
    }
    void Do(const std::function<void()>& step) {
        const auto before = Wealth();
        const auto last = packs.LastOpenedPackContent();
        step();
        const auto pack = packs.LastOpenedPackContent();
        // A different object means that the step opened a pack. Just the last one is seen, so each
        // step given to Do should open one at most.
        if (pack != last) unseen.push_back(pack);
        // With 500 before and a pack of 40 coins and two cans, at least 542 must be there
        // afterwards. Other rewards may raise it further.
        EXPECT_GE(Wealth(), before + (pack == last ? 0 : Worth(*pack)));
    }
    void OnCupWonOnMap(const std::string&) override {}   // a club that never spends says nothing of how hard cups are
    std::vector<std::shared_ptr<BoosterPackContent>> unseen;
};

TEST_P(HastyCareer, LosesNothingInAYear) {
    const auto locked = [this] { return crestParts.GetNumberLockedItems() + balls.GetNumberLockedItems() + shirts.GetNumberLockedItems(); };
    const int lockedAtFirst = locked();
    auto& daily = DailyMissionsManager::Instance();
    // Here a day is one visit, and no packs are granted in it by the test, so whatever is opened
    // stays waiting.
    for (int day = 0; day < GetParam().days; ++day) {
        Do([this] { profile->userSessionData->OnNewSession(); });
        CheckEnergyDrinksAtStart(*profile, false);
        daily.LoadDailyMissions();
        Do([this] { OpenSlots(); });
        for (int i = 0; i < GetParam().matches; ++i) Do([this] { PlayNext(); });
        for (const auto& mission : std::vector(profile->missionsData.begin(), profile->missionsData.end())) {
            daily.ClaimMission(mission->entryId);
            Do([&daily] { daily.ClaimMeter(); });
        }
        ChooseTeam();
        manager.Save();
        // Reads the save back from storage, to see that the coins and the packs still waiting
        // survive a restart on each day.
        const auto saved = UserDataInfo::ReadFromLocal();
        ASSERT_TRUE(saved->softCurrency == profile->softCurrency && saved->openedPacks.size() == profile->openedPacks.size())
            << "day " << day;
        Clock::Skip(86'400);
    }
    packs.GrantOpenedPacks();
    // Without enough packs, the checks below would pass with little or nothing to look at.
    EXPECT_GT(unseen.size(), 100u);
    int parts = 0;
    for (const auto& pack : unseen) {
        parts += pack->GetTotalParts();
        for (const auto& id : pack->playerIdList) EXPECT_TRUE(own->HasPlayer(id)) << id;
    }
    // At least as many items must have been unlocked as the packs held; others may have come by
    // other ways.
    EXPECT_GE(lockedAtFirst - locked(), parts);
}

INSTANTIATE_TEST_SUITE_P(Slow, HastyCareer, testing::Values(Habits{"Hasty", 365, 1, 3, false}),
                         [](const auto& one) { return std::string(one.param.name); });
