#pragma once
#include <string>

#include "game/core/engine.h"
#include "game/ui/flow/norl_ui_transition.h"

namespace korvanta {

class NorlUIMeshText;

// One line of news over whatever is shown. It takes no input and goes by itself.
class Toast final : public Component {
public:
    static constexpr const char* GUIName = "Toast";
    static void Describe(Fields<Toast>& f);
    void OnFrame() override;

    static void Show(const std::string& text);   // in place of the last one

    Ref<NorlUIMeshText> label;
    Ref<NorlUITransition> slide;

private:
    float seconds = 0, shown = 0;   // how long it is to stay, and has stayed
};

}   // namespace korvanta
