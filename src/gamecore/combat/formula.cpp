/*
 * Turns a strike, a ready amount of damage or a heal into changes of HP, MP and states. calcDamage
 * settles immunity and landing first, builds a number from attack and defence, takes it through
 * bonuses, reductions and shields, and hands it to apply, which takes the HP and sets off what
 * follows. Reflected damage goes through calcHitValue, which has no landing and reflects nothing
 * itself. The order of the steps is part of the rules, because each floor and cap works on the
 * number as it stands at that point.
 */
#include "gamecore/combat/formula.h"

#include "gamecore/combat/battle.h"
#include "gamecore/combat/chance.h"

namespace {
void showBubble(mxHero& hero, ECombatBubble kind) { hero.battle.view.bubble(hero, kind, 0); }

// ---- How much? ----

double calcStepBase(const Cast& cast, const mxHero& target) {
  const mxHero& attacker = cast.hero;
  const double physic = target.attr(EAttrType::PhysicDefend), magic = target.attr(EAttrType::MagicDefend);
  const double attack = attacker.getAttack();
  // Low defence is subtracted, high defence divides. With an attack of 1000, a defence of 500
  // leaves 500, while one of 800 gives 1000000 / 3400, about 294.
  double defend = attacker.isPhysicHero() ? physic : magic;
  if (attacker.is(EBuff::Longyan)) defend = std::min(physic, magic);
  // Without attack there is nothing to divide either.
  const double base = defend < attack * 0.6 || defend <= 0 ? attack - defend : attack * attack / (defend * 4.25);
  // The lead of pierce over block weighs less the higher the target's level: 100 points at level
  // 10 make a factor of 1.03. The clamp keeps it within 30 percent either way.
  const double pierce = attacker.attr(EAttrType::PierceDamage) - target.attr(EAttrType::Block);
  const double factor = std::clamp(1 + pierce * 0.003 / target.level(), 0.7, 1.3);
  // Divided among the sections before the minimum is applied, so each section is worth at least 1.
  return std::max(base * factor / cast.def.sections, 1.0);
}

double calcExtraDamage(double d, Cast& cast, mxHero& target) {
  mxHero& attacker = cast.hero;
  const auto& dealt = attacker.dealt;
  const auto& taken = target.taken;
  // Spent by the first hit that gets here; later sections and targets of the same cast no longer
  // find it.
  if (attacker.nextDamageAbs > 0) d += std::exchange(attacker.nextDamageAbs, 0);
  const size_t kind = attacker.isPhysicHero() ? 0 : 1;
  const Scope scope = attacker.isPhysicHero() ? Scope::Physic : Scope::Magic;
  // The two shares are added before they are applied: dealt .1 and taken .8 make .1 - .2, so 90
  // percent is left. Flat amounts are split over the sections.
  d += d * (dealt[scope] - (1 - taken[scope])) + (attacker.dealtAbs[kind] - target.takenAbs[kind]) / cast.def.sections;

  static constexpr Scope countries[] = {Scope::Wei, Scope::Shu, Scope::Wuu, Scope::Qun};
  static constexpr Scope types[] = {Scope::Li, Scope::Zi, Scope::Ti};
  // Record numbers count from 1; one outside the list gives null, and that bonus is left out.
  const auto one = [](const auto& scopes, int number) {
    return number >= 1 && number <= static_cast<int>(std::size(scopes)) ? &scopes[number - 1] : nullptr;
  };
  // From here on each bonus works on the result of the one before. The target's country and type
  // select what the attacker deals, the attacker's select what the target takes.
  if (const Scope* s = one(countries, target.record.country)) d += d * dealt[*s];
  if (const Scope* s = one(countries, attacker.record.country)) d += d * (taken[*s] - 1);
  if (const Scope* s = one(types, target.record.heroType)) d += d * dealt[*s];
  if (const Scope* s = one(types, attacker.record.heroType)) d += d * (taken[*s] - 1);
  if (cast.skill.index == 0) {
    d += d * dealt[Scope::Skill0];
    d += d * attacker.skill0DamageRatio;
    d += d * (taken[Scope::Skill0] - 1);
  } else if (cast.skill.index == 1) {
    d += d * dealt[Scope::Skill1];
    d += d * (taken[Scope::Skill1] - 1);
  }

  // Applies when no living hero on the target's side has a higher share of HP than the target; a
  // tie still counts.
  if (attacker.is(EBuff::Mowen40010) &&
      std::ranges::none_of(cast.battle.getHeros(target.forceType),
                           [&](const mxHero* h) { return !h->isDie() && h->getHpPercent() > target.getHpPercent(); })) {
    cast.battle.view.mowen(attacker, EBuff::Mowen40010);
    d *= 1.5;
  }
  if (cast.battle.tables.isWeaked(attacker.armsType(), target.armsType())) d *= 1 + attacker.armsSuppress();
  return std::max(d, 1.0);
}

double calcPvPPowerAdd(double d, const mxHero& attacker, const mxHero& target) {
  // The two tenths can cancel out: an attacker with more `fv` but less `vip` than the target
  // changes nothing.
  if (!betweenPlayers(attacker, target)) return d;
  return d * (1 + (attacker.fv > target.fv ? 0.1 : 0) - (attacker.vip < target.vip ? 0.1 : 0));
}

// ---- What follows from it ----

// The target strikes back with a part of what it takes.
void calcFanTan(double d, mxHero& attacker, mxHero& target, int sections) {
  Battle& battle = target.battle;
  for (const Skill* skill : target.hooked) {
    const auto reflects = skill->def.hook->reflects;
    if (!reflects || !reflects(attacker)) continue;
    // The cap is a fifth of the reflecting hero's own max HP: with 5000, at most 1000 goes back
    // per skill and section.
    const double back = std::max(std::min(skill->terms(target).of(d) / sections, target.maxHp * 0.2), 1.0);
    const double done = calcHitValue(nullptr, attacker, back, EAttackType::Physic);
    if (battle.combatType() != COMBAT_TYPE_WORLDBOSS && battle.combatType() != COMBAT_TYPE_LEGIONBOSS)
      target.damageStat += std::floor(done);
    showBubble(target, ECombatBubble::FanTan);
  }
}

// A VIT hero gathers MP from the blows it takes.
void restoreMp(mxHero& hero, double hpBefore) {
  // One MP for each percent of max HP lost, rounded up: 250 of 10000 gives 3. The minimum of 1
  // also holds when shields kept the HP whole.
  if (hero.isType(EHeroType::VIT)) hero.addMp(std::max(1.0, std::ceil((hpBefore - hero.curHp) / hero.maxHp * 100)));
}

// A difference of 1 or less counts as nothing absorbed.
double absorbedOf(double before, double after) { return before - after > 1 ? before - after : 0; }

// ---- What a hit that lands does ----

bool refusesDamage(const mxHero& hero) {
  return std::ranges::any_of(hero.hooked, [&hero](const Skill* skill) {
    const auto refuses = skill->def.hook->refuses;
    return refuses && refuses(hero);
  });
}

struct Blow {
  double value, absorbed;
  bool violent, mustKill;
};

double apply(Cast& cast, mxHero& target, Blow blow) {
  mxHero& attacker = cast.hero;
  Battle& battle = cast.battle;
  Skill& skill = cast.skill;
  skill.addHitedTarget(target);
  ++skill.hitCount;
  blow.value *= attacker.getQteEvalDamage();

  const double before = target.curHp;
  double total = 0;
  Ticks delay = 0;
  // Damage beside the main blow, with a floating number of its own. It skips reductions and
  // shields, and each one pushes the next number 10_f back.
  const auto extra = [&](double value) {
    target.addHp(&attacker, -value, false, {.delay = delay, .scattered = cast.spread});
    total += value;  // as computed: only the main hit counts as it was applied
    delay += 10_f;
  };
  // calcDamage leaves out the immunity test for such an attacker, so it is made here. An immune
  // target takes the rage instead of the blow, others take both: 1000 PhysicAttack with 3 layers
  // adds 150.
  if (const int layers = attacker.layers(EBuff::Baonu); attacker.is(EBuff::Baonu) && layers > 0) {
    const double rage = attacker.attr(EAttrType::PhysicAttack) * 0.05 * layers;
    if (calcImmune(&attacker, target, &skill, 0))
      blow.value = rage;
    else
      extra(rage);
  }
  // Real damage replaces the blow, which still goes through below with a value of 0.
  if (const auto real = cast.def.realDamage ? cast.def.realDamage(skill, target) : std::nullopt) {
    blow.value = 0;
    extra(*real);
  }
  // Read only now, since the extras above may already have lowered the HP. It overrides whatever
  // value the blow had.
  if (blow.mustKill) blow = {target.curHp, blow.absorbed, false, true};
  const double applied =
      target.addHp(&attacker, -blow.value, blow.violent, {.delay = delay, .scattered = cast.spread}, blow.absorbed);
  // addHp answers a loss as a negative number. If no HP was lost, what the shields took counts, so
  // the hooks and the cure below still have an amount to work with.
  total += applied != 0 ? -applied : blow.absorbed;

  restoreMp(target, before);
  battle.qte.checkQte(attacker, target, skill, total);
  tell(attacker, &Hook::hits, target, total);
  // The order of the tests matters: the flag is used up only if the attacker has such a buff at
  // all.
  if (attacker.firstDamageBuff > 0 && std::exchange(attacker.firstDamageFlag, false))
    if (const auto* row = BattleTables::find(battle.tables.buffs, attacker.firstDamageBuff))
      battle.buffs.createBuff(&attacker, target, row->id, row->param1, row->param2, row->round);
  if (target.is(EBuff::Qinyin) && !target.isDie()) {
    calcCure(battle, &target, target, &skill, target.qinyinCureValue);
    battle.view.effect(target, CURE_EFFECT, 0);
    battle.buffs.removeHeroBuffById(target, EBuff::Qinyin);
  }
  if (attacker.is(EBuff::Bawang)) calcCure(battle, &attacker, attacker, &skill, total * 0.5);
  return total;
}
}  // namespace

