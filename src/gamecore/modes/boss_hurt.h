// Bosses that nobody can fell in one fight: so much damage, so many chests.
#pragma once
#include "gamebase/award.h"
#include "gamecore/goods/item_tables.h"

struct BossHurtAwardRow {
  int hurt{};
  int pid{};  // the group of mxRandBoxTable that the chest draws from
  FIELDS(hurt, pid)
};
// What previews show of a chest is to be had from its boss.
template <EItemGetWayType Way>
inline constexpr auto chestSource = [](std::vector<BossHurtAwardRow>& rows) {
  for (const BossHurtAwardRow& row : rows)
    for (const RandBoxRow& drawn : mxRandBoxTable.getRecord(row.pid))
      if (drawn.preview != 0) mxGetWayItemTable.addComonItem(drawn.id, Way, static_cast<EResourceType>(drawn.type));
};

// The boss of the day, as the server describes him.
struct BossHurt {
  double Hurt{};
  ::Award Award{};
  FIELDS(Hurt, Award)
};
struct BossDetail {
  int BossId{};
  std::vector<BossHurt> HurtList;  // rising
  FIELDS(BossId, HurtList)

  int getBoxCount(double damage) const {
    return int(std::ranges::count_if(HurtList, [damage](const BossHurt& chest) { return chest.Hurt <= damage; }));
  }
  // The threshold of the last of so many chests, and of the one that follows them.
  double getLastHurt(int boxes) const {
    const size_t known = std::min(size_t(boxes), HurtList.size());
    return known == 0 ? 0 : HurtList[known - 1].Hurt;
  }
  double getNextHurt(int boxes) const {
    return size_t(boxes) < HurtList.size() ? HurtList[size_t(boxes)].Hurt : 999'999'999;
  }
};
