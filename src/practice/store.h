// Where the practice server's records lie: one SQLite file, one row of JSON for each player, account and shared thing.
// What `write` has returned from outlives the process, however that ends. Beside it lies a copy.
#pragma once
#include <functional>
#include <future>
#include <memory>
#include <optional>
#include <span>
#include <stdexcept>
#include <string>
#include <utility>

struct sqlite3;

// The store can't be opened, read or written. It is left as it is.
struct StoreFault : std::runtime_error {
  enum Cause { Damaged, Gone, InUse, FromLaterVersion, NoAccess, NoRoom, Other };
  StoreFault(Cause cause, const std::string& file, const std::string& why)
      : runtime_error("The saved game " + file + " can't be used: " + why + "."), cause(cause), file(file) {}
  bool isLost() const { return cause == Damaged || cause == Gone; }  // the two functions below help
  Cause cause;
  std::string file;
};
// Whether there is a copy that a game can go on from.
bool hasSoundCopy(const std::string& file);
double copyTime(const std::string& file);  // when it was made; 0 without one
// The copy takes the place of a store that is lost, or nothing does, and the next start begins anew. Whatever stood
// there is set aside. Both only give files other names, and throw a StoreFault when they can't.
void returnToCopy(const std::string& file);
void beginAnew(const std::string& file);
// What the player has answered to that fault. He may have taken his time: `open` comes first, since the file may be
// back by now, or another start have gone on with the game.
void openAfter(const StoreFault& asked, void (*mend)(const std::string& file), const std::function<void()>& open);

class RecordStore {
 public:
  static constexpr const char* kInMemory = ":memory:";  // as a path: for tests that keep nothing
  // Nobody else can open the file while this lives.
  explicit RecordStore(std::string path);
  ~RecordStore();

  struct Row {
    std::string_view kind;
    long long id{};
    std::string text;
  };
  std::optional<std::string> read(std::string_view kind, long long id) const;
  void readAll(std::string_view kind, const std::function<void(long long id, std::string_view text)>& take) const;
  void write(std::span<const Row> rows);  // all of them, or none

  long long rowsWritten() const { return rowsWritten_; }
  void run(const char* sql) const;
  // Copies the store, some pages at each call of `tend`, and what is written meanwhile. Once it is whole it takes the
  // place of the former copy.
  void beginCopy();
  bool lacksCopy() const { return lacksCopy_; }  // and none has been begun
  // The copy could not be renewed: told once, until one can.
  bool takeCopyFault() { return std::exchange(isCopyFaultUntold_, false); }
  // Now and then: once a second it brings what is written to the disk. Only another thread waits for that.
  void tend();
  [[noreturn]] void fail(StoreFault::Cause cause, const std::string& why) const { throw StoreFault(cause, path_, why); }

 private:
  class Statement;
  class Copying;
  class Guard;
  using Base = std::unique_ptr<sqlite3, int (*)(sqlite3*)>;
  void check(int result) const;

  void open();
  void connect(Base& base);
  void copyOn();
  void beginNewLog();
  void setLogWaiting(bool waits);

  const std::string path_;
  std::unique_ptr<Guard> guard_;
  Base base_, logKeeper_;  // the second for the thread that works the log in
  std::unique_ptr<Copying> copying_;
  bool lacksCopy_ = false, isCopyOld_ = false, isCopyFaultUntold_ = false;
  bool isLogNew_ = false;
  int logPages_ = 0;  // written since the disk was last told to keep them
  double keptAt_ = 0;
  long long rowsWritten_ = 0;
  std::future<bool> logWork_;          // true when nothing is left in the log
  std::future<std::string> copyWork_;  // gives what has gone wrong
};
