/*
 * Gives scripts a hand in the player's club: its currencies, squad, packs, prizes, daily rewards
 * and missions. Most functions check their words, answer with an example of the right form if
 * these do not fit, and then change the profile or open a screen through the game's managers.
 * AddClubCommands wraps each of them in a check that the squad's data is there, so the functions
 * can use the profile and the squad without asking again.
 */
#include "game/core/events/club_events.h"
#include "game/core/game_event_dispatcher.h"
#include "game/data/login/user_data_manager.h"
#include "game/data/save/profile_records.h"
#include "game/data/save/user_data_info.h"
#include "game/data/save/user_data_team_players.h"
#include "game/data/save/user_session_data.h"
#include "game/progress/missions/mission_notification_screen.h"
#include "game/progress/rewards/daily_reward_screen.h"
#include "game/progress/rewards/rewards_data_manager.h"
#include "game/progress/rewards/rewards_view_manager.h"
#include "game/progress/user_level.h"
#include "game/squad/cards/player_data_props.h"
#include "game/squad/cards/player_level_progress.h"
#include "game/squad/cards/player_properties.h"
#include "game/store/booster_pack_content.h"
#include "game/store/booster_pack_manager.h"
#include "game/store/booster_pack_slots.h"
#include "game/store/energy_drinks.h"
#include "game/store/packs/booster_pack_details_screen.h"
#include "game/store/packs/booster_pack_screen.h"
#include "game/store/wallet.h"
#include "game/tools/cheats/cheats_main_menu_screen.h"
#include "game/tools/scripts/subjects.h"
#include "game/ui/norl_ui_manager.h"

