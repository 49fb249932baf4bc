/*
 * Covers the world map with a grid of cloud tiles that can be tapped, and with larger clouds round
 * it that can't. Tiles are counted from 1, row by row, and tiles_ holds them in that order. Which
 * of them are open is worked out anew from the domain's FogList whenever it is needed: reset
 * applies it at once, liftOpened fades the tiles out, and covers tells whether a point is still
 * hidden. A tap on a tile leads through the tech level, a question and the price to the request
 * for its whole region.
 */
#include "gamelogic/world_map/fog.h"

#include <algorithm>
#include <array>

#include "engine/button.h"
#include "engine/sprite.h"
#include "gamebase/native.h"
#include "gamebase/resource_view.h"
#include "gamebase/text_style.h"
#include "gamebase/ui_effect.h"
#include "gamecore/main_scene.h"
#include "gamecore/player/data_change.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/common/attempt.h"
#include "gamelogic/sources/screens.h"
#include "gamelogic/world_map/msg_world_map.h"
#include "gamelogic/world_map/parts.h"

bool showsTestPositions() { return !isPhone() && g_Self->kWorldMapHandler->showTestPos; }

namespace {
constexpr float kSide = WorldFogs::kSize;

// Clouds don't stand in rows: each is a little aside from its neighbours, and turned the other way.
void addCloud(Node& parent, Vec2 middle, int column, int row, float scale, Color shade) {
  // The comparison is with 0 and not with 1 because addBeyond passes negative numbers: -1 % 2 is
  // -1, which still has to count as odd.
  const bool isOddColumn = column % 2 != 0, isOddRow = row % 2 != 0;
  Sprite& cloud = parent.add(make<Sprite>("image/qn_world/world_fog.png"));
  // At scale 1, column 2 of row 3 is moved by (9, -15), and since only one of the two numbers is
  // odd, its cloud is mirrored.
  cloud.position = middle + Vec2{isOddRow ? 9.f : -9.f, isOddColumn ? 15.f : -15.f} * scale;
  cloud.scale = {isOddColumn == isOddRow ? scale : -scale, scale};
  cloud.color = shade;
}

// What lifts later is a shade darker, and what never lifts is the darkest.
Color shadeOf(const WorldFogRow* region) {
  constexpr std::array shades{rgb(0xffffff), rgb(0xf0ecf9), rgb(0xe0daf0)};
  // Levels outside the three shades take the nearest: 0 gives the first and 7 the third. The lower
  // bound of 1 also keeps the index from wrapping below zero.
  return region ? shades[size_t(std::clamp(region->techLvl, 1, int(shades.size()))) - 1] : rgb(0xd0cae6);
}
}  // namespace

qnWorldMapFog::qnWorldMapFog() : tiles_(size_t(WorldFogs::kRows * WorldFogs::kColumns)) {
  mxUIEffect::createRowMoveAction(*this, 5, 2);
  addBeyond();
  // Lower rows lie before higher ones, as for who looks down on clouds from a mountain.
  for (int row = WorldFogs::kRows; row >= 1; --row)
    for (int column = 1; column <= WorldFogs::kColumns; ++column) addTile(column, row);
}

// Round the grid lie larger clouds: from far off, and in a wide window, the screen shows more than the map.
void qnWorldMapFog::addBeyond() {
  // Ten of these columns span the map, so ten more at each side add a full map width there. The
  // four rows above and below add two thirds of its height. Cells inside the grid are skipped, as
  // the tiles lie there.
  constexpr int columns = 10, rows = 6, atSides = 10, above = 4;
  constexpr Vec2 step{kSide * WorldFogs::kColumns / columns, kSide * WorldFogs::kRows / rows};
  for (int row = rows + above - 1; row >= -above; --row)
    for (int column = -atSides; column < columns + atSides; ++column)
      if (row < 0 || row >= rows || column < 0 || column >= columns)
        addCloud(*this, {(float(column) + 0.5f) * step.x, (float(row) + 0.5f) * step.y}, column, row, 2.4f,
                 shadeOf(nullptr));
}

// The index is the number the fog table uses, and it starts at 1: column 1 of row 1 is tile 1, and
// column 1 of row 2 is kColumns + 1. That is why tiles_ is read with one taken off.
void qnWorldMapFog::addTile(int column, int row) {
  const int index = (row - 1) * WorldFogs::kColumns + column;
  Node& tile = add(make<Node>(Size{kSide, kSide}));
  tiles_[size_t(index) - 1] = &tile;
  tile.name = "fog" + numText(index);
  tile.position = {float(column - 1) * kSide, float(row - 1) * kSide};
  const Vec2 middle{kSide / 2, kSide / 2};
  addCloud(tile, middle, column, row, 1, shadeOf(mxWorldFogTable.getFid(index)));
  Button& touch = tile.add(make<Button>());
  touch.anchor = {};
  touch.place().width = touch.place().height = kSide;
  touch.onTap([index] { onTile(index); });
  if (showsTestPositions())
    tile.add(make<Label>(fillText("(%d_%d) %d", column, row, index), textStyle("good"))).position = middle;
}

// Regions that the table doesn't know and tile numbers outside the grid are passed over. A tile
// named by two regions comes out twice, which its callers can bear.
std::vector<Node*> qnWorldMapFog::openedTiles() const {
  std::vector<Node*> opened;
  for (const int id : domain().FogList)
    if (const WorldFogRow* region = mxWorldFogTable.getRecord(id))
      for (const int tile : region->fogList)
        if (tile >= 1 && tile <= int(tiles_.size())) opened.push_back(tiles_[size_t(tile) - 1]);
  return opened;
}

// A fade still under way has to be stopped first, or it would go on to hide a tile that has just
// been put back.
void qnWorldMapFog::reset() {
  for (Node* const tile : tiles_) {
    tile->stopActions();
    tile->visible = true;
    tile->opacity = 1;
  }
  for (Node* const tile : openedTiles()) tile->visible = false;
}

// Tiles already gone or still fading are left alone, so a second call doesn't start their fade
// again, nor does a tile that is listed twice.
void qnWorldMapFog::liftOpened() {
  for (Node* const tile : openedTiles())
    if (tile->visible && !tile->isRunning()) tile->run(blocking(sequence({fadeTo(kLifting, 0), ::hide()})));
}

// A tile counts as open from the moment its fade starts, so the map can show the buildings under
// it without waiting. The test for a positive index also guards the subtraction that follows it.
bool qnWorldMapFog::covers(Vec2 mapPoint) const {
  const int tile = WorldFogs::getFogIndex(mapPoint.x, mapPoint.y);
  return tile > 0 && tiles_[size_t(tile) - 1]->visible && !tiles_[size_t(tile) - 1]->isRunning();
}

// A tile without a region can't be bought, so a tap there does nothing.
void qnWorldMapFog::onTile(int tile) {
  const WorldFogRow* const region = mxWorldFogTable.getFid(tile);
  if (!region) return;
  const Award& price = region->costList;
  // This runs only when the player has agreed, after onTile has returned, so it takes its own copy
  // of the price. The purse is looked at then, and a player who can't pay is shown where to get
  // more.
  const auto buy = [region, price] {
    if (!g_Self->kDataChange->hasEnough(price)) return showGetWayWnd(price.type, price.id);
    GS_World_OpenFog_Req(region->id);
  };
  attempt({need(domain().getLevelByTechId(EWorldTechType::Fog) >= region->techLvl, text(11790, region->techLvl))},
          [&] { showMessageBoxWnd(text(11791, price.count, resourceView(price.type, price.id).name), buy); });
}
