/*
 * Every act here turns on one buff, SunquanShield. The ward act hands it to the allies, byShields
 * counts its bearers to scale the normal attack, and the hook runs wake when one ends. The show
 * act guardCountrymen hardens allies and can give the same shield early, with the values of skill
 * 2. The numbers in has and of are places in the table, so moving a row breaks these links.
 */
#include "gamecore/combat/skill_kit.h"

// He shields his side. Every shield strengthens his attack, and the end of his own rouses him.
namespace {
Terms byShields(const Skill& s, const mxHero&) {
  const Heroes shielded = whoIs(s.hero.battle.getLiveHeros(s.hero.forceType), SunquanShield);
  // Each living bearer on his side adds a tenth: three shields turn the record into 1.3 times
  // itself, none leaves it unchanged.
  return s.record * (1 + 0.1 * static_cast<double>(shielded.size()));
}

void decree(Cast& c) {
  const Act burst = [](Cast& c) {
    c.bomb(c.hero.forceType, {360, getFormationCenterPos(c.enemySide()).y}, c.skill.row.targetEffectId);
  };
  c.opening().call(burst).start().at(27_f).sound("audio/sound/dw_sunquan_skill1.mp3");
  c.hits({32_f, 42_f, 52_f}, gives<Zuzhou>).recover().undim().finish();
}

// The row's ratio is for the shields that he gives as he enters.
void ward(Cast& c) {
  const auto shield = [](Cast& c, mxHero& ally) {
    // Here the ratio is a fixed 2 and only the flat part comes from the row.
    c.give(ally, SunquanShield, c.hero.getAttack() * 2 + c.terms().abs);
  };
  c.start().at(20_f).each(shield).sound(SOUND_RISE).recover().finish();
}

// A shield can end when he has already left, and then nothing may be played for him.
bool isOnTheField(Cast& c) { return !c.hero.isGone; }
void wake(Cast& c) {
  // No start or finish here: both effects are merely put off, the second to 16_f.
  c.later(1_f, [](Cast& c) {
    showsIcon(c);
    c.hero.addMp(30);
  });
  c.later(16_f, [](Cast& c) {
    takesFor<PhysicMagicDamageUp, 2>(c);
    c.playSound(SOUND_RISE);
  });
}

void guardCountrymen(Cast& c) {
  const auto harden = [](Cast& c, mxHero& ally) {
    if (!ally.isCountry(ECountryType::Wu)) return;
    ally.addDefend({Scope::Physic, Scope::Magic}, c.terms());
    c.bubble(ally, ECombatBubble::PhysicMagicDefendUp);
    // Reached only by allies of Wu, since the others have returned above.
    if (c.has(2)) c.give(ally, SunquanShield, c.skill.of(2, ally).of(c.hero.getAttack()));
  };
  c.start().at(13_f).each(harden).sound(SOUND_RISE).recover().finish();
}

// Whoever broke his shield wakes him.
constexpr Hook sunquanSkill3{.buff = [](Skill& s, const Buff& buff, bool begins) {
  // Without the test of begins, giving a shield would wake him as well as losing it.
  if (!begins && buff.is(SunquanShield)) s.run(nullptr);
}};
constexpr SkillDef sunquan[] = {
    {.aim = front, .terms = byShields, .act = missile<6_f>},
    {.aim = enemies, .length = 63_f, .spread = true, .act = decree},
    {.aim = allies, .act = ward},
    {.hook = &sunquanSkill3, .when = isOnTheField, .act = wake},
    {.aim = allies, .trigger = Trigger::InitShow, .sequence = ANIMATION_SEQUENCE_SHOW, .act = guardCountrymen},
};
constexpr Unit units[] = {{3001, sunquan}};
}  // namespace

UnitRows sunquanUnits() { return units; }
