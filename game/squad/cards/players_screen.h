#pragma once
#include <vector>

#include "engine/canvas/toggle.h"
#include "game/squad/cards/player_portrait.h"
#include "game/ui/norl_ui_screen.h"

namespace korvanta {

// Every card of the squad, the best first, and below them who cannot play now; whoever is touched shows himself.
class PlayersScreen final : public NorlUIScreen {
public:
    static constexpr const char* GUIName = "PlayersScreen";
    static void Describe(Fields<PlayersScreen>& f);
    void OnDisable() override { ReturnCards(); }

    Ref<Object> grid, restingGrid, restingTitle;
    Ref<Object> packTile;               // the way to more cards, after the last one
    Ref<NorlUIMeshText> count;          // of the cards that there are, these are ours
    std::vector<Ref<Toggle>> filters;   // all, then one for each position

protected:
    void InitCommon() override;
    void OnNorlUIRefresh() override { LoadCards(); }

private:
    void LoadCards();
    void ReturnCards();
    void Filter();
    void OnPackClick();

    std::vector<Ref<PlayerPortraitElement>> cards;
};

}   // namespace korvanta
