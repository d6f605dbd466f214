/*
 * Keeps usage records in a stored JSON array and sends them from a background routine. AddStat
 * only lengthens the stored text; OnFrame starts a pass whenever none is running, and the pass
 * fetches a user id if needed and then sends the list or waits. Accepted records are removed,
 * while a rejected id makes the manager start over as a new install. Since the list and the id are
 * stored, records that weren't sent wait for a later pass.
 */
#include "game/data/login/big_query_stats_manager.h"

#include <algorithm>

#include "engine/device/platform.h"
#include "engine/net/http.h"
#include "engine/scene/value_types.h"
#include "game/core/frame_norl.h"
#include "game/core/string_util.h"
#include "game/data/login/analytics_manager.h"
#include "game/data/login/stats_manager_io.h"
#include "game/data/net/game_server.h"

namespace korvanta {

static constexpr float kLongestDelay = 300;
static constexpr int kNoLimit = -1;

// The search skips the opening bracket, so "[" and "[]" hold nothing and "[{" does. It works for a
// list with or without its closing bracket.
static bool HasStats(std::string_view list) { return list.find('{', 1) != list.npos; }

void BigQueryStatsManager::Describe(Fields<BigQueryStatsManager>& f) {
    f("statsServerUrl", &BigQueryStatsManager::statsServerUrl);
    f("editorUrl", &BigQueryStatsManager::editorUrl);
    f("useEditorUrl", &BigQueryStatsManager::useEditorUrl);
    f("showLogs", &BigQueryStatsManager::showLogs);
}

// Whether an id entry exists, not what it holds, marks the install as counted. The entry is
// therefore written at once, before the service has given an id, and the next start returns false.
bool BigQueryStatsManager::CheckFirstInstall() {
    const auto stored = StatsManagerIO::GetStatUserId();
    statUserId = stored.value_or("");
    if (stored) return false;
    StatsManagerIO::SetStatUserId("");
    return true;
}

void BigQueryStatsManager::AddStat(const Json& stat) {
    std::string list = StatsManagerIO::GetStats().value_or("");
    // The last bracket is the array's own, even if a record contains arrays. "[{a}]" is cut to
    // "[{a}", then gets a comma, the new record and a new bracket: "[{a},{b}]". Text without a
    // bracket starts a new array.
    const auto end = list.rfind(']');
    if (end == list.npos) list = "[";
    else list.resize(end);
    if (HasStats(list)) list += ',';
    StatsManagerIO::SetStats(list + stat.ToText() + "]");
}

// The Editor's address goes first but needs both the flag and the Editor; the game server is the
// last resort.
std::string BigQueryStatsManager::GetServerUrl() const {
    if (useEditorUrl && Platform::Current().kind == PlatformKind::Editor) return editorUrl;
    return statsServerUrl.empty() ? GameServer::Instance()->GetBaseURL() : statsServerUrl;
}

void BigQueryStatsManager::OnFrame() {
    if (waitingServer) return;
    // Set before the routine starts: if a pass ended at once, setting it afterwards would undo the
    // reset and no pass would ever follow.
    waitingServer = true;
    StartRoutine(*this, DispatchPendingStats());
}

Routine BigQueryStatsManager::DispatchPendingStats() {
    // Its destructor ends the pass however the routine ends, even if it is destroyed while it
    // waits. The manager is checked because it may be gone by then.
    struct Pass {
        ~Pass() {
            if (manager) manager->waitingServer = false;
        }
        Ref<BigQueryStatsManager> manager;
    } pass{this};
    // Must come first, as UpdateStats sends the id along with the records.
    if (statUserId.empty()) co_await GetStatUserId();
    std::string pending = StatsManagerIO::GetStats().value_or("");
    if (HasStats(pending)) co_await UpdateStats(std::move(pending));
    else co_await WaitReal(WAIT_TIME);
}

Routine BigQueryStatsManager::GetStatUserId() {
    RequestResponseContainer<GetStatUserIdResponse> container;
    co_await ExecuteRequest(GetServerUrl() + "/get_stat_user_id", ToJson(GetStatUserIdRequest()), container, kNoLimit, WAIT_TIME);
    // Read without a check, because with kNoLimit ExecuteRequest returns only once it has a
    // response. A limit on the retries would make a check necessary here and in UpdateStats.
    statUserId = container.response->stat_user_id;
    StatsManagerIO::SetStatUserId(statUserId);
}

// Takes the text by value, since the routine still needs it after the request, when the caller's
// string could have changed.
Routine BigQueryStatsManager::UpdateStats(std::string stats) {
    UpdateStatsRequest request;
    request.developer = Platform::Current().kind == PlatformKind::Editor;
    request.stats_json = stats;
    request.stat_user_id = statUserId;
    RequestResponseContainer<UpdateStatsResponse> container;
    co_await ExecuteRequest(GetServerUrl() + "/update_stats", ToJson(request), container, kNoLimit, WAIT_TIME);
    using Status = UpdateStatsResponse::Status;
    if (container.response->status == Status::Ok) {
        rejections = 0;
        // Gets the text that was sent and not the whole store, because AddStat may have added
        // records while the request was under way.
        StatsManagerIO::RemoveStats(stats);
    } else if (container.response->status == Status::ErrorInvalidStatUserId) {
        // A service that rejects each id it gives would otherwise be asked in every frame.
        if (++rejections > 1) co_await WaitReal(WAIT_TIME);
        StartOver();
    } else co_await WaitReal(WAIT_TIME);
}

// Defined here and not in the header, which is enough as long as it is called only in this file.
// The container is the caller's and must outlive the wait.
template <class Response>
Routine BigQueryStatsManager::ExecuteRequest(std::string url, Json request, RequestResponseContainer<Response>& container, int maxRetries,
                                             float delayBetweenRetriesInSeconds) {
    const HttpForm form{{"data", request.ToText()}};
    // From 10 seconds on the waits are 10, 20, 40, 80, 160 and then 300, as 320 is cut to the
    // limit.
    for (float nextDelay = delayBetweenRetriesInSeconds;; nextDelay = std::min(nextDelay * 2, kLongestDelay)) {
        const char* separator = url.find('?') == url.npos ? "?" : "&";
        // The changing number makes each attempt's address differ, so that a cache doesn't answer
        // in place of the service.
        const auto attempt = HttpRequest::Post(url + separator + "ignoreCache=" + std::to_string(ShuffleSeed() % 9999999), form);
        while (!attempt->IsDone()) co_await NextFrame();
        // A failed connection is retried without a log entry; only an answer that can't be used is
        // logged.
        if (!attempt->Failed()) {
            const auto body = Json::Parse(attempt->Body());
            if (body && body->IsObject()) {
                Response response;
                FromJson(response, *body);
                if (response.IsUsable()) {
                    container.response = std::move(response);
                    co_return;
                }
            }
            const std::string problem = attempt->Body().empty()
                                            ? "Empty response received from server"
                                            : "The received response isn't a JSON of type " + PlainName(typeid(Response));
            FrameNorl::LogError("StatsManager: Error requesting " + url + ": " + problem);
        }
        // A limit of 2 allows three attempts: the first and two retries. When it is used up, the
        // container stays empty.
        if (maxRetries != kNoLimit && maxRetries-- < 1) co_return;
        co_await WaitReal(nextDelay);
    }
}

// As a new install: the service knows nothing of us.
void BigQueryStatsManager::StartOver() {
    // Clearing comes before the new records are registered, or they would be lost with the old
    // ones.
    StatsManagerIO::Clear();
    // Leaves an entry in place, so that CheckFirstInstall doesn't count another install at the
    // next start.
    StatsManagerIO::SetStatUserId("");
    // Makes the next pass ask the service for a new id.
    statUserId.clear();
    if (auto* analytics = AnalyticsManager::Instance()) {
        analytics->RegisterInstall();
        analytics->RegisterSession();
    }
}

}   // namespace korvanta
