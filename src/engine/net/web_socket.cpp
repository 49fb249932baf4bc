/*
 * Runs WebSocket connections as coroutines on the network context and hands their events to the
 * listeners. NetSocket is the owner's handle and takes a new Session for a new connection; the
 * Session connects, shakes hands and reads in run, while send queues texts for write. Both
 * coroutines hold a shared pointer, so a dropped Session lives until they end. Events go through
 * tellFromNetwork and are withheld once dropped_ is set.
 */
#include "engine/net/web_socket.h"

#include <boost/asio/co_spawn.hpp>
#include <boost/asio/detached.hpp>
#include <boost/asio/use_awaitable.hpp>
#include <boost/beast/core/buffers_to_string.hpp>
#include <boost/beast/core/flat_buffer.hpp>
#include <boost/beast/websocket.hpp>
#include <deque>

#include "engine/net/stream.h"

namespace asio = boost::asio;
namespace beast = boost::beast;
namespace websocket = beast::websocket;
using asio::awaitable;
using asio::use_awaitable;

namespace {
// One connection. It outlives the WebSocket that made it until its last operation has ended.
class Session : public std::enable_shared_from_this<Session> {
 public:
  Session(WebSocket::Events listeners, bool secure) : on_(std::move(listeners)), socket_(secure) {}

  void start(Url url) { asio::co_spawn(networkContext(), run(shared_from_this(), std::move(url)), asio::detached); }

  void send(std::string text) {
    if (state_ != WS_STATE_OPEN) return;
    outbox_.push_back(std::move(text));
    // A text stays queued until its write has ended, so a size of one means that no write is
    // running. Starting another beside it would overlap two writes on one stream, which Beast
    // forbids.
    if (outbox_.size() == 1) asio::co_spawn(networkContext(), write(shared_from_this()), asio::detached);
  }

  void drop() {
    dropped_ = true;
    state_ = WS_STATE_CLOSED;
    // Closing the socket makes pending reads and writes fail, which is how the coroutines come to
    // their end.
    beast::get_lowest_layer(socket_).close();
  }

  WsState state() const { return state_; }

 private:
  using Self = std::shared_ptr<Session>;

  template <class Event, class... Text>
  static void report(Self self, Event event, Text... text) {
    tellFromNetwork([self, event, text...] {
      // The flag is read when the event is delivered, so one that was already on its way at the
      // drop is held back too.
      if (!self->dropped_ && self->on_.*event) (self->on_.*event)(text...);
    });
  }

  static awaitable<void> run(Self self, Url url) {
    auto& socket = self->socket_;
    try {
      co_await socket.next_layer().connect(url);
      if (self->dropped_) co_return;  // while its name was looked up, there was nothing to close yet
      // The WebSocket layer keeps its own timeouts from here on; the timer of the stream below
      // must not run beside them.
      beast::get_lowest_layer(socket).expires_never();
      socket.set_option(websocket::stream_base::timeout{kNetPatience, websocket::stream_base::none(), false});
      socket.read_message_max(kLongestReply);
      co_await socket.async_handshake(url.authority, url.target, use_awaitable);
      // A drop during the handshake has already set the closed state, which must not be
      // overwritten.
      if (!self->dropped_) self->state_ = WS_STATE_OPEN;
      report(self, &WebSocket::Events::open);
      while (true) {
        beast::flat_buffer buffer;
        co_await socket.async_read(buffer, use_awaitable);
        report(self, &WebSocket::Events::message, beast::buffers_to_string(buffer.data()));
      }
    } catch (const boost::system::system_error& error) {
      // A regular close by the server is no error and brings `close` alone; otherwise `error`
      // comes first and `close` after it.
      if (error.code() != websocket::error::closed) report(self, &WebSocket::Events::error, std::string(error.what()));
    }
    self->state_ = WS_STATE_CLOSED;
    report(self, &WebSocket::Events::close);
  }

  // Frames go out one after the other; an error shows in the reading half.
  static awaitable<void> write(Self self) {
    try {
      // The front is popped only after its write, since the buffer points into it. Texts pushed
      // meanwhile do not move it: push_back on a deque leaves existing elements where they are.
      for (; !self->outbox_.empty(); self->outbox_.pop_front())
        co_await self->socket_.async_write(asio::buffer(self->outbox_.front()), use_awaitable);
    } catch (const boost::system::system_error&) { self->outbox_.clear(); }
  }

  // Copied at connect: listeners that are changed in `on` afterwards count from the next
  // connection.
  const WebSocket::Events on_;
  WsState state_ = WS_STATE_CONNECTING;
  bool dropped_ = false;
  websocket::stream<NetStream, false> socket_;  // without compression
  std::deque<std::string> outbox_;
};

class NetSocket final : public WebSocket {
 public:
  ~NetSocket() override { free(); }

  void connect(const std::string& address) override {
    free();
    const auto url = parseUrl(address);
    if (!url) {
      // A bad address is answered within this very call, before connect returns.
      if (on.error) on.error("no such address: " + address);
      if (on.close) on.close();
      return;
    }
    session_ = std::make_shared<Session>(on, url->secure);
    session_->start(*url);
  }

  void free() override {
    if (session_) session_->drop();
    session_ = nullptr;
  }
  void send(std::string text) override {
    if (session_) session_->send(std::move(text));
  }
  WsState state() const override { return session_ ? session_->state() : WS_STATE_CLOSED; }

 private:
  std::shared_ptr<Session> session_;
};
}  // namespace

std::unique_ptr<WebSocket> createWebSocket() { return std::make_unique<NetSocket>(); }
