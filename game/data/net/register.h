/*
 * Declares the single call that sets up the network components.
 */
#pragma once

namespace korvanta {
void RegisterNet();
}
