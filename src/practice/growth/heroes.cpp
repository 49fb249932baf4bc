// Raising heroes: levels, quality, stars, skills, training, fates, and heroes made of fragments.
#include <algorithm>

#include "engine/lists.h"
#include "gamebase/award.h"
#include "gamecore/goods/compose.h"
#include "gamecore/goods/item_tables.h"
#include "gamecore/hero/growth_tables.h"
#include "gamecore/hero/hero_soul_handler.h"
#include "gamecore/hero/hero_table.h"
#include "gamecore/hero/skill_tables.h"
#include "practice/owned.h"
#include "practice/rules.h"

namespace {
// One shape for all the requests here, each reading only what it needs. Count matters to levelUp,
// skillUp and train.
struct HeroReq {
  int TemplateId{};
  int Count{1};
  int Index{};  // of a skill
  int FateId{};
  int UseDiamond{};  // ETrueORFalse
  FIELDS(TemplateId, Count, Index, FateId, UseDiamond)
};

const HeroRow& rowOf(const HeroInfo& hero) { return needRow(mxHeroTable.getRecord(hero.key())); }
// Goes from the hero to his rarity and on to the row that holds the caps for quality and stars.
const HeroRarityRow& rarityOf(int heroTid) {
  return needRow(mxHeroRarityTable.getRecord(mxHeroTable.getHeroRarity(heroTid)));
}

void levelUp(Player& player, const HeroReq& request) {
  needOpen(player, EFuncType::HeroLevel);
  // Held by reference, so that the limit and the price below follow each step.
  int& level = heroOf(player, request.TemplateId).HeroBaseInfo.Level;
  // A hero may reach the player's level but not pass it. The price is that of one step from the
  // present level, read before it rises.
  raise(
      player, request.Count, ERefusal::LevelTooLow, [&] { return level < player.data.RoleBaseInfo->Level; },
      [&] { return std::vector{coins(EMoneyType::HeroExp, mxHeroLevelUpgradeTable.getExp(level, 1))}; },
      [&] { ++level; });
}

// Materials that are missing are made of their parts on the way.
std::vector<Award> withParts(const Player& player, const std::vector<Award>& costs) {
  // Only costs in items go through addComposeNeeds, which is told how many of an item the player
  // holds. Money and other costs pass through unchanged.
  std::vector<Award> needed;
  for (const Award& cost : costs)
    if (cost.type == EResourceType::Item)
      addComposeNeeds(
          cost,
          [&](int item) {
            return player.count({EResourceType::Item, item});
          },
          needed);
    else
      needed.push_back(cost);
  return needed;
}

void qualityUp(Player& player, const HeroReq& request) {
  needOpen(player, EFuncType::HeroQuality);
  HeroInfo& hero = heroOf(player, request.TemplateId);
  HeroBaseInfo& base = hero.HeroBaseInfo;
  // Must come before the next row is fetched: that lookup returns a reference, which cannot be
  // tested for a missing row.
  refuseIf(base.QualityLevel >= rarityOf(base.TemplateId).qualityMax, ERefusal::AtTheTop);
  const HeroQualityRow& next = mxHeroQualityTable.getRecord(rowOf(hero).qualityId, base.QualityLevel + 1);
  refuseIf(base.Level < next.heroLvl, ERefusal::LevelTooLow);
  // The price is the list with parts worked in, so a player without the finished material can pay
  // with what it is made of.
  player.pay(withParts(player, next.costList));
  // Raised before the loop, which compares with the new quality: a skill with lock level 4 opens
  // on the step from 3 to 4. Skills already above 0 keep their level.
  ++base.QualityLevel;
  for (HeroSkillInfo& skill : hero.SkillList)
    if (skill.Level == 0 && rowOf(hero).skillLockLevel(skill.Index) <= base.QualityLevel) skill.Level = 1;
}

void stepStar(Player& player, int heroTid, int steps) {
  needOpen(player, EFuncType::HeroStar);
  HeroBaseInfo& base = heroOf(player, heroTid).HeroBaseInfo;
  // The cap looks at whole stars only, so a hero at starMax takes no further small steps either.
  raise(
      player, steps, ERefusal::AtTheTop, [&] { return base.Star < rarityOf(heroTid).starMax; },
      [&] {
        // The need depends on both the star and the step within it, so it is looked up anew for
        // each step.
        const FragAndSoul need = mxHeroStarUpgradeTable.getHeroStarNeed(base.Star, base.StarLevel);
        return std::vector<Award>{{EResourceType::HeroFrag, heroTid, double(need.frag)},
                                  coins(EMoneyType::HeroSoul, need.soul)};
      },
      [&] {
        // Eight steps make a star. StarLevel runs from 0 to 7, and the step from 7 returns it to 0
        // and adds one star: star 3 with step 7 becomes star 4 with step 0.
        base.StarLevel = (base.StarLevel + 1) % 8;
        base.Star += base.StarLevel == 0;
      });
}
void starUp(Player& player, const HeroReq& request) { stepStar(player, request.TemplateId, 1); }
// To the next star, or as far as the fragments go.
void starUpFast(Player& player, const HeroReq& request) {
  // Just the steps left in this star: from step 5 it asks for 3 and lands on step 0 of the next.
  stepStar(player, request.TemplateId, 8 - heroOf(player, request.TemplateId).HeroBaseInfo.StarLevel);
}

// The common part of skillUp and skillsUp. A locked skill cannot be bought open; qualityUp does
// that.
void raiseSkill(Player& player, const HeroInfo& hero, HeroSkillInfo& skill, int times) {
  refuseIf(skill.Level == 0, ERefusal::Locked);
  // The hero's level sets the cap for his skills. Without a row for it, the condition below is
  // false and no skill rises.
  const HeroLevelRow* level = mxHeroLevelUpgradeTable.getRecord(hero.HeroBaseInfo.Level);
  raise(
      player, times, ERefusal::LevelTooLow, [&] { return level && skill.Level < level->skillLvl; },
      [&] {
        return std::vector{
            coins(EMoneyType::SkillExp, mxHeroSkillUpgradeTable.getHeroSkillLevelUpNeed(skill.Level + 1))};
      },
      [&] { ++skill.Level; });
}
void skillUp(Player& player, const HeroReq& request) {
  needOpen(player, EFuncType::HeroSkill);
  HeroInfo& hero = heroOf(player, request.TemplateId);
  // Found by its Index field, not by its position in the list.
  HeroSkillInfo& skill =
      needRow(findIn(hero.SkillList, request.Index, &HeroSkillInfo::Index), ERefusal::IllegalRequest);
  raiseSkill(player, hero, skill, request.Count);
}
// One after the other, each as far as it goes.
void skillsUp(Player& player, const HeroReq& request) {
  needOpen(player, EFuncType::HeroSkill);
  HeroInfo& hero = heroOf(player, request.TemplateId);
  const HeroLevelRow* level = mxHeroLevelUpgradeTable.getRecord(hero.HeroBaseInfo.Level);
  bool raised = false;
  // The skills share one stock of SkillExp, so those earlier in the list are served first.
  for (HeroSkillInfo& skill : hero.SkillList) {
    const auto price = [&] {
      return std::vector{coins(EMoneyType::SkillExp, mxHeroSkillUpgradeTable.getHeroSkillLevelUpNeed(skill.Level + 1))};
    };
    // Skills that cannot rise by even one level are passed over here, because raiseSkill would
    // refuse and so end the whole request.
    if (skill.Level == 0 || !level || skill.Level >= level->skillLvl || !player.canPay(price())) continue;
    // The number of times is only an upper bound; the cap by hero level or the money ends the
    // climb sooner.
    raiseSkill(player, hero, skill, MAX_ROLE_LEVEL);
    raised = true;
  }
  // Reached with nothing raised when each skill was locked, at its cap or too dear; all get this
  // one refusal.
  refuseIf(!raised, ERefusal::TooPoor);
}

// ---- Training: points for the three main attributes, each up to a cap that breakthroughs lift ----
double missingPoints(const HeroInfo& hero, const Attr& trained) {
  // The cap is doubled for the attribute that matches the hero's type: with attrMax 50 it may
  // reach 100 and the others 50. Without a row the cap is 0, so nothing counts as missing.
  const HeroXiulianRow* row = mxHeroXiulianUpgradeTable.getRecord(rowOf(hero).rarity, hero.Xiulian.Level);
  const int cap = row ? row->attrMax * (trained.type == rowOf(hero).heroType ? 2 : 1) : 0;
  return std::max(0.0, cap - trained.value);
}
// Finds the item by its type, so no item id is written into the rules.
std::vector<Award> materials(int itemType, int count) {
  return {{EResourceType::Item, needRow(mxItemTable.getItemRecordByType(itemType)).id, double(count)}};
}

void train(Player& player, const HeroReq& request) {
  needOpen(player, EFuncType::HeroXiulian);
  HeroInfo& hero = heroOf(player, request.TemplateId);
  std::vector<Attr>& trained = hero.Xiulian.AttrList;
  const auto missing = [&hero](const Attr& attr) { return missingPoints(hero, attr); };
  // Each step costs one diamond or one item and adds one point where most is missing. With gaps of
  // 60, 30 and 30 the first attribute takes 30 points alone, then all three take turns. On a tie
  // the earlier one in the list is served.
  raise(
      player, request.Count, ERefusal::AtTheTop,
      [&] { return std::ranges::any_of(trained, [&](const Attr& attr) { return missing(attr) > 0; }); },
      [&] {
        return request.UseDiamond == ETrueORFalse::True ? std::vector{diamonds(1)}
                                                        : materials(EItemType::HeroXiulian, 1);
      },
      [&] { ++std::ranges::max_element(trained, {}, missing)->value; });
}

void breakThrough(Player& player, const HeroReq& request) {
  needOpen(player, EFuncType::HeroXiulian);
  HeroInfo& hero = heroOf(player, request.TemplateId);
  // Every attribute must be full at the present level before the next one opens.
  for (const Attr& attr : hero.Xiulian.AttrList) refuseIf(missingPoints(hero, attr) > 0, ERefusal::NotReached);
  const HeroXiulianRow* next = mxHeroXiulianUpgradeTable.getRecord(rowOf(hero).rarity, hero.Xiulian.Level + 1);
  refuseIf(!next, ERefusal::AtTheTop);
  refuseIf(hero.HeroBaseInfo.Level < next->heroLvl, ERefusal::LevelTooLow);
  player.pay(materials(EItemType::HeroTupo, next->cost));
  // This alone lifts the caps, since missingPoints looks its row up by this level. The points
  // already trained stay.
  ++hero.Xiulian.Level;
}

void composeHero(Player& player, const HeroReq& request) {
  const int heroTid = request.TemplateId;
  // A hero that he already has is refused, as is one not released, before any fragments are taken.
  refuseIf(!mxHeroTable.isHeroReleased(heroTid) || findByKey(player.data.HeroList, heroTid), ERefusal::IllegalRequest);
  const FragAndSoul need = mxHeroStarUpgradeTable.getHeroComposeNeed(heroTid);
  player.pay({{EResourceType::HeroFrag, heroTid, double(need.frag)}, coins(EMoneyType::HeroSoul, need.soul)});
  player.award({{EResourceType::Hero, heroTid, 1}});
}

// As strong as the weaker of the two has stars.
void joinFate(Player& player, const HeroReq& request) {
  needOpen(player, EFuncType::HeroFate);
  HeroInfo& hero = heroOf(player, request.TemplateId);
  const HeroFateRow* fate = mxFateHeroTable.getRecord(request.FateId);
  // A fate belongs to one hero, hid, and names its partner in tid; it can be joined only from the
  // side of hid.
  refuseIf(!fate || fate->hid != hero.key(), ERefusal::IllegalRequest);
  // The partner must be his as well. With 5 and 3 stars the fate gets 3.
  const int star = std::min(hero.HeroBaseInfo.Star, heroOf(player, fate->tid).HeroBaseInfo.Star);
  HeroFateInfo& active = findOrAdd(hero.FateHeroList, {fate->id, 0}, &HeroFateInfo::FateId);
  // Joining again pays off only when the weaker hero has gained stars since; a fate never goes
  // down or stays level through a request.
  refuseIf(active.Star >= star, ERefusal::NotReached);
  active.Star = star;
}

// ---- Halls of the souls ----
void sumSouls(HeroSoulInfo& souls) {
  // Added up anew over all halls each time, so it has to be called after every change to a soul.
  double hp = 0, attack = 0, defence = 0;
  for (const SoulHallInfo& hall : souls.HallList)
    for (const SoulHeroInfo& hero : hall.HeroList)
      if (const HeroSoulLevelRow* row = mxHeroSoulUpgradeTable.getRecord(hero.Level)) {
        hp += row->hp;
        attack += row->atk;
        defence += row->def;
      }
  // Attack and defence each count twice, once for the physical and once for the magic attribute,
  // with the same sum.
  souls.AttrList = {{EAttrType::HP, EAttrAdditionType::Fixed, hp},
                    {EAttrType::PhysicAttack, EAttrAdditionType::Fixed, attack},
                    {EAttrType::PhysicDefend, EAttrAdditionType::Fixed, defence},
                    {EAttrType::MagicAttack, EAttrAdditionType::Fixed, attack},
                    {EAttrType::MagicDefend, EAttrAdditionType::Fixed, defence}};
}

SoulHallInfo& hallOf(Player& player, int heroTid) {
  // The hero's country in the soul table decides his hall. A hero without a row there is refused.
  const int country =
      needRow(findIn(mxHeroSoulTable.records, heroTid, &HeroSoulRow::id), ERefusal::IllegalRequest).country;
  auto& halls = player.data.HeroSoulInfo.edit().HallList;
  const auto hall = findIn(halls, country, &SoulHallInfo::Country);
  // The hall is made when first asked for. The result refers into HallList, so the callers change
  // the stored hall itself.
  return hall ? *hall : halls.emplace_back(SoulHallInfo{country, {}});
}

void activateSoul(Player& player, const HeroReq& request) {
  needOpen(player, EFuncType::HeroSoul);
  // Called for its refusal: a soul can be activated only for a hero he owns.
  heroOf(player, request.TemplateId);
  auto& heroes = hallOf(player, request.TemplateId).HeroList;
  refuseIf(contains(heroes, request.TemplateId, &SoulHeroInfo::TemplateId), ERefusal::AlreadyTaken);
  // A soul starts at level 1, and no price is taken for it.
  heroes.push_back({request.TemplateId, 1});
  sumSouls(player.data.HeroSoulInfo.edit());
}

void raiseSoul(Player& player, const HeroReq& request) {
  needOpen(player, EFuncType::HeroSoul);
  const HeroInfo& hero = heroOf(player, request.TemplateId);
  auto& heroes = hallOf(player, request.TemplateId).HeroList;
  // A soul must have been activated before it can rise.
  SoulHeroInfo& soul = needRow(findIn(heroes, request.TemplateId, &SoulHeroInfo::TemplateId), ERefusal::NotReached);
  const HeroSoulLevelRow* next = mxHeroSoulUpgradeTable.getRecord(soul.Level + 1);
  refuseIf(!next, ERefusal::AtTheTop);
  // The limits are the player's own level and the hero's stars; the hero's level plays no part.
  refuseIf(player.data.RoleBaseInfo->Level < next->roleLvl || hero.HeroBaseInfo.Star < next->heroStar,
           ERefusal::LevelTooLow);
  // A copy, so that adding the fragments leaves the table's own list as it is. The fragments are
  // those of the hero himself.
  std::vector<Award> costs = next->costList;
  costs.push_back({EResourceType::HeroFrag, hero.key(), double(next->costFrag)});
  player.pay(costs);
  // The level must rise before the sum below is taken, or the new level would be missing from the
  // attributes.
  ++soul.Level;
  sumSouls(player.data.HeroSoulInfo.edit());
}
}  // namespace

