/*
 * Links the five skills of unit 4006 into a cycle. Attacks try triumph after a kill, which adds
 * Baonu, and otherwise try vent. At five layers vent sheds them and chains to turnDark, which
 * chains to storm if she was in Heihua already. Storm cast in Heihua is followed by finale, which
 * reads its results through c.from.
 */
#include "gamecore/combat/skill_kit.h"

// Kills feed her rage, full rage turns her dark, and turning dark a second time sets off her big skill.
namespace {
// Row 3 is tried only if the kill did not lead on to row 4.
bool followsUp(Cast& c) { return onKill<4>(c) || c.chain(3); }

bool picksByMood(Cast& c) { return c.repick(c.hero.is(Heihua) ? enemies : front); }
void attack(Cast& c) {
  c.start().charge(0.5_s).at(48_f).sound(SOUND_FEMALE).hit(c.hero.is(Heihua) ? gives<Suoding, 500> : nullptr);
  c.recover().retreat().finish(followsUp);
}

// All that the storm has dealt, once more on him who was weakest before it.
Terms ofTheStorm(const Skill& s, const mxHero&) { return {0, s.number}; }
void finale(Cast& c) {
  // Needs a chain from storm: targets, kills and damage all come from that cast, and c.from must
  // not be null.
  c.targets = c.from->marked;
  c.killed = c.from->killed;
  c.skill.number = c.from->dealt;
  c.opening().start().at(14_f).targetEffect().at(16_f).hit().recover().retreat().undim().finish(followsUp);
}
constexpr SkillDef whenDark{.length = 27_f, .rises = false, .spread = true, .terms = ofTheStorm, .act = finale};

void storm(Cast& c) {
  const Act burst = [](Cast& c) {
    c.bomb(c.enemySide(), getFormationCenterPos(c.enemySide()), c.skill.row.riseEffectId);
  };
  // Chosen before the first hit, since the blows change who is weakest.
  c.marked = c.select(weakest);
  c.opening().start().at(47_f).call(burst).sound(SOUND_RISE).undim().hits({58_f, 69_f, 80_f, 91_f}).recover().retreat();
  c.finish(c.hero.is(Heihua) ? [](Cast& c) { return c.chain(1, &whenDark); } : followsUp);
}

void turnDark(Cast& c) {
  const Act darken = [](Cast& c) {
    // Noted before Heihua is given; read afterwards, it could not tell a first turn from a second.
    c.count = c.hero.is(Heihua);
    c.give(Heihua);
  };
  c.start().at(25_f).sound(SOUND_FEMALE).call(darken).at(56_f).call(healsSelf).recover().retreat();
  c.finish([](Cast& c) { return (c.count && c.chain(1)) || c.chain(3); });
}

bool isEnraged(Cast& c) { return c.hero.layers(Baonu) >= 5; }
void vent(Cast& c) {
  c.call(takesFor<PhysicDamageUp, 2>).start().sound(SOUND_RISE).then(0.1_s).retreat();
  c.call(sheds<Baonu>).finish(chains<2>);
}

void triumph(Cast& c) {
  c.start().at(41_f).call(healsSelf).call([](Cast& c) { c.give(Baonu, 2); }).recover().retreat().finish();
}

constexpr SkillDef dongbai[] = {
    {.when = picksByMood, .act = attack},
    {.aim = enemies, .length = 113_f, .rises = false, .lifts = false, .spread = true, .act = storm},
    {.act = turnDark},
    {.trigger = Trigger::Beattacked, .when = isEnraged, .act = vent},
    {.act = triumph},
};
constexpr Unit units[] = {{4006, dongbai, {130}}};
}  // namespace

UnitRows dongbaiUnits() { return units; }
