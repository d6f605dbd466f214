/*
 * Starts reading several tables and counts the answers still due; HasRead turns true when the last
 * has come.
 */
#include "game/tools/makers/catalog_reading.h"

#include "game/data/net/game_server.h"

namespace korvanta {

void CatalogReading::Read(std::initializer_list<MasterListBase*> lists) {
    masterListsStartLoading = true;
    const MasterListVersions nobodyKnows;
    for (MasterListBase* list : lists) {
        // Counted before the request, so an answer given within the call cannot bring the count
        // below zero.
        ++masterlistsToRead;
        list->ReadMasterList(&nobodyKnows, false, {this, &CatalogReading::OnMasterListRead});
    }
    GameServer::Instance()->FlushQueue(false);
}

}   // namespace korvanta
