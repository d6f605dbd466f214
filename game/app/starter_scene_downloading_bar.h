#pragma once
#include "engine/canvas/image.h"
#include "game/core/singleton.h"

namespace korvanta {

// How much of the catalogs has been read, on the first screen.
class StarterSceneDownloadingBar final : public SceneSingleton<StarterSceneDownloadingBar> {
public:
    static void Describe(Fields<StarterSceneDownloadingBar>& f);
    void SetTotalNumberOfCatalogsToDownload(int total);
    void UpdateNumberOfDownloadedCatalogs();

    Ref<Image> imgFrame, imgBar;

private:
    int numOfDownloadedCatalogs = 0, totalNumOfCatalogs = 0;
};

}   // namespace korvanta
