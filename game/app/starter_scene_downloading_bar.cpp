/*
 * Shows how far the reading of the tables has come: MasterListSequence sets the total first, then
 * reports each table as its reading begins.
 */
#include "game/app/starter_scene_downloading_bar.h"

#include "engine/canvas/slider.h"
#include "engine/scene/value_types.h"

namespace korvanta {

void StarterSceneDownloadingBar::Describe(Fields<StarterSceneDownloadingBar>& f) {
    f("imgFrame", &StarterSceneDownloadingBar::imgFrame).Required();
    f("imgBar", &StarterSceneDownloadingBar::imgBar).Required();
}

void StarterSceneDownloadingBar::SetTotalNumberOfCatalogsToDownload(int total) {
    numOfDownloadedCatalogs = 0;
    totalNumOfCatalogs = total;
    imgFrame->Owner().SetActive(true);
    imgBar->Owner().SetActive(true);
}

void StarterSceneDownloadingBar::UpdateNumberOfDownloadedCatalogs() {
    ++numOfDownloadedCatalogs;
    // With a total of 33, the 11th report gives 11 / 33, about 0.33. The total starts at 0, so it
    // has to be set first.
    const float share = static_cast<float>(numOfDownloadedCatalogs) / static_cast<float>(totalNumOfCatalogs);
    if (auto* bar = imgFrame->Owner().Get<ProgressBar>()) bar->SetValue(share);   // it glides there: most come all at once
}

}   // namespace korvanta
