// Writes records for fuzz_messages: with the fields that their readers look for, and values that are nearly right.
// It learns the fields from the sources and the values from what it is shown, so a new message needs nothing here.
#pragma once
#include <algorithm>
#include <filesystem>
#include <map>
#include <regex>

#include "engine/files.h"
#include "engine/json.h"
#include "engine/lists.h"
#include "engine/random.h"

// Reads message names, quoted words and FIELDS lists out of the .cpp sources, gathers sample
// values by field name, and joins the two into JSON records that look almost right. The
// constructor fills messages_, learn fills samples_ and names_, and record draws on them through
// fill, plausible and sample. Something with named fields must be learnt before nonsense or the
// spoiling of a Json, since both may pick from names_, which must not be empty then. One seeded
// generator makes all the choices.
class FuzzWriter {
 public:
  // The folders are relative paths, so the program has to run from the root of the source tree; a
  // missing folder throws. A file that can't be read counts as empty.
  explicit FuzzWriter(unsigned seed) : random_(seed) {
    for (const char* room : {"src/gamelogic/messages", "src/gamelogic/login", "src/practice"})
      for (const auto& entry : std::filesystem::recursive_directory_iterator(room))
        if (entry.path().extension() == ".cpp") study(readFile(entry.path()).value_or(""));
  }

  int range(int low, int high) { return random_.range(low, high); }
  bool oneIn(int count) { return random_.range(1, count) == 1; }
  template <class List>
  auto& oneOf(List& list) {
    return list[random_.next() % std::size(list)];
  }

  // Remembers some of the values in it, by the names of their fields.
  void learn(const Json& value, std::string_view name = {}) {
    if (value.is_object())
      for (const auto& [field, member] : value.get_object()) learn(member, field);
    // Plain items go under the name of their list: "Ids": [3, 4] stores 3, 4 and the whole list
    // under "Ids". Objects and lists inside it get no name, so only their named members are kept.
    if (value.is_array())
      for (const Json& item : value.get_array()) learn(item, item.is_structured() ? "" : name);
    if (name.empty()) return;
    const auto [known, isNew] = samples_.try_emplace(std::string(name));
    if (isNew) names_.emplace_back(name);
    std::vector<Json>& samples = known->second;
    if (contains(samples, value)) return;
    // A full list gives up a random sample for the new one, so it stays bounded and still takes in
    // late values.
    if (samples.size() < (value.is_structured() ? 8 : 100))
      samples.push_back(value);
    else
      oneOf(samples) = value;
  }

  Json record(std::string_view message) {
    Known& known = messages_[std::string(message)];
    // A request gets every shape. Another message takes each of n shapes with a chance of one in
    // n, so four shapes give one on average and sometimes none.
    json::object made;
    // Readers pass over fields that they don't know.
    for (const Names& shape : known.shapes)
      if (message.ends_with("_Req") || oneIn(int(known.shapes.size()))) fill(made, shape, known, 2);
    fill(made, known.fields, known, 2);
    if (!message.ends_with("_Req") && oneIn(2)) fill(made, {"DataChange", "AwardList"}, known, 2);
    return made;
  }

  // One value somewhere inside becomes another.
  void spoil(Json& value) {
    // Each level goes deeper seven times in eight; otherwise, or at a plain value or an empty
    // container, the value here is replaced whole.
    if (value.is_object() && !value.get_object().empty() && !oneIn(8))
      spoil(value.get_object().begin()[random_.next() % value.get_object().size()].value());
    else if (value.is_array() && !value.get_array().empty() && !oneIn(8))
      spoil(oneOf(value.get_array()));
    else
      value = nonsense(2);
  }

  // Cut off, with changed bytes, or nested too deep.
  void spoil(std::string& text) {
    // The text must not be empty, as its size is a divisor below. Cutting always drops at least
    // one byte.
    if (oneIn(1000))
      text = std::string(1'000'000, oneIn(2) ? '[' : '{');
    else if (oneIn(2))
      text.resize(random_.next() % text.size());
    else
      for (int i = random_.range(1, 8); i > 0; --i) oneOf(text) = static_cast<char>(random_.next());
  }