namespace korvanta {

// --- what it has ---

static void SignPlayers(int amount) {
    // Players are taken in the order of the master list, and the amount goes down only for those
    // who join. Cards that are not collectable or already in the squad are passed over, and if the
    // list runs out, fewer join.
    for (const auto& player : PlayerPropertiesMasterList::Instance().Entries())
        if (amount > 0 && player->collectableType == CollectableTypes::COLLECTABLE && !Squad().HasPlayer(player->Id))
            Squad().AddPlayer(player->Id), --amount;
}

static std::string Give(const Words& words) {
    const auto amount = NumberAt(words, 0);
    if (!amount || words.size() != 2) return "it is: give 12 players";
    // The amount is a change and not a new total: "give 12 gems" adds 12 to what is there. An
    // unknown kind returns before the save below.
    if (words[1] == "skullies") ChangeSoftCurrency(Profile(), *amount);
    else if (words[1] == "gems") ChangeHardCurrency(Profile(), *amount);
    else if (words[1] == "drinks") ChangeEnergyDrinkAmount(Profile(), *amount, true);
    else if (words[1] == "xp") AddXP(Profile(), *amount);
    else if (words[1] == "players") SignPlayers(*amount);
    else if (words[1] == "cans") {
        // Each of the three sizes gets the full amount, so "give 2 cans" brings six cans.
        for (int size = 0; size < 3; ++size) ChangeXPCan(Profile(), size, *amount);
    } else return "there are players, skullies, gems, drinks, xp and cans";
    UserDataManager::Instance().Save();
    return "";
}

// To the highest level of his quality
static void Grow(PlayerDataProps& card) {
    // The highest level depends on the quality, and the experience is set to what that level
    // requires, so that the two agree.
    auto& levels = PlayerLevelProgressMasterList::Instance();
    card.absLevel = levels.GetMaxAbsLevelForQuality(card.quality);
    card.absXP = levels.GetRequiredAbsXPForLevel(card.quality, card.absLevel);
}

static std::string ChangePlayer(const Words& words) {
    const int number = NumberAt(words, 0).value_or(0);
    const auto& cards = Squad().players;
    // Players are counted from 1, so "player 3 injured" means cards[2]. A word that is no number
    // becomes 0 and is refused here, before it can serve as an index.
    if (words.size() != 2 || number < 1 || number > std::ssize(cards)) return "it is: player 3 injured";
    PlayerDataProps& card = *cards[number - 1];
    // Three hours in seconds, 10800.
    constexpr int kHours = 3 * 3600;
    // The words can be used one after another on the same card, since each changes its own side of
    // it. "fit" takes back injury, suspension, tiredness and training together, but not "grown".
    if (words[1] == "injured") card.SetInjury(1);
    else if (words[1] == "suspended") card.SetSuspension(kHours);
    else if (words[1] == "tired") card.UpdateStaminaValue(0.1f);
    else if (words[1] == "busy") card.SetWorkingOut(kHours);
    else if (words[1] == "fit") card.UpdateStaminaValue(1), card.ClearInjury(), card.ClearSuspension(), card.ClearWorkingOut();
    else if (words[1] == "grown") Grow(card);
    else return "he may be injured, suspended, tired, busy, fit or grown";
    return "";
}

// --- packs and prizes ---

static std::string PutIntoSlot(const Words& words) {
    const auto type = NameAt<BoosterPackType>(words, 0);
    if (!type) return "it is: pack Gold, or pack Gold ready";
    // Any second word asks for a pack that is ready. The slot after the last occupied one is made
    // ready before the pack is put in: if the last is at index 1, this is slot 2. When all are
    // occupied this step is left out, and the next line gives the message.
    if (words.size() > 1 && !AreAllSlotsOccupied(Profile())) AddSlotReadyToOpen(Profile(), GetLastOccupiedSlotIndex(Profile()) + 1);
    return CheatsMainMenuScreen::PutIntoSlot(*type) ? "" : "all slots are taken";
}

static std::string OpenPack(const Words& words) {
    const auto type = NameAt<BoosterPackType>(words, 0);
    if (!type) return "it is: open Gold, or open Gold legendary";
    auto& packs = *BoosterPackManager::Instance();
    auto content = packs.OpenPack(*type);
    const bool wantsLegendary = words.size() > 1 && words[1] == "legendary", wantsEpic = words.size() > 1 && words[1] == "epic";
    // The pack is drawn again until it holds a card of the wanted kind; without a wish the loop
    // does not run. The limit ends it for packs that do not yield such a card, and then the last
    // draw stands.
    for (int i = 0; i < 100'000 && ((wantsLegendary && content->totalLegendary == 0) || (wantsEpic && content->totalEpic == 0)); ++i)
        content = packs.Reroll(*content);
    BoosterPackScreen::Show();
    return "";
}

static std::string OfferPack(const Words& words) {
    const auto type = NameAt<BoosterPackType>(words, 0);
    const auto price = NumberAt(words, 1);
    if (!type || !price) return "it is: offer Gold 300";
    BoosterPackDetailsScreen::ShowWithBuyLayout(*type, {}, CurrencyType::HARD_CASH, *price);
    return "";
}

static std::string ShowPrize(const Words& words) {
    const auto from = NameAt<RewardType>(words, 0);
    const auto type = NameAt<PrizeItemType>(words, 1);
    if (!from || !type) return "prize takes a source, a kind and an amount or id";
    // The third word is an amount if it reads as a whole number and an id otherwise; left out, it
    // means one piece. The screen gets it as text in both cases.
    const std::string amountOrId = words.size() > 2 ? words[2] : "1";
    // The reward is added before the screen is shown, under the same source and kind that the
    // screen is given.
    if (const auto amount = ParseInteger(amountOrId)) RewardsDataManager::Instance().AddReward(*type, static_cast<int>(*amount), *from);
    else RewardsDataManager::Instance().AddReward(*type, amountOrId);
    RewardsViewManager::Instance().ShowPrizeScreen(*from, *type, amountOrId, 0, 6);
    return "";
}

static std::string Fly(const Words&) {
    Post(EvnShowFlyingObjects{.flyingObjectType = FlyingObjectTypes::UNSPECIFIED});
    return "";
}

// --- days and missions ---

static std::string ShowDay(const Words& words) {
    const int day = NumberAt(words, 0).value_or(0);
    const bool isLarge = words.size() == 2 && words[1] == "large";
    if (day < 1 || (words.size() != 1 && !isLarge)) return "it is: day 6, or day 6 large";
    auto& session = *Profile().userSessionData;
    // Days are counted from 1 and rewards from 0, so day 6 sets the index to 5. This comes before
    // GiveDailyReward, so that the session already stands at the chosen day.
    session.currentRewardIndex = day - 1;
    session.GiveDailyReward();
    // The large view needs a reward to show, so a day beyond the end of the list opens the usual
    // screen instead.
    if (isLarge && day <= std::ssize(session.rewards)) DailyRewardDetails::Show(session.rewards[day - 1], day);
    else NorlUIManager::Instance()->ActivateGUI({.name = "DailyRewards"});
    return "";
}

static std::string SetMission(const Words& words) {
    if (words.size() != 2) return "it is: mission 1 done";
    const bool isChallenge = words[0] == "challenge";
    // The word "challenge" is no number, so it leaves 1 here and means the first challenge. A
    // number counts among the daily missions.
    int left = NumberAt(words, 0).value_or(1);
    for (const auto& mission : Profile().missionsData) {
        // The count goes down only for missions of the right type, because the second test is not
        // reached for others. For "mission 2 done" the first daily mission brings it to 1 and is
        // skipped, and the second brings it to 0 and is taken.
        if (mission->missionType != (isChallenge ? MissionType::CHALLENGE : MissionType::DAILY_MISSION) || --left > 0) continue;
        // Only shows the notice; the mission itself is left alone.
        if (words[1] == "told") return MissionNotificationScreen::Show(mission), "";
        mission->claimed = words[1] == "claimed";
        // A claimed mission is also completed, and a completed one gets its full progress. With a
        // number, as in "mission 1 3", it is open again with a progress of 3.
        mission->completed = mission->claimed || words[1] == "done";
        mission->progress = mission->completed ? mission->progressRequired : NumberAt(words, 1).value_or(0);
        // Both values are made equal, so that no step from an older progress to the new one
        // remains.
        mission->previusProgress = mission->progress;
        UserDataManager::Instance().Save();
        return "";
    }
    return "there is no such mission";
}

static std::string SetMeter(const Words& words) {
    const auto points = NumberAt(words, 0);
    if (!points) return "it is: meter 85";
    Profile().missionGlobalProgress = *points;
    return "";
}

void AddClubCommands() {
    const auto add = [](const char* name, auto run) {
        AddScriptCommand(name, Once, [run](const Words& words) {
            // Asked at each run, since the data may arrive after the commands have been added.
            return UserDataManager::Instance().UserDataTeamPlayers() ? run(words) : "nobody plays yet: wait MainMenu";
        });
    };
    add("give", Give);
    add("player", ChangePlayer);
    add("pack", PutIntoSlot);
    add("open", OpenPack);
    add("offer", OfferPack);
    add("prize", ShowPrize);
    add("fly", Fly);
    add("day", ShowDay);
    add("mission", SetMission);
    add("meter", SetMeter);
}

}   // namespace korvanta
