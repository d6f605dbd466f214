#include <sys/mman.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <filesystem>
#include <functional>
#include <map>
#include <set>

#include "engine/canvas/label.h"
#include "engine/canvas/on_screen.h"
#include "engine/input/input.h"
#include "engine/loop/script.h"
#include "game/career/events/event_terms.h"
#include "game/core/events/club_events.h"
#include "game/core/game_event_dispatcher.h"
#include "game/data/net/date_time_manager.h"
#include "game/data/save/user_data_team_players.h"
#include "game/progress/missions/daily_missions_manager.h"
#include "game/squad/cards/player_data_props.h"
#include "game/squad/cards/player_level_progress.h"
#include "game/squad/cards/player_properties.h"
#include "game/store/energy_drinks.h"
#include "game/store/wallet.h"
#include "game/tools/scripts/script_commands.h"
#include "game/ui/texts/shown_number.h"
#include "tests/game/career/in_the_menu.h"

using namespace korvanta;

// Something that can be paid for.
struct Purchase {
    const char* what;
    std::int32_t UserDataInfo::*purse;
    std::string way;                      // from the main menu to the button that takes the price, as lines of a script
    const char* button;                   // that one
    const char* promise;                  // what can be read before he taps it, and
    const char* news;                     // what only afterwards ("": anything), or "no …" longer; {0} is how much
    std::function<int()> goods;           // how much of it the club has
    std::function<void()> useless = {};   // what may happen while he thinks about it, so that it would give nothing
};

// What a purchase has done to a club.
struct Outcome {
    bool isThere = false;   // the button could be reached
    int price = 0, goods = 0;
    bool isSaved = false;
    bool isPromised = false, isTold = false;   // what has come, before and afterwards
};

// As a finger buys, in the game with its own tables. Each time the club is the same, and in a process of its own.
class SlowPurchases : public InTheMenu {
protected:
    SlowPurchases() {
        AddScriptCommands();
        for (const char* visited : {"TrainingFirstVisit", "ScoutingFirstVisit"}) Settings::SetInt(visited, 1);
        Settings::Close();
        outcome = static_cast<Outcome*>(mmap(nullptr, sizeof(Outcome), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0));
    }
    ~SlowPurchases() override { munmap(outcome, sizeof(Outcome)); }

    Outcome Buy(const Purchase& purchase, int money, int taps = 1, const std::function<void()>& meanwhile = {}) {
        *outcome = {};
        const pid_t game = fork();
        if (game == 0) {
            const auto own = folder / std::to_string(getpid());
            std::filesystem::copy(folder / "data", own, std::filesystem::copy_options::recursive);
            SetDataFolder(own);
            Pay(purchase, money, taps, meanwhile);
            _exit(0);
        }
        int status = 0;
        waitpid(game, &status, 0);
        EXPECT_TRUE(WIFEXITED(status) && WEXITSTATUS(status) == 0) << purchase.what << " ends the game";
        return *outcome;
    }

private:
    void Pay(const Purchase& purchase, int money, int taps, const std::function<void()>& meanwhile) {
        outcome->isThere = Play(Format("servers Offline; {0}; expect {1}", purchase.way, purchase.button));
        if (!outcome->isThere) return;
        Profile().*purchase.purse = money;
        if (meanwhile) meanwhile(), Seconds(1);
        const int before = purchase.goods();
        const Texts offer = Read();
        Play(Format("tap {0}", purchase.button));
        for (int i = 1; i < taps; ++i) {
            Frames();
            for (const bool down : {true, false})
                Input::Feed({.kind = Input::Signal::Kind::PointerButton, .down = down, .position = Input::PointerPosition()});
        }
        Texts news;
        for (int i = 0; i < 6; ++i) {
            Seconds(0.5);
            for (const auto& [label, text] : Read())
                if (const auto old = offer.find(label); old == offer.end() || old->second != text) news[label] = text;
        }
        outcome->price = money - Profile().*purchase.purse;
        outcome->goods = purchase.goods() - before;
        const auto says = [this](const Texts& texts, const std::string& words) {
            const std::string whole = Format(words, ShownNumber(outcome->goods));
            return std::ranges::any_of(texts, [&](const auto& one) { return one.second.find(whole) != std::string::npos; });
        };
        const std::string told = purchase.news;
        outcome->isPromised = says(offer, purchase.promise);
        outcome->isTold = told.starts_with("no ") ? !says(Read(), told.substr(3)) : says(news, told);
        outcome->isSaved = Play("saved");
    }
    using Texts = std::map<const engine::Label*, std::string>;
    static Texts Read() {
        Texts texts;
        for (const auto* label : engine::LabelsOnScreen()) texts[label] = label->GetText();
        return texts;
    }
    bool Play(std::string lines) {
        for (auto at = lines.find("; "); at != std::string::npos; at = lines.find("; ", at)) lines.replace(at, 2, "\n");
        const auto file = DataFolder() / "way.txt";
        WriteFile(file, lines + "\nquit");
        std::string problem;
        const auto script = Script::Read(file, DataFolder(), problem);
        if (!script) ADD_FAILURE() << problem;
        while (script && script->Step()) Frames();
        return script && !script->HasFailed();
    }

