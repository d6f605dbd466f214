/*
 * Helps translators in the running game, with a strip that changes or downloads the language and
 * with labels that tell where a text comes from. SwitchTextOrigins flips the flag in
 * NorlUILocalization and makes the strip follow it. A download runs across frames:
 * UpdateFromLocalizationServer leaves the request in www, and OnFrame takes it out once it is done
 * and installs the language. Each NorlUITextDebug finds the text beside it on creation and draws
 * its label in OnGui.
 */
#include "game/tools/overlays/text_debug.h"

#include <algorithm>

#include <imgui.h>

#include "engine/canvas/gui.h"
#include "engine/canvas/rect.h"
#include "engine/net/form.h"
#include "engine/net/http.h"
#include "engine/render/camera.h"
#include "engine/scene/resources.h"
#include "engine/scene/scenes.h"
#include "engine/scene/template.h"
#include "engine/scene/value_types.h"
#include "game/ui/norl_ui_manager.h"
#include "game/ui/texts/norl_ui_localization.h"
#include "game/ui/texts/norl_ui_localized_text.h"
#include "game/ui/widgets/norl_ui_button.h"

namespace korvanta {

// --- the language anew ---

void NorlUILocalizationDebug::Describe(Fields<NorlUILocalizationDebug>& f) {
    f("applicationId", &NorlUILocalizationDebug::applicationId);
    f("serverAddress", &NorlUILocalizationDebug::serverAddress);
}

void NorlUILocalizationDebug::Initialize() {
    if (applicationId.empty()) Log::Error("Missing applicationId configuration");
    // The flag is static, so a new instance starts out as the last one was set.
    SetEnabled(debugShowControls);
}

void NorlUILocalizationDebug::SetDebugShowControls(bool show) {
    debugShowControls = show;
    SetEnabled(show);
}

void NorlUILocalizationDebug::OnGui() {
    const Vec2 screen = Gui::ScreenSize();
    Gui::OpenTools();
    ImGui::SetNextWindowPos({screen.x / 3, 0});
    ImGui::SetNextWindowSize({screen.x / 2, 75});
    ImGui::Begin("Language", nullptr, ImGuiWindowFlags_NoDecoration | ImGuiWindowFlags_NoSavedSettings);
    ImGui::SetWindowFontScale(std::min(screen.x / 1600, 1.0f));   // so that all of it has room
    auto& texts = NorlUILocalization::Instance();
    const auto& languages = texts.Languages();
    const auto count = static_cast<std::ptrdiff_t>(languages.size());
    // With three languages, a step back from 0 gives 0 + 3 - 1 = 2 and a step on from 2 gives 3 %
    // 3 = 0. If the current language is not in the list, now equals count.
    const auto now = std::ranges::find(languages, texts.GetCurrentLanguage()) - languages.begin();
    std::ptrdiff_t next = now;
    if (ImGui::Button("<--")) next = now + count - 1;
    ImGui::SameLine();
    ImGui::Text("Language: %s", texts.GetCurrentLanguage().c_str());
    ImGui::SameLine();
    if (ImGui::Button("-->")) next = now + 1;
    ImGui::SameLine();
    if (ImGui::Button("Update From\nLocalization Server")) UpdateFromLocalizationServer();
    ImGui::End();
    // Changed only after End, when the strip has finished with the list. The test of count keeps
    // an empty list from a division by zero.
    if (next != now && count > 0) texts.SetCurrentLanguage(std::string(languages[next % count]));
}

void NorlUILocalizationDebug::UpdateFromLocalizationServer() {
    const HttpForm question{{"application", applicationId}, {"language", NorlUILocalization::Instance().GetCurrentLanguage()}};
    const std::string address = serverAddress + "/get?" + EncodeForm(question);
    Log::Info("Downloading localiztion file from: {0}", address);
    // A second press replaces the pending request, whose answer is then never read here.
    www = HttpRequest::Get(address);
}

void NorlUILocalizationDebug::OnFrame() {
    if (!www || !www->IsDone()) return;
    // Taken out before any check, so that a failed answer is reported once and not in every frame.
    const auto answer = std::exchange(www, nullptr);
    if (answer->Failed()) return Log::Error("Error updating localization from localization server: {0}", answer->Error());
    auto language = NorlUILanguage::Parse(answer->Body());
    if (!language || language->Xmls.empty()) return Log::Error("Received empty localization from localization server");
    // Copied for the log, because the next line moves the language away.
    const std::string name = language->Language;
    NorlUILocalization::Instance().SetDebugLanguage(std::move(*language));
    Log::Info("Updated {0} localization from localization server", name);
}

// --- where a text comes from ---

void NorlUITextDebug::OnCreate() {
    // If the object has several such texts, the last one counts.
    for (Component* component : Owner().Components())
        if (auto* found = dynamic_cast<NorlUILocalizedText*>(component)) text = found;
}

// The middle has its y from the bottom, the result from the top. Middle (100, 500) with width 120
// on 1280 by 720 gives width 150, x 100 - 75 = 25 and y 720 - 500 - 35 = 185. The inner max keeps
// the clamp's upper bound from falling below 0 on a screen smaller than the label.
Area NorlUITextDebug::PlaceLabel(Vec2 middle, float textWidth, Vec2 screen) {
    const float width = std::clamp(std::trunc(textWidth), 150.0f, 300.0f), height = 75;
    return {std::clamp(middle.x - std::trunc(width / 2), 0.0f, std::max(screen.x - width, 0.0f)),
            std::clamp(screen.y - middle.y - 35, 0.0f, std::max(screen.y - height, 0.0f)), width, height};
}

void NorlUITextDebug::OnGui() {
    const auto* rect = Owner().Get<Rect>();
    if (!text || text->GetUniqueId().empty() || Owner().IsVeiled()) return;
    // Without a rect there is no camera either, so the return below also guards the use of *rect.
    const Camera* camera = rect ? NorlUIManager::Instance()->GetParentCanvasCamera(&Owner()) : nullptr;
    if (!camera) return;
    const Area world = NorlUIRectUtils::GetWorldCornersRect(*rect);
    const Vec3 middle = camera->WorldToScreen({world.x + world.width / 2, world.y + world.height / 2, Owner().Position().z});
    const Area place = PlaceLabel(Vec2(middle), world.width, Gui::ScreenSize());
    const std::string label = text->GetLocaleXML() + "." + text->GetUniqueId();
    Gui::OpenTools();
    ImDrawList& list = *ImGui::GetForegroundDrawList();
    const ImVec2 full = ImGui::CalcTextSize(label.c_str());
    // Shrinks a long label to its place: 500 wide in 150 gives 0.3. The dot in the label keeps
    // full.x above zero.
    const float scale = std::min(0.8f, place.width / full.x), letters = ImGui::GetFontSize() * scale;
    const ImVec2 at{place.x + (place.width - full.x * scale) / 2, place.y + (place.height - full.y * scale) / 2};
    // Black copies shifted by two pixels make an outline; the white text must come last to lie on
    // top.
    for (const float x : {-2.0f, 0.0f, 2.0f})
        for (const float y : {-2.0f, 0.0f, 2.0f})
            list.AddText(ImGui::GetFont(), letters, {at.x + x, at.y + y}, IM_COL32_BLACK, label.c_str());
    list.AddText(ImGui::GetFont(), letters, at, IM_COL32_WHITE, label.c_str());
}

// --- both ---

void SwitchTextOrigins() {
    auto& texts = NorlUILocalization::Instance();
    texts.SetShowDebugFields(!texts.DebugFieldsVisible());
    // If no strip exists yet, one is cloned from its template; later switches use the one that is
    // there.
    if (!NorlUILocalizationDebug::IsAvailable())
        if (const auto source = Resources::Load<Template>("Makers/Tools/Translations")) Scenes::Keep(Clone(*source, nullptr));
    NorlUILocalizationDebug::Instance()->SetDebugShowControls(texts.DebugFieldsVisible());
}

}   // namespace korvanta
