#pragma once
#include <string>
#include <vector>

#include "engine/canvas/input_field.h"
#include "game/core/engine.h"
#include "game/data/net/black_norl.h"

namespace korvanta {

// Copies a whole version of a catalog, of looks or of crests, from one server to another.
class PlayerCatalogSyncUI final : public Component {
public:
    static void Describe(Fields<PlayerCatalogSyncUI>& f);
    void OnStart() override;

    void SyncPlayers();
    void SyncEmblems();
    // Another copy may have been started meanwhile: each goes where it was meant to.
    struct Target {
        std::string backendURL;
        int version;
    };
    void OnGetPlayerList(bool res, const std::vector<PlayerAppearance>& playerDataList, const Target& target);
    void OnGetAllEmblems(bool res, const std::vector<EmblemDataDefinition>& emblemsList, const Target& target);
    void OnSyncPlayerCatalogRes(bool res, const std::string& str) { ShowOutcome(res, str); }
    void OnSyncEmblemCatalogRes(bool res, const std::string& str) { ShowOutcome(res, str); }

private:
    bool ReadFields(const InputField& source, int& sourceVersion, const InputField& target, int& targetVersion);
    void ShowOutcome(bool res, const std::string& str);

    std::string sourceBackendURL, targetBackendURL;
    int sourcePlayerCatalogVer = 100, sourceEmblemCatalogVer = 100, targetPlayerCatalogVer = 100, targetEmblemCatalogVer = 100;
    Ref<InputField> ifSourceURL, ifSourceCatalogVer, ifSourceEmblemCatalogVer, ifTargetURL, ifTargetCatalogVer, ifTargetEmblemCatalogVer,
        ifResultLog;
};

}   // namespace korvanta
