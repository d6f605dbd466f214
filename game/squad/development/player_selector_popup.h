#pragma once
#include <functional>
#include <string>
#include <vector>

#include "engine/canvas/layout.h"
#include "game/squad/cards/player_portrait.h"
#include "game/ui/popups/norl_ui_msg_box.h"

namespace korvanta {

// Lets the player choose one of his squad. Closes with Yes when he has; then ask for PlayerSelectedId().
class PlayerSelectorPopup final : public NorlUIMsgBox {
public:
    static constexpr const char* POPUP_NAME = "PlayerSelectorPopup";
    static void Describe(Fields<PlayerSelectorPopup>& f);
    void OnDisable() override { ReturnCards(); }

    // Everybody whom `isOffered` lets through; none: all. The one with the id is marked.
    void Populate(const std::function<bool(const PlayerDataProps&)>& isOffered, const std::string& markedId);
    const std::string& PlayerSelectedId() const { return playerSelectedId; }

    Ref<Object> playerPortraitParent;
    Ref<LayoutElement> room;   // at its highest; a small squad takes less

private:
    void ReturnCards();
    void FitRoom();
    void OnPlayerClick(PlayerPortraitElement& portrait);

    std::vector<Ref<PlayerPortraitElement>> playerPortraits;
    std::string playerSelectedId;
    float highest = 0;   // the room as designed
};

}   // namespace korvanta
