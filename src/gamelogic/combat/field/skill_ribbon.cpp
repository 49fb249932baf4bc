/*
 * Plays the announcement of a skill: a cloth, a portrait, the skill's name and the hero's name
 * cross the screen together. announce replaces what is shown with a new ribbon node that removes
 * itself when its time is up, so an empty child list means that nothing is being announced. ride
 * moves each rider in three steps whose lengths add up to the life of the ribbon, and these times
 * must stay in line with the cloth's own animations.
 */
#include "gamelogic/combat/field/skill_ribbon.h"

#include "engine/label.h"
#include "engine/sprite.h"
#include "gamebase/audio_system.h"
#include "gamebase/text_style.h"
#include "gamebase/ui_animation.h"
#include "gamecore/hero/hero_table.h"
#include "gamecore/hero/skill_tables.h"
#include "gamelogic/combat/field/field_time.h"

namespace {
constexpr float kTilt = -4.4f, kSlope = 0.077f;  // the cloth climbs in the direction of the attack
constexpr float kAbove = 400;                    // the middle of the screen, in its drawing
constexpr float kBust = 1.2f;
constexpr float kRoom = 570, kLong = 80, kSmallest = 58;  // long names take smaller letters, and two lines at last
constexpr float kComes = 0.2f, kStays = 0.85f, kGoes = 0.24f;
constexpr float kSmaller = 0.72f, kMiddle = 430;  // it must clear the head of the window and the bars of the heroes

// Slides in along the cloth, drifts, and leaves with it.
void ride(Node& cloth, Ref<Node> rider, Vec2 at, float towards, float comesFrom) {
  // kSlope is the tangent of the 4.4 degrees of kTilt: 100 sideways climb 7.7, so riders stay on
  // the cloth. `towards` mirrors the way but not the climb.
  const auto along = [towards](float way) { return Vec2{towards * way, kSlope * way}; };
  rider->position = Vec2{towards * at.x, kAbove + at.y} + along(comesFrom);
  rider->run(sequence(
      {moveBy(kComes, along(-comesFrom), easeOut), moveBy(kStays, along(18)), moveBy(kGoes, along(1040), easeIn)}));
  cloth.addChild(std::move(rider));
}

Ref<Label> tilted(const std::string& words, const TextStyle& style, float towards) {
  auto label = make<Label>(words, style);
  // Asks without division whether the words would be too wide at size 80. At size 120 a width of
  // 800 gives 64000 against 68400 and takes 80; a width of 900 gives 72000 and takes 58.
  if (label->size.w > kRoom) label->limitFontSize(label->size.w * kLong > kRoom * style.size ? kSmallest : kLong);
  label->fit(kRoom, 2);
  label->setAlign(Align::Center);
  label->rotation = towards * kTilt;
  return label;
}
}  // namespace

std::string SkillRibbon::clothOf(int country) {
  static constexpr const char* names[] = {"wei", "shu", "wu", "qun"};
  // Countries outside 1 to 4 get the last cloth: 2 is shu, 0 and 9 are qun.
  return std::string("kit/fx/skill_ribbon_") + names[country >= 1 && country <= 4 ? country - 1 : 3];
}

std::string SkillRibbon::bustOf(int avatarId) { return "image/qn_icon/herobust/" + numText(avatarId) + ".png"; }

void SkillRibbon::announce(const mxHero& hero, int skillId) {
  const HeroSkillRow* skill = mxHeroSkillTable.getRecord(skillId);
  // The same skill of the same side doesn't start over while its ribbon is up. An unknown skill
  // leaves the present ribbon alone.
  const bool isShown = !children().empty() && skillId == skillId_ && hero.forceType == side_;
  if (!skill || isShown) return;
  skillId_ = skillId;
  side_ = hero.forceType;
  removeChildren();

  const float towards = towardsEnemy(side_);
  Node& ribbon = add(make<Node>());
  ribbon.scale = {kSmaller, kSmaller};
  // Scaling pulls the middle of the drawing from 400 down to 288; the shift of 430 - 288 = 142
  // brings it to kMiddle.
  ribbon.position.y = kMiddle - kAbove * kSmaller;
  ribbon.run(sequence({delay(kComes + kStays + kGoes), removeSelf()}));

  auto& cloth = ribbon.add(make<mxUIAnimation>(clothOf(hero.record.country)));
  // A negative scale mirrors the cloth. The riders are children of the ribbon, not of the cloth,
  // or their letters would be mirrored too.
  cloth.scale.x = towards * 1.06f;
  cloth.setAnimation("enter");
  // At 1.05, the moment when the riders set off as well.
  cloth.after(kComes + kStays, [&cloth] { cloth.setAnimation("exit"); });

  auto bust = make<Sprite>(bustOf(hero.avatarId()));
  bust->anchor = {0.5f, 0};
  bust->scale = {towards * kBust, kBust};
  bust->rotation = towards * kTilt;
  ride(ribbon, bust, {-300, -135}, towards, -500);

  ride(ribbon, tilted(skill->name, {Font::Title, 120, rgb(0xfff6cf), rgb(0xffc53a), rgb(0x4a2617), 16}, towards),
       {178, 54}, towards, -900);
  if (const HeroRow* row = mxHeroTable.getRecord(hero.templateId()))
    ride(ribbon, tilted(row->name, textStyle("button"), towards), {200, -50}, towards, -1000);
  g_Audio.playSound("audio/sound/dw_dark_screen.mp3");
}

void SkillRibbon::update(float) { pace = realPace(); }
