/*
 * Builds three attacks around the state Suoding and a change into Yegui. The attacks share maims,
 * which adds Canfei on a locked target when skill 4 is owned; the first gives the lock, the second
 * turns damage into Yegui, and the third heals him while he is in it.
 */
#include "gamecore/combat/skill_kit.h"

// He locks; with skill 4 he hits the locked harder and maims them. His big skill feeds a night ghost.
namespace {
void maims(Hit& h) {
  if (!h.cast.has(4) || !h.target.is(Suoding)) return;
  h.cast.iconOf(4);
  h.give(Canfei);
}

void attack(Cast& c) {
  // maims comes before the lock, so a lock given by this hit does not count until a later one.
  c.part(3).start().charge(20_f).at(37_f).hit(all<maims, gives<Suoding, 400>>).recover().retreat().finish();
}

void reap(Cast& c) {
  const Act feed = [](Cast& c) {
    // A cast that dealt 1000 gives Yegui 300; one that dealt nothing gives none.
    if (c.dealt <= 0) return;
    c.give(Yegui, c.dealt * 0.3);
    c.playSound("audio/sound/dw_cure.mp3");
  };
  c.opening().start().charge(20_f).at(39_f).hit(maims).then(53_f).call(feed).recover().retreat().undim().finish();
}

void drinks(Hit& h) { h.cast.heal(h.cast.hero, h.damage * 0.4, h.cast.skill.row.targetEffectId); }
void hurl(Cast& c) { c.part(3).shoot(19_f, {all<maims, under<Yegui, drinks>>}).finishInAir(); }

void haunt(Cast& c) {
  const Act turn = [](Cast& c) { c.give(Yegui, c.amount(c.hero.getAttack())); };
  c.start().at(13_f).call(turn).sound(SOUND_RISE).recover();
}

// The empty last row is still needed: has(4) and raisedBy refer to it by index.
constexpr SkillDef liaohua2[] = {
    {.aim = front, .riseAfter = 20_f, .raisedBy = 4, .raisedWhen = targetIs<Suoding>, .act = attack},
    {.aim = front, .riseAfter = 20_f, .raisedBy = 4, .raisedWhen = targetIs<Suoding>, .act = reap},
    {.aim = weakest, .raisedBy = 4, .raisedWhen = targetIs<Suoding>, .clearsShields = true, .act = hurl},
    {.once = true, .when = isHpBelow<35>, .part = haunt},
    {},
};
constexpr Unit units[] = {{20201, liaohua2, {150, 200}}};
}  // namespace

UnitRows liaohua2Units() { return units; }
