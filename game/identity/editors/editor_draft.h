#pragma once
#include <string>

namespace korvanta {

// What was being drawn when the game was minimised, where the phone may end it, or closed. The editor goes on from there the
// next time, unless the club is another one or its saved crest or kit has changed meanwhile. Leaving the editor drops it.
class EditorDraft {
public:
    static constexpr const char *CREST = "CrestDraft", *KIT = "KitDraft";

    static void Keep(const char* which, const std::string& saved, const std::string& drawn);
    static std::string Read(const char* which, const std::string& saved);   // empty when there is none for what is saved now
    static void Drop(const char* which);
};

}   // namespace korvanta
