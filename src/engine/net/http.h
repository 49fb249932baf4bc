// Requests to a web server, with TLS and a checked certificate when the address begins with "https".
#pragma once
#include <functional>
#include <memory>
#include <string>
#include <string_view>

// What a reply function gets when no reply came.
inline constexpr std::string_view httpFailed = "response failed";

class HttpClient {
 public:
  using Reply = std::function<void(std::string_view text)>;
  // Replies still under way are dropped with the client.
  virtual ~HttpClient() = default;

  // Characters that a URL cannot carry are percent-encoded on the way.
  virtual void get(const std::string& url, Reply reply) = 0;
  virtual void post(const std::string& url, std::string form, Reply reply) = 0;
};

std::unique_ptr<HttpClient> createHttpClient();
