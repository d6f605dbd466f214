#pragma once
#include <string>

#include "game/core/singleton.h"

namespace korvanta {

// As whom the game signs in on a developer's machine. Its panel deletes players and starts the game anew as another.
class EditorSocialId final : public SceneSingleton<EditorSocialId> {
public:
    static void Describe(Fields<EditorSocialId>& f);
    void OnStart() override;
    void OnGui() override;

    void ShowUI() { isVisible = true; }
    void HideUI() { isVisible = false; }
    void SignIn() const;   // as chosen

    bool simulateSocialLogic = true;
    std::string socialId, socialName;
    bool isVisible = false;

private:
    void Continue();
};

}   // namespace korvanta
