/*
 * Reads, writes and compares records without knowing their types: a visit function hands each
 * field, with its codec, to one of the visitors here. So this code exists once instead of once for
 * each record. The functions at the end turn loosely typed JSON into numbers, truth values and
 * list members for the codecs.
 */
#include "gamebase/record.h"

#include <algorithm>
#include <cmath>

#include "engine/log.h"

namespace record_detail {
namespace {
// Set before each codec runs, so that wholeOf can name the field in its warning.
const char* fieldRead = "";  // for the log

struct Reader final : FieldVisitor {
  explicit Reader(const json::object& from) : members(from) {}
  void visit(const char* name, void* field, const FieldCodec& codec) override {
    const Json* value = members.if_contains(name);
    // Null counts as absent: the field keeps what it held before.
    if (!value || value->is_null()) return;
    fieldRead = name;
    codec.read(field, *value);
  }
  const json::object& members;
};

struct Counter final : FieldVisitor {
  void visit(const char*, void*, const FieldCodec&) override { ++fields; }
  size_t fields = 0;
};

struct Writer final : FieldVisitor {
  void visit(const char* name, void* field, const FieldCodec& codec) override {
    Json value = codec.write(field);
    // Null is left out, so an empty std::optional leaves no member behind.
    if (!value.is_null()) out.emplace(name, std::move(value));
  }
  json::object out;
};

// Records are written in the order of their fields, which spares looking the names up.
struct Comparer final : FieldVisitor {
  explicit Comparer(const json::object& written) : member(written.begin()), end(written.end()) {}
  void visit(const char* name, void* field, const FieldCodec& codec) override {
    // A field that isn't the next member is compared with null. An empty std::optional passes,
    // while an int of 0 doesn't, as it would have been written.
    static const Json absent;
    const bool isNext = member != end && member->key() == name;
    isSame = isSame && codec.isWritten(field, isNext ? member->value() : absent);
    if (isNext) ++member;
  }
  json::object::const_iterator member, end;
  bool isSame = true;
};
}  // namespace

void read(void* record, Visit visit, const Json& value) {
  if (!value.is_object()) return;
  Reader reader(value.get_object());
  visit(record, reader);
}

Json write(void* record, Visit visit) {
  Counter counter;
  visit(record, counter);
  Writer writer;
  writer.out.reserve(counter.fields);
  visit(record, writer);
  // The move is needed: a member is not moved into the returned Json by itself.
  return std::move(writer.out);
}

bool isWritten(void* record, Visit visit, const Json& value) {
  if (!value.is_object()) return false;
  Comparer comparer(value.get_object());
  visit(record, comparer);
  // Members left over belong to no field, or stand in another order.
  return comparer.isSame && comparer.member == comparer.end;
}

int wholeOf(const Json& value) {
  // An int ends at 2147483647, so 147483647 is left for adding.
  constexpr int most = 2'000'000'000;  // leaves room to count on from whatever outsiders send
  const double number = numberOf(value);
  if (std::abs(number) > most) warnOnce(std::string(fieldRead) + " can't be so large: " + numText(number));
  return std::clamp(roundToInt(number), -most, most);
}

// Whole numbers are taken directly, because a double loses digits above 2^53. What wouldn't fit
// into a long long becomes 0.
long long longOf(const Json& value) {
  if (value.is_int64()) return value.get_int64();
  const double number = numberOf(value);
  return std::abs(number) < 9.2e18 ? std::llround(number) : 0;
}

bool truthOf(const Json& value) { return value.is_bool() ? value.get_bool() : numberOf(value) != 0; }

size_t countOf(const Json& value) {
  if (value.is_array()) return value.get_array().size();
  return value.is_object() ? value.get_object().size() : 0;
}

// The index must be below countOf. In an object the place counts, not the key: index 1 of {"1": a,
// "2": b} is b.
const Json& itemOf(const Json& value, size_t index) {
  if (value.is_array()) return value.get_array()[index];
  return (value.get_object().begin() + static_cast<std::ptrdiff_t>(index))->value();
}
}  // namespace record_detail
