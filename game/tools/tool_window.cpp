/*
 * Ties one ImGui window to the life of an object: what is drawn between constructor and destructor
 * lands in that window.
 */
#include "game/tools/tool_window.h"

#include <imgui.h>
#include <imgui_stdlib.h>

#include "engine/canvas/gui.h"

namespace korvanta {

ToolWindow::ToolWindow(Component& tool, const char* name, Vec2 firstPlace) {
    Gui::OpenTools();
    ImGui::SetNextWindowPos({firstPlace.x, firstPlace.y}, ImGuiCond_FirstUseEver);
    bool isOpen = true;
    ImGui::Begin(name, &isOpen, ImGuiWindowFlags_AlwaysAutoResize | ImGuiWindowFlags_NoSavedSettings);
    // ImGui clears isOpen when the close button is clicked. The window still needs its End, so the
    // constructor carries on normally.
    if (!isOpen) Destroy(tool.Owner());
}

ToolWindow::~ToolWindow() { ImGui::End(); }
void ToolWindow::SayText(const std::string& text) { ImGui::TextUnformatted(text.c_str()); }

void ToolWindow::Ask(const char* what, std::string& typed) {
    ImGui::SetNextItemWidth(200);
    ImGui::InputText(what, &typed);
}

}   // namespace korvanta
