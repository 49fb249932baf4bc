/*
 * Turns an attribute into a short list and back; a list of fewer than three items leaves the
 * target as it was.
 */
#include "gamebase/attr.h"

void RecordCodec<Attr>::read(Attr& attr, const Json& value) {
  using record_detail::itemOf, record_detail::wholeOf;
  const size_t count = record_detail::countOf(value);
  if (count < 3) return;
  attr.type = static_cast<EAttrType>(wholeOf(itemOf(value, 0)));
  attr.addition = static_cast<EAttrAdditionType>(wholeOf(itemOf(value, 1)));
  attr.value = numberOf(itemOf(value, 2));
  if (count > 3) attr.growth = numberOf(itemOf(value, 3));
}

Json RecordCodec<Attr>::write(const Attr& attr) {
  json::array out{static_cast<int>(attr.type), static_cast<int>(attr.addition), attr.value};
  // A growth of zero is left out, and reading such a list back leaves growth untouched.
  if (attr.growth != 0) out.emplace_back(attr.growth);
  return out;
}
