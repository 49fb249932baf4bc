/*
 * Hiding is the state ZhangchunhuaDark. Attack and needle both begin with the ambush part, which
 * runs only in that state and ends it. Afterwards they chain onward: attack to flee, needle to
 * flee or, after a kill, straight back into hiding.
 */
#include "gamecore/combat/skill_kit.h"

// Her big skill hides her in the dark, where nothing hurts her; her next attack opens with a strike out of it.
namespace {
// Row 4 of the table is empty, yet owning that skill switches this on, and its terms set the heal
// from her attack value.
void feedsOnKill(Hit& h) {
  Cast& c = h.cast;
  if (h.killed && c.has(4)) c.heal(c.hero, c.skill.of(4, c.hero).of(c.hero.getAttack()));
}

void hide(Cast& c) { c.opening().start().at(1_s).call(takes<ZhangchunhuaDark>).retreat().undim().finish(); }

bool isHidden(Cast& c) { return c.hero.is(ZhangchunhuaDark); }
void pounce(Cast& c) {
  c.charge().call([](Cast& c) { c.effect(c.hero, c.skill.row.targetEffectId); });
  // The state is shed after the hit, so she is still hidden while the blow lands.
  c.start().at(14_f).hit(all<gives<Xuruo>, feedsOnKill>).call(sheds<ZhangchunhuaDark>).then(15_f).retreat();
}
constexpr SkillDef ambush{.aim = weakest, .sequence = "skill1_3", .rises = false, .when = isHidden, .part = pounce};

void attack(Cast& c) { c.part(1, &ambush).melee(8_f, all<gives<Zuzhou, 300>, feedsOnKill>).finish(chains<3>); }

void needle(Cast& c) {
  c.part(1, &ambush).shoot(6_f, {feedsOnKill}).retreat().finishInAir([](Cast& c) { return c.chain(c.killed ? 1 : 3); });
}

// Its condition wants her wounded and not yet hidden, since it ends by chaining the skill that
// hides her.
void flee(Cast& c) {
  showsIcon(c);
  healsSelf(c);
  c.chain(1);
}

constexpr SkillDef zhangchunhua[] = {
    {.aim = front, .act = attack},
    {.sequence = "skill1_1", .act = hide},
    {.aim = weakest, .act = needle},
    {.once = true, .when = [](Cast& c) { return isHpBelow<50>(c) && !isHidden(c); }, .act = flee},
    {},
};
constexpr Unit units[] = {{1023, zhangchunhua, {100, 80}}};
}  // namespace

UnitRows zhangchunhuaUnits() { return units; }