Hit calcDamage(Cast& cast, mxHero& target) {
  mxHero& attacker = cast.hero;
  Battle& battle = cast.battle;
  Hit hit{cast, target};
  // Comes before the refusal and immunity tests, so the shields go even when the hit then does
  // nothing.
  if (cast.def.clearsShields) battle.buffs.clearHeroShield(target);
  hit.result = EDamageResult::Immune;
  if (refusesDamage(target)) {
    showBubble(target, ECombatBubble::Immune);
    return hit;
  }
  if (!attacker.is(EBuff::Baonu) && calcImmune(&attacker, target, &cast.skill, 0)) return hit;

  hit.result = calcLanding(cast, target);
  if (hit.result == EDamageResult::Unhit) return hit;
  bool violent = hit.result == EDamageResult::Violent;
  const int sections = cast.def.sections;
  // 20 MP for the whole run, so 5 for each of four sections. It goes by the landing, before Kanpo
  // can take the critical hit away.
  if (violent && target.is(EBuff::Heihua)) target.addMp(20.0 / sections);

  // Noted beforehand, so that striking a hero who has already fallen is not counted as a kill.
  const bool alive = !target.isDie();
  const double floor = attacker.getAttack() * 0.05;
  const bool mustKill = cast.def.mustKill && cast.def.mustKill(cast.skill, target);
  target.lastAttacker = &attacker;

  const Terms terms = cast.skill.termsOf(cast.def, target);
  // calcStepBase has already divided by the sections; only the flat part still needs it.
  double d = calcStepBase(cast, target) * terms.ratio + terms.abs / sections;
  // The stock dice give steps of 0.0004, from 0.98 up to 1.0196.
  d *= battle.dice->between(0.98, 1.02);
  // Fixed before critical hits and bonuses, so a big boss takes at most ten times the plain
  // damage, or the floor if that is more.
  const double bossCap = std::max(d * 10, floor);
  // The critical hit becomes a plain doubling: the violent bonuses do not apply, and reductions
  // and the answer see an ordinary hit.
  if (violent && attacker.is(EBuff::Kanpo)) {
    violent = false;
    d *= 2;
  }
  // With a violentPercent of .5 and a violentAbs of 100, 1000 becomes 2600.
  if (violent) d = d * (2 + attacker.violentPercent) + attacker.violentAbs;
  d = calcExtraDamage(d, cast, target);
  if (isHaveFormationSkill8(attacker, target)) d = std::max(d * 1.2, 1.0);
  if (attacker.is(EBuff::Guwu)) d = std::max(d * (1 + attacker.layers(EBuff::Guwu) * 0.1), 1.0);
  d = calcAllReduce({.value = d,
                     .attacker = &attacker,
                     .target = target,
                     .sections = sections,
                     .violent = violent,
                     .isStrike = true});
  d = std::max(d * (isHaveFormationSkill9(&attacker, target) ? 0.8 : 1), 1.0);
  d = std::max(calcPvPPowerAdd(d, attacker, target), floor);

  const double passed = target.useDamageShield(d, attacker.record.attackType);
  const double absorbed = absorbedOf(d, passed);
  d = std::max(passed, 1.0);
  // Reflection works on what got past the shields, before rounding and the boss cap.
  calcFanTan(d, attacker, target, sections);
  d = std::ceil(d);
  if (target.isBigBoss()) d = std::min(d, bossCap);

  hit.damage = apply(cast, target, {d, absorbed, violent, mustKill});
  hit.violent = violent;
  hit.result = violent ? EDamageResult::Violent : EDamageResult::Hit;
  hit.killed = alive && target.isDie();
  if (hit.killed) attacker.addMp(std::max(attacker.killExtraMp + (attacker.isType(EHeroType::STR) ? 30 : 0), 0.0));
  return hit;
}

