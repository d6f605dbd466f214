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
    float seconds = 2;

private:
    float shown = 0;
};

}   // namespace korvanta
