// What raises an attribute, and by how much. Data files and servers write the list [attribute, addition, value], the
// main attributes of equipment add their growth with each level.
#pragma once
#include "gamebase/record.h"
#include "gamebase/types.h"

struct Attr {
  EAttrType type{};
  EAttrAdditionType addition{};
  double value{}, growth{};
  bool operator==(const Attr&) const = default;
};

template <>
struct RecordCodec<Attr> {
  static void read(Attr& attr, const Json& value);
  static Json write(const Attr& attr);
};

// The first entry for an attribute, or nothing.
inline const Attr* findAttr(const std::vector<Attr>& attrs, int type) {
  for (const Attr& attr : attrs)
    if (attr.type == type) return &attr;
  return nullptr;
}
