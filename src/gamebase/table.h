// Game data: a file under config/ for each table, a line here for each file.
//
// A table is a struct for its rows and one global object, declared in a header and made in the .cpp beside it (what
// reads a row takes the compiler seconds, so it is made in one place only):
//
//   struct ArenaDay {
//     int rank{};
//     Text name;                          // the file holds the key, it reads as the text of the language in use
//     std::vector<Award> awardList;       // [[1, 2, 100], [2, 1001, 5]]
//     FIELDS(rank, name, awardList)
//   };
//   extern Table<ArenaDay> mxArenaDailyAwardTable;
//
//   Table<ArenaDay> mxArenaDailyAwardTable{"config/arena/qn_arenaDailyAwardCsv", sortedBy<&ArenaDay::rank>};
//
// The file is "config/arena/qn_arenaDailyAwardCsv.json": a list with one row a line, [ {"rank":1,"awardList":...}, ...
// ]. Add the object to kLoadOrder in gamecore/data_config.cpp. Then:
//
//   mxArenaDailyAwardTable.records          // all rows, in the order of the file unless it says otherwise
//   mxArenaDailyAwardTable.getRecord(3)     // const ArenaDay*, null when there is none
//
// After the file name comes what is special about the table, in the order in which it is to happen:
//
//   (nothing)                     getRecord(n) gives row n, counted from 1
//   by<&Row::id>                  the rows in the order of their ids; getRecord(id) gives the first row with that id,
//                                 getRecords(id) all of them
//   by<&Row::id, &Row::lvl>       getRecord(id, lvl); getRecords(id) gives all levels, getRecords(id, lvl) those rows
//   fallback(1)                   an id without a row gives row 1 and a line in the log
//   sortedBy<&Row::rank>, sortedBy<&Row::lvl, Descending>
//   source<EItemGetWayType::GetWay_Sign, &Row::award, ...>   its awards are sources of what they give
//   levelSource<GetWay_..., &Row::fid, &Row::id, &Row::awardList>  the same for the awards of a level
//   [](std::vector<Row>& rows) {...}   anything else: leave rows out, work something out once
//
// A table with look-ups of its own derives from Table:
//
//   struct HeroLevels : Table<HeroLevelRow> {
//     using Table::Table;
//     int getExp(int level, int count) const;
//   };
//   extern HeroLevels mxHeroLevelUpgradeTable;
//
// Settings that are one record and no list:
//
//   BaseTable<ArenaBase> kArenaBaseTable{"config/arena/qn_arenaBaseJson"};  // kArenaBaseTable->buyDiamond
//
// When their awards are sources too, a function after the path says so:
//
//   [](const VipBase& base) { addSource(EItemGetWayType::GetWay_Subscribe_1, base.dailyAward); }
#pragma once
#include <algorithm>
#include <span>

#include "gamebase/item_ways.h"
#include "gamebase/record.h"
#include "gamebase/text.h"

class DataFile {
 public:
  explicit DataFile(const char* path) : path(path) {}
  DataFile(const DataFile&) = delete;
  void load();
  virtual void read(const Json& data) = 0;
  // What a row of the file reads as, written again: it shows fields that the file has and the struct lacks.
  virtual Json reread(const Json& row) const = 0;

  const char* const path;  // without ".json"

 protected:
  ~DataFile() = default;
};

inline void addSource(EItemGetWayType way, const Award& award) {
  mxGetWayItemTable.addComonItem(award.id, way, award.type);
}
inline void addSource(EItemGetWayType way, const std::vector<Award>& awards) {
  for (const Award& award : awards) addSource(way, award);
}

template <Record T>
class BaseTable final : public DataFile {
 public:
  explicit BaseTable(const char* path, void (*loaded)(const T& record) = nullptr) : DataFile(path), loaded_(loaded) {}
  const T* operator->() const { return &record_; }
  const T& operator*() const { return record_; }
  void read(const Json& data) override {
    record_ = fromJson<T>(data);
    if (loaded_) loaded_(record_);
  }
  Json reread(const Json& row) const override { return toJson(fromJson<T>(row)); }

 private:
  T record_;
  void (*loaded_)(const T& record);
};

namespace table_detail {
using Key = long long;
constexpr Key keyOf(int first, int second = 0) { return Key{first} << 32 | static_cast<unsigned>(second); }

// Finds rows by key.
class Index {
 public:
  void clear() { entries_.clear(); }
  void add(Key key) { entries_.push_back({key, static_cast<int>(entries_.size())}); }
  void finish();
  int find(Key key) const;  // -1 when there is none
  // The rows whose keys lie in [from, to), which must stand together.
  std::pair<size_t, size_t> range(Key from, Key to) const;