    Outcome* outcome = nullptr;
};

// --- what the club has ---

static std::shared_ptr<PlayerDataProps> Card(const char* id) { return Squad().GetPlayerData(id); }
static int Coins() { return Profile().softCurrency; }
static int Drinks() { return Profile().energyDrinks; }
static int Packs() { return static_cast<int>(Profile().openedPacks.size()); }
static int Experience() {
    int sum = 0;
    for (const auto& card : Squad().players) sum += card->absXP;
    return sum;
}
static int Fit() {
    return static_cast<int>(std::ranges::count_if(Squad().players, [](const auto& card) { return card->IsReadyToUse(); }));
}
static int IsOpen(const char* screen) { return FindObject(screen) != nullptr; }

static void HealAll() {
    for (const auto& card : Squad().players) card->ClearInjury(), card->ClearSuspension(), card->UpdateStaminaValue(1);
}
static void GrowAll() {
    auto& levels = PlayerLevelProgressMasterList::Instance();
    for (const auto& row : PlayerPropertiesMasterList::Instance().Entries())
        if (row->collectableType == CollectableTypes::COLLECTABLE) Squad().AddPlayer(row->Id);
    for (const auto& card : Squad().players) {
        card->absLevel = levels.GetMaxAbsLevelForQuality(card->quality);
        card->absXP = levels.GetRequiredAbsXPForLevel(card->quality, card->absLevel);
    }
}

static void HurtOne() { Card(Squad().teamPlayerIds[2].c_str())->SetInjury(1); }
static void FillSlots() { Profile().boosterPackSlots = std::vector(UserDataInfo::MAX_BOOSTER_PACK_SLOTS, BoosterPackType::Bronze); }
static int MissionsEverHeld() {
    static std::set<std::string> ids;
    for (const auto& mission : Profile().missionsData) ids.insert(mission->entryId);
    return static_cast<int>(ids.size());
}

static int SecondsOf(std::int64_t ticks) { return static_cast<int>(ticks / TimeSpan::kPerSecond % 1'000'000); }

