/*
 * Adds up a hero's attributes from nothing and turns the totals into one fight value. countHero
 * feeds a single Sum from table rows, training, loans, stars, gear and fates, then writes it back
 * to AttrList and FV. The order of these steps matters, since addDerived reads STR, INT and VIT as
 * they stand when it runs. countPlayer does this for the whole roster and then sums the team,
 * while makeUnit builds a hero from tables alone and counts it the same way.
 */
#include "practice/hero_value.h"

#include <array>
#include <cmath>
#include <map>

#include "engine/lists.h"
#include "gamecore/equip/equip_tables.h"
#include "gamecore/equip/gem_tables.h"
#include "gamecore/formation/formation_handler.h"
#include "gamecore/hero/arms_tables.h"
#include "gamecore/hero/growth_tables.h"
#include "gamecore/hero/hero_soul_handler.h"
#include "gamecore/hero/hero_table.h"
#include "gamecore/hero/skill_tables.h"
#include "gamecore/player/look_tables.h"
#include "gamecore/player/owned_list.h"
#include "practice/growth/artifacts.h"

namespace {
// By EAttrType. Shares come on top of everything fixed.
struct Sum {
  // Indexed by the EAttrType value itself. A share is a fraction: 0.25 adds a quarter.
  std::array<double, EAttrType::Speed + 1> fixed{}, shares{};

