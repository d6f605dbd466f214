/*
 * Shows one line of text and takes it away by itself. Show sets the text and the reading time and
 * starts the intro; OnFrame counts only once the slide stands in Show, then starts the outro.
 */
#include "game/ui/popups/toast.h"

#include <algorithm>

#include "engine/base/clock.h"
#include "engine/scene/value_types.h"
#include "game/ui/norl_ui_manager.h"
#include "game/ui/texts/norl_ui_mesh_text.h"

namespace korvanta {

void Toast::Describe(Fields<Toast>& f) {
    f("label", &Toast::label).Required();
    f("slide", &Toast::slide).Required();
}

// For who reads 150 words a minute, and needs a moment to look up
static float ReadingSeconds(const std::string& text) {
    // Words are spaces plus one. Two words give 1.8 and are raised to 2 seconds; ten give 5.
    return std::max(2.0f, 1 + 0.4f * static_cast<float>(1 + std::ranges::count(text, ' ')));
}

void Toast::Show(const std::string& text) {
    NorlUIManager* manager = NorlUIManager::IfAny();
    if (!manager || !manager->HasPrefab(GUIName)) return;
    auto* toast = manager->ActivateGUI({.name = GUIName})->Owner().Get<Toast>();
    toast->label->SetText(text);
    toast->seconds = ReadingSeconds(text), toast->shown = 0;
    toast->slide->StartIntroTransition();   // back, when it was already leaving
}

void Toast::OnFrame() {
    if (slide->CurrentState != NorlUITransition::States::Show) return;
    shown += Clock::UnscaledDelta();
    if (shown >= seconds) slide->StartOutroTransition();
}

}   // namespace korvanta
