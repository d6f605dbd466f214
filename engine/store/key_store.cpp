/*
 * Keeps named integers, floats and texts in a map and writes them to an SQLite table on request.
 * The first access loads the whole table, unless it is DeleteAll; from then on reading and setting
 * touch the map alone. The changed keys and the cleared flag record what the disk lacks, and Save
 * carries just that over in one transaction. They are reset only after it succeeds, so a failed
 * save can be repeated.
 */
#include "engine/store/key_store.h"

#include <limits>

#include "engine/base/log.h"
#include "engine/store/database.h"

namespace engine {

KeyStore::KeyStore(std::filesystem::path file) : file(std::move(file)) {}
KeyStore::~KeyStore() = default;

std::int32_t KeyStore::GetInt(std::string_view key, std::int32_t otherwise) {
    // Find answers null for a missing key, and get_if passes a null on, so this case and a value
    // of another kind end alike.
    const auto* value = std::get_if<std::int32_t>(Find(key));
    return value ? *value : otherwise;
}

float KeyStore::GetFloat(std::string_view key, float otherwise) {
    const auto* value = std::get_if<float>(Find(key));
    return value ? *value : otherwise;
}

std::string KeyStore::GetText(std::string_view key, std::string_view otherwise) {
    const auto* value = std::get_if<std::string>(Find(key));
    return value ? *value : std::string(otherwise);
}

bool KeyStore::Has(std::string_view key) { return Find(key); }

void KeyStore::Delete(std::string_view key) {
    // Loading has to come first: a later load would replace the map and bring the value back.
    Read();
    if (const auto found = values.find(key); found != values.end()) values.erase(found);
    MarkChanged(key);
}

// Needs no load, and also lifts Unreadable, so that Save may write again. Keys set afterwards are
// marked anew and survive the clearing.
void KeyStore::DeleteAll() {
    state = State::Read;   // whatever stands there is to go
    values.clear();
    changed.clear();
    cleared = true;
}

bool KeyStore::Save() {
    Read();
    if (changed.empty() && !cleared) return true;
    if (state == State::Unreadable) {
        Log::Error("{0} could not be read and is not overwritten. Nothing was saved.", file.string());
        return false;
    }
    // The second round is for damage found while saving: with the connection dropped, Open runs
    // again and can set the file aside. Other errors end the save at once.
    for (int attempt = 0; attempt < 2; ++attempt) {
        try {
            // The number differs when the file was deleted or replaced; the old connection would
            // go on writing to a file that no longer has this name. If 40 values are in memory and
            // the new file is empty, all 40 are marked and written, not just the latest change.
            if (!database || Database::FileNumber(file) != openedFile) {
                // A new file gets all there is.
                if (Open().empty())
                    for (const auto& [key, value] : values) MarkChanged(key);
            }
            Write();
            return true;
        } catch (const DatabaseError& error) {
            Log::Error("{0} could not be saved: {1}", file.string(), error.what());
            database = nullptr;
            if (!error.damaged) return false;
        }
    }
    return false;
}

// The pointer is good until the entry is erased or the map is replaced.
const KeyStore::Value* KeyStore::Find(std::string_view key) {
    Read();
    const auto found = values.find(key);
    return found == values.end() ? nullptr : &found->second;
}

void KeyStore::Set(std::string_view key, Value value) {
    Read();
    if (const auto found = values.find(key); found != values.end()) found->second = std::move(value);
    else values.emplace(key, std::move(value));
    MarkChanged(key);
}

void KeyStore::MarkChanged(std::string_view key) {
    if (changed.find(key) == changed.end()) changed.emplace(key);
}

void KeyStore::Read() {
    if (state != State::Unread) return;
    // Set before the attempt, so that a file that fails to open is not tried again at each access.
    state = State::Read;
    try {
        values = Open();
    } catch (const DatabaseError& error) {
        Log::Error("{0} could not be opened: {1}", file.string(), error.what());
        std::error_code unknown;   // counts as holding something
        // A missing or empty file leaves the state at Read, and Save may then create it. Anything
        // else is kept from being overwritten.
        if (Database::FileNumber(file) && std::filesystem::file_size(file, unknown) > 0) state = State::Unreadable;
    }
}

// Answers what the file holds.
KeyStore::Values KeyStore::Open() {
    Values held;
    database = Database::OpenOrReplace(file, [&held](Database& opened) {
        // The value column has no type, so SQLite converts nothing and integers, floats and texts
        // come back as the kind they were stored as.
        opened.Run("CREATE TABLE IF NOT EXISTS settings (key TEXT PRIMARY KEY, value) WITHOUT ROWID");
        // This function runs again after a damaged attempt, which may have left some rows here.
        held.clear();
        for (auto& row : opened.Run("SELECT key, value FROM settings")) {
            Value value = std::numeric_limits<float>::quiet_NaN();   // kept as null
            if (const auto* integer = std::get_if<std::int64_t>(&row[1])) value = static_cast<std::int32_t>(*integer);
            if (const auto* number = std::get_if<double>(&row[1])) value = static_cast<float>(*number);
            if (auto* text = std::get_if<std::string>(&row[1])) value = std::move(*text);
            held.emplace(std::get<std::string>(row[0]), std::move(value));
        }
    });
    // Taken after opening, because OpenOrReplace may have put a new file in place.
    openedFile = Database::FileNumber(file);
    return held;
}

void KeyStore::Write() {
    database->Transaction([this] {
        // Comes before the changed keys, or it would delete the values set since DeleteAll.
        if (cleared) database->Run("DELETE FROM settings");
        for (const auto& key : changed) {
            const auto found = values.find(key);
            // A changed key without a value is one that was deleted.
            if (found == values.end()) {
                database->Run("DELETE FROM settings WHERE key = ?", {key});
                continue;
            }
            // SQLite holds 1 and 1.0 to be equal, so the statement below compares the types too;
            // otherwise a change from integer to float would be lost. IS NOT also works with null,
            // which is how NaN is stored.
            DatabaseValue value;
            if (const auto* integer = std::get_if<std::int32_t>(&found->second)) value = static_cast<std::int64_t>(*integer);
            if (const auto* number = std::get_if<float>(&found->second)) value = static_cast<double>(*number);
            if (const auto* text = std::get_if<std::string>(&found->second)) value = *text;
            // What stands there already is not written again.
            database->Run(
                "INSERT INTO settings VALUES (?, ?) ON CONFLICT (key) DO UPDATE SET value = excluded.value "
                "WHERE typeof(value) <> typeof(excluded.value) OR value IS NOT excluded.value",
                {key, value});
        }
    });
    changed.clear();
    cleared = false;
}

}   // namespace engine
