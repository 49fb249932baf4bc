/*
 * Sets nodes moving, fading or scaling without end, paints rows of stars and draws the beating
 * marks. The endless movements share one helper that stops the node's actions first, so of two
 * started on the same node the last call wins. The star rows share one walk over the children that
 * stops and resets each before a picture is chosen, so a row can be painted again even halfway
 * through a reveal.
 */
#include "gamebase/ui_effect.h"

#include <cmath>

#include "engine/clock.h"
#include "engine/stage.h"

namespace {
// The beat: it swells, falls back and rests.
constexpr float kSwollen = 1.15f, kSwell = 0.3f, kFall = 0.2f, kRest = 2.5f;

void loop(Node& node, std::vector<Ref<Action>> steps) {
  node.stopActions();
  node.run(forever(sequence(std::move(steps))));
}

// `paint` gets the stars that show, and their numbers from 1.
template <class Paint>
void paintStars(Node& row, int shown, const Paint& paint) {
  int number = 0;
  for (const auto& child : row.children()) {
    child->stopActions();
    child->opacity = 1;
    // Each child takes a number, but only sprites that show are painted.
    child->visible = ++number <= shown;
    if (auto* const star = dynamic_cast<Sprite*>(child.get()); star && star->visible) paint(*star, number);
  }
}

const char* starPicture(bool lit) { return lit ? "kit/mark/star_gold" : "kit/mark/star_off"; }

class Blocking final : public Action {
 public:
  explicit Blocking(Ref<Action> inner) : inner_(std::move(inner)) {}
  void start(Node& node) override {
    // Held until the inner action gives back zero or more, which means that it is done. If this
    // action is destroyed earlier, the member lets go of it.
    blocker_.emplace();
    inner_->start(node);
  }
  float step(Node& node, float seconds) override {
    const float left = inner_->step(node, seconds);
    if (left >= 0) blocker_.reset();
    return left;
  }

 private:
  const Ref<Action> inner_;
  std::optional<TouchBlocker> blocker_;
};
}  // namespace

namespace mxUIEffect {
void createRotationAction(Node& node, float seconds) { loop(node, {rotateBy(seconds, 360)}); }

void createArrowMoveAction(Node& node, float distance, float seconds) {
  // Step by step from wherever it stands: its box may place it only later, or anew.
  const auto sink = [distance, sunk = 0.f](Node& moved, float t) mutable {
    const float now = distance * easeInOut(1 - std::abs(2 * t - 1));
    // Only the change since the last call is applied: from a sink of 4 to one of 6 it moves by 2.
    moved.position.y -= now - std::exchange(sunk, now);
  };
  loop(node, {tween(2 * seconds, sink)});
}

void createRowMoveAction(Node& node, float distance, float seconds) {
  // Read once, at the call, so the node must already stand in its place. The first stroke is
  // `distance` long, the later ones twice that.
  const Vec2 home = node.position, way{distance, 0};
  loop(node, {moveTo(seconds, home - way, easeInOut), moveTo(seconds, home + way, easeInOut)});
}

void createRowMoveFadeToAction(Node& node, float distance, float seconds) {
  const Vec2 home = node.position, way{distance, 0};
  loop(node, {moveTo(seconds, home - way, easeInOut), fadeTo(1.5f, 0.9f), moveTo(seconds, home + way, easeInOut),
              fadeTo(1.5f, 1)});
}

void createNotifyTagScaleAction(Node& node, Vec2 factor) {
  loop(node, {scaleTo(kSwell, factor * kSwollen), scaleTo(kFall, factor), delay(kRest)});
}

void runFadeToAction(Node& node) { loop(node, {fadeTo(1.5f, 200 / 255.f), fadeTo(0.7f, 20 / 255.f)}); }
void runScaleToAction(Node& node) { loop(node, {scaleTo(1, 0.6f), scaleTo(1, 0.7f)}); }
void runMoveByAction(Node& node, float distance) { loop(node, {moveBy(1, {0, distance}), moveBy(1, {0, -distance})}); }

void centerHeroStar(Node& row, int count, int most, bool reveal) {
  // With `most` at 0, a count of 3 shows five stars, and a count of 7 shows seven, all lit.
  paintStars(row, most > 0 ? most : std::max(count, 5), [&](Sprite& star, int number) {
    star.swapPicture(starPicture(number <= count));
    if (!reveal || number == 1) return;
    star.opacity = 0;  // it keeps its place meanwhile
    star.run(sequence({delay(0.2f * float(number - 1)), fadeTo(0, 1)}));
  });
}

void centerEquipStar(Node& row, int halves) {
  paintStars(row, 10, [halves](Sprite& star, int number) {
    // With 5 halves, stars 1 and 2 are gold, star 3 is the half one since 2 * 3 - 1 = 5, and the
    // rest are off.
    star.swapPicture(2 * number - 1 == halves ? "kit/mark/star_half" : starPicture(2 * number <= halves));
  });
}

void refreshStar(Node& row, int count) {
  paintStars(row, 5, [count](Sprite& star, int number) {
    // A count of 7 puts stars 1 and 2 in tier 2 and the other three in tier 1.
    const int tier = count / 5 + (number <= count % 5);
    star.swapPicture(tier == 0 ? starPicture(false) : "image/qn_star/star_" + numText(tier <= 4 ? tier : 3) + ".png");
  });
}
}  // namespace mxUIEffect

Ref<Action> blocking(Ref<Action> action) { return make<Blocking>(std::move(action)); }

void BeatingMark::draw(Canvas& canvas, const Paint& paint) {
  const auto time = float(std::fmod(getGlobalTime(), kSwell + kFall + kRest));
  // At 0.4 s it is 0.5, on the way down; during the rest the formula falls below 0 and is held
  // there.
  const float swollen = time < kSwell ? time / kSwell : std::max(0.f, 1 - (time - kSwell) / kFall);
  const float more = swollen * (kSwollen - 1);
  if (picture())
    drawPicture(canvas, paint, *picture(),
                {-size.w * more / 2, -size.h * more / 2, size.w * (1 + more), size.h * (1 + more)}, color);
}
