// A small web server on this machine's own address: answers requests and keeps WebSocket connections.
#pragma once
#include <functional>
#include <memory>
#include <string>
#include <string_view>

struct HttpRequest {
  std::string path, query, body;
};

class LocalServer {
 public:
  struct Events {
    std::function<std::string(const HttpRequest& request)> request{};
    std::function<void(int peer, std::string_view text)> message{};
    std::function<void(int peer)> gone{};
  };
  // Port 0 takes a free one. `port()` is 0 when the port could not be had.
  LocalServer(int port, Events events);
  ~LocalServer();

  int port() const;
  // Both do nothing for a peer that has gone. One that leaves megabytes unread is cut off.
  void send(int peer, std::string text);
  void drop(int peer);

 private:
  struct Impl;
  std::shared_ptr<Impl> impl_;
};
