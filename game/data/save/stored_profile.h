#pragma once

namespace korvanta {

// Looks after the profile in the settings store.
class StoredProfile {
public:
    // To be called before a login reads the profile. A section that is missing or damaged is made anew, as for a new
    // player, and the others stay; a broken one is kept under its key and BACKUP_SUFFIX. The profile then counts as
    // older than any copy on the server. True when something was mended.
    static bool Mend();

    // To be called before a new profile takes the place of whatever is stored: keeps copies of it.
    static void KeepBackups();

    static constexpr const char* BACKUP_SUFFIX = "_backup";
};

}   // namespace korvanta
