/*
 * Declares the one call that registers all game modes.
 */
#pragma once

namespace korvanta {
void RegisterModes();
}
