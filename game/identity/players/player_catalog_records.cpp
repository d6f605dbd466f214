/*
 * Gives the keys under which lists of looks travel: bare ids or whole looks, both as "plist".
 */
#include "game/identity/players/player_catalog_records.h"

#include "engine/scene/value_types.h"

namespace korvanta {

void PlayerDefShort::Describe(Fields<PlayerDefShort>& f) { f("pid", &PlayerDefShort::pid); }
void PlayerDefShortList::Describe(Fields<PlayerDefShortList>& f) { f("plist", &PlayerDefShortList::plist); }
void PlayerDataVisualsList::Describe(Fields<PlayerDataVisualsList>& f) { f("plist", &PlayerDataVisualsList::plist); }

}   // namespace korvanta
