/*
 * Sends each log line to stderr and to the registered listeners, and counts the problems reported
 * in content. One State, guarded by one recursive mutex, holds the listeners and the output
 * settings. LogCapture is such a listener: it collects lines from its construction to its
 * destruction, and its readers take the same mutex because any thread that logs may be adding to
 * them.
 */
#include "engine/base/log.h"

#include <atomic>
#include <cstdio>
#include <map>
#include <mutex>

namespace engine {

namespace {

struct State {
    // Held while listeners run: once StopListening has returned, its listener is called no more. A listener may log.
    std::recursive_mutex mutex;
    std::map<int, Log::Listener> listeners;
    int lastId = 0;
    bool quiet = false;
    LogLevel threshold = LogLevel::Info;
};

// Not destroyed at exit: statics and threads may log after it would.
State& TheState() {
    static auto* state = new State;
    return *state;
}

std::atomic<int> contentProblems = 0;

}   // namespace

void Log::Write(LogLevel level, std::string text) {
    auto& state = TheState();
    const std::lock_guard lock(state.mutex);
    // Quiet and the threshold govern stderr alone; listeners hear every line.
    if (!state.quiet && level >= state.threshold) {
        const char* mark = level == LogLevel::Error ? "error: " : level == LogLevel::Warning ? "warning: " : "";
        const std::string line = mark + text + '\n';
        std::fwrite(line.data(), 1, line.size(), stderr);
    }
    const LogLine line{level, std::move(text)};
    // By id, and through a copy, since a listener may add or remove listeners, itself too.
    for (auto next = state.listeners.begin(); next != state.listeners.end();) {
        const auto [id, listener] = *next;
        listener(line);
        // Searched anew, as the call may have erased the current entry. If listener 1 removes 2
        // while 3 exists, 3 is next. One added during the call has a higher id and hears this line
        // too.
        next = state.listeners.upper_bound(id);
    }
}

void Log::SetQuiet(bool quiet) {
    const std::lock_guard lock(TheState().mutex);
    TheState().quiet = quiet;
}

void Log::SetThreshold(LogLevel lowest) {
    const std::lock_guard lock(TheState().mutex);
    TheState().threshold = lowest;
}

int Log::Listen(Listener listener) {
    auto& state = TheState();
    const std::lock_guard lock(state.mutex);
    state.listeners.emplace(++state.lastId, std::move(listener));
    return state.lastId;
}

void Log::StopListening(int id) {
    const std::lock_guard lock(TheState().mutex);
    TheState().listeners.erase(id);
}

LogCapture::LogCapture(bool quiet) {
    // Held throughout, so that no other thread changes `quiet` between reading and setting it. The
    // calls below lock again, which the recursive mutex allows.
    const std::lock_guard lock(TheState().mutex);
    wasQuiet = TheState().quiet;
    if (quiet) Log::SetQuiet(true);
    listener = Log::Listen([this](const LogLine& line) { lines.push_back(line); });
}

LogCapture::~LogCapture() {
    // Comes first: the listener holds `this` and must be gone before `lines` is destroyed. Nested
    // captures have to end in reverse order, or the wrong quiet state is restored.
    Log::StopListening(listener);
    Log::SetQuiet(wasQuiet);
}

bool LogCapture::Has(std::string_view part) const {
    const std::lock_guard lock(TheState().mutex);
    for (const auto& line : lines)
        if (line.text.find(part) != line.text.npos) return true;
    return false;
}

int LogCapture::Count(LogLevel level) const {
    const std::lock_guard lock(TheState().mutex);
    int count = 0;
    for (const auto& line : lines) count += line.level == level;
    return count;
}

void ReportContent(std::string_view file, int line, std::string_view problem) {
    // Atomic, as it is counted outside the log's mutex. It is never reset, so callers interested
    // in one step compare the count before and after.
    ++contentProblems;
    Log::Error("{0}:{1}: {2}", file, line, problem);
}

int ContentProblems() { return contentProblems; }

}   // namespace engine
