/*
 * Declares the call that registers this folder's component classes.
 */
#pragma once

namespace korvanta {
void RegisterApp();
}
