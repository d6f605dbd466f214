#pragma once
#include <array>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "game/core/singleton.h"
#include "game/squad/vocabulary.h"
#include "game/store/vocabulary.h"

namespace korvanta {

class PlayerPropertiesEntry;
struct EvnMasterListReadFinished;

// Opens packs: draws who and what is in one. The profile keeps what was drawn until the player has got it, so that a pack
// that is paid for is never lost, nor given twice, wherever the game ends in between:
//   OpenPack - the opening screen shows GetNextOpenedPack - GrantOpenedPack when it closes.
class BoosterPackManager final : public SceneSingleton<BoosterPackManager> {
public:
    std::shared_ptr<BoosterPackContent> OpenPack(BoosterPackType packType);
    // The oldest that was not given yet, of one type or of all; none otherwise.
    std::shared_ptr<BoosterPackContent> GetNextOpenedPack(BoosterPackType only = BoosterPackType::None) const;
    bool GrantOpenedPack(const BoosterPackContent& content);                         // false when it was given before
    std::shared_ptr<BoosterPackContent> Reroll(const BoosterPackContent& content);   // another one of its type in its place
    // What was opened and not seen, but for the latest: the profile has no room for more of them.
    static constexpr std::size_t MOST_UNSEEN_PACKS = 10;
    void GrantOpenedPacks(std::size_t butFor = 0);

    // With known cards, and nothing to be given: for lessons.
    std::shared_ptr<BoosterPackContent> OpenFixedBoosterPack(const std::vector<std::string>& players, BoosterPackType packType);
    std::shared_ptr<BoosterPackContent> OpenFixedPackAndAddPrizes(const std::vector<std::string>& players, BoosterPackType packType);

    const std::shared_ptr<BoosterPackContent>& LastOpenedPackContent() const { return lastOpenedPackContent; }
    PlayerQuality GetPlayerQuality(std::string_view playerId) const;   // COMMON for whom packs do not hold

protected:
    void Initialize() override;

private:
    struct PlayerProb {
        std::string playerId;
        float probToGetAcum;   // share of the pool up to and with this one
    };
    using Pool = std::vector<PlayerProb>;

    void OnMasterListReadFinished(const EvnMasterListReadFinished&);
    void FillPools();
    std::shared_ptr<BoosterPackContent> Draw(BoosterPackType packType);
    void GetPlayerIds(int amount, const Pool& pool, BoosterPackContent& packContent) const;
    void AddCustomItems(BoosterPackContent& packContent) const;
    void LoadPlayerDatas(BoosterPackContent& packContent) const;

    std::array<Pool, 4> pools;   // by quality
    std::shared_ptr<BoosterPackContent> lastOpenedPackContent;
};

}   // namespace korvanta