  Json nonsense(int depth) {
    static constexpr double extremes[] = {1e308, -1e308, 1e-300, 9.3e18, -9.3e18, 2147483647, -2147483648.0, 0.5};
    static constexpr const char* texts[] = {"", "%s%n%d", "[color=0x", "../..", "stringTable.10014"};
    // At depth 0 the two containers are out of the draw, which ends the recursion.
    switch (random_.range(0, depth > 0 ? 8 : 6)) {
      case 0:
        return random_.range(-3, 100);
      case 1:
        return oneOf(extremes);
      case 2:
        return static_cast<std::int64_t>(random_.next()) << random_.range(0, 31);
      case 3:
        return oneOf(texts);
      case 4:
        return oneIn(2);
      case 5:
        return nullptr;
      case 6:
        return sample(oneOf(names_));
      case 7: {
        json::array list;
        for (int i = random_.range(0, 5); i > 0; --i) list.push_back(nonsense(depth - 1));
        return list;
      }
      default: {
        json::object fields;
        for (int i = random_.range(0, 5); i > 0; --i) fields[oneOf(names_)] = nonsense(depth - 1);
        return fields;
      }
    }
  }

 private:
  using Names = std::vector<std::string>;
  struct Known {
    Names fields;               // quoted behind the name of the message
    std::vector<Names> shapes;  // of the records in the files that name it
  };

  static Names matches(const std::string& text, const std::regex& pattern) {
    Names found;
    for (std::sregex_iterator at(text.begin(), text.end(), pattern), end; at != end; ++at) found.push_back(at->str(1));
    return found;
  }

  void study(const std::string& source) {
    // Of a dotted path only the last part is kept: "BaseInfo.UUID" gives UUID. The pattern itself
    // contains a bracket before a quote, hence the delimiter re.
    static const std::regex fields(R"(FIELDS\(([^)]*)\))"), word(R"((\w+))"), quoted(R"re("(?:\w+\.)?(\w+)")re"),
        message(R"(\w+_(Req|Ack|Ntf))");
    std::vector<Names> shapes;
    for (const std::string& list : matches(source, fields)) shapes.push_back(matches(list, word));
    Known* last = nullptr;
    int left = 0;
    for (const std::string& name : matches(source, quoted)) {
      if (std::regex_match(name, message)) {
        last = &messages_[name];
        append(last->shapes, shapes);
        // The next eight quoted words count as fields of this message, unless another message name
        // comes first. While left is not positive, last isn't touched, so it may still be null
        // before the first message.
        left = 8;
      } else if (left-- > 0) {
        last->fields.push_back(name);
      }
    }
  }

  // A value that was seen under this name, or else any id: heroes are named by "HeroTid" as by "TemplateId".
  Json sample(const std::string& name) {
    static constexpr const char* ids[] = {"TemplateId", "TemplateId", "Id", "EquipId", "MowenId", "LevelId"};
    auto found = samples_.find(name);
    // Even a known name gets some other id one time in five. The result is null if nothing was
    // learnt under the id name drawn.
    if (found == samples_.end() || oneIn(5)) found = samples_.find(oneOf(ids));
    return found == samples_.end() ? Json() : oneOf(found->second);
  }

  Json plausible(const std::string& name, const Known& known, int depth) {
    const bool isSeen = samples_.contains(name), isId = name.ends_with("id") || name.ends_with("Id");
    if (isSeen && name != "Count" && !oneIn(4)) return sample(name);
    // The element is asked for as "Id", which doesn't end in "List", so this can't recurse again
    // even when depth falls below zero.
    if (name.ends_with("List")) return json::array{plausible("Id", known, depth - 1)};
    if (depth > 0 && !known.shapes.empty() && oneIn(5)) {
      json::object inner;
      fill(inner, oneOf(known.shapes), known, depth - 1);
      return inner;
    }
    // An id is a small number one time in five and a sample otherwise; for other names it is the
    // reverse.
    return oneIn(5) == isId ? Json(range(0, 3)) : sample(name);
  }

  void fill(json::object& record, const Names& names, const Known& known, int depth) {
    for (const std::string& name : names) record[name] = plausible(name, known, depth);
  }

  Random random_;
  std::map<std::string, Known> messages_;
  std::map<std::string, std::vector<Json>> samples_;
  // Holds each key of samples_ once, because a map can't be indexed for a random pick.
  Names names_;
};
