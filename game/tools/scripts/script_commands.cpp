/*
 * Registers the script commands part by part; a new part needs its own call here before scripts
 * can use it.
 */
#include "game/tools/scripts/script_commands.h"

#include "game/tools/scripts/subjects.h"

namespace korvanta {

void AddScriptCommands() {
    AddScreenCommands();
    AddClubCommands();
    AddSavedGameCommand();
    AddCareerCommands();
    AddMatchCommands();
    AddCrestCommands();
    AddChanceCommands();
    AddSurroundingsCommands();
    AddChangesCommand();
}

}   // namespace korvanta
