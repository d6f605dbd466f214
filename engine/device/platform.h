#pragma once
#include <string>

namespace engine {

enum class PlatformKind { Android, IPhone, Editor, Other };

// Where the game runs: facts about the device, some of which decide what the game does. The loop fills in the
// screen; developers and tests change what they like.
struct Platform {
    PlatformKind kind = PlatformKind::Android;
    std::string appVersion;   // "major.number"; servers know a version by its number
    std::string deviceModel;
    std::string system;                           // the operating system's name and version
    std::string language = "en";                  // "es-AR" where the player's country is known
    int screenWidth = 750, screenHeight = 1334;   // pixels
    float density = 0;                            // dots an inch, 0 when unknown
    bool hasWindow = false;                       // on a desktop, where other programs can be opened

    static Platform& Current();
};

}   // namespace engine
