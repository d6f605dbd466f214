#pragma once
#include <cstdint>
#include <filesystem>
#include <map>
#include <string>
#include <string_view>

#include "backend/table_rules.h"
#include "engine/base/json.h"

namespace korvanta::backend {

// The game server proper: answers batches of commands with the master lists that it holds.
class GameBatches {
public:
    // All lists are read when somebody asks for them, or now: then what cannot be read, or would cheat a player, is told at
    // once, and not offered.
    GameBatches(const std::filesystem::path& content, bool readsAllNow);
    std::string Answer(std::string_view operation, std::string_view commands);   // the reply's JSON

private:
    struct List {
        std::filesystem::path file;
        std::int32_t revision;
        std::string reply;   // the parameters that answer who asks for it, as JSON; empty until it is read
    };
    static bool Read(List& list, const KnowsId& knows = {});         // checks it against what others have
    const std::string& AnswerCommand(const engine::Json& command);   // the parameters

    std::map<std::string, List, std::less<>> lists;
    std::string versions;   // the reply to who asks which lists there are
};

}   // namespace korvanta::backend
