// All that the practice server keeps: accounts and players, in one file.
#pragma once
#include <list>
#include <string>

#include "practice/accounts.h"
#include "practice/player.h"

class World {
 public:
  explicit World(std::string path);
  ~World() { save(); }
  World(const World&) = delete;

  std::string secret;  // shared with the clients
  Accounts accounts;
  std::list<Player> players;

  Player* find(std::string_view guid, int serverId);
  Player* byRole(long long roleId);
  Player* byName(int serverId, std::string_view roleName);
  // Refuses a name that is unfit or taken.
  void checkName(int serverId, const std::string& roleName);

  // Goes to the player after the answer, if he is in the game.
  void notify(const Player& player, std::string_view message, json::object record);
  struct Notice {
    const Player* player;
    std::string_view message;
    json::object record;
  };
  std::vector<Notice> notices;

  bool changed = false;
  void save();

 private:
  const std::string path_;
};
