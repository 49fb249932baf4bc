// A player as the practice server keeps him. Rules change `data` as they like: what has changed reaches the client by
// itself, and a rule that refuses has changed nothing.
#pragma once
#include <map>
#include <string>
#include <vector>

#include "gamebase/award.h"
#include "gamecore/player/game_data.h"
#include "practice/refusal.h"

class Player {
 public:
  std::string guid;  // his account
  int serverId{};
  GameData data;
  std::map<std::string, Json> own;  // what only the server knows, by feature
  FIELDS(guid, serverId, data, own)

  // ---- Goods
  long long count(const Award& what) const;
  void give(const std::vector<Award>& awards);
  void award(const std::vector<Award>& awards);                 // the same, listed in the answer
  void pay(const std::vector<Award>& costs);                    // all of it, or he is refused
  const std::vector<Award>& awards() const { return awards_; }  // of this rule, so far
  bool canPay(const std::vector<Award>& costs) const;

  // ---- Around a rule
  const Json& saved() const { return saved_; }  // his state as the client knows it
  void takeBack();                              // to what it was before the rule
  // What the client is to learn after the rule: the change record and the awards. Nothing when there is none.
  json::object commit();

 private:
  Json saved_;
  std::map<std::string, Json> savedOwn_;
  std::vector<Award> awards_;
};
