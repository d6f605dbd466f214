#pragma once
#include <vector>

#include "engine/canvas/image.h"
#include "game/squad/vocabulary.h"
#include "game/ui/popups/norl_ui_msg_box.h"

namespace korvanta {

// What it takes that a player evolves: so many full-grown ones as good as he.
class EvolveInfoPopup final : public NorlUIMsgBox {
public:
    static constexpr const char* POPUP_NAME = "EvolveInfoPopup";
    static void Describe(Fields<EvolveInfoPopup>& f);
    static void Show(PlayerQuality quality);

    std::vector<Ref<Image>> slots;
    Ref<Image> next;

private:
    void EvolveFrom(PlayerQuality quality);
};

}   // namespace korvanta
