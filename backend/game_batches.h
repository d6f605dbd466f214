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
    engine::Json AnswerCommand(const engine::Json& command) const;
    engine::Json ReadVersions() const;
    engine::Json ReadList(const engine::Json& parameters) const;

    struct List {
        std::filesystem::path file;
        std::int32_t revision;
    };
    std::map<std::string, List, std::less<>> lists;
};

}   // namespace korvanta::backend
