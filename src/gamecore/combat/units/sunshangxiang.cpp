#include "gamecore/combat/skill_kit.h"

// Her turns gather pips, and five of them set off her big skill. Among more of Wu than of Shu her strikes burn the
// cursed; otherwise her volleys lock.
namespace {
enum Allegiance { ToWu, ToShu };  // the `count` of skill 4
bool holdsTo(const mxHero& hero, Allegiance side) { return hero.skill(4) && hero.skill(4)->count == side; }

Terms strengthened(Terms terms, const Skill& s, const mxHero& target, Allegiance side) {
  terms = terms.raised(s.of(3, target));
  return holdsTo(s.hero, side) ? terms.raised(s.of(4, target)) : terms;
}
// Her big skill borrows from the other two, also before she has learnt them.
Terms recordOf(const Skill& s, int index) {
  const Skill* learnt = s.hero.skill(index);
  return learnt ? learnt->record : Skill(s.hero, s.def, s.skillId - s.index + index, 1).record;
}
Terms ofStrike(const Skill& s, const mxHero& target) { return strengthened(recordOf(s, 0), s, target, ToWu); }
Terms ofVolley(const Skill& s, const mxHero& target) {
  return strengthened(recordOf(s, 2) * (target.is(Zuzhou) ? 2 : 1), s, target, ToShu);
}
Terms ofGreatVolley(const Skill& s, const mxHero& target) { return ofVolley(s, target).raised(s.record); }

void burns(Hit& h) {
  if (holdsTo(h.cast.hero, ToWu) && h.target.is(Zuzhou)) h.give(Dianran);
}
void locks(Hit& h) {
  if (holdsTo(h.cast.hero, ToShu)) gives<Suoding, 500>(h);
}

bool spendsPips(Cast& c) { return !c.repeat && c.hero.energy.full() && c.chain(1); }
void attack(Cast& c) { c.part(3).call(gainsEnergy).melee(8_f, all<burns, gives<Zuzhou, 500>>).finish(); }

Cast& rain(Cast& c) { return c.at(30_f).targetBomb().hits({40_f, 55_f, 60_f}, locks).recover(); }
void volley(Cast& c) { rain(c.part(3).call(gainsEnergy).start().sound(SOUND_RISE)).finish(); }
void greatVolley(Cast& c) { rain(c.opening().start().at(30_f).sound(SOUND_RISE)).retreat().undim().finish(); }

// The target is picked as for a normal attack.
bool findsWeakest(Cast& c) {
  c.targets = selectTarget(c.hero, 0, ESideType::Enemy, weakest);
  return c.first();
}
void onslaught(Cast& c) {
  c.opening().call(spendsEnergy);
  for (int i = 0; i < c.hero.energy.count; ++i) c.melee(8_f, burns);
  c.undim().finish();
}
constexpr SkillDef strikePerPip{
    .sequence = ANIMATION_SEQUENCE_PHYATTACK, .timeout = 11, .terms = ofStrike, .when = findsWeakest, .act = onslaught};
bool hasPipsToStrike(Cast& c) { return c.hero.energy.count > 3 && c.chain(1, &strikePerPip); }

// Against three or more she gains a pip, against fewer strength: `count`, until she looks again.
Terms againstFew(const Skill& s, const mxHero&) { return s.record * s.count; }
void survey(Cast& c) {
  c.skill.count = c.foeCount() < 3;
  c.call(c.skill.count ? showsBubble<ECombatBubble::PhysicMagicDamageUp> : gainsEnergy)
      .start()
      .sound(SOUND_RISE)
      .recover();
}

void takeSides(Cast& c) {
  const auto living = [&c](int country) { return c.battle.getLiveCountryCount(c.hero.forceType, country); };
  c.skill.count = living(ECountryType::Shu) < living(ECountryType::Wu) ? ToWu : ToShu;
  c.effect(c.hero, c.skill.count == ToWu ? c.skill.row.targetEffectId : c.skill.row.riseEffectId);
  c.start().recover(13_f).finish();
}

constexpr SkillDef sunshangxiang[] = {
    {.aim = front, .showsEnergy = true, .terms = ofStrike, .instead = spendsPips, .act = attack},
    {.aim = enemies,
     .sequence = ANIMATION_SEQUENCE_SKILL2,
     .terms = ofGreatVolley,
     .instead = hasPipsToStrike,
     .act = greatVolley},
    {.aim = enemies, .spread = true, .terms = ofVolley, .instead = spendsPips, .act = volley},
    {.sequence = ANIMATION_SEQUENCE_SHOW, .terms = againstFew, .part = survey},
    {.trigger = Trigger::InitShow, .sequence = ANIMATION_SEQUENCE_SHOW, .rises = false, .act = takeSides},
};
constexpr Unit units[] = {{3014, sunshangxiang, {100, 100}, {5, "enery_sunshangxiang"}}};
}  // namespace

UnitRows sunshangxiangUnits() { return units; }
