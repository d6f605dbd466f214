#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/bytes.h"
#include "engine/base/date_time.h"
#include "game/core/singleton.h"

namespace korvanta {

// The game's way to the settings store: plain values, and texts scrambled so that nobody changes them in passing.
class LocalStorage final : public Singleton<LocalStorage> {
public:
    static constexpr const char* ENCRYPTION_MODE_KEY = "encmod";

    std::int32_t GetInt(std::string_view key, std::int32_t defValue) const;
    float GetFloat(std::string_view key, float defValue) const;
    std::string GetString(std::string_view key, std::string_view defVal) const;
    std::int64_t GetLong(std::string_view key, std::int64_t defValue) const;   // throws for what is no number
    DateTime GetDate(std::string_view key, const DateTime& defValue) const;
    Bytes GetByteArray(std::string_view key, const Bytes& defValue) const;   // throws for what is no Base64
    void SetInt(std::string_view key, std::int32_t val);
    void SetFloat(std::string_view key, float val);
    void SetString(std::string_view key, std::string_view val);
    void SetLong(std::string_view key, std::int64_t val);
    void SetDate(std::string_view key, const DateTime& date) { SetLong(key, date.Ticks()); }
    void SetByteArray(std::string_view key, ByteView val) { SetString(key, ToBase64(val)); }

    // None when the stored mode is unknown; throws for what cannot be unscrambled.
    std::optional<std::string> GetStringSecure(std::string_view key, std::string_view defVal) const;
    void SetStringSecure(std::string_view key, std::string_view val);

    bool HasKey(std::string_view key) const;
    void DeleteKey(std::string_view key);
    void DeleteAll();
    bool Save();   // to disk, now; false when that failed: the next save tries again

private:
    void ConvertOldSecrets();
};

// What scrambles texts. It obfuscates and guards nothing; the values are settings so that a build can have its own.
struct ScramblingSettings {
    std::uint8_t key = 0x5A;
    std::string initVector = "Qm7tPzw2Lx9cVb4K";
    std::string defaultPassPhrase = "Hy6pNe3s";
    static ScramblingSettings& Current();   // from "Config/Scrambling", else these
};

// Mode 44: each byte of the UTF-16 text combined with one key byte, as Base64.
class SimpleEncryptUtil {
public:
    static std::string EncryptString(std::string_view plainText);
    static std::string DecryptString(std::string_view cipherTextB64);
};

// Mode 66: AES, read only from old stores.
class RijndaelEncryptUtil {
public:
    static constexpr int keysize = 128;
    static std::string EncryptString(std::string_view plainText, std::optional<std::string_view> passPhrase = {});
    static std::string DecryptString(std::string_view cipherText, std::optional<std::string_view> passPhrase = {});
};

struct LocalStorageTrackedKeys {
    std::vector<std::string> trackedKeys;
};

}   // namespace korvanta
