// Sockets, both kinds of client against real servers on this machine, with and without TLS.
#include <gmock/gmock.h>
#include <openssl/ssl.h>
#include <openssl/x509v3.h>

#include <filesystem>
#include <thread>

#include <arpa/inet.h>
#include <sys/socket.h>
#include <unistd.h>

#include "engine/files.h"
#include "engine/log.h"
#include "engine/net/http.h"
#include "engine/net/network.h"
#include "engine/net/server.h"
#include "engine/net/web_socket.h"

using testing::ElementsAre;

namespace {
// Lets the network run until the condition holds, for at most 500 turns of 0.01, some five
// seconds. The condition is asked once more at the end and that answer counts, so it must still
// hold then.
template <class Condition>
bool waitUntil(Condition condition) {
  for (int i = 0; i < 500 && !condition(); ++i) waitForNetwork(0.01);
  return condition();
}

// An empty reply is an answer too, hence the optional. "no answer" means that the callback was not
// called in time, which differs from httpFailed, where the client itself reported the failure.
std::string fetch(const std::string& url) {
  const auto client = createHttpClient();
  std::optional<std::string> reply;
  client->get(url, [&](std::string_view text) { reply = text; });
  waitUntil([&] { return reply.has_value(); });
  return reply.value_or("no answer");
}
std::string address(const LocalServer& server, std::string_view path = "/") {
  return "http://127.0.0.1:" + std::to_string(server.port()) + std::string(path);
}
}  // namespace

TEST(Http, CarriesWhatAUrlCannot) {
  HttpRequest seen;
  // Port 0 lets the system choose a free one, which address() then asks for.
  const LocalServer server(0, {.request = [&](const HttpRequest& request) {
                             seen = request;
                             return std::string("reply");
                           }});
  EXPECT_EQ(fetch(address(server, R"(/api?data={"a b":"刘备"}&seq=2)")), "reply");
  EXPECT_EQ(seen.path, "/api");
  // Quotes, braces, the space and the Chinese are escaped on the way, while the signs that part
  // the query stay. The server hands the query over still escaped.
  EXPECT_EQ(seen.query, "data=%7B%22a%20b%22:%22%E5%88%98%E5%A4%87%22%7D&seq=2");

  const auto client = createHttpClient();
  std::string reply;
  client->post(address(server, "/login"), "account=a%20b", [&](std::string_view text) { reply = text; });
  EXPECT_TRUE(waitUntil([&] { return reply == "reply"; }));
  // A body goes out as given: its %20 is neither resolved nor escaped a second time.
  EXPECT_EQ(seen.body, "account=a%20b");
}

TEST(Http, SaysWhenNoReplyCame) {
  int closedPort;
  {
    // Takes a port and gives it back at the end of the block, so that most likely nobody listens
    // there.
    const LocalServer gone(0, {});
    closedPort = gone.port();
  }
  // A refused connection, a scheme that isn't for the web, a port above 65535 and no address at
  // all: each must end in a call of the callback, not in silence.
  for (const std::string& url : {"http://127.0.0.1:" + std::to_string(closedPort), std::string("file:///etc/passwd"),
                                 std::string("http://127.0.0.1:99999/"), std::string()})
    EXPECT_EQ(fetch(url), httpFailed) << url;
}

TEST(WebSocket, KeepsTheOrderOfFramesAndTellsOfItsEnd) {
  // The handler needs the server that is only being built while the handler is passed in. The
  // pointer is set before the first message can come.
  LocalServer* serverPointer{};
  LocalServer server(0, {.message = [&](int peer, std::string_view text) {
                       if (text == "bye")
                         serverPointer->drop(peer);
                       else
                         serverPointer->send(peer, "re: " + std::string(text));
                     }});
  serverPointer = &server;
  const auto socket = createWebSocket();
  std::vector<std::string> log;
  socket->on.open = [&] { log.push_back("open"); };
  socket->on.close = [&] { log.push_back("close"); };
  socket->on.message = [&](std::string_view text) { log.emplace_back(text); };
  socket->connect("ws://127.0.0.1:" + std::to_string(server.port()) + "/gate");
  ASSERT_TRUE(waitUntil([&] { return socket->state() == WS_STATE_OPEN && !log.empty(); }));
  // Sent without waiting for the replies. The server drops the connection at "bye", and the three
  // replies it sent before must still arrive, ahead of the close.
  for (const char* text : {"1", "2", "3", "bye"}) socket->send(text);
  ASSERT_TRUE(waitUntil([&] { return log.back() == "close"; }));
  EXPECT_THAT(log, ElementsAre("open", "re: 1", "re: 2", "re: 3", "close"));
  EXPECT_EQ(socket->state(), WS_STATE_CLOSED);
}

