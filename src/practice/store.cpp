#include "practice/store.h"

#include <sqlite3.h>

#include <filesystem>

#include "engine/files.h"
#include "engine/log.h"

namespace fs = std::filesystem;

namespace {
constexpr int kStoreFormat = 1;
std::string copyOf(const std::string& file) { return file + ".copy"; }
std::string unfinishedCopyOf(const std::string& file) { return copyOf(file) + ".new"; }
}  // namespace

bool hasCopy(const std::string& file) {
  std::error_code error;
  return fs::exists(copyOf(file), error);
}

void removeCopy(const std::string& file) {
  std::error_code error;
  fs::remove(copyOf(file), error);
}

void returnToCopy(const std::string& file) {
  const std::string aside = file + ".damaged", fresh = file + ".new";
  std::error_code error;
  fs::copy_file(file, aside, fs::copy_options::overwrite_existing, error);
  // Its log belongs to it: beside the copy it would spoil that, too.
  for (const char* log : {"-wal", "-shm"}) {
    fs::remove(aside + log, error);
    fs::rename(file + log, aside + log, error);
  }
  // Until the last moment there is something that says what has happened, and not a game that begins anew.
  if (!hasCopy(file))
    fs::remove(file, error);
  else if (fs::copy_file(copyOf(file), fresh, fs::copy_options::overwrite_existing, error))
    fs::rename(fresh, file, error);
}

class RecordStore::Statement {
 public:
  Statement(const RecordStore& store, const char* sql) : store_(store) {
    store.check(sqlite3_prepare_v2(store.base_.get(), sql, -1, &statement_, nullptr));
  }
  ~Statement() { sqlite3_finalize(statement_); }
  Statement(const Statement&) = delete;

  // The values of its gaps, in their order. Texts must outlive the statement.
  Statement& operator<<(std::string_view text) {
    store_.check(sqlite3_bind_text64(statement_, ++gap_, text.data(), text.size(), SQLITE_STATIC, SQLITE_UTF8));
    return *this;
  }
  Statement& operator<<(long long number) {
    store_.check(sqlite3_bind_int64(statement_, ++gap_, number));
    return *this;
  }

  bool nextRow() {
    const int result = sqlite3_step(statement_);
    if (result != SQLITE_ROW && result != SQLITE_DONE) store_.check(result);
    return result == SQLITE_ROW;
  }
  long long number(int column) const { return sqlite3_column_int64(statement_, column); }
  std::string_view text(int column) const {
    const auto* bytes = static_cast<const char*>(sqlite3_column_blob(statement_, column));
    return {bytes, static_cast<size_t>(sqlite3_column_bytes(statement_, column))};
  }

 private:
  const RecordStore& store_;
  sqlite3_stmt* statement_ = nullptr;
  int gap_ = 0;
};

class RecordStore::Copying {
 public:
  Copying(sqlite3* store, const std::string& file) {
    sqlite3* opened = nullptr;
    sqlite3_open(file.c_str(), &opened);
    base_.reset(opened);
    sqlite3_exec(opened, "PRAGMA synchronous = OFF", nullptr, nullptr, nullptr);
    work_.reset(sqlite3_backup_init(opened, "main", store, "main"));
  }
  // SQLITE_OK while there is more to do, SQLITE_DONE at the end.
  int goOn() {
    constexpr int pages = 64;  // about a millisecond: a frame waits for it
    return work_ ? sqlite3_backup_step(work_.get(), pages) : sqlite3_errcode(base_.get());
  }
  // A store that has been spoilt since it was opened must not spoil its copy.
  bool isSound() {
    work_.reset();
    bool isSound = false;
    const auto read = [](void* sound, int, char** values, char**) {
      *static_cast<bool*>(sound) = values[0] == std::string_view("ok");
      return 0;
    };
    sqlite3_exec(base_.get(), "PRAGMA quick_check(1)", read, &isSound, nullptr);
    return isSound;
  }

 private:
  std::unique_ptr<sqlite3, int (*)(sqlite3*)> base_{nullptr, sqlite3_close};
  std::unique_ptr<sqlite3_backup, int (*)(sqlite3_backup*)> work_{nullptr, sqlite3_backup_finish};
};

