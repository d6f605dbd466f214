#pragma once
#include <string>
#include <string_view>

#include "engine/base/json.h"
#include "engine/scene/routine.h"
#include "game/core/singleton.h"

namespace korvanta {

// Where a finished request leaves its response.
template <class T> struct RequestResponseContainer { std::optional<T> response; };

// Sends usage statistics in the background and forgets them once the service has accepted them.
class BigQueryStatsManager final : public SceneSingleton<BigQueryStatsManager> {
public:
    static constexpr float WAIT_TIME = 10;   // real seconds
    static void Describe(Fields<BigQueryStatsManager>& f);

    bool CheckFirstInstall();
    void AddStat(const Json& stat);
    std::string GetServerUrl() const;
    void OnFrame() override;

private:
    // One pass: an id if there is none yet, then what waits.
    Routine DispatchPendingStats();
    Routine GetStatUserId();
    Routine UpdateStats(std::string stats);
    // Tries until it has a response: after the delay, then after twice that, up to 300 seconds.
    template <class Response>
    Routine ExecuteRequest(std::string url, Json request, RequestResponseContainer<Response>& container, int maxRetries,
                           float delayBetweenRetriesInSeconds);
    void StartOver();

    std::string statsServerUrl;                        // without one the game's own servers take them
    std::string editorUrl = "http://127.0.0.1:8888";   // a developer's own service
    bool useEditorUrl = false;
    bool showLogs = true;
    bool waitingServer = false;   // a pass is running
    std::string statUserId;
    int rejections = 0;   // of our id, in a row
};

}   // namespace korvanta
