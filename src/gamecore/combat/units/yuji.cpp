/*
 * The void is the state Yikong, and nearly all rows depend on it. The big skill gives it and notes
 * the round; attack and disarm are barred until a later round, and then begin with the part that
 * sheds it. The answer works only while it lasts. A separate flag drives the damage hook, which
 * therefore goes on after her return.
 */
#include "gamecore/combat/skill_kit.h"

// Her big skill draws the enemies' blows and takes her into the void, from where she answers them until her next turn.
namespace {
struct Yuji {
  // Set by the first vanish and cleared nowhere here, so it says that she has vanished once, not
  // that she is away now.
  bool yujiSkill1Execed = false;
};

void vanish(Cast& c) {
  const auto lure = [](Cast& c, mxHero& foe) {
    if (c.chance(500)) c.give(foe, Tiaoxin);
    // Shown on every enemy, whether or not the chance gave Tiaoxin.
    c.effect(foe, c.skill.row.riseAttackEffectId);
  };
  const Act enter = [](Cast& c) {
    // This must come first: clearing the buffs after the next line could take away the Yikong just
    // given.
    c.battle.buffs.removeHeroAllBuff(c.hero);
    c.give(Yikong);
    // The round of her leaving, which isDueBack compares with the current one.
    c.skill.count = c.hero.accumRoundCount;
  };
  const Act mend = [](Cast& c) { c.heal(c.hero, c.amount(c.hero.getAttack()), NO_EFFECT); };
  c.hero.own<Yuji>().yujiSkill1Execed = true;
  // The row has no aim, so the enemies are picked here for the lure. She enters last, after her
  // own heal and the lure are done.
  c.opening().start().at(13_f).sound(SOUND_RISE).call(mend).call(picks<enemies>).each(lure).call(enter);
  c.recover().undim().finish();
}

// If she left in round 3, she is due from round 4 on, not within round 3 itself. The test has(1)
// guards the use of skill(1) behind it.
bool isDueBack(Cast& c) { return c.hero.is(Yikong) && c.has(1) && c.hero.accumRoundCount > c.hero.skill(1)->count; }
bool canAct(Cast& c) { return !c.hero.is(Yikong) || isDueBack(c); }
void comeBack(Cast& c) {
  c.call([](Cast& c) { c.effect(c.hero, c.skill.row.targetEffectId); }).start().sound(SOUND_RISE);
  c.at(13_f).call(sheds<Yikong>).recover();
}
// The condition is needed although canAct has passed, because canAct also lets her act when she
// was never away; then this part is left out.
constexpr SkillDef fromTheVoid{.sequence = ANIMATION_SEQUENCE_SKILL1_2,
                               .length = 20_f,
                               .rises = false,
                               .onRepeat = true,
                               .when = isDueBack,
                               .part = comeBack};

void attack(Cast& c) { c.part(1, &fromTheVoid).part(4).shoot(11_f, {against<Zhanli, leeches<50>>}).finishInAir(); }

void disarm(Cast& c) {
  c.part(1, &fromTheVoid).part(4).start().targetEffect().at(28_f).hit(gives<Jiaoxie>).recover().finish();
}

// She does not stir for it.
bool wasAttackedInVain(Cast& c) { return c.hero.is(Yikong) && hasAttacker(c); }
void answer(Cast& c) {
  showsIcon(c);
  c.effect(c.hero, c.skill.row.riseEffectId);
  // The row has no aim either; turnsOnAttacker has to supply the target before the launch.
  c.then(11_f).call(turnsOnAttacker).launch({gives<Zuzhou>}).finishInAir();
}

void hex(Cast& c) {
  // STR gets Zhanli, VIT gets Zuzhou, and all other types get Xuruo.
  const Strike byType = [](Hit& h) {
    h.give(h.target.isType(EHeroType::STR) ? Zhanli : h.target.isType(EHeroType::VIT) ? Zuzhou : Xuruo);
  };
  c.start().at(10_f).hit(byType).recover();
}

// It asks for the flag and not for Yikong, so blows taken after her return are still covered.
constexpr Hook yujiSkill3{.takes = {.place = 290,
                                    .when = [](const Damage& d) { return d.target.own<Yuji>().yujiSkill1Execed; },
                                    .leaves = share<75>},
                          .answersVoid = true};
constexpr SkillDef yuji[] = {
    {.aim = front, .when = canAct, .act = attack},
    {.sequence = "skill1_1", .length = 55_f, .act = vanish},
    {.aim = enemyBy(ETargetType::Condition_MaxForce), .when = canAct, .act = disarm},
    {.trigger = Trigger::Beattacked, .hook = &yujiSkill3, .when = wasAttackedInVain, .act = answer},
    {.aim = anyEnemy, .sequence = ANIMATION_SEQUENCE_WIN, .part = hex},
};
constexpr Unit units[] = {{4007, yuji}};
}  // namespace

UnitRows yujiUnits() { return units; }
