/*
 * Draws one row of the box's group by weight and returns its award as a list of one.
 */
#include "practice/luck.h"

#include "gamecore/goods/item_tables.h"

std::vector<Award> openRandBox(int group) {
  const RandBoxRow* const drawn = drawByWeight(mxRandBoxTable.getRecord(group));
  return drawn ? std::vector{drawn->award()} : std::vector<Award>();
}
