// Lists of records that each have a key, and how the server changes them.
#pragma once
#include <algorithm>
#include <type_traits>
#include <vector>

#include "engine/lists.h"
#include "gamebase/record.h"

template <class T>
using KeyOf = std::remove_cvref_t<decltype(std::declval<const T&>().key())>;

template <class T>
struct ListChange {
  std::vector<T> Update;  // whole records, new or replaced
  std::vector<KeyOf<T>> Del;
  FIELDS(Update, Del)
};

// The first record with that key, or nothing. It stays where it is until the list changes: keep keys, not pointers.
template <class T>
const T* findByKey(const std::vector<T>& list, const KeyOf<T>& key) {
  return findIn(list, key, [](const T& record) -> decltype(auto) { return record.key(); });
}

template <class T>
void eraseByKey(std::vector<T>& list, const KeyOf<T>& key) {
  if (const T* found = findByKey(list, key)) list.erase(list.begin() + (found - list.data()));
}

// Records that change move to the end: the latest ones stand last.
template <class T>
void upsert(std::vector<T>& list, T record) {
  eraseByKey(list, record.key());
  list.push_back(std::move(record));
}

template <class T>
void applyChange(std::vector<T>& list, ListChange<T> change) {
  for (T& record : change.Update) upsert(list, std::move(record));
  for (const auto& key : change.Del) eraseByKey(list, key);
}
