// The skills of all units, and what raising them costs.
#pragma once
#include "gamebase/table.h"

struct HeroSkillRow {
  int id{};
  Text name, descBase, descLevel;
  std::string icon;
  int baseRatio{};  // percent
  int baseVar{}, growthVar{};
  int fvBase{}, fvGrowth{};
  int riseEffectId{}, riseAttackEffectId{}, flyEffectId{}, hitEffectId{}, targetEffectId{};
  std::vector<int> buffList;
  // The fixed part of what the skill does at a level.
  double levelValue(int level) const;
  FIELDS(id, name, descBase, descLevel, icon, baseRatio, baseVar, growthVar, fvBase, fvGrowth, riseEffectId,
         riseAttackEffectId, flyEffectId, hitEffectId, targetEffectId, buffList)
};
struct SkillLabel {
  std::string base, current, next;
};
struct HeroSkills : Table<HeroSkillRow> {
  using Table::Table;
  SkillLabel getSkillLabel(int skillLevel, const HeroSkillRow& skill) const;
  std::string getSkillFashionLabel(const HeroSkillRow& skill) const;
};
extern HeroSkills mxHeroSkillTable;

struct HeroSkillLevelRow {
  int lvl{}, skillPoint{};
  FIELDS(lvl, skillPoint)
};
struct HeroSkillLevels : Table<HeroSkillLevelRow> {
  using Table::Table;
  int getHeroSkillLevelUpNeed(int level) const;
  int getHeroSkillNeedPoint(int from, int to) const;
  // What raising all skills at once spends: each in turn as far as the points and the hero's level allow; when they
  // allow nothing, the cheapest next step.
  long long getHeroSkillFastPoint(std::span<const int> skillLevels, int heroLevel, long long points) const;
};
extern HeroSkillLevels mxHeroSkillUpgradeTable;
