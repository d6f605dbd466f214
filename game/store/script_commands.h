#pragma once

namespace korvanta {

// For scripts:
//   pack Gold               comes into a free slot; also "pack Gold ready"
//   open Gold legendary     opens one with somebody of at least that quality
//   offer Gold 300          shows what one for sale holds, for so many gems
//   clock 3h                the game's clock goes on by so much, or back by "-3h"
void AddStoreScriptCommands();

}   // namespace korvanta
