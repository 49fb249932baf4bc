/*
 * Defines the tables of this mode and converts between a hero's stars and the copies they cost.
 */
#include "gamecore/contests/bloody_tables.h"

BaseTable<BloodyBase> kBloodyBaseTable{"config/bloody/qn_bloodyBaseJson"};
BloodyHeroStars mxBloodyHeroStarTable{"config/bloody/qn_bloodyHeroStarCsv"};
Table<BloodyLevelRow> mxBloodyLevelTable{"config/bloody/qn_bloodyLevelCsv"};
BloodySettles mxBloodySettleTable{"config/bloody/qn_bloodySettleCsv", by<&BloodySettleRow::win>};
Table<BloodyRankAwardRow> mxBloodyRankAwardTable{"config/bloody/qn_bloodyRankAwardCsv", by<&BloodyRankAwardRow::rank>};

int BloodyHeroStars::calStarToFrag(int star) const {
  int copies = 0;
  for (const BloodyHeroStarRow& row : records)
    if (row.star <= star) copies += row.heroNum;
  return copies;
}

BloodyStar BloodyHeroStars::calFragToStar(BloodyStar hero, int copies) const {
  hero.starLevel += copies;
  // Stops at the last row or when copies run short; the rest stays in starLevel. If stars 2, 3 and
  // 4 need 2, 2 and 3 copies, star 1 with 5 copies becomes star 3 with 1 left.
  for (const BloodyHeroStarRow* next; (next = getRecord(hero.star + 1)) && hero.starLevel >= next->heroNum; ++hero.star)
    hero.starLevel -= next->heroNum;
  return hero;
}
