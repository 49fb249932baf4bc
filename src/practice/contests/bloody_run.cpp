/*
 * Guards access to a player's current run and turns its short hero records into teams that can
 * fight. The run lives in the player's state and is checked together with BloodyBaseInfo. Made-up
 * teams come from a food budget, which buys different heroes first and then further copies of
 * them. For a battle or a tip, each record is built anew into a full hero, so stars and abilities
 * are kept in the record alone.
 */
#include "practice/contests/bloody_run.h"

#include <algorithm>
#include <cmath>

#include "engine/random.h"
#include "gamecore/contests/bloody_tables.h"
#include "gamecore/equip/talisman_tables.h"
#include "gamecore/hero/hero_table.h"
#include "practice/hero_value.h"
#include "practice/owned.h"
#include "practice/teams.h"

BloodyRun& runningBloody(Player& player) {
  needOpen(player, EFuncType::Bloody);
  refuseIf(calendarTime() >= player.data.BloodyBaseInfo->SettleTm, ERefusal::NotOpenNow);
  auto& run = player.state<BloodyRun>();
  // An AttackLevelId of 0 counts as having no run. A run that is over stays in the state, so it
  // has to be refused here too.
  refuseIf(player.data.BloodyBaseInfo->AttackLevelId == 0 || run.isOver, ERefusal::IllegalRequest);
  return run;
}

Work withBloodyInfo(Work work) {
  return [work = std::move(work)](World& world, Player& player, const Json& request) {
    // The rule goes first, so that the state added below already holds its changes.
    json::object answer = work(world, player, request);
    const auto& run = player.state<BloodyRun>();
    answer["BloodyInfo"] = json::object{{"BloodyBaseInfo", toJson(player.data.BloodyBaseInfo)},
                                        {"BloodyTeamInfo", toJson(run.team)},
                                        {"BloodyShopInfo", toJson(run.shop)},
                                        {"EnemyTeamInfo", toJson(run.enemies)}};
    return answer;
  };
}

// ---- Teams ----
std::vector<int> drawBloodyHeroes(size_t count, Random& luck) {
  std::vector<const HeroRow*> known = mxHeroTable.getNeedShowList();
  std::erase_if(known, [](const HeroRow* hero) { return hero->rarity < ERarityType::SR; });
  std::vector<int> drawn;
  // The numbers drawn count from 1, hence the step back by one for the index.
  for (const int number : getRandomIndex(int(known.size()), int(count), luck))
    drawn.push_back(known[size_t(number) - 1]->id);
  return drawn;
}

void addBloodyCopies(BloodyHero& hero, int copies) {
  const BloodyStar reached = mxBloodyHeroStarTable.calFragToStar({hero.Star, hero.StarLevel}, copies);
  hero.Star = reached.star;
  // At the top star there is nothing left to climb to, so leftover progress is dropped.
  hero.StarLevel = reached.star < kBloodyTopStar ? reached.starLevel : 0;
}

BloodyTeamInfo boughtBloodyTeam(int food, Random& luck) {
  constexpr int kFoodPerCopy = 110;  // with all that goes on new goods and abilities
  // Food of 1000 makes 9 copies: five heroes, then four further copies in the loop below. Less
  // than 110 still gives one hero.
  const int copies = std::max(1, food / kFoodPerCopy);
  std::vector<int> free{1, 3, 5, 7, 9};
  BloodyTeamInfo team;
  for (const int id : drawBloodyHeroes(std::min(size_t(copies), free.size()), luck)) {
    const HeroRow& row = needRow(mxHeroTable.getRecord(id));
    // The order of `position` decides: the first of his places that is still free. If all are
    // taken he gets the lowest free one.
    const auto liked = std::ranges::find_first_of(row.position, free);
    const int slot = liked == row.position.end() ? free.front() : *liked;
    std::erase(free, slot);
    team.HeroList.push_back({.Index = slot, .TemplateId = id, .AvatarId = row.avatarId, .Star = 1});
  }
  const auto& abilities = mxTalismanAbilityTable.records;
  for (int copy = int(team.HeroList.size()); copy < copies; ++copy) {
    BloodyHero& hero = oneOf(team.HeroList, luck);
    addBloodyCopies(hero, 1);
    // A later ability replaces the one that the hero had.
    if (luck.range(1, 4) == 1) hero.AbilityId = oneOf(abilities, luck).id;
  }
  return team;
}

// ---- In battle ----
HeroInfo bloodyUnit(const BloodyHero& hero) {
  const HeroRow& row = needRow(mxHeroTable.getRecord(hero.TemplateId));
  HeroInfo unit = makeUnit(row.id, kBloodyHeroLevel);
  HeroBaseInfo& base = unit.HeroBaseInfo;
  base.HeroId = numText(row.id);
  base.QualityLevel = kBloodyHeroQuality;
  // The hero is counted with one star, and the rate is applied to the result. His real star is
  // written only after that.
  base.Star = 1;
  for (HeroSkillInfo& skill : unit.SkillList) skill.Level = kBloodyHeroLevel;
  countHero(unit);

  // Here stars count by the mode's own table.
  const double rate = needRow(mxBloodyHeroStarTable.getRecord(hero.Star)).rate;
  for (Attr& attr : unit.AttrList)
    if (attr.type >= EAttrType::HP && attr.type <= EAttrType::MagicDefend) attr.value = std::round(attr.value * rate);
  base.FV = std::round(base.FV * rate);
  base.Star = hero.Star;
  if (hero.AbilityId != 0) base.Arms.AbilityList = {hero.AbilityId};
  return unit;
}

BattleTeam bloodyBattleTeam(const BloodyTeamInfo& team, const RoleBaseInfo& leader) {
  BattleTeam side{.RoleBaseInfo = fromJson<BattleRole>(toJson(leader))};
  // The leader's own fight value gives way to the sum of the heroes sent in.
  side.RoleBaseInfo->FV = 0;
  side.BuffList.emplace();
  for (const BloodyHero& hero : team.HeroList)
    side.RoleBaseInfo->FV += side.HeroList.emplace_back(battleHero(bloodyUnit(hero), hero.Index)).FV;
  return side;
}

json::object bloodyHeroDetail(const BloodyHero& hero) {
  const HeroInfo unit = bloodyUnit(hero);
  json::object detail = toJson(unit.HeroBaseInfo).as_object();
  detail["SkillList"] = toJson(unit.SkillList);
  detail["AttrList"] = toJson(unit.AttrList);
  return {{"HeroDetail", std::move(detail)}};
}
