/*
 * Builds and checks signed packets, signs form posts and masks secrets in texts for the log.
 * makePacket and packetSignCheck both rely on packetSign, so sender and receiver hash the same
 * fields in the same way. The key goes into the hash but never into the packet or the form.
 */
#include "gamebase/packet.h"

#include <algorithm>

#include "engine/encoding.h"
#include "engine/strings.h"
#include "gamebase/message_table.h"

namespace {
// The order is part of the signature: both ends must use the same one.
constexpr std::string_view signedFields[] = {"cmd", "seq", "ver", "tm", "data"};

constexpr std::string_view secretNames[] = {"ticket", "token", "password", "passworld", "pwd"};

// Compares only the end of the name, so "access_token" counts as well. Just the name is lowered:
// entries of secretNames have to be in small letters.
bool isSecretName(std::string_view name) {
  return std::ranges::any_of(secretNames, [&](std::string_view secret) {
    return name.size() >= secret.size() &&
           std::ranges::equal(name.substr(name.size() - secret.size()), secret, {}, lower);
  });
}

size_t countBackslashes(std::string_view text, size_t end) {
  size_t count = 0;
  while (count < end && text[end - count - 1] == '\\') ++count;
  return count;
}

// Where the text value ends whose opening quote had that many backslashes before it: 0 in plain JSON, 1 in JSON inside
// a JSON text, 3 one deeper. Quotes inside the value have more.
size_t closingQuote(std::string_view text, size_t from, size_t depth) {
  // At depth 0 an even number of backslashes closes the value, since one alone escapes the quote.
  // At depth 1 the remainder by 4 must be 1: \" closes, \\\" belongs to the value. The result lies
  // before the closing quote's own backslashes, so that they stay in the output.
  for (size_t at = from; (at = text.find('"', at)) != text.npos; ++at)
    if (countBackslashes(text.substr(from), at - from) % (2 * (depth + 1)) == depth) return at - depth;
  return text.size();
}
}  // namespace

Json makePacket(int message, Json record, long long seq, double time, std::string_view key, PacketFor target) {
  const Json data = json::object{{"MsgID", message}, {"Msg", std::move(record)}};
  Json packet = json::object{{"cmd", MESSAGE_CMD(message)},
                             {"seq", seq},
                             {"ver", PROTO_VERSION()},
                             {"tm", time},
                             {"data", target == PacketFor::Query ? toQueryText(data) : toText(data)}};
  // Comes last, because the signature covers the fields set above.
  packet.get_object()["sign"] = packetSign(packet, key);
  return packet;
}

// The hashed text begins like "cmd=2#seq=3#" and ends with the key.
std::string packetSign(const Json& packet, std::string_view key) {
  std::string text;
  for (const std::string_view name : signedFields) ((text += name) += '=') += textOf(at(packet, name)) + "#";
  return getMd5(text.append(key));
}

// A signed field that is null, a list or a record fails the check before the signatures are
// compared, and data has to be a text.
bool packetSignCheck(const Json& packet, std::string_view key) {
  const bool complete = std::ranges::all_of(signedFields, [&](std::string_view name) {
    const Json& value = at(packet, name);
    return value.is_string() || (value.is_number() && name != "data");
  });
  const Json& sign = at(packet, "sign");
  return complete && sign.is_string() && std::string_view(sign.get_string()) == packetSign(packet, key);
}

// The map sorts the fields by name. For a=1 and b=2 the body starts with "a=1&b=2&", while
// "a=1#b=2#" and the key are hashed. Values are hashed in their encoded form.
std::string getPostData(const FormFields& fields, std::string_view key) {
  std::string body, text;
  for (const auto& [name, value] : fields) {
    const std::string pair = name + "=" + urlencode(value);
    body += pair + "&";
    text += pair + "#";
  }
  return body + "sign=" + getMd5(text.append(key));
}

std::string maskSecrets(std::string_view text) {
  std::string out;
  size_t done = 0;
  const auto behindBlanks = [&](size_t at) { return std::min(text.find_first_not_of(" \t\r\n", at), text.size()); };
  // Every name stands before a quote and a colon.
  for (size_t at = 0; (at = text.find('"', at)) != text.npos; ++at) {
    const size_t colon = behindBlanks(at + 1);
    if (!text.substr(colon).starts_with(':')) continue;
    // The backslashes before the name's closing quote tell how deep this JSON is nested; the
    // quotes of its value have as many.
    const size_t depth = countBackslashes(text, at), nameEnd = at - depth;
    const size_t nameStart = text.find_last_of('"', nameEnd ? nameEnd - 1 : 0);
    if (nameEnd < done || nameStart == text.npos || !isSecretName(text.substr(nameStart + 1, nameEnd - nameStart - 1)))
      continue;
    const size_t value = behindBlanks(colon + 1);
    const bool quoted = text.substr(std::min(value + depth, text.size())).starts_with('"');
    const size_t from = quoted ? value + depth + 1 : value;
    // A value that is cut off has no end, so everything up to the end of the text is masked.
    const size_t end =
        quoted ? closingQuote(text, from, depth) : std::min(text.find_first_of(",}]", from), text.size());
    out.append(text, done, from - done).append("***");
    done = end;
    at = end;
    if (end == text.size()) break;
  }
  return out.append(text, done);
}
