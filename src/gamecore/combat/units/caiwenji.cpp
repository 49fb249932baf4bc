#include "gamecore/combat/skill_kit.h"

// She heals, and more so those who carry her tune. Three pips raise a fallen ally; she herself gets up once.
namespace {
constexpr int AS_OVERTURE = 1;  // her big skill stands in for her first normal attack

bool opensWithAll(Cast& c) { return c.firstOfLife() && c.chain(1, nullptr, AS_OVERTURE); }
void soothe(Cast& c) {
  c.targetEffect().start().at(10_f).call(healsTargets).each(gets<Qinyin>).recover().part(3).finish();
}

Terms moreForTuned(const Skill& s, const mxHero& ally) { return s.record * (ally.is(Qinyin) ? 1.2 : 1); }
void melody(Cast& c) {
  c.opening().start().sound(SOUND_RISE).targetBomb().at(34_f).call(healsTargets).each(gets<YunlvShield>);
  c.recover().undim();
  if (c.argument == AS_OVERTURE) c.part(3);
  c.finish();
}

Terms ratioMoreForTuned(const Skill& s, const mxHero& ally) { return {moreForTuned(s, ally).ratio, s.record.abs}; }
void purify(Cast& c) {
  c.targetEffect().start().at(13_f).each(cleanses).call(healsTargets).each(gets<Qinyin>).recover().part(3).finish();
}

void refrain(Cast& c) {
  const Act favour = [](Cast& c) {
    for (mxHero* ally : c.select(allyBy(ETargetType::Condition_MaxFV))) {
      c.give(*ally, Kanpo);
      c.effect(*ally, c.skill.row.riseEffectId);
      if (ally->is(YunlvShield)) c.hero.energy.add();
    }
  };
  const Act raise = [](Cast& c) {
    if (!c.hero.energy.full() || !c.repick(fallenAlly)) return;
    c.hero.energy.clear();
    healsTargets(c);
    c.give(*c.first(), YunlvShield);
  };
  c.call(favour).start().at(5_f).call(raise).recover();
}

// Every tune on the field ends: it strengthens the ally who had it, and adds to her shield.
void gathersTunes(Cast& c) {
  Heroes tuned = whoIs(c.friends(), Qinyin);
  for (mxHero* ally : tuned) {
    c.giveFor(*ally, PhysicMagicDamageUp, {0.1}, 1);
    ally->addMp(10);
  }
  for (mxHero* foe : whoIs(c.foes(), Qinyin)) tuned.push_back(foe);
  for (const mxHero* hero : tuned) c.battle.buffs.removeHeroBuffById(*hero, Qinyin);
  if (!tuned.empty()) c.give(ValueShield, c.amount(c.hero.getAttack() * static_cast<double>(tuned.size())));
}
void encore(Cast& c) {
  c.start().sound(COMBAT_DEATHATTACK_SOUND).at(29_f).call(healsSelf).call(gathersTunes);
  c.call(turnsOnAttacker).each(gets<Fengyin>).sound(SOUND_RISE).recover().finish();
}

constexpr SkillDef caiwenji[] = {
    {.aim = weakestAlly, .showsEnergy = true, .instead = opensWithAll, .act = soothe},
    {.aim = allies, .terms = moreForTuned, .act = melody},
    {.aim = weakestAlly, .terms = ratioMoreForTuned, .act = purify},
    {.rises = false, .part = refrain},
    {.trigger = Trigger::DeathAttack, .once = true, .act = encore},
};
constexpr Unit units[] = {{4012, caiwenji, {}, {3, "energy_yinlv"}}};
}  // namespace

UnitRows caiwenjiUnits() { return units; }
