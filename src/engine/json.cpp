/*
 * Reads JSON with Boost.JSON and writes it with a writer of its own; both keep to the same depth
 * limit. Writer walks a value recursively: value hands strings, arrays and objects to text, list
 * and record, which append to one Pieces buffer until take yields the whole. The look-ups at the
 * end answer a misfit with an empty result, so they can be chained without checks.
 */
#include "engine/json.h"

#include <algorithm>
#include <array>
#include <cfloat>

#include "engine/files.h"
#include "engine/log.h"
#include "engine/number_text.h"
#include "engine/utf8.h"

namespace {
constexpr std::string_view queryChars = "&+#%;";
constexpr size_t deepest = 64;

// A text made of very many small pieces.
class Pieces {
 public:
  Pieces& operator+=(char c) {
    if (used_ == last_.size()) flush();
    last_[used_++] = c;
    return *this;
  }
  Pieces& operator+=(std::string_view piece) {
    // With 1000 bytes used, a piece of 30 first empties the buffer into text_. A piece of more
    // than 1024 bytes bypasses the buffer, which has just been flushed, so the order of the text
    // holds.
    if (piece.size() > last_.size() - used_) flush();
    if (piece.size() > last_.size()) {
      text_ += piece;
    } else {
      std::ranges::copy(piece, last_.begin() + std::ptrdiff_t(used_));
      used_ += piece.size();
    }
    return *this;
  }
  std::string take() {
    flush();
    return std::move(text_);
  }

 private:
  void flush() { text_.append(last_.data(), std::exchange(used_, 0)); }

  std::string text_;
  std::array<char, 1024> last_;
  size_t used_ = 0;
};

// Whatever it is given, the reader takes what it writes.
struct Writer {
  Pieces out;
  bool forQuery;
  size_t depth = 0;

  bool isPlain(char c) const {
    const auto byte = static_cast<unsigned char>(c);
    return byte >= 0x20 && byte < 0x80 && c != '"' && c != '\\' && !(forQuery && queryChars.find(c) != queryChars.npos);
  }

  void text(std::string_view value) {
    static constexpr char hex[] = "0123456789abcdef";
    out += '"';
    // Each round writes a run of plain characters or a single other one. The step is at least 1,
    // so a byte for which utf8Size gives 0 is replaced by U+FFFD and the loop still moves on.
    for (size_t size; !value.empty(); value.remove_prefix(std::max<size_t>(size, 1))) {
      size = 0;
      while (size < value.size() && isPlain(value[size])) ++size;
      if (size > 0) {
        out += value.substr(0, size);
        continue;
      }
      const char c = value.front();
      const auto byte = static_cast<unsigned char>(c);
      size = utf8Size(value);
      if (size != 1)
        out += size == 0 ? "\uFFFD" : value.substr(0, size);
      else if (c == '"' || c == '\\')
        (out += '\\') += c;
      else if (c == '\n')
        out += "\\n";
      else if (c == '\r')
        out += "\\r";
      else if (c == '\t')
        out += "\\t";
      else
        ((out += "\\u00") += hex[byte >> 4]) += hex[byte & 15];
    }
    out += '"';
  }

  void value(const Json& v) {
    switch (v.kind()) {
      case json::kind::null:
        out += "null";
        break;
      case json::kind::bool_:
        out += v.get_bool() ? "true" : "false";
        break;
      case json::kind::int64:
        out += std::to_string(v.get_int64());
        break;
      case json::kind::uint64:
        out += std::to_string(v.get_uint64());
        break;
      case json::kind::double_:
        // JSON has no infinity, so an infinite value is written as the largest finite double.
        out += numText(std::clamp(v.get_double(), -DBL_MAX, DBL_MAX));
        break;
      case json::kind::string:
        text(v.get_string());
        break;
      case json::kind::array:
      case json::kind::object:
        // The 65th level is written as null. Lowering depth afterwards keeps siblings from adding
        // up.
        if (++depth > deepest)
          out += "null";
        else if (v.is_array())
          list(v.get_array());
        else
          record(v.get_object());
        --depth;
        break;
    }
  }

  void list(const json::array& items) {
    if (items.empty()) {
      out += "{}";
      return;
    }
    // The bracket is written together with the first item, which is why an empty list has to leave
    // earlier.
    char lead = '[';
    for (const auto& item : items) {
      out += std::exchange(lead, ',');
      value(item);
    }
    out += ']';
  }

  void record(const json::object& members) {
    out += '{';
    bool first = true;
    for (const auto& [key, member] : members) {
      if (!std::exchange(first, false)) out += ',';
      text(key);
      out += ':';
      value(member);
    }
    out += '}';
  }
};

// An empty storage_ptr means the default heap. A shared resource is co-owned by the parsed value,
// so it lives as long as the value does.
std::optional<Json> parseInto(json::storage_ptr memory, std::string_view text) {
  json::error_code error;
  json::parse_options options;
  options.max_depth = deepest;
  Json value = json::parse(json::string_view(text.data(), text.size()), error, std::move(memory), options);
  if (error) return std::nullopt;
  return value;
}
}  // namespace

std::optional<Json> parseJson(std::string_view text) { return parseInto({}, text); }

Json readJson(const std::string& path) {
  const auto text = readResource(path);
  if (!text) return {};
  // Files are large and nobody changes what was read: it lies in a few blocks, not in a hundred thousand pieces.
  auto json = parseInto(json::make_shared_resource<json::monotonic_resource>(), *text);
  if (!json) warnOnce("broken file " + path);
  // Moved out, the value keeps its blocks; a copy would be built again piece by piece on the
  // default heap.
  return json ? std::move(*json) : Json();
}

std::string toText(const Json& value) {
  Writer writer{{}, false};
  writer.value(value);
  return writer.out.take();
}

std::string toQueryText(const Json& value) {
  Writer writer{{}, true};
  writer.value(value);
  return writer.out.take();
}

// The result refers into record or to one static null, so record must outlive it. A member that
// holds null looks the same as an absent one.
const Json& at(const Json& record, std::string_view key) {
  static const Json absent;
  if (!record.is_object()) return absent;
  const Json* found = record.get_object().if_contains(json::string_view(key.data(), key.size()));
  return found ? *found : absent;
}

double numberOf(const Json& value) {
  switch (value.kind()) {
    case json::kind::int64:
      return static_cast<double>(value.get_int64());
    case json::kind::uint64:
      return static_cast<double>(value.get_uint64());
    case json::kind::double_:
      return value.get_double();
    case json::kind::bool_:
      return value.get_bool();
    case json::kind::string:
      return toNumber(std::string_view(value.get_string()));
    default:
      return 0;
  }
}

// A number gives its written form, 12 becoming "12"; booleans, null, lists and records give an
// empty text.
std::string textOf(const Json& value) {
  if (value.is_string()) return std::string(value.get_string());
  if (value.is_number()) return toText(value);
  return {};
}

const json::array& listOf(const Json& value) {
  static const json::array none;
  return value.is_array() ? value.get_array() : none;
}

const json::object& recordOf(const Json& value) {
  static const json::object none;
  return value.is_object() ? value.get_object() : none;
}

bool isEmptyList(const Json& value) {
  // Null is neither, so an absent member fetched with at gives false here.
  return (value.is_array() && value.get_array().empty()) || (value.is_object() && value.get_object().empty());
}
