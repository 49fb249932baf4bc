/*
 * Makes lost HP pay off. The attack turns it into extra blows and leaves their number in c.count,
 * where mauls reads it to decide on healing. Both attack and sweep take in skill 3, which below
 * half HP heals him and gives XuchuShield, once; under that shield his mauls also lock.
 */
#include "gamecore/combat/skill_kit.h"

// The more he bleeds, the fiercer he gets.
namespace {
bool isBetterOff(const Hit& h) { return h.cast.hero.getHpPercent() > h.target.getHpPercent(); }

// With skill 4 he strikes once more for every 30% of HP that he lacks, and then each blow heals him.
void mauls(Hit& h) {
  Cast& c = h.cast;
  h.give(Tiaoxin);
  if (isBetterOff(h)) all<steals<5>, gives<Xuruo>>(h);
  // More than one blow means that attack has found skill 4, so its values can be read here.
  if (c.count > 1) {
    c.iconOf(4);
    c.heal(c.hero, c.skill.of(4, c.hero).of(h.damage));
  }
  if (c.hero.is(XuchuShield)) h.give(Suoding);
}
void attack(Cast& c) {
  // At 40% HP he lacks 60, which makes two extra blows and three in all. At full HP, or on a
  // repeat, there is just one and no healing.
  c.count = 1 + (!c.repeat && c.has(4) ? (100 - c.hero.getHpPercent()) / 30 : 0);
  for (int i = 0; i < c.count; ++i) c.melee(8_f, mauls);
  c.part(3).finish();
}

void crush(Cast& c) {
  c.opening().melee(46_f, all<gives<Tiaoxin>, against<Xuruo, all<steals<30>, gives<Chenmo>>>>).undim().finish();
}

void sweep(Cast& c) {
  const Strike cow = [](Hit& h) {
    h.give(Tiaoxin);
    if (isBetterOff(h)) h.give(Xuruo);
  };
  c.chargeTo(getFormationCenterPos(c.enemySide(), 100)).start().at(18_f).targetEffect().hit(cow);
  c.recover().retreat().part(3).finish();
}

void tigerHide(Cast& c) {
  // Ends at recover, as the skill that takes it in goes on to its own finish.
  c.start().at(13_f).call(healsSelf).at(24_f).call(takes<XuchuShield>).sound(SOUND_RISE).recover();
}

constexpr SkillDef xuchu[] = {
    {.aim = front, .riseAfter = 6_f, .act = attack},
    {.aim = mostMp, .act = crush},
    {.aim = enemies, .act = sweep},
    {.sequence = ANIMATION_SEQUENCE_SHOW, .rises = false, .once = true, .when = isHpBelow<50>, .part = tigerHide},
    {},
};
constexpr Unit units[] = {{1007, xuchu, {120, 170}}};
}  // namespace

UnitRows xuchuUnits() { return units; }
