#pragma once
#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/text.h"

namespace engine {

enum class LogLevel { Info, Warning, Error };

struct LogLine {
    LogLevel level;
    std::string text;
};

// The engine's log: one line a call, to standard error and to whoever listens.
class Log {
public:
    template <class... Values> static void Info(std::string_view pattern, const Values&... values) {
        Write(LogLevel::Info, Fill(pattern, values...));
    }
    template <class... Values> static void Warning(std::string_view pattern, const Values&... values) {
        Write(LogLevel::Warning, Fill(pattern, values...));
    }
    template <class... Values> static void Error(std::string_view pattern, const Values&... values) {
        Write(LogLevel::Error, Fill(pattern, values...));
    }
    static void Write(LogLevel level, std::string text);   // may be called from any thread

    static void SetQuiet(bool quiet);            // only listeners hear it
    static void SetThreshold(LogLevel lowest);   // for standard error
    using Listener = std::function<void(const LogLine&)>;
    static int Listen(Listener listener);
    static void StopListening(int id);

private:
    template <class... Values> static std::string Fill(std::string_view pattern, const Values&... values) {
        // A single text is not a pattern: it may hold braces of its own.
        if constexpr (sizeof...(values) == 0) return std::string(pattern);
        else return Format(pattern, values...);
    }
};

// Collects what is logged while it lives, for tests and for checks that must end clean.
class LogCapture {
public:
    explicit LogCapture(bool quiet = true);
    ~LogCapture();
    LogCapture(const LogCapture&) = delete;
    LogCapture& operator=(const LogCapture&) = delete;

    std::vector<LogLine> lines;
    bool Has(std::string_view part) const;
    int Count(LogLevel level) const;

private:
    int listener;
    bool wasQuiet;
};

// Names content that cannot be used: file, line, what was expected. The game goes on without it, the
// content check fails on it.
void ReportContent(std::string_view file, int line, std::string_view problem);
int ContentProblems();   // reported so far

}   // namespace engine
