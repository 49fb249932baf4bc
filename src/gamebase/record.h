// Records: game data, messages and the player's snapshot are plain structs with one field list, which serves reading
// and writing.
//
//   struct HeroSoul { int Id{}, Level{}; std::vector<Award> Cost; FIELDS(Id, Level, Cost) };
//   HeroSoul soul = fromJson<HeroSoul>(value);
//
// A field that is absent keeps its default; use std::optional where absent and zero differ. [] and {} both read as an
// empty list. Texts that hold numbers read as numbers. What does not fit is left at its default.
#pragma once
#include <map>
#include <optional>
#include <string>
#include <type_traits>
#include <unordered_map>
#include <vector>

#include "engine/json.h"
#include "engine/number_text.h"

// How one type of field is read and written. Types with a form of their own specialise RecordCodec.
struct FieldCodec {
  void (*read)(void* field, const Json& value);
  Json (*write)(const void* field);
  bool (*isWritten)(const void* field, const Json& value);  // whether `write` would give this
};
template <class T>
struct RecordCodec;
template <class T>
bool isWritten(const T& field, const Json& value) {
  if constexpr (requires { RecordCodec<T>::isWritten(field, value); })
    return RecordCodec<T>::isWritten(field, value);
  else if constexpr (std::is_same_v<T, std::string>)
    return value.is_string() && std::string_view(value.get_string()) == field;
  else if constexpr (std::is_same_v<T, Json>)
    return field == value;
  else if constexpr (std::is_enum_v<T> || (std::is_integral_v<T> && !std::is_same_v<T, bool>))
    return value.is_int64() && value.get_int64() == static_cast<std::int64_t>(field);
  else
    return RecordCodec<T>::write(field) == value;
}
template <class T>
inline constexpr FieldCodec fieldCodec{
    [](void* field, const Json& value) { RecordCodec<T>::read(*static_cast<T*>(field), value); },
    [](const void* field) { return RecordCodec<T>::write(*static_cast<const T*>(field)); },
    [](const void* field, const Json& value) { return isWritten(*static_cast<const T*>(field), value); }};

// Walks the fields of a record, in the order of its list.
class FieldVisitor {
 public:
  template <class T>
  void operator()(const char* name, T& field) {
    visit(name, &field, fieldCodec<T>);
  }

 protected:
  ~FieldVisitor() = default;
  virtual void visit(const char* name, void* field, const FieldCodec& codec) = 0;
};

