/*
 * Registers the catalog's loader as a component type, in one call.
 */
#include "game/data/catalog/register.h"

#include "game/data/catalog/master_list_loader.h"

namespace korvanta {

void RegisterCatalog() { ComponentType::Register<MasterListLoader>(); }

}   // namespace korvanta
