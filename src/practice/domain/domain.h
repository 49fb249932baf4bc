// The player's domain on the world map. It is founded when he first asks for it.
#pragma once
#include "gamecore/domain/world_map_handler.h"
#include "practice/rules.h"

WorldInfo& domainOf(Player& player);
// An answer with these members of the domain.
json::object tellOfDomain(Player& player, std::initializer_list<std::string_view> members);
void payForBuilding(WorldResource& stock, int wood, int people);

struct WorldNodeReq {
  int NodeId{};
  FIELDS(NodeId)
};
// The quiz and the dice of a new day.
void dealWorldEvents(WorldInfo& domain);
