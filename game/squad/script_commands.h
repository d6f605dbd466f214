#pragma once

namespace korvanta {

// For scripts that look at the squad's screens:
//   give 12 players          more of the catalog's; "give 500 skullies", "give 40 gems"
//   player 3 injured         the third card of the squad; also suspended, tired, busy (in the gym), fit
void AddSquadScriptCommands();

}   // namespace korvanta
