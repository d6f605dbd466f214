#pragma once
#include <string>
#include <string_view>

#include "game/core/generic_parser.h"

namespace korvanta {

// Reads the files that say which screen leads where.
class NorlUIStateMachineIO final : public GenericParser {
public:
    static constexpr std::string_view READ_TRANSITION_FILE = "NorlUI/Transitions/";

    const BraceTable& LoadTransitions(const std::string& filename);   // all that could be read, also of a damaged file
    // For makers' tools: to <folder>/<filename>.txt
    static bool WriteTransitions(const std::string& folder, const std::string& filename, const BraceTable& transitions);
};

}   // namespace korvanta
