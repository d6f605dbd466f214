#pragma once

namespace korvanta {

// For scripts that look at matches:
//   ground Volcano           the ground of that location, in a scene with a match's stadium: MatchScene, GroundShowcase
//   match                    the user's side against the first rivals of the career
//   match mudlarks applethieves cpu   two teams of the catalog; the computer plays for both
//   goal 1                   for that side, as soon as play allows
//   look 0 14 -4 35 180      from a place, so many degrees down and round
void AddMatchScriptCommands();

}   // namespace korvanta
