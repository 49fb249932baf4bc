/*
 * Follows the boss of the current wave and turns his health into a section number and the
 * percentage left in it. refresh chooses the boss, or hides the layer if there is none to show
 * here, and update does nothing without him.
 */
#include "gamelogic/combat/boss_bars.h"

#include <cmath>

#include "gamelogic/combat/console_kit.h"

namespace {
constexpr double kSections = 2;
}

void BossBars::refresh(Battle& battle) {
  bossHero_ = isBigBossBattle(battle) ? nullptr : battle.getBossHero();
  layer_.visible = bossHero_ != nullptr;
  if (!bossHero_) return;
  layer_.at<Label>("lbBossName").setText(nameOf(*bossHero_));
  // Forgetting the section makes the next show set colours and fill anew, even if the number is
  // the same.
  hp_.reset();
  mp_.snap(0);
  update();
}

void BossBars::update() {
  if (!bossHero_) return;
  mp_.to(float(bossHero_->getMpPercent()));
  // At 75 percent health left is 1.5: section 2, half full. At zero the section is held at 1, with
  // an empty bar.
  const double left = bossHero_->isDie() ? 0 : std::min(bossHero_->curHp / bossHero_->maxHp, 1.0) * kSections;
  const int section = std::max(int(std::ceil(left)), 1);
  hp_.show(section, float(left - (section - 1)) * 100, section == 1);
  lbBossHpSection_.visible = section > 1;
  lbBossHpSection_.setText("×" + numText(section));
}
