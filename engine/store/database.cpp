/*
 * Wraps one SQLite connection and replaces files that turn out to be damaged. Run prepares, binds
 * and steps a statement and collects its rows; transactions and settings go through it as well.
 * SQLite errors met there become a DatabaseError, whose damaged flag steers OpenOrReplace: damage
 * makes it set files aside and start again, anything else goes straight to the caller.
 */
#include "engine/store/database.h"

#include <fcntl.h>
#include <sqlite3.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>

#include <utility>

#include "engine/base/log.h"

namespace engine {

namespace {

// Run can throw while a statement is open, and the destructor finalizes it on those ways out too.
// After a failed prepare the handle is null, which SQLite accepts.
struct Statement {
    ~Statement() { sqlite3_finalize(handle); }
    sqlite3_stmt* handle = nullptr;
};

int Bind(sqlite3_stmt* statement, int place, const DatabaseValue& value) {
    if (const auto* integer = std::get_if<std::int64_t>(&value)) return sqlite3_bind_int64(statement, place, *integer);
    if (const auto* number = std::get_if<double>(&value)) return sqlite3_bind_double(statement, place, *number);
    // SQLITE_STATIC means that SQLite does not copy the text. It has to outlive the statement,
    // which it does because Run's values last for the whole call.
    if (const auto* text = std::get_if<std::string>(&value))
        return sqlite3_bind_text64(statement, place, text->data(), text->size(), SQLITE_STATIC, SQLITE_UTF8);
    return sqlite3_bind_null(statement, place);
}

DatabaseValue Read(sqlite3_stmt* statement, int column) {
    switch (sqlite3_column_type(statement, column)) {
        case SQLITE_INTEGER: return static_cast<std::int64_t>(sqlite3_column_int64(statement, column));
        case SQLITE_FLOAT: return sqlite3_column_double(statement, column);
        case SQLITE_NULL: return {};
        // Text and blobs both become strings. For an empty blob SQLite gives a null pointer, which
        // std::string must not receive.
        default: {
            const auto* bytes = static_cast<const char*>(sqlite3_column_blob(statement, column));
            return std::string(bytes ? bytes : "", static_cast<std::size_t>(sqlite3_column_bytes(statement, column)));
        }
    }
}

// Keeps other processes from setting aside files of the same folder.
class FolderLock {
public:
    explicit FolderLock(const std::filesystem::path& folder) : handle(open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC)) {
        // Waits until any other holder lets go. Closing the handle releases the lock, and so does
        // the end of the process.
        if (handle >= 0) flock(handle, LOCK_EX);
    }
    ~FolderLock() {
        if (handle >= 0) close(handle);
    }
    FolderLock(const FolderLock&) = delete;
    FolderLock& operator=(const FolderLock&) = delete;

private:
    int handle;
};

// A file as it stood before it was opened and found to be damaged
struct Judged {
    explicit Judged(const std::filesystem::path& path) : file(Database::FileNumber(path)), journal(JournalOf(path)) {}

    // None when it is empty: that is what every file has while it is open.
    static std::uint64_t JournalOf(const std::filesystem::path& path) {
        std::error_code missing;
        const std::filesystem::path journal = path.string() + "-wal";
        // On failure file_size answers the largest number there is, which is above 0, so the error
        // code has to be checked as well.
        return std::filesystem::file_size(journal, missing) > 0 && !missing ? Database::FileNumber(journal) : 0;
    }

    const std::uint64_t file, journal;
};

// With a journal, the journal moves away and the file is only copied, so the next attempt tries
// the file alone. Without one, the file itself moves and the next attempt creates a new one. For
// example, save.db becomes save.damaged-1.db, or save.damaged-2.db when the first name is taken.
void SetAside(const std::filesystem::path& file, const Judged& judged, const char* reason) {
    const FolderLock lock(file.parent_path());
    const bool hadJournal = judged.journal != 0;
    // Both numbers were taken before the file was opened. If one has changed, the caller simply
    // tries again with what stands there now.
    if (Database::FileNumber(file) != judged.file || (hadJournal && Judged::JournalOf(file) != judged.journal))
        return;   // another process was quicker

    std::filesystem::path aside;
    // The first round has to run whatever happens, because aside is still empty then.
    for (int number = 1; number == 1 || std::filesystem::exists(aside); ++number)
        aside = file.parent_path() / Format("{0}.damaged-{1}{2}", file.stem().string(), number, file.extension().string());
    std::error_code failed;
    // These go before the file does, so that a new file under the old name does not meet the old
    // journal. A part that is not there only sets the error code.
    for (const char* part : {"-wal", "-shm"}) std::filesystem::rename(file.string() + part, aside.string() + part, failed);
    if (hadJournal) std::filesystem::copy_file(file, aside, failed);
    else std::filesystem::rename(file, aside, failed);
    Log::Error(hadJournal ? "{0} and its journal do not go together ({1}). Both were set aside as {2}; the file goes on alone."
                          : "{0} is damaged ({1}). It was set aside as {2}.",
               file.string(), reason, aside.filename().string());
}

}   // namespace

