// An address taken apart for a connection.
#pragma once
#include <optional>
#include <string>
#include <string_view>

struct Url {
  bool secure = false;
  unsigned short port = 0;
  std::string host, target;
  // The host with its port where that is not the usual one, as servers expect to read it.
  std::string authority;
};

// Empty for anything but an http, https, ws or wss address. What a URL cannot carry is percent-encoded in `target`.
std::optional<Url> parseUrl(std::string_view text);
