#pragma once
#include <string>

#include "engine/base/event.h"
#include "game/ui/texts/norl_ui_mesh_text.h"
#include "game/ui/widgets/norl_ui_button.h"

namespace korvanta {

class PlayerPortraitElement;

// What can be done with a reserve player: beside his card, until one touches anything else.
class PlayerPortraitMenu final : public Component {
public:
    static void Describe(Fields<PlayerPortraitMenu>& f);

    void Activate(PlayerPortraitElement& portrait);
    void Deactivate();

    Ref<Object> rootGO;
    Ref<NorlUIButton> infoButton, upgradeButton, replaceButton, sellButton;
    Ref<NorlUIMeshText> reasonText;   // why one of them does nothing
    Callback<PlayerPortraitElement&> replaceCallback;
    Callback<> soldCallback;

private:
    void OnInfoClick();
    void OnUpgradeClick();
    void OnReplaceClick();
    void OnSellClick();

    Ref<PlayerPortraitElement> portrait;
};

}   // namespace korvanta
