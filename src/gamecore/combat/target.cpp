/*
 * Turns an aim into the list of heroes that a skill hits. selectTarget settles the aim, filters
 * one side into candidates, picks main targets among them and widens each into its group; a ring
 * target, focus or taunt can cut that path short. The groups are read from the battle again and
 * not from the candidates, so widening can bring in heroes whom the filter left out. Dice are
 * thrown in drawTargets alone, so an early return that skips it shifts the throws that come later.
 */
#include "gamecore/combat/target.h"

#include "gamecore/combat/battle.h"

bool contains(const Heroes& heros, const mxHero& hero) {
  return std::ranges::any_of(heros, [&hero](const mxHero* other) { return hero.isSame(other); });
}

bool addOnce(Heroes& heros, mxHero& hero) {
  if (contains(heros, hero)) return false;
  heros.push_back(&hero);
  return true;
}

namespace {
// ---- Candidates ----

Heroes getPreHeroList(mxHero& hero, Aim aim) {
  // A side of None counts as the enemy here, since only Self keeps the hero's own side.
  const ForceType side = aim.side == ESideType::Self ? hero.forceType : getFlipForceType(hero.forceType);
  Heroes candidates;
  for (mxHero* other : hero.battle.getHeros(side)) {
    // Random_1_Died is the one type that wants the fallen; for the others the dead drop out here.
    if (aim.target == ETargetType::Random_1_Died) {
      if (other->isDie() && other->jingxiangL != 2 && other->jingxiangR != 2) candidates.push_back(other);
    } else if (!other->isDie() && !(aim.target == ETargetType::Random_1_EXCLUDESELF && hero.isSame(other))) {
      candidates.push_back(other);
    }
  }
  return candidates;
}

// ---- Main targets ----

int picksOf(ETargetType type) {
  switch (type) {
    case ETargetType::Random_1:
    case ETargetType::Random_1_EXCLUDESELF:
    case ETargetType::Random_1_Died:
      return 1;
    case ETargetType::Random_2:
      return 2;
    case ETargetType::Random_3:
      return 3;
    case ETargetType::Random_4:
      return 4;
    case ETargetType::Random_5:
      return 9;
    default:
      return 0;
  }
}

// Drawn one by one, a repeated draw drawn again; the result keeps the order of the candidates.
Heroes drawTargets(Battle& battle, const Heroes& candidates, int picks) {
  const int count = static_cast<int>(candidates.size());
  std::vector<bool> picked(candidates.size());
  // Only a new index lowers `left`, but each throw uses the dice. With 3 candidates and 2 picks,
  // throws of 2, 2 and 0 give candidates 0 and 2. Capping the picks at `count` lets the loop end
  // when more are asked for than there are.
  for (int left = std::min(count, picks); left > 0;) {
    const auto index = static_cast<size_t>(battle.dice->below(count));
    if (!picked[index]) --left;
    picked[index] = true;
  }
  Heroes targets;
  for (size_t i = 0; i < candidates.size(); ++i)
    if (picked[i]) targets.push_back(candidates[i]);
  return targets;
}

struct Condition {
  ETargetType type;
  bool highest;
  double (*value)(const mxHero&);
};
template <int type>
double attrOf(const mxHero& hero) {
  return hero.attr(type);
}
// Condition_MaxHp goes by current HP, not by the maximum. A type that has no row here and no
// branch in getTargetHeros hits nobody.
constexpr Condition conditions[] = {
    {ETargetType::Condition_MinHpPercent, false, [](const mxHero& h) { return double(h.getHpPercent()); }},
    {ETargetType::Condition_MaxHp, true, [](const mxHero& h) { return h.curHp; }},
    {ETargetType::Condition_MinMp, false, [](const mxHero& h) { return h.curMp; }},
    {ETargetType::Condition_MaxMp, true, [](const mxHero& h) { return h.curMp; }},
    {ETargetType::Condition_MinForce, false, attrOf<EAttrType::STR>},
    {ETargetType::Condition_MaxForce, true, attrOf<EAttrType::STR>},
    {ETargetType::Condition_MinIntelligence, false, attrOf<EAttrType::INT>},
    {ETargetType::Condition_MaxIntelligence, true, attrOf<EAttrType::INT>},
    {ETargetType::Condition_MinTili, false, attrOf<EAttrType::VIT>},
    {ETargetType::Condition_MaxTili, true, attrOf<EAttrType::VIT>},
    {ETargetType::Condition_MinPhyAttack, false, attrOf<EAttrType::PhysicAttack>},
    {ETargetType::Condition_MaxPhyAttack, true, attrOf<EAttrType::PhysicAttack>},
    {ETargetType::Condition_MinMagicAttack, false, attrOf<EAttrType::MagicAttack>},
    {ETargetType::Condition_MaxMagicAttack, true, attrOf<EAttrType::MagicAttack>},
    {ETargetType::Condition_MinPhyDefend, false, attrOf<EAttrType::PhysicDefend>},
    {ETargetType::Condition_MaxPhyDefend, true, attrOf<EAttrType::PhysicDefend>},
    {ETargetType::Condition_MinMagicDefend, false, attrOf<EAttrType::MagicDefend>},
    {ETargetType::Condition_MaxMagicDefend, true, attrOf<EAttrType::MagicDefend>},
    {ETargetType::Condition_MaxFV, true, [](const mxHero& h) { return h.fightValue(); }}};

// On equal values the lower slot wins.
mxHero* chooseTarget(const Heroes& candidates, const Condition& condition) {
  mxHero* chosen = nullptr;
  for (mxHero* hero : candidates) {
    const double value = condition.value(*hero);
    // Strict comparisons keep the earlier hero on a tie: of 30, 20 and 20 the lowest pick is the
    // second.
    if (!chosen || (condition.highest ? value > condition.value(*chosen) : value < condition.value(*chosen)))
      chosen = hero;
  }
  return chosen;
}

// The frontmost candidate in the hero's row.
mxHero* facing(const mxHero& hero, const Heroes& candidates) {
  const int row = getTargetFormationRow(hero.slot());
  for (mxHero* other : candidates)
    if (getTargetFormationRow(other->slot()) == row) return other;
  return nullptr;
}

// All candidates of the wanted row or column; of the first one that has any when it stands empty.
Heroes lineTargets(const Heroes& candidates, int wanted, int (*lineOf)(int slot)) {
  for (int line : {wanted, 1, 2, 3}) {
    Heroes targets;
    for (mxHero* hero : candidates)
      if (line && lineOf(hero->slot()) == line) targets.push_back(hero);
    if (!targets.empty()) return targets;
  }
  return {};
}

Heroes getTargetHeros(mxHero& hero, const Heroes& candidates, ETargetType type) {
  // Must precede the test for empty candidates: the hero can aim at himself even when the filter
  // left nobody.
  if (type == ETargetType::Self) return {&hero};
  if (candidates.empty()) return {};
  if (const int picks = picksOf(type)) return drawTargets(hero.battle, candidates, picks);
  if (type == ETargetType::Default) {
    mxHero* target = facing(hero, candidates);
    return {target ? target : candidates.front()};
  }
  if (type == ETargetType::RandomRow)
    return lineTargets(candidates, getTargetFormationRow(hero.slot()), getTargetFormationRow);
  if (type == ETargetType::RandomColumn) {
    const mxHero* target = facing(hero, candidates);
    return lineTargets(candidates, target ? getTargetFormationColumn(target->slot()) : 0, getTargetFormationColumn);
  }
  for (const Condition& condition : conditions)
    if (condition.type == type) return {chooseTarget(candidates, condition)};
  return {};
}

// ---- Groups ----

Heroes getSubTargetHeros(mxHero& target, ESubTargetType sub) {
  switch (sub) {
    case ESubTargetType::All:
      return {&target};
    case ESubTargetType::Row:
      return rowHeros(target);
    case ESubTargetType::Column:
      return columnHeros(target);
    case ESubTargetType::Ten:
      return tenHeros(target);
    case ESubTargetType::Last:
      return lastHeros(target);
  }
  return {};
}

Heroes widen(const Heroes& mains, ESubTargetType sub) {
  Heroes all;
  // addOnce keeps a hero who stands in the groups of two main targets from being listed twice; he
  // holds the place where he first came up.
  for (mxHero* main : mains)
    for (mxHero* hero : getSubTargetHeros(*main, sub)) addOnce(all, *hero);
  return all;
}

bool isNeighbour(int slot, int other) {
  const int row = getTargetFormationRow(slot) - getTargetFormationRow(other);
  const int column = getTargetFormationColumn(slot) - getTargetFormationColumn(other);
  // One step in one direction: the same row with columns 1 and 2 gives 0 + 1 = 1, a diagonal gives
  // 2 and the slot itself 0.
  return std::abs(row) + std::abs(column) == 1;
}
}  // namespace