TEST_F(SlowPurchases, NoPriceIsTakenWithoutWhatItBuys) {
    constexpr auto kCoins = &UserDataInfo::softCurrency, kGems = &UserDataInfo::hardCurrency, kDrinks = &UserDataInfo::energyDrinks;
    const std::string week = "tap Gems; wait ShopScreen; advance 3s; tap Offer", team = "tap Team; wait TeamScreen; advance 1s; tap ";
    const std::string lineUps =
        "tap Play; wait NodesMapScreen; advance 2s; tap Play; wait FixtureScreen; advance 1s; tap Play; "
        "wait MatchInfoScreen; advance 1s";
    const std::string hurt = "player 2 injured; player 4 tired; " + lineUps,
                      gym = "flow trainingscreen; advance 2s; tap Choose; advance 1s; tap Ekkit; advance 1s";
    const std::string scouts = "flow scoutingscreen; advance 2s; tap ",
                      upgrade = team + "Podgew; tap Upgrade; wait CharacterScreen; advance 1s; tap ";
    const std::string season =
        "flow eventsscreen; advance 1s; tap Next; advance 1s; tap Leave; advance 1s; tap Ok; advance 1s; tap Paid; advance 1s";
    const std::string lostMatch =
        lineUps +
        "; cheats; tap KickOff; wait IntroSequenceScreen; advance 1s; tap 286 700; advance 1s; tap 286 700; advance 1s; goal 2; "
        "advance 3s; tap 286 700; advance 2s; tap 286 700; advance 2s; tap 286 700; advance 3s; tap 286 700; advance 1s; key Q; "
        "advance 2s; tap Continue; advance 1s; tap Continue; advance 1s; tap Continue; advance 1s";
    const auto isPlaying = [] { return IsOpen("IntroSequenceScreen"); };
    const auto endSeason = [] { Clock::Skip(60 * 86'400); };
    const Purchase purchases[] = {
        {"a pack", kGems, "tap Packs; wait ShopScreen; advance 3s; tap packSilver; advance 1s", "Buy", "Silver pack", "Next card", Packs},
        {"coins", kGems, "tap Skullies; wait ShopScreen; advance 3s; tap coins1; advance 1s", "Buy", "{0} coins", "{0}", Coins},
        {"missing coins", kGems, "give 900 gems; " + week + "3; advance 1s; tap Buy; advance 1s", "Ok", "{0}", "{0}", Coins},
        {"the week's player", kGems, week + "1; advance 1s", "Buy", "Cindrat", "Cindrat", Experience, GrowAll},
        {"the week's player, who is in the club already", kGems, "give 220 players; " + week + "1; advance 1s", "Buy", "+{0}", "+{0}",
         Experience, GrowAll},
        {"the week's pack", kGems, week + "2; advance 1s", "Buy", "Silver pack", "Next card", Packs},
        {"the week's can", kCoins, week + "3; advance 1s", "Buy", "Large XP can", "Large XP can",
         [] { return GetXpCanAmount(Profile(), 2); }},
        {"the week's gems", kCoins, week + "4; advance 1s", "Buy", "{0} gems", "{0} gems", [] { return Profile().hardCurrency; }},
        {"the week's pack for coins", kCoins, week + "6; advance 1s", "Buy", "Platinum pack", "Next card", Packs},
        {"the player of the moment", kGems,
         "tap Shop; wait ShopScreen; advance 2s; drag 375 900 375 500; advance 2s; tap Moment; advance 1s", "Buy", "Thrivius", "Thrivius",
         Experience, GrowAll},
        {"a pack at once", kGems, "pack Gold; tap Slot1; advance 1s", "Now", "Gold pack", "Next card", Packs},
        {"all drinks", kGems, "give -7 drinks; tap Energy; advance 1s", "Recharge", "Fill up", "10/10", Drinks,
         [] { ChangeEnergyDrinkAmount(Profile(), 7, true); }},
        {"all drinks, and a match", kGems, lineUps + "; give -10 drinks; tap KickOff; advance 1s", "Recharge", "Apple Thieves",
         "Apple Thieves", isPlaying},
        {"a match", kDrinks, lineUps, "KickOff", "Apple Thieves", "Apple Thieves", isPlaying},
        {"a mini-game", kDrinks, "career 10; minigame backyard_target; wait MiniGameScreen; advance 1s", "Play", "Target practice", "Score",
         [] { return IsOpen("HUD_MiniGame"); }},
        {"a rest", kGems, "player 4 tired; " + team + "Bisket; wait CharacterScreen; advance 1s; tap Recover; advance 1s", "RecoverNow",
         "Recover this player now?", "Ready to play", Fit, HealAll},
        {"a fit team at the line-ups", kGems, hurt + "; tap AllFit; advance 1s", "Ok", "restore all your players", "no Heal all", Fit,
         HealAll},
        {"a fit team when asked", kGems, hurt + "; tap KickOff; advance 1s; tap HealAll; advance 1s", "Ok", "restore all your players",
         "no Heal all", Fit, HealAll},
        {"a workout", kCoins, gym, "Start", "15M", "14M", [] { return int{Card("ekkit")->IsWorkingOut()}; }},
        {"its end", kGems, "give 9000 skullies; " + gym + "; tap Start; advance 1s; tap Now; advance 1s", "Ok", "with all its experience",
         "Ekkit +{0} XP", Experience, [] { Clock::Skip(86'400); }},
        {"its end, on the player's card", kGems,
         "give 90 skullies; " + gym + "; tap Start; advance 1s; flow back; advance 1s; " + team +
             "Ekkit; wait CharacterScreen; advance 1s; tap Recover; advance 1s",
         "RecoverNow", "+{0} XP", "Ekkit +{0} XP", Experience, [] { Clock::Skip(86'400); }},
        {"a scouts' roll", kGems, scouts + "Gems; advance 1s", "Ok", "Send your scouts out", "",
         [] { return static_cast<int>(Profile().scoutingOutItems.size()); }},
        {"others for the scouts", kGems, scouts + "Refresh; advance 1s", "Ok", "Roll for free first", "",
         [] { return SecondsOf(Profile().scoutingLastRefreshTicks); }},
        {"others for scouts who have just been out", kGems, scouts + "Free; advance 22s; tap Close; advance 2s; tap Refresh; advance 1s",
         "Ok", "A free roll comes with them", "Free roll", [] { return SecondsOf(Profile().scoutingLastRefreshTicks); }},
        {"an upgrade", kCoins,
         "give 12 players; " + upgrade +
             "Plimmus; advance 0.2s; tap Cribbock; advance 0.2s; tap Plimmit; advance 0.2s; tap Trundlock; advance 1s",
         "Grow", "Lv 3", "Lv 3", [] { return Card("podgew")->absXP; }},
        {"the next quality", kCoins,
         "give 20 players; player 11 grown; player 15 grown; player 16 grown; player 17 grown; player 18 grown; " + upgrade +
             "Trundlock; advance 0.2s; tap Wobbus; advance 0.2s; tap Gubbew; advance 0.2s; tap Dabbo; advance 1s",
         "Grow", "skills fall first", "Evolved", [] { return static_cast<int>(Card("podgew")->quality); }},
        {"other missions", kGems, "flow missionsscreen; advance 2s; tap Renew; advance 1s", "Ok", "Replace today’s missions with new ones",
         "0/", MissionsEverHeld, [] { DailyMissionsManager::Instance().CompleteDailyMissions(); }},
        {"another try at a duel", kCoins,
         "flow eventsscreen; advance 1s; tap Free; advance 1s; played lost; advance 1s; tap Retry; advance 1s", "Buy", "Try again", "Play",
         [this] { return int{!IsEventLost(*Events().currentOpenedEvent)}; }},
        {"a try in a season", &UserDataInfo::currentOpenedEventEnergies, "flow eventsscreen; advance 1s; tap Next; advance 1s", "Play",
         "Match Season", "May Matches", isPlaying, HurtOne},
        {"another match, whose pack needs a slot", kDrinks, lostMatch, "Retry", "Again", "Apple Thieves", isPlaying, FillSlots},
        {"the way back into a season", kGems, season, "Ok", "Match Season", "Match Season",
         [this] { return int{Events().currentOpenedEvent != nullptr}; }, endSeason},
    };
    constexpr int kPlenty = 1'000'000;
    for (const auto& purchase : purchases) {
        SCOPED_TRACE(purchase.what);
        const Outcome rich = Buy(purchase, kPlenty);
        EXPECT_TRUE(rich.isThere && rich.isSaved);
        EXPECT_TRUE(rich.isPromised) << "what comes is not what the screen had promised: " << rich.goods;
        EXPECT_TRUE(rich.isTold) << "the player does not see what has come: " << rich.goods;
        EXPECT_NE(rich.goods, 0);
        EXPECT_GT(rich.price, 0);
        const Outcome exact = Buy(purchase, rich.price), poor = Buy(purchase, rich.price - 1), hasty = Buy(purchase, 3 * rich.price, 2);
        EXPECT_EQ(exact.price, rich.price);
        EXPECT_NE(exact.goods, 0);
        EXPECT_EQ(poor.price, 0) << "with too little";
        EXPECT_EQ(poor.goods, 0) << "with too little";
        EXPECT_EQ(hasty.price, rich.price) << "by two taps";
        if (purchase.useless) {
            EXPECT_EQ(Buy(purchase, kPlenty, 1, purchase.useless).price, 0) << "for nothing";
        }
    }
}
