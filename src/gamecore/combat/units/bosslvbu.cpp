/*
 * Supplies the skill tables of unit 403 and of the phantom he leaves behind. The attacks in
 * entries 0 and 2 first ask hasOtherPlans, which can put a wait, the run along his row or the leap
 * in their place; their kills, like those of the dashes and the run, also lead to entry 3. For the
 * leap, findsPlace stores the destination in `c.count`, and leavesPhantom reads it there. The
 * Huoyanlongzhao buff given by swapsPlaces then steers his next turns through turnsShielded.
 */
#include "gamecore/combat/skill_kit.h"

// In every fifth round and after every kill he leaps away, leaves a phantom that draws all blows, and raises a shield.
// Unless it is broken within two turns he runs down a whole row.
namespace {
constexpr int PHANTOM = 406;
constexpr Strike burns = gives<Dianran>;

// ---- The leap ----

void dismissesPhantom(Cast& c) {
  Heroes phantoms = c.friends();
  std::erase_if(phantoms, [](const mxHero* ally) { return ally->templateId() != PHANTOM; });
  if (phantoms.empty()) return;
  // The result of oneOf is dereferenced, so an empty list must have returned before this.
  mxHero& phantom = *oneOf(phantoms, c.battle.choices);
  phantom.addHp(nullptr, -phantom.curHp, false, {.count = 0});
}
// The skill counts the team's phantoms that it has used.
const BattleHeroDetail* unusedPhantom(const Cast& c) {
  const auto phantoms = c.battle.player(c.hero.forceType).reserves(PHANTOM);
  // `count` is the index of the next reserve: with two reserves, 0 and 1 each pick one and 2
  // yields null.
  return c.skill.count < std::ssize(phantoms) ? &*phantoms[static_cast<size_t>(c.skill.count)] : nullptr;
}
// Where to: `count`. He only goes where he can leave a phantom behind.
bool findsPlace(Cast& c) {
  // There are only five candidate slots, so with five friends one phantom has to make room before
  // the search.
  if (c.friendCount() >= 5) dismissesPhantom(c);
  std::vector<int> slots{1, 3, 5, 7, 9};
  std::erase_if(slots, [&c](int slot) {
    const mxHero* const holder = getHeroByIndex(c.battle, c.hero.forceType, slot);
    // His own slot and those of the living drop out. A dead holder's slot stays even when the
    // reserves are used up, because leavesPhantom can raise him; an empty slot needs an unused
    // reserve.
    return slot == c.hero.slot() || (holder ? !holder->isDie() : !unusedPhantom(c));
  });
  if (!slots.empty()) c.count = oneOf(slots, c.battle.choices);
  return !slots.empty();
}

// Whoever lay on the new slot, or else the next of the team's phantoms.
mxHero* leavesPhantom(Cast& c) {
  // Read both slots before the move: afterwards slot() no longer tells where he came from, and the
  // lookup could find him instead of the fallen.
  const int from = c.hero.slot();
  mxHero* fallen = getHeroByIndex(c.battle, c.hero.forceType, c.count);
  c.battle.moveToSlot(c.hero, c.count);
  if (fallen) {
    c.battle.moveToSlot(*fallen, from);
    fallen->setCurrState(HeroState::Fight);
    fallen->isRealDied = false;
    return fallen;
  }
  const BattleHeroDetail* const unused = unusedPhantom(c);
  if (!unused) return nullptr;
  // Counting up here keeps the next leap from summoning the same reserve. The entry is copied so
  // that the changed Index doesn't reach the reserve itself.
  ++c.skill.count;
  BattleHeroDetail entry = *unused;
  entry.Index = from;
  return c.battle.summon(c.hero.forceType, entry, c.hero.attrFactor, HeroState::Fight);
}
void swapsPlaces(Cast& c) {
  cleanses(c, c.hero);
  mxHero* phantom = leavesPhantom(c);
  c.give(Huoyanlongzhao, c.hero.getAttack() * 3);
  c.hero.play("skill3_2");
  if (!phantom) return;
  if (c.battle.focus.getTarget() == &c.hero) c.battle.focus.replace(*phantom);
  // Half his own HP share carries over: at 60 percent, a phantom with 1000 maxHp gets 1000 * 60 *
  // 0.5 / 100 = 300. A raised one gets its HP here too, as leavesPhantom only resets its state.
  phantom->setCurHp(phantom->maxHp * c.hero.getHpPercent() * 0.5 / 100);
  phantom->play(phantom->showSequence);
  for (mxHero* foe : c.foes()) c.battle.buffs.give(Tiaoxin, phantom, *foe);
}
void leap(Cast& c) { c.start("skill3_1").at(22_f).call(swapsPlaces).then(0.1_s).finish(); }

// ---- Under the shield ----

// The first whom he reaches dies: `number` says that it has happened.
bool isFirstInRow(const Skill& s, const mxHero&) { return s.number == 0; }
std::optional<double> twiceHisAttack(const Skill& s, const mxHero&) { return s.hero.getAttack() * 2; }
void hasReached(Hit& h) { h.cast.skill.number = 1; }
void runDown(Cast& c) {
  // The skill keeps `number` from the last run, so without this reset no later run would have a
  // first victim.
  c.skill.number = 0;
  c.targets = c.foes();
  std::erase_if(c.targets, [&c](const mxHero* foe) {
    return getTargetFormationRow(foe->slot()) != getTargetFormationRow(c.hero.slot());
  });
  c.start().chargeTo(getFormationLineFristPos(c.enemySide(), c.hero.slot()), 10_f);
  c.call([](Cast& c) { c.effect(c.hero, 4030050); }).at(33_f).sound(SOUND_BLOW).hit(all<hasReached, burns>);
  c.then(0.1_s).retreat().finish(onKill<3>);
}
constexpr SkillDef alongHisRow{.sequence = ANIMATION_SEQUENCE_SKILL5,
                               .rises = false,
                               .mustKill = isFirstInRow,
                               .realDamage = twiceHisAttack,
                               .act = runDown};

std::optional<int> turnsShielded(const Cast& c) {
  const Buff* shield = c.battle.buffs.getHeroHasBuff(c.hero, Huoyanlongzhao);
  // A buff whose pool is used up counts as no shield at all.
  if (!shield || c.hero.pools[Pool::Huoyanlongzhao].left <= 0) return {};
  return shield->curRound;
}
// No shield reads as 2 and so doesn't hold him back; a shield with curRound 0 or 1 does.
bool waits(Cast& c) { return turnsShielded(c).value_or(2) < 2; }
bool hasOtherPlans(Cast& c) {
  // At curRound 2 the run is tried once the wait is over. If it can't be chained, the round check
  // below still gets its turn, and if that fails too the normal attack goes ahead.
  if (waits(c) || (turnsShielded(c) == 2 && c.chain(3, &alongHisRow))) return true;
  const int round = c.battle.round.getCurRound();
  return (round == 5 || round == 10 || round == 15) && c.chain(3);
}

// ---- His attacks ----

std::optional<double> pastAllDefence(const Skill& s, const mxHero&) { return s.record.of(s.hero.getAttack()); }
void attack(Cast& c) { c.start().charge(22_f).at(42_f).hit(burns).recover().retreat().finish(onKill<3>); }

// Each at a newly picked enemy.
void fiveDashes(Cast& c) {
  const Act dash = [](Cast& c) {
    // Picking inside the queued action lets each dash choose its enemy when its turn comes, not
    // when the sequence is built.
    c.repick();
    c.jump();
    c.effect(c.hero, c.strikes < 4 ? c.skill.row.riseAttackEffectId : c.skill.row.targetEffectId);
  };
  c.opening().call([](Cast& c) { c.effect(c.hero, c.skill.row.riseEffectId); }).start("skill1_1").at(33_f).charge(1_f);
  for (int k = 0; k < 4; ++k) c.call(dash).start("skill1_2").at(13_f).targetEffect().hit(burns).at(28_f);
  c.call(dash).start("skill1_3").at(14_f).targetEffect().hit(burns).at(28_f).chargeTo(c.hero.fixPosition, 1_f);
  c.call([](Cast& c) { c.effect(c.hero, 4030013); }).start("skill1_4").at(28_f).undim().finish(onKill<3>);
}

// The bound is strict: 29 percent is enough to kill, 30 is not.
bool isNearDeath(const Skill&, const mxHero& target) { return target.getHpPercent() < 30; }
void hurl(Cast& c) {
  c.shoot(30_f, {.hit = burns, .each = [](Hit& h) { h.cast.playSound(SOUND_RISE); }}).retreat().finishInAir(onKill<3>);
}

void takeAllAlong(Cast& c) {
  const Act doom = [](Cast& c) {
    for (mxHero* ally : c.friends()) ally->addHp(nullptr, -ally->curHp);
  };
  c.startFallen().call(doom).recover().finish();
}

int othersBeside(const mxHero& hero) { return hero.battle.getLivedHeroCount(hero.forceType) - 1; }
// Each living companion takes a fifth off the damage: with three beside him, 1000 becomes 1000 *
// (1 - 3 * 0.2) = 400. Alone he takes it in full.
constexpr Hook bosslvbuSkill4{
    .takes = {.place = 330,
              .when = [](const Damage& d) { return othersBeside(d.target) > 0; },
              .leaves = [](const Damage& d) { return d.value * (1 - othersBeside(d.target) * 0.2); }}};
// Positions matter: chain(3) and onKill<3> mean the fourth entry, so moving the leap breaks them.
// The dashes ask only waits, so neither the run nor the leap of rounds 5, 10 and 15 replaces them.
constexpr SkillDef bosslvbu[] = {
    {.aim = front, .riseAfter = 22_f, .realDamage = pastAllDefence, .instead = hasOtherPlans, .act = attack},
    {.aim = anyEnemy, .rises = false, .spread = true, .instead = waits, .act = fiveDashes},
    {.aim = weakest, .clearsShields = true, .mustKill = isNearDeath, .instead = hasOtherPlans, .act = hurl},
    {.when = findsPlace, .act = leap},
    {.trigger = Trigger::DeathAttack, .hook = &bosslvbuSkill4, .once = true, .act = takeAllAlong},
};
constexpr SkillDef phantom[] = {{}};
constexpr Unit units[] = {{403, bosslvbu, {150, 200, 0, 200}},
                          {.id = PHANTOM, .skills = phantom, .serves = true, .waits = true}};
}  // namespace

UnitRows bosslvbuUnits() { return units; }
