#include "practice/store.h"

#include <sqlite3.h>

#include <filesystem>

#include <fcntl.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>

#include "engine/background.h"
#include "engine/clock.h"
#include "engine/encoding.h"
#include "engine/files.h"
#include "engine/log.h"

namespace fs = std::filesystem;

namespace {
constexpr int kStoreFormat = 1;
constexpr const char* kHasPlayers = "SELECT EXISTS (SELECT * FROM records WHERE kind = 'player')";
constexpr int kLongLog = 1000;       // pages: what the base itself holds for long
constexpr int kEndlessLog = 20'000;  // 80 MB: then a frame may wait
std::string copyOf(const std::string& file) { return file + ".copy"; }
std::string unfinishedCopyOf(const std::string& file) { return copyOf(file) + ".new"; }
std::string logOf(const std::string& file) { return file + "-wal"; }
std::string firstStartOf(const std::string& file) { return file + ".begun"; }  // there while a new store is made

bool isThere(const std::string& file) {
  std::error_code error;
  return fs::exists(file, error);
}
bool isEmpty(const std::string& file) {
  std::error_code error;
  const auto size = fs::file_size(file, error);
  return error || size == 0;
}

// Its log belongs to it: beside another store it would spoil that.
void setStoreAside(const std::string& file) {
  std::string aside = file + ".old";
  while (isThere(aside) || isThere(logOf(aside))) aside += "+";
  std::error_code error;
  if (isThere(file)) fs::rename(file, aside, error);
  if (!error && isThere(logOf(file))) fs::rename(logOf(file), logOf(aside), error);
  if (error) throw StoreFault(StoreFault::NoAccess, file, error.message());
}

// Whether somebody can go on playing from it. It is read as it lies, and nothing is made beside it.
bool isPlayable(const std::string& file) {
  sqlite3* opened = nullptr;
  sqlite3_open_v2(("file:" + urlencode(file) + "?immutable=1").c_str(), &opened, SQLITE_OPEN_READONLY | SQLITE_OPEN_URI,
                  nullptr);
  const std::unique_ptr<sqlite3, int (*)(sqlite3*)> base(opened, sqlite3_close);
  std::string answers;
  const auto note = [](void* all, int, char** values, char**) {
    *static_cast<std::string*>(all) += values[0];
    return 0;
  };
  for (const char* question : {"PRAGMA quick_check(1)", kHasPlayers})
    sqlite3_exec(opened, question, note, &answers, nullptr);
  return answers == "ok1";
}

bool bringToDisk(const std::string& file) {
  const int opened = ::open(file.c_str(), O_RDONLY | O_CLOEXEC);
  const bool isKept = opened >= 0 && ::fsync(opened) == 0;
  if (opened >= 0) ::close(opened);
  return isKept;
}

// A store that has been spoilt since it was opened must not spoil its copy.
std::string replaceCopy(const std::string& file) {
  const std::string fresh = unfinishedCopyOf(file);
  if (!isPlayable(fresh)) return "it would be damaged";
  std::error_code error;
  if (bringToDisk(fresh)) fs::rename(fresh, copyOf(file), error);
  return isThere(fresh) ? "the disk refuses" : "";
}
}  // namespace

bool hasSoundCopy(const std::string& file) { return isPlayable(copyOf(file)); }
double copyTime(const std::string& file) {
  struct stat copy {};
  return ::stat(copyOf(file).c_str(), &copy) == 0 ? double(copy.st_mtime) : 0;
}

void returnToCopy(const std::string& file) {
  setStoreAside(file);
  std::error_code error;
  fs::rename(copyOf(file), file, error);
  if (error) throw StoreFault(StoreFault::NoAccess, file, error.message());
}

void beginAnew(const std::string& file) {
  setStoreAside(file);
  setStoreAside(copyOf(file));
}

