#pragma once
#include <string>
#include <vector>

#include "game/identity/players/player_appearance.h"

// How the server of the makers' catalog lists looks.
namespace korvanta {

struct PlayerDefShort {
    static void Describe(Fields<PlayerDefShort>& f);
    std::string pid;
};

struct PlayerDefShortList {
    static void Describe(Fields<PlayerDefShortList>& f);
    std::vector<PlayerDefShort> plist;
};

struct PlayerDataVisualsList {
    static void Describe(Fields<PlayerDataVisualsList>& f);
    std::vector<PlayerAppearance> plist;
};

}   // namespace korvanta
