/*
 * Runs an idle battle on a screen, with a landscape that scrolls behind it. The constructor hangs
 * the landscape and the number bubbles under "nodeHero" and gives the scene this view as its host,
 * through which the scene asks for bubbles and for the places of chest and gold. refresh() loads
 * the land of the chapter and restarts the scene after a change of team; update() moves the scene
 * first, then the landscape at the speed that the scene reports.
 */
#include "gamelogic/idle/idle_view.h"

#include "engine/sprite.h"
#include "gamebase/scenery.h"
#include "gamebase/screen_fit.h"
#include "gamecore/modes/idle_handler.h"
#include "gamecore/modes/idle_tables.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/combat/field/bubbles.h"

namespace {
constexpr float kHalfStage = mxLayout::DESIGN_WIDTH / 2;

// A node counts as drawn if it and all its parents are, so one hidden parent is enough for false.
bool isDrawn(const Node& node) { return node.drawn && node.visible && (!node.parent() || isDrawn(*node.parent())); }
}  // namespace

// Scenes count from 1 and wrap around: 8 is "city", 9 is "plain" again, and 0 or less is "plain"
// too.
std::string idleLandOf(int sceneId) {
  constexpr const char* lands[] = {"plain", "forest", "river", "mountain", "snow", "desert", "bamboo", "city"};
  return lands[size_t(std::max(0, sceneId - 1)) % std::size(lands)];
}

// Every layer joins itself, and has a twin that follows it: the way never ends.
class IdleLandscape : public Scenery {
 public:
  IdleLandscape() {
    name = "land";
    position = {-kHalfStage - kBeside, IDLE_LINE_1_POS_Y + kBehindLastRow + kHorizon - size.h};
  }

  void load(const std::string& land) {
    // Loading the same land again must do nothing, or each layer would get another twin.
    if (std::exchange(land_, land) == land) return;
    show("idle/" + land);
    for (const Layer& layer : layers()) {
      Sprite& twin = layer.node->add(make<Sprite>(static_cast<Sprite&>(*layer.node).picture()->path, layer.node->size));
      twin.anchor = {};
      twin.position = {kLength, 0};
    }
    // The way walked so far is kept, so a new land starts at that offset and not at its beginning.
    moveOn(0);
  }

  void moveOn(float pixels) {
    way_ += pixels;
    // With 2000 walked and a depth of 0.5, a layer has gone 1000, which is 101 past one length,
    // and stands at -101.
    for (const Layer& layer : layers()) layer.node->position.x = -float(std::fmod(way_ * layer.depth, kLength));
  }

 private:
  static constexpr float kBeside = 70;   // it begins there, for screens on which it is drawn smaller
  static constexpr float kLength = 899;  // a pixel of overlap hides the seam
  static constexpr float kHorizon = 292, kBehindLastRow = 56;
  std::string land_;
  // It grows as long as the view lives, and a float would in time lose the small steps of a frame.
  double way_ = 0;
};

IdleView::IdleView(Node& screen, qnIdleSystem*& known, std::function<bool()> isInFront)
    : screen_(screen),
      known_(known),
      isInFront_(std::move(isInFront)),
      chest_(screen.at("btnAwards")),
      landscape_(screen.at("nodeHero").add(make<IdleLandscape>(), -1)),
      bubble_(screen.at("nodeHero").add(make<mxCombatBubble>(), kIdleNumbersZ)),
      scene_(*this, screen.at("nodeHero"), screen.at("nodeGold")),
      onFormation_(g_GameEventMgr.registerEvent(Event_Update_Formation, [this] { formationChanged_ = true; })) {
  bubble_.position = {-kHalfStage, 0};
  known_ = &scene_;
}

IdleView::~IdleView() {
  // Another view may have put its own scene there meanwhile, and that one has to stay.
  if (known_ == &scene_) known_ = nullptr;
}

void IdleView::refresh() {
  landscape_.load(idleLandOf(scene_.chapter().sceneId));
  // The flag starts as true, so the first refresh starts the scene. Several changes between two
  // refreshes cost one start.
  if (std::exchange(formationChanged_, false)) scene_.start();
  refreshChest();
}

// A frame of a second and more is a return from elsewhere.
void IdleView::update(float seconds) {
  if (seconds >= 1) return;
  scene_.update(seconds);
  landscape_.moveOn(scene_.sceneMoveSpeed() * seconds);
}

void IdleView::refreshChest() {
  const int stage = g_Self->kIdleHandler->progress().chestStage();
  // A stage outside 1 to 4 leaves all four pictures hidden.
  for (int other = 1; other <= 4; ++other) chest_.at("stage" + numText(other)).visible = other == stage;
}

void IdleView::showBubble(Vec2 at, ECombatBubble kind, double value) {
  // The bubble node is itself shifted by half a stage, which is taken off again here.
  if (isDrawn(screen_)) bubble_.showIdleNumBubble(at - bubble_.position, kind, value);
}

Vec2 IdleView::chestPlace() const { return chest_.middle(); }

Vec2 IdleView::goldIconPlace() const {
  const Node* const icon = screen_.find("gold/icon");
  return (icon ? *icon : chest_).middle();
}