void openAfter(const StoreFault& asked, void (*mend)(const std::string& file), const std::function<void()>& open) {
  try {
    return open();
  } catch (const StoreFault& now) {
    if (now.cause != asked.cause) throw;
  }
  mend(asked.file);
  open();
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

 private:
  std::unique_ptr<sqlite3, int (*)(sqlite3*)> base_{nullptr, sqlite3_close};
  std::unique_ptr<sqlite3_backup, int (*)(sqlite3_backup*)> work_{nullptr, sqlite3_backup_finish};
};

// It outlives the base: when a file is closed, the system forgets other locks that this process has on it.
class RecordStore::Guard {
 public:
  ~Guard() {
    if (file_ >= 0) ::close(file_);
  }
  bool take(const std::string& path) {
    file_ = ::open(path.c_str(), O_RDONLY | O_CLOEXEC);
    return ::flock(file_, LOCK_EX | LOCK_NB) == 0 || errno != EWOULDBLOCK;
  }

 private:
  int file_ = -1;
};

RecordStore::~RecordStore() = default;
RecordStore::RecordStore(std::string path)
    : path_(std::move(path)),
      guard_(std::make_unique<Guard>()),
      base_(nullptr, sqlite3_close),
      logKeeper_(nullptr, sqlite3_close) {
  if (path_ == kInMemory) {
    open();
    return;
  }
  // A new game would begin in its place, and the copy would be next. The base would delete the log, too.
  lacksCopy_ = !isThere(copyOf(path_));
  const bool isBegun = isEmpty(path_) && isThere(firstStartOf(path_));  // the very first start was cut off
  const bool isNew = (!isThere(path_) || isBegun) && lacksCopy_ && isEmpty(logOf(path_));
  if (!isNew && isEmpty(path_)) fail(StoreFault::Gone, "it is gone");
  if (isNew) appendFile(firstStartOf(path_), "");
  appendFile(path_, "");  // made by the base itself, anybody could read it
  try {
    if (!guard_->take(path_)) check(SQLITE_BUSY);
    open();
    std::error_code error;
    fs::remove(firstStartOf(path_), error);
  } catch (const StoreFault& fault) {
    base_.reset();
    std::error_code error;
    if (isNew && fault.cause != StoreFault::InUse)  // the next start would miss what was in it
      for (const std::string& file : {path_, logOf(path_), firstStartOf(path_)}) fs::remove(file, error);
    throw;
  }
}

// So opened it is this process's alone, and its log can be looked after by another thread.
void RecordStore::connect(Base& base) {
  sqlite3* opened = nullptr;
  const int result = sqlite3_open_v2(path_.c_str(), &opened, SQLITE_OPEN_READWRITE | SQLITE_OPEN_CREATE, "unix-excl");
  base.reset(opened);
  check(result);
}

void RecordStore::open() {
  connect(base_);
  sqlite3* const base = base_.get();
  // Closing would delete a log that can't be read. One that can is worked in once the store is in use.
  sqlite3_db_config(base, SQLITE_DBCONFIG_NO_CKPT_ON_CLOSE, int(!isEmpty(logOf(path_))), nullptr);
  // The log is with the system when a write returns, and is not waited for any further: a frame has no time for disks.
  run("PRAGMA journal_mode = WAL; PRAGMA synchronous = NORMAL; BEGIN EXCLUSIVE");
  const auto ask = [this](const char* question) {
    Statement answer(*this, question);
    return answer.nextRow() ? answer.number(0) : 0;
  };
  const long long format = ask("PRAGMA user_version");
  if (format > kStoreFormat) fail(StoreFault::FromLaterVersion, "a later version of the game has written it");
  // Who has a copy has played: it was in a log that is lost.
  const bool isPlayed = format > 0 && ask(kHasPlayers);
  if (!isPlayed && isThere(copyOf(path_))) fail(StoreFault::Gone, "it is gone");
  if (format == 0) {
    run("CREATE TABLE records (kind TEXT NOT NULL, id INTEGER NOT NULL, json TEXT NOT NULL, PRIMARY KEY (kind, id))");
    run(("PRAGMA user_version = " + std::to_string(kStoreFormat)).c_str());
  }
  run("COMMIT");
  // A bad page that is read only now and then would otherwise be found in the middle of a game.
  Statement pages(*this, "PRAGMA quick_check(1)");
  if (pages.nextRow() && pages.text(0) != "ok") fail(StoreFault::Damaged, "it is damaged");
  const auto noteLog = [](void* logPages, sqlite3*, const char*, int count) {
    *static_cast<int*>(logPages) = count;
    return SQLITE_OK;
  };
  sqlite3_wal_hook(base, noteLog, &logPages_);  // in place of the base's own, which waits for the disk within a write
  sqlite3_db_config(base, SQLITE_DBCONFIG_NO_CKPT_ON_CLOSE, 0, nullptr);
  if (path_ != kInMemory) connect(logKeeper_);
}

