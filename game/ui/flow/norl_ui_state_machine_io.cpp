/*
 * Loads a named transition file from a fixed folder into the parser's own table, and writes such
 * tables to text files.
 */
#include "game/ui/flow/norl_ui_state_machine_io.h"

namespace korvanta {

const BraceTable& NorlUIStateMachineIO::LoadTransitions(const std::string& filename) {
    Forget();
    ParseFile(std::string(READ_TRANSITION_FILE) + filename);
    return GetData();
}

bool NorlUIStateMachineIO::WriteTransitions(const std::string& folder, const std::string& filename, const BraceTable& transitions) {
    return Write(folder + "/" + filename + ".txt", transitions);
}

}   // namespace korvanta
