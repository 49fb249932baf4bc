// The game server's gate: who is connected, who plays, and which rule answers what they ask.
#pragma once
#include <functional>
#include <map>

#include "practice/kept_answers.h"
#include "practice/rules.h"

class GameServer {
 public:
  struct Wire {
    std::function<void(int peer, std::string text)> send;
    std::function<void(int peer)> drop;
  };
  GameServer(World& world, Wire wire) : world_(world), wire_(std::move(wire)) {}

  void message(int peer, std::string_view text);
  void gone(int peer);
  // What happens though nobody asks: days end, fellows live, notices leave.
  void update();

 private:
  struct Session {
    std::string guid, ticket;
    int serverId{};
    Player* player{};  // nothing before the role is made
  };
  using Gate = json::object (GameServer::*)(int peer, const Json& record);
  struct GateRule;
  static const GateRule gateRules[];

  void answerAgain(int peer, const Player& player, std::string_view sign);
  RuleAnswer answer(int peer, std::string_view request, const Json& record, std::string_view sign);
  json::object heartBeat(int peer, const Json& record);
  json::object login(int peer, const Json& record);
  json::object kick(int peer, const Json& record);
  json::object logOut(int peer, const Json& record);
  json::object createRole(int peer, const Json& record);
  json::object roleReady(int peer, const Json& record);

  Session& sessionOf(int peer);
  Player* playerOf(int peer) const;  // nothing for who is not in the game
  // The same role in another connection, 0 for none.
  int otherPeer(int peer, std::string_view guid, int serverId) const;
  void letServersLive();
  std::string send(int peer, std::string_view message, json::object record);  // gives the packet
  void sendNotices();

  World& world_;
  const Wire wire_;
  std::map<int, Session> sessions_;
  KeptAnswers keptAnswers_;
  long long sequence_ = 0;
  double livedAt_ = 0;
  bool isBehind_ = false;
};
