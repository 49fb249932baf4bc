/*
 * Loads the tower's tables and finds the awards of a floor.
 */
#include "gamecore/modes/pata_tables.h"

BaseTable<PataBase> kPataBaseTable{"config/pata/qn_pataBaseJson"};
PataFloors mxPataPassAwardTable{
    "config/pata/qn_pataPassAwardCsv",
    source<EItemGetWayType::GetWay_Pata, &PataFloorRow::awardList, &PataFloorRow::awardBox>};
UnlockSteps mxPataUnlockTable{"config/pata/qn_pataUnlockCsv", sortedBy<&UnlockStepRow::roleLvl>};

const PataFloorRow* PataFloors::getRecord(int floor) const {
  const PataFloorRow* row = Table::getRecord(floor);
  // Floors count from 1, so the number of rows is also the last floor: of 300, floor 301 gives
  // 300.
  return row ? row : Table::getRecord(static_cast<int>(records.size()));
}
