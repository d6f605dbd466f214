#include "game/data/login/session_manager.h"

#include <algorithm>

#include "engine/base/clock.h"
#include "game/core/mini_json_utils.h"
#include "game/data/storage/local_storage.h"

namespace korvanta {

static constexpr const char* kKey = "SessionData";

static PlayerRetentionAge ToRetentionAge(int stage) {
    return static_cast<PlayerRetentionAge>(
        std::clamp(stage, static_cast<int>(PlayerRetentionAge::D0), static_cast<int>(PlayerRetentionAge::D30)));
}

void SessionManager::OnNewSession() {
    ++sessionNumber;
    const int days = TotalPlaytime().Days();
    if (days > 0) {
        ++totalDaysPlayed;
        CalculateRetentionAge(days);
    }
    Save();
    sessionStartTime = Clock::LocalNow();
}

TimeSpan SessionManager::TotalPlaytime() const { return Clock::LocalNow().Date() - zeroDay; }

void SessionManager::Initialize() {
    zeroDay = Clock::LocalNow().Date();
    Load();
}

void SessionManager::Load() {
    const auto stored = Json::Parse(LocalStorage::Instance().GetString(kKey, ""));
    if (!stored || !stored->IsObject()) return;
    sessionNumber = std::max(0, MiniJSONUtils::GetInt32(*stored, "sessionNumber", 0));
    zeroDay = DateTime::Parse(MiniJSONUtils::GetString(*stored, "zeroDay", "")).value_or(DateTime::Min());
    totalDaysPlayed = std::max(0, MiniJSONUtils::GetInt32(*stored, "daysPlayed", 0));
    retentionAge = ToRetentionAge(MiniJSONUtils::GetInt32(*stored, "retentionAge", 0));
}

void SessionManager::Save() const {
    Json data;
    MiniJSONUtils::SetInt32(data, "sessionNumber", sessionNumber);
    // In one form whatever the device's language: it may change between two starts.
    MiniJSONUtils::SetString(data, "zeroDay", zeroDay.ToText());
    MiniJSONUtils::SetInt32(data, "daysPlayed", totalDaysPlayed);
    MiniJSONUtils::SetInt32(data, "retentionAge", static_cast<int>(retentionAge));
    LocalStorage::Instance().SetString(kKey, data.ToText());
}

void SessionManager::CalculateRetentionAge(int days) {
    static constexpr int kNextDay[] = {1, 7, 15, 30};
    const int stage = static_cast<int>(retentionAge);
    if (stage < static_cast<int>(std::size(kNextDay)) && days == kNextDay[stage]) PromoteRetentionAge();
}

void SessionManager::PromoteRetentionAge() { retentionAge = ToRetentionAge(static_cast<int>(retentionAge) + 1); }

}   // namespace korvanta