Heroes selectTarget(mxHero& hero, int skillIndex, ESideType skillSide, Aim aim) {
  const bool strikes = skillSide == ESideType::Enemy && aim.side == ESideType::Enemy;
  // A hero can override the target type of skill 0, though not its side or group; a negative value
  // leaves the aim as it is.
  if (skillIndex == 0 && skillSide == aim.side) {
    const int type = strikes ? hero.skill0TargetType : hero.skill0TargetSelfType;
    if (type >= 0) aim.target = static_cast<ETargetType>(type);
  }
  // The ring's target is hit alone: no group, no focus or taunt, and no dice.
  if (strikes && hero.isQting()) return {hero.qteTarget};

  Battle& battle = hero.battle;
  mxHero* focus = strikes && !battle.isPvP() && hero.forceType == ForceType::Left ? battle.focus.getTarget() : nullptr;
  const Heroes candidates = getPreHeroList(hero, aim);
  // Comes before taunt and focus, so neither narrows Random_5.
  if (aim.target == ETargetType::Random_5) return widen(getTargetHeros(hero, candidates, aim.target), aim.sub);
  // A focus, even one who is not among the candidates, switches the taunt off.
  if (mxHero* taunter = hero.tiaoxinSrc; taunter && !taunter->isDie() && !taunter->isGone && !focus && strikes) {
    const bool group =
        aim.sub == ESubTargetType::Row || aim.sub == ESubTargetType::Column || aim.sub == ESubTargetType::Ten;
    // A group is centred on the taunter. Other aims pick as usual, and the picks stand only if
    // there are several with him among them; a Random_2 that misses him becomes him alone, though
    // its dice are spent.
    Heroes targets = widen(group ? Heroes{taunter} : getTargetHeros(hero, candidates, aim.target), aim.sub);
    return targets.size() > 1 && contains(targets, *taunter) ? targets : Heroes{taunter};
  }
  // A focus who is not a candidate, such as a dead one when the living are wanted, gives way to
  // the usual pick.
  if (focus && contains(candidates, *focus)) return widen({focus}, aim.sub);
  return widen(getTargetHeros(hero, candidates, aim.target), aim.sub);
}

