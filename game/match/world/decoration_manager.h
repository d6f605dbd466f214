#pragma once
#include <string>
#include <vector>

#include "game/core/singleton.h"

namespace korvanta {

// What stands around the pitch of a match: one decoration for each stadium location, and with it the location's turf.
class DecorationManager final : public SceneSingleton<DecorationManager> {
public:
    static void Describe(Fields<DecorationManager>& f);

    void ChangeDecoration(int idx);   // by LocationType
    void Clear();
    void Hide();
    void Show();

    std::vector<std::string> decorationPrefabs;   // paths: only the one that is shown takes up memory
    Ref<Object> currentDecoration;
    int currentLocId = 0;   // the one last asked for, whether it exists or not
};

}   // namespace korvanta
