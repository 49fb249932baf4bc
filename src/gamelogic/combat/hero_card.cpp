/*
 * Keeps one card in step with its hero. refresh binds a hero or none, update then carries his
 * state into the bars and the glow, and flip plays the start of his big skill. Whether the card is
 * flipping is told by an action running on card_ itself, so movements of the card's content run on
 * body_ instead. A tap goes to the battle as a touch; the card itself changes nothing in the
 * fight.
 */
#include "gamelogic/combat/hero_card.h"

#include <cmath>

#include "engine/lists.h"
#include "gamebase/audio_system.h"
#include "gamebase/ui_effect.h"
#include "gamecore/hero/growth_tables.h"
#include "gamecore/hero/skill_tables.h"
#include "gamecore/icons.h"
#include "gamelogic/tips/screens.h"

namespace {
constexpr float SPEED_SKILL_FLASH = 1.5f, SPEED_MP_HALO = 1.5f;
constexpr float kFlipTime = 55 / 30.f / SPEED_SKILL_FLASH;
constexpr float kRise = 24;  // of a card that is ready
constexpr float kNameWidth = 110;
constexpr int kBigSkill = 2;
}  // namespace

mxCombatHeroUI::mxCombatHeroUI(Node& card) : card_(card) {
  onTapOrHold(
      card.at<Button>("btnFrame"),
      [this] {
        // Tested at the moment of the tap, since the glow shows the state of the last update.
        if (!isFlipping() && canTouch()) hero_->battle.touch(TouchKind::BigSkill, hero_->slot());
      },
      [this] { return explainBigSkill(); }, "qnTipSkillWnd");
  body_.anchor = {0.5f, 0.5f};
  // Pulses all the time, also while hidden; showReady decides when it is seen.
  spriteMpFull_.run(forever(sequence({fadeTo(0.4f, 1), fadeTo(0.4f, 0.6f)})));
}

void mxCombatHeroUI::refresh(const mxHero* hero) {
  // Set before all else, as showStars and update read it.
  hero_ = hero;
  card_.visible = hero != nullptr;
  // Cuts off the flip of the hero before, which would otherwise keep the new one from being ready.
  card_.stopActions();
  if (!hero) return;
  const std::string quality = numText(mxHeroQualityTable.exchangeHeroQuality(hero->detail.QualityLevel).quality);
  card_.at<Sprite>("frame").swapPicture("image/qn_frame/heroframe_" + quality + ".png");
  card_.at<Sprite>("icon").swapPicture(getHeroIconPath(hero->avatarId()));
  card_.at<Label>("lbLevel").setText(text(10014, hero->level()));
  auto& name = card_.at<Label>("lbName");
  name.setText(nameOf(*hero));
  // A name 220 wide is scaled to 0.5, one of 80 stays at 1.
  name.scale.x = kNameWidth / std::max(name.wantedSize(0).w, kNameWidth);  // long ones are written narrow
  showStars();
  energy_.refresh(*hero);
  update();
}

void mxCombatHeroUI::showStars() { mxUIEffect::centerHeroStar(card_.at("stars"), hero_->detail.Star, 0, true); }

void mxCombatHeroUI::update() {
  if (!hero_) return;
  // exchange stores the new state and returns the old one, so the stars are set again just when a
  // dead hero has come back.
  if (std::exchange(card_.gray, hero_->isDie()) && !card_.gray) showStars();
  updateHp();
  mp_.to(float(hero_->getMpPercent()));
  energy_.update(*hero_);
  fxDazhao_.pace = SPEED_SKILL_FLASH * realPace();
  spriteMpFull_.pace = SPEED_MP_HALO * realPace();
  // Before the next two steps: the effect reads ready_.visible, and placeBody reads rise_.
  showReady(!isFlipping() && canTouch());
  fxDazhao_.visible = ready_.visible || isFlipping();
  placeBody();
}

void mxCombatHeroUI::updateHp() {
  const int percent = hero_->getHpPercent();
  const bool doubled = hero_->battle.isPvP();
  const HpSections hp = hpSections(percent, doubled);
  hp_.to(hp.upper);
  lowerHp_.to(hp.lower);
  // The warning lies on the section that empties last: in PvP, where health has two, the lower
  // one.
  warningHp_.to(doubled ? hp.lower : hp.upper);
  warningHp_.bar.visible = percent < kLowHp;
  lbHpSect_.visible = doubled && hp.upper > 0;
}

void mxCombatHeroUI::showReady(bool ready) {
  // update asks each time, but sound and movement belong to the change alone.
  if (ready == ready_.visible) return;
  ready_.visible = spriteMpFull_.visible = ready;
  mp_.bar.setFill(ready ? "kit/bar_fill_gold" : "kit/bar_fill_blue");
  body_.stopActions();
  // Starts from the present height, so a card called back halfway doesn't jump.
  body_.run(tween(
      realSeconds(0.15f),
      [this, from = rise_, to = ready ? kRise : 0](Node&, float t) { rise_ = std::lerp(from, to, t); }, easeBack));
  if (!ready) return;
  g_Audio.playSound(AudioDefine::UI_BATTLE_MPFULL);
  fxDazhao_.setAnimation("keep", true);
}

void mxCombatHeroUI::flip() {
  fxDazhao_.setAnimation("act");
  g_Audio.playSound("audio/sound/dw_ui_bigskill.mp3");
  // The delay does nothing but run: for 55 / 30 / 1.5, about 1.22 real seconds, it makes
  // isFlipping true.
  card_.stopActions();
  card_.run(delay(realSeconds(kFlipTime)));
}

void mxCombatHeroUI::placeBody() {
  // Without a flip, a skeleton or the bone, the card takes the place of rest.
  Skeleton* const skeleton = isFlipping() ? fxDazhao_.skeleton() : nullptr;
  const Skeleton::Place rest{{}, 0, {1, 1}};
  const Skeleton::Place bone = skeleton ? skeleton->findBone("ui_kapai").value_or(rest) : rest;
  body_.scale = bone.scale;
  // The anchor is in the middle, so half the height puts the lower edge at 0 before rise and bone
  // are added.
  body_.position.y = body_.size.h / 2 + rise_ + bone.position.y;
}

bool mxCombatHeroUI::canTouch() const { return hero_ && !hero_->battle.isPvP() && hero_->isCanExecBigSkill(); }

// False means that there was nothing to explain: no hero, no big skill or no row for it.
bool mxCombatHeroUI::explainBigSkill() const {
  if (!hero_) return false;
  const auto& skills = hero_->detail.SkillList;
  const auto big = findIn(skills, kBigSkill, &BattleSkill::Index);
  const HeroSkillRow* const row = big ? mxHeroSkillTable.getRecord(big->SkillId) : nullptr;
  if (row) showTipSkillWnd(big->Level, *row, kBigSkill);
  return row != nullptr;
}
