// Prices, boxes and gear: the look-ups with a rule of their own.
#include <gmock/gmock.h>

#include "game_tables.h"
#include "gamecore/equip/equip_tables.h"
#include "gamecore/equip/talisman_tables.h"
#include "gamecore/goods/item_tables.h"
#include "gamecore/goods/money_tables.h"

using testing::ElementsAre;

TEST(Money, PricesOfExchangesClimbAndTheLastRepeats) {
  MoneyExchanges exchanges{"qn_exchange", by<&MoneyExchangeRow::id>};
  // The rows are written here and not taken from the game's tables, so the sums below can be
  // followed by hand.
  exchanges.read(*parseJson(R"([{"id":1,"cost":[0,10,20,50],"count":3},{"id":4,"cost":[5,30,10],"batch":1}])"));
  EXPECT_EQ(exchanges.getCostByIdAndCount(1, 1), 0);
  EXPECT_EQ(exchanges.getCostByIdAndCount(1, 10), 50);
  // An unknown id costs -1, because 0 is a real price: the first exchange of row 1 is free.
  EXPECT_EQ(exchanges.getCostByIdAndCount(2, 1), -1);
  // One exchange is done and five more are wanted, the second to the sixth: 10 + 20 + 50 + 50 + 50
  // = 180.
  EXPECT_EQ(exchanges.getMoneyTypeCostByCount(1, 1, 5), 180);
  EXPECT_EQ(exchanges.getMoneyTypeCostByCount(1, 9, 2), 100);
  EXPECT_EQ(exchanges.getMoneyTypeExchangeCount(4, 0, 20), 2);  // 5 and 10; 30 is too much
  // After three exchanges the price stays at 50, so 120 pays for two and leaves 20.
  EXPECT_EQ(exchanges.getMoneyTypeExchangeCount(1, 3, 120), 2);
  EXPECT_FALSE(exchanges.isCanBatch(1));
  // Id 2 has no row and may be batched all the same; it is row 1, present but without the batch
  // field, that says no.
  EXPECT_TRUE(exchanges.isCanBatch(2));
}

TEST(Boxes, TellWhatTheyMayHoldAndHowLikely) {
  RandBoxes boxes{"qn_randBox", sortGroups, by<&RandBoxRow::pid>};
  boxes.read(*parseJson(R"([{"pid":7,"type":3,"id":2,"count":1,"weight":5},{"pid":7,"type":1,"id":9,"count":1},
      {"pid":7,"type":3,"id":1,"count":1,"weight":4},{"pid":7,"type":3,"id":1,"count":9,"weight":5}])"));
  std::vector<int> counts;
  // Packs id and count into one number, which stays unambiguous while the counts are below 10.
  for (const RandBoxRow& row : boxes.getRecord(7)) counts.push_back(row.id * 10 + row.count);
  // The order is by id first, and for id 1 the nine pieces of weight 5 come before the single one
  // of weight 4. Id 9, which has no weight, is not listed.
  EXPECT_THAT(counts, ElementsAre(19, 11, 21));
  // The weights add up to 5 + 4 + 5 = 14, and 5 / 14 is 35.7%.
  EXPECT_EQ(boxes.getRateString(7, 3, 2), "35.7%");
  EXPECT_EQ(boxes.getRateString(7, 1, 9), "0.0%");
  EXPECT_EQ(boxes.getRateString(8, 1, 9), "0.0%");
  EXPECT_TRUE(boxes.getRecord(8).empty());
}

class Gear : public GameTables {};

TEST_F(Gear, LevelsCostGoldUpToThePlayersLevel) {
  // Five levels are asked from 14, but the player's level 16 stops the sum after levels 15 and 16.
  EXPECT_EQ(mxEquipLevelUpgradeTable.getCost(14, 5, 16), 50);
  EXPECT_EQ(mxEquipLevelUpgradeTable.getCost(82, 2, 90), 1615500 + 1607200);
  // A piece already at the player's level still shows the price of its next level and not 0, which
  // is kept for the end of the table at 100.
  EXPECT_EQ(mxEquipLevelUpgradeTable.getCost(20, 5, 20), mxEquipLevelUpgradeTable.getRecord(21)->cost);
  EXPECT_EQ(mxEquipLevelUpgradeTable.getCost(100, 1, 100), 0);
}

TEST_F(Gear, StarsAskForTheMaterialOfTheSlot) {
  EXPECT_THAT(mxEquipStarUpgradeTable.getCostList(1, EEquipType::Book),
              ElementsAre(Award{EResourceType::Item, 4012405, 1}, Award{EResourceType::Money, 12, 10}));
  // Slot 7 has no material, and the list is then empty rather than holding the money alone.
  EXPECT_THAT(mxEquipStarUpgradeTable.getCostList(1, 7), ElementsAre());
}

TEST_F(Gear, SuitsHaveFourPiecesAndTheirEffectsAText) {
  std::vector<int> slots;
  for (const EquipRow* piece : mxEquipTable.getSuitList(1402)) slots.push_back(piece->type);
  EXPECT_THAT(slots, ElementsAre(3, 4, 5, 6));
  const std::string hp = getConfigTable("heroAttrLang.4"), speed = getConfigTable("heroAttrLang.15");
  // A fixed bonus is printed as it is and a percentage times 100, so 0.035 reads 3.5%. Each effect
  // brings its own leading space, hence the one at the start.
  EXPECT_EQ(mxEquipSuitTable.calEquipSuit({{EAttrType::HP, EAttrAdditionType::Fixed, 750},
                                           {EAttrType::Speed, EAttrAdditionType::Percent, 0.035}}),
            " " + hp + " +750 " + speed + " +3.5%");
}

TEST_F(Gear, TalismansRiseAsFarAsTheyMay) {
  const int second = mxTalismanUpgradeTable.getRecord(2)->exp, third = mxTalismanUpgradeTable.getRecord(3)->exp;
  EXPECT_EQ(mxTalismanUpgradeTable.calLevelExp(1), 0);
  EXPECT_EQ(mxTalismanUpgradeTable.calLevelExp(3), second + third);
  // One point short of level 3: the step to level 2 is paid and third - 1 points remain as
  // progress.
  EXPECT_EQ(mxTalismanUpgradeTable.calUpgradeExp(1, second + third - 1, 20), (TalismanGrowth{2, third - 1}));
  EXPECT_EQ(mxTalismanUpgradeTable.calUpgradeExp(1, 1'000'000'000, 15).level, 15);
  // The allowed level 999 lies beyond the table, so the growth ends at its last level, 80.
  EXPECT_EQ(mxTalismanUpgradeTable.calUpgradeExp(79, 1'000'000'000, 999).level, 80);
}
