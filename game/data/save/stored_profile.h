#pragma once

namespace korvanta {

// Looks after the profile in the settings store before a login reads it.
class StoredProfile {
public:
    static constexpr const char* BACKUP_SUFFIX = "_backup";

    // A section that is missing or damaged is made anew, as for a new player, and the others stay. The profile then counts
    // as older than any copy on the server. Whatever is about to be replaced is kept under its key and BACKUP_SUFFIX,
    // also when nothing can be saved and a new profile has to follow. True when something was mended.
    static bool Mend();
};

}   // namespace korvanta
