#pragma once
#include "engine/store/key_store.h"

namespace engine {

// The game's settings: one key space for all of it, kept in the player's data folder.
class Settings {
public:
    static std::int32_t GetInt(std::string_view key, std::int32_t otherwise = 0) { return Store().GetInt(key, otherwise); }
    static float GetFloat(std::string_view key, float otherwise = 0) { return Store().GetFloat(key, otherwise); }
    static std::string GetText(std::string_view key, std::string_view otherwise = {}) { return Store().GetText(key, otherwise); }
    static void SetInt(std::string_view key, std::int32_t value) { Store().SetInt(key, value); }
    static void SetFloat(std::string_view key, float value) { Store().SetFloat(key, value); }
    static void SetText(std::string_view key, std::string_view value) { Store().SetText(key, value); }
    static bool Has(std::string_view key) { return Store().Has(key); }
    static void Delete(std::string_view key) { Store().Delete(key); }
    static void DeleteAll() { Store().DeleteAll(); }

    static bool Save() { return Store().Save(); }
    static bool IsSaved(std::string_view key) { return Store().IsSaved(key); }
    static void Close();   // saves; the next use opens the store of DataFolder() anew

private:
    static KeyStore& Store();
};

}   // namespace engine
