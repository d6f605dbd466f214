#pragma once

namespace korvanta {

// For scripts that make or judge crests:
//   random crests 20 FILE.png   on one sheet
//   team crests FOLDER          those of all teams in the catalog, as the game ships them
void AddIdentityScriptCommands();

}   // namespace korvanta
