#pragma once
#include <string>

#include "engine/canvas/image.h"
#include "game/core/engine.h"

namespace korvanta {

class TeamData;

// How all screens around a match show a side.
std::string ShownName(const TeamData& team);                        // in the player's language
std::string ShortName(const TeamData& team);                        // three capitals
void ShowCrest(const Ref<RawImage>& image, const TeamData& team);   // hides the image as long as there is none

}   // namespace korvanta
