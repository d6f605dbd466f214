#pragma once
#include <memory>

#include "engine/base/event.h"
#include "game/data/catalog/master_list.h"
#include "game/data/catalog/versions_master_list.h"

namespace korvanta {

// Reads all tables in their order, each after the one before it, and moves the loading bar. The first says whether the
// makers still allow this version of the game; their notice holds up the rest, or ends it here.
class MasterListSequence final : public Tracked {
public:
    static constexpr int kShownTotal = 33;   // of the loading bar: full when the last table begins

    // Without versions, or forced, the copies on this device serve. The tables may all be there when this returns.
    void Start(std::shared_ptr<const MasterListVersions> versions, bool forceLocal, Callback<> onFinished);
    void OnMasterListRead(bool res);   // whatever came of it, the next table follows
    bool CheckIfUpdateIsNecessary();   // shows the makers' notice; true while it stands in the way
    void ContinueReadingMasterLists();

    int MasterlistsToRead() const { return masterlistsToRead; }
    int MasterListDownloadedNum() const { return masterListDownloadedNum; }   // of the table being read, from 1

    std::string_view checkName = "[GameLoader] Step 4b";   // in the log

private:
    std::shared_ptr<const MasterListVersions> masterListVersions;
    bool forceLocal = false;
    int masterlistsToRead = 0, masterListDownloadedNum = 0;
    Callback<> finished;
};

}   // namespace korvanta
