#pragma once
#include "game/data/catalog/master_list.h"

namespace korvanta {

enum class VersionsAction { Ok = 0, Warning = 1, Disable = 2, Lock = 3 };
enum class VersionPlatform { All = 0, Android = 1, iOS = 2 };
VersionPlatform ParseVersionPlatform(std::string_view name);   // All for other names
bool IsVersionPlatformRunning(VersionPlatform platform);

// What the makers say of one version of the game; the row's id is its number.
class VersionsEntry final : public MasterListEntry {
public:
    VersionsAction action = VersionsAction::Disable;
    VersionPlatform platform = VersionPlatform::All;

protected:
    void OnInitFromJson(const CatalogRow& row) override;
};

class VersionsMasterList final : public MasterList<VersionsMasterList, VersionsEntry> {
public:
    VersionsMasterList() : MasterList("versions") {}
    VersionsAction GetActionForThisVersion() const;   // Ok when no row concerns it here
};

}   // namespace korvanta
