#pragma once

namespace korvanta {

// For scripts that look at matches:
//   ground Volcano           the ground of that location, in a scene with a match's stadium: MatchScene, GroundShowcase
//   match washingline mudlarks  the computer plays both teams, once the tables are read
//   look 0 14 -4 35 180      from a place, so many degrees down and round
void AddMatchScriptCommands();

}   // namespace korvanta
