#pragma once

namespace korvanta {

// For scripts that look at missions and rewards:
//   mission 1 done            the first of the day; also "claimed", or how far it is; "mission challenge done"
//   meter 85                  the mission points
//   day 6                     the daily reward of that day is given and shown
void AddProgressScriptCommands();

}   // namespace korvanta
