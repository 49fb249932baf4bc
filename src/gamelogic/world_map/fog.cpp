#include "gamelogic/world_map/fog.h"

#include <array>
#include <cmath>
#include <limits>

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
// Every tile has a puff in each coat, and lies under the next coat of its neighbours: outlines show only where the fog
// ends.
struct Coat {
  Color color;
  float breadth;
  Vec2 shift{};
};
constexpr float kPuff = 216;
constexpr Color kFog = rgb(0xece8f0);
constexpr std::array kCoats{Coat{rgb(0xfff4d9), kPuff + 18}, Coat{rgb(0x43261a), kPuff + 8}, Coat{rgb(0xc7b8c4), kPuff},
                            Coat{kFog, kPuff - 10, {-2, 6}}};

Sprite& addPuff(Node& parent, const Coat& coat, Vec2 middle, int turn) {
  Sprite& puff = parent.add(make<Sprite>("image/qn_world/world_fog.png", Size{coat.breadth, coat.breadth}));
  puff.position = middle + coat.shift;
  puff.rotation = float(turn % 4) * 90;  // no two neighbours are alike
  puff.color = coat.color;
  return puff;
}
}  // namespace

qnWorldMapFog::qnWorldMapFog() {
  constexpr float side = WorldFogs::kSize, width = side * (WorldFogs::kColumns + 2), height = side * WorldFogs::kRows;
  Node& clouds = add(make<Node>());
  mxUIEffect::createRowMoveAction(clouds, 5, 2);
  std::array<Node*, kCoats.size()> coats;
  for (Node*& coat : coats) coat = &clouds.add(make<Node>());
  // Round the grid there is fog that never lifts: from far off, the screen shows more than the map.
  constexpr float far = 900;
  for (const float bottom : {-far - side / 2, height + side / 2})
    coats.back()->add(make<ColorLayer>(Size{width, far}, kFog)).position = {-side, bottom};

  for (int row = 0; row <= WorldFogs::kRows + 1; ++row)
    for (int column = 1; column <= WorldFogs::kColumns + 1; ++column) {
      const Vec2 middle{float(column) * side - side / 2, float(row) * side - side / 2};
      const int turn = row * 5 + column * 3;
      Tile tile{.cloud = coats.back()->add(make<Node>(Size{side, side}))};
      tile.cloud.anchor = {0.5f, 0.5f};
      tile.cloud.position = middle;
      addPuff(tile.cloud, kCoats.back(), {side / 2, side / 2}, turn);
      for (size_t coat = 0; coat < tile.rim.size(); ++coat)
        tile.rim[coat] = &addPuff(*coats[coat], kCoats[coat], middle, turn);
      if (row < 1 || row > WorldFogs::kRows || column > WorldFogs::kColumns) {
        beyond_.push_back(tile);
        continue;
      }

      const int index = int(tiles_.size()) + 1;
      tile.cloud.name = "fog" + numText(index);
      Button& touch = tile.cloud.add(make<Button>());
      touch.anchor = {};
      touch.place().width = touch.place().height = side;
      touch.onTap([index] { onTile(index); });
      tiles_.push_back(tile);
      if (showsTestPositions())
        add(make<Label>(fillText("(%d_%d) %d", column, row, index), textStyle("good"))).position = middle;
    }
}

std::vector<qnWorldMapFog::Tile> qnWorldMapFog::openedTiles() const {
  std::vector<Tile> opened;
  for (const int id : domain().FogList)
    if (const WorldFogRow* region = mxWorldFogTable.getRecord(id))
      for (const int tile : region->fogList)
        if (tile >= 1 && tile <= int(tiles_.size())) opened.push_back(tiles_[size_t(tile) - 1]);
  return opened;
}

void qnWorldMapFog::reset() {
  for (const Tile& tile : tiles_) {
    tile.cloud.stopActions();
    tile.cloud.visible = true;
    tile.cloud.opacity = 1;
  }
  for (const Tile& tile : openedTiles()) tile.cloud.visible = false;
  showRim();
}

void qnWorldMapFog::liftOpened() {
  for (const Tile& tile : openedTiles())
    if (tile.cloud.visible && !tile.cloud.isRunning()) tile.cloud.run(blocking(sequence({fadeTo(1.5f, 0), ::hide()})));
  showRim();
}

// Only beside opened ground: elsewhere the clouds cover it.
void qnWorldMapFog::showRim() {
  const std::vector<Tile> opened = openedTiles();
  for (const std::vector<Tile>* const tiles : {&tiles_, &beyond_})
    for (const Tile& tile : *tiles) {
      float nearest = std::numeric_limits<float>::max();
      for (const Tile& open : opened) {
        const Vec2 way = open.cloud.position - tile.cloud.position;
        nearest = std::min(nearest, std::max(std::abs(way.x), std::abs(way.y)));
      }
      for (Node* const puff : tile.rim) puff->visible = nearest > 0 && nearest < 1.5f * WorldFogs::kSize;
    }
}

bool qnWorldMapFog::covers(Vec2 mapPoint) const {
  const int tile = WorldFogs::getFogIndex(mapPoint.x, mapPoint.y);
  return tile > 0 && tiles_[size_t(tile) - 1].cloud.visible;
}

void qnWorldMapFog::onTile(int tile) {
  const WorldFogRow* const region = mxWorldFogTable.getFid(tile);
  if (!region) return;
  const Award& price = region->costList;
  const auto buy = [region, price] {
    if (!g_Self->kDataChange->hasEnough(price)) return showGetWayWnd(price.type, price.id);
    GS_World_OpenFog_Req(region->id);
  };
  attempt({need(domain().getLevelByTechId(EWorldTechType::Fog) >= region->techLvl, text(11790, region->techLvl))},
          [&] { showMessageBoxWnd(text(11791, price.count, resourceView(price.type, price.id).name), buy); });
}
