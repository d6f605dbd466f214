/*
 * Puts a bracketed tag in front of each game log line and hands it to the engine's log at one of
 * three levels. Calls with one argument fill in a default tag and go on to those with two, which
 * all end in the private Write. The debug macros lead into the same path when DEBUGLOGS is defined
 * and shrink to nothing otherwise.
 */
#pragma once
#include <string>
#include <string_view>

#include "engine/base/log.h"
#include "engine/base/text.h"
#include "game/core/engine.h"

namespace korvanta {

// The game's log lines: "[tag] message".
class FrameNorl {
public:
    static void Log(const FormatValue& message) { Log("QX_LOG", message); }
    static void Log(const FormatValue& tag, const FormatValue& message) { Write(LogLevel::Info, tag, message); }
    static void LogWarning(const FormatValue& message) { LogWarning("QX_WARNING", message); }
    static void LogWarning(const FormatValue& tag, const FormatValue& message) { Write(LogLevel::Warning, tag, message); }
    static void LogError(const FormatValue& message) { LogError("QX_ERROR", message); }
    static void LogError(const FormatValue& tag, const FormatValue& message) { Write(LogLevel::Error, tag, message); }

private:
    static void Write(LogLevel level, const FormatValue& tag, const FormatValue& message) {
        // Tag and message are joined before the engine sees them: "QX_LOG" and "ready" arrive as
        // "[QX_LOG] ready".
        engine::Log::Write(level, "[" + tag.ToText({}) + "] " + message.ToText({}));
    }
};

}   // namespace korvanta

// Lines for those who hunt a fault. Without DEBUGLOGS neither the call nor its arguments exist.
#ifdef DEBUGLOGS
#define DebugLog(...) ::korvanta::DebugLines::Log(__VA_ARGS__)
// The leading :: lets the macro work from any namespace; one argument picks the overload with the
// default tag, two the other.
#define DebugLogWarning(...) ::korvanta::DebugLines::LogWarning(__VA_ARGS__)
#define DebugLogError(...) ::korvanta::DebugLines::LogError(__VA_ARGS__)
namespace korvanta {
struct DebugLines {
    static void Log(const FormatValue& message) { FrameNorl::Log("QX_DEBUG_LOG", message); }
    static void Log(const FormatValue& tag, const FormatValue& message) { FrameNorl::Log(tag, message); }
    static void LogWarning(const FormatValue& message) { FrameNorl::LogWarning("QX_DEBUG_WARNING", message); }
    static void LogWarning(const FormatValue& tag, const FormatValue& message) { FrameNorl::LogWarning(tag, message); }
    static void LogError(const FormatValue& message) { FrameNorl::LogError("QX_DEBUG_ERROR", message); }
    static void LogError(const FormatValue& tag, const FormatValue& message) { FrameNorl::LogError(tag, message); }
};
}   // namespace korvanta
#else
// Still an expression that takes a semicolon, so an if without braces stays valid. Work that every
// build needs must not sit in the arguments.
#define DebugLog(...) ((void)0)
#define DebugLogWarning(...) ((void)0)
#define DebugLogError(...) ((void)0)
#endif
