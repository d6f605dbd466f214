#include "game/data/storage/local_storage.h"

#include <stdexcept>

#include "engine/base/json.h"
#include "engine/base/log.h"
#include "engine/base/text.h"
#include "engine/scene/resources.h"
#include "engine/store/settings.h"
#include "game/core/string_util.h"

namespace korvanta {

constexpr int kPlain = 22, kSimple = 44, kAes = 66;

std::int32_t LocalStorage::GetInt(std::string_view key, std::int32_t defValue) const { return Settings::GetInt(key, defValue); }
float LocalStorage::GetFloat(std::string_view key, float defValue) const { return Settings::GetFloat(key, defValue); }
std::string LocalStorage::GetString(std::string_view key, std::string_view defVal) const { return Settings::GetText(key, defVal); }
void LocalStorage::SetInt(std::string_view key, std::int32_t val) { Settings::SetInt(key, val); }
void LocalStorage::SetFloat(std::string_view key, float val) { Settings::SetFloat(key, val); }
void LocalStorage::SetString(std::string_view key, std::string_view val) { Settings::SetText(key, val); }
void LocalStorage::SetLong(std::string_view key, std::int64_t val) { SetString(key, ToText(val)); }
bool LocalStorage::HasKey(std::string_view key) const { return Settings::Has(key); }
void LocalStorage::DeleteKey(std::string_view key) { Settings::Delete(key); }
bool LocalStorage::Save() { return Settings::Save(); }

std::int64_t LocalStorage::GetLong(std::string_view key, std::int64_t defValue) const {
    if (!HasKey(key)) return defValue;
    const std::string text = GetString(key, "");
    const auto number = ParseInteger(text);
    if (!number) throw std::invalid_argument("\"" + std::string(key) + "\" holds no number: \"" + text + "\"");
    return *number;
}

DateTime LocalStorage::GetDate(std::string_view key, const DateTime& defValue) const { return DateTime(GetLong(key, defValue.Ticks())); }

Bytes LocalStorage::GetByteArray(std::string_view key, const Bytes& defValue) const {
    const std::string text = GetString(key, "");
    return text.empty() ? defValue : StringUtil::DecodeFrom64ToByteArray(text);
}

void LocalStorage::DeleteAll() {
    Log::Info("DELETING ALL STORED SETTINGS");
    Settings::DeleteAll();
}

std::optional<std::string> LocalStorage::GetStringSecure(std::string_view key, std::string_view defVal) const {
    const int mode = GetInt(ENCRYPTION_MODE_KEY, kSimple);
    if (mode == kPlain) return GetString(key, defVal);
    if (mode != kSimple && mode != kAes) return std::nullopt;
    if (!HasKey(key)) return std::string(defVal);
    const std::string stored = GetString(key, "");
    return mode == kSimple ? SimpleEncryptUtil::DecryptString(stored) : RijndaelEncryptUtil::DecryptString(stored);
}

void LocalStorage::SetStringSecure(std::string_view key, std::string_view val) {
    ConvertOldSecrets();
    SetInt(ENCRYPTION_MODE_KEY, kSimple);
    SetString(key, SimpleEncryptUtil::EncryptString(val));
}

// The mode counts for all keys at once. What tells whose profile this is must stay readable when it changes; cached
// tables may be loaded again.
void LocalStorage::ConvertOldSecrets() {
    const int mode = GetInt(ENCRYPTION_MODE_KEY, kSimple);
    if (mode != kPlain && mode != kAes) return;
    for (const char* key : {"uduid", "udbaserev", "udcommith"}) {
        if (!HasKey(key)) continue;
        try {
            SetString(key, SimpleEncryptUtil::EncryptString(*GetStringSecure(key, "")));
        } catch (const std::exception& failure) {
            Log::Error("The stored \"{0}\" cannot be read: {1}", key, failure.what());
        }
    }
}

// --- scrambling ---

ScramblingSettings& ScramblingSettings::Current() {
    static ScramblingSettings settings = [] {
        ScramblingSettings read;
        const auto file = Resources::Load<TextAsset>("Config/Scrambling");
        const auto json = file ? Json::Parse(file->text) : std::nullopt;
        if (!json) return read;
        read.key = static_cast<std::uint8_t>((*json)["key"].AsInteger(read.key));
        if ((*json)["initVector"].AsText().size() == 16) read.initVector = (*json)["initVector"].AsText();
        if ((*json)["defaultPassPhrase"].IsText()) read.defaultPassPhrase = (*json)["defaultPassPhrase"].AsText();
        return read;
    }();
    return settings;
}

std::string SimpleEncryptUtil::EncryptString(std::string_view plainText) {
    Bytes bytes;
    for (const char16_t unit : ToUtf16(plainText)) {
        bytes.push_back(static_cast<std::uint8_t>(unit & 0xFF) ^ ScramblingSettings::Current().key);
        bytes.push_back(static_cast<std::uint8_t>(unit >> 8) ^ ScramblingSettings::Current().key);
    }
    return ToBase64(bytes);
}

std::string SimpleEncryptUtil::DecryptString(std::string_view cipherTextB64) {
    const Bytes bytes = StringUtil::DecodeFrom64ToByteArray(cipherTextB64);
    const int key = ScramblingSettings::Current().key;
    std::u16string units;
    for (std::size_t i = 0; i + 1 < bytes.size(); i += 2) units += static_cast<char16_t>((bytes[i] ^ key) | (bytes[i + 1] ^ key) << 8);
    return ToUtf8(units);
}

static AesBlock VectorBlock() {
    AesBlock block{};
    const std::string& text = ScramblingSettings::Current().initVector;
    std::copy_n(text.begin(), std::min(text.size(), block.size()), block.begin());
    return block;
}

static AesBlock PhraseKey(std::optional<std::string_view> passPhrase) {
    return KeyFromPhrase(passPhrase.value_or(ScramblingSettings::Current().defaultPassPhrase), {}, 100);
}

std::string RijndaelEncryptUtil::EncryptString(std::string_view plainText, std::optional<std::string_view> passPhrase) {
    return ToBase64(EncryptAes(AsBytes(plainText), PhraseKey(passPhrase), VectorBlock()));
}

std::string RijndaelEncryptUtil::DecryptString(std::string_view cipherText, std::optional<std::string_view> passPhrase) {
    const auto plain = DecryptAes(StringUtil::DecodeFrom64ToByteArray(cipherText), PhraseKey(passPhrase), VectorBlock());
    if (!plain) throw std::invalid_argument("the stored text does not decrypt");
    return std::string(AsText(*plain));
}

}   // namespace korvanta
