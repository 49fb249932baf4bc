// The fog over the world map: a grid of tiles, lifted region by region for a price.
#pragma once
#include <array>

#include "engine/node.h"

class qnWorldMapFog : public Node {
 public:
  qnWorldMapFog();
  void reset();       // as the domain says, at once
  void liftOpened();  // what has been opened since fades away
  bool covers(Vec2 mapPoint) const;

 private:
  struct Tile {
    Node& cloud;
    std::array<Node*, 3> rim{};  // what lies below the clouds and shows where they end
  };
  std::vector<Tile> openedTiles() const;
  void showRim();
  static void onTile(int tile);

  std::vector<Tile> tiles_, beyond_;
};

// Whether the map labels its places and tiles with their numbers.
bool showsTestPositions();