 private:
  struct Entry {
    Key key;
    int row;
  };
  std::vector<Entry> entries_;
};

struct Fallback {
  int id;
};
template <auto... Fields>
struct By {};

void logFallback(const char* path, int id);

// Rows are sorted by their numbers: a sort of its own for each type of row would be half of what the compiler makes.
std::vector<int> orderOf(const std::vector<Key>& keys);
template <class Row>
void arrange(std::vector<Row>& rows, const std::vector<int>& order) {
  std::vector<Row> arranged;
  arranged.reserve(rows.size());
  for (const int row : order) arranged.push_back(std::move(rows[static_cast<size_t>(row)]));
  rows = std::move(arranged);
}

}  // namespace table_detail

template <auto... Fields>
inline constexpr table_detail::By<Fields...> by;
constexpr table_detail::Fallback fallback(int id) { return {id}; }

struct Descending : std::ranges::greater {};
template <auto Field, class Order = std::ranges::less>
inline constexpr auto sortedBy = [](auto& rows) { std::ranges::stable_sort(rows, Order{}, Field); };
template <EItemGetWayType Way, auto... Fields>
inline constexpr auto source = [](auto& rows) {
  for (const auto& row : rows) (addSource(Way, row.*Fields), ...);
};
template <EItemGetWayType Way, auto Chapter, auto Level, auto Awards>
inline constexpr auto levelSource = [](auto& rows) {
  for (const auto& row : rows)
    for (const Award& award : row.*Awards)
      mxGetWayItemTable.addItemNewWays(award.id, Way, row.*Chapter, row.*Level, award.type);
};

template <Record Row>
class Table : public DataFile {
 public:
  template <class... Options>
  explicit Table(const char* path, Options... options) : DataFile(path) {
    (use(options), ...);
  }

  const Row* getRecord(int id) const {
    const int row = find(table_detail::keyOf(id));
    if (row >= 0) return &rows_[static_cast<size_t>(row)];
    if (fallback_ == 0 || id == fallback_) return nullptr;
    table_detail::logFallback(path, id);
    return getRecord(fallback_);
  }
  const Row* getRecord(int first, int second) const {
    const int row = find(table_detail::keyOf(first, second));
    return row < 0 ? nullptr : &rows_[static_cast<size_t>(row)];
  }
  std::span<const Row> getRecords(int first) const {
    return between(table_detail::keyOf(first), table_detail::keyOf(first + 1));
  }
  std::span<const Row> getRecords(int first, int second) const {
    return between(table_detail::keyOf(first, second), table_detail::keyOf(first, second) + 1);
  }

  void read(const Json& data) override {
    RecordCodec<std::vector<Row>>::read(rows_, data);
    for (const Step step : steps_) step(rows_);
    index_.clear();
    for (const Row& row : rows_) index_.add(keyOf_ ? keyOf_(row) : table_detail::keyOf(int(&row - rows_.data()) + 1));
    index_.finish();
  }
  Json reread(const Json& row) const override { return toJson(fromJson<Row>(row)); }

 private:
  using Step = void (*)(std::vector<Row>& rows);
  std::vector<Row> rows_;
  std::vector<Step> steps_;
  table_detail::Key (*keyOf_)(const Row& row) = nullptr;
  int fallback_{};
  table_detail::Index index_;

  void use(Step step) { steps_.push_back(step); }
  void use(table_detail::Fallback fallback) { fallback_ = fallback.id; }
  template <auto... Fields>
  void use(table_detail::By<Fields...>) {
    keyOf_ = [](const Row& row) { return table_detail::keyOf(row.*Fields...); };
    use([](std::vector<Row>& rows) {
      std::vector<table_detail::Key> keys;
      for (const Row& row : rows) keys.push_back(table_detail::keyOf(row.*Fields...));
      table_detail::arrange(rows, table_detail::orderOf(keys));
    });
  }

  int find(table_detail::Key key) const { return index_.find(key); }
  std::span<const Row> between(table_detail::Key from, table_detail::Key to) const {
    const auto [first, last] = index_.range(from, to);
    return std::span(rows_).subspan(first, last - first);
  }

 public:
  const std::vector<Row>& records = rows_;
};
