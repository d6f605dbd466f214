#pragma once
#include <cstdint>
#include <string>

#include "game/data/login/profile_sections.h"

namespace korvanta {

class UserDataContainer;

// Tells which of two states of a player's game is the later one, on however many devices and servers he plays. A game carries
// a mark of each device: when it was last played there. A game that has all marks of another one, or later ones, has grown
// from it, and may replace it without a question. What a start of the game does by itself is not playing.
class ProfileHistory {
public:
    static constexpr const char* UNPLAYED_KEY = "udunplayed";   // checksums of the sections as they were last sent or taken
    static constexpr const char* LOST_KEY = "udlost";           // sections made anew, whose content the server may still have

    // What a server's copy is to the game on this device.
    enum class Copy { Same, Older, Newer, Apart };   // apart: both were played on
    // Before that, what the device has lost is taken from the copy.
    static Copy Judge(const UserDataContainer& copy, const ProfileSections& server, ProfileSections& local);

    static bool IsUnplayed(const ProfileSections& local);
    static void SetUnplayed(const ProfileSections& local);                              // from here on
    static void Sign(const ProfileSections& local);                                     // before it is sent
    static bool IsSameGame(const ProfileSections& one, const ProfileSections& other);   // but for what time has changed
    // By the rule or the player's word: whatever is left of the other one is older from now on. True when that is news.
    static bool Supersede(const ProfileSections& chosen, const ProfileSections& other);

    static void RememberLost(const char* sectionKey, std::uint32_t madeAnew);

private:
    static void Restore(const UserDataContainer& copy, const ProfileSections& server, ProfileSections& local);
};

}   // namespace korvanta
