// Both kinds of client in one file: Boost's network headers are slow to compile.
#include <boost/asio/awaitable.hpp>
#include <boost/asio/co_spawn.hpp>
#include <boost/asio/detached.hpp>
#include <boost/asio/io_context.hpp>
#include <boost/asio/ip/tcp.hpp>
#include <boost/asio/post.hpp>
#include <boost/asio/ssl/host_name_verification.hpp>
#include <boost/asio/use_awaitable.hpp>
#include <boost/beast/core/buffers_to_string.hpp>
#include <boost/beast/core/flat_buffer.hpp>
#include <boost/beast/core/tcp_stream.hpp>
#include <boost/beast/http.hpp>
#include <boost/beast/ssl/ssl_stream.hpp>
#include <boost/beast/websocket.hpp>
#include <boost/beast/websocket/ssl.hpp>
#include <deque>

#include "engine/log.h"
#include "engine/net/http.h"
#include "engine/net/network.h"
#include "engine/net/url.h"
#include "engine/net/web_socket.h"

namespace asio = boost::asio;
namespace beast = boost::beast;
namespace websocket = beast::websocket;
using asio::awaitable;
using asio::use_awaitable;
using asio::ip::tcp;

namespace {
// Bounds three stretches separately: connecting together with its TLS handshake, one HTTP
// exchange, and the WebSocket handshake. The name look-up runs before any of these clocks starts.
constexpr std::chrono::seconds patience{10};
// 16 << 20 is 16,777,216 bytes. A longer HTTP body or WebSocket message ends the read with an
// error.
constexpr size_t longestReply = 16 << 20;

asio::ssl::context& tlsContext(bool secure) {
  using Context = asio::ssl::context;
  // Even a plain NetStream holds an ssl_stream, whose constructor needs a context; this one has no
  // certificates loaded.
  static Context plain(Context::tls_client);
  if (!secure) return plain;  // reading the device's certificates takes a while
  // Built at the first secure connection and shared by the later ones, so the certificates are
  // read once.
  static Context verifying = [] {
    Context made(Context::tls_client);
    made.set_default_verify_paths();
    made.set_verify_mode(asio::ssl::verify_peer);
    return made;
  }();
  return verifying;
}

// A connection to a server, plain or with TLS as its address asks. Being one type, it keeps the templates built on it
// to one copy.
class NetStream {
 public:
  using Tcp = beast::tcp_stream;
  using executor_type = Tcp::executor_type;
  using next_layer_type = Tcp;

  explicit NetStream(bool secure) : tls_(networkContext(), tlsContext(secure)), secure_(secure) {}

  // Throws boost::system::system_error when the server cannot be reached or is not who it should be.
  awaitable<void> connect(const Url& url) {
    tcp::resolver resolver(networkContext());
    const auto found = co_await resolver.async_resolve(url.host, std::to_string(url.port), use_awaitable);
    // One deadline covers both the connecting and the TLS handshake below, as the timer belongs to
    // the TCP layer under both.
    next_layer().expires_after(patience);
    co_await next_layer().async_connect(found, use_awaitable);
    next_layer().socket().set_option(tcp::no_delay(true));
    if (!secure_) co_return;
    // Both settings must come before the handshake: the callback compares the certificate with the
    // host name, and the name sent along lets a server with several hosts pick the right
    // certificate.
    tls_.set_verify_callback(asio::ssl::host_name_verification(url.host));
    SSL_set_tlsext_host_name(tls_.native_handle(), url.host.c_str());
    co_await tls_.async_handshake(asio::ssl::stream_base::client, use_awaitable);
  }

  Tcp& next_layer() { return tls_.next_layer(); }
  const Tcp& next_layer() const { return tls_.next_layer(); }
  executor_type get_executor() { return next_layer().get_executor(); }

  // The choice is made at run time for each read, so both branches must have the same return type.
  // A plain connection bypasses tls_ and uses the TCP stream inside it.
  template <class Buffers, class Handler>
  auto async_read_some(const Buffers& buffers, Handler&& handler) {
    return secure_ ? tls_.async_read_some(buffers, std::forward<Handler>(handler))
                   : next_layer().async_read_some(buffers, std::forward<Handler>(handler));
  }
  template <class Buffers, class Handler>
  auto async_write_some(const Buffers& buffers, Handler&& handler) {
    return secure_ ? tls_.async_write_some(buffers, std::forward<Handler>(handler))
                   : next_layer().async_write_some(buffers, std::forward<Handler>(handler));
  }
  // Beast finds this friend by argument-dependent lookup when a WebSocket shuts down. A plain
  // connection must not take the TLS way, since it never shook hands.
  template <class Handler>
  friend void async_teardown(beast::role_type role, NetStream& stream, Handler&& handler) {
    using websocket::async_teardown;
    if (stream.secure_)
      async_teardown(role, stream.tls_, std::forward<Handler>(handler));
    else
      async_teardown(role, stream.next_layer(), std::forward<Handler>(handler));
  }

