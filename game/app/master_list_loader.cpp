/*
 * Starts the reading of the tables on its first frame and notes when it has ended.
 */
#include "game/app/master_list_loader.h"

#include "game/core/frame_norl.h"

namespace korvanta {

void MasterListLoader::OnFrame() {
    if (step == Step::Read) ReadMasterListCatalogs();
}

void MasterListLoader::ReadMasterListCatalogs() {
    FrameNorl::Log("[GameLoader] Step 2 - ReadMasterListCatalogs");
    // Set before Start: the sequence may finish within that call, and Wait would then overwrite
    // Finished.
    step = Step::Wait;
    sequence.checkName = "[MasterListLoader] Step 2b";
    sequence.Start(nullptr, false, {this, &MasterListLoader::OnFinished});
}

}   // namespace korvanta
