#pragma once
#include <string>
#include <vector>

#include "game/core/singleton.h"

namespace korvanta {

// What a device may be set to.
enum class SystemLanguage { English, Spanish, French, German, Italian, Portuguese, Other };
SystemLanguage DeviceLanguage();

struct NorlUILanguageConfiguration {
    static void Describe(Fields<NorlUILanguageConfiguration>& f);
    SystemLanguage language = SystemLanguage::English;
    std::string code;   // of the texts
};

// Speaks the player's language from the start: the one he chose, else his device's.
class NorlUILanguageManager final : public SceneSingleton<NorlUILanguageManager> {
public:
    static void Describe(Fields<NorlUILanguageManager>& f);

    SystemLanguage CurrentLanguage() const;
    int GetLanguageIndex(SystemLanguage language) const;   // -1 when the game does not speak it
    int GetCurrentLanguageIndex() const { return GetLanguageIndex(CurrentLanguage()); }
    int GetDefaultLanguageIndex() const;
    void ChangeLanguage(SystemLanguage language);
    std::vector<SystemLanguage> GetLanguages() const;

    std::vector<NorlUILanguageConfiguration> languageConfigurationArray;   // in the order of the settings screen

protected:
    void Initialize() override;

private:
    int currentLanguageIndex = 0;
};

}   // namespace korvanta