std::uint64_t Database::FileNumber(const std::filesystem::path& file) {
    struct stat found;
    return stat(file.c_str(), &found) == 0 ? found.st_ino : 0;
}

std::unique_ptr<Database> Database::OpenOrReplace(const std::filesystem::path& file, const std::function<void(Database&)>& prepare) {
    std::error_code failed;   // shows when the file is opened
    std::filesystem::create_directories(file.parent_path(), failed);
    // At worst a file with a journal fails in attempt 0, fails alone in attempt 1 and is replaced
    // by a new one in attempt 2. Damage in attempt 3 goes to the caller.
    for (int attempt = 0;; ++attempt) {
        const Judged judged(file);
        try {
            auto opened = std::make_unique<Database>(file);
            // The 1 stops the check at the first problem. The answer is one row with one text,
            // "ok" for a sound file.
            const auto verdict = std::get<std::string>(opened->Run("PRAGMA integrity_check(1)").at(0).at(0));
            if (verdict != "ok") opened->Fail(verdict, true);
            // May run once per attempt, so it must not build on what an earlier call left behind.
            prepare(*opened);
            return opened;
        } catch (const DatabaseError& error) {
            if (!error.damaged || attempt == 3) throw;
            SetAside(file, judged, error.what());
        }
    }
}

Database::Database(const std::filesystem::path& file) {
    try {
        try {
            Open(file, "PRAGMA locking_mode = NORMAL");
        } catch (const DatabaseError&) {
            if (sqlite3_errcode(handle) != SQLITE_IOERR) throw;
            // Processes that share a file need room for that on the disk. When it is full, one alone can still read.
            Open(file, "PRAGMA locking_mode = EXCLUSIVE");
        }
        // A damaged header can say that newer programs alone may write.
        if (sqlite3_db_readonly(handle, "main") == 1 && access(file.c_str(), W_OK) == 0) throw DatabaseError("it takes no changes", true);
    } catch (...) {
        // A constructor that throws does not get its destructor run, so the connection is closed
        // here.
        sqlite3_close_v2(handle);
        throw;
    }
}

void Database::Open(const std::filesystem::path& file, std::string_view locking) {
    // The constructor may call this a second time, and the first connection must not be left open.
    sqlite3_close_v2(std::exchange(handle, nullptr));
    constexpr int kHow = SQLITE_OPEN_READWRITE | SQLITE_OPEN_CREATE | SQLITE_OPEN_NOMUTEX;
    if (sqlite3_open_v2(file.c_str(), &handle, kHow, nullptr) != SQLITE_OK) Fail();
    // Waits up to five seconds for another process's lock before the statement fails.
    sqlite3_busy_timeout(handle, 5000);
    // Has to come before the journal mode: in exclusive locking SQLite keeps the journal's index
    // in its own memory and needs no -shm file.
    Run(locking);
    Run("PRAGMA journal_mode = WAL");   // one wait for the disk a save, not three
    Run("PRAGMA synchronous = FULL");
}

Database::~Database() { sqlite3_close_v2(handle); }

std::vector<Database::Row> Database::Run(std::string_view text, std::initializer_list<DatabaseValue> values) {
    Statement statement;
    // Only the first statement in the text is compiled; whatever follows it is ignored.
    if (sqlite3_prepare_v2(handle, text.data(), static_cast<int>(text.size()), &statement.handle, nullptr) != SQLITE_OK) Fail();
    int place = 0;
    // SQLite counts the question marks from 1, hence the increment before use.
    for (const auto& value : values)
        if (Bind(statement.handle, ++place, value) != SQLITE_OK) Fail();

    std::vector<Row> rows;
    for (;;) {
        const int step = sqlite3_step(statement.handle);
        if (step == SQLITE_DONE) return rows;
        if (step != SQLITE_ROW) Fail();
        auto& row = rows.emplace_back();
        for (int column = 0; column < sqlite3_column_count(statement.handle); ++column) row.push_back(Read(statement.handle, column));
    }
}

// Goes past Run, which throws: in a noexcept function that would end the program, and Transaction
// still has the first error to pass on.
void Database::RollBack() noexcept {
    // Grave errors have rolled back by themselves.
    if (!sqlite3_get_autocommit(handle)) sqlite3_exec(handle, "ROLLBACK", nullptr, nullptr, nullptr);
}

void Database::EmptyJournal() { Run("PRAGMA wal_checkpoint(TRUNCATE)"); }

void Database::Fail() {
    const int code = sqlite3_errcode(handle);
    // SQLITE_ERROR counts as damage because a file with other tables shows itself by statements
    // that do not compile, such as a SELECT of a missing column. A full disk or a lock held too
    // long does not count.
    Fail(sqlite3_errmsg(handle), code == SQLITE_CORRUPT || code == SQLITE_NOTADB || code == SQLITE_ERROR);
}

void Database::Fail(const std::string& reason, bool damaged) {
    // A damaged file stays as it was found, with its journal beside it.
    if (damaged) sqlite3_db_config(handle, SQLITE_DBCONFIG_NO_CKPT_ON_CLOSE, 1, nullptr);
    throw DatabaseError(reason, damaged);
}

}   // namespace engine
