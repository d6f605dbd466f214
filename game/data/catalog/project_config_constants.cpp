#include "game/data/catalog/project_config_constants.h"

#include "engine/base/seam.h"
#include "game/identity/player_appearance.h"

namespace korvanta {

PlayerAppearance& ProjectConfigConstants::ConfigAppearance(PlayerAppearance& playerAppearance, CreationMode creationMode) {
    if (PROJECT_TYPE != ProjectType::TENVIK_LEAGUE) return playerAppearance;
    playerAppearance.isFemale = true;
    playerAppearance.beardNum = 0;
    playerAppearance.hasTeeth = false;
    playerAppearance.attachNum = 0;
    if (creationMode == CreationMode::FOR_PORTRAIT_SHIRT) {
        playerAppearance.hairNum = 0;
    } else if (playerAppearance.hairNum == 0) {
        playerAppearance.hairNum = 21;
        playerAppearance.hairColor = 0;
    }
    return playerAppearance;
}

bool ProjectConfigConstants::CheckMasterlistsDownload(int masterListDownloadedNum, const MasterListVersions*, bool, const Callback<bool>&) {
    SEAM("read the tables in their order");
    return masterListDownloadedNum == 35;
}

}   // namespace korvanta
