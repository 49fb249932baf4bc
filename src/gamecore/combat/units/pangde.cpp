/*
 * Two tables share the shield, the recovery and the icon helper: the first unit strengthens his
 * allies' maximum HP at the start, the second weakens and taunts the enemies instead. The last
 * skill of each is a hook without an act, which works from inside the reckoning of damage and
 * answers with a debuff.
 */
#include "gamecore/combat/skill_kit.h"

// All that he gives goes by his own maximum HP.
namespace {
void shields(Cast& c, mxHero& ally) { c.give(ally, ValueShield, c.amount(c.hero.maxHp)); }

void recuperate(Cast& c) {
  // The debuffs go before the heal, so he is already cleansed when it comes.
  c.start().at(15_f).call([](Cast& c) { cleanses(c, c.hero); }).call(healsSelfByMaxHp).recover().retreat();
  c.then(FIGHT_RANGEWAIT_TIME - FIGHT_NORMAL_WAIT_TIME).finish();
}

void bulwark(Cast& c) { c.opening().start().at(27_f).each(shields).recover().retreat().undim().finish(); }

// Those who come after him get their share of what he has grown to.
void hearten(Cast& c) {
  // His maximum is read anew for each ally. If the share is a tenth and he has 1000, those before
  // him get 100, he grows to 1100, and those after him get 110.
  const auto grow = [](Cast& c, mxHero& ally) {
    raiseMaxHp(c, ally, c.amount(c.hero.maxHp));
    c.effect(ally, CURE_EFFECT);
  };
  c.start().at(9_f).call(picks<allies>).each(grow).sound(SOUND_RISE).recover().finish();
}

// Below half his HP each blow tells.
void showsAsked(const Damage& d) { d.target.battle.view.skillIcon(d.asked->hero, d.asked->skillId, 0); }
// This one looks at the HP of the attacker, who is himself; at exactly 50 percent it stays silent.
constexpr Hook pangdeSkill4{
    .deals = {.place = 50,
              .when = [](const Damage& d) { return d.attacker->getHpPercent() < 50; },
              .also = [](const Damage& d) { answersWith<Xuruo>(*d.attacker, d.target), showsAsked(d); }}};
constexpr SkillDef pangde[] = {
    {.aim = front, .act = melee<14_f, gives<Zhanli, 300>>}, {.aim = allies, .act = bulwark}, {.act = recuperate},
    {.trigger = Trigger::InitShow, .act = hearten},         {.hook = &pangdeSkill4},
};

// ---- Awakened: he draws the blows ----

void provokes(Hit& h) {
  // Taunt must be asked for before the next line gives it, or each target would count as taunted
  // and the chance would mean nothing. One who was taunted earlier trembles without a draw.
  if (h.target.is(Tiaoxin) || h.chance(300)) h.give(Zhanli);
  h.give(Tiaoxin);
}

void rally(Cast& c) {
  const auto glow = [](Cast& c, mxHero& ally) { c.effect(ally, c.skill.row.riseEffectId); };
  c.opening().each(glow).start().at(13_f).each(shields).each(givesMp<10>).recover().retreat().undim().finish();
}

void defy(Cast& c) {
  const auto daunt = [](Cast& c, mxHero& foe) {
    // The record holds a positive share, while this buff takes a negative one: 0.2 goes in as
    // -0.2.
    c.giveFor(foe, PhysicMagicDamageDown, c.terms() * -1, 2);
    c.give(foe, Tiaoxin);
  };
  // The skill has no aim of its own, so the enemies must be picked before each() has anyone to
  // work on.
  c.start().at(10_f).call(picks<enemies>).each(daunt).sound(SOUND_RISE).recover().finish();
}

// Here he is the target, so his own HP is asked. The answer dereferences the attacker, and the
// condition lets in strikes only.
constexpr Hook pangde2Skill4{
    .takes = {.place = 60,
              .when = [](const Damage& d) { return d.isStrike && d.target.getHpPercent() < 50; },
              .bubble = false,
              .also = [](const Damage& d) { answersWith<Zhanli>(d.target, *d.attacker), showsAsked(d); }}};
constexpr SkillDef pangde2[] = {
    {.aim = front, .act = melee<14_f, provokes>},
    {.aim = allies, .sequence = ANIMATION_SEQUENCE_SKILL4, .rises = false, .act = rally},
    {.sequence = ANIMATION_SEQUENCE_WIN, .act = recuperate},
    {.trigger = Trigger::InitShow, .act = defy},
    {.hook = &pangde2Skill4},
};
constexpr Unit units[] = {{4004, pangde, {110}}, {40041, pangde2, {110}}};
}  // namespace

UnitRows pangdeUnits() { return units; }