// The two Data requests have an empty rule. Those on souls also name HeroSoulInfo, the part that
// hallOf and sumSouls work on.
extern const Feature heroFeature{.rules = {{"GS_Hero_Data_Req", {}},
                                           {"GS_Hero_LevelUpgrade_Req", rule(levelUp)},
                                           {"GS_Hero_QualityUpgrade_Req", rule(qualityUp)},
                                           {"GS_Hero_StarUpgrade_Req", rule(starUp)},
                                           {"GS_Hero_FastStarUpgrade_Req", rule(starUpFast)},
                                           {"GS_Hero_SkillUpgrade_Req", rule(skillUp)},
                                           {"GS_Hero_SkillFastUpgrade_Req", rule(skillsUp)},
                                           {"GS_Hero_XiulianUpgrade_Req", rule(train)},
                                           {"GS_Hero_XiulianTupo_Req", rule(breakThrough)},
                                           {"GS_Hero_Compose_Req", rule(composeHero)},
                                           {"GS_Hero_FateActive_Req", rule(joinFate)},
                                           {"GS_HeroSoul_Data_Req", {}, {"HeroSoulInfo"}},
                                           {"GS_HeroSoul_Activate_Req", rule(activateSoul), {"HeroSoulInfo"}},
                                           {"GS_HeroSoul_LevelUpgrade_Req", rule(raiseSoul), {"HeroSoulInfo"}}}};
