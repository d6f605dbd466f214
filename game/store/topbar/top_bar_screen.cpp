/*
 * Keeps a single top bar on whichever screen offers it a place, and plays gains of experience on
 * its level bar. Places enter a shared list when enabled and leave it when disabled; late in each
 * frame FollowPlace takes the current one and fits position, layer and level plate to it. A gain
 * of experience runs from OnFrame to ShowXpGain, which sends icons, then through OnXpLanded for
 * each landing, and ends in OnLevelShown once the bar has filled. flyingItemsDone and
 * flyingItemsAmount are equal whenever no icons are under way, and the next gain waits for that.
 */
#include "game/store/topbar/top_bar_screen.h"

#include <cmath>

#include "engine/base/clock.h"
#include "engine/scene/value_types.h"
#include "game/core/audio_manager.h"
#include "game/core/cheats.h"
#include "game/core/events/club_events.h"
#include "game/core/game_event_dispatcher.h"
#include "game/data/login/user_data_manager.h"
#include "game/data/save/user_data_info.h"
#include "game/progress/progress_manager.h"
#include "game/progress/user_level.h"
#include "game/store/topbar/ui_flying_objects.h"
#include "game/ui/norl_ui_canvas.h"
#include "game/ui/norl_ui_manager.h"

namespace korvanta {

// --- where it stands ---

static std::vector<Ref<TopBarPlace>>& Places() {
    static std::vector<Ref<TopBarPlace>> places;   // the last one shown comes last
    return places;
}

void TopBarPlace::Describe(Fields<TopBarPlace>& f) {
    f("room", &TopBarPlace::room).Required();
    f("isHome", &TopBarPlace::isHome);
}

void TopBarPlace::OnEnable() { Places().emplace_back(*this); }
void TopBarPlace::OnDisable() { std::erase(Places(), Ref<TopBarPlace>(*this)); }

// Searches from the place shown last to the first and passes over places that are gone or veiled.
// When a popup's place is disabled, the one beneath it becomes current again without any call.
// Null when no place is left.
TopBarPlace* TopBarPlace::Current() {
    for (auto place = Places().rbegin(); place != Places().rend(); ++place)
        if (*place && !(*place)->Owner().IsVeiled()) return place->Get();
    return nullptr;
}

// The width that the place has beyond its room: 1000 wide with a room of 900 gives 100.
float TopBarPlace::RightMargin() const {
    const Rect& all = *Owner().Get<Rect>();
    return all.Size().x - room->Size().x;
}

// --- TopBarScreen ---

void TopBarScreen::Describe(Fields<TopBarScreen>& f) {
    using T = TopBarScreen;
    f("panel", &T::panel).Required(), f("counters", &T::counters).Required(), f("levelPlate", &T::levelPlate).Required();
    f("levelLanding", &T::levelLanding).Required(), f("levelNumbers", &T::levelNumbers).Required();
    f("xpLevelBar", &T::xpLevelBar).Required();
    f("skulliesCounter", &T::skulliesCounter).Required(), f("gemsCounter", &T::gemsCounter).Required();
    f("xpBoostCounter", &T::xpBoostCounter).Required();
    f("transition", &T::transition).Required();
    f("blocker", &T::blocker).Required(), f("emblemArea", &T::emblemArea).Required();
    f("teamSettingsArrow", &T::teamSettingsArrow).Required();
    f("emblemButton", &T::emblemButton).Required();
    f("cheats", &T::cheats).Required();
    f.Operation("OpenCheatsScreen", &T::OpenCheatsScreen);
}

void TopBarScreen::OnCreate() {
    NorlUIScreen::OnCreate();
    xpLevelBar->onFillAnimationEnd = {this, &TopBarScreen::OnLevelShown};
    blocker->SetActive(false);
}

void TopBarScreen::InitCommon() {
    // Equal counts mean that nothing is flying. If an interrupted flight left 2 of 5 here, OnFrame
    // would hold back every later gain.
    flyingItemsDone = flyingItemsAmount = 0;   // what flew when it went away has landed nowhere
    ResetLevelInfo();
    ShowWithTransition();
}

// The counters ask this before they let a gain wait. An active bar without a place does not count,
// because nobody would see the icons land.
bool TopBarScreen::IsShown() {
    const auto* ui = NorlUIManager::IfAny();
    return ui && ui->IsActive(GUIName) && TopBarPlace::Current();
}

// Does nothing while the bar is not active. A block also ends by itself when the bar moves to
// another place, see FollowPlace.
void TopBarScreen::Block(bool value) {
    const auto* ui = NorlUIManager::IfAny();
    if (auto* bar = ui ? ui->GetActiveGUIComponent<TopBarScreen>(GUIName) : nullptr) bar->ToggleBlocker(value);
}

void TopBarScreen::ToggleBlocker(bool value) {
    blocker->SetActive(value);
    emblemButton->SetInteractable(!value);
}

void TopBarScreen::ShowWithTransition() { transition->StartIntroTransition(true); }

void TopBarScreen::Hide() {
    transition->SetIntroInitialFrame();
    transition->StopTransition();
}

void TopBarScreen::OnLateFrame() {
    cheats->SetActive(Cheats::ShowsMenus());
    FollowPlace();
}

void TopBarScreen::OpenCheatsScreen() {
    if (!Cheats::IsCheatsOn()) return;
    constexpr std::pair<const char*, const char*> kScreens[] = {
        {"TeamScreen", "CHEATS_TeamScreen"},       {"EmblemEditor", "CHEATS_EmblemEditor"}, {"CupsScreen", "CHEATS_CupsScreen"},
        {"FixtureScreen", "CHEATS_FixtureScreen"}, {"SelectBall", "CHEATS_SelectBall"},     {"MainMenu", "CHEATS_MainMenu"}};
    auto& ui = *NorlUIManager::Instance();
    // The first active screen in the order of the table wins, and nothing opens when none of them
    // is active.
    for (const auto& [screen, cheatsScreen] : kScreens)
        if (ui.IsActive(screen)) return void(ui.ActivateGUI({.name = cheatsScreen}));
}

void TopBarScreen::FollowPlace() {
    TopBarPlace* current = TopBarPlace::Current();
    // Between two screens there may be a frame without any: the bar does not blink.
    constexpr float kBlink = 0.07f;
    // At 60 frames a second the bar outlasts four frames without a place, about 0.067 s, and is
    // veiled in the fifth. Until then it stays where it was.
    homeless = current ? 0 : homeless + Clock::UnscaledDelta();
    panel->Owner().isVeiled = homeless > kBlink;
    if (!current) return;
    if (place != current) {
        // The counters compare their gain's place with the current one, which is already the new
        // one here, so gains left over from the old screen appear at once.
        for (const auto& counter : {skulliesCounter, gemsCounter, xpBoostCounter}) counter->ShowUntoldGain();
        place = current;
        ToggleBlocker(false);
    }
    emblemArea->SetActive(current->isHome);
    // Only the right edge moves: a place whose left offset is 40 and whose right margin is 100
    // gives -140.
    counters->SetOffsets(counters->OffsetMin(),
                         {-current->Owner().Get<Rect>()->OffsetMin().x - current->RightMargin(), counters->OffsetMax().y});
    MoveLevelPlate(current->isHome);

    // Just above the screen whose room it takes, so that all that comes later covers both.
    const auto* screen = current->Owner().GetAbove<NorlUIPanel>();
    NorlUICanvas* canvas = screen ? screen->Canvas() : nullptr;
    auto& own = *panel->Owner().Get<NorlUIPanel>();
    // Without a screen canvas is null as well, so this check also covers the use of screen below.
    if (!canvas || !own.Canvas()) return;
    // The panel leaves the old canvas's list before it joins the new one, so that it is not listed
    // in both.
    if (own.Canvas() != canvas) {
        std::erase(own.Canvas()->panels, Ref<NorlUIPanel>(own));
        canvas->AddPanel(own);
    }
    const int below = screen->Owner().SiblingIndex();
    // Taking the bar out moves everything behind it down by one, hence the two targets. With the
    // screen at 5 and the bar at 2, the bar goes to 5 while the screen slips to 4. With the bar at
    // 8, it goes to 6 and the screen stays at 5. Once the bar is directly behind the screen,
    // nothing is moved.
    if (own.Owner().SiblingIndex() != below + 1) own.Owner().SetSiblingIndex(own.Owner().SiblingIndex() < below ? below : below + 1);
}

void TopBarScreen::MoveLevelPlate(bool isHome) {
    constexpr Vec2 kHome{0, -260};   // below the crest
    constexpr float kHomeWidth = 284;
    constexpr float kAway = 160;       // above the screen, also one with a notch
    constexpr float kQuick = 12;       // a second
    levelNumbers->SetActive(isHome);   // beside another screen's title there is room for the bar alone
    levelPlate->SetWidth(isHome ? kHomeWidth : levelLanding->Size().x);
    levelStays = std::max(levelStays - Clock::UnscaledDelta(), 0.0f);
    // In a panel 1000 wide, a landing 200 wide at x = -20 gives 400 - 20 = 380.
    const Vec2 landing{(panel->Size().x - levelLanding->Size().x) / 2 + levelLanding->AnchoredPosition().x,
                       levelLanding->AnchoredPosition().y};
    const Vec2 aim = isHome ? kHome : levelStays > 0 ? landing : Vec2(landing.x, kAway);
    const Vec2 at = levelPlate->AnchoredPosition();
    // Covers a share of the remaining way that depends on the time passed, so the speed is the
    // same at any frame rate: at 60 frames a second it is 1 - exp(-0.2), about 18% a frame. Such a
    // movement never quite arrives, so the last unit is taken in one step.
    const Vec2 next = glm::distance(aim, at) < 1 ? aim : Lerp(at, aim, 1 - std::exp(-kQuick * Clock::UnscaledDelta()));
    if (next != at) levelPlate->SetAnchoredPosition(next);
}

// --- the player's level ---

void TopBarScreen::ResetLevelInfo() {
    const auto profile = UserDataManager::Instance().UserDataInfo();
    // What is still to be shown begins from the old state.
    if (profile && !ProgressManager::Instance().userXpChange) xpLevelBar->SetValues(GetXpPercentage(*profile), profile->userLevel);
}

void TopBarScreen::ShowAllAtOnce() {
    for (const auto& counter : {skulliesCounter, gemsCounter, xpBoostCounter}) counter->Refresh();
    auto& progress = ProgressManager::Instance();
    // Both flags must be cleared before ResetLevelInfo, which leaves the bar alone while a gain is
    // pending. Without the second one, OnLevelShown could still open the popup.
    progress.userXpChange = false, progress.SetUserJustLevelUp(false);
    ResetLevelInfo();
}

// A gain stays flagged in ProgressManager until the bar is on show, earlier icons have landed and
// the celebration is over, so none is lost by waiting.
void TopBarScreen::OnFrame() {
    if (std::exchange(UserDataManager::Instance().updateUserEnergy, false)) xpBoostCounter->Refresh();   // there is room for more
    // One gain after the other.
    if (ProgressManager::Instance().userXpChange && IsShown() && flyingItemsDone == flyingItemsAmount && !xpLevelBar->IsCelebrating())
        ShowXpGain();
}

void TopBarScreen::ShowXpGain() {
    auto& progress = ProgressManager::Instance();
    // Cleared before the icons start: experience that comes in during the flight sets it again and
    // gets a flight of its own.
    progress.userXpChange = false;
    const auto& profile = Profile();
    previousXpValue = xpLevelBar->PreviousXPValue();
    newXPValue = GetRelativeXP(profile);
    flyingItemsDone = 0;
    // On a level up the text first counts to what the old level required. newXPValue, which
    // belongs to the new level, is written only in OnLevelShown.
    if (progress.UserJustLevelUp()) {
        flyingItemsAmount = UIFlyingObjectsManager::MAX_FLYING_ITEMS;
        increaseXPValue = GetReqRelativeXPForPreviousLevelUp(profile);
    } else {
        // The number of icons follows the progress within the level, not the size of the gain. It
        // starts at 1, so at least one landing comes to move the bar and the division in
        // OnXpLanded has a divisor.
        flyingItemsAmount = static_cast<int>(Lerp(1, UIFlyingObjectsManager::MAX_FLYING_ITEMS, GetXpPercentage(profile)));
        increaseXPValue = newXPValue;
    }
    // Away from home this brings the plate down to meet the icons. Each landing then sets 2
    // seconds more, after which the plate leaves again.
    levelStays = 4;
    Tell(&UIFlyingObjectsManager::ShowFlyingObject, FlyingObjects{.type = FlyingObjectTypes::XP_LEVEL,
                                                                  .amount = flyingItemsAmount,
                                                                  .to = place && place->isHome ? levelPlate : levelLanding,
                                                                  .onLanded = {this, &TopBarScreen::OnXpLanded}});
}

void TopBarScreen::OnXpLanded() {
    PlaySound(SndId::AddCurrency);
    const auto& profile = Profile();
    const bool levelUp = ProgressManager::Instance().UserJustLevelUp();
    // The step is worked out once, at the first landing, because CurrentPercentage changes with
    // each step. From 0.2 to 0.6 with 4 icons it is 0.1 each; on a level up the bar fills to 1
    // instead, which makes 0.2 each.
    if (flyingItemsDone == 0) {
        const float now = GetXpPercentage(profile);
        xpLevelBar->SetEndFillData(now, levelUp, profile.userLevel);
        flyingItemFillValue = ((levelUp ? 1 : now) - xpLevelBar->CurrentPercentage()) / static_cast<float>(flyingItemsAmount);
    }
    ++flyingItemsDone;
    const float share = static_cast<float>(flyingItemsDone) / static_cast<float>(flyingItemsAmount);
    xpLevelBar->SetTextValue(Lerp(previousXpValue, increaseXPValue, share));
    xpLevelBar->IncreaseFillAmount(flyingItemFillValue);
    levelStays = 2;
    if (flyingItemsDone == flyingItemsAmount) xpLevelBar->FinishIncreasing();
}

void TopBarScreen::OnLevelShown() {
    // An ordinary gain ends here. After a level up the flag is cleared before the event and the
    // popup, so that a further call does not announce the same level twice.
    if (!ProgressManager::Instance().UserJustLevelUp()) return;
    ProgressManager::Instance().SetUserJustLevelUp(false);
    xpLevelBar->SetTextValue(newXPValue);
    Post(EvnUserLevelUp::notifier, this);
    NorlUIManager::Instance()->ActivateGUI({.name = "LevelUpPopup"});
}

}   // namespace korvanta
