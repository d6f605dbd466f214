/*
 * Declares the call that registers the catalog's component type.
 */
#pragma once

namespace korvanta {
void RegisterCatalog();
}
