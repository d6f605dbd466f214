#pragma once
#include <cstdint>
#include <filesystem>
#include <map>
#include <memory>
#include <set>
#include <string>
#include <string_view>
#include <variant>

namespace engine {

class Database;

// Named values that survive restarts, in one file. Changes show at once and reach the disk with Save, all or
// none of them. A damaged file is set aside under another name and an empty store takes its place.
class KeyStore {
public:
    explicit KeyStore(std::filesystem::path file);   // read at first use
    ~KeyStore();                                     // without saving

    // A value of another kind than asked for counts as missing.
    std::int32_t GetInt(std::string_view key, std::int32_t otherwise = 0);
    float GetFloat(std::string_view key, float otherwise = 0);
    std::string GetText(std::string_view key, std::string_view otherwise = {});

    void SetInt(std::string_view key, std::int32_t value) { Set(key, value); }
    void SetFloat(std::string_view key, float value) { Set(key, value); }
    void SetText(std::string_view key, std::string_view value) { Set(key, std::string(value)); }

    bool Has(std::string_view key);
    void Delete(std::string_view key);
    void DeleteAll();

    // True once everything is on the disk. After a failure, which is logged, the next call tries again.
    bool Save();
    bool IsSaved(std::string_view key) const { return !cleared && !changed.contains(key); }

private:
    using Value = std::variant<std::int32_t, float, std::string>;
    using Values = std::map<std::string, Value, std::less<>>;

    const Value* Find(std::string_view key);
    void Set(std::string_view key, Value value);
    void MarkChanged(std::string_view key);
    void Read();
    void Write();
    Values Open();

    const std::filesystem::path file;
    std::unique_ptr<Database> database;
    std::uint64_t openedFile = 0;   // its number on the disk: a folder may be emptied while the game runs
    enum class State { Unread, Read, Unreadable } state = State::Unread;

    Values values;
    std::set<std::string, std::less<>> changed;   // set or deleted since the last save
    bool cleared = false;                         // all that was saved before is to go
};

}   // namespace engine
