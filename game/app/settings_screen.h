#pragma once
#include <vector>

#include "engine/canvas/toggle.h"
#include "game/app/vocabulary.h"
#include "game/ui/norl_ui_screen.h"

namespace korvanta {

class NorlUIMeshText;

// Sounds, language, how finely the game is drawn; and the ways to gift codes and to the first lessons.
class SettingsScreen final : public NorlUIScreen {
public:
    static constexpr const char* GUIName = "SettingsScreen";
    static void Describe(Fields<SettingsScreen>& f);

    void OnChangeLanguage();   // to the next that the game speaks
    void OnCredits();          // the first lessons
    void OnGifts();

    Ref<NorlUIMeshText> playerIdText, qualityDescText;
    std::vector<Ref<Toggle>> qualityToggles;   // in the order of QualitySetting

protected:
    void InitCommon() override;
    void OnAboutToBeHidden() override;

private:
    void ShowPlayerId();
    void SelectQuality(QualitySetting quality);
};

}   // namespace korvanta
