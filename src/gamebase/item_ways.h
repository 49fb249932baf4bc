// Where each resource comes from. Nobody ships this as a table: whatever awards something says so while it loads, and
// what only this player can get is added when the game is entered.
#pragma once
#include <map>
#include <vector>

#include "gamebase/award.h"

struct WayEntry {
  EItemGetWayType wayType{};
  int forceId{};             // of a level source: its chapter or boss
  int levelId{};             // of a level source: its level or layer
  EResourceType itemType{};  // heroes and equipment stand as their fragments
  int itemId{};
  int passedValue{};  // 1 when the way was open to the player as the list was last ordered
};

class mxGetWayItems {
 public:
  // At most one entry for an item and a way; the first stays.
  void addComonItem(int itemId, EItemGetWayType way, EResourceType type);
  void addItemNewWays(int itemId, EItemGetWayType way, int forceId, int levelId, EResourceType type);
  // Sources of the player who is in the game, forgotten when he leaves.
  void addPlayerItem(int itemId, EItemGetWayType way, EResourceType type);
  void dropPlayerItems() { playerWays_.clear(); }

  std::vector<WayEntry> getWays(int itemId) const;

 private:
  using Ways = std::map<int, std::vector<WayEntry>>;
  static bool knows(const Ways& ways, int itemId, EItemGetWayType way);
  Ways itemWays_, playerWays_;
};
inline mxGetWayItems mxGetWayItemTable;
