#pragma once
#include <cstdint>

#include "engine/base/date_time.h"
#include "game/core/singleton.h"

namespace korvanta {

// How far a player has come back: on the first, seventh, fifteenth and thirtieth day after the install.
enum class PlayerRetentionAge { D0 = 0, D1 = 1, D7 = 2, D15 = 3, D30 = 4 };

// Counts the starts of the game on this device, for its usage statistics.
class SessionManager final : public SceneSingleton<SessionManager> {
public:
    void OnNewSession();   // once a start

    std::int32_t SessionNumber() const { return sessionNumber; }
    std::int32_t TotalDaysPlayed() const { return totalDaysPlayed; }   // starts after the install day
    PlayerRetentionAge RetentionAge() const { return retentionAge; }
    DateTime SessionStartTime() const { return sessionStartTime; }
    TimeSpan TotalPlaytime() const;   // whole days since the install

    void Load();
    void Save() const;
    void CalculateRetentionAge(int days);
    void PromoteRetentionAge();

protected:
    void Initialize() override;

private:
    std::int32_t sessionNumber = 0;
    DateTime zeroDay;
    std::int32_t totalDaysPlayed = 0;
    PlayerRetentionAge retentionAge = PlayerRetentionAge::D0;
    DateTime sessionStartTime;
};

}   // namespace korvanta
