// A connection on which things go wrong now and then, in the ways in which they do on a phone: a request is refused or
// never arrives, answers come late, or the connection breaks before the answer comes.
#pragma once
#include <deque>
#include <map>
#include <set>

#include "engine/net/web_socket.h"
#include "engine/random.h"

class BadLine final : public WebSocket {
 public:
  explicit BadLine(unsigned seed);

  bool isCalm = false;                 // nothing more goes wrong
  std::map<std::string, int> mishaps;  // so far, by kind

  void update();                               // every frame: hands out what was held back
  bool isSilent() const { return isSilent_; }  // no answer is on its way at this moment
  bool isHolding() const { return !held_.empty(); }

  void connect(const std::string& url) override;
  void free() override;
  void send(std::string text) override;
  WsState state() const override { return real_->state(); }

 private:
  const std::unique_ptr<WebSocket> real_ = createWebSocket();
  Random random_;
  std::set<int> wanted_;  // requests that the server has called for: it would not refuse those
  std::deque<std::string> held_;
  double heldUntil_ = 0;
  bool isSilent_ = false, breaks_ = false;
};
