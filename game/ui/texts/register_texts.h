/*
 * Declares the single call that registers the interface's component types.
 */
#pragma once

namespace korvanta {
void RegisterTexts();
}
