/*
 * Declares the single call that registers everything a match uses.
 */
#pragma once

namespace korvanta {
void RegisterMatch();
}
