/*
 * Shows the world map in a view that scrolls and zooms: four quarters of the picture, a building
 * for each row of the map table, and the fog. Buildings are made once and hidden, and
 * refreshNodeList shows those of the domain that the fog leaves clear, so the fog must be brought
 * up to date before it runs. Pinch and wheel both end in zoomFreely, which holds a point still and
 * lets rebound_ run the way back from a limit. Taps and zooming do nothing while the guide is
 * leading the player.
 */
#include "gamelogic/world_map/map_view.h"

#include "engine/button.h"
#include "engine/canvas.h"
#include "gamebase/bubble.h"
#include "gamebase/guide.h"
#include "gamebase/layout.h"
#include "gamebase/text.h"
#include "gamebase/text_style.h"
#include "gamelogic/world_map/fog.h"
#include "gamelogic/world_map/parts.h"
#include "gamelogic/world_map/screens.h"

namespace {
constexpr Size kMap{2700, 1700};
constexpr float kLeastZoom = 0.5f, kMostZoom = 1.2f, kZoomStep = 0.02f;
constexpr int kFog = 1, kPlaces = 2;  // clouds at the edge of the open ground don't lie on its places

// A row with fewer than two coordinates lands at the map's origin.
Vec2 positionOf(const WorldMapRow& place) {
  return place.position.size() < 2 ? Vec2{} : Vec2{float(place.position[0]), float(place.position[1])};
}
}  // namespace

qnWorldMap::qnWorldMap(Size view)
    : ScrollView(Scroll::Both, view),
      map_(content().add(make<Node>(kMap))),
      fog_(map_.add(make<qnWorldMapFog>(), kFog)) {
  name = "map";
  bounces = false;
  for (int quarter = 0; quarter < 4; ++quarter) {
    // A hair larger than a quarter: no seam shows at any zoom.
    const Size drawn{kMap.w / 2 + 2, kMap.h / 2 + 2};
    // The first picture has its middle at (675, 1275) and the fourth at (2025, 425). Each is drawn
    // 1352 by 852, so neighbours overlap by 2.
    map_.add(make<Sprite>(fillText("image/qn_world/world_map%d.jpg", quarter + 1), drawn)).position = {
        kMap.w * (quarter % 2 ? 0.75f : 0.25f), kMap.h * (quarter < 2 ? 0.75f : 0.25f)};
  }
  for (const WorldMapRow& place : mxWorldMapTable.records) addBuilding(place);
  setZoomLimits(kLeastZoom, kMostZoom);
}

// A wide window shows more of it: the map is broader than the frame.
void qnWorldMap::draw(Canvas&, const Paint&) {
  // The drawing may be called with the content no longer in a parent. Then there is no place to
  // reckon from, and nothing is drawn.
  stage().goOnAtSides(*this, [land = Ref<Node>(&content())](const Affine&) {
    if (const Node* const view = land->parent()) land->visit(canvas(), {view->toWorld()});
  });
}

// The tap handler keeps a reference to the row, so the rows of mxWorldMapTable must stay where
// they are as long as the map lives.
void qnWorldMap::addBuilding(const WorldMapRow& place) {
  Node& building = map_.add(loadLayoutNode("tb_world_map"), kPlaces);
  building.name = "node" + numText(place.id);
  building.anchor = {0.5f, 0.5f};
  building.position = positionOf(place);
  building.visible = false;
  building.at<Sprite>("spriteIcon").swapPicture(place.icon);
  building.at<Label>("lbName").setText(place.name);
  building.at("spriteLevel").visible = place.type != EWorldNodeType::City;
  building.at<Button>("btnTouch").onTap([this, &place] { onBuilding(place); });
  if (showsTestPositions())
    building.add(make<Label>(fillText("%d,%d", building.position.x, building.position.y), textStyle("bad")));
  buildings_[place.id] = &building;
}

// The way back from a limit is stopped first, or it would go on changing the zoom just set. At
// zoom 1, a view 1280 wide gets the offset (1280 - 2700) / 2 = -710, which puts the middle of the
// map in its middle.
void qnWorldMap::refresh() {
  rebound_.stopActions();
  setZoom(1);
  setOffset({(size.w - kMap.w) / 2, (size.h - kMap.h) / 2});
  fog_.reset();
  refreshNodeList();
}

