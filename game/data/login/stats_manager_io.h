#pragma once
#include <optional>
#include <string>
#include <string_view>

namespace korvanta {

// The two files in which usage statistics wait until the service has them.
class StatsManagerIO {
public:
    static constexpr const char* STAT_USER_ID_FILENAME = "StatUserId.txt";
    static constexpr const char* STATS_FILENAME = "Stats.txt";

    // None without a file. An empty id is that of an install the service does not know yet.
    static std::optional<std::string> GetStatUserId();
    static void SetStatUserId(std::string_view statUserId);
    static std::optional<std::string> GetStats();
    static void SetStats(std::string_view stats);
    static void RemoveStats(std::string_view oldStats);   // those that were sent; later ones stay
    static void Clear();
};

}   // namespace korvanta
