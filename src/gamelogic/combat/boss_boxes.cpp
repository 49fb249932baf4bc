/*
 * Drops chests as the player's damage passes the thresholds of the boss, and shows how far it is
 * to the next one. refresh must come first: it loads the thresholds, resets the counts and sets
 * the panel's visibility, on which update depends. Fallen chests and collected chests are counted
 * apart, and only the fallen ones drive the bar.
 */
#include "gamelogic/combat/boss_boxes.h"

#include "gamebase/count_text.h"
#include "gamebase/layout.h"
#include "gamebase/text.h"
#include "gamecore/guild/legion_handler.h"
#include "gamecore/modes/world_boss_handler.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/combat/console_kit.h"
#include "gamelogic/combat/field/field_places.h"

namespace {
constexpr int kBoxes = 26, kInRow = 9;

// In rows behind the heroes, each from the middle outwards.
Vec2 homeOf(int number) {
  // Number 1 lies at x 360, 2 at 284, 3 at 436, and so on by turns. Number 10 opens the second
  // row, at y 1144.
  const int row = (number - 1) / kInRow, place = (number - 1) % kInRow;
  const int beside = place % 2 == 0 ? place / 2 : -(place + 1) / 2;
  return {360 + 76.f * float(beside), 1096 + 48.f * float(row)};
}

float between(int low, int high) { return float(commonRandom().range(low, high)); }
}  // namespace

BossDetail chestsOfBoss(int combatType) {
  if (combatType == COMBAT_TYPE_WORLDBOSS) return g_Self->kWorldHandler->worldBossDetail;
  return g_Self->kLegionHandler->legionDetail->LegionBossInfo;
}

void mxCombatBox::refresh(Battle& battle) {
  ground_.removeChildren();
  panel_.visible = isBigBossBattle(battle);
  if (!panel_.visible) return;
  detail_ = chestsOfBoss(battle.combatType());
  const mxHero* const boss = battle.getBossHero();
  boss_ = onScreen(boss ? boss->fixPosition : getFormationCenterPos(ForceType::Right));
  panel_.at<Label>("lbBossName").setText(boss ? nameOf(*boss) : "");
  lastBoxCount_ = collectBox_ = 0;
  // No damage equals -1, so the first update gets through and fills the bar even at zero damage.
  lastDamage_ = -1;
  lbBoxCount_.setText("0");
  bar_.reset();
}

void mxCombatBox::update(const Battle& battle) {
  if (!panel_.visible) return;
  const double damage = battle.left.getBigBossHitHpStat();
  if (std::exchange(lastDamage_, damage) == damage) return;
  // One blow may pass several thresholds, and a chest falls for each. Afterwards lastBoxCount_ is
  // up to date, as refreshProgress needs it.
  for (const int count = detail_.getBoxCount(damage); lastBoxCount_ < count;) fall(++lastBoxCount_);
  refreshProgress(damage);
}

// The bar is what is still to be dealt until the next chest.
void mxCombatBox::refreshProgress(double damage) {
  const double last = detail_.getLastHurt(lastBoxCount_), next = detail_.getNextHurt(lastBoxCount_);
  lbNeedHurt_.setText(text(10080) + outOf(formatBossHurt(damage), formatBossHurt(next)));
  // With thresholds 100 and 300 and damage 150 the bar stands at 75. Where no higher threshold
  // follows it is 0, which also avoids dividing by zero.
  bar_.show(lastBoxCount_, next > last ? float((next - damage) / (next - last) * 100) : 0);
}

void mxCombatBox::fall(int number) {
  // Chests beyond the places on the ground still count for the bar, but are not drawn.
  if (number > kBoxes) return;
  auto& box = ground_.add(make<Button>("kit/item/chest_gold"));
  box.name = "btnBox" + numText(number);
  box.place().width = box.place().height = 76;
  box.position = boss_;
  box.opacity = 0;
  box.onTap([this, &box, number] { onBox(box, number); });
  box.run(parallel({fadeTo(1, 1, easeOut), moveTo(1, homeOf(number), easeOut)}));
}

void mxCombatBox::onBox(Node& box, int number) {
  const float side = number % 2 == 0 ? 1 : -1;
  Node& chest = panel_.at("spriteBox");
  // The curve is relative to where the chest is now, not to its home, because a touch may catch it
  // while it is still falling.
  const Vec2 counter = ground_.localOf(chest.middle()) - box.position;
  const Vec2 out = homeOf(number) - box.position + Vec2{side * between(1, 200), between(1, 200)};
  const Vec2 in = counter + Vec2{side * between(1, 200), between(-200, 0)};
  // A second touch stops the first flight together with its call, so a chest is counted once, on
  // arrival.
  box.stopActions();
  box.run(sequence({parallel({fadeTo(1, 0.5f), curveBy(1, out, in, counter)}),
                    call([this] { lbBoxCount_.setText(numText(++collectBox_)); }), removeSelf()}));
}
