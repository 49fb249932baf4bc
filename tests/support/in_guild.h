// For tests in the running game: changes the player's guild on the server, and lets his client learn of it.
#pragma once
#include "drive/driver.h"
#include "practice/guild/guilds.h"

inline void changeGuild(Driver& driver, const std::function<void(Guild&)>& change) {
  World& world = driver.world();
  world.transact([&] {
    Guild& guild = ownGuild(world, world.edit(driver.player().id()));
    syncGuild(world, guild);
    change(guild);
  });
  driver.wait(0.3);
}
