#pragma once
#include <string_view>
#include <utility>

namespace korvanta {

// The scene of a makers' editor, by the name that --make knows it by; null for any other.
constexpr const char* SceneOfTool(std::string_view tool) {
    constexpr std::pair<std::string_view, const char*> kScenes[] = {
        {"players", "PlayerEditor"},      {"teams", "TeamEditor"}, {"crests", "EmblemEditor"}, {"events", "EventEditor"},
        {"profiles", "ProfileInspector"}, {"poses", "PoseTool"},   {"copies", "CatalogCopy"},
    };
    for (const auto& [name, scene] : kScenes)
        if (name == tool) return scene;
    return nullptr;
}

}   // namespace korvanta
