/*
 * Keeps the game's clock in step with the server's by storing how far the device's UTC time is
 * from the date it sends. LoadServerTime queues its callback and sends a request; a date goes to
 * TakeDate, which sets the offset and runs the whole queue, while a failure or silence leads to
 * TryAgain. When the attempts are used up, or there is no network, a popup takes over, and OnFrame
 * asks again after it closes. One timer, currentTime, serves both waits, and asksPlayer tells
 * which of them is running.
 */
#include "game/data/net/date_time_manager.h"

#include "engine/base/clock.h"
#include "engine/net/reachability.h"
#include "engine/scene/scenes.h"
#include "game/app/game_loader.h"
#include "game/core/cheats.h"
#include "game/data/login/user_data_manager.h"
#include "game/data/net/black_norl.h"
#include "game/data/save/user_data_info.h"
#include "game/data/storage/local_storage.h"
#include "game/store/ads_manager.h"
#include "game/store/energy_drinks.h"
#include "game/ui/loading_screens.h"
#include "game/ui/popups/norl_ui_msg_box_manager.h"
#include "game/ui/texts/norl_ui_localization.h"

namespace korvanta {

void DateTimeManager::Initialize() { Scenes::Keep(Owner().Root()); }

// The offset is applied in UTC, before the change to local time. If the server said 12:00:10 when
// the device had 12:00:00, each reading is 10 seconds ahead of the device.
DateTime DateTimeManager::GetLocalDateTimeNoCheats() const { return (Clock::UtcNow() + clientToServerOffset).ToLocal(); }

DateTime DateTimeManager::GetLocalDateTime() const {
    const DateTime now = GetLocalDateTimeNoCheats();
    return Cheats::IsCheatsOn() ? now.AddHours(LocalStorage::Instance().GetInt(CHEATS_TIME_KEY, 0)) : now;
}

std::int64_t DateTimeManager::SecondsSince(std::int64_t& startTicks) const {
    const std::int64_t now = GetLocalDateTime().Ticks();
    // This writes to the caller's stored start. With a start at 100 s and now at 90 s, the start
    // becomes 90 and the result 0; half a minute later it is 30. During a sync the start is left
    // alone, as the offset may be about to change, and the result is merely held at 0.
    if (now < startTicks && !syncingTime) startTicks = now;
    return std::max<std::int64_t>(0, now - startTicks) / TimeSpan::kPerSecond;
}

void DateTimeManager::LoadServerTime(ServerTimeCallback callback) {
    // An empty callback only refreshes the clock. Callers that come while a request is under way
    // join the same queue, and the first date to arrive serves them all.
    if (callback) tempResponseCallback.Add(std::move(callback));
    Request();
}

void DateTimeManager::Request() {
    syncingTime = true;
    currentTime = 0;
    if (GameLoader::Instance().Finished()) ProcessingScreen::Show();
    // Returns before the counter is raised, so being offline uses up no attempt.
    if (CurrentReachability() == Reachability::None) return ShowErrorPopup();
    ++currentCheck;
    waitingResponse = true;
    const int request = ++lastRequest;
    BlackNorl::Instance()->GetDateTimeNow(
        {this, [this, request](bool successfull, DateTime date) { OnServerDateResponse(request, successfull, date); }});
}

void DateTimeManager::OnServerDateResponse(int request, bool responseSuccessfull, DateTime serverDateTime) {
    // A date counts however late it comes, or a slow server would never be heard.
    if (responseSuccessfull) return TakeDate(serverDateTime);
    // Only the newest request's failure leads to another try. Once a date has come there is
    // nothing to repeat, and while the popup is up OnFrame does the asking.
    if (request == lastRequest && syncingTime && !asksPlayer) TryAgain();
}

void DateTimeManager::TakeDate(DateTime serverDateTime) {
    waitingResponse = syncingTime = asksPlayer = false;
    currentTime = 0;
    clientToServerOffset = serverDateTime - Clock::UtcNow();
    // Beneath another popup it stays, and closing it does nothing.
    if (errorPopup && NorlUIMsgBoxManager::Instance()->CurrentPopup() == errorPopup.Get()) errorPopup->Close(MsgBoxResult::Yes);
    ProcessingScreen::Hide();
    // The queue is emptied before it runs, so a callback that calls LoadServerTime lands in the
    // new queue and waits for the next date. It comes last, so that callbacks already read the
    // corrected clock.
    std::exchange(tempResponseCallback, {})(serverDateTime.Ticks());
}

void DateTimeManager::TryAgain() {
    ResetWaitingResponse();
    // Counted from zero, three requests go out before the popup. The counter restarts only with a
    // change of focus, so after the popup a single failure shows it again.
    if (currentCheck < MAX_CHECKS_AMOUNT) Request();
    else ShowErrorPopup();
}

static bool IsErrorShowing() {
    const auto* popups = NorlUIMsgBoxManager::Instance();
    return popups && popups->GetShowingPopup(DateTimeManager::ERROR_POPUP);
}

// Whatever button closes it, the server is asked again in a later frame.
void DateTimeManager::ShowErrorPopup() {
    ResetWaitingResponse();
    asksPlayer = true;
    if (auto* popups = NorlUIMsgBoxManager::Instance(); popups && !IsErrorShowing()) {
        errorPopup = popups->ShowPopup(
            {.name = ERROR_POPUP, .title = Text("Common", "NoInternetTitle"), .text = Text("Common", "NoInternetMessage")});
    }
    // Where none can be shown it goes on by itself, after a while.
    if (!IsErrorShowing()) return;
    // The timer is put at its limit so that OnFrame asks again as soon as the popup is gone.
    // Without a popup it stays at zero, which gives the wait of five seconds.
    currentTime = RESPONSE_TIMEOUT;
    ProcessingScreen::Hide();   // somebody else may have shown the popup before, and it would lie below
}

void DateTimeManager::OnFrame() {
    if (!waitingResponse && !asksPlayer) return;
    if (asksPlayer && IsErrorShowing()) return;
    // The first frame after coming back may count the whole time away, which would use up the
    // limit at once.
    if (skipFrame) skipFrame = false;
    else currentTime += Clock::UnscaledDelta();
    if (currentTime < RESPONSE_TIMEOUT) return;
    // Cleared before Request, which sets it again if there is still no network.
    if (std::exchange(asksPlayer, false)) Request();
    else TryAgain();
}

void DateTimeManager::SetPause(bool value) {
    checkPaused = value;
    // Returns of focus were ignored during the pause, so the date is fetched once at its end.
    if (!checkPaused) LoadServerTime({});
}

void DateTimeManager::ResetWaitingResponse() {
    // This stops the timer, not the request: a date that still arrives is taken.
    waitingResponse = false;
    currentTime = 0;
}

void DateTimeManager::OnAppFocus(bool hasFocus) {
    const auto* ads = AdsManager::IfAny();
    if (!GameLoader::Instance().Finished() || checkPaused || (ads && ads->IsShowingAd())) return;
    if (!asksPlayer) ResetWaitingResponse();   // else it asks the server as soon as the popup is closed
    // Losing or regaining the focus gives a full set of attempts again.
    currentCheck = 0;
    if (!hasFocus) return;
    skipFrame = true;
    if (!IsErrorShowing()) LoadServerTime({});
    if (const auto profile = UserDataManager::Instance().UserDataInfo()) CheckEnergyDrinksAtStart(*profile, false);
}

}   // namespace korvanta
