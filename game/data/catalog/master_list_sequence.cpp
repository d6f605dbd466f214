/*
 * Reads the catalog tables one after another: each finished read calls OnMasterListRead, which
 * goes on to the next table until the counter has passed the last one. Then the listeners of the
 * event dispatcher are told, and after them finished is called. Once the first table, the
 * versions, is there, the run stops if this version is disabled or locked, and finished is then
 * not called.
 */
#include "game/data/catalog/master_list_sequence.h"

#include "engine/base/seam.h"
#include "game/core/events/club_events.h"
#include "game/core/game_event_dispatcher.h"
#include "game/data/catalog/project_config_constants.h"
#include "game/data/net/game_server.h"

namespace korvanta {

void MasterListSequence::Start(std::shared_ptr<const MasterListVersions> versions, bool local, Callback<> onFinished) {
    // Held for the whole run, since each read is given only the raw pointer.
    masterListVersions = std::move(versions);
    forceLocal = local;
    finished = std::move(onFinished);
    masterlistsToRead = kShownTotal;
    masterListDownloadedNum = 0;
    SEAM("tell the loading bar how many tables there are, and each time one begins");
    OnMasterListRead(false);
}

// The argument is ignored: whatever it says, the next table follows.
void MasterListSequence::OnMasterListRead(bool) {
    // Start enters with 0, so 1 means that the versions table, the first in MasterLists(), has
    // just been read.
    if (masterListDownloadedNum == 1 && CheckIfUpdateIsNecessary()) return;
    ContinueReadingMasterLists();
}

void MasterListSequence::ContinueReadingMasterLists() {
    ++masterListDownloadedNum;
    if (!ProjectConfigConstants::CheckMasterlistsDownload(masterListDownloadedNum, masterListVersions.get(), forceLocal, {this, &MasterListSequence::OnMasterListRead})) {
        if (GameServer::IsReady()) GameServer::Instance()->FlushQueue(false);   // for a table that is read from there
        return;
    }
    masterlistsToRead = 0;
    if (auto* events = GameEventDispatcher::Instance()) events->Dispatch(this, EvnMasterListReadFinished());
    finished();
}

bool MasterListSequence::CheckIfUpdateIsNecessary() {
    switch (VersionsMasterList::Instance().GetActionForThisVersion()) {
        case VersionsAction::Warning:
            SEAM("show the notice that this version is getting old, and go on when it closes");
            return false;
        case VersionsAction::Disable:
        case VersionsAction::Lock:
            SEAM("show the notice that this version has ended");
            return true;
        default: return false;
    }
}

}   // namespace korvanta
