/*
 * Runs the cheat buttons of the main menu. Describe registers the operations under fixed names,
 * and OnStart binds the stadium and tool buttons from the children of two parent objects. From
 * then on a press runs one short method, which edits Profile() or Squad() directly or passes the
 * work to a manager, and in some cases closes the menu afterwards. The two time toggles are
 * static, so they outlive the screen and ShowTimes has to bring the labels back in line with them.
 * Two methods call Save themselves: ResetTutorials and UnlockNextSetting.
 */
#include "game/tools/cheats/cheats_main_menu_screen.h"

#include <map>

#include "engine/base/enums.h"
#include "engine/base/log.h"
#include "engine/base/random.h"
#include "engine/loop/loop.h"
#include "engine/scene/resources.h"
#include "engine/scene/scenes.h"
#include "engine/scene/template.h"
#include "engine/scene/value_types.h"
#include "game/app/main_menu_screen.h"
#include "game/app/scene_loader.h"
#include "game/career/events/event_challenge_manager.h"
#include "game/career/tournament_master_lists.h"
#include "game/data/catalog/daily_rewards_entry.h"
#include "game/data/login/user_data_manager.h"
#include "game/data/save/user_data_info.h"
#include "game/data/save/user_data_team_players.h"
#include "game/identity/kits/shirt_pattern_manager.h"
#include "game/progress/missions/challenges_manager.h"
#include "game/progress/missions/daily_missions_manager.h"
#include "game/progress/progress_manager.h"
#include "game/progress/rewards/daily_reward_screen.h"
#include "game/progress/rewards/prize_screen.h"
#include "game/progress/rewards/rewards_data_manager.h"
#include "game/progress/user_level.h"
#include "game/squad/album.h"
#include "game/squad/cards/player_data_props.h"
#include "game/squad/cards/player_properties.h"
#include "game/store/ads_manager.h"
#include "game/store/booster_pack_manager.h"
#include "game/store/booster_pack_slots.h"
#include "game/store/energy_drinks.h"
#include "game/store/pack_offers.h"
#include "game/store/packs/booster_pack_screen.h"
#include "game/store/packs/player_reward_popup.h"
#include "game/store/topbar/top_bar_screen.h"
#include "game/store/wallet.h"
#include "game/tools/cheats/cheats_time_screens.h"
#include "game/tools/overlays/text_debug.h"
#include "game/ui/norl_ui_canvas.h"
#include "game/ui/norl_ui_manager.h"
#include "game/ui/widgets/norl_ui_button.h"