 private:
  beast::ssl_stream<Tcp> tls_;
  bool secure_;
};

// Listeners are called by the event loop, never from inside a connection's own work: whatever they do or throw, the
// connection goes on.
template <class Call>
void tell(Call call) {
  // post queues the call even when the loop is running at this moment, so the code that reports
  // finishes its step first.
  asio::post(networkContext(), std::move(call));
}

// ---- Requests ----
using Request = beast::http::request<beast::http::string_body>;

// Without the query, which holds tickets.
void logFailure(const Url& url, const std::string& reason) {
  warn("a request to " + url.authority + " failed: " + reason);
}

// Every status but 200 counts as a failure, redirects too: a 404 logs "status 404" and yields
// httpFailed. Network trouble is thrown instead, for fetch to catch.
awaitable<std::string> roundTrip(const Url& url, const Request& request) {
  NetStream stream(url.secure);
  co_await stream.connect(url);
  // Starts a fresh ten seconds for writing and reading together; without it the exchange would
  // have only what connecting left over.
  beast::get_lowest_layer(stream).expires_after(patience);
  co_await beast::http::async_write(stream, request, use_awaitable);
  beast::flat_buffer buffer;
  beast::http::response_parser<beast::http::string_body> response;
  response.body_limit(longestReply);
  co_await beast::http::async_read(stream, buffer, response, use_awaitable);
  if (response.get().result() == beast::http::status::ok) co_return std::move(response.get().body());
  logFailure(url, "status " + std::to_string(response.get().result_int()));
  co_return std::string(httpFailed);
}

// Url and request are taken by value because the caller's copies are gone once this coroutine
// suspends; roundTrip may then refer to the ones kept here.
awaitable<void> fetch(std::weak_ptr<int> client, Url url, Request request, HttpClient::Reply reply) {
  std::string text(httpFailed);
  try {
    text = co_await roundTrip(url, request);
  } catch (const boost::system::system_error& error) { logFailure(url, error.code().message()); }
  tell([client = std::move(client), reply = std::move(reply), text = std::move(text)] {
    // Asked at delivery, not when the text arrives: the client may be destroyed while this call
    // waits in the queue.
    if (!client.expired()) reply(text);
  });
}

class NetHttpClient final : public HttpClient {
 public:
  void get(const std::string& url, Reply reply) override { send(beast::http::verb::get, url, {}, std::move(reply)); }
  void post(const std::string& url, std::string form, Reply reply) override {
    send(beast::http::verb::post, url, std::move(form), std::move(reply));
  }

 private:
  void send(beast::http::verb verb, const std::string& address, std::string form, Reply reply) {
    const auto url = parseUrl(address);
    if (!url) {
      // A bad address is answered through the queue as well, so a reply function is never entered
      // from inside get or post.
      tell([client = std::weak_ptr(alive_), reply = std::move(reply)] {
        if (!client.expired()) reply(httpFailed);
      });
      return;
    }
    Request request(verb, url->target, 11);
    request.set(beast::http::field::host, url->authority);
    request.set(beast::http::field::connection, "close");
    if (verb == beast::http::verb::post)
      request.set(beast::http::field::content_type, "application/x-www-form-urlencoded");
    request.body() = std::move(form);
    // Derives Content-Length from the body, so it has to follow the assignment above.
    request.prepare_payload();
    asio::co_spawn(networkContext(), fetch(alive_, *url, std::move(request), std::move(reply)), asio::detached);
  }

  // The number is never read. Requests hold weak pointers to it, which expire with the client, and
  // that is how they learn to drop their replies.
  std::shared_ptr<int> alive_ = std::make_shared<int>();
};

// ---- WebSocket ----
// One connection. It outlives the WebSocket that made it until its last operation has ended.
class Session : public std::enable_shared_from_this<Session> {
 public:
  Session(WebSocket::Events listeners, bool secure) : on_(std::move(listeners)), socket_(secure) {}