#define FIELDS_PARENS ()
#define FIELDS_EXPAND(...) FIELDS_EXPAND3(FIELDS_EXPAND3(FIELDS_EXPAND3(FIELDS_EXPAND3(__VA_ARGS__))))
#define FIELDS_EXPAND3(...) FIELDS_EXPAND2(FIELDS_EXPAND2(FIELDS_EXPAND2(FIELDS_EXPAND2(__VA_ARGS__))))
#define FIELDS_EXPAND2(...) FIELDS_EXPAND1(FIELDS_EXPAND1(FIELDS_EXPAND1(FIELDS_EXPAND1(__VA_ARGS__))))
#define FIELDS_EXPAND1(...) __VA_ARGS__
#define FIELDS_EACH(name, ...) \
  visitor(#name, name);        \
  __VA_OPT__(FIELDS_AGAIN FIELDS_PARENS(__VA_ARGS__))
#define FIELDS_AGAIN() FIELDS_EACH
// A template, so that the codecs are instantiated only where the record is read or written.
#define FIELDS(...) \
  void visitFields(auto& visitor) { FIELDS_EXPAND(FIELDS_EACH(__VA_ARGS__)) }
// In the .cpp of a record that only declares `void visitFields(FieldVisitor& visitor);`, because its header does not
// know the types of its fields.
#define FIELDS_IN(Type, ...) \
  void Type::visitFields(FieldVisitor& visitor) { FIELDS_EXPAND(FIELDS_EACH(__VA_ARGS__)) }
// A record that adds fields to those of its base.
#define FIELDS_OF(Base, ...)                \
  void visitFields(auto& visitor) {         \
    Base::visitFields(visitor);             \
    FIELDS_EXPAND(FIELDS_EACH(__VA_ARGS__)) \
  }

template <class T>
concept Record = requires(T& record, FieldVisitor& visitor) {
  record.visitFields(visitor);
};

namespace record_detail {
using Visit = void (*)(void* record, FieldVisitor& visitor);
void read(void* record, Visit visit, const Json& value);
Json write(void* record, Visit visit);
bool isWritten(void* record, Visit visit, const Json& value);
template <Record T>
inline constexpr Visit visitOf =
    [](void* record, FieldVisitor& visitor) { static_cast<T*>(record)->visitFields(visitor); };
int wholeOf(const Json& value);
long long longOf(const Json& value);
bool truthOf(const Json& value);
// The members of a list: [a, b], or {"1": a, "2": b} in the order written.
size_t countOf(const Json& value);
const Json& itemOf(const Json& value, size_t index);
}  // namespace record_detail

template <Record T>
struct RecordCodec<T> {
  static void read(T& field, const Json& value) { record_detail::read(&field, record_detail::visitOf<T>, value); }
  static Json write(const T& field) { return record_detail::write(const_cast<T*>(&field), record_detail::visitOf<T>); }
  static bool isWritten(const T& field, const Json& value) {
    return record_detail::isWritten(const_cast<T*>(&field), record_detail::visitOf<T>, value);
  }
};

template <class T>
requires std::is_enum_v<T>
struct RecordCodec<T> {
  static void read(T& field, const Json& value) { field = static_cast<T>(record_detail::wholeOf(value)); }
  static Json write(T field) { return static_cast<int>(field); }
};

#define PLAIN_FIELD(Type, fromValue, toValue)                               \
  template <>                                                               \
  struct RecordCodec<Type> {                                                \
    static void read(Type& field, const Json& value) { field = fromValue; } \
    static Json write(const Type& field) { return toValue; }                \
  };
PLAIN_FIELD(int, record_detail::wholeOf(value), field)
PLAIN_FIELD(long long, record_detail::longOf(value), static_cast<std::int64_t>(field))
PLAIN_FIELD(double, numberOf(value), field)
PLAIN_FIELD(bool, record_detail::truthOf(value), field)
PLAIN_FIELD(std::string, textOf(value), json::string(field))
PLAIN_FIELD(Json, value, field)
#undef PLAIN_FIELD

// A record or a list is there only when a record or a list was sent, an empty one included.
template <class T>
struct RecordCodec<std::optional<T>> {
  static constexpr bool isPlain = !Record<T> && (std::is_same_v<T, std::string> || !requires(T list) { list.begin(); });
  static void read(std::optional<T>& field, const Json& value) {
    if (value.is_null() || !(isPlain || value.is_structured()))
      field.reset();
    else
      RecordCodec<T>::read(field.emplace(), value);
  }
  static Json write(const std::optional<T>& field) { return field ? RecordCodec<T>::write(*field) : Json(); }
  static bool isWritten(const std::optional<T>& field, const Json& value) {
    return field ? ::isWritten(*field, value) : value.is_null();
  }
};

template <class T>
struct RecordCodec<std::vector<T>> {
  static void read(std::vector<T>& field, const Json& value) {
    field.clear();
    const size_t count = record_detail::countOf(value);
    field.reserve(count);
    for (size_t i = 0; i < count; ++i) {
      T item{};
      RecordCodec<T>::read(item, record_detail::itemOf(value, i));
      field.push_back(std::move(item));
    }
  }
  static Json write(const std::vector<T>& field) {
    json::array out;
    out.reserve(field.size());
    for (const T& item : field) out.push_back(RecordCodec<T>::write(item));
    return out;
  }
  static bool isWritten(const std::vector<T>& field, const Json& value) {
    if (!value.is_array() || value.get_array().size() != field.size()) return false;
    auto item = field.begin();
    for (const Json& written : value.get_array())
      if (!::isWritten<T>(*item++, written)) return false;
    return true;
  }
};

namespace record_detail {
template <class Map>
struct MapCodec {
  using Key = typename Map::key_type;
  static void read(Map& field, const Json& value) {
    field.clear();
    if (!value.is_object()) return;
    for (const auto& [key, member] : value.get_object()) {
      const std::string_view name = key;
      if constexpr (std::is_same_v<Key, std::string>)
        RecordCodec<typename Map::mapped_type>::read(field[Key(name)], member);
      else
        RecordCodec<typename Map::mapped_type>::read(field[static_cast<Key>(toInt(name))], member);
    }
  }
  static Json write(const Map& field) {
    json::object out;
    for (const auto& [key, member] : field) {
      if constexpr (std::is_same_v<Key, std::string>)
        out[key] = RecordCodec<typename Map::mapped_type>::write(member);
      else
        out[numText(static_cast<long long>(key))] = RecordCodec<typename Map::mapped_type>::write(member);
    }
    return out;
  }
};
}  // namespace record_detail

template <class K, class T>
struct RecordCodec<std::map<K, T>> : record_detail::MapCodec<std::map<K, T>> {};
template <class K, class T>
struct RecordCodec<std::unordered_map<K, T>> : record_detail::MapCodec<std::unordered_map<K, T>> {};

template <class T>
T fromJson(const Json& value) {
  T record{};
  RecordCodec<T>::read(record, value);
  return record;
}
template <class T>
Json toJson(const T& record) {
  return RecordCodec<T>::write(record);
}
