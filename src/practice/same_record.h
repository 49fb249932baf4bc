// Records of one type are written in one order, so that two of them are compared member by member, which is much
// quicker than looking each name up. One in another order counts as changed.
#pragma once
#include <algorithm>

#include "engine/json.h"

inline bool isSameRecord(const Json& one, const Json& other) {
  if (one.is_object() && other.is_object())
    return std::ranges::equal(one.get_object(), other.get_object(), [](const auto& a, const auto& b) {
      return a.key() == b.key() && isSameRecord(a.value(), b.value());
    });
  if (one.is_array() && other.is_array()) return std::ranges::equal(one.get_array(), other.get_array(), isSameRecord);
  return one == other;
}
