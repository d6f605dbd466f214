#pragma once
#include "game/ui/back_key.h"
#include "game/ui/norl_ui_screen.h"
#include "game/ui/widgets/norl_ui_layout.h"

namespace korvanta {

// The controls, in pictures: of a match, of shoot-outs or of the passing drill.
class HowToPlayScreen final : public NorlUIScreen, public BackKeyTarget {
public:
    static constexpr const char* GUIName = "HowToPlayScreen";
    using CloseScreenCallback = Callback<>;
    static void Describe(Fields<HowToPlayScreen>& f);

    static void ShowForMatch(CloseScreenCallback onClose = {});   // on the page of what is being played
    void ShowActionGamePage(CloseScreenCallback onClose) { Show(*actionGameplayPage, std::move(onClose)); }
    void ShowShootoutsPage(CloseScreenCallback onClose) { Show(*shootoutsPage, std::move(onClose)); }
    void ShowPassesPage(CloseScreenCallback onClose) { Show(*passesPage, std::move(onClose)); }
    void CloseScreen();
    bool OnBackKey() override { return CloseScreen(), true; }

    Ref<Object> actionGameplayPage, shootoutsPage, passesPage;

private:
    void Show(Object& page, CloseScreenCallback onClose);
    CloseScreenCallback closeCb;
};

}   // namespace korvanta
