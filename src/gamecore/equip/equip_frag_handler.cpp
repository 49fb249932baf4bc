/*
 * Compares fragment counts with what the quality of the finished piece demands, and raises the red
 * point from that.
 */
#include "gamecore/equip/equip_frag_handler.h"

#include "gamecore/equip/equip_handler.h"
#include "gamecore/equip/equip_tables.h"
#include "gamecore/player/self_role.h"

bool mxEquipFragHandler::equipFragCanCompose(int equipTid, long long frags) const {
  return mxEquipTable.getEquipComposeNeeds(equipTid).frags <= frags;
}

bool mxEquipFragHandler::hasRedPoint() const {
  return std::ranges::any_of(list(), [this](const ResourceStack& frag) {
    // An unknown template has quality -1 and drops out here, before its needs are asked.
    return mxEquipTable.getEquipQuality(frag.Id) >= EQuality::Purple && equipFragCanCompose(frag.Id, frag.Count) &&
           !g_Self->kEquipHandler->btempIdEquipHave(frag.Id);
  });
}
