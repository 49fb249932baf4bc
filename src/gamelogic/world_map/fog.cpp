#include "gamelogic/world_map/fog.h"

#include "engine/button.h"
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

qnWorldMapFog::qnWorldMapFog() {
  constexpr float side = WorldFogs::kSize;
  constexpr int beyond = int(700 / side) + 1;  // from far off, the screen shows more than the map: clouds for ever
  for (int row = 1 - beyond; row <= WorldFogs::kRows + beyond; ++row)
    for (int column = 1; column <= WorldFogs::kColumns; ++column) {
      const Vec2 middle{float(column) * side - side / 2, float(row) * side - side / 2};
      Node& tile = add(make<Node>(Size{side, side}), -row);  // the lower clouds lie over those behind them
      tile.anchor = {0.5f, 0.5f};
      tile.position = middle;
      Sprite& cloud = tile.add(make<Sprite>("image/qn_world/world_fog.png", Size{side * 1.7f, side * 1.6f}));
      cloud.position = {side / 2 + (row % 2 ? 14.f : -14.f), side / 2};
      if (row < 1 || row > WorldFogs::kRows) continue;

      mxUIEffect::createRowMoveAction(cloud, 5, 2);
      const int index = int(tiles_.size()) + 1;
      tile.name = "fog" + numText(index);
      Button& touch = tile.add(make<Button>());
      touch.anchor = {};
      touch.place().width = touch.place().height = side;
      touch.onTap([index] { onTile(index); });
      tiles_.push_back(&tile);
      if (showsTestPositions())
        add(make<Label>(fillText("(%d_%d) %d", column, row, index), textStyle("good"))).position = middle;
    }
}

std::vector<Node*> qnWorldMapFog::openedTiles() const {
  std::vector<Node*> opened;
  for (const int id : domain().FogList)
    if (const WorldFogRow* region = mxWorldFogTable.getRecord(id))
      for (const int tile : region->fogList)
        if (tile >= 1 && tile <= int(tiles_.size())) opened.push_back(tiles_[size_t(tile) - 1]);
  return opened;
}

void qnWorldMapFog::reset() {
  for (Node* tile : tiles_) {
    tile->stopActions();
    tile->visible = true;
    tile->opacity = 1;
  }
  for (Node* tile : openedTiles()) tile->visible = false;
}

void qnWorldMapFog::liftOpened() {
  for (Node* tile : openedTiles())
    if (tile->visible && !tile->isRunning()) tile->run(blocking(sequence({fadeTo(1.5f, 0), ::hide()})));
}

bool qnWorldMapFog::covers(Vec2 mapPoint) const {
  const int tile = WorldFogs::getFogIndex(mapPoint.x, mapPoint.y);
  return tile > 0 && tiles_[size_t(tile) - 1]->visible;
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
