/*
 * Shows the club's name, its next match and its booster packs, and leads on to the map and the
 * shop. InitCommon subscribes to club and pack events and fills the screen; after that, events
 * bring it up to date. The pack handlers change the profile first and then call RefreshSlots,
 * which draws the slots from it, while the slots report their own changes for the badge. OnFrame
 * looks for things that are due, such as lessons, announcements or the way back to the events
 * screen, and starts the first two only when nothing covers the menu.
 */
#include "game/app/main_menu_screen.h"

#include <algorithm>

#include "engine/scene/value_types.h"
#include "game/app/intro_sign_manager.h"
#include "game/app/scene_loader.h"
#include "game/app/tutorials/menu_lessons.h"
#include "game/career/events/event_challenge_manager.h"
#include "game/career/events/events_screen.h"
#include "game/career/map/nodes_map_manager.h"
#include "game/career/tournament_master_lists.h"
#include "game/core/events/club_events.h"
#include "game/core/game_event_dispatcher.h"
#include "game/core/string_util.h"
#include "game/data/login/user_data_manager.h"
#include "game/data/save/user_data_info.h"
#include "game/data/save/user_data_team_players.h"
#include "game/identity/club_squad.h"
#include "game/progress/missions/daily_missions_screen.h"
#include "game/progress/rewards/rewards_data_manager.h"
#include "game/progress/rewards/rewards_view_manager.h"
#include "game/progress/rewards/start_announcements.h"
#include "game/progress/rewards/start_up_gifts_manager.h"
#include "game/progress/rewards/untold_rewards.h"
#include "game/store/booster_pack_manager.h"
#include "game/store/booster_pack_slots.h"
#include "game/store/packs/booster_pack_slot.h"
#include "game/store/shop/shop_screen.h"
#include "game/ui/flow/norl_ui_transition_manager.h"
#include "game/ui/flow/norl_ui_transition_pro.h"
#include "game/ui/norl_ui_manager.h"
#include "game/ui/texts/norl_ui_localization.h"
#include "game/ui/texts/norl_ui_mesh_text.h"
#include "game/ui/widgets/norl_ui_button.h"