namespace korvanta {

// The main menu may not be the active screen, in which case the lookup gives null and there is
// nothing to redraw.
static void RefreshSlots() {
    if (auto* menu = NorlUIManager::Instance()->GetActiveGUIComponent<MainMenuScreen>(MainMenuScreen::GUIName)) menu->RefreshSlots();
}

// Null while the top bar is not active, so callers test the result before they use it.
static TopBarScreen* TopBar() { return NorlUIManager::Instance()->GetActiveGUIComponent<TopBarScreen>(TopBarScreen::GUIName); }

void CheatsMainMenuScreen::Describe(Fields<CheatsMainMenuScreen>& f) {
    using T = CheatsMainMenuScreen;
    // OnStart and ShowTimes use these references without a null check, so the scene has to supply
    // them all.
    f("timePanel", &T::timePanel).Required(), f("nodesMapPanel", &T::nodesMapPanel).Required();
    f("buttonsParent", &T::buttonsParent).Required(), f("toolsParent", &T::toolsParent).Required();
    f("packTimeText", &T::packTimeText).Required(), f("drinkTimeText", &T::drinkTimeText).Required();
    // The names are plain strings, so renaming a method in C++ does not change the name it is
    // registered under.
    f.Operation("Close", &T::Close);
    f.Operation("ShowTextOrigins", &T::ShowTextOrigins);
    f.Operation("ShowStadiums", &T::ShowStadiums);
    f.Operation("AddRandomBoosterPack", &T::AddRandomBoosterPack);
    f.Operation("ClearBoosterPackSlots", &T::ClearBoosterPackSlots);
    f.Operation("SwitchPackTime", &T::SwitchPackTime);
    f.Operation("RemovePacks", &T::RemovePacks);
    f.Operation("AddCards", &T::AddCards), f.Operation("RemoveCards", &T::RemoveCards);
    f.Operation("AddAllPlayers", &T::AddAllPlayers);
    f.Operation("ResetPlayers", &T::ResetPlayers);
    f.Operation("RemoveReserves", &T::RemoveReserves);
    f.Operation("ResetMoney", &T::ResetMoney);
    f.Operation("LevelUp", &T::LevelUp), f.Operation("StartLevelsAnew", &T::StartLevelsAnew);
    f.Operation("ResetDrinks", &T::ResetDrinks), f.Operation("ConsumeDrinks", &T::ConsumeDrinks);
    f.Operation("SwitchDrinkTime", &T::SwitchDrinkTime);
    f.Operation("ShowAllShirts", &T::ShowAllShirts);
    f.Operation("ResetTutorials", &T::ResetTutorials);
    f.Operation("ResetUser", &T::ResetUser);
    f.Operation("GiveDailyReward", &T::GiveDailyReward), f.Operation("ShowDailyReward", &T::ShowDailyReward);
    f.Operation("CompleteMissions", &T::CompleteMissions), f.Operation("CompleteChallenge", &T::CompleteChallenge);
    f.Operation("ShowAds", &T::ShowAds);
    f.Operation("ShowTimePanel", &T::ShowTimePanel);
    f.Operation("ShowNotifications", &T::ShowNotifications);
    f.Operation("UnlockNextSetting", &T::UnlockNextSetting);
    f.Operation("ShowNodesMapPanel", &T::ShowNodesMapPanel);
    f.Operation("CompleteMilestone", &T::CompleteMilestone);
    f.Operation("AddEventTicket", &T::AddEventTicket);
    f.Operation("ResetEvents", &T::ResetEvents);
}

void CheatsMainMenuScreen::OnStart() {
    timePanel->SetActive(false);
    nodesMapPanel->SetActive(false);
    int number = 0;
    // The number goes up only when a child has a button, because ++number stands in the capture
    // inside the condition. Children in the order button, label, button therefore load Stadium1
    // and Stadium2. Reordering the buttons in the scene changes which stadium they load.
    for (Object* child : buttonsParent->Children())
        if (auto* button = child->Get<NorlUIButton>()) button->SetListener({this, [this, at = ++number] { LoadStadium(at); }});
    // The name is captured by value, since the listener runs long after this loop. It serves both
    // as the key of the tool and as the last part of its resource path, so the object's name must
    // match the template's.
    for (Object* child : toolsParent->Children())
        if (auto* button = child->Get<NorlUIButton>()) button->SetListener([name = child->Name()] { SwitchTool(name); });
    // The toggles may have been switched during an earlier showing of this screen, so the labels
    // are set from them now.
    ShowTimes();
}

void CheatsMainMenuScreen::Close() { NorlUIManager::Instance()->DeactivateGUI(GUIName); }

// Both labels are rewritten whichever toggle changed, and the slots are redrawn because the time a
// pack takes may have changed with it.
void CheatsMainMenuScreen::ShowTimes() {
    packTimeText->SetText(cheatBoosterPackTime ? "Packs open in 30 s" : "Packs take their time");
    drinkTimeText->SetText(cheatXpBoostTime ? "Drinks come in 10 s" : "Drinks take their time");
    RefreshSlots();
}

void CheatsMainMenuScreen::LoadStadium(int number) {
    Close();
    SceneLoader::Instance().ReloadStadium(Format("Stadium{0}", number));
}

// Switches a tool on when it is off, and off when it is on. The map is static, so it remembers
// running tools after this screen has gone. The entry is not cleared after Destroy; the next press
// depends on the Ref testing false once its object is destroyed.
void CheatsMainMenuScreen::SwitchTool(const std::string& name) {
    static std::map<std::string, Ref<Object>> tools;
    Ref<Object>& tool = tools[name];
    if (tool) return Destroy(*tool);
    const auto source = Resources::Load<Template>("Makers/Tools/" + name);
    // With no template of that name the entry stays empty, so the press has no effect and a later
    // one tries the load again.
    if (!source) return;
    tool = Clone(*source, nullptr);
    Scenes::Keep(*tool);
}

void CheatsMainMenuScreen::ShowTextOrigins() {
    Close();
    SwitchTextOrigins();
}

void CheatsMainMenuScreen::ShowStadiums() {
    Close();
    for (const auto& canvas : NorlUIManager::Instance()->Canvases()) canvas->Owner().isVeiled = true;   // until InGameMenu leads back
    Scenes::Load("StadiumSequence");
}

// --- packs and cards ---

bool CheatsMainMenuScreen::PutIntoSlot(BoosterPackType type) {
    // Room is checked before the push, so a full set of slots leaves the profile as it was and the
    // caller gets false. The slots are redrawn in both cases.
    const bool hasRoom = !AreAllSlotsOccupied(Profile());
    if (hasRoom) Profile().boosterPackSlots.push_back(type);
    RefreshSlots();
    return hasRoom;
}

void CheatsMainMenuScreen::AddRandomBoosterPack() {
    constexpr std::array boosterPacks{BoosterPackType::Common, BoosterPackType::Silver, BoosterPackType::Gold};
    // The size, 3, is passed as the upper end and the result indexes the array unchecked, so this
    // relies on Range excluding that end: 0, 1 or 2.
    const int index = Random::Range(0, static_cast<int>(boosterPacks.size()));
    // Logged only when the pack found a slot; with all slots taken the choice is dropped silently.
    if (PutIntoSlot(boosterPacks[index])) Log::Info("AddRandomBoosterPack. idx: {0}", index);
}

void CheatsMainMenuScreen::ClearBoosterPackSlots() {
    ResetAllBoosterPackSlots(Profile());
    RefreshSlots();
}

void CheatsMainMenuScreen::RemovePacks() { RemoveAllPacksAdquired(Profile()); }
void CheatsMainMenuScreen::AddCards() { AddAllCards(Profile()); }
void CheatsMainMenuScreen::RemoveCards() { RemoveAllCards(Profile()); }

// --- the squad ---

void CheatsMainMenuScreen::AddAllPlayers() {
    // Makes a new card for each entry of the master list, with the appearance given there. There
    // is no HasPlayer test here, so what becomes of a player already in the squad is up to
    // AddPlayer.
    for (const auto& player : PlayerPropertiesMasterList::Instance().Entries())
        Squad().AddPlayer(std::make_shared<PlayerDataProps>(player->Id, player->appearanceId));
}

void CheatsMainMenuScreen::ResetPlayers() { Squad().ResetAllPlayersData(); }
void CheatsMainMenuScreen::RemoveReserves() { Squad().RemoveAllReservePlayers(); }

// --- the player ---

void CheatsMainMenuScreen::ResetMoney() { ResetCash(Profile()); }

void CheatsMainMenuScreen::LevelUp() {
    AddXpToLevelUp(Profile());
    Close();
}

void CheatsMainMenuScreen::StartLevelsAnew() {
    ResetLevel(Profile());
    // The top bar can be on screen beneath this menu and is told to show the reset level; without
    // it the profile alone changes.
    if (auto* bar = TopBar()) bar->ResetLevelInfo();
    Close();
}

void CheatsMainMenuScreen::ResetDrinks() { ResetEnergyDrinks(Profile()); }

void CheatsMainMenuScreen::ConsumeDrinks() {
    Profile().energyDrinks = 0;
    // The count is written straight into the profile, so the counter in the top bar has to be
    // refreshed by hand.
    if (auto* bar = TopBar()) bar->xpBoostCounter->Refresh();
}

void CheatsMainMenuScreen::ShowAllShirts() { ShirtPatternManager::Instance()->EnableAll(); }

void CheatsMainMenuScreen::ResetTutorials() {
    // Both flags are cleared together, then saved at once, so the tutorials count as not done
    // after a restart too.
    Profile().gameplayTutorialDone = Profile().uiTutorialDone = false;
    UserDataManager::Instance().Save();
}

void CheatsMainMenuScreen::ResetUser() {
    UserDataManager::Instance().ResetUser();
    Quit();
}

// --- what comes by the day ---

void CheatsMainMenuScreen::GiveDailyReward() {
    UserSessionData& session = *Profile().userSessionData;
    session.ForceDailyReward();
    // Cleared after ForceDailyReward, so it ends up false whatever that call does to it. The
    // reward screen is opened by hand just below and needs no further prompt.
    session.mustShowDailyRewards = false;
    NorlUIManager::Instance()->ActivateGUI({.name = DailyRewardScreen::GUIName});
    Close();
}

void CheatsMainMenuScreen::ShowDailyReward() {
    ShowRandomRewardPopup();
    Close();
}

// What a reward of that kind would show. Nothing is given.
void CheatsMainMenuScreen::ShowRandomRewardPopup() {
    const auto& rewards = Profile().userSessionData->rewards;
    // The pick below is dereferenced at once, so an empty list has to leave here.
    if (rewards.empty()) return;
    const DailyRewardsEntry& reward = *Random::Pick(rewards);
    if (reward.rewardType == PrizeItemType::PLAYER) {
        // For this kind the prizeId is the id of a player. An id that the master list does not
        // know shows no popup.
        const auto player = PlayerPropertiesMasterList::Instance().GetEntryById(reward.prizeId);
        if (player) PlayerRewardPopup::Show(std::make_shared<PlayerDataProps>(player->Id, player->appearanceId));
    } else if (reward.rewardType >= PrizeItemType::BOOSTER_PACK_FREE && reward.rewardType <= PrizeItemType::BOOSTER_PACK_PLATINUM) {
        // Packs are recognised by a range of enum values, so the pack kinds must stay together
        // between BOOSTER_PACK_FREE and BOOSTER_PACK_PLATINUM, with no other kind among them. The
        // pack is filled with the first players of the team, three at most: a team of 11 gives 3,
        // a team of 2 gives 2, and an empty one an empty list.
        const auto& team = Squad().teamPlayerIds;
        BoosterPackManager::Instance()->OpenFixedBoosterPack({team.begin(), team.begin() + std::min<std::ptrdiff_t>(std::ssize(team), 3)},
                                                             RewardsDataManager::ConvertPrizeItemTypeToBoosterPackType(reward.rewardType));
        // Shows whichever pack was opened last, so it must follow the call above.
        BoosterPackScreen::ShowLastOpened();
    } else {
        // The index is passed on raised by one, so the first reward, at 0, is passed as 1.
        PrizeScreen::Show(RewardType::GENERIC, reward.rewardType, reward.prizeId, reward.amount, reward.rewardIndex + 1);
    }
}

void CheatsMainMenuScreen::CompleteMissions() { DailyMissionsManager::Instance().CompleteDailyMissions(); }
void CheatsMainMenuScreen::CompleteChallenge() { ChallengesManager::Instance().CompleteChallenge(); }
void CheatsMainMenuScreen::ShowAds() { AdsManager::Instance()->ShowRewardedVideoAd({this, &CheatsMainMenuScreen::OnAdEnd}); }
// The result is only logged; this callback gives no reward for a watched ad.
void CheatsMainMenuScreen::OnAdEnd(AdResult result) { Log::Info("ShowAds result: {0}", EnumName(result)); }

void CheatsMainMenuScreen::ShowNotifications() {
    Close();
    NorlUIManager::Instance()->ActivateGUI({.name = CheatsLocalNotificationsSchedule::GUIName});
}

// --- career and events ---

void CheatsMainMenuScreen::UnlockNextSetting() {
    auto& progress = ProgressManager::Instance();
    // Unlocks the first locked cup in the order of the master list and stops there, so each press
    // opens one more. With A and B open and C and D locked, C is opened. When none is locked the
    // loop changes nothing and only the save remains.
    for (const auto& cup : TournamentMasterList::Instance().Entries()) {
        if (progress.GetTournamentProgress(cup->Id)->tournamentUnlocked) continue;
        progress.UnlockTournament(cup->Id);
        break;
    }
    UserDataManager::Instance().Save();
}

bool CheatsMainMenuScreen::CompleteEventMilestone() {
    const auto event = EventChallengeManager::Instance()->currentOpenedEvent;
    UserDataInfo& profile = Profile();
    const int step = profile.currentOpenedEventStep;
    // The null test must come first, as the later ones use the event. The step is the index of the
    // next milestone to reach, counted from 0, so with 3 milestones 0 to 2 are accepted and 3
    // means all are done.
    if (!event || !event->HasMilestones() || step < 0 || step >= event->GetNumMilestones()) return false;
    // The points are set to the sum this milestone asks for, not added to, so any surplus the
    // player had is lost.
    profile.currentOpenedEventPoints = event->GetMilestoneAccumPoints(step);
    profile.currentOpenedEventRewardClaimPending = true;
    auto& claimed = profile.currentOpentEventClaimedRewards;
    // The list may be shorter than the step. At step 2 with one entry it grows to three, and the
    // skipped entry gets its default value.
    if (claimed.size() <= static_cast<std::size_t>(step)) claimed.resize(static_cast<std::size_t>(step) + 1);
    claimed[step] = 1;   // reached, and not claimed yet
    profile.currentOpenedEventStep = step + 1;
    const std::string& id = profile.currentOpenedEvent;
    // Reaching the last milestone wins the event: with 3 milestones, step 2 gives 3 and matches.
    // The test keeps an event that was already won from being listed twice.
    if (step + 1 == event->GetNumMilestones() && !EventChallengeManager::EventWasAlreadyWon(id)) profile.wonEvents.push_back(id);
    return true;
}

void CheatsMainMenuScreen::AddEventTicket() {
    const auto event = EventChallengeManager::Instance()->currentOpenedEvent;
    if (!event || !event->HasEnergies()) return;
    UserDataInfo& profile = Profile();
    // Refills to the full amount the event defines instead of adding a single one, whatever was
    // left before. The recovery timer and its flag are then cleared, since nothing is left to
    // recover.
    profile.currentOpenedEventEnergies = event->definition.energies;
    profile.currentOpenedEventEnergyRecoverTime = 0;
    profile.currentOpenedEventIsRecoveringEnergy = false;
}

void CheatsMainMenuScreen::ResetEvents() {
    UserDataInfo& profile = Profile();
    // Play counts and the pending claim go first, then the lists of played and won events; the
    // event that is open is closed last.
    profile.currentOpenedEventPlays = profile.currentOpenedEventWonCount = profile.currentOpenedEventLostCount = 0;
    profile.currentOpenedEventRewardClaimPending = false;
    profile.currentOpenedEventStepCount = 1;
    profile.playedEvents.clear(), profile.wonEvents.clear();
    EventChallengeManager::Instance()->CloseEvent();
}

}   // namespace korvanta
