/*
 * Opens a connection to a server and moves bytes over it, through TLS or directly, as chosen when
 * the stream is made. The TLS object exists either way and owns the TCP stream, which plain
 * connections use by themselves. connect must finish before reading or writing; reads, writes and
 * the shutdown then each pick the layer by the same flag.
 */
#include "engine/net/stream.h"

#include <boost/asio/ip/tcp.hpp>
#include <boost/asio/ssl/host_name_verification.hpp>
#include <boost/asio/use_awaitable.hpp>
#include <boost/beast/websocket/ssl.hpp>
#include <boost/beast/websocket/teardown.hpp>

namespace asio = boost::asio;
using asio::use_awaitable;

namespace {
asio::ssl::context& tlsContext(bool secure) {
  using Context = asio::ssl::context;
  static Context plain(Context::tls_client);
  if (!secure) return plain;  // reading the device's certificates takes a while
  // Made when the first secure stream needs it, then shared, so plain connections never wait for
  // the certificates.
  static Context verifying = [] {
    Context made(Context::tls_client);
    made.set_default_verify_paths();
    made.set_verify_mode(asio::ssl::verify_peer);
    return made;
  }();
  return verifying;
}
}  // namespace

NetStream::NetStream(bool secure) : tls_(networkContext(), tlsContext(secure)), secure_(secure) {}

asio::awaitable<void> NetStream::connect(const Url& url) {
  asio::ip::tcp::resolver resolver(networkContext());
  const auto found = co_await resolver.async_resolve(url.host, std::to_string(url.port), use_awaitable);
  // Set after the look-up, and covers connecting and the TLS handshake together.
  next_layer().expires_after(kNetPatience);
  co_await next_layer().async_connect(found, use_awaitable);
  next_layer().socket().set_option(asio::ip::tcp::no_delay(true));
  if (!secure_) co_return;
  // The host name must be set for checking and for sending before the handshake, which uses both.
  tls_.set_verify_callback(asio::ssl::host_name_verification(url.host));
  SSL_set_tlsext_host_name(tls_.native_handle(), url.host.c_str());
  co_await tls_.async_handshake(asio::ssl::stream_base::client, use_awaitable);
}

void NetStream::read(std::vector<asio::mutable_buffer> buffers, Done done) {
  secure_ ? tls_.async_read_some(buffers, std::move(done)) : next_layer().async_read_some(buffers, std::move(done));
}
void NetStream::write(std::vector<asio::const_buffer> buffers, Done done) {
  secure_ ? tls_.async_write_some(buffers, std::move(done)) : next_layer().async_write_some(buffers, std::move(done));
}
void NetStream::close(boost::beast::role_type role, Closed closed) {
  using boost::beast::websocket::async_teardown;
  secure_ ? async_teardown(role, tls_, std::move(closed)) : async_teardown(role, next_layer(), std::move(closed));
}
