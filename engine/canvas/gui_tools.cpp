#include "engine/canvas/gui_tools.h"

#include <imgui.h>
#include <imgui_internal.h>

#include "engine/base/clock.h"
#include "engine/input/input.h"
#include "engine/render/graphics.h"
#include "engine/render/painter.h"
#include "engine/render/texture.h"
#include "engine/scene/resources.h"

namespace engine {

namespace {

constexpr float kFontSize = 26;

struct GuiState {
    bool isOpen = false;
    std::string font;   // the library reads it where it lies
    std::shared_ptr<Texture> letters;
};

GuiState& TheGui() {
    static auto* const state = new GuiState;
    return *state;
}

void LoadLetters(ImGuiIO& io) {
    GuiState& state = TheGui();
    static constexpr ImWchar kLatin[] = {0x20, 0x17F, 0};
    ImFontConfig config;
    config.SizePixels = kFontSize;
    config.FontDataOwnedByAtlas = false;
    state.font = Resources::ReadText("Fonts/LeagueSpartan-SemiBold", ".otf");
    if (state.font.empty()) io.Fonts->AddFontDefault(&config);
    else io.Fonts->AddFontFromMemoryTTF(state.font.data(), static_cast<int>(state.font.size()), kFontSize, &config, kLatin);
    unsigned char* pixels = nullptr;
    int width = 0, height = 0;
    io.Fonts->GetTexDataAsRGBA32(&pixels, &width, &height);
    Picture picture;
    picture.width = width, picture.height = height;
    picture.pixels.assign(pixels, pixels + static_cast<std::size_t>(width) * static_cast<std::size_t>(height) * 4);
    state.letters = std::make_shared<Texture>(std::move(picture));
    state.letters->hasSmallCopies = false;
    io.Fonts->ClearTexData();
}

void Create() {
    ImGui::CreateContext();
    ImGuiIO& io = ImGui::GetIO();
    io.IniFilename = io.LogFilename = nullptr;
    io.BackendFlags |= ImGuiBackendFlags_RendererHasVtxOffset;
    io.ConfigWindowsMoveFromTitleBarOnly = true;
    // clang-format off
    static constexpr std::pair<ImGuiKey, Key> kKeys[] = {
        {ImGuiKey_Tab, Key::Tab}, {ImGuiKey_LeftArrow, Key::Left}, {ImGuiKey_RightArrow, Key::Right}, {ImGuiKey_UpArrow, Key::Up},
        {ImGuiKey_DownArrow, Key::Down}, {ImGuiKey_Home, Key::Home}, {ImGuiKey_End, Key::End}, {ImGuiKey_Delete, Key::Delete},
        {ImGuiKey_Backspace, Key::Backspace}, {ImGuiKey_Space, Key::Space}, {ImGuiKey_Enter, Key::Enter}, {ImGuiKey_Escape, Key::Escape},
        {ImGuiKey_A, Key::A}, {ImGuiKey_C, Key::C}, {ImGuiKey_V, Key::V}, {ImGuiKey_X, Key::X}, {ImGuiKey_Y, Key::Y}, {ImGuiKey_Z, Key::Z}};
    // clang-format on
    for (const auto& [theirs, ours] : kKeys) io.KeyMap[theirs] = static_cast<int>(ours);
    ImGui::GetStyle().ScaleAllSizes(2);   // for fingers
    LoadLetters(io);
}

void Feed(ImGuiIO& io) {
    const Vec2 screen = Graphics::ScreenSize(), pointer = Input::PointerPosition();
    io.DisplaySize = {screen.x, screen.y};
    io.DeltaTime = std::max(1e-4f, Clock::UnscaledDelta());
    io.MousePos = {pointer.x, screen.y - pointer.y};
    for (int button = 0; button < 3; ++button) io.MouseDown[button] = Input::PointerHeld(button);
    io.MouseWheel = Input::Wheel();
    for (int key = 1; key < static_cast<int>(Key::Count); ++key) io.KeysDown[key] = Input::KeyHeld(static_cast<Key>(key));
    io.KeyCtrl = Input::KeyHeld(Key::LeftControl) || Input::KeyHeld(Key::RightControl);
    io.KeyShift = Input::KeyHeld(Key::LeftShift) || Input::KeyHeld(Key::RightShift);
    io.KeyAlt = Input::KeyHeld(Key::LeftAlt);
    if (io.WantTextInput) Input::ExpectText();
    io.AddInputCharactersUTF8(Input::Typed().c_str());
}

}   // namespace

void GuiTools::Open() {
    if (std::exchange(TheGui().isOpen, true)) return;
    if (!ImGui::GetCurrentContext()) Create();
    Feed(ImGui::GetIO());
    ImGui::NewFrame();
}

void GuiTools::Finish() {
    if (!AreOpen()) return;
    // A tool that threw has left its windows open.
    ImGui::ErrorCheckEndFrameRecover(nullptr);
    ImGui::Render();
}

void GuiTools::Close() { TheGui().isOpen = false; }
bool GuiTools::AreOpen() { return TheGui().isOpen; }
bool GuiTools::TakePointer() { return AreOpen() && ImGui::GetIO().WantCaptureMouse; }
bool GuiTools::TakeKeys() { return AreOpen() && ImGui::GetIO().WantCaptureKeyboard; }

void GuiTools::Paint(Painter& painter) {
    const ImDrawData* data = AreOpen() ? ImGui::GetDrawData() : nullptr;
    if (!data) return;
    static std::vector<PaintVertex> vertices;
    static std::vector<std::uint16_t> indices;
    for (int part = 0; part < data->CmdListsCount; ++part) {
        const ImDrawList* list = data->CmdLists[part];
        for (const ImDrawCmd& command : list->CmdBuffer) {
            const auto& clip = command.ClipRect;
            if (command.ElemCount == 0 || clip.z <= clip.x || clip.w <= clip.y) continue;
            // Commands share a list's corners; each is sent with its own only.
            const std::span from(list->IdxBuffer.Data + command.IdxOffset, command.ElemCount);
            const auto [low, high] = std::minmax_element(from.begin(), from.end());
            indices.clear();
            for (const ImDrawIdx index : from) indices.push_back(static_cast<std::uint16_t>(index - *low));
            vertices.clear();
            for (unsigned i = command.VtxOffset + *low; i <= command.VtxOffset + *high; ++i) {
                const ImDrawVert& one = list->VtxBuffer[static_cast<int>(i)];
                vertices.push_back({.position = {one.pos.x, one.pos.y, 0},
                                    .uv = {one.uv.x, 1 - one.uv.y},
                                    .color = std::bit_cast<std::array<std::uint8_t, 4>>(one.col)});
            }
            painter.PushClip({clip.x, Graphics::ScreenSize().y - clip.w, clip.z - clip.x, clip.w - clip.y});
            painter.Triangles(vertices, indices, Mat4(1), TheGui().letters);
            painter.PopClip();
        }
    }
}

}   // namespace engine
