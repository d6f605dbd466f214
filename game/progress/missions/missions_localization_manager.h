#pragma once
#include <string>

#include "game/squad/vocabulary.h"

namespace korvanta {

class LevelMissionEntry;
class MissionEntry;

// Missions in words of the current language, put together from what they count and under which conditions.
class MissionsLocalizationManager {
public:
    static std::string GetMissionDescription(const MissionEntry& mission);
    static std::string GetTitle(const LevelMissionEntry& mission);
    static std::string GetQualityLocalization(PlayerQuality playerQuality);
};

}   // namespace korvanta
