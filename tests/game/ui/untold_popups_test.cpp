#include "game/ui/norl_ui_manager.h"
#include "game/ui/popups/norl_ui_msg_box_manager.h"
#include "game/ui/widgets/norl_ui_button.h"
#include "tests/game/career/in_the_menu.h"

using namespace korvanta;

// Makers and scripts open popups by name alone.
class SlowUntoldPopups : public InTheMenu {
protected:
    static void GoHome() {
        auto& popups = *NorlUIMsgBoxManager::Instance();
        while (NorlUIMsgBox* popup = popups.CurrentPopup()) popups.OnPopupClose(*popup, MsgBoxResult::Cancel);
    }
};

TEST_F(SlowUntoldPopups, DoNoHarmWhateverIsPressed) {
    for (const std::string& name : NorlUIManager::Instance()->GetNorlUIPopupPrefabs()) {
        SCOPED_TRACE(name);
        for (std::size_t pressed = 0;; ++pressed) {
            NorlUIMsgBox* popup = NorlUIMsgBoxManager::Instance()->ShowPopup({.name = name});
            ASSERT_TRUE(popup);
            Seconds(1.5);
            if (!NorlUIMsgBoxManager::Instance()->IsShowing(name)) break;   // it has seen that there is nothing to say
            std::vector<NorlUIButton*> buttons;
            for (const auto& panel : popup->NorlUI()->Panels())
                for (auto* button : panel->Owner().GetAllBelow<NorlUIButton>()) buttons.push_back(button);
            if (pressed < buttons.size()) buttons[pressed]->Click(), Seconds(1.5);
            GoHome();
            Frames(2);
            if (pressed + 1 >= buttons.size()) break;
        }
    }
}
