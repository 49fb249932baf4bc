/*
 * Builds a backdrop from a scene row: either one picture or a painted landscape, with further
 * pictures and figures before it. Whatever is shown passes through addLayer(), which notes the
 * node, the place it has at that moment and its depth. The camera, the lift, hiding and the
 * filling of wide windows all work on that list. Some layers may hang in the fighters' node
 * instead of this one, so the list, and not the children, tells what belongs to the landscape.
 */
#include "gamebase/scenery.h"

#include <algorithm>

#include "engine/canvas.h"
#include "engine/json.h"
#include "engine/log.h"
#include "engine/pictures.h"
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
constexpr int kLights = 1;                  // the tag of a sky with a sun or a moon, which the file calls "lights"
constexpr std::string_view kCast = "cast";  // the people in a painting: there is only one of each
bool isPicture(std::string_view ground) { return ground.find('.') != ground.npos; }  // files have their ending
constexpr Size kDesign{mxLayout::DESIGN_WIDTH, mxLayout::DESIGN_HEIGHT};

// The file counts y downwards from the top, the design upwards from the bottom. The layer's name
// is what stands between the last underscore and the ending: "tavern_front.svg" loads
// "kit/tavern_front" and is called "front". Without an underscore, npos + 1 wraps to 0 and the
// whole name is taken.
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
  // The anchor lies on the edge that both pictures share, so that the negative scale folds the
  // copy outwards over it.
  mirror->anchor = {0, above ? 1.f : 0.f};
  mirror->scale.y = -1;
  mirror->position = layer.position - Vec2{0, above ? 0 : layer.size.h};
  return mirror;
}

// The colours of such a sky alone, since its sun shines only once: the edge of the picture, drawn broad.
Ref<Node> emptySky(const Sprite& sky) {
  // A sky 720 wide that starts at 0 becomes 72000 wide and starts at -1440. The 720 units of the
  // design then show only its columns 14.4 to 21.6, which is next to its left edge.
  constexpr float breadth = 100;
  auto edge = make<Sprite>(sky.picture()->path, Size{sky.size.w * breadth, sky.size.h});
  edge->anchor = sky.anchor;
  edge->scale = sky.scale;
  edge->position = sky.position - Vec2{2 * kDesign.w, 0};
  return edge;
}

// Moves as it always does, however fast a battle runs.
struct Moving final : mxUIAnimation {
  // In a battle at speed 2 the figure runs at 1/2, and the two cancel out. The lower limit of 0.1
  // avoids a division by zero and keeps the factor at 10 or less.
  Moving(const std::string& figure, const std::string& sequence) : mxUIAnimation(figure, sequence) { startUpdates(); }
  void update(float) override { setTimeScale(1 / std::max(0.1f, scheduler().timeScale())); }
};

Ref<Node> weather(const std::string& effect) {
  auto falling = make<Moving>("kit/" + effect, "animation");
  falling->position = {kDesign.w / 2, kDesign.h / 2};
  return falling;
}

constexpr int kFront = ZORDER_TOP - 100;
constexpr std::string_view kPlain = "battle/plain";

bool isAmong(int z) { return z > 0 && z < kFront; }  // the fighters of a battle

bool lacks(const Sprite& layer) { return layer.picture()->path == kUnknownPicture; }

// A row's picture; nothing where it names a landscape, or none that there is.
Ref<Sprite> pictureOf(const SceneRow& scene) {
  // An empty result makes show() paint a landscape instead; for a picture that can't be found this
  // is the plain one.
  if (!isPicture(scene.bg)) return nullptr;
  auto ground = make<Sprite>(scene.bg);
  if (lacks(*ground)) return nullptr;
  const auto scale = float(scene.bgScale.value_or(1));
  ground->size = {ground->size.w * scale, ground->size.h * scale};
  ground->anchor = {0, 1};
  ground->position = {(kDesign.w - ground->size.w) / 2, (kDesign.h + ground->size.h) / 2};
  return ground;
}

// One coordinate alone doesn't count: without both the node goes to the middle.
Ref<Node> placed(Ref<Node> node, std::optional<double> x, std::optional<double> y) {
  node->position = x && y ? Vec2{float(*x), float(*y)} : Vec2{kDesign.w / 2, kDesign.h / 2};
  return node;
}

Ref<Node> layerOf(const SceneRow::Layer& layer) {
  if (layer.spinePath.empty() || layer.sequenceName.empty())
    return layer.sprite.empty() ? nullptr : placed(make<Sprite>(layer.sprite), {}, {});
  const auto scale = float(layer.scale.value_or(1));
  auto figure = make<Moving>(layer.spinePath, layer.sequenceName);
  figure->scale = {scale, scale};
  return placed(figure, layer.posX, layer.posY);
}
}  // namespace

Scenery::Scenery(std::string_view name) : Node(kDesign) {
  if (!name.empty()) show(name);
}

void Scenery::show(const SceneRow& scene) {
  // The nodes are removed one by one through the list, since some may be children of the fighters'
  // node.
  for (const Layer& layer : std::exchange(layers_, {})) layer.node->remove();
  const Ref<Sprite> ground = pictureOf(scene);
  isPainted_ = !ground;
  float depth = 1;
  if (ground) {
    constexpr float farthest = 70;                                              // that the camera goes
    // A picture 790 wide has 35 to spare on each side, so its depth is 0.5: with the camera at 70
    // it moves by just these 35.
    depth = std::clamp((ground->size.w - kDesign.w) / 2 / farthest, 0.f, 1.f);  // nothing is seen beside it
    addGround(ground, depth, ZORDER_BOTTOM);
  } else if (!scene.bg.empty()) {
    paint(isPicture(scene.bg) ? kPlain : scene.bg);
    // New layers start at the height that the file gives, so they are raised here. This comes
    // before addPictures(), or the row's own pictures would rise too.
    if (lifted_ != 0) lift(lifted_);
  }
  addPictures(scene, depth);
}

