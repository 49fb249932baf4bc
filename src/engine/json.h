// JSON as the client reads and writes it.
#pragma once
#include <boost/json.hpp>
#include <optional>
#include <string>
#include <string_view>

namespace json = boost::json;
using Json = json::value;

// Empty when the text is no JSON, or nested deeper than any message or file of ours.
std::optional<Json> parseJson(std::string_view text);
// A shipped file; null when it is missing and, with a line in the log, when it is broken.
Json readJson(const std::string& path);
// Members in their order, numbers by numText; empty lists and empty records are both written {}.
std::string toText(const Json& value);
// As toText, with the characters that a URL query would cut or change written as \u00xx.
std::string toQueryText(const Json& value);

// Look-ups that forgive: an absent or misfit member gives null, 0 or "".
const Json& at(const Json& record, std::string_view key);
double numberOf(const Json& value);  // a text that holds a number counts as that number
std::string textOf(const Json& value);
const json::array& listOf(const Json& value);  // empty when it is no list
const json::object& recordOf(const Json& value);
bool isEmptyList(const Json& value);  // [] and {} alike