void RecordStore::check(int result) const {
  switch (result & 0xff) {
    case SQLITE_OK:
      return;
    case SQLITE_BUSY:
      fail(StoreFault::InUse, "another start of the game or of its server has it open");
    case SQLITE_FULL:
      fail(StoreFault::NoRoom, "the disk is full");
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
  lacksCopy_ = copyWork_.valid();  // the one before is still on its way to the disk
  if (path_ == kInMemory || lacksCopy_) return;
  copying_.reset();
  const std::string fresh = unfinishedCopyOf(path_);
  std::error_code error;
  fs::remove(fresh, error);
  appendFile(fresh, "");  // for its owner only, as the store is
  copying_ = std::make_unique<Copying>(base_.get(), fresh);
  copyOn();
}

void RecordStore::copyOn() {
  const auto tell = [this](const std::string& fault) {
    warn("no copy of the saved game: " + fault);
    isCopyFaultUntold_ |= !std::exchange(isCopyOld_, true);
    std::error_code error;
    fs::remove(unfinishedCopyOf(path_), error);
  };
  if (isReady(copyWork_)) {
    const std::string fault = copyWork_.get();
    fault.empty() ? void(isCopyOld_ = false) : tell(fault);
  }
  const int result = copying_ ? copying_->goOn() : SQLITE_OK;
  if (result == SQLITE_OK) return;
  copying_.reset();
  if (result == SQLITE_DONE)
    copyWork_ = inBackground([path = path_] { return replaceCopy(path); });
  else
    tell(sqlite3_errstr(result));
}

void RecordStore::tend() {
  copyOn();
  if (isReady(logWork_) && ((logWork_.get() && logPages_ == 0) || logPages_ > kEndlessLog)) beginNewLog();
  if (path_ == kInMemory || logPages_ == 0 || os_timenow() - keptAt_ < 1 || logWork_.valid()) return;
  keptAt_ = os_timenow();
  logWork_ = inBackground([this, isLong = std::exchange(logPages_, 0) >= kLongLog] {
    bringToDisk(logOf(path_));
    int pages = 0, workedIn = -1;
    if (isLong) sqlite3_wal_checkpoint_v2(logKeeper_.get(), nullptr, SQLITE_CHECKPOINT_PASSIVE, &pages, &workedIn);
    return pages == workedIn;
  });
}

// The base would write over the old log and wait for the disk first, lest it mix the two. An empty one can't be mixed.
void RecordStore::beginNewLog() {
  sqlite3_wal_checkpoint_v2(base_.get(), nullptr, SQLITE_CHECKPOINT_TRUNCATE, nullptr, nullptr);
  if (!isEmpty(logOf(path_))) return;
  logPages_ = 0;
  setLogWaiting(false);
}
void RecordStore::setLogWaiting(bool waits) {
  run(waits ? "PRAGMA synchronous = NORMAL" : "PRAGMA synchronous = OFF");
  isLogNew_ = !waits;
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
  if (isLogNew_) setLogWaiting(true);
}
