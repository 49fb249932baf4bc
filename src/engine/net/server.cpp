/*
 * Listens on the loopback address and serves each connection in a coroutine of its own, all on the
 * shared event loop. A connection begins as one HTTP request; it is either answered and closed, or
 * upgraded to a WebSocket and entered among the peers under a number. That table decides who
 * counts as connected: sending looks there, the reading loop goes on while its number is there,
 * and the gone event is told only by whoever still finds it there. The coroutines share ownership
 * of the state, so it can outlive the LocalServer.
 */
#include "engine/net/server.h"

#include <boost/asio/awaitable.hpp>
#include <boost/asio/co_spawn.hpp>
#include <boost/asio/detached.hpp>
#include <boost/asio/io_context.hpp>
#include <boost/asio/ip/tcp.hpp>
#include <boost/asio/redirect_error.hpp>
#include <boost/asio/steady_timer.hpp>
#include <boost/asio/use_awaitable.hpp>
#include <boost/beast/core/buffers_to_string.hpp>
#include <boost/beast/core/flat_buffer.hpp>
#include <boost/beast/core/tcp_stream.hpp>
#include <boost/beast/http.hpp>
#include <boost/beast/websocket.hpp>
#include <deque>
#include <map>

#include "engine/guard.h"
#include "engine/net/network.h"

namespace asio = boost::asio;
namespace beast = boost::beast;
using asio::awaitable;
using asio::use_awaitable;
using asio::ip::tcp;

namespace {
// 1,048,576 bytes, for the body of a request and for one WebSocket message alike.
constexpr size_t longestRequest = 1 << 20;
constexpr size_t longestHeader = 60'000;  // a field of 64 KB throws where only the game's guard can catch it
constexpr size_t fullestOutbox = 8 << 20;

struct Peer {
  explicit Peer(beast::tcp_stream stream) : socket(std::move(stream)) {}
  beast::websocket::stream<beast::tcp_stream, false> socket;
  std::deque<std::string> outbox;
  size_t unsent = 0;  // bytes
};

// Runs while the outbox has entries and holds the peer alive meanwhile. The front is removed only
// after its write has ended, since the buffer points into it, and its size is taken off the tally
// before it goes.
awaitable<void> write(std::shared_ptr<Peer> peer) {
  try {
    for (; !peer->outbox.empty(); peer->outbox.pop_front()) {
      co_await peer->socket.async_write(asio::buffer(peer->outbox.front()), use_awaitable);
      peer->unsent -= peer->outbox.front().size();
    }
  } catch (const boost::system::system_error&) { peer->outbox.clear(); }
}
}  // namespace

struct LocalServer::Impl : std::enable_shared_from_this<Impl> {
  explicit Impl(Events events) : on(std::move(events)), acceptor(networkContext()) {}

  // Each step runs only if the one before succeeded, and address reuse must be set before bind. A
  // failure leaves the acceptor closed, which port() shows as 0.
  void open(int port) {
    const tcp::endpoint here(asio::ip::address_v4::loopback(), static_cast<unsigned short>(port));
    boost::system::error_code error;
    acceptor.open(here.protocol(), error);
    if (!error) acceptor.set_option(tcp::acceptor::reuse_address(true), error);
    if (!error) acceptor.bind(here, error);
    if (!error) acceptor.listen(asio::socket_base::max_listen_connections, error);
    if (error)
      acceptor.close(error);
    else
      asio::co_spawn(networkContext(), accept(shared_from_this()), asio::detached);
  }

  void close() {
    closed = true;
    boost::system::error_code ignored;
    acceptor.close(ignored);
    // The table is emptied before the sockets close, so the reading loops find their numbers
    // missing and tell no gone event during shutdown.
    for (const auto& [id, peer] : std::exchange(peers, {})) beast::get_lowest_layer(peer->socket).close();
  }

  static awaitable<void> accept(std::shared_ptr<Impl> self) {
    while (!self->closed) {
      boost::system::error_code error;
      // The error comes back as a code instead of an exception, which would end the loop. Closing
      // the acceptor ends a waiting accept this way too; after the pause the loop sees closed and
      // stops.
      beast::tcp_stream stream(co_await self->acceptor.async_accept(asio::redirect_error(use_awaitable, error)));
      if (!error) {
        asio::co_spawn(networkContext(), serve(self, std::move(stream)), asio::detached);
        continue;
      }
      // No descriptor left, perhaps: the next try may do better.
      asio::steady_timer pause(networkContext(), std::chrono::milliseconds(100));
      co_await pause.async_wait(use_awaitable);
    }
  }

