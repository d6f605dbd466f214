/*
 * Finds sprites by name. IconFactory tries portraits, then its own list, then the IconResLoader on
 * the same object, which keeps only folders and loads a sprite when asked.
 */
#include "game/identity/icon_factory.h"

#include "engine/scene/value_types.h"
#include "game/core/file_util.h"
#include "game/identity/players/players_resources_manager.h"

namespace korvanta {

// --- the content's icons ---

void IconResLoader::Describe(Fields<IconResLoader>& f) {
    f("iconFolder", &IconResLoader::iconFolder);
    f("iconNamesWithPath", &IconResLoader::iconNamesWithPath);
}

void IconResLoader::PopulateIconNamesByFolder() {
    // Cleared so that a second run does not report every name as a duplicate.
    iconNamesByFolder.clear();
    for (const auto& path : iconNamesWithPath) {
        if (!path.ends_with("/*")) {
            Add(path);
            continue;
        }
        const std::string folder = path.substr(0, path.size() - 2);
        for (const auto& icon : Resources::PathsIn(typeid(Sprite), folder)) Add(icon);
        if (const auto sheet = Resources::Load<SpriteSheet>(folder))
            for (const auto& icon : sheet->sprites) Add(icon->path);
    }
}

void IconResLoader::Add(const std::string& path) {
    const std::string name = FileUtil::GetFileName(path);
    // emplace keeps the first folder for a name; a later one is logged and dropped.
    if (!iconNamesByFolder.emplace(name, FileUtil::GetFilePath(path)).second)
        Log::Error("Duplicated asset name in {0} folder. Asset: {1}", iconFolder, name);
}

std::shared_ptr<Sprite> IconResLoader::GetIcon(const std::string& iconName) const {
    if (const auto found = iconNamesByFolder.find(iconName); found != iconNamesByFolder.end())
        return Resources::Load<Sprite>(found->second + "/" + iconName);
    Log::Warning("Cannot find icon {0} in the icon folder {1}", iconName, iconFolder);
    return nullptr;
}

// --- all icons ---

void IconFactory::Describe(Fields<IconFactory>& f) { f("icons", &IconFactory::icons); }

void IconFactory::Initialize() {
    // Empty slots are skipped; of two sprites with one name the later stays.
    for (const auto& icon : icons)
        if (icon) spriteMap[std::string(icon->Name())] = icon;
}

std::shared_ptr<Sprite> IconFactory::GetIcon(const std::string& name) {
    constexpr std::string_view portrait = PlayersResourcesManager::PORTRAITS_PREFIX;
    // A portrait that is not found falls through, and the full name with its prefix is looked up
    // below.
    if (name.starts_with(portrait))
        if (auto found = PlayersResourcesManager::Instance().GetPortrait(name.substr(portrait.size()))) return found;
    if (const auto found = spriteMap.find(name); found != spriteMap.end()) return found->second;
    const auto* loader = Owner().Get<IconResLoader>();
    return loader ? loader->GetIcon(name) : nullptr;
}

}   // namespace korvanta
