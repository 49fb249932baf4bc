// Where the practice server's records lie: one SQLite file, one row of JSON for each player, account and shared thing.
// What `write` has returned from outlives the process, however that ends. Beside it lies a copy of the day.
#pragma once
#include <functional>
#include <memory>
#include <optional>
#include <span>
#include <stdexcept>
#include <string>

struct sqlite3;

// The store can't be opened, read or written. It is left as it is; the text is for the player.
struct StoreFault : std::runtime_error {
  explicit StoreFault(const std::string& why, std::string damagedFile = {})
      : runtime_error(why), damaged(std::move(damagedFile)) {}
  std::string damaged;  // the store's file, if that is the cause and there is a copy to go on from
};
// Sets that file aside and puts its copy in its place.
bool returnToCopy(const std::string& damaged);

class RecordStore {
 public:
  static constexpr const char* kInMemory = ":memory:";  // as a path: for tests that keep nothing
  // Nobody else can open the file while this lives.
  explicit RecordStore(std::string path);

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
  void keepCopy() const;  // in place of the former one
  enum Cause { Elsewhere, Damage };
  [[noreturn]] void fail(const std::string& why, Cause cause = Elsewhere) const;

 private:
  class Statement;
  void check(int result) const;

  const std::string path_;
  std::unique_ptr<sqlite3, int (*)(sqlite3*)> base_;
  long long rowsWritten_ = 0;
};
