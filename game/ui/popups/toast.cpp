#include "game/ui/popups/toast.h"

#include "engine/base/clock.h"
#include "engine/scene/value_types.h"
#include "game/ui/norl_ui_manager.h"
#include "game/ui/texts/norl_ui_mesh_text.h"

namespace korvanta {

void Toast::Describe(Fields<Toast>& f) {
    f("label", &Toast::label).Required();
    f("slide", &Toast::slide).Required();
    f("seconds", &Toast::seconds).Range(0, 60);
}

void Toast::Show(const std::string& text) {
    NorlUIManager* manager = NorlUIManager::IfAny();
    if (!manager || !manager->HasPrefab(GUIName)) return;
    auto* toast = manager->ActivateGUI({.name = GUIName})->Owner().Get<Toast>();
    toast->label->SetText(text);
    toast->shown = 0;
    toast->slide->StartIntroTransition();   // back, when it was already leaving
}

void Toast::OnFrame() {
    if (slide->CurrentState != NorlUITransition::States::Show) return;
    shown += Clock::UnscaledDelta();
    if (shown >= seconds) slide->StartOutroTransition();
}

}   // namespace korvanta