RecordStore::~RecordStore() = default;
RecordStore::RecordStore(std::string path) : path_(std::move(path)), base_(nullptr, sqlite3_close) {
  if (path_ != kInMemory) {
    std::error_code error;
    if (!fs::exists(path_, error) && hasCopy(path_)) fail(StoreFault::Gone, "it is gone");  // its copy would be next
    appendFile(path_, "");  // made by the base itself, anybody could read it
  }
  sqlite3* base = nullptr;
  const int opened = sqlite3_open(path_.c_str(), &base);
  base_.reset(base);
  check(opened);
  // The log is with the system when a write returns, and is not waited for any further: a frame has no time for disks.
  run("PRAGMA locking_mode = EXCLUSIVE; PRAGMA journal_mode = WAL; PRAGMA synchronous = NORMAL; BEGIN EXCLUSIVE");
  const long long format = [this] {
    Statement version(*this, "PRAGMA user_version");
    return version.nextRow() ? version.number(0) : 0;
  }();
  if (format > kStoreFormat) fail(StoreFault::FromLaterVersion, "a later version of the game has written it");
  if (format == 0) {
    run("CREATE TABLE records (kind TEXT NOT NULL, id INTEGER NOT NULL, json TEXT NOT NULL, PRIMARY KEY (kind, id))");
    run(("PRAGMA user_version = " + std::to_string(kStoreFormat)).c_str());
  }
  run("COMMIT");
  // A bad page that is read only now and then would otherwise be found in the middle of a game.
  Statement pages(*this, "PRAGMA quick_check(1)");
  if (pages.nextRow() && pages.text(0) != "ok") fail(StoreFault::Damaged, "it is damaged");
}

void RecordStore::check(int result) const {
  switch (result & 0xff) {
    case SQLITE_OK:
      return;
    case SQLITE_BUSY:
      fail(StoreFault::InUse, "another start of the game or of its server has it open");
    case SQLITE_READONLY:
    case SQLITE_CANTOPEN:
    case SQLITE_IOERR:
      fail(StoreFault::NoAccess, "its folder can't be written to");
    case SQLITE_CORRUPT:
    case SQLITE_NOTADB:
      fail(StoreFault::Damaged, std::string("it is damaged (") + sqlite3_errmsg(base_.get()) + ")");
    default:
      fail(StoreFault::Other, sqlite3_errmsg(base_.get()));
  }
}

void RecordStore::beginCopy() {
  if (path_ == kInMemory) return;
  copying_.reset();
  const std::string fresh = unfinishedCopyOf(path_);
  std::error_code error;
  fs::remove(fresh, error);
  appendFile(fresh, "");  // for its owner only, as the store is
  copying_ = std::make_unique<Copying>(base_.get(), fresh);
}

void RecordStore::copyOn() {
  if (!copying_) return;
  const int result = copying_->goOn();
  if (result == SQLITE_OK) return;
  const bool isWhole = result == SQLITE_DONE && copying_->isSound();
  copying_.reset();
  std::error_code error;
  if (isWhole) fs::rename(unfinishedCopyOf(path_), copyOf(path_), error);
  if (!isWhole || error)
    warn("no copy of the saved game: " + (error ? error.message() : std::string(sqlite3_errstr(result))));
}

void RecordStore::run(const char* sql) const { check(sqlite3_exec(base_.get(), sql, nullptr, nullptr, nullptr)); }

std::optional<std::string> RecordStore::read(std::string_view kind, long long id) const {
  Statement select(*this, "SELECT json FROM records WHERE kind = ? AND id = ?");
  if (!(select << kind << id).nextRow()) return std::nullopt;
  return std::string(select.text(0));
}

void RecordStore::readAll(std::string_view kind, const std::function<void(long long, std::string_view)>& take) const {
  Statement select(*this, "SELECT id, json FROM records WHERE kind = ? ORDER BY id");
  for (select << kind; select.nextRow();) take(select.number(0), select.text(1));
}

void RecordStore::write(std::span<const Row> rows) {
  if (rows.empty()) return;
  int isGone = 0;
  sqlite3_file_control(base_.get(), "main", SQLITE_FCNTL_HAS_MOVED, &isGone);
  if (isGone) fail(StoreFault::Other, "it has been moved or removed");
  run("BEGIN");
  try {
    for (const Row& row : rows) {
      Statement put(*this, "INSERT INTO records VALUES (?, ?, ?) ON CONFLICT DO UPDATE SET json = excluded.json");
      (put << row.kind << row.id << row.text).nextRow();
    }
    run("COMMIT");
  } catch (const StoreFault&) {
    sqlite3_exec(base_.get(), "ROLLBACK", nullptr, nullptr, nullptr);
    throw;
  }
  rowsWritten_ += std::ssize(rows);
}
