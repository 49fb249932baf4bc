/*
 * Builds the texts that describe skills and counts the points for raising them. A label joins a
 * fixed description with the figures of levelValue, put into the level text and spaced for
 * reading. The costs rest on one lookup per level, which the sums for a range and for raising all
 * skills share.
 */
#include "gamecore/hero/skill_tables.h"

#include <cmath>

#include "engine/font.h"
#include "gamecore/hero/growth_tables.h"

HeroSkills mxHeroSkillTable{"config/hero/qn_heroSkillCsv", by<&HeroSkillRow::id>};
HeroSkillLevels mxHeroSkillUpgradeTable{"config/hero/qn_heroSkillUpgradeCsv"};

namespace {
// A blank after each "%" that a word or a figure follows.
std::string spaced(std::string text) {
  constexpr std::u32string_view marks = U" .,;:)]\u00a0，。；：）";
  for (size_t at = text.find('%'); at != text.npos; at = text.find('%', at + 1)) {
    std::string_view rest = std::string_view(text).substr(at + 1);
    // "20%damage" becomes "20% damage", while "20%." and a "%" at the end stay as they are.
    if (!rest.empty() && marks.find(nextCharacter(rest)) == marks.npos) text.insert(at + 1, " ");
  }
  return text;
}
}  // namespace

double HeroSkillRow::levelValue(int level) const {
  // The floor makes a factor that grows by one half every five levels: 1 for levels 1 to 5, 1.5
  // for 6 to 10. With baseVar 100 and growthVar 10, level 5 gives 150 and level 6 gives 240.
  return (baseVar + growthVar * level) * std::floor(0.2 * level + 1.8) * 0.5;
}

std::string HeroSkills::getSkillFashionLabel(const HeroSkillRow& skill) const { return spaced(skill.descBase); }

SkillLabel HeroSkills::getSkillLabel(int skillLevel, const HeroSkillRow& skill) const {
  SkillLabel label{getSkillFashionLabel(skill), {}, {}};
  if (skill.descLevel.key.empty() || skill.descLevel.empty()) return label;
  const auto at = [&skill](int level) {
    const std::string& format = skill.descLevel;
    const double value = skill.levelValue(level);
    return spaced(skill.baseRatio != 0 ? fillText(format, skill.baseRatio, value) : fillText(format, value));
  };
  // A skill at level 0 shows the figures of level 1 as current and has no next.
  label.current = at(std::max(skillLevel, 1));
  if (skillLevel > 0) label.next = at(skillLevel + 1);
  return label;
}

int HeroSkillLevels::getHeroSkillLevelUpNeed(int level) const {
  const HeroSkillLevelRow* row = getRecord(level);
  return row ? row->skillPoint : 0;
}

int HeroSkillLevels::getHeroSkillNeedPoint(int from, int to) const {
  int points = 0;
  // The row of a level holds the price of reaching it, so going from 3 to 5 adds rows 4 and 5.
  for (int level = from + 1; level <= to; ++level) points += getHeroSkillLevelUpNeed(level);
  return points;
}

long long HeroSkillLevels::getHeroSkillFastPoint(std::span<const int> skillLevels, int heroLevel,
                                                 long long points) const {
  const HeroLevelRow* hero = mxHeroLevelUpgradeTable.getRecord(heroLevel);
  const int cap = hero ? hero->skillLvl : 0;
  long long spent = 0;
  int cheapest = 99'999'999;
  for (const int now : skillLevels) {
    if (now == 0) continue;
    cheapest = std::min(cheapest, getHeroSkillLevelUpNeed(now + 1));
    // With costs of 10 for level 2 and 20 for level 3, cap 3 and 45 points, two skills at level 1
    // spend 30 and then 10, in all 40. With 5 points nothing is spent and the result is 10.
    for (int level = now + 1; level <= cap && spent + getHeroSkillLevelUpNeed(level) <= points; ++level)
      spent += getHeroSkillLevelUpNeed(level);
  }
  return spent > 0 ? spent : cheapest;
}
