#include "game/data/save/profile_section.h"

#include <stdexcept>
#include <string>

#include "engine/base/log.h"
#include "game/core/string_util.h"
#include "game/data/save/block_codec.h"
#include "game/data/storage/local_storage.h"

namespace korvanta {

std::string PackSection(ByteView record) { return StringUtil::EncodeTo64(Deflate(record)); }

Bytes UnpackSection(std::string_view text) {
    const Bytes packed = StringUtil::DecodeFrom64ToByteArray(text);
    if (packed.empty()) return {};
    auto record = Inflate(packed, BlockWriter::MaxSize + 6);   // version and size before the longest body
    if (!record) throw std::invalid_argument("the section does not unpack");
    return std::move(*record);
}

bool ProfileSection::Store(const char* key, std::string_view sectionName, const std::function<Bytes()>& write) {
    Bytes record;
    try {
        record = write();
    } catch (const std::length_error& failure) {
        Log::Error("[UserData] The {0} section cannot be saved, its last state stays: {1}", sectionName, failure.what());
        return false;
    }
    const std::uint32_t crc = Crc32(record);
    if (crc == lastSavedDataCRC) return false;
    LocalStorage::Instance().SetString(key, PackSection(record));
    lastSavedDataCRC = crc;
    return true;
}

std::optional<Bytes> ProfileSection::Load(const char* key, std::string_view sectionName) {
    const LocalStorage& store = LocalStorage::Instance();
    if (!store.HasKey(key)) {
        Log::Warning("[UserData] The {0} section was NOT found on local", sectionName);
        return std::nullopt;
    }
    Bytes record = UnpackSection(store.GetString(key, ""));
    if (record.empty()) {
        Log::Warning("[UserData] The {0} section was found but cannot be decrypted", sectionName);
        return std::nullopt;
    }
    return record;
}

}   // namespace korvanta
