#pragma once
#include <memory>
#include <string>

#include "engine/scene/component.h"
#include "game/core/engine.h"
#include "game/data/net/game_server.h"
#include "game/store/vocabulary.h"

namespace korvanta {

// Opens packs by the game's own rules, as many as one likes, and counts what was in them. No profile gets anything.
class BoosterPackProbabilityTest final : public Component {
public:
    static void Describe(Fields<BoosterPackProbabilityTest>&) {}
    void OnStart() override;
    void OnGui() override;

    void OpenPack(BoosterPackType type);
    void ResetValues() { counts = {}; }
    int GetAmountPacksToOpen() const;   // 1 for an empty field, 0 for one that holds no number

    struct Counts {
        int packsOpened = 0, commonPacks = 0, silverPacks = 0, goldPacks = 0;
        int totalPlayers = 0, commonPlayers = 0, rarePlayers = 0, epicPlayers = 0, legendaryPlayers = 0;
        int skullies = 0, gems = 0, customItems = 0, totalCards = 0;
    };
    Counts counts;
    std::string infAmountPacksToOpen, infMaxNumberOfCustoms = "198";   // as typed

private:
    void OnVersions(bool success, std::shared_ptr<MasterListVersions> versions);
    void UpdateCurrentValues(const BoosterPackContent& content);

    bool isReady = false;   // the table of packs has been read
};

}   // namespace korvanta
