// Other people around the player of tests/support/in_game.h.
#pragma once
#include "drive/driver.h"
#include "drive/player_file.h"
#include "engine/files.h"
#include "practice/rules.h"

// A second real player in the game. He has no client: he acts through `actAs`.
inline Player& addPlayer(World& world, int serverId, const std::string& name) {
  Player* added = nullptr;
  world.transact([&] {
    added = &world.addPlayer("guid of " + name, serverId, {.RoleName = name, .AvatarId = 1, .HeadId = 2105});
  });
  world.transact([&] { passPlayerTime(world, *added); });
  world.setOnline(added->id(), true);
  return *added;
}
// One who is as far on as the veteran.
inline Player& addCompanion(World& world, int serverId, const std::string& name) {
  Player& added = addPlayer(world, serverId, name);
  layOver(added, readJson("tests/players/veteran.json"));
  return added;
}

// Something has changed without the player's doing: his client asks for it by itself.
inline void tellNews(Driver& driver, std::string_view request) {
  driver.world().transact([&] { driver.world().sync(driver.player().id(), request); });
  driver.wait(0.3);
}

inline json::object actAs(World& world, Player& who, std::string_view request, const json::object& record = {}) {
  return followRule(world, &who, request, record).record;
}
