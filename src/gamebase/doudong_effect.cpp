/*
 * Copies the turn of one bone of a hidden or visible figure onto another node, frame by frame.
 * `playAnimation` decides when the figure swings, and `update` carries the swing over, always
 * measured from the rotation the node had at construction, so swings don't add up.
 */
#include "gamebase/doudong_effect.h"

namespace {
constexpr float kShake = 28 / 30.f, kPause = 5;
}

qnDoudongEffect::qnDoudongEffect(Node& shaken)
    : shaken_(shaken), rest_(shaken.rotation), swing_(add(make<mxUIAnimation>("effect/spine/ui_doudong/ui_doudong"))) {
  startUpdates();
}

void qnDoudongEffect::playOnceAnimation() { swing_.setAnimation("animation"); }

void qnDoudongEffect::playAnimation() {
  // A second call while the loop runs would otherwise stack another one on it.
  if (shaken_.isRunning() || isRunning()) return;
  const auto shake = [this] { return call([this] { playOnceAnimation(); }); };
  run(forever(sequence({shake(), delay(kShake), shake(), delay(kPause)})));
}

void qnDoudongEffect::stopAnimation() { stopActions(); }

void qnDoudongEffect::update(float) {
  Skeleton* skeleton = swing_.skeleton();
  // Without a skeleton, a bone of that name or a visible node, the rotation stays as it was last
  // set.
  const auto bone = skeleton && shaken_.visible ? skeleton->findBone("ui") : std::nullopt;
  if (bone) shaken_.rotation = rest_ + bone->rotation;
}

qnDoudongEffect& createDoudongEffect(Node& node) { return node.add(make<qnDoudongEffect>(node)); }
