#pragma once

namespace korvanta {

// The makers' catalog of looks: which of its versions the tools work on. The game itself has one.
class PlayerEditorMenu {
public:
    static inline int CurrentPlayersVersion = 100;
};

}   // namespace korvanta
