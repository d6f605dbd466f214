#pragma once

namespace korvanta {

// For scripts that look at screens:
//   scene Showcase           opens a scene
//   show ShopScreen          a screen by its name; "hide ShopScreen"
//   popup ConfirmPopup "Leave the match?" "Exit"
//   flow back                a transition of the screen flow
//   dialog dialog1_1         somebody speaks
//   language es-ES
void AddUIScriptCommands();

}   // namespace korvanta
