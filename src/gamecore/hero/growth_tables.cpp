/*
 * Binds the tables of what raising heroes costs and works out answers that take more than one row,
 * such as sums over levels or stars, the next step, or a place within a colour or hall. Where a
 * row is missing the answer is a zero cost, a fallback row or null, so callers must check the
 * upper limits themselves.
 */
#include "gamecore/hero/growth_tables.h"

#include "engine/lists.h"
#include "gamecore/hero/hero_table.h"

BaseTable<HeroBase> kHeroBaseTable{"config/hero/qn_heroBaseJson"};
HeroLevels mxHeroLevelUpgradeTable{"config/hero/qn_heroLevelUpgradeCsv"};
HeroQualities mxHeroQualityTable{"config/hero/qn_heroQualityCsv", by<&HeroQualityRow::id, &HeroQualityRow::lvl>};
Table<HeroRarityRow> mxHeroRarityTable{"config/hero/qn_heroRarityCsv"};
HeroStars mxHeroStarUpgradeTable{"config/hero/qn_heroStarUpgradeCsv", by<&HeroStarRow::star, &HeroStarRow::starLvl>};
Table<HeroXiulianRow> mxHeroXiulianUpgradeTable{"config/hero/qn_heroXiulianUpgradeCsv",
                                                by<&HeroXiulianRow::rarity, &HeroXiulianRow::lvl>};
HeroSouls mxHeroSoulTable{"config/hero/qn_heroSoulCsv", leaveOutUnreleased,
                          by<&HeroSoulRow::country, &HeroSoulRow::index>};
Table<HeroSoulLevelRow> mxHeroSoulUpgradeTable{"config/hero/qn_heroSoulUpgradeCsv"};
HeroFates mxFateHeroTable{"config/hero/qn_heroFateCsv"};

int HeroLevels::getExp(int level, int count) const {
  int exp = 0;
  // Row n holds the price of reaching level n: level 5 with count 3 adds rows 6, 7 and 8. Missing
  // rows add nothing.
  for (int next = level + 1; next <= level + count; ++next)
    if (const HeroLevelRow* row = getRecord(next)) exp += row->exp;
  return exp;
}

int HeroLevels::getHeroSkillMinLevel(int skillLevel) const {
  // The first hit is the lowest level only as long as the rows are in order of level.
  for (const HeroLevelRow& row : records)
    if (row.skillLvl > skillLevel) return row.lvl;
  return MAX_ROLE_LEVEL + 1;
}

const HeroQualityRow& HeroQualities::getRecord(int qualityId, int level) const {
  static const HeroQualityRow none{};
  const HeroQualityRow* row = Table::getRecord(qualityId, level);
  if (!row) row = Table::getRecord(3, 1);
  return row ? *row : none;
}

QualityStep HeroQualities::exchangeHeroQuality(int level) const {
  const HeroQualityRow* row = Table::getRecord(1, level);
  if (!row) return {EQuality::Blue, 0};
  const auto steps = getRecords(1);
  const auto first = findIn(steps, row->quality, &HeroQualityRow::quality);
  // Steps count from the first row of the same colour: if that is level 6, level 8 is step 2. The
  // search finds at least the row itself, so `first` needs no test.
  return {row->quality, level - first->lvl};
}

bool HeroQualities::changeColor(int level) const {
  return level > 1 && exchangeHeroQuality(level).quality > exchangeHeroQuality(level - 1).quality;
}

std::string HeroQualities::getHeroQualityName(int level) const {
  const std::string& name = getConfigTable("quality.name." + numText(getRecord(2, level).quality));
  // The count starts again every 5 levels up to level 10 and every 10 after that: level 8 gives 7
  // % 5 = 2, so "+2", and level 11 gives 10 % 10 = 0, the bare name.
  const int step = (level - 1) % (level <= 10 ? 5 : 10);
  return step == 0 ? name : name + "+" + numText(step);
}

FragAndSoul HeroStars::getHeroComposeNeed(int heroTid) const {
  const HeroRow* hero = mxHeroTable.getRecord(heroTid);
  const HeroRarityRow* rarity = hero ? mxHeroRarityTable.getRecord(hero->rarity) : nullptr;
  FragAndSoul need;
  if (!rarity) return need;
  for (const HeroStarRow& row : records) {
    // Counts every step up to the star a hero of this rarity starts with: for star 2, all rows of
    // lower stars and row 2/0, but not 2/1.
    if (row.star > rarity->star || (row.star == rarity->star && row.starLvl > 0)) continue;
    need.frag += row.costFrag;
    need.soul += row.costSoul;
  }
  return need;
}

FragAndSoul HeroStars::getHeroStarNeed(int star, int starLevel) const {
  // After step 7 comes the next star at step 0: 2/6 leads to 2/7, and 2/7 to 3/0.
  const HeroStarRow* next = starLevel < 7 ? getRecord(star, starLevel + 1) : getRecord(star + 1, 0);
  return next ? FragAndSoul{next->costFrag, next->costSoul} : FragAndSoul{};
}

void leaveOutUnreleased(std::vector<HeroSoulRow>& rows) {
  std::erase_if(rows, [](const HeroSoulRow& row) {
    // Rows whose hero is not in the hero table are kept.
    const HeroRow* hero = mxHeroTable.getRecord(row.id);
    return hero && !hero->isReleased();
  });
}

const HeroSoulRow* HeroSouls::getRecord(int country, int position) const {
  const auto hall = getCountryList(country);
  // A position is a place in the list, from 1, and not the row's index, which may have gaps.
  return position >= 1 && position <= static_cast<int>(hall.size()) ? &hall[static_cast<size_t>(position - 1)]
                                                                    : nullptr;
}

std::vector<const HeroFateRow*> HeroFates::getHeroFateRecord(int heroTid) const {
  std::vector<const HeroFateRow*> fates;
  for (const HeroFateRow& row : records)
    if (row.hid == heroTid) fates.insert(fates.begin(), &row);
  return fates;
}