  double& operator[](int type) { return fixed[static_cast<size_t>(type)]; }
  void add(const Attr& attr) {
    // Types outside STR to Speed are dropped; one above Speed would index past the arrays.
    if (attr.type < EAttrType::STR || attr.type > EAttrType::Speed) return;
    auto& part = attr.addition == EAttrAdditionType::Percent ? shares : fixed;
    part[static_cast<size_t>(attr.type)] += attr.value;
  }
  // Shares are summed before they multiply: 100 fixed with two shares of 0.25 gives 150, not 156.
  double total(int type) const {
    return std::floor(fixed[static_cast<size_t>(type)] * (1 + shares[static_cast<size_t>(type)]));
  }
};

// Strength, intelligence and stamina: what the hero was born with, and grows by with every level.
void addGrowth(Sum& sum, const HeroRow& row, const HeroBaseInfo& base, double rarityRate) {
  const HeroStarRow* star = mxHeroStarUpgradeTable.getRecord(base.Star, 0);
  // Only growth is scaled, so level 1 leaves just the born values. With str 50, strGrowth 4, a
  // combined rate of 1.5 and level 11, STR gets 50 + 4 * 1.5 * 10 = 110.
  const double rate = mxHeroQualityTable.getRecord(row.qualityId, base.QualityLevel).mainAttrRate *
                      (star ? star->mainAttrRate : 1) * rarityRate * (base.Level - 1);
  sum[EAttrType::STR] += row.str + row.strGrowth * rate;
  sum[EAttrType::INT] += row.intelligence + row.intGrowth * rate;
  sum[EAttrType::VIT] += row.vit + row.vitGrowth * rate;
}

// Steps pile up: star 3 at star level 2 takes the steps of all lower stars and those of star 3 up
// to level 2. Each is floored by itself, so two steps of 10 at a rate of 1.25 give 24, not 25.
void addStarSteps(Sum& sum, const HeroBaseInfo& base, double rarityRate) {
  for (const HeroStarRow& step : mxHeroStarUpgradeTable.records)
    if (step.star < base.Star || (step.star == base.Star && step.starLvl <= base.StarLevel))
      sum[step.attr.at(0)] += std::floor(step.attr.at(1) * rarityRate);
}

void addEquipment(Sum& sum, const std::vector<WornEquip>& equipment) {
  std::map<int, int> suits;
  for (const auto& [type, piece] : equipment) {
    for (const Attr& attr : piece.AttrInfo.MAttr) sum.add(attr);
    for (const GemHole& hole : piece.GemList)
      if (const GemRow* gem = mxGemTable.getRecord(hole.GemTid))
        for (const Attr& attr : gem->attr) sum.add(attr);
    if (const EquipRow* row = mxEquipTable.getRecord(piece.TemplateId)) ++suits[row->suitId];
  }
  // Effects add up: four pieces of one suit bring the effects for two, three and four. A suitId
  // without a row brings nothing.
  for (const auto& [id, pieces] : suits)
    if (const EquipSuitRow* suit = mxEquipSuitTable.getRecord(id))
      for (const auto& [needed, effect] : {std::pair(2, &suit->effect2), {3, &suit->effect3}, {4, &suit->effect4}})
        if (pieces >= needed)
          for (const Attr& attr : *effect) sum.add(attr);
}

void addGear(Sum& sum, const HeroInfo& hero) {
  addEquipment(sum, hero.EquipList);
  for (const WornMowen& worn : hero.MowenList) {
    sum.add(worn.Mowen.MainAttr);
    for (const MowenSubAttr& sub : worn.Mowen.SubAttrList) sum.add(sub.SubAttr);
  }
  for (const Attr& attr : hero.Talisman.AttrList) sum.add(attr);
}

// What follows from the three. A fight between equals lasts some five rounds with these.
void addDerived(Sum& sum, const HeroRow& row, int level) {
  // Taken from the fixed part: a Percent share on STR raises STR itself, but not the attack that
  // follows from it. Stamina 100 and force 50 give 1500 HP and 50 + 15 = 65 PhysicDefend.
  const double force = sum[EAttrType::STR], wits = sum[EAttrType::INT], stamina = sum[EAttrType::VIT];
  sum[EAttrType::HP] += 15 * stamina;
  sum[EAttrType::PhysicAttack] += 2 * force;
  sum[EAttrType::PhysicDefend] += 0.5 * stamina + 0.3 * force;
  sum[EAttrType::MagicAttack] += 2 * wits;
  sum[EAttrType::MagicDefend] += 0.5 * stamina + 0.3 * wits;
  sum[EAttrType::Violent] += 30 * level;
  sum[EAttrType::Tough] += (row.heroType == EHeroType::VIT ? 20 : 10) * level;
  sum[EAttrType::Hit] += 15 * level;
  sum[EAttrType::Dodge] += 25 * level;
  sum[EAttrType::PierceDamage] += 10 * level;
  sum[EAttrType::Block] += 10 * level;
  // Speed uses the born values, not the grown ones: str 60 and intelligence 40 at level 10 give
  // 100 + 10 + 25 = 135.
  sum[EAttrType::Speed] += 100 + level + (row.str + row.intelligence) / 4.0;
}

void addFates(Sum& sum, const HeroInfo& hero) {
  const auto& shares = kHeroBaseTable->fateHeroGrowth;
  for (const HeroFateInfo& fate : hero.FateHeroList) {
    const HeroFateRow* row = mxFateHeroTable.getRecord(fate.FateId);
    // Stars count from 1 and the array from 0; a star outside the array adds nothing.
    if (row && fate.Star >= 1 && fate.Star <= static_cast<int>(shares.size()))
      sum.shares[static_cast<size_t>(row->attrType)] += shares[static_cast<size_t>(fate.Star - 1)];
  }
}

// Only the attack of the hero's own attackType counts. HP 1500, attack 200 and defences of 65 and
// 55 make 150 + 200 + 60 = 410; a skill with fvBase 20 and fvGrowth 3 at level 10 adds 5.
double fightValue(const Sum& sum, const HeroRow& row, const std::vector<HeroSkillInfo>& skills) {
  double value = sum.total(EAttrType::HP) / 10 +
                 sum.total(row.attackType == EAttackType::Magic ? EAttrType::MagicAttack : EAttrType::PhysicAttack) +
                 (sum.total(EAttrType::PhysicDefend) + sum.total(EAttrType::MagicDefend)) / 2;
  for (const HeroSkillInfo& skill : skills)
    if (const HeroSkillRow* worth = mxHeroSkillTable.getRecord(skill.SkillId); worth && skill.Level > 0)
      value += (worth->fvBase + worth->fvGrowth * skill.Level) / 10.0;
  return std::floor(value);
}
}  // namespace

void countHero(HeroInfo& hero, const std::vector<Attr>& more) {
  HeroBaseInfo& base = hero.HeroBaseInfo;
  const HeroRow* row = mxHeroTable.getRecord(base.TemplateId);
  // An unknown template leaves AttrList and FV as they were.
  if (!row) return;
  const HeroRarityRow* rarity = mxHeroRarityTable.getRecord(row->rarity);
  const double rarityRate = rarity ? rarity->rate : 1;
  Sum sum;
  addGrowth(sum, *row, base, rarityRate);
  for (const Attr& trained : hero.Xiulian.AttrList) sum.add(trained);
  for (const Attr& lent : more) sum.add(lent);
  // Growth, training and loans must be in by now, for they feed HP, attack and defence. STR, INT
  // or VIT from stars and gear comes later and raises only itself.
  addDerived(sum, *row, base.Level);
  addStarSteps(sum, base, rarityRate);
  addGear(sum, hero);
  addFates(sum, hero);

  // Built anew each time, so counting a hero again doubles nothing.
  hero.AttrList.clear();
  hero.AttrList.reserve(EAttrType::Speed);
  for (int type = EAttrType::STR; type <= EAttrType::Speed; ++type)
    hero.AttrList.push_back({static_cast<EAttrType>(type), EAttrAdditionType::Fixed, sum.total(type)});
  base.FV = fightValue(sum, *row, hero.SkillList);
}

