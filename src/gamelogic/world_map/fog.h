// The fog over the world map: a grid of tiles, lifted region by region for a price.
#pragma once
#include "engine/node.h"

class qnWorldMapFog : public Node {
 public:
  static constexpr float kLifting = 1.5f;  // seconds

  qnWorldMapFog();
  void reset();       // as the domain says, at once
  void liftOpened();  // what has been opened since fades away
  bool covers(Vec2 mapPoint) const;  // and isn't lifting there

 private:
  void addBeyond();
  void addTile(int column, int row);
  std::vector<Node*> openedTiles() const;
  static void onTile(int tile);

  std::vector<Node*> tiles_;
};

// Whether the map labels its places and tiles with their numbers.
bool showsTestPositions();
