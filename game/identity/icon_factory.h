#pragma once
#include <memory>
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/render/texture.h"
#include "game/core/singleton.h"

namespace korvanta {

// Knows by name where icons lie in the content.
class IconResLoader final : public Component {
public:
    static void Describe(Fields<IconResLoader>& f);
    void OnCreate() override { PopulateIconNamesByFolder(); }

    void PopulateIconNamesByFolder();
    std::shared_ptr<Sprite> GetIcon(const std::string& iconName) const;   // null when there is none

    std::string iconFolder;                       // for the log
    std::vector<std::string> iconNamesWithPath;   // "Folder/*" is all that lies there, or on the sheet of that name

private:
    void Add(const std::string& path);
    std::unordered_map<std::string, std::string> iconNamesByFolder;
};

// Every small picture by its name: icons, portraits, crests.
class IconFactory final : public SceneSingleton<IconFactory> {
public:
    static void Describe(Fields<IconFactory>& f);
    std::shared_ptr<Sprite> GetIcon(const std::string& name);   // null when there is none

    std::vector<std::shared_ptr<Sprite>> icons;   // these come before those of the loader beside it

protected:
    void Initialize() override;

private:
    std::unordered_map<std::string, std::shared_ptr<Sprite>> spriteMap;
};

}   // namespace korvanta
