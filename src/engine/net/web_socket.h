// A WebSocket connection to a server, with TLS and a checked certificate when the address begins with "wss".
#pragma once
#include <functional>
#include <memory>
#include <string>
#include <string_view>

enum WsState { WS_STATE_CONNECTING, WS_STATE_OPEN, WS_STATE_CLOSING, WS_STATE_CLOSED };

class WebSocket {
 public:
  struct Events {
    std::function<void()> open{}, close{};
    std::function<void(std::string_view text)> message{}, error{};
  };
  virtual ~WebSocket() = default;

  // Opens a connection in place of the one before. `open` or `close` follows.
  virtual void connect(const std::string& url) = 0;
  // Drops the connection at once; nothing more is heard of it.
  virtual void free() = 0;
  // One text frame. Does nothing while the connection is not open.
  virtual void send(std::string text) = 0;
  virtual WsState state() const = 0;

  Events on;
};

std::unique_ptr<WebSocket> createWebSocket();
