/*
 * Converts between a hero's stars and the copies of him spent on them, with the star rows as the
 * price list.
 */
#include "gamecore/feature/bloody_tables.h"

int BloodyHeroStars::calStarToFrag(int star) const {
  int copies = 0;
  for (const BloodyHeroStarRow& row : records)
    if (row.star <= star) copies += row.heroNum;
  return copies;
}

// The loop ends when the copies no longer cover the next star or it has no row. If stars 1 and 2
// cost 2 and 3, a hero at star 0 given 4 copies ends at star 1 with 2 left.
BloodyStar BloodyHeroStars::calFragToStar(BloodyStar hero, int copies) const {
  hero.starLevel += copies;
  for (const BloodyHeroStarRow* next; (next = getRecord(hero.star + 1)) && hero.starLevel >= next->heroNum; ++hero.star)
    hero.starLevel -= next->heroNum;
  return hero;
}
