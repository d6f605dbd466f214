/*
 * Finds the device's model, system and language, each from the first source that answers, with a
 * fixed fallback. They fill one shared Platform at the first call of Current, and later changes to
 * it are seen by all who ask.
 */
#include "engine/device/platform.h"

#include <sys/utsname.h>

#include <cstdlib>

#include "engine/base/files.h"
#include "engine/base/text.h"

namespace engine {

namespace {

std::string ReadModel() {
    for (const char* file : {"/sys/devices/virtual/dmi/id/product_name", "/proc/device-tree/model"})
        if (const auto text = ReadFile(file)) {
            const std::string model(Trim(std::string_view(text->c_str())));   // the second ends with a zero
            if (!model.empty()) return model;
        }
    return "PC";
}

std::string ReadSystem() {
    // A missing file gives no such line, and uname answers instead. The 12 is the length of
    // PRETTY_NAME=.
    for (const auto& line : Split(ReadFile("/etc/os-release").value_or(""), "\n", false))
        if (line.starts_with("PRETTY_NAME=")) return Replace(std::string_view(line).substr(12), "\"", "");
    utsname system;
    return uname(&system) == 0 ? Format("{0} {1}", system.sysname, system.release) : "Linux";
}

// From "es_AR.UTF-8" to "es-AR".
std::string ReadLanguage() {
    // In the order in which the C library's locales rank them; an empty variable counts as unset.
    for (const char* name : {"LC_ALL", "LC_MESSAGES", "LANG"}) {
        const char* value = std::getenv(name);
        if (!value || !*value) continue;
        const std::string_view locale = value;
        // "de_DE@euro" becomes "de_DE" and then "de-DE"; "C.UTF-8" becomes "C" and then "en".
        const std::string_view language = locale.substr(0, locale.find_first_of(".@"));
        return language == "C" || language == "POSIX" ? "en" : Replace(language, "_", "-");
    }
    return "en";
}

}   // namespace

Platform& Platform::Current() {
    static Platform platform{
        .appVersion = KORVANTA_VERSION, .deviceModel = ReadModel(), .system = ReadSystem(), .language = ReadLanguage()};
    return platform;
}

}   // namespace engine
