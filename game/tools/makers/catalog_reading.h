#pragma once
#include <initializer_list>

#include "game/data/catalog/master_list.h"

namespace korvanta {

// Reads tables anew for a makers' editor: the copies that lie here, then the server's latest. One that cannot be had
// counts as read, with what it holds.
class CatalogReading : public Tracked {
public:
    void Read(std::initializer_list<MasterListBase*> lists);
    bool HasRead() const { return masterListsStartLoading && masterlistsToRead == 0; }

private:
    void OnMasterListRead(bool) { --masterlistsToRead; }

    bool masterListsStartLoading = false;
    int masterlistsToRead = 0;
};

}   // namespace korvanta
