#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "game/core/singleton.h"

namespace korvanta {

struct NorlUILanguageConfiguration {
    static void Describe(Fields<NorlUILanguageConfiguration>& f);
    std::string code;   // of the texts, as "es-ES"
};

// Speaks the player's language from the start: the one he chose, else his device's.
class NorlUILanguageManager final : public SceneSingleton<NorlUILanguageManager> {
public:
    static void Describe(Fields<NorlUILanguageManager>& f);

    std::string CurrentLanguage() const;
    int GetLanguageIndex(std::string_view language) const;   // any Spanish for "es-AR"; -1 when the game does not speak it
    int GetCurrentLanguageIndex() const { return GetLanguageIndex(CurrentLanguage()); }
    int GetDefaultLanguageIndex() const;
    void ChangeLanguage(std::string_view language);
    std::vector<std::string> GetLanguages() const;

    // In the order of the settings screen. A player's choice is stored as a place in it.
    std::vector<NorlUILanguageConfiguration> languageConfigurationArray;

protected:
    void Initialize() override;

private:
    int currentLanguageIndex = 0;
};

}   // namespace korvanta
