/*
 * Keeps ten doll nodes for the life of the belt and moves those in use leftwards in fixed steps.
 * The constructor builds them hidden, show gives the first ones their heroes, updateChuanSong
 * moves them, and hitBy tests a claw position against them. All of these go by itemCount_: the
 * nodes past that count are hidden, stand still and cannot be hit.
 */
#include "gamelogic/minigames/claw_belt.h"

#include <algorithm>
#include <span>

#include "engine/label.h"
#include "engine/sprite.h"
#include "gamebase/layout.h"
#include "gamebase/ui_animation.h"
#include "gamecore/hero/hero_table.h"
#include "gamecore/hero/look_tables.h"
#include "gamecore/icons.h"

namespace {
constexpr size_t kMostDolls = 10;
constexpr float kDollDistance = 300, kBeltStep = 3, kTreadPitch = 60;
}  // namespace

ClawBelt::ClawBelt(Node& stage, Node& tread) : tread_(tread) {
  while (nodeItem_.size() < kMostDolls) {
    Node& doll = stage.add(loadLayoutNode("tb_timecatcher"));
    doll.anchor = {0.5f, 0};
    doll.visible = false;
    nodeItem_.push_back({&doll});
    doll.position = {kDollDistance * float(nodeItem_.size()), 0};
  }
}

void ClawBelt::show(const std::vector<int>& heroes, int fragments) {
  const size_t before = std::exchange(itemCount_, std::min(heroes.size(), kMostDolls));
  for (size_t i = 0; i < kMostDolls; ++i) {
    auto& [node, heroTid, hudOffset] = nodeItem_[i];
    node->visible = i < itemCount_;
    if (!node->visible) continue;
    // The dolls are lined up anew only when their number changes, so a refresh in mid-run does not
    // make them jump.
    if (before != itemCount_) node->position.x = kDollDistance * float(i + 1);
    heroTid = heroes[i];
    // This stands if the hero or his avatar has no row; an avatar offset of 130 gives the same,
    // (130 - 30) * 0.7.
    hudOffset = 70;
    const HeroRow* const hero = mxHeroTable.getRecord(heroTid);
    if (!hero) continue;
    if (const HeroAvatarRow* avatar = mxHeroAvatarTable.getRecord(hero->avatarId))
      hudOffset = float(avatar->hudOffsetY - 30) * 0.7f;
    if (auto& figure = node->at<mxUIAnimation>("hero"); figure.refreshHeroTemplateId(heroTid)) {
      figure.setAnimation("run", true);
      figure.setRandomStartTime();
    }
    node->at<Label>("lbName").setText(hero->name);
    node->at<Sprite>("rarity").swapPicture(getRarityIconPath(hero->rarity));
    node->at<Label>("lbFragments").setText("×" + numText(fragments));
  }
}

void ClawBelt::flash() {
  for (const qnTimeCatcherItem& doll : std::span(nodeItem_).first(itemCount_))
    doll.node->at<mxUIAnimation>("flash").setAnimation("animation");
}

// Goes through all ten, as a node hidden by a shorter list may still hold a hero from a longer
// one.
void ClawBelt::free() {
  for (const qnTimeCatcherItem& doll : nodeItem_) doll.node->at<mxUIAnimation>("hero").free();
}

void ClawBelt::updateChuanSong() {
  // Twenty steps of 3 make one pitch of 60 and bring the tread back to 0, so it seems to run on
  // without end.
  tread_.position.x = std::fmod(tread_.position.x - kBeltStep, kTreadPitch);
  for (const qnTimeCatcherItem& doll : std::span(nodeItem_).first(itemCount_)) {
    float& x = doll.node->position.x;
    // A doll past -300 goes to the back of the queue: with three dolls, from -303 to 600.
    x = x < -kDollDistance ? kDollDistance * float(itemCount_ - 1) : x - kBeltStep;
  }
}

// With a hudOffset of 70 the box reaches 30 to each side and from y 30 to 100. The pointer stays
// valid because nodeItem_ grows only in the constructor, but a later show may change the hero in
// it.
const ClawBelt::qnTimeCatcherItem* ClawBelt::hitBy(Vec2 claw) const {
  for (const qnTimeCatcherItem& doll : std::span(nodeItem_).first(itemCount_))
    if (Rect{doll.node->position.x - 30, doll.hudOffset - 40, 60, doll.hudOffset}.contains(claw)) return &doll;
  return nullptr;
}