  static awaitable<void> serve(std::shared_ptr<Impl> self, beast::tcp_stream stream) {
    try {
      beast::flat_buffer buffer(longestHeader);  // for the fields that may follow a body, too
      beast::http::request_parser<beast::http::string_body> parser;
      parser.header_limit(longestHeader);
      parser.body_limit(longestRequest);
      // One deadline for reading the request and for writing the answer.
      stream.expires_after(std::chrono::seconds(30));
      stream.socket().set_option(tcp::no_delay(true));
      co_await beast::http::async_read(stream, buffer, parser, use_awaitable);
      if (beast::websocket::is_upgrade(parser.get())) {
        co_await talk(self, std::move(stream), parser.release());
        co_return;
      }
      const std::string_view target = parser.get().target();
      // For "/a?b=1" question is 2, giving path "/a" and query "b=1". Without a question mark it
      // becomes the length, and the second min keeps substr within range, so the query is empty.
      const size_t question = std::min(target.find('?'), target.size());
      const HttpRequest request{std::string(target.substr(0, question)),
                                std::string(target.substr(std::min(question + 1, target.size()))),
                                std::move(parser.get().body())};
      beast::http::response<beast::http::string_body> response(beast::http::status::ok, 11);
      if (!self->closed && self->on.request) guarded([&] { response.body() = self->on.request(request); });
      response.set(beast::http::field::connection, "close");
      response.prepare_payload();
      co_await beast::http::async_write(stream, response, use_awaitable);
    } catch (const boost::system::system_error&) {
      // The peer went away or spoke no HTTP.
    }
  }

  static awaitable<void> talk(std::shared_ptr<Impl> self, beast::tcp_stream stream,
                              beast::http::request<beast::http::string_body> upgrade) {
    const auto peer = std::make_shared<Peer>(std::move(stream));
    // Numbers start at 1 and are not used again, so an old one cannot reach a newer peer.
    const int id = ++self->lastId;
    auto& socket = peer->socket;
    try {
      // Lifts the thirty seconds set for the HTTP request, which would cut off a lasting
      // connection.
      beast::get_lowest_layer(socket).expires_never();
      socket.set_option(beast::websocket::stream_base::timeout::suggested(beast::role_type::server));
      socket.read_message_max(longestRequest);
      co_await socket.async_accept(upgrade, use_awaitable);
      // Entered only after the handshake, so send and drop never meet a half-open peer.
      if (!self->closed) self->peers[id] = peer;
      while (self->peers.contains(id)) {
        beast::flat_buffer buffer;
        co_await socket.async_read(buffer, use_awaitable);
        // The peer may have been dropped during the wait, so its number is looked up again. The
        // text is a temporary: a listener that wants to keep it must copy it.
        if (self->peers.contains(id)) guarded([&] { self->on.message(id, beast::buffers_to_string(buffer.data())); });
      }
    } catch (const boost::system::system_error&) {
      // Gone.
    }
    // erase gives 1 only if the peer was still entered; one removed by drop or close is not
    // reported.
    if (self->peers.erase(id) && self->on.gone) guarded([&] { self->on.gone(id); });
  }

  const Events on;
  tcp::acceptor acceptor;
  std::map<int, std::shared_ptr<Peer>> peers;
  int lastId = 0;
  bool closed = false;
};

// open calls shared_from_this, so the shared_ptr must exist first.
LocalServer::LocalServer(int port, Events events) : impl_(std::make_shared<Impl>(std::move(events))) {
  impl_->open(port);
}
LocalServer::~LocalServer() { impl_->close(); }

int LocalServer::port() const { return impl_->acceptor.is_open() ? impl_->acceptor.local_endpoint().port() : 0; }

void LocalServer::send(int peer, std::string text) {
  const auto found = impl_->peers.find(peer);
  if (found == impl_->peers.end()) return;
  // Its reader ends with the socket, and tells that the peer has gone.
  if ((found->second->unsent += text.size()) > fullestOutbox)
    return beast::get_lowest_layer(found->second->socket).close();
  found->second->outbox.push_back(std::move(text));
  // Size 1 means the outbox was empty and no writer is running; otherwise the running one takes
  // this text in its turn.
  if (found->second->outbox.size() == 1) asio::co_spawn(networkContext(), write(found->second), asio::detached);
}

// Erasing the number ends the reading loop without a gone event. The reader still holds the peer
// until its operation has ended.
void LocalServer::drop(int peer) {
  const auto found = impl_->peers.find(peer);
  if (found == impl_->peers.end()) return;
  beast::get_lowest_layer(found->second->socket).close();
  impl_->peers.erase(found);
}
