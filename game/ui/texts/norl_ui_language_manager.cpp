#include "game/ui/texts/norl_ui_language_manager.h"

#include "engine/device/platform.h"
#include "engine/scene/value_types.h"
#include "game/core/frame_norl.h"
#include "game/data/storage/local_storage.h"
#include "game/ui/texts/norl_ui_localization.h"

namespace korvanta {

constexpr const char* kLanguageKey = "Language";

SystemLanguage DeviceLanguage() {
    const std::string_view language = std::string_view(Platform::Current().language).substr(0, 2);
    for (const auto& [code, known] : {std::pair{"en", SystemLanguage::English},
                                      {"es", SystemLanguage::Spanish},
                                      {"fr", SystemLanguage::French},
                                      {"de", SystemLanguage::German},
                                      {"it", SystemLanguage::Italian},
                                      {"pt", SystemLanguage::Portuguese}})
        if (language == code) return known;
    return SystemLanguage::Other;
}

void NorlUILanguageConfiguration::Describe(Fields<NorlUILanguageConfiguration>& f) {
    f("language", &NorlUILanguageConfiguration::language);
    f("code", &NorlUILanguageConfiguration::code);
}

void NorlUILanguageManager::Describe(Fields<NorlUILanguageManager>& f) {
    f("languageConfigurationArray", &NorlUILanguageManager::languageConfigurationArray);
}

void NorlUILanguageManager::Initialize() {
    auto& storage = LocalStorage::Instance();
    currentLanguageIndex = storage.GetInt(kLanguageKey, -1);
    // The list may have been longer when the player chose.
    if (currentLanguageIndex < 0 || currentLanguageIndex >= static_cast<int>(languageConfigurationArray.size())) {
        currentLanguageIndex = GetDefaultLanguageIndex();
        storage.SetInt(kLanguageKey, currentLanguageIndex);
    }
    NorlUILocalization::Instance().SetCurrentLanguage(
        languageConfigurationArray.empty() ? NorlUILocalization::DEFAULT_LANGUAGE : languageConfigurationArray[currentLanguageIndex].code);
}

SystemLanguage NorlUILanguageManager::CurrentLanguage() const {
    return languageConfigurationArray.empty() ? SystemLanguage::English : languageConfigurationArray[currentLanguageIndex].language;
}

int NorlUILanguageManager::GetLanguageIndex(SystemLanguage language) const {
    for (std::size_t i = 0; i < languageConfigurationArray.size(); ++i)
        if (languageConfigurationArray[i].language == language) return static_cast<int>(i);
    return -1;
}

int NorlUILanguageManager::GetDefaultLanguageIndex() const { return std::max(0, GetLanguageIndex(DeviceLanguage())); }

void NorlUILanguageManager::ChangeLanguage(SystemLanguage language) {
    const int index = GetLanguageIndex(language);
    if (index < 0) return FrameNorl::LogError(std::string(EnumName(language)) + "Not registered on Localization Manager");
    currentLanguageIndex = index;
    LocalStorage::Instance().SetInt(kLanguageKey, index);
    NorlUILocalization::Instance().SetCurrentLanguage(languageConfigurationArray[index].code);
}

std::vector<SystemLanguage> NorlUILanguageManager::GetLanguages() const {
    std::vector<SystemLanguage> languages;
    for (const auto& configuration : languageConfigurationArray) languages.push_back(configuration.language);
    return languages;
}

}   // namespace korvanta
