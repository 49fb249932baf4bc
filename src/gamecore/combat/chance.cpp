/*
 * Decides what becomes of a blow before damage is counted: refused, critical, dodged or plain.
 * calcImmune works from the target's states alone and draws nothing, while calcLanding draws for a
 * critical hit and then for a dodge. Both draws build a rate per mille from a difference of
 * attributes, limit it, and then add what formations, states and buffs contribute. The questions
 * are not free of effects: they show bubbles, start the dodge motion and may note an evaded hit on
 * the skill.
 */
#include "gamecore/combat/chance.h"

#include "gamecore/combat/battle.h"

namespace {
// Each country's formation favours its heroes against one country, and guards them from it.
constexpr int rivals[] = {ECountryType::Qun, ECountryType::Wei, ECountryType::Shu, ECountryType::Wu};
// Bit i belongs to entry i of `rivals`, so bit 0 is the formation against Qun; the order of the
// two must stay matched.
bool isRival(const std::bitset<4>& formations, const mxHero& other) {
  for (size_t i = 0; i < 4; ++i)
    if (formations[i] && other.isCountry(rivals[i])) return true;
  return false;
}

double buffRate(RateKind kind, const mxHero& attacker, const mxHero& target, int skillIndex) {
  const auto& attack = attacker.rates[RateSide::Attack][kind];
  const auto& defend = target.rates[RateSide::Defend][kind];
  // What the attacker has less what the target sets against it: 120 against 50 adds 70, and the
  // result may be negative.
  const auto difference = [&](RateScope scope) { return attack[scope] - defend[scope]; };
  double rate = difference(RateScope::Any) + difference(attacker.isMagicHero() ? RateScope::Magic : RateScope::Physic);
  if (skillIndex == 0) rate += difference(RateScope::Skill0);
  if (skillIndex == 1) rate += difference(RateScope::Skill1);
  return rate;
}

// Such a hit is never dodged, also where it cannot be critical.
bool isSure(const Cast& cast, const mxHero& target) {
  return cast.skill.mustViolent || (cast.def.mustViolent && cast.def.mustViolent(cast.skill, target)) ||
         cast.hero.is(EBuff::Xuesha) || cast.hero.is(EBuff::Wusheng);
}

bool calcViolent(const Cast& cast, const mxHero& target) {
  const mxHero& attacker = cast.hero;
  Battle& battle = cast.battle;
  // Comes before isSure(), so not even a strike that must be critical is so for a repeat or for
  // the right side outside PvP.
  if (cast.repeat || (attacker.forceType == ForceType::Right && !battle.isPvP())) return false;
  // Violent 600 against Tough 100 at target level 20 gives (0.1 + 2) / 20 * 1000 = 105 per mille.
  double rate =
      (0.1 + (attacker.attr(EAttrType::Violent) - target.attr(EAttrType::Tough)) * 0.004) / target.level() * 1000;
  if (betweenPlayers(attacker, target))
    rate += (attacker.fv > target.fv ? 50 : 0) - (attacker.vip < target.vip ? 50 : 0);
  // Limits only what attributes and player standing gave. Later terms may pass it: 300 with the
  // formation and Kanpo becomes 600.
  rate = std::clamp(rate, 0.0, 300.0);
  for (const Skill* skill : target.hooked)
    if (const auto factor = skill->def.hook->violentFactor) rate *= factor(attacker);
  if (isHaveFormationSkill8(attacker, target)) rate += 100;
  if (attacker.is(EBuff::Kanpo)) rate += 200;
  if (attacker.isPhysicHero() && target.is(EBuff::Mowen40005)) {
    battle.view.mowen(target, EBuff::Mowen40005);
    rate -= 200;
  }
  if (attacker.isPhysicHero() && target.is(EBuff::Suijia)) rate += 300;
  if (cast.def.violentRate) rate += cast.def.violentRate(cast.skill, target);
  rate += buffRate(RateKind::Violent, attacker, target, cast.skill.index);
  if (attacker.is(EBuff::Mowen40002) && target.getHpPercent() < 30) {
    battle.view.mowen(attacker, EBuff::Mowen40002);
    rate = 1000;
  }
  // Assigned, and last of all, so that no deduction above can lower it.
  if (isSure(cast, target)) rate = 1000;
  return battle.isSucceedRate(rate);
}

bool calcUnhit(const Cast& cast, const mxHero& target) {
  const mxHero& attacker = cast.hero;
  Battle& battle = cast.battle;
  if (cast.repeat || (cast.def.cannotMiss && cast.def.cannotMiss(cast.skill, target)) || target.is(EBuff::Hunmi) ||
      (target.forceType == ForceType::Right && !battle.isPvP()) || target.isMirrored())
    return false;
  // The same formula turned round, divided by the attacker's level: Dodge 350 against Hit 100 at
  // level 11 gives 1.1 / 11 * 1000 = 100.
  double rate =
      (0.1 + (target.attr(EAttrType::Dodge) - attacker.attr(EAttrType::Hit)) * 0.004) / attacker.level() * 1000;
  if (betweenPlayers(attacker, target)) {
    const double ratio = attacker.fv > 0 ? target.fv / attacker.fv : 1;
    // A ratio of 0.95 costs 50, one of 0.8 costs 100, and 0.7 or less wipes out the rate; the 50
    // for vip can still come on top.
    if (ratio < 1) rate = ratio > 0.9 ? rate - 50 : ratio > 0.7 ? rate - 100 : 0;
    if (attacker.vip < target.vip) rate += 50;
  }
  rate = std::clamp(rate, 0.0, 300.0);
  if (isHaveFormationSkill9(&attacker, target)) rate += 100;
  // Subtracted, because this is the attacker's surplus: what he has against dodging lowers the
  // chance, what the target has raises it.
  return battle.isSucceedRate(rate - buffRate(RateKind::Unhit, attacker, target, cast.skill.index));
}
}  // namespace

