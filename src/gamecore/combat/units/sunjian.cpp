/*
 * His strikes taunt, and what he then suffers flows through the hook into a store kept with the
 * hero. Three skills call part 3 before they strike, and that empties the store into a heal. The
 * store opens once at the start of the fight, and his death leaves a gift to one ally.
 */
#include "gamecore/combat/skill_kit.h"

// He draws the blows, stores half of what they take, and heals by it before he strikes.
namespace {
struct Sunjian {
  // False until openStore has run, so that no damage is stored before the store has its real
  // limit.
  bool sunjianDiyun = false;
  DamageStore store{0, 1};
};

void daunts(Hit& h) {
  if (h.target.curMp > h.cast.hero.curMp) h.give(Zhanli);
}
void attack(Cast& c) {
  c.part(3).charge().start().hits({10_f, 15_f, 20_f}, all<gives<Tiaoxin>, daunts>).recover().retreat().finish();
}

void quake(Cast& c) {
  // Called once after the fourth hit, so the MP that decides is what the target has left by then.
  const Act daunt = [](Cast& c) {
    for (mxHero* target : c.struck) {
      c.give(*target, Tiaoxin);
      // At 51 MP it is Zhanli, at 50 it is Zuzhou.
      c.give(*target, target->curMp > 50 ? Zhanli : Zuzhou);
    }
  };
  c.opening().part(3).start().at(27_f).sound(SOUND_MALE).targetBomb().undim();
  c.hits({37_f, 48_f, 59_f, 72_f}).call(daunt).then(16_f).retreat().finish();
}

void shields(Hit& h) { h.cast.give(ValueShield, h.damage); }
void bash(Cast& c) { c.part(3).melee(18_f, all<gives<Tiaoxin>, shields>).finish(); }

void openStore(Cast& c) {
  showsIcon(c);
  // The limit is fixed now: with 1000 maximum HP it is 500, and later growth does not move it. It
  // must be a reference, since the bar keeps pointing at this store after the function ends.
  Sunjian& kept = c.hero.own<Sunjian>() = {true, {.max = c.hero.maxHp * 0.5}};
  c.hero.bar = &kept.store;
}
void spendStore(Cast& c) {
  // Less than 5 is not worth a turn of its own and stays for later. Otherwise the value is read
  // and set to zero in one step, at tick 6, so nothing is healed twice.
  if (c.hero.own<Sunjian>().store.value < 5) return;
  c.start()
      .at(6_f)
      .call([](Cast& c) { c.heal(c.hero, std::exchange(c.hero.own<Sunjian>().store.value, 0)); })
      .recover();
}
void fillsStore(Skill& s, double damage) {
  Sunjian& kept = s.hero.own<Sunjian>();
  // A loss of 300 adds 150, but nothing while he is under ZuociSoul.
  if (kept.sunjianDiyun && !s.hero.is(ZuociSoul)) kept.store.add(damage * 0.5);
}

void bequeath(Cast& c) {
  const auto bless = [](Cast& c, mxHero& heir) {
    c.give(heir, Yinghun);
    c.heal(heir, c.amount(c.hero.maxHp), c.skill.row.targetEffectId);
  };
  c.battle.randomTargetList(c.targets);
  // He must not be his own heir, and only allies of Wu come into question; the check for an empty
  // list then has to stand before resize.
  std::erase_if(c.targets, [&c](const mxHero* ally) { return ally == &c.hero || !ally->isCountry(ECountryType::Wu); });
  if (c.targets.empty()) return;
  c.targets.resize(1);
  c.startFallen().each(bless).recover().finish();
}

// The 10 MP are split over the sections of a blow: with four of them, each that triggers brings
// 2.5.
constexpr Hook sunjianSkill3{.takes = {.place = 130,
                                       .when = byAnybody,
                                       .chance = 500,
                                       .also = [](const Damage& d) { d.target.addMp(10.0 / d.sections); }},
                             .loses = fillsStore};
constexpr SkillDef sunjian[] = {
    {.aim = front, .spread = true, .act = attack},
    {.aim = enemies, .spread = true, .act = quake},
    {.aim = mostMp, .riseAfter = 16_f, .act = bash},
    {.trigger = Trigger::InitShow,
     .hook = &sunjianSkill3,
     .sequence = ANIMATION_SEQUENCE_BLOCK,
     .rises = false,
     .act = openStore,
     .part = spendStore},
    {.aim = allies, .trigger = Trigger::DeathAttack, .once = true, .act = bequeath},
};
constexpr Unit units[] = {{3002, sunjian, {300, 0, 140}}};
}  // namespace

UnitRows sunjianUnits() { return units; }
