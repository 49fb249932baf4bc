/*
 * Splits an address into scheme, host, port and request target. parseUrl matches the text against
 * the scheme table, which also supplies the default port, cuts off the authority at the first
 * slash or question mark, and passes the rest through encodeTarget. A text that fits no scheme
 * gives nullopt.
 */
#include "engine/net/url.h"

#include <algorithm>
#include <charconv>

#include "engine/encoding.h"

namespace {
std::string encodeTarget(std::string_view text) {
  // The percent sign is here so that escapes already in the text, such as %20, are not encoded
  // twice.
  static constexpr std::string_view carried = ":/?@!$&'()*+,;=%";
  std::string out;
  for (const char c : text) {
    if (carried.find(c) != carried.npos)
      out += c;
    else
      out += urlencode({&c, 1});
  }
  return out;
}

struct Scheme {
  std::string_view name;
  unsigned short port;
  bool secure;
};
constexpr Scheme schemes[] = {
    {"http://", 80, false}, {"https://", 443, true}, {"ws://", 80, false}, {"wss://", 443, true}};
}  // namespace

std::optional<Url> parseUrl(std::string_view text) {
  for (const Scheme& scheme : schemes) {
    if (!text.starts_with(scheme.name)) continue;
    text.remove_prefix(scheme.name.size());
    const size_t end = std::min(text.find_first_of("/?"), text.size());
    const std::string_view authority = text.substr(0, end);
    text.remove_prefix(end);

    Url url{scheme.secure, scheme.port, {}, {}, std::string(authority)};
    // Colons within brackets belong to an IPv6 address.
    const size_t bracket = authority.find(']'), colon = authority.find(':', bracket == authority.npos ? 0 : bracket);
    url.host = authority.substr(0, colon);
    if (colon != authority.npos) {
      const std::string_view port = authority.substr(colon + 1);
      // A bare colon at the end keeps the scheme's port; "80x" stops at the x and is refused.
      if (std::from_chars(port.data(), port.data() + port.size(), url.port).ptr != port.data() + port.size())
        return std::nullopt;
    }
    // "[::1]:8080" gives the host "::1", while the authority keeps its brackets.
    if (url.host.starts_with('[') && url.host.ends_with(']')) url.host = url.host.substr(1, url.host.size() - 2);
    if (url.host.empty() || url.port == 0) return std::nullopt;
    url.target = (text.starts_with('/') ? "" : "/") + encodeTarget(text);
    return url;
  }
  return std::nullopt;
}