// What the clouds give up appears as they go.
void qnWorldMap::onFogOpened() {
  for (const auto& [id, building] : buildings_)
    if (!building->visible) {
      // Buildings that remain under the fog get the fade too, but only those that refreshNodeList
      // then makes visible are seen to appear. It lasts as long as the lifting of the clouds.
      building->opacity = 0;
      building->run(fadeTo(qnWorldMapFog::kLifting, 1));
    }
  // The clouds must start to lift before the list is refreshed: covers takes a fading tile for
  // open, and would otherwise still hide the new buildings.
  fog_.liftOpened();
  refreshNodeList();
}

// Numbers without a building are passed over, and buildings the domain doesn't list are left as
// they were. A place with both a quiz and dice shows only the quiz, which is also what a tap opens
// first.
void qnWorldMap::refreshNodeList() {
  for (const int id : domain().NodeList) {
    const auto found = buildings_.find(id);
    if (found == buildings_.end()) continue;
    Node& building = *found->second;
    building.visible = !fog_.covers(building.position);
    building.at<Label>("lbLevel").setText(numText(domain().getLevelByNodeId(id)));
    building.at("quiz").visible = domain().hasQuizAt(id);
    building.at("dice").visible = domain().hasDiceAt(id) && !domain().hasQuizAt(id);
  }
}

// The type is asked before the events, so a quiz or dice at one of the first four types is not
// opened from here. Whatever matches nothing gets a short notice.
void qnWorldMap::onBuilding(const WorldMapRow& place) const {
  if (g_Guide->isGuiding()) return;
  if (place.type == EWorldNodeType::MainCity) return showWorldMainWnd();
  if (place.type == EWorldNodeType::Smithy) return showWorldSmithyWnd();
  if (place.type == EWorldNodeType::Farmland) return showWorldFarmWnd(place.id);
  if (place.type == EWorldNodeType::Woodland) return showWorldWoodlandWnd(place.id);
  if (domain().hasQuizAt(place.id)) return showWorldEventAskWnd();
  if (domain().hasDiceAt(place.id)) return showWorldEventRollingWnd();
  g_Bubble.bubbleInfo(text(13050));
}

void qnWorldMap::onPinch(Vec2 between, float factor) { zoomFreely(zoom() * factor, localOf(between)); }

// The wheel adds where the pinch multiplies: one notch changes the zoom by 0.06, about the middle
// of the view.
bool qnWorldMap::onWheel(float notches) {
  zoomFreely(zoom() + 3 * kZoomStep * notches, {size.w / 2, size.h / 2});
  return true;
}

// Left at a limit, the map gives way by a step.
void qnWorldMap::zoomFreely(float scale, Vec2 about) {
  if (g_Guide->isGuiding()) return;
  zoomTo(scale, about);
  // The zoom is read back after zoomTo, since the limits may have cut the scale asked for. Resting
  // places run from 0.52 to 1.18: a pinch down to 0.3 stops at 0.5, waits 0.2 seconds and eases to
  // 0.52. Each new gesture drops the way back of the last.
  const float from = zoom(), rest = std::clamp(from, kLeastZoom + kZoomStep, kMostZoom - kZoomStep);
  rebound_.stopActions();
  if (rest != from)
    rebound_.run(
        sequence({delay(0.2f), tween(0.5f, [=, this](Node&, float t) { zoomTo(std::lerp(from, rest, t), about); })}));
}

// What lies at that point of the view stays there.
void qnWorldMap::zoomTo(float scale, Vec2 about) {
  // The point is turned into map units with the old zoom and placed again with the new one. With
  // about at 640, offset -710 and zoom 1 it is 1350, and at zoom 1.2 the offset becomes 640 - 1620
  // = -980. The zoom is read again in the last line because it may differ from the scale asked
  // for.
  const Vec2 held = (about - offset()) * (1 / zoom());
  setZoom(scale);
  setOffset(about - held * zoom());
}