TEST(WebSocket, IsNeverHeardAgainOnceFreed) {
  const LocalServer server(0, {.message = [](int, std::string_view) {}});
  auto socket = createWebSocket();
  bool heard = false;
  socket->on = {.open = [&] { heard = true; }, .close = [&] { heard = true; }, .message = {}, .error = {}};
  socket->connect("ws://127.0.0.1:" + std::to_string(server.port()));
  // Freed while the connection is still being made. The turns that follow give a late callback the
  // time to show itself.
  socket.reset();
  for (int i = 0; i < 5; ++i) waitForNetwork(0.01);
  EXPECT_FALSE(heard);
}

TEST(LocalServer, CutsOffAPeerThatFallsFarBehind) {
  int flooded = 0, gone = 0;
  LocalServer server(
      0, {.message = [&](int peer, std::string_view) { flooded = peer; }, .gone = [&](int peer) { gone = peer; }});
  const auto socket = createWebSocket();
  socket->connect("ws://127.0.0.1:" + std::to_string(server.port()));
  ASSERT_TRUE(waitUntil([&] { return socket->state() == WS_STATE_OPEN; }));
  // The server learns the number of its peer from this message; 0 stands for none yet.
  socket->send("hello");
  ASSERT_TRUE(waitUntil([&] { return flooded != 0; }));
  // 20 MiB with no turn of the network in between, so the client has no chance to read and the
  // data piles up at the server.
  for (int i = 0; i < 20; ++i) server.send(flooded, std::string(1 << 20, 'x'));
  EXPECT_TRUE(waitUntil([&] { return gone == flooded; }));
}

