#include "gamebase/scenery.h"

#include "engine/canvas.h"
#include "engine/json.h"
#include "engine/log.h"
#include "engine/scheduler.h"
#include "engine/sprite.h"
#include "engine/stage.h"
#include "engine/strings.h"
#include "gamebase/screen_fit.h"
#include "gamebase/types.h"
#include "gamebase/ui_animation.h"

namespace {
const Json& scenes() {
  static const Json all = readJson("res/kit/scenes.json");
  return all;
}
constexpr int kLights = 1;  // the tag of a sky with a sun or a moon, which the file calls "lights"
constexpr std::string_view kCast = "cast";  // the people in a painting: there is only one of each
constexpr Size kDesign{mxLayout::DESIGN_WIDTH, mxLayout::DESIGN_HEIGHT};

Ref<Sprite> painted(const Json& layer, const std::string& image) {
  const auto number = [&](const char* key) { return float(numberOf(at(layer, key))); };
  const size_t end = image.rfind('.');
  auto sprite = make<Sprite>("kit/" + image.substr(0, end));
  sprite->name = image.substr(image.rfind('_', end) + 1, end - image.rfind('_', end) - 1);
  sprite->anchor = {0, 1};
  sprite->size = {number("w"), number("h")};
  sprite->position = {number("x"), kDesign.h - number("y")};
  sprite->tag = number("lights") > 0 ? kLights : 0;
  return sprite;
}

// A screen may show more than the painting has. There it goes on upside down, so that a road or a curtain continues
// where the two meet: above its upper edge or below its lower one.
Ref<Sprite> mirrored(const Sprite& layer, bool above) {
  auto mirror = make<Sprite>(layer.picture()->path, layer.size);
  mirror->name = layer.name;
  mirror->tag = layer.tag;
  mirror->anchor = {0, above ? 1.f : 0.f};
  mirror->scale.y = -1;
  mirror->position = layer.position - Vec2{0, above ? 0 : layer.size.h};
  return mirror;
}

// The colours of such a sky alone, since its sun shines only once: the edge of the picture, drawn broad.
Ref<Node> emptySky(const Sprite& sky) {
  constexpr float breadth = 100;
  auto edge = make<Sprite>(sky.picture()->path, Size{sky.size.w * breadth, sky.size.h});
  edge->anchor = sky.anchor;
  edge->scale = sky.scale;
  edge->position = sky.position - Vec2{2 * kDesign.w, 0};
  return edge;
}

// Falls as it always does, however fast a battle runs.
struct Weather final : mxUIAnimation {
  explicit Weather(const std::string& effect) : mxUIAnimation(effect, "animation") { startUpdates(); }
  void update(float) override { setTimeScale(1 / std::max(0.1f, scheduler().timeScale())); }
};

Ref<Node> weather(const std::string& effect) {
  auto falling = make<Weather>("kit/" + effect);
  falling->position = {kDesign.w / 2, kDesign.h / 2};
  return falling;
}
}  // namespace

Scenery::Scenery(std::string_view name) : Node(kDesign) {
  if (!name.empty()) show(name);
}

void Scenery::show(std::string_view name) {
  for (const Layer& layer : std::exchange(layers_, {})) layer.node->remove();
  const size_t slash = std::min(name.find('/'), name.size() - 1);
  const auto& list = listOf(::at(::at(scenes(), name.substr(0, slash)), name.substr(slash + 1)));
  if (list.empty()) warnOnce("no scenery " + std::string(name));
  for (const Json& layer : list) {
    const float depth = float(numberOf(::at(layer, "depth")));
    const std::string image = textOf(::at(layer, "image"));
    if (image.empty()) {
      addLayer(weather(textOf(::at(layer, "effect"))), depth, true);
      continue;
    }
    const Ref<Sprite> flat = painted(layer, image);
    const bool inFront = image.ends_with("_front.svg");
    addLayer(flat, depth, inFront);
    if (flat->name == kCast) continue;
    if (flat->position.y >= kDesign.h) addLayer(mirrored(*flat, true), depth, inFront);
    if (flat->position.y <= flat->size.h) addLayer(mirrored(*flat, false), depth, inFront);
  }
  if (lifted_ != 0) lift(lifted_);
}

void Scenery::addLayer(Ref<Node> node, float depth, bool inFront) {
  addChild(node, inFront ? ZORDER_TOP - 100 : ZORDER_BOTTOM);
  layers_.push_back({node, node->position, depth});
}

void Scenery::draw(Canvas&, const Paint& paint) { fillSides(paint.space); }

void Scenery::fillSides(const Affine& space) const {
  if (sideRoom() <= 0) return;
  std::vector<Ref<Node>> flats;
  for (const Layer& layer : layers_)
    if (layer.node->visible && layer.node->name != kCast)
      flats.push_back(layer.node->tag == kLights ? emptySky(static_cast<const Sprite&>(*layer.node)) : layer.node);
  stage().goOnAtSides(*this, [flats, space](const Affine& copy) {
    for (const Ref<Node>& flat : flats) flat->visit(canvas(), {copy * space});
  });
}

void Scenery::moveCamera(Vec2 camera) {
  for (const Layer& layer : layers_) layer.node->position = layer.home - camera * layer.depth;
}

void Scenery::lift(float up) {
  lifted_ = up;
  for (Layer& layer : layers_) layer.home.y += up;
  moveCamera({});
}

void Scenery::hide(std::string_view names) {
  for (const std::string_view name : split(names, " "))
    for (const Layer& layer : layers_)
      if (layer.node->name == name) layer.node->visible = false;
}
