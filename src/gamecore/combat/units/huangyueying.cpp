/*
 * Defines units 2006 and 20061, two forms that share empower and the aim at their wisest ally.
 * Each attack takes MP and then brings in part 4, which gives MP to an ally. Their marker row,
 * number 3, has no act of its own and is only asked about by other skills.
 */
#include "gamecore/combat/skill_kit.h"

// Both her forms take the enemy's MP and lend their magic to the wisest of their side.
namespace {
constexpr Aim wisest = allyBy(ETargetType::Condition_MaxIntelligence);
// Works at whatever time the caller set last and returns the cast, so callers can go on: 15_f in
// counsel, 16_f in armour.
Cast& empower(Cast& c) { return c.targetEffect().each(getsFor<MagicDamageUp, 2>).sound(SOUND_RISE); }

// ---- The scholar ----

void attack(Cast& c) {
  c.start().at(18_f).hit(all<with<3, gives<Suoding, 300>>, drains<10>>).recover().part(4).finish();
}
void storm(Cast& c) { c.opening().start().at(38_f).hit(gives<Zuzhou, 500>).recover().undim().finish(); }
void counsel(Cast& c) { empower(c.start().at(5_f).each(givesMp<10>).at(15_f)).recover(); }

constexpr SkillDef huangyueying[] = {
    {.aim = front, .raisedBy = 3, .act = attack},
    {.aim = enemies, .act = storm},
    {.aim = wisest, .act = [](Cast& c) { empower(c.start().at(16_f)).recover().part(4).finish(); }},
    marker,
    {.aim = wisest, .part = counsel},
};

// ---- The inventor ----

void maimsTheSpent(Hit& h) {
  // Looks at MP before the steal listed after it: a target with 12 is spared, though the theft may
  // leave it 2.
  if (!h.cast.repeat && h.cast.has(3) && h.target.curMp < 10) h.give(Canfei);
}
void dart(Cast& c) { c.shoot(10_f, {all<maimsTheSpent, steals<10>>}).part(4).finishJoined(); }
void volley(Cast& c) {
  // The test for Suoding is listed ahead of the gift, so Canfei goes to those who had Suoding
  // before this arrow.
  c.opening().shoot(28_f, {all<against<Suoding, gives<Canfei>>, gives<Suoding>>}).undim().finishInAir();
}
void armour(Cast& c) { empower(c.start().at(16_f)).at(19_f).each(gets<ImmuneAll>).recover().part(4).finish(); }
void insight(Cast& c) {
  c.start().at(6_f).each(givesMp<10>).at(10_f).each(gets<Kanpo>).each(tends).sound(SOUND_RISE).recover();
}

constexpr SkillDef huangyueying2[] = {
    {.aim = front, .raisedBy = 3, .act = dart}, {.aim = enemies, .act = volley}, {.aim = wisest, .act = armour}, marker,
    {.aim = weakestAlly, .part = insight},
};
constexpr Unit units[] = {{2006, huangyueying}, {20061, huangyueying2}};
}  // namespace

UnitRows huangyueyingUnits() { return units; }
