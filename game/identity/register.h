/*
 * Declares the call that registers this part's component types.
 */
#pragma once

namespace korvanta {
void RegisterIdentity();
}
