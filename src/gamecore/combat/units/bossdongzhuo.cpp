/*
 * Defines the skills of unit 401 and of his guards as tables that `units` ties to their ids.
 * Control passes between the two: his death runs callGuards, each prayer of a guard adds to the
 * store kept on him, and pray or lastPrayer ends in restoresTyrant. They share that store and the
 * `triggered` and `number` of the death skills, which decide whether guards can be called, healed
 * and dismissed again.
 */
#include "gamecore/combat/skill_kit.h"

// Below half his HP the tyrant feeds on those at his side. When he falls two guards come, whose turns fill his store;
// it brings him back when it is full, or when both of them have fallen.
namespace {
constexpr int GUARD = 404, DANCER = 405, HIS_SLOT = 5;
constexpr int GUARD_SLOTS[] = {7, 9};
struct Tyrant {
  Skill* call = nullptr;  // of his guards
  DamageStore store{0, 100};
};
DamageStore& storeOf(const mxHero& hero) { return hero.own<Tyrant>().store; }

mxHero* allyOn(const Cast& c, int slot) { return getHeroByIndex(c.battle, c.hero.forceType, slot); }
// One more than his full HP, so no HP up to the maximum outlasts it.
void slay(mxHero& hero) { hero.addHp(nullptr, -hero.maxHp - 1, false, {.count = 0}); }

// ---- The tyrant ----

mxHero* victim(const Cast& c) {
  for (const int slot : {1, 3})
    if (mxHero* ally = allyOn(c, slot); ally && ally != &c.hero && !ally->isDie()) return ally;
  return nullptr;
}
bool isHungry(Cast& c) { return isHpBelow<50>(c) && victim(c); }
Cast& sacrifice(Cast& c, Act gain) {
  const Act devour = [](Cast& c) {
    // Looked up anew when the step runs, as the ally may have died since the skill began; the gain
    // at 50_f comes even when nobody is left.
    mxHero* ally = victim(c);
    if (!ally) return;
    slay(*ally);
    c.effect(*ally, c.hitEffectId);
  };
  return c.start().at(9_f).call(devour).at(50_f).call(gain).sound(SOUND_RISE).recover();
}
constexpr SkillDef forMp{.when = isHungry, .part = [](Cast& c) { sacrifice(c, gainsMp<20>); }};
void forHp(Cast& c) {
  sacrifice(c, [](Cast& c) { c.heal(c.hero, c.hero.maxHp * 0.1, NO_EFFECT); }).retreat().finish();
}

void attack(Cast& c) {
  const Strike cripple = [](Hit& h) {
    if (!h.target.isDie()) h.target.reduceBuffMaxHp(0.2);
  };
  c.part(3, &forMp).start().charge(29_f).at(59_f).hit(cripple).recover().retreat();
  c.finish([](Cast& c) { return !c.repeat && c.chain(4); });
}

void quake(Cast& c) {
  c.marked = {weakestOf(c.targets)};
  c.opening().start().targetBomb().sound(SOUND_BOMB).at(71_f).hit(ifMarked<gives<Canfei>>);
  c.recover().retreat().undim().finish();
}

void maul(Cast& c) {
  c.part(3, &forMp)
      .start()
      .charge(20_f)
      .hits({51_f, 72_f}, all<gives<Canfei>, steals<10>>)
      .recover()
      .retreat()
      .finish(chains<4>);
}

// A guard who has vanished keeps his HP in the `number` of his death skill.
double keptHp(const mxHero* guard) { return guard && guard->skill(2) ? guard->skill(2)->number : 0; }
bool hasGuardsLeft(const Cast& c) {
  bool left = false;
  for (const int slot : GUARD_SLOTS) {
    const mxHero* guard = allyOn(c, slot);
    // Any other unit on a guard slot rules out the call. Otherwise one free slot or one guard with
    // kept HP is enough.
    if (guard && guard->templateId() != GUARD) return false;
    left |= !guard || keptHp(guard) > 0;
  }
  return left;
}
void bringsGuards(Cast& c) {
  for (const BattleHeroDetail* entry : c.battle.player(c.hero.forceType).reserves(GUARD)) {
    mxHero* guard = allyOn(c, entry->Index);
    if (!guard) {
      guard = c.battle.summon(c.hero.forceType, *entry, c.hero.attrFactor, HeroState::Show);
      if (guard) c.effect(*guard, 4010052);
    } else if (guard->templateId() == GUARD && keptHp(guard) > 0) {
      // The exchange sets the kept HP to 0, so it is given back once; clearing `triggered` lets
      // his death skill run again.
      calcCure(c.battle, guard, *guard, nullptr, std::exchange(guard->skill(2)->number, 0));
      guard->skill(2)->triggered = false;
    }
  }
}
void callGuards(Cast& c) {
  if (!hasGuardsLeft(c)) return;
  c.effect(c.hero, 4010051);
  c.then(29_f).call(bringsGuards).then(sequenceTime(ANIMATION_SEQUENCE_SKILL3) - 29_f).retreat().finish();
}

void opensStore(Skill& s) {
  // This is the death skill, whose `triggered` restoresTyrant clears so that his next fall can
  // call the guards again.
  s.hero.own<Tyrant>().call = &s;
  s.hero.bar = &storeOf(s.hero);
}

constexpr SkillDef bossdongzhuo[] = {
    {.aim = front,
     .riseAfter = 32_f,
     .init = [](Skill& s) { s.hero.reviveSequence = ANIMATION_SEQUENCE_SKILL5; },
     .act = attack},
    {.aim = enemies, .act = quake},
    {.aim = mostMp, .riseAfter = 23_f, .act = maul},
    {.trigger = Trigger::DeathAttack, .once = true, .init = opensStore, .act = callGuards},
    {.when = isHungry, .act = forHp},
};

// ---- His guards ----

void restoresTyrant(Cast& c) {
  mxHero& tyrant = *c.first();
  // The store is a percentage of full HP and is emptied here: 50 with a maximum of 1000 heals 500.
  c.heal(tyrant, tyrant.maxHp * std::exchange(storeOf(tyrant).value, 0) / 100, NO_EFFECT);
  tyrant.addMp(100);
  if (Skill* call = tyrant.own<Tyrant>().call) call->triggered = false;
  for (mxHero* guard : c.friends()) {
    if (guard->templateId() != GUARD) continue;
    if (Skill* death = guard->skill(2)) {
      // Both must be set before slay: `triggered` keeps lastPrayer from answering this death, and
      // `number` saves the HP that slay takes, for bringsGuards.
      death->triggered = true;
      death->number = guard->curHp;
    }
    slay(*guard);
  }
}

bool findsTyrant(Cast& c) {
  if (mxHero* tyrant = allyOn(c, HIS_SLOT)) c.targets = {tyrant};
  return c.first();
}
bool isStoreFull(const Cast& c) { return storeOf(*c.first()).percent() >= 100; }
void pray(Cast& c) {
  const Act restore = [](Cast& c) {
    if (isStoreFull(c)) restoresTyrant(c);
  };
  // The prayer that fills the store also restores him, so a later one stops here. From 0 it takes
  // four prayers of 25; after 17_f the store is tested again, since another guard may have emptied
  // it meanwhile.
  if (isStoreFull(c)) return;
  c.effect(*c.first(), CURE_EFFECT);
  storeOf(*c.first()).add(25);
  c.start().recover(17_f).call(restore).finish();
}

void lastPrayer(Cast& c) {
  const auto stands = [&c](int slot) { return allyOn(c, slot) && !allyOn(c, slot)->isDie(); };
  // An empty store has nothing to heal with; after two prayers, a store of 50 brings him back at
  // half his HP.
  if (!findsTyrant(c) || !c.first()->isDie() || storeOf(*c.first()).value <= 0) return;
  if (std::ranges::any_of(GUARD_SLOTS, stands)) return;
  c.then(15_f).call(restoresTyrant).then(sequenceTime(ANIMATION_SEQUENCE_SKILL2) - 15_f).retreat().finish();
}

// The empty row holds index 1, so that the death skill is skill(2), which keptHp, bringsGuards and
// restoresTyrant read.
constexpr SkillDef guard[] = {
    {.rises = false, .when = findsTyrant, .act = pray},
    {},
    {.trigger = Trigger::DeathAttack, .once = true, .act = lastPrayer},
};

// While he lives, one of his fallen dancers gets up with every round.
void raisesDancer(mxHero& tyrant) {
  Battle& battle = tyrant.battle;
  // Holds only for a tyrant on slot 5 of the right side; one who stands elsewhere raises nobody.
  if (tyrant.isDie() || &tyrant != getHeroByIndex(battle, ForceType::Right, HIS_SLOT)) return;
  for (mxHero* hero : battle.right.heros) {
    if (!hero->isDie() || hero->templateId() != DANCER) continue;
    hero->setCurrState(HeroState::Enter);
    hero->addHp(hero, hero->maxHp);
    return;
  }
}

constexpr Unit units[] = {
    {.id = 401, .skills = bossdongzhuo, .distances = {135, 0, 135}, .newRound = raisesDancer},
    {.id = GUARD, .skills = guard, .serves = true, .waits = true, .leavesEnergy = false, .takesBuffs = false}};
}  // namespace

UnitRows bossdongzhuoUnits() { return units; }
