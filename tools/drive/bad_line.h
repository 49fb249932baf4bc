// The connection between the client and its server as a phone has it, in the game's own time. It is a good one until it
// is told otherwise:
//
//   line.delay = 0.8;        each answer takes so long
//   line.chats = true;       and halfway somebody else says something
//   line.breakFor(10);       gone at once, and not to be had again before
//   line.breaksLast = 70;    so it is with a break that befalls a request
//   line.fateOf = [](std::string_view request) { return Fate::Refused; };
//   line.goWrong(seed);      now and then, by chance, one of these befalls a request
//   line.hasOwnFields = true;  what only the practice server sends comes through: server_fields.h
//   line.keepsAnswers = false;  from the next login on, as with a server that does twice what it is asked twice
#pragma once
#include <functional>
#include <map>
#include <set>

#include "engine/json.h"
#include "engine/net/web_socket.h"
#include "engine/random.h"

// What becomes of a request: the line may break before it goes out, or before its answer comes. Or it dies then, and
// nobody says so: nothing goes through until the client makes a new connection.
enum class Fate { Arrives, Lost, Refused, Late, BreaksFirst, BreaksAfter, DiesFirst, DiesAfter };

class BadLine final : public WebSocket {
 public:
  BadLine();

  double delay = 0, breaksLast = 0;
  bool chats = false;
  bool hasOwnFields = false, keepsAnswers = true;
  void breakFor(double seconds);
  std::function<Fate(std::string_view request)> fateOf = [](std::string_view) { return Fate::Arrives; };
  void goWrong(unsigned seed);
  bool isCalm = false;                 // nothing goes wrong by chance now
  std::map<std::string, int> mishaps;  // so far, by kind

  void update();                                               // every frame: hands out what was held back
  bool isSilent() const { return isDead_ || underway_ <= 0; }  // no answer is on its way from the server at this moment
  bool isHolding() const { return !held_.empty(); }

  void connect(const std::string& url) override;
  void free() override;
  void send(std::string text) override;
  WsState state() const override { return isBroken_ ? WS_STATE_CLOSED : real_->state(); }

 private:
  void receive(std::string_view told);
  std::string asOthersSay(std::string_view text, Json& message) const;
  void chat(double at);

  const std::unique_ptr<WebSocket> real_ = createWebSocket();
  std::set<std::string, std::less<>> wanted_;  // what the server has called for: it would not refuse that
  std::multimap<double, std::string> held_;    // by the time at which the client hears it
  int underway_ = 0;
  double notBefore_ = 0, brokenUntil_ = 0;
  bool isBroken_ = false, breaksNext_ = false, isDead_ = false;
};
