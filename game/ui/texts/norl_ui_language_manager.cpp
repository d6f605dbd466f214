/*
 * Remembers the player's language as a place in languageConfigurationArray and passes its code on
 * to NorlUILocalization. Initialize restores the stored place or falls back to the device's
 * language; ChangeLanguage sets the place, stores it and switches the texts.
 */
#include "game/ui/texts/norl_ui_language_manager.h"

#include <algorithm>

#include "engine/device/platform.h"
#include "engine/scene/value_types.h"
#include "game/core/frame_norl.h"
#include "game/data/storage/local_storage.h"
#include "game/ui/texts/norl_ui_localization.h"

namespace korvanta {

constexpr const char* kLanguageKey = "Language";

void NorlUILanguageConfiguration::Describe(Fields<NorlUILanguageConfiguration>& f) { f("code", &NorlUILanguageConfiguration::code); }

void NorlUILanguageManager::Describe(Fields<NorlUILanguageManager>& f) {
    f("languageConfigurationArray", &NorlUILanguageManager::languageConfigurationArray);
}

void NorlUILanguageManager::Initialize() {
    auto& storage = LocalStorage::Instance();
    // -1 means that nothing was stored, and it fails the range test below.
    currentLanguageIndex = storage.GetInt(kLanguageKey, -1);
    // The list may have been longer when the player chose.
    if (currentLanguageIndex < 0 || currentLanguageIndex >= static_cast<int>(languageConfigurationArray.size())) {
        // This is 0 even for an empty list, which is why CurrentLanguage tests for that before it
        // indexes.
        currentLanguageIndex = GetDefaultLanguageIndex();
        storage.SetInt(kLanguageKey, currentLanguageIndex);
    }
    NorlUILocalization::Instance().SetCurrentLanguage(CurrentLanguage());
}

std::string NorlUILanguageManager::CurrentLanguage() const {
    return languageConfigurationArray.empty() ? NorlUILocalization::DEFAULT_LANGUAGE
                                              : languageConfigurationArray[currentLanguageIndex].code;
}

// An exact code wins over a kindred one. In a list of en-US and es-ES, "es-AR" has no exact match,
// but its part before the hyphen, "es", leads to place 1. A code without a hyphen is compared
// whole.
int NorlUILanguageManager::GetLanguageIndex(std::string_view language) const {
    const auto& all = languageConfigurationArray;
    auto found = std::ranges::find(all, language, &NorlUILanguageConfiguration::code);
    const auto spoken = [](std::string_view code) { return code.substr(0, code.find('-')); };
    if (found == all.end()) found = std::ranges::find_if(all, [&](const auto& one) { return spoken(one.code) == spoken(language); });
    return found == all.end() ? -1 : static_cast<int>(found - all.begin());
}

// A device language that is not in the list gives -1, which is raised to 0, the first entry.
int NorlUILanguageManager::GetDefaultLanguageIndex() const { return std::max(0, GetLanguageIndex(Platform::Current().language)); }

void NorlUILanguageManager::ChangeLanguage(std::string_view language) {
    const int index = GetLanguageIndex(language);
    // Leaves the current and the stored language as they were.
    if (index < 0) return FrameNorl::LogError(std::string(language) + "Not registered on Localization Manager");
    currentLanguageIndex = index;
    LocalStorage::Instance().SetInt(kLanguageKey, index);
    // Passes on the code from the list, not the one asked for: after "es-AR" found es-ES, the
    // tables are looked up under es-ES.
    NorlUILocalization::Instance().SetCurrentLanguage(languageConfigurationArray[index].code);
}

std::vector<std::string> NorlUILanguageManager::GetLanguages() const {
    std::vector<std::string> languages;
    for (const auto& configuration : languageConfigurationArray) languages.push_back(configuration.code);
    return languages;
}

}   // namespace korvanta