TEST(LocalServer, GoesOnAfterAFault) {
  LogCapture log;
  const LocalServer server(0, {.request = [](const HttpRequest& request) -> std::string {
                             if (request.path == "/bad") throw std::runtime_error("no such hero");
                             return "fine";
                           }});
  // The client gets an empty reply and not httpFailed: the fault of a handler still ends in an
  // answer, and the server lives on for the next request.
  EXPECT_EQ(fetch(address(server, "/bad")), "");
  EXPECT_TRUE(log.contains("no such hero"));
  EXPECT_EQ(fetch(address(server, "/good")), "fine");

  // What no server could read is no fault of the game.
  log.lines.clear();
  sockaddr_in there{};
  there.sin_family = AF_INET;
  there.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
  there.sin_port = htons(std::uint16_t(server.port()));
  const std::string field = "Name: " + std::string(70'000, 'x') + "\r\n\r\n";
  // The same field of 70'000 characters comes once among the headers and once after the last chunk
  // of a body, where a server reads fields again.
  for (const char* before : {"GET / HTTP/1.1\r\n", "POST / HTTP/1.1\r\nTransfer-Encoding: chunked\r\n\r\n0\r\n"}) {
    const int stranger = socket(AF_INET, SOCK_STREAM, 0);
    ASSERT_EQ(connect(stranger, reinterpret_cast<sockaddr*>(&there), sizeof there), 0);
    const std::string request = before + field;
    send(stranger, request.data(), request.size(), 0);
    // recv gives 0 once the server has closed the connection, and -1 while there is nothing to
    // read. It must not block, since the network gets its turns between these calls.
    EXPECT_TRUE(waitUntil([&, byte = ' ']() mutable { return recv(stranger, &byte, 1, MSG_DONTWAIT) == 0; }));
    close(stranger);
  }
  EXPECT_THAT(log.lines, testing::IsEmpty());
}

namespace {
// A certificate for one host name, signed by itself.
struct Certificate {
  // Issuer and subject are the same and its own key signs it. The signature covers the other
  // fields, so it must come last.
  explicit Certificate(const char* host) {
    // Versions count from 0: 2 stands for version 3, the one that has extensions.
    X509_set_version(x509, 2);
    ASN1_INTEGER_set(X509_get_serialNumber(x509), 1);
    X509_gmtime_adj(X509_getm_notBefore(x509), -3600);
    X509_gmtime_adj(X509_getm_notAfter(x509), 3600);
    X509_set_pubkey(x509, key);
    X509_NAME_add_entry_by_txt(X509_get_subject_name(x509), "CN", MBSTRING_ASC,
                               reinterpret_cast<const unsigned char*>(host), -1, -1, 0);
    X509_set_issuer_name(x509, X509_get_subject_name(x509));
    // The host name is given here as well as in the subject, because clients compare the address
    // with this extension. X509_add_ext stores a copy, so ours is freed.
    X509_EXTENSION* name =
        X509V3_EXT_conf_nid(nullptr, nullptr, NID_subject_alt_name, ("DNS:" + std::string(host)).c_str());
    X509_add_ext(x509, name, -1);
    X509_EXTENSION_free(name);
    X509_sign(x509, key, EVP_sha256());
  }
  ~Certificate() {
    X509_free(x509);
    EVP_PKEY_free(key);
  }
  std::string pem() const {
    BIO* out = BIO_new(BIO_s_mem());
    PEM_write_bio_X509(out, x509);
    char* text;
    const long size = BIO_get_mem_data(out, &text);
    // The text still belongs to the BIO and has to be copied before that is freed.
    std::string result(text, size_t(size));
    BIO_free(out);
    return result;
  }
  EVP_PKEY* key = EVP_EC_gen("P-256");
  X509* x509 = X509_new();
};

// The client reads once whom it trusts: before any test has opened a connection.
struct TrustedCertificates : testing::Environment {
  void SetUp() override {
    // The certificate of the other host is trusted as well. When it is refused later, the name
    // must be the reason.
    writeFile(file, here.pem() + elsewhere.pem());
    setenv("SSL_CERT_FILE", file.c_str(), 1);
  }
  void TearDown() override { std::filesystem::remove(file); }

  // Other tests empty the writable folder.
  const std::string file = std::filesystem::temp_directory_path() / ("trusted_" + std::to_string(getpid()) + ".pem");
  Certificate here{"localhost"}, elsewhere{"another.host"};
};
// Registered before main runs the tests. googletest owns the environment and deletes it, so this
// pointer is just for looking at the certificates.
const auto* const trusted =
    static_cast<TrustedCertificates*>(testing::AddGlobalTestEnvironment(new TrustedCertificates));

// Answers one request over TLS.
class TlsServer {
 public:
  // Port 0 again, with getsockname telling which one it became. The thread starts last, when the
  // socket already listens, so a client may connect as soon as the constructor is done.
  explicit TlsServer(const Certificate& certificate) {
    SSL_CTX_use_certificate(context_, certificate.x509);
    SSL_CTX_use_PrivateKey(context_, certificate.key);
    sockaddr_in here{};
    here.sin_family = AF_INET;
    here.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    socklen_t size = sizeof here;
    bind(listener_, reinterpret_cast<sockaddr*>(&here), size);
    listen(listener_, 1);
    getsockname(listener_, reinterpret_cast<sockaddr*>(&here), &size);
    port = ntohs(here.sin_port);
    thread_ = std::thread([this] { serve(); });
  }
  // serve() uses the socket and the context, so it has to end first. It waits for a connection, so
  // each server needs one client, or this would wait for ever.
  ~TlsServer() {
    thread_.join();
    close(listener_);
    SSL_CTX_free(context_);
  }
  int port;

 private:
  // Runs in a thread of its own because these calls block, while the client in the test needs its
  // turns of the network.
  void serve() {
    const int socket = accept(listener_, nullptr, nullptr);
    SSL* tls = SSL_new(context_);
    SSL_set_fd(tls, socket);
    char request[2000];
    // A client that refuses the certificate breaks off, so one of these two fails and the reply is
    // not sent.
    if (SSL_accept(tls) == 1 && SSL_read(tls, request, sizeof request) > 0) {
      constexpr std::string_view reply = "HTTP/1.1 200 OK\r\nContent-Length: 6\r\n\r\nsecret";
      SSL_write(tls, reply.data(), int(reply.size()));
      SSL_shutdown(tls);
    }
    SSL_free(tls);
    close(socket);
  }
  SSL_CTX* const context_ = SSL_CTX_new(TLS_server_method());
  const int listener_ = socket(AF_INET, SOCK_STREAM, 0);
  std::thread thread_;
};
}  // namespace

TEST(Tls, TalksOnlyToWhomTheAddressNames) {
  // Has the same host name as the trusted one but another key, and isn't in the file of trusted
  // certificates.
  const Certificate stranger("localhost");
  const struct {
    const char* what;
    const Certificate& certificate;
    std::string_view reply;
  } cases[] = {{"trusted", trusted->here, "secret"},
               {"trusted for another host", trusted->elsewhere, httpFailed},
               {"the right host, signed by nobody we trust", stranger, httpFailed}};
  for (const auto& [what, certificate, reply] : cases) {
    const TlsServer server(certificate);
    const LogCapture log;
    EXPECT_EQ(fetch("https://localhost:" + std::to_string(server.port) + "/?ticket"), reply) << what;
    // The log speaks of the certificate just when it was refused, and the query of the address
    // must not appear there in either case.
    EXPECT_EQ(log.contains("certificate"), reply == httpFailed) << what;
    EXPECT_FALSE(log.contains("ticket"));
  }
}