bool betweenPlayers(const mxHero& a, const mxHero& b) { return a.battle.isPvP() && a.forceType != b.forceType; }

bool isHaveFormationSkill8(const mxHero& attacker, const mxHero& target) {
  return isRival(attacker.formation8, target);
}
bool isHaveFormationSkill9(const mxHero* attacker, const mxHero& target) {
  return attacker && isRival(target.formation9, *attacker);
}

bool calcImmune(mxHero* attacker, mxHero& target, Skill* skill, int attackType) {
  // Without an attacker the attack type alone decides. Hero and type may differ, and then both
  // flags are true and either immunity is enough.
  const bool physic = (attacker && attacker->isPhysicHero()) || attackType == EAttackType::Physic;
  const bool magic = (attacker && attacker->isMagicHero()) || attackType == EAttackType::Magic;
  const bool noPhysic = target.is(EBuff::ImmunePhysic), noMagic = target.is(EBuff::ImmuneMagic);
  if (target.is(EBuff::ZhangchunhuaDark) || target.is(EBuff::Wusheng) || (noPhysic && noMagic) ||
      (physic && noPhysic) || (magic && noMagic)) {
    target.battle.view.bubble(target, ECombatBubble::Immune, 0);
    return true;
  }
  if (!target.is(EBuff::Yikong)) return false;
  // Everything in `hooked` must have a hook, here and in calcViolent: it is followed unchecked.
  const auto answers = [](const Skill* hooked) { return hooked->def.hook->answersVoid; };
  // Yikong refuses the blow without a bubble. The attacker and the evaded hit are noted only when
  // a skill struck and a hooked one answers to it.
  if (skill && std::ranges::any_of(target.hooked, answers)) {
    target.lastAttacker = attacker;
    skill->addEvadedHit(target);
  }
  return true;
}

EDamageResult calcLanding(const Cast& cast, mxHero& target) {
  const bool violent = calcViolent(cast, target);
  // calcUnhit stands first, so its draw is made for a sure strike as well; the other order would
  // skip it.
  const bool dodges = calcUnhit(cast, target) && !isSure(cast, target);
  // Past this line exactly one of the two is true, so whatever is not critical is a dodge.
  if (violent == dodges) return EDamageResult::Hit;
  if (violent) return EDamageResult::Violent;
  cast.battle.view.bubble(target, ECombatBubble::Unhit, 0);
  // A fallen hero or one in the middle of his big skill still dodges, but his motion is left
  // alone.
  if (!target.isDie() && !target.isExecBigSkilling()) target.play(ANIMATION_SEQUENCE_DODGE);
  return EDamageResult::Unhit;
}