  void start(Url url) { asio::co_spawn(networkContext(), run(shared_from_this(), std::move(url)), asio::detached); }

  // Text sent before the connection is open, or after it has closed, is discarded. A non-empty
  // outbox means that a writer is running: "a" makes the size 1 and starts one, "b" makes it 2 and
  // is left for that same writer.
  void send(std::string text) {
    if (state_ != WS_STATE_OPEN) return;
    outbox_.push_back(std::move(text));
    if (outbox_.size() == 1) asio::co_spawn(networkContext(), write(shared_from_this()), asio::detached);
  }

  // Closing the socket makes pending operations end with an error, which lets run and write finish
  // and release the session. The flag is set first so that none of this reaches the listeners.
  void drop() {
    dropped_ = true;
    state_ = WS_STATE_CLOSED;
    beast::get_lowest_layer(socket_).close();
  }

  WsState state() const { return state_; }

 private:
  using Self = std::shared_ptr<Session>;

  // The flag is looked at when the event is delivered, so events queued before a drop stay silent
  // too. Holding self keeps the listeners alive until then.
  template <class Event, class... Text>
  static void report(Self self, Event event, Text... text) {
    tell([self, event, text...] {
      if (!self->dropped_ && self->on_.*event) (self->on_.*event)(text...);
    });
  }

  static awaitable<void> run(Self self, Url url) {
    auto& socket = self->socket_;
    try {
      co_await socket.next_layer().connect(url);
      if (self->dropped_) co_return;  // while its name was looked up, there was nothing to close yet
      // The deadline set by connect would otherwise still be running and cut the connection off;
      // from here the WebSocket layer keeps its own time.
      beast::get_lowest_layer(socket).expires_never();
      // Ten seconds for the handshake, no limit on silence afterwards, and no pings.
      socket.set_option(websocket::stream_base::timeout{patience, websocket::stream_base::none(), false});
      socket.read_message_max(longestReply);
      co_await socket.async_handshake(url.authority, url.target, use_awaitable);
      // A drop may come while the handshake is finishing; its closed state must not be
      // overwritten.
      if (!self->dropped_) self->state_ = WS_STATE_OPEN;
      report(self, &WebSocket::Events::open);
      // Left only by an exception, which is how the end of the connection shows itself.
      while (true) {
        beast::flat_buffer buffer;
        co_await socket.async_read(buffer, use_awaitable);
        report(self, &WebSocket::Events::message, beast::buffers_to_string(buffer.data()));
      }
    } catch (const boost::system::system_error& error) {
      // A regular closing handshake is no error and reports close alone; anything else reports
      // error first and close after it.
      if (error.code() != websocket::error::closed) report(self, &WebSocket::Events::error, std::string(error.what()));
    }
    self->state_ = WS_STATE_CLOSED;
    report(self, &WebSocket::Events::close);
  }

  // Frames go out one after the other; an error shows in the reading half.
  static awaitable<void> write(Self self) {
    try {
      // The front stays in the deque until its write has ended, because the buffer points into it.
      // Appending to a deque does not move the elements already there.
      for (; !self->outbox_.empty(); self->outbox_.pop_front())
        co_await self->socket_.async_write(asio::buffer(self->outbox_.front()), use_awaitable);
    } catch (const boost::system::system_error&) { self->outbox_.clear(); }
  }

  // A copy made at connect: listeners changed afterwards apply to the next connection only.
  const WebSocket::Events on_;
  WsState state_ = WS_STATE_CONNECTING;
  bool dropped_ = false;
  websocket::stream<NetStream, false> socket_;  // without compression
  std::deque<std::string> outbox_;
};

class NetSocket final : public WebSocket {
 public:
  ~NetSocket() override { free(); }

  // Replaces any earlier connection, whose remaining events are then muted. For an unusable
  // address the listeners are called at once, before connect returns.
  void connect(const std::string& address) override {
    free();
    const auto url = parseUrl(address);
    if (!url) {
      if (on.error) on.error("no such address: " + address);
      if (on.close) on.close();
      return;
    }
    // The session must be owned by a shared_ptr before start, which calls shared_from_this.
    session_ = std::make_shared<Session>(on, url->secure);
    session_->start(*url);
  }

  // Lets go of the session at once, without a close event; its coroutines hold it until they end.
  // A second call finds nothing to do.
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

std::unique_ptr<HttpClient> createHttpClient() { return std::make_unique<NetHttpClient>(); }
std::unique_ptr<WebSocket> createWebSocket() { return std::make_unique<NetSocket>(); }