namespace korvanta {

void MainMenuScreen::Describe(Fields<MainMenuScreen>& f) {
    f("teamName", &MainMenuScreen::teamName).Required();
    f("cupName", &MainMenuScreen::cupName).Required();
    f("nextMatch", &MainMenuScreen::nextMatch).Required();
    f("slotsList", &MainMenuScreen::slotsList);
    f("playButton", &MainMenuScreen::playButton).Required(), f("teamButton", &MainMenuScreen::teamButton).Required();
    f("transition", &MainMenuScreen::transition).Required();
    f("packsBadge", &MainMenuScreen::packsBadge).Required(), f("packsBadgeText", &MainMenuScreen::packsBadgeText).Required();
    f.Operation("OnPacksClick", &MainMenuScreen::OnPacksClick);
    f.Operation("PlayButtonDown", &MainMenuScreen::PlayButtonDown);
}

// Who has played before there was a career map gets a pack for it, once.
static void RewardWonCups() {
    constexpr int kGift = 9999;
    auto& gifts = *StartUpGiftsManager::Instance();
    gifts.SetStartupGiftInfo({{.id = kGift,
                               .msg = Text("NodesMap", "RewardPopupTitle"),
                               .submsg = Text("NodesMap", "RewardPopupSubtitle"),
                               .rewardImage = "Gold_Big",
                               .gifts = {{.type = PrizeItemType::BOOSTER_PACK_GOLD, .id = "1", .amount = 1}}}});
    gifts.ShowNextGift();
}

void MainMenuScreen::InitCommon() {
    ScreenAfterLoading::InitCommon();
    Listen<&MainMenuScreen::OnClubChanged>(*this);
    Listen<&MainMenuScreen::OnBoosterPackUnlock>(*this);
    Listen<&MainMenuScreen::OnBoosterPackOpened>(*this);
    // Set before Refresh fills the slots, so that changes they report while being filled already
    // reach the badge.
    for (const auto& slot : slotsList) slot->onChange = {this, &MainMenuScreen::OnSlotChanged};
    ChallengesAndMissionsButtons::ShowFullBar();
    Refresh();
    if (auto* squad = FindComponent<ClubSquad>()) squad->Refresh();   // the line-up may have changed on another screen
    UntoldRewards::Tell();
    auto* map = NodesMapManager::IfAny();
    // The flag is cleared as it is read, so opening the menu again gives no second pack. Without a
    // map it is not touched.
    if (map && std::exchange(map->conversionUpdated, false)) RewardWonCups();
}

void MainMenuScreen::OnAboutToBeHidden() { ChallengesAndMissionsButtons::Leave(); }

void MainMenuScreen::OnDisable() {
    ScreenAfterLoading::OnDisable();
    ChallengesAndMissionsButtons::CloseScreen();
}

// The menu is in front when no transition runs, no stadium is loading and no other active GUI
// covers it. A popup covers it even if marked AlwaysVisible; any other GUI does so only without
// that mark. The menu itself and the challenges and missions buttons do not count.
static bool IsInFront() {
    const auto& ui = *NorlUIManager::Instance();
    return !ui.TransitionManager()->IsExecutingTransition() && !SceneLoader::Instance().IsLoadingStadium() &&
           std::ranges::none_of(ui.GetActiveGUIs(), [](const auto& one) {
               const auto& [name, gui] = one;
               const bool isOfMenu = SameId(name, MainMenuScreen::GUIName) || SameId(name, ChallengesAndMissionsButtons::GUIName);
               return gui && gui->Active() && !isOfMenu && (gui->IsPopup() || !gui->AlwaysVisible);
           });
}

void MainMenuScreen::OnFrame() {
    ScreenAfterLoading::OnFrame();
    CheckCheatsKeys();
    // Lessons that have lost their way, or another device's club, begin here.
    const auto profile = UserDataManager::Instance().UserDataInfo();
    const bool owesLessons = profile && profile->gameplayTutorialDone && !profile->uiTutorialDone;
    // Asked in each frame until nothing covers the menu. While the sign's scene is active this
    // stays out of the way, since that scene starts the lessons itself when its second dialogue
    // ends.
    if (owesLessons && !Ask(&IntroSignManager::IsActive) && IsInFront()) StartMenuLessons();
    // Whoever has played an event wants to know what came of it.
    const bool comesFromEvent = Ask(&EventChallengeManager::IsCurrentEventUpdatedThisSession);
    auto& news = StartAnnouncementsManager::Instance();
    // Announcements stay due while the player comes from an event, so the events screen goes
    // first.
    if (!comesFromEvent && news.isDue && IsInFront()) news.ShowStartAnnouncements();
    // frameNum rises only in frames where comesFromEvent holds, because the right side is not
    // evaluated otherwise. The first such frame makes it 1 and returns, the second makes it 2 and
    // goes on, the third makes it 3 and returns. The transition is thus asked for once until
    // OnEnable sets the count back to 0.
    if (!comesFromEvent || ++frameNum != 2) return;
    EventsScreen::showTransition = false;
    NorlUIManager::Instance()->ExecuteTransition({.name = "eventsscreen", .enqueue = true});
}

void MainMenuScreen::Refresh() {
    const auto profile = UserDataManager::Instance().UserDataInfo();
    if (!profile) return;
    // The slots and the name come before the map is looked at, so they are brought up to date even
    // when the map is not loaded yet.
    RefreshSlots();
    // The name is escaped so that markup signs in it are shown as plain characters. An empty name
    // gives way to a text in the player's language.
    teamName->SetText(EscapeMarkup(profile->teamName.empty() ? Text("MainMenu", "YourTeam") : profile->teamName));

    const auto* map = NodesMapManager::IfAny();
    // Each step needs the one before. Without a map, a loaded map, a next node or an entry for it,
    // the cup and match texts stay as they are. This goes for a champion too, as IsRoadWon is
    // asked only after the entry has been found.
    const auto next = map && map->IsLoaded() ? map->GetNextNode() : nullptr;
    const auto match = next ? TournamentsTeamsMasterList::Instance().GetEntryByIndex(next->Index()) : nullptr;
    if (!match) return;
    if (map->IsRoadWon()) return ShowChampion(map->GetMapModel());
    cupName->SetMeshText("Cups", match->TournamentId);   // which follows the language
    nextMatch->SetMeshText("MainMenu", "Matches");       // a champion's club may have given way to another device's
    nextMatch->SetTags({next->Index(), NorlUILocalizationTextProxy("Teams", match->TeamId, match->TeamId)});
}

void MainMenuScreen::ShowChampion(const MapModel& map) {
    cupName->SetMeshText("Cups", "All");
    nextMatch->SetMeshText("MainMenu", "Stars");
    nextMatch->SetTags({map.Stars(), map.MostStars()});
}

void MainMenuScreen::PlayButtonDown() { SceneLoader::Instance().LoadNodesMap(); }

void MainMenuScreen::Hide() {
    transition->SetIntroInitialFrame();
    transition->StopTransition();
    transition->EnableRenderers(false);   // and with it the top bar
    // The button is switched off apart from the renderers, and ShowWithTransition must switch it
    // on again. Hide and ShowWithTransition therefore belong together.
    playButton->SetInteractable(false);
}

void MainMenuScreen::ShowWithTransition() {
    playButton->SetInteractable(true);
    transition->Reset();
    transition->StartIntroTransition();
}

// --- packs ---

void MainMenuScreen::RefreshSlots() {
    const auto& packs = Profile().boosterPackSlots;
    for (std::size_t i = 0; i < slotsList.size(); ++i) {
        if (i < packs.size()) slotsList[i]->SetPack(packs[i], static_cast<int>(i));
        else slotsList[i]->SetSlotEmpty();
        // packsSeen starts at SIZE_MAX, so in the first call of a run no pack drops in. Later,
        // with 2 packs seen and 3 in the profile, only the one at index 2 does. Being static, the
        // count outlives the screen, and packs won in a match still drop in when the menu is
        // opened again.
        if (i < packs.size() && i >= packsSeen) slotsList[i]->DropIn();
    }
    packsSeen = packs.size();
}

void MainMenuScreen::OnSlotChanged() {
    // Counts all slots anew instead of adding to a number, so it does not matter which slot
    // reported or how often.
    const auto ready =
        std::ranges::count(slotsList, BoosterPackSlotState::READY_TO_OPEN, [](const auto& slot) { return slot->CurrentState(); });
    packsBadge->SetActive(ready > 0);
    packsBadgeText->SetText(Format("{0}", ready));
}

void MainMenuScreen::OnPacksClick() {
    using enum BoosterPackSlotState;
    // The state is the outer loop, so it outweighs the place of the slot. With slots that are
    // OCCUPIED, ACTIVE and READY_TO_OPEN in this order, the third is clicked. Among slots of the
    // same state the first wins, and the shop opens only if no slot is in one of these states.
    for (const auto state : {READY_TO_OPEN, ACTIVE_WITH_ADS, ACTIVE, OCCUPIED})
        for (const auto& slot : slotsList)
            if (slot->CurrentState() == state) return slot->OnOpenClick();
    ShopScreen::Open(ShopScreenSection::Boosters);
}

// The list must hold at least one slot, because index 0 stands in for an index that is too high.
Object& MainMenuScreen::GetBoosterSlot(std::size_t index) const { return slotsList[index < slotsList.size() ? index : 0]->Owner(); }

void MainMenuScreen::OnBoosterPackUnlock(const EvnBoosterPackSlotUnlock& unlocked) {
    // The first of all packs does not keep a new player waiting.
    auto& profile = Profile();
    // at() throws for an index outside the list, and a negative one becomes huge through the cast,
    // so it throws too.
    if (profile.boosterPackSlots.at(static_cast<std::size_t>(unlocked.slotIndex)) == BoosterPackType::Initial)
        AddSlotReadyToOpen(profile, unlocked.slotIndex);
    // Comes after the change to the profile, from which it reads the packs.
    RefreshSlots();
    UserDataManager::Instance().Save();
}

// The pack leaves its slot and is opened in one step, saved as one: wherever the game ends, it is there once.
void MainMenuScreen::OnBoosterPackOpened(const EvnBoosterPackSlotOpen& opened) {
    const auto pack = TakeReadyPack(Profile(), opened.slotIndex);
    // If no pack was taken, nothing is opened, saved or shown.
    if (!pack) return;
    if (const auto lesson = RunningLesson<TutorialBoosterPack>()) {
        lesson->OnPackOpens();
        // During the lesson the pack is opened as a fixed one of type Initial, whatever type was
        // taken from the slot. Otherwise the type of the taken pack decides.
        BoosterPackManager::Instance()->OpenFixedBoosterPack(Squad().teamPlayerIds, BoosterPackType::Initial);
    } else RewardsDataManager::Instance().OpenBoosterPack(*pack, false);
    // Saved before the prize screen, so the contents are kept even if the game ends while they are
    // being shown.
    UserDataManager::Instance().Save();
    RefreshSlots();
    RewardsViewManager::Instance().ShowBoosterPackPrizeScreen();
}

}   // namespace korvanta
