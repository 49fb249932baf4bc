// The player's domain under his fingers: one drags it, two (or the wheel) zoom it, a tap opens a building.
#pragma once
#include "engine/scroll_view.h"
#include "engine/stage.h"

class qnWorldMapFog;
struct WorldMapRow;

class qnWorldMap : public ScrollView, public Pinchable {
 public:
  explicit qnWorldMap(Size view);
  void refresh();  // in its own size, about its middle, as the domain says
  void onFogOpened();
  void refreshNodeList();

  void onPinch(Vec2 between, float factor) override;
  bool onWheel(float notches) override;
  void draw(Canvas& canvas, const Paint& paint) override;

 private:
  void addBuilding(const WorldMapRow& place);
  void onBuilding(const WorldMapRow& place) const;
  void zoomFreely(float scale, Vec2 about);
  void zoomTo(float scale, Vec2 about);

  Node& map_;
  qnWorldMapFog& fog_;
  Node& rebound_ = add(make<Node>());  // runs the way back from a limit
  std::map<int, Node*> buildings_;
};
