#pragma once
#include <cstdint>

#include "engine/base/date_time.h"
#include "game/core/singleton.h"

namespace korvanta {

class NorlUIMsgBox;

using ServerTimeCallback = Callback<std::int64_t>;   // the server's date in ticks

// The game's clock: the device's, corrected by what the server's says. Every timer of the menus reads it.
class DateTimeManager final : public SceneSingleton<DateTimeManager> {
public:
    static constexpr const char* CHEATS_TIME_KEY = "CHEATS_TIME_MACHINE";
    static constexpr const char* ERROR_POPUP = "ErrorRetryPopup";
    static constexpr float RESPONSE_TIMEOUT = 5;
    static constexpr int MAX_CHECKS_AMOUNT = 3;

    DateTime GetLocalDateTime() const;           // GameNow()
    DateTime GetLocalDateTimeNoCheats() const;   // the same without a developer's shift
    // Of a wait that has been stored. A clock that is put back behind its start, as by a flight westwards, lets it begin anew.
    std::int64_t SecondsSince(std::int64_t& startTicks) const;

    // Asks the server for its date, until one comes. The callback runs once, when it is here.
    void LoadServerTime(ServerTimeCallback callback);
    bool SyncingTime() const { return syncingTime; }   // timers on screen do not refresh meanwhile
    // While a dialog of the system has the focus, coming back is no reason to ask again.
    void SetPause(bool value);
    void ResetWaitingResponse();

    void OnFrame() override;
    void OnAppFocus(bool hasFocus) override;

protected:
    void Initialize() override;

private:
    void Request();
    void OnServerDateResponse(int request, bool responseSuccessfull, DateTime serverDateTime);
    void TakeDate(DateTime serverDateTime);
    void TryAgain();
    void ShowErrorPopup();

    TimeSpan clientToServerOffset;
    Event<std::int64_t> tempResponseCallback;   // all who wait for the date
    bool waitingResponse = false, skipFrame = false;
    float currentTime = 0;
    bool syncingTime = false;
    int currentCheck = 0;
    bool checkPaused = false;
    int lastRequest = 0;       // each has a number: the failure of one that was given up is no news
    bool asksPlayer = false;   // until the popup is closed
    Ref<NorlUIMsgBox> errorPopup;
};

// What the game takes for now, in local time.
inline DateTime GameNow() { return DateTimeManager::Instance()->GetLocalDateTime(); }

}   // namespace korvanta
