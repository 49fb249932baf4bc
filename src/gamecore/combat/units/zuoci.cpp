/*
 * The fourth table entry runs both halves of his return, and its `trigger` tells which is due:
 * DeathAttack leads to `leaveBody`, which switches it to Beattacked, and from then on a full store
 * leads to `comeBack`. The soul hook empties the store when ZuociSoul begins and fills it by the
 * HP he loses. The three active skills wait on `hasBody`, so he uses none of them meanwhile.
 */
#include "gamecore/combat/skill_kit.h"

// His first death makes him a soul that cannot act and stores all that it takes. When the store is full he is back, and
// with his last passive hurls it at the enemies.
namespace {
struct Zuoci {
  DamageStore store{};
};
DamageStore& storeOf(const mxHero& hero) { return hero.own<Zuoci>().store; }

bool hasBody(Cast& c) { return !c.hero.is(ZuociSoul); }

// Those who trembled before it began are thrown into chaos.
void twoWaves(Cast& c) {
  const Act gather = [](Cast& c) {
    c.bomb(c.hero.forceType, getFormationCenterPos(c.hero.forceType) + Vec2{0, 80}, c.skill.row.riseAttackEffectId);
  };
  const Act burst = [](Cast& c) {
    c.bomb(c.enemySide(), getFormationCenterPos(c.enemySide()) + Vec2{0, 30}, c.skill.row.targetEffectId);
  };
  const Strike unnerve = [](Hit& h) { h.give(contains(h.cast.marked, h.target) ? Hunluan : Zhanli); };
  // Noted before the first wave, which gives Zhanli itself; if each hit looked at the target
  // instead, the second wave would find it on those the first had just struck.
  c.marked = whoIs(c.targets, Zhanli);
  c.opening().start().at(12_f).call(gather).sound(SOUND_RISE).at(19_f).call(burst).sound(SOUND_BOMB);
  c.hits({28_f, 37_f}, unnerve).recover().undim().finish();
}

void threeWaves(Cast& c) {
  c.start().sound(SOUND_RISE).at(4_f).targetBomb().sound(SOUND_BOMB);
  c.hits({11_f, 19_f, 27_f}, gives<Zhanli, 200>).recover().finish();
}

void leaveBody(Cast& c) {
  showsIcon(c);
  c.give(ZuociSoul);
  c.hero.addHp(&c.hero, 10);
  c.effect(c.hero, CURE_EFFECT);
  // The change of trigger is also the record that he has fallen once, and nothing in these acts
  // sets it back.
  c.skill.trigger = Trigger::Beattacked;
}

// `number`: the share of the store that each takes.
Terms ofTheStore(const Skill& s, const mxHero&) { return {0, s.number}; }
void comeBack(Cast& c) {
  const Act mend = [](Cast& c) { c.heal(c.hero, c.hero.getAttack() + c.skill.record.abs); };
  const Act shield = [](Cast& c) { c.give(ValueShield, c.skill.of(4, c.hero).of(c.hero.getAttack())); };
  // Removing the buff takes the bar away but leaves the value, which the next line still needs; it
  // is set to 0 only when the buff begins.
  c.battle.buffs.removeHeroBuffById(c.hero, ZuociSoul);
  // The store is split evenly: 9000 over three enemies is 3000 each. With no enemy to pick, the
  // division by zero is skipped.
  if (c.repick(enemies)) c.skill.number = storeOf(c.hero).value / static_cast<double>(c.targets.size());
  if (c.has(4)) c.targetEffect();
  c.start().at(11_f).call(mend).at(20_f);
  if (c.has(4)) c.call(showsIconOf<4>).call(shield).hit(gives<Zuzhou>);
  c.recover().finish();
}

bool hasFallen(Cast& c) { return c.skill.trigger == Trigger::DeathAttack; }
bool isDue(Cast& c) {
  // As a legion boss he neither leaves his body nor comes back by this skill.
  return !c.hero.isLegionBoss() && (hasFallen(c) || (!hasBody(c) && storeOf(c.hero).value >= storeOf(c.hero).max));
}

// A magic attack of 1000 makes a store of 6000.
void makesStore(Skill& s) { storeOf(s.hero).max = 6 * s.hero.attr(EAttrType::MagicAttack); }
void opensStore(Skill& s, const Buff& buff, bool begins) {
  if (!buff.is(ZuociSoul)) return;
  if (begins) storeOf(s.hero).value = 0;
  // The bar borrows the store that the hero owns, so it must be cleared when the buff ends.
  s.hero.bar = begins ? &storeOf(s.hero) : nullptr;
}
void fillsStore(Skill& s, double damage) {
  // Damage before the soul begins is not stored. Rounding up lets even a loss of 0.2 count as 1.
  if (s.hero.is(ZuociSoul)) storeOf(s.hero).add(std::ceil(damage));
}
constexpr Hook soul{.loses = fillsStore, .buff = opensStore};

constexpr SkillDef zuoci[] = {
    {.aim = front, .when = hasBody, .act = missile<10_f, gives<Zhanli, 500>>},
    {.aim = enemies, .length = 57_f, .spread = true, .when = hasBody, .act = twoWaves},
    {.aim = enemies, .length = 49_f, .spread = true, .when = hasBody, .act = threeWaves},
    {.trigger = Trigger::DeathAttack,
     .hook = &soul,
     .sequence = ANIMATION_SEQUENCE_SHOW,
     .length = 51_f,
     .terms = ofTheStore,
     .init = makesStore,
     .when = isDue,
     .act = [](Cast& c) { hasFallen(c) ? leaveBody(c) : comeBack(c); }},
    {},
};
constexpr Unit units[] = {{4003, zuoci}};
}  // namespace

UnitRows zuociUnits() { return units; }
