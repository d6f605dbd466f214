#pragma once
#include <cstdint>
#include <functional>
#include <optional>
#include <string>
#include <string_view>

#include "engine/base/bytes.h"
#include "game/core/engine.h"

namespace korvanta {

// What the four sections of a profile have in common: each is one record, stored as text under its own key, and
// written only when its bytes have changed.
class ProfileSection {
public:
    std::uint32_t lastSavedDataCRC = 0;   // of the record stored last; 0 after reading, so that the next save writes
    bool cutOff = false;                  // its bytes ended early: fields are missing, and a copy elsewhere may be whole

protected:
    // False when nothing was written: the bytes are the stored ones, or too many for the format, which is logged.
    bool Store(const char* key, std::string_view sectionName, const std::function<Bytes()>& write);
    // None, with a warning, when there is nothing to read. Throws for what is no Base64 or does not unpack.
    static std::optional<Bytes> Load(const char* key, std::string_view sectionName);
};

// Sections travel and lie on the disk packed: zlib, then Base64.
std::string PackSection(ByteView record);
Bytes UnpackSection(std::string_view text);   // throws std::invalid_argument; a section never unpacks to more than its format holds

}   // namespace korvanta