namespace {
// Each partner lends the attribute of his type; twice as much where it is the awakened hero's own.
std::vector<Attr> partnerAttrs(const GameData& data, const HeroInfo& hero) {
  std::vector<Attr> attrs;
  const HeroRow* row = mxHeroTable.getRecord(hero.key());
  for (const int tid : hero.FashionAwake.FollowList) {
    const HeroInfo* partner = findByKey(data.HeroList, tid);
    // The place in FollowList decides the attribute. A partner who is not found still pushes an
    // entry of 0, or those after him would move to the wrong one.
    const int slot = static_cast<int>(attrs.size()) + 1;
    const double share = kHeroBaseTable->fashionAwake.attrFactor * (row && row->heroType == slot ? 2 : 1);
    attrs.push_back({static_cast<EAttrType>(slot), EAttrAdditionType::Fixed,
                     partner ? std::floor(partner->HeroBaseInfo.FV * share) : 0, 0});
  }
  return attrs;
}
}  // namespace

void countPlayer(GameData& data) {
  std::vector<Attr> shared = data.HeroSoulInfo->AttrList;
  append(shared, data.FormationInfo->AttrList);
  append(shared, artifactAttrs(data));
  if (const HeadFrameRow* frame = mxHeadFrameTable.getRecord(data.RoleBaseInfo->HeadFrameId))
    for (int type = EAttrType::HP; type <= EAttrType::MagicDefend; ++type)
      shared.push_back({static_cast<EAttrType>(type), EAttrAdditionType::Percent, frame->rate});
  // Partners before those whom they serve.
  for (const bool awakened : {false, true})
    for (HeroInfo& hero : data.HeroList) {
      // The first pass takes heroes with FashionId 0, the second the others, so that partnerAttrs
      // then reads FV values already counted anew.
      if ((hero.HeroBaseInfo.FashionId != 0) != awakened) continue;
      std::vector<Attr> lent = partnerAttrs(data, hero);
      append(lent, shared);
      countHero(hero, lent);
      // countHero overwrites FV, so the artifacts' part can only be added after it.
      hero.HeroBaseInfo.FV += artifactPower(data, hero.HeroBaseInfo.FV);
    }
  // Starts again from 0 once all heroes are counted; a place in the layout that matches no hero
  // adds nothing.
  double& team = data.RoleBaseInfo.edit().FV = 0;
  for (const int tid : data.BattleLayout->Layout)
    if (const HeroInfo* hero = findByKey(data.HeroList, tid)) team += hero->HeroBaseInfo.FV;
}

HeroInfo makeUnit(int templateId, int level) {
  HeroInfo unit;
  const HeroRow* row = mxHeroTable.getRecord(templateId);
  const NpcShowRow* usual = mxNpcShowRecords.getRecord(level);
  // Without a row for the template or the level, the unit comes back empty and uncounted.
  if (!row || !usual) return unit;
  HeroBaseInfo& base = unit.HeroBaseInfo;
  base.TemplateId = templateId;
  base.AvatarId = row->avatarId;
  base.Level = level;
  base.QualityLevel = usual->qualityLvl;
  // One star more for every 20 levels: 3 stars at level 50 become 5, and at level 120 the 9 is cut
  // to 8.
  base.Star = std::clamp(row->star + level / 20, 1, 8);
  base.Arms = {row->armsType, row->armsLevel.at(static_cast<size_t>(row->armsType - 1)), {}};
  for (int slot = 1; slot <= 5; ++slot) {
    // A skill opens by quality level, not by hero level. A locked one stays in the list at level
    // 0, which fightValue passes over.
    const bool open = row->skillId(slot) != 0 && row->skillLockLevel(slot) <= base.QualityLevel;
    if (row->skillId(slot) != 0) unit.SkillList.push_back({row->skillId(slot), open ? level : 0, slot});
  }
  countHero(unit);
  return unit;
}