double calcHitValue(mxHero* attacker, mxHero& target, double value, int attackType, Floating floating) {
  if (calcImmune(nullptr, target, nullptr, attackType)) return 0;
  const double before = target.curHp;
  // One section, not critical, and isStrike is not set, unlike in calcDamage.
  double d = calcAllReduce({value, attacker, target, 1, false, attackType});
  d = std::max(d * (isHaveFormationSkill9(attacker, target) ? 0.8 : 1), 1.0);
  const double passed = target.useDamageShield(d, attacker ? attacker->record.attackType : 0);
  const double absorbed = absorbedOf(d, passed);
  // Without an attack type 1 HP is spared: 500 against 300 HP takes 299. The minimum in the next
  // line still takes the last point from a hero who has only 1.
  d = attackType ? passed : std::min(passed, target.curHp - 1);
  d = std::max(std::floor(d), 1.0);
  target.addHp(attacker, -d, false, floating, absorbed);
  restoreMp(target, before);
  return std::isfinite(d + absorbed) ? d + absorbed : 0;  // absurd records make numbers that are none
}

double calcCure(Battle& battle, mxHero* healer, mxHero& target, const Skill* skill, double amount, Floating floating) {
  const double before = target.curHp;
  // These extras belong to normal attacks, index 0, with a known healer. The MP goes to the
  // target, not to the healer.
  if (skill && skill->index == 0 && healer) {
    amount += amount * healer->skill0SelfDamageRatio;
    target.addMp(healer->skill0AddMp);
    if (healer->is(EBuff::Mowen40008) && target.getHpPercent() < 50 && healer->forceType == target.forceType) {
      battle.view.mowen(*healer, EBuff::Mowen40008);
      amount *= 1.5;
    }
  }
  target.addHp(healer, amount, false, floating);
  battle.view.sound(floating.count > 2 ? "audio/sound/dw_cure2.mp3" : "audio/sound/dw_cure.mp3");
  // Measured on the HP itself, not taken from the amount, so the answer is what the target really
  // gained.
  return std::max(target.curHp - before, 0.0);
}
