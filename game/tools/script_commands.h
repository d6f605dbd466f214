#pragma once

namespace korvanta {

// For scripts that use the developers' tools:
//   cheats                   their keys work from now on; "cheats menus" also shows the way to their menus
//   changed gems drinks      as soon as both are others than at the last such line; tells all that has changed since
//   origins                  each text shows its table and id, or no longer
void AddToolsScriptCommands();

}   // namespace korvanta
