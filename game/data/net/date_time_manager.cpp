#include "game/data/net/date_time_manager.h"

#include "engine/base/clock.h"
#include "engine/base/seam.h"

namespace korvanta {

void DateTimeManager::Initialize() {}

DateTime DateTimeManager::GetLocalDateTimeNoCheats() const { return (Clock::UtcNow() + clientToServerOffset).ToLocal(); }

DateTime DateTimeManager::GetLocalDateTime() const { return GetLocalDateTimeNoCheats(); }

void DateTimeManager::LoadServerTime(ServerTimeCallback callback) {
    SEAM("ask the server for its date");
    callback(Clock::UtcNow().Ticks());
}

void DateTimeManager::SetPause(bool value) { checkPaused = value; }

void DateTimeManager::ResetWaitingResponse() {
    waitingResponse = false;
    currentTime = 0;
}

void DateTimeManager::OnFrame() {}
void DateTimeManager::OnAppFocus(bool) {}

}   // namespace korvanta
