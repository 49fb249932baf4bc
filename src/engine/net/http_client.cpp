/*
 * Sends each HTTP request over a connection of its own and hands the result to a reply function
 * through the event loop. A request is built from the parsed address and given to a coroutine,
 * which connects, writes, reads and then queues the reply. Failures arrive as the text httpFailed,
 * so the caller sees no exception. Requests share only a lifetime token with their client, and
 * once that has expired the reply is dropped.
 */
#include <boost/asio/co_spawn.hpp>
#include <boost/asio/detached.hpp>
#include <boost/asio/use_awaitable.hpp>
#include <boost/beast/core/flat_buffer.hpp>
#include <boost/beast/http.hpp>

#include "engine/log.h"
#include "engine/net/http.h"
#include "engine/net/stream.h"

namespace asio = boost::asio;
namespace beast = boost::beast;
using asio::awaitable;
using asio::use_awaitable;

namespace {
using Request = beast::http::request<beast::http::string_body>;

// Without the query, which holds tickets.
void logFailure(const Url& url, const std::string& reason) {
  warn("a request to " + url.authority + " failed: " + reason);
}

awaitable<std::string> roundTrip(const Url& url, const Request& request) {
  NetStream stream(url.secure);
  co_await stream.connect(url);
  // Renews the deadline, giving the exchange its own ten seconds whatever connecting has used up.
  beast::get_lowest_layer(stream).expires_after(kNetPatience);
  co_await beast::http::async_write(stream, request, use_awaitable);
  beast::flat_buffer buffer;
  beast::http::response_parser<beast::http::string_body> response;
  response.body_limit(kLongestReply);
  co_await beast::http::async_read(stream, buffer, response, use_awaitable);
  // Only status 200 yields the body; a 301 or 404 is logged with its number and becomes
  // httpFailed.
  if (response.get().result() == beast::http::status::ok) co_return std::move(response.get().body());
  logFailure(url, "status " + std::to_string(response.get().result_int()));
  co_return std::string(httpFailed);
}

// Owns url and request for as long as roundTrip refers to them.
awaitable<void> fetch(std::weak_ptr<int> client, Url url, Request request, HttpClient::Reply reply) {
  std::string text(httpFailed);
  try {
    text = co_await roundTrip(url, request);
  } catch (const boost::system::system_error& error) { logFailure(url, error.code().message()); }
  tellFromNetwork([client = std::move(client), reply = std::move(reply), text = std::move(text)] {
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
      tellFromNetwork([client = std::weak_ptr(alive_), reply = std::move(reply)] {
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
    // Works out Content-Length, so the body must be in place by now.
    request.prepare_payload();
    asio::co_spawn(networkContext(), fetch(alive_, *url, std::move(request), std::move(reply)), asio::detached);
  }

  // Only its lifetime matters: requests keep weak pointers to it and ask at delivery whether it is
  // still there.
  std::shared_ptr<int> alive_ = std::make_shared<int>();
};
}  // namespace

std::unique_ptr<HttpClient> createHttpClient() { return std::make_unique<NetHttpClient>(); }
