#pragma once
#include <cstdint>
#include <filesystem>
#include <functional>
#include <initializer_list>
#include <memory>
#include <stdexcept>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

struct sqlite3;

namespace engine {

using DatabaseValue = std::variant<std::monostate, std::int64_t, double, std::string>;   // the first is null

struct DatabaseError : std::runtime_error {
    DatabaseError(const std::string& text, bool damaged) : std::runtime_error(text), damaged(damaged) {}
    bool damaged;   // the file is broken or holds something else: trying again does not help
};

// An SQLite file, for one thread. What a transaction has written is on the disk when it returns, whatever
// happens to the process or the machine. Several processes may use one file.
class Database {
public:
    explicit Database(const std::filesystem::path& file);   // throws DatabaseError, as all others do
    // A damaged file is set aside under another name, and a new one takes its place; but first it is tried without its
    // journal, which may be that of a file that stood here before. `prepare` makes the tables and reads what is needed at
    // once: what it cannot use counts as damage too.
    static std::unique_ptr<Database> OpenOrReplace(const std::filesystem::path& file, const std::function<void(Database&)>& prepare);
    static std::uint64_t FileNumber(const std::filesystem::path& file);   // tells whether another file has taken its place; 0 without one
    ~Database();
    Database(const Database&) = delete;
    Database& operator=(const Database&) = delete;

    using Row = std::vector<DatabaseValue>;
    // Runs one statement with its values bound to the question marks, and answers its rows.
    std::vector<Row> Run(std::string_view statement, std::initializer_list<DatabaseValue> values = {});

    // All that `work` writes is kept, or nothing when it throws.
    template <class F> void Transaction(F&& work) {
        Run("BEGIN IMMEDIATE");
        try {
            work();
            Run("COMMIT");
        } catch (...) {
            RollBack();
            throw;
        }
    }

    // The same without waiting for the disk: the process may end, but a machine that fails takes the latest of it along.
    template <class F> void QuickTransaction(F&& work) {
        Run("PRAGMA synchronous = NORMAL");
        try {
            Transaction(work);
        } catch (...) {
            Run("PRAGMA synchronous = FULL");
            throw;
        }
        Run("PRAGMA synchronous = FULL");
    }

    // What was written last moves from the journal beside the file into the file, which is then whole by itself.
    void EmptyJournal();

private:
    void Open(const std::filesystem::path& file, std::string_view locking);
    void RollBack() noexcept;
    [[noreturn]] void Fail();
    [[noreturn]] void Fail(const std::string& reason, bool damaged);

    sqlite3* handle = nullptr;
};

}   // namespace engine
