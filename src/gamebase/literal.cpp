/*
 * Turns the text of a table literal into Json by recursive descent. value looks at the next
 * character and hands over to table, text, number or word; table reads its entries through field,
 * which calls value again. They all eat from the front of rest_, and a false goes straight up to
 * unserializeValue, which drops what was half read and answers with an empty list.
 */
#include "gamebase/literal.h"

#include <charconv>

#include "engine/number_text.h"
#include "engine/strings.h"

namespace {
// Each nested table is a further round of calls, so this bounds the stack: 64 levels are read, a
// 65th makes the whole text no literal.
constexpr int maxDepth = 64;

bool isNameStart(char c) { return c == '_' || ((c | 32) >= 'a' && (c | 32) <= 'z'); }

// Reads one value; false as soon as the text is no literal.
class Reader {
 public:
  explicit Reader(std::string_view text) : rest_(text) {}

  bool whole(Json& out) { return value(out, 0) && (skipBlanks(), rest_.empty()); }

 private:
  char next() const { return rest_.empty() ? '\0' : rest_.front(); }
  // With nothing but blanks left the search gives npos, which min cuts down to the length.
  void skipBlanks() { rest_.remove_prefix(std::min(rest_.find_first_not_of(" \t\r\n"), rest_.size())); }
  bool take(char c) {
    skipBlanks();
    if (rest_.empty() || rest_.front() != c) return false;
    rest_.remove_prefix(1);
    return true;
  }
  std::string_view name() {
    size_t end = 0;
    while (end < rest_.size() && (isNameStart(rest_[end]) || (end > 0 && isDigit(rest_[end])))) ++end;
    const std::string_view found = rest_.substr(0, end);
    rest_.remove_prefix(end);
    return found;
  }

  bool value(Json& out, int depth) {
    skipBlanks();
    const char c = next();
    if (c == '{') return depth < maxDepth && table(out, depth + 1);
    if (c == '"' || c == '\'') return text(out.emplace_string());
    if (c == '-' || isDigit(c)) return number(out);
    return word(name(), out);
  }

  static bool word(std::string_view name, Json& out) {
    if (name == "nil")
      out = nullptr;
    else if (name == "true" || name == "false")
      out = name == "true";
    else
      return false;
    return true;
  }

  bool number(Json& out) {
    const char *begin = rest_.data(), *end = begin + rest_.size();
    // from_chars would also take "-inf" and "-nan", so a digit has to follow the minus.
    if (*begin == '-' && (rest_.size() < 2 || !isDigit(rest_[1]))) return false;
    double real = 0;
    // The reading as a real finds where the number ends, and the whole one counts only if it ends
    // there too. "12" becomes an integer; "1.5", "1e3" and whole numbers too big for 64 bits
    // become reals.
    const char* const last = std::from_chars(begin, end, real).ptr;
    std::int64_t whole = 0;
    // Ids have more digits than a double holds.
    if (std::from_chars(begin, last, whole) == std::from_chars_result{last, std::errc()})
      out = whole;
    else
      out = real;
    rest_.remove_prefix(static_cast<size_t>(last - begin));
    // Refuses numbers that run on, such as "12ab", "0x10" or "1.2.3".
    return rest_.empty() || !(isNameStart(next()) || next() == '.');
  }

  bool text(json::string& out) {
    const char quote = next();
    rest_.remove_prefix(1);
    while (!rest_.empty()) {
      const char c = next();
      rest_.remove_prefix(1);
      if (c == quote) return true;
      if (c == '\n') return false;
      if (c != '\\')
        out += c;
      else if (!escape(out))
        return false;
    }
    return false;
  }

  bool escape(json::string& out) {
    constexpr std::string_view letters = "nrtabfv\\\"'\n", meanings = "\n\r\t\a\b\f\v\\\"'\n";
    if (isDigit(next())) {
      int byte = 0;
      // Takes three decimal digits at most: "\0651" gives byte 65 and then a plain 1.
      for (int i = 0; i < 3 && isDigit(next()); ++i, rest_.remove_prefix(1)) byte = byte * 10 + (next() - '0');
      out += static_cast<char>(byte);
      return byte < 256;
    }
    const size_t found = letters.find(next());
    if (rest_.empty() || found == letters.npos) return false;
    rest_.remove_prefix(1);
    out += meanings[found];
    return true;
  }

  bool table(Json& out, int depth) {
    json::object keyed;
    json::array places;
    take('{');
    while (!take('}')) {
      Json key, item;
      if (!field(key, item, depth)) return false;
      if (key.is_null())
        places.push_back(std::move(item));
      else if (item.is_null())
        keyed.erase(textOf(key));
      else
        keyed.insert_or_assign(textOf(key), std::move(item));
      // The last entry may go without a separator, but two entries need one between them.
      if (!take(',') && !take(';') && (skipBlanks(), next() != '}')) return false;
    }
    out = joined(std::move(keyed), std::move(places));
    return true;
  }

  // Leaves key null for an entry without a name, which tells table to count it by its place.
  bool field(Json& key, Json& item, int depth) {
    if (take('['))
      return value(key, depth) && (key.is_string() || key.is_number()) && take(']') && take('=') && value(item, depth);
    skipBlanks();
    if (!isNameStart(next())) return value(item, depth);
    const std::string_view found = name();
    // A name without "=" behind it can only be nil, true or false.
    if (!take('=')) return word(found, item);
    key = json::string(found);
    return value(item, depth);
  }

  // A value at a place counts over one that names the same place.
  static Json joined(json::object keyed, json::array places) {
    while (!places.empty() && places.back().is_null()) places.pop_back();
    const bool gaps = std::any_of(places.begin(), places.end(), [](const Json& item) { return item.is_null(); });
    // "{1,2,nil}" has lost its end by now and is the list 1, 2. "{1,nil,3}" has a gap and becomes
    // a record with the keys "1" and "3".
    if (keyed.empty() && !gaps) return places;
    for (size_t i = 0; i < places.size(); ++i)
      if (!places[i].is_null()) keyed.insert_or_assign(std::to_string(i + 1), std::move(places[i]));
    return keyed;
  }

  std::string_view rest_;
};
}  // namespace

Json unserializeValue(std::string_view text) {
  Json value;
  if (!Reader(text).whole(value)) return json::array();
  return value;
}

Json parseStr2Table(std::string_view text) {
  std::string braces(text);
  // "[[1,2],[3]]" becomes "{{1,2},{3}}", a list of two lists.
  std::replace(braces.begin(), braces.end(), '[', '{');
  std::replace(braces.begin(), braces.end(), ']', '}');
  return unserializeValue(braces);
}
