#pragma once
#include <cstdint>
#include <filesystem>
#include <map>
#include <string>
#include <string_view>

#include "engine/base/json.h"

namespace korvanta::backend {

// The game server proper: answers batches of commands with the master lists that it holds.
class GameBatches {
public:
    explicit GameBatches(const std::filesystem::path& content);
    std::string Answer(std::string_view operation, std::string_view commands) const;   // the reply's JSON

private:
    static std::string Reply(const engine::Json& table, std::int32_t revision);
    const std::string& AnswerCommand(const engine::Json& command) const;   // the parameters

    // What answers who asks for a list, and which there are: the parameters, as JSON
    std::map<std::string, std::string, std::less<>> lists;
    std::string versions;
};

}   // namespace korvanta::backend
