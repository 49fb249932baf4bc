// Bosses that nobody can fell in one fight: so much damage, so many chests.
#pragma once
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
