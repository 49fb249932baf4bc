// A server to play against without the operators' ones: it speaks their protocols on this machine's own address, reads
// the same data as the client, and keeps its players in one file.
#pragma once
#include <string>

#include "engine/net/server.h"
#include "practice/account_service.h"
#include "practice/game_server.h"

class PracticeServer {
 public:
  // Port 0 takes a free one. `file` is where the players are kept. Throws a StoreFault.
  PracticeServer(int port, const std::string& file);

  int port() const { return wire_.port(); }  // 0 when it could not be had
  Services services() const { return practiceServices(port(), world_.secret); }
  World& world() { return world_; }
  void update() { game_.update(); }  // every frame, or once a second

 private:
  World world_;
  AccountService accounts_;
  GameServer game_;
  LocalServer wire_;
};
