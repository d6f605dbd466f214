#include "game/app/game_loader.h"

#include "engine/base/log.h"
#include "engine/base/random.h"
#include "engine/base/seam.h"
#include "game/squad/cards/player_properties.h"

namespace korvanta {

bool GameLoader::Finished() const { return SEAM("says when the game has loaded"), false; }

std::vector<std::string> GameLoader::GetInitialPlayers() const {
    std::vector<std::string> goalkeepers, defenders, forwards, rareForwards;
    for (const auto& row : PlayerPropertiesMasterList::Instance().Entries()) {
        if (row->collectableType != CollectableTypes::NOT_COLLECTABLE) continue;
        const bool common = row->playerQuality == PlayerQuality::COMMON;
        if (row->playerType == PlayerType::Gk && common) goalkeepers.push_back(row->Id);
        else if (row->playerType == PlayerType::Def && common) defenders.push_back(row->Id);
        else if (row->playerType == PlayerType::Fwd && common) forwards.push_back(row->Id);
        else if (row->playerType == PlayerType::Fwd && row->playerQuality == PlayerQuality::RARE) rareForwards.push_back(row->Id);
    }
    std::vector<std::string> squad;
    const auto draw = [&](std::vector<std::string>& from, int count) {
        for (; count > 0; --count) {
            // The content check sees to it that there are enough.
            if (from.empty()) return Log::Error("The catalog has too few players for a new club");
            const auto drawn = from.begin() + Random::Range(0, static_cast<int>(from.size()));
            squad.push_back(std::move(*drawn));
            from.erase(drawn);
        }
    };
    draw(goalkeepers, 1), draw(defenders, 3), draw(forwards, 3);
    draw(goalkeepers, 1), draw(defenders, 1), draw(rareForwards, 1);
    return squad;
}

}   // namespace korvanta
