#pragma once

namespace korvanta {

//   minigame backyard_target          the screen of a mini-game of the career map, as if its node had been tapped
//   event duel1                       enters an event and plays it
void AddModesScriptCommands();

}   // namespace korvanta
