#include "gamebase/table.h"

#include <numeric>

#include "engine/log.h"
#include "engine/vital_files.h"

// With an empty table play would go wrong, and what goes wrong is saved.
void DataFile::load() { read(needJson(std::string(path) + ".json")); }

namespace table_detail {
void logFallback(const char* path, int id) {
  const std::string_view file = path;
  warnOnce("can not find " + std::string(file.substr(file.find("qn_") + 3)) + ": " + numText(id));
}

std::vector<int> orderOf(const std::vector<Key>& keys) {
  std::vector<int> order(keys.size());
  std::iota(order.begin(), order.end(), 0);
  std::ranges::stable_sort(order, {}, [&](int row) { return keys[static_cast<size_t>(row)]; });
  return order;
}

void Index::finish() { std::ranges::stable_sort(entries_, {}, &Entry::key); }

// Every rule looks rows up, and no processor foresees which half of a table has them: so nothing branches on it.
int Index::find(Key key) const {
  const Entry* first = entries_.data();
  size_t count = entries_.size();
  while (count > 1) {
    const size_t half = count / 2;
    first += first[half - 1].key < key ? half : 0;
    count -= half;
  }
  return count == 1 && first->key == key ? first->row : -1;
}

std::pair<size_t, size_t> Index::range(Key from, Key to) const {
  const auto first = std::ranges::lower_bound(entries_, from, {}, &Entry::key);
  const auto last = std::ranges::lower_bound(entries_, to, {}, &Entry::key);
  if (first == last) return {0, 0};
  const auto start = static_cast<size_t>(first->row);
  return {start, start + static_cast<size_t>(last - first)};
}
}  // namespace table_detail
