/*
 * Judges a battle from the left side's point of view and gathers the numbers that go with the
 * verdict. `Battle::result` hands back the stored result if there is one; otherwise `judge` works
 * one out from the present state without storing it. The verdict comes from `outcome`, and each
 * side's rows come from the running stats of its heroes, helpers left out.
 */
#include "gamecore/combat/battle_result.h"

#include "gamecore/combat/battle.h"
#include "gamecore/combat/result_info.h"

namespace {
// The player wins when the last enemies have fallen in time; the fewer of his own fell, the better.
int outcome(Battle& battle) {
  const int total = static_cast<int>(battle.left.heros.size()), alive = battle.left.getLivedHeroCount();
  const int type = battle.trialType();
  // Asked before anything about the enemy, so a battle in which both sides have fallen is lost.
  if (alive == 0 || type < 0 || type > ETrialType::GoldFarming) return EBattleResult::Fail;
  // This type needs only one survivor: enemies, rounds and losses are not looked at, and the win
  // is always the lowest grade.
  if (type == ETrialType::RoundLive) return EBattleResult::Win1;
  // Rounds are compared with `>`, so a win in the very last round still counts. An empty enemy
  // field is no win while sections are still to come.
  if (battle.right.getLivedHeroCount() > 0 || battle.round.getCurRound() > battle.round.getMaxRound() ||
      battle.right.curSection < battle.right.maxSection)
    return EBattleResult::Fail;
  // With five heroes, five alive give Win3, four Win2, and three or fewer Win1.
  const int lost = total - alive;
  return lost == 0 ? EBattleResult::Win3 : lost == 1 ? EBattleResult::Win2 : EBattleResult::Win1;
}

double scoreOf(const mxHero& hero) { return hurtOf(hero).score(); }

Json rowOf(const mxHero& hero, bool best) {
  using A = EAttrType;
  json::array attrs;
  // The values go out without names, so their order is their meaning. HP is taken from `maxHp`
  // instead of the attribute.
  for (int type : {A::STR, A::INT, A::VIT, A::HP, A::PhysicAttack, A::PhysicDefend, A::MagicAttack, A::MagicDefend,
                   A::Violent, A::Tough, A::Hit, A::Dodge, A::PierceDamage, A::Block, A::Speed})
    attrs.push_back(type == A::HP ? hero.maxHp : hero.attr(type));
  return json::array{static_cast<std::int64_t>(hero.detail.HeroId),
                     hero.damageStat,
                     hero.cureStat,
                     hero.behitStat,
                     best ? 1 : 0,
                     hero.killStat,
                     hero.isDie() ? 1 : 0,
                     hero.getHpPercent(),
                     hero.getMpPercent(),
                     attrs};
}

// Of equal heroes the first one is the best.
std::vector<Json> rowsOf(Battle& battle, ForceType side) {
  const mxHero* best = nullptr;
  // The first candidate has to beat 0, so a side on which nobody scored has no best hero at all.
  for (const mxHero* hero : battle.getHeros(side))
    if (!hero->isHelper() && scoreOf(*hero) > (best ? scoreOf(*best) : 0)) best = hero;
  std::vector<Json> rows;
  for (const mxHero* hero : battle.getHeros(side))
    if (!hero->isHelper()) rows.push_back(rowOf(*hero, hero == best));
  return rows;
}
}  // namespace

HurtData hurtOf(const mxHero& hero) {
  return {hero.damageStat, hero.behitStat, hero.cureStat, hero.isDie() ? ECommonState::YES : ECommonState::NO};
}

BattleResult Battle::result() { return result_ ? *result_ : judge(); }

BattleResult Battle::judge() {
  return {.UUID = record.Info.UUID,
          .BattleType = record.Info.BattleType,
          .Round = round.getAccumRound(),
          .RandomSeed = record.Info.RandomSeed,
          .Result = outcome(*this),
          .Energy = left.legend.getEnergy(),
          .Self = rowsOf(*this, ForceType::Left),
          .Enemy = rowsOf(*this, ForceType::Right)};
}
