/*
 * The stance lives in the hero's own Xusheng2 data, and it decides which big skill is cast, what a
 * hit gives, which half of the damage hook applies and whether he may get up. The first skill's
 * init sets it to attacking. After that both big skills and the turn in row 2 flip it, and harden
 * leads to that turn once his energy is full.
 */
#include "gamecore/combat/skill_kit.h"

// He attacks or he guards. Every big skill changes his stance, and so does every tenth blow that he takes.
namespace {
// Starts at 1, so the 0 in a fresh Xusheng2 is neither stance until init has run.
enum Stance { GUARDS = 1, ATTACKS };
struct Xusheng2 {
  int xusheng2Zitai = 0;
};
int stanceOf(const mxHero& hero) { return hero.own<Xusheng2>().xusheng2Zitai; }
// Each change has to pass through here, because the idle and hit animations follow the stance.
// Writing the field alone would leave the old ones playing.
void takeStance(mxHero& hero, Stance stance) {
  hero.own<Xusheng2>().xusheng2Zitai = stance;
  hero.idleSequence = stance == GUARDS ? ANIMATION_SEQUENCE_IDLE2 : ANIMATION_SEQUENCE_IDLE;
  hero.behitSequence = stance == GUARDS ? ANIMATION_SEQUENCE_BLOCK : ANIMATION_SEQUENCE_BEHIT;
}
bool isGuarding(Cast& c) { return stanceOf(c.hero) == GUARDS; }
void changesStance(Cast& c) { takeStance(c.hero, isGuarding(c) ? ATTACKS : GUARDS); }

// With skill 4 and in the attacking stance, 2 percent of his current HP goes into the second value
// of the terms: 10000 HP add 200. Wounds make it smaller, and while he guards it is 0.
Terms withHisWeight(const Skill& s, const mxHero&) {
  const bool weighs = s.hero.skill(4) && stanceOf(s.hero) == ATTACKS;
  return s.record + Terms{0, weighs ? s.hero.curHp * 0.02 : 0};
}

void marks(Hit& h) {
  // The return ends it here, so a guarding hit taunts and does nothing else.
  if (isGuarding(h.cast)) return h.give(Tiaoxin);
  all<gives<Suijia>, with<4, gainsPip>>(h);
}
void attack(Cast& c) {
  c.charge().start();
  // The columns are struck at frames 26, 31 and 36.
  for (int column = 1; column <= 3; ++column) c.at(21_f + column * 5_f).hitColumn(column, marks);
  // The tests stand before chain because chain acts as well as answers; it is reached only with
  // skill 3 and at least 12 energy.
  c.recover().retreat().finish([](Cast& c) { return c.has(3) && c.hero.energy.count >= 12 && c.chain(2); });
}

void assault(Cast& c) {
  c.opening().charge().call(showsSecondEffect).start().at(53_f).sound(SOUND_MALE).at(68_f).sound(SOUND_BLOW);
  // The flip comes after the hit, so whatever reads the stance during the blow still finds him
  // attacking.
  c.hit(all<gives<Zuzhou>, with<4, gainsPip>>).recover().retreat().undim().call(changesStance).finish();
}

void bulwark(Cast& c) {
  const auto shield = [](Cast& c, mxHero& ally) {
    c.effect(ally, c.hitEffectId);
    c.give(ally, ValueShield, c.amount(c.hero.maxHp));
  };
  c.opening().start().at(30_f).sound(SOUND_MALE).sound(SOUND_CURE).each(shield);
  c.recover(20_f).retreat().undim().call(changesStance).finish();
}
constexpr SkillDef forHisSide{.aim = allies, .sequence = ANIMATION_SEQUENCE_WIN, .rises = false, .act = bulwark};
// While he guards, row 1 is chained with forHisSide in its place, which aims bulwark at allies. In
// the other stance this returns false and assault goes ahead.
bool shieldsInstead(Cast& c) { return isGuarding(c) && c.chain(1, &forHisSide); }

void turn(Cast& c) {
  // Both effects are picked before changesStance runs, so they go by the stance he is leaving.
  c.effect(c.hero, isGuarding(c) ? c.skill.row.riseEffectId : c.skill.row.riseAttackEffectId);
  c.effect(c.hero, isGuarding(c) ? 301710021 : 301710023);
  c.start().at(28_f).sound(SOUND_RISE).call(changesStance).call(gainsMp<50>).call(showsBubble<ECombatBubble::MpUp>);
  c.recover().retreat().finish();
}

// Asking also counts: every call adds one energy, so a second call for the same blow would bring
// the limit nearer.
bool hasHadEnough(Cast& c) {
  c.hero.energy.add();
  return c.hero.energy.full();
}
void harden(Cast& c) {
  // Emptied first, so that counting begins anew, whatever the chained turn then does.
  c.hero.energy.clear();
  c.start().at(22_f).call(takesFor<PhysicDamageUp, 1000>).sound(SOUND_CURE).recover().retreat().finish(chains<2>);
}

void getUp(Cast& c) {
  const Act mend = [](Cast& c) { c.heal(c.hero, c.amount(c.hero.getAttack()), NO_EFFECT); };
  c.start().sound(COMBAT_DEATHATTACK_SOUND).at(COMBAT_DEATHATTACK_HITFRAME).call(mend).recover().retreat().finish();
}

// The dealing half asks for the attacker's stance and the taking half for the target's. As he
// holds one stance at a time, he has either the one or the other, never both.
constexpr Hook xusheng2Skill2{
    .deals = {.place = 70, .when = [](const Damage& d) { return stanceOf(*d.attacker) == ATTACKS; }},
    .takes = {.place = 340, .when = [](const Damage& d) { return stanceOf(d.target) == GUARDS; }}};
constexpr SkillDef xusheng2[] = {
    {.aim = front, .terms = withHisWeight, .init = [](Skill& s) { takeStance(s.hero, ATTACKS); }, .act = attack},
    {.aim = enemies,
     .sequence = ANIMATION_SEQUENCE_SKILL1_2,
     .length = 80_f,
     .rises = false,
     .terms = withHisWeight,
     .instead = shieldsInstead,
     .act = assault},
    {.hook = &xusheng2Skill2, .rises = false, .act = turn},
    {.trigger = Trigger::Beattacked, .showsEnergy = true, .when = hasHadEnough, .act = harden},
    {.trigger = Trigger::DeathAttack,
     .length = COMBAT_DEATHATTACK_EFFECT_TIME,
     .once = true,
     .when = isGuarding,
     .act = getUp},
};
constexpr Unit units[] = {{30171, xusheng2, {150, 150}, {10, "enery_xushengsp"}}};
}  // namespace

UnitRows xusheng2Units() { return units; }
