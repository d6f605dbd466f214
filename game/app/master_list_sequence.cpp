/*
 * Walks through the tables by number, asking ProjectConfigConstants for one at a time and coming
 * back through OnMasterListRead after each. The walk ends when that call returns true; then the
 * event is posted and the caller's callback runs. After the first table a version check may hold
 * the walk or end it.
 */
#include "game/app/master_list_sequence.h"

#include "game/app/starter_scene_downloading_bar.h"
#include "game/app/version_notification_popup.h"
#include "game/core/events/club_events.h"
#include "game/core/game_event_dispatcher.h"
#include "game/data/catalog/project_config_constants.h"
#include "game/data/net/game_server.h"
#include "game/ui/popups/norl_ui_msg_box_manager.h"

namespace korvanta {

void MasterListSequence::Start(std::shared_ptr<const MasterListVersions> versions, bool local, Callback<> onFinished) {
    masterListVersions = std::move(versions);
    forceLocal = local;
    finished = std::move(onFinished);
    // Stays at 33 for the whole walk and drops to 0 at its end; it does not count down.
    masterlistsToRead = kShownTotal;
    masterListDownloadedNum = 0;
    Tell(&StarterSceneDownloadingBar::SetTotalNumberOfCatalogsToDownload, kShownTotal);
    // The count is still 0 here, so the version check is passed over and table 1 is asked for.
    OnMasterListRead(false);
}

void MasterListSequence::OnMasterListRead(bool) {
    // The count is that of the table just read, so the check runs after table 1 and not after
    // later ones.
    if (masterListDownloadedNum == 1 && CheckIfUpdateIsNecessary()) return;
    ContinueReadingMasterLists();
}

void MasterListSequence::ContinueReadingMasterLists() {
    // Raised before the request: an answer that comes within the call leads back here and must
    // find the new number.
    ++masterListDownloadedNum;
    if (!ProjectConfigConstants::CheckMasterlistsDownload(masterListDownloadedNum, masterListVersions.get(), forceLocal,
                                                          {this, &MasterListSequence::OnMasterListRead})) {
        if (auto* server = GameServer::IfAny()) server->FlushQueue(false);   // for a table that is read from there
        Tell(&StarterSceneDownloadingBar::UpdateNumberOfDownloadedCatalogs);
        return;
    }
    // Reached when the call above returns true: nothing is left to read under this number.
    masterlistsToRead = 0;
    Post(EvnMasterListReadFinished{}, this);
    finished();
}

bool MasterListSequence::CheckIfUpdateIsNecessary() {
    Log::Info("{0} - CheckIfUpdateIsNecessary", checkName);
    const auto show = [](VersionPopupType type, const OnMsgBoxCloseHandler& onClose) {
        auto* popups = NorlUIMsgBoxManager::Instance();
        auto* popup = popups ? popups->ShowPopup({.name = VersionNotificationPopup::POPUP_NAME, .onClose = onClose}) : nullptr;
        if (auto* notice = dynamic_cast<VersionNotificationPopup*>(popup)) notice->SetLayout(type);
        return true;
    };
    switch (VersionsMasterList::Instance().GetActionForThisVersion()) {
        case VersionsAction::Warning:
            // Goes on whatever the result of the box. It skips OnMasterListRead, which would find
            // the count still at 1 and show the notice again.
            return show(VersionPopupType::Warning, {this, [this](NorlUIMsgBox*, MsgBoxResult) { ContinueReadingMasterLists(); }});
        // With an empty close handler nothing resumes the walk: table 2 is not asked for and the
        // caller's callback does not run. Lock below works the same way.
        case VersionsAction::Disable: return show(VersionPopupType::Unavailable, {});
        case VersionsAction::Lock: return show(VersionPopupType::Expired, {});
        default: return false;
    }
}

}   // namespace korvanta
