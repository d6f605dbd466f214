#pragma once
#include <array>
#include <string>

#include "engine/canvas/image.h"
#include "game/core/engine.h"

namespace korvanta {

// Two of the club's players cheer at the edges of a picture, whatever its width. The image beside it shows them.
class CheeringPlayers final : public Component {
public:
    static void Describe(Fields<CheeringPlayers>& f);
    void OnEnable() override;
    void OnDisable() override;

    float edge = 0.55f;   // metres from the middle of a player to the edge
    float turn = 18;      // degrees, towards the middle

private:
    void Fit();
    Ref<Object> stage;
    std::array<Ref<Object>, 2> players;   // from the left
};

// Somebody of the catalog as he would stand in the club's kit. The image beside it shows him.
class PlayerFigure final : public Component {
public:
    static void Describe(Fields<PlayerFigure>& f);
    void OnEnable() override;
    void OnDisable() override;
    void Show(const std::string& id);   // nobody for an unknown one

    std::string pose;   // of the menus' controller; empty: his own
    float turn = 14;    // degrees

private:
    std::string playerId;
    Ref<Object> stage;
};

}   // namespace korvanta