Heroes rowHeros(const mxHero& target) {
  Heroes row;
  for (mxHero* hero : target.battle.getHeros(target.forceType))
    if (!hero->isDie() && getTargetFormationRow(hero->slot()) == getTargetFormationRow(target.slot()))
      row.push_back(hero);
  return row;
}

Heroes columnHeros(const mxHero& target) {
  Heroes column;
  for (mxHero* hero : target.battle.getHeros(target.forceType)) {
    if (hero->isDie() || getTargetFormationColumn(hero->slot()) != getTargetFormationColumn(target.slot())) continue;
    // The target leads the column whatever his slot; the rest keep the side's order.
    column.insert(hero->isSame(&target) ? column.begin() : column.end(), hero);
  }
  return column;
}

Heroes tenHeros(mxHero& target) {
  Heroes cross{&target};
  for (mxHero* hero : target.battle.getHeros(target.forceType))
    if (!hero->isDie() && isNeighbour(hero->slot(), target.slot())) cross.push_back(hero);
  return cross;
}

Heroes lastHeros(mxHero& target) {
  // The farther slot goes first: behind slot 1 it tries 7, then 4, and with nobody alive there the
  // target himself is hit.
  for (int behind : {6, 3}) {
    mxHero* hero = getHeroByIndex(target.battle, target.forceType, target.slot() + behind);
    if (hero && !hero->isDie()) return {hero};
  }
  return {&target};
}

Heroes tenHerosEx(Battle& battle, ForceType side, int slot) {
  Heroes cross;
  for (mxHero* hero : battle.getHeros(side))
    if (!hero->isDie() && (hero->slot() == slot || isNeighbour(hero->slot(), slot))) cross.push_back(hero);
  return cross;
}

mxHero* getHeroByIndex(Battle& battle, ForceType side, int slot) {
  for (mxHero* hero : battle.getHeros(side))
    if (hero->slot() == slot) return hero;
  return nullptr;
}