void Scenery::paint(std::string_view name) {
  const size_t slash = std::min(name.find('/'), name.size() - 1);
  const auto& landscape = listOf(::at(::at(scenes(), name.substr(0, slash)), name.substr(slash + 1)));
  if (landscape.empty()) {
    warnOnce("no scenery " + std::string(name));
    // The check ends the recursion: if even the plain landscape is missing, nothing is painted.
    if (name != kPlain) paint(kPlain);
    return;
  }
  for (const Json& layer : landscape) {
    const float depth = float(numberOf(::at(layer, "depth")));
    // A layer without an image is weather, which falls before everything else in the landscape.
    const std::string image = textOf(::at(layer, "image"));
    if (image.empty())
      addLayer(weather(textOf(::at(layer, "effect"))), depth, kFront);
    else
      addGround(painted(layer, image), depth, image.ends_with("_front.svg") ? kFront : ZORDER_BOTTOM);
  }
}

void Scenery::addPictures(const SceneRow& scene, float depth) {
  const auto addFront = [&](const std::string& picture, std::optional<double> x, std::optional<double> y) {
    if (!picture.empty()) addLayer(placed(make<Sprite>(picture), x, y), depth, kFront);
  };
  addFront(scene.fg, scene.fgPosX, scene.fgPosY);
  addFront(scene.fg1, scene.fg1PosX, scene.fg1PosY);
  addFront(scene.fg2, scene.fg2PosX, scene.fg2PosY);
  // An order of 3 stays 3, while 0 becomes -1. Lower ones also drop by one but never below
  // ZORDER_BOTTOM, where the ground is.
  for (const SceneRow::Layer& layer : scene.layerList) {
    // Fighters stand at 0 and above: what isn't among them lies behind.
    const int z = layer.zorder > 0 ? layer.zorder : std::max(layer.zorder, ZORDER_BOTTOM + 1) - 1;
    if (auto node = layerOf(layer)) addLayer(std::move(node), depth, z);
  }
}

// Only a layer that reaches the edge of the design goes on beyond it. One whose top is at 900 and
// whose height is 900 ends at 0, so it gets a copy below but none above. People are left out, or
// they would stand on their heads.
void Scenery::addGround(const Ref<Sprite>& flat, float depth, int z) {
  addLayer(flat, depth, z);
  if (flat->name == kCast) return;
  if (flat->position.y >= kDesign.h) addLayer(mirrored(*flat, true), depth, z);
  if (flat->position.y <= flat->size.h) addLayer(mirrored(*flat, false), depth, z);
}

void Scenery::addLayer(Ref<Node> node, float depth, int z) {
  // A stand-in would hide the landscape behind it.
  if (const auto* const flat = dynamic_cast<const Sprite*>(node.get()); flat && lacks(*flat)) return;
  (isAmong(z) && fighters_ ? *fighters_ : *this).addChild(node, z);
  // The present position becomes the home from which the camera's moves are reckoned, so a node
  // must be placed before it is added.
  layers_.push_back({node, node->position, depth});
}

void Scenery::standAmong(Node* fighters) {
  fighters_ = fighters;
  // Layers that are already shown change their parent here; later ones find it in addLayer(). The
  // pointer is kept without ownership, so call this with nothing before the fighters' node goes
  // away.
  for (const Layer& layer : layers_)
    if (const int z = layer.node->z(); isAmong(z)) (fighters ? *fighters : *this).addChild(layer.node, z);
}

bool Scenery::isAmongFighters() const {
  return std::ranges::any_of(layers_, [](const Layer& layer) { return isAmong(layer.node->z()); });
}

void Scenery::draw(Canvas&, const Paint& paint) { fillSides(paint.space); }

void Scenery::fillSides(const Affine& space) const {
  if (sideRoom() <= 0) return;
  // A layer tagged kLights must be a Sprite, because it is cast without a check.
  std::vector<Ref<Node>> flats;
  for (const Layer& layer : layers_)
    if (layer.node->visible && layer.node->name != kCast)
      flats.push_back(layer.node->tag == kLights ? emptySky(static_cast<const Sprite&>(*layer.node)) : layer.node);
  // The list is captured by value: nothing else holds the nodes that emptySky() makes.
  stage().goOnAtSides(*this, [flats, space](const Affine& copy) {
    for (const Ref<Node>& flat : flats) flat->visit(canvas(), {copy * space});
  });
}

// Reckoned from the homes, so repeated calls don't add up. The fighters' node already moves by the
// whole way of the camera, and a layer in it takes back what is too much. With the camera at 40
// and a depth of 0.5, a layer of this node moves by -20; one among the fighters moves by +20
// within a node that moved by -40, which is -20 again.
void Scenery::moveCamera(Vec2 camera) {
  for (const Layer& layer : layers_)
    layer.node->position = layer.home - camera * (layer.node->parent() == this ? layer.depth : layer.depth - 1);
}

// Over a picture the height is only remembered, for the next landscape. Otherwise the homes
// change, and the camera goes back to its middle.
void Scenery::lift(float up) {
  lifted_ = up;
  if (!isPainted_) return;
  for (Layer& layer : layers_) layer.home.y += up;
  moveCamera({});
}

// Mirrored copies have the name of their layer and vanish with it, also at the sides. Layers that
// are shown later are not affected.
void Scenery::hide(std::string_view names) {
  for (const std::string_view name : split(names, " "))
    for (const Layer& layer : layers_)
      if (layer.node->name == name) layer.node->visible = false;
}
