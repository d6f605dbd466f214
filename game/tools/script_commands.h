#pragma once

namespace korvanta {

// For scripts that use the developers' tools:
//   cheats                   their keys work from now on; "cheats menus" also shows the way to their menus
//   changed gems drinks      as soon as both are others than at the last such line; tells all that has changed since
//   origins                  each text shows its table and id, or no longer
//   roam 7                   somebody goes anywhere and presses anything; 7 to draw from
//   home                     he goes back to the main menu, by the ways that a player has, and ends the game
//   club                     as soon as it has been loaded: logs what of it must last
//   servers Offline          from now on; also Slow, Lossy, Refusing, Fair
void AddToolsScriptCommands();

}   // namespace korvanta
