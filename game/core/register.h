/*
 * Declares the one call that registers core layers and components.
 */
#pragma once

namespace korvanta {
void RegisterCore();
}
