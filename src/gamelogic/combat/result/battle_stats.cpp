/*
 * Gathers the figures for the table after a battle, either from a live battle or from a stored
 * record. Both ways turn heroes into rows through rowOf, find the highest damage, damage taken and
 * healing with widen, and let judge mark the two sides. judge expects sides[0] to be the player's
 * own and sides[1] the enemy's, so the sides must be filled in that order first.
 */
#include "gamelogic/combat/result/battle_stats.h"

#include <algorithm>
#include <cmath>

#include "engine/lists.h"
#include "gamebase/count_text.h"
#include "gamecore/combat/battle.h"
#include "gamelogic/common/hero_helper.h"

namespace {
using Mark = BattleStats::Mark;

double scoreOf(const BattleStats::Hero& hero) { return hero.hurt.score(); }

void widen(HurtData& most, const HurtData& hurt) {
  // Each maximum stands alone, so the three may come from three different heroes.
  most = {std::max(most.Damage, hurt.Damage), std::max(most.Behit, hurt.Behit), std::max(most.Cure, hurt.Cure)};
}

// Enemies of the game's own have no player, whose face would stand for them.
void nameAfterItsBoss(BattleStats::Side& side) {
  side.role.RoleName = "BOSS";
  // A face that is already set stays, and so does the side without heroes, which has none to lend.
  if (side.role.HeadId != 0 || side.heroes.empty()) return;
  const auto boss = findIf(side.heroes, [](const auto& hero) { return hero.detail.State == EBattleHeroState::Boss; });
  // Without a hero in the boss state the first one lends his face.
  side.role.HeadId = (boss ? *boss : side.heroes.front()).detail.TemplateId;
}

// Against a boss that nobody can fell there is no winner: both sides get `undecided`.
void judge(BattleStats& stats, int result, bool isPvP, std::optional<Mark> undecided) {
  // Whatever isn't Fail counts as won.
  const bool won = result != EBattleResult::Fail;
  stats.sides[0].mark = undecided.value_or(won ? Mark::Won : Mark::Lost);
  stats.sides[1].mark = undecided.value_or(won ? Mark::Lost : Mark::Won);
  if (!isPvP) nameAfterItsBoss(stats.sides[1]);
}

BattleStats::Hero rowOf(const mxHero& hero) {
  BattleStats::Hero row{.detail = hero.detail, .hurt = hurtOf(hero), .attrFactor = hero.attrFactor};
  // Values land in the order of kAttributes. Health is read from baseMaxHp, not from baseAttr.
  std::ranges::transform(BattleStats::kAttributes, row.attributes.begin(),
                         [&](int type) { return type == EAttrType::HP ? hero.baseMaxHp : hero.baseAttr(type); });
  return row;
}

BattleStats::Hero rowOf(const ResultHero& hero) {
  BattleStats::Hero row{.detail = hero.HeroDetail, .hurt = hero.HurtData, .attrFactor = {}};
  // The record has its own attribute type; going through JSON turns the list into the Attr that
  // the helper takes.
  auto table = mxHeroHelper::getHeroAttributeTable(fromJson<std::vector<Attr>>(toJson(hero.HeroDetail.AttrList)));
  std::ranges::transform(BattleStats::kAttributes, row.attributes.begin(), [&](int type) { return table[type]; });
  return row;
}

BattleStats::Side sideOf(const std::vector<ResultTeam>& teams) {
  BattleStats::Side side;
  // teams must not be empty; BattleStats::of sees to that before it calls.
  side.role = teams.front().RoleBaseInfo;
  for (const ResultHero& hero : teams.front().HeroList) side.heroes.push_back(rowOf(hero));
  // Rows come from the first team alone, but the maxima span all teams of the side.
  for (const ResultTeam& team : teams)
    for (const ResultHero& hero : team.HeroList) widen(side.most, hero.HurtData);
  return side;
}

bool isPvPBattleType(int type) {
  return type == EFuncType::Arena || type == EFuncType::FriendsCombat || type == EFuncType::CrossGradeRace ||
         type == EFuncType::WorldWarTrial || type == EFuncType::CrossWorldWar;
}
}  // namespace

size_t BattleStats::Side::mvpIndex() const {
  // Among equals the first wins. Without heroes this gives 0, which is no valid index then.
  return size_t(std::ranges::max_element(heroes, {}, scoreOf) - heroes.begin());
}

BattleStats BattleStats::of(const Battle& battle, int result, bool ranked) {
  BattleStats stats;
  // Starting from 1 keeps each maximum above zero, even if nobody was hurt or healed.
  HurtData most{1, 1, 1};
  for (const mxCombatPlayer* player : {&battle.left, &battle.right}) {
    Side& side = stats.sides.emplace_back();
    if (const BattleRole* role = player->getCurPlayerBaseInfo()) side.role = fromJson<RoleBaseInfo>(toJson(*role));
    for (const mxHero* hero : player->heros) {
      // Before the test below, so heroes without a row still count towards the maxima.
      widen(most, hurtOf(*hero));
      if (player == &battle.left || hero->isHaveDamageStat) side.heroes.push_back(rowOf(*hero));
    }
  }
  // Both sides get the same maxima, which makes their rows comparable with each other.
  for (Side& side : stats.sides) side.most = most;
  // Ascending, so the highest score comes last; equal ones keep their order. The enemy's side
  // isn't sorted.
  if (ranked) std::ranges::stable_sort(stats.sides[0].heroes, {}, scoreOf);
  const bool isBoss = battle.combatType() == COMBAT_TYPE_LEGIONBOSS || battle.combatType() == COMBAT_TYPE_WORLDBOSS;
  judge(stats, result, battle.isPvP(), isBoss ? std::optional(Mark::Fought) : std::nullopt);
  return stats;
}

BattleStats BattleStats::of(const ResultInfo& record) {
  // A record lacking either side gives empty stats, so callers can't count on two sides.
  if (record.Self.empty() || record.Enemy.empty()) return {};
  const bool isBoss = record.BattleType == EFuncType::WorldBoss || record.BattleType == EFuncType::LegionBoss;
  BattleStats stats{.sides = {sideOf(record.Self), sideOf(record.Enemy)}, .showsGrowth = !isBoss};
  judge(stats, record.Result, isPvPBattleType(record.BattleType), isBoss ? std::optional(Mark::None) : std::nullopt);
  return stats;
}

std::string formatPower(double value) {
  // Fractions go first: 999.9 becomes 999, 12345 becomes 12.3k and 2500000 becomes 2.5m.
  value = std::floor(value);
  if (value < 1e3) return numText(value);
  return value < 1e6 ? fixedText(value / 1e3, 1) + "k" : fixedText(value / 1e6, 1) + "m";
}
