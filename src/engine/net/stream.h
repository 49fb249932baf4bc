// What HTTP requests and web sockets share: a connection to a server, plain or with TLS as its address asks.
#pragma once
#include <boost/asio/awaitable.hpp>
#include <boost/asio/post.hpp>
#include <boost/beast/core/tcp_stream.hpp>
#include <boost/beast/ssl/ssl_stream.hpp>

#include "engine/net/network.h"
#include "engine/net/url.h"

inline constexpr std::chrono::seconds kNetPatience{10};
inline constexpr size_t kLongestReply = 16 << 20;

// Boost builds its operations anew for each stream, buffer and handler. Here all three are of one type, so that their
// templates compile once: it would take a minute and more than a gigabyte otherwise.
class NetStream {
 public:
  using Tcp = boost::beast::tcp_stream;
  using executor_type = Tcp::executor_type;
  using next_layer_type = Tcp;
  using Done = std::function<void(boost::system::error_code, size_t)>;
  using Closed = std::function<void(boost::system::error_code)>;

  explicit NetStream(bool secure);

  // Throws boost::system::system_error when the server cannot be reached or is not who it should be.
  boost::asio::awaitable<void> connect(const Url& url);

  Tcp& next_layer() { return tls_.next_layer(); }
  const Tcp& next_layer() const { return tls_.next_layer(); }
  executor_type get_executor() { return next_layer().get_executor(); }

  template <class Buffers, class Handler>
  void async_read_some(const Buffers& buffers, Handler&& handler) {
    read(list<boost::asio::mutable_buffer>(buffers), shared<Done>(std::forward<Handler>(handler)));
  }
  template <class Buffers, class Handler>
  void async_write_some(const Buffers& buffers, Handler&& handler) {
    write(list<boost::asio::const_buffer>(buffers), shared<Done>(std::forward<Handler>(handler)));
  }
  template <class Handler>
  friend void async_teardown(boost::beast::role_type role, NetStream& stream, Handler&& handler) {
    stream.close(role, shared<Closed>(std::forward<Handler>(handler)));
  }

 private:
  template <class Buffer, class Buffers>
  static std::vector<Buffer> list(const Buffers& buffers) {
    return {boost::asio::buffer_sequence_begin(buffers), boost::asio::buffer_sequence_end(buffers)};
  }
  // Handlers can only be moved, functions are copied.
  template <class Function, class Handler>
  static Function shared(Handler&& handler) {
    return [held = std::make_shared<std::decay_t<Handler>>(std::forward<Handler>(handler))](auto... results) {
      (*held)(results...);
    };
  }

  void read(std::vector<boost::asio::mutable_buffer> buffers, Done done);
  void write(std::vector<boost::asio::const_buffer> buffers, Done done);
  void close(boost::beast::role_type role, Closed closed);

  boost::beast::ssl_stream<Tcp> tls_;
  bool secure_;
};

// Listeners are called by the event loop, never from inside a connection's own work: whatever they do or throw, the
// connection goes on.
template <class Call>
void tellFromNetwork(Call call) {
  boost::asio::post(networkContext(), std::move(call));
}
