/*
 * Each call here reports its own name to SEAM and has no other effect; IsPauseActive then answers
 * false, and Describe registers nothing.
 */
#include "game/match/hud/pause_button.h"

#include "engine/base/seam.h"

namespace korvanta {

void PauseButton::Describe(Fields<PauseButton>&) {}
void PauseButton::Show() { SEAM("PauseButton.Show"); }
void PauseButton::Hide() { SEAM("PauseButton.Hide"); }

void PauseScreenManager::ShowPauseScreen() { SEAM("PauseScreenManager.ShowPauseScreen"); }
bool PauseScreenManager::IsPauseActive() { return SEAM("PauseScreenManager.IsPauseActive"), false; }

}   // namespace korvanta
