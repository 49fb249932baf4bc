// Every text that the player sees, by its key, in the language in use.
//
//   label.setText(text(10014, level));          // "Lv.5"
//   struct Hero { Text Name; FIELDS(Name) };      // a data field: holds the key, reads as the text
//
// What the language lacks comes from English; a key without any text shows itself. The references last as long as the
// client runs. For the game's thread only.
#pragma once
#include <initializer_list>
#include <span>
#include <string>
#include <string_view>
#include <type_traits>

#include "engine/number_text.h"
#include "gamebase/record.h"

const std::string& getConfigTable(std::string_view key);
const std::string& getStringTable(int id);
const std::string& getErrorCodeMap(int code);
// Layouts carry their texts in Chinese.
const std::string& getLayoutTextTable(std::string_view text);

struct Text {
  std::string key;
  const std::string& str() const { return getConfigTable(key); }
  operator const std::string&() const { return str(); }
  operator std::string_view() const { return str(); }
  bool empty() const { return str().empty(); }
};

template <>
struct RecordCodec<Text> {
  static void read(Text& field, const Json& value) { field.key = textOf(value); }
  static Json write(const Text& field) { return json::string(field.key); }
};

// What fills a placeholder. A number gets the language's decimal mark, a text stays as it is: a player may be called
// "12.5".
struct TextArg {
  std::string_view written;
  bool isNumber;
  TextArg(std::string_view text = {}, bool isANumber = false) : written(text), isNumber(isANumber) {}
};

// Fills %s, %d, %0nd (with zeros) and %,d (8,650) in turn; %% is the language's sign. "%d star{s}" and "{is|are}" go by
// the number before them. All else stays as written, and arguments are never searched: players may have written them.
std::string fillText(std::string_view format, std::span<const TextArg> args);

namespace text_detail {
inline std::string_view piece(std::string_view value) { return value; }
template <class T>
requires std::is_arithmetic_v<T> || std::is_enum_v<T> std::string piece(T value) {
  if constexpr (std::is_floating_point_v<T>)
    return numText(static_cast<double>(value));
  else
    return numText(static_cast<long long>(value));
}
inline std::string fill(std::string_view format, std::initializer_list<TextArg> args) {
  return fillText(format, std::span(args.begin(), args.size()));
}
}  // namespace text_detail

template <class... Args>
std::string fillText(std::string_view format, const Args&... args) {
  return text_detail::fill(format, {TextArg(text_detail::piece(args), std::is_arithmetic_v<Args>)...});
}
template <class... Args>
std::string text(int id, const Args&... args) {
  return fillText(getStringTable(id), args...);
}

// What servers compose: a template or its key, and what fills it.
struct ContentRecord {
  std::string Label;
  std::vector<std::string> Params;
  FIELDS(Label, Params)
};
// In the player's language, with its markup. Only texts with a "." count as keys: players may be called "Server".
std::string getContentString(const ContentRecord& content);
