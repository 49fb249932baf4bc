/*
 * Keeps the mirage's map and heroes as they arrive, and the team that is arranged from them. The
 * server's team fills both slots and lastSlots; edits and the automatic choice change slots alone,
 * and save() compares the two to decide whether to send. Events tell listeners when the heroes or
 * the team have changed.
 */
#include "gamecore/modes/mirage_handler.h"

#include "engine/lists.h"
#include "engine/log.h"
#include "gamebase/events.h"
#include "gamecore/combat/combat_define.h"
#include "gamecore/formation/auto_formation.h"
#include "gamecore/player/function_unlock.h"
#include "gamecore/player/game_data.h"
#include "gamecore/player/self_role.h"
#include "gamecore/player/time_handler.h"
#include "gamecore/requests.h"

void mxMirageHandler::updateMirageInfoData(const Json& mirageInfo) {
  // Data that is no object is logged and leaves the old map and base info as they were.
  if (!mirageInfo.is_object()) return echo("warning: invalid MirageInfo");
  MirageMapInfo = fromJson<::MirageMapInfo>(at(mirageInfo, "MirageMapInfo"));
  g_GameData.edit().MirageBaseInfo.set(fromJson<MirageBaseInfo>(at(mirageInfo, "MirageBaseInfo")));
}

void mxMirageHandler::updateMirageHeroList(std::vector<MirageHero> heroes) {
  MirageHeroList = std::move(heroes);
  g_GameEventMgr.sendEvent(Event_Update_MirageInfo);
}

const MirageHero* mxMirageHandler::getHeroData(int heroTid) const {
  return findIn(MirageHeroList, heroTid, &MirageHero::TemplateId);
}

bool mxMirageHandler::haveAllFallen() const {
  // all_of is true for an empty list, so without the first test a player with no heroes would
  // count as beaten.
  return !MirageHeroList.empty() && std::ranges::all_of(MirageHeroList, [](auto& hero) { return hero.HPPct <= 0; });
}

void mxMirageHandler::updateServerFormation(const std::vector<MirageHero>& team) {
  // Places that the new team doesn't name must end up empty, so all are cleared first.
  slots = {};
  for (const MirageHero& hero : team)
    if (isGridSlot(hero.Index)) slots[hero.Index] = hero.TemplateId;
  lastSlots = slots;
  g_GameEventMgr.sendEvent(Event_Update_MirageFormation);
}

void mxMirageHandler::save() {
  if (lastSlots == slots) return;
  // An empty lastSlots equals no team, so until the server's team comes in, another save sends
  // again even if nothing has changed.
  lastSlots.reset();
  g_SendRequest("GS_Mirage_SetLayout_Req", {{"Layout", json::array(slots.begin(), slots.end())}});
  g_GameEventMgr.sendEvent(Event_Update_MirageFormation);
}

void mxMirageHandler::onAutoFormation() {
  std::vector<MirageHero> heroes = MirageHeroList;
  // Strongest first; equal FV is decided by QualityLevel, then by Level.
  std::ranges::stable_sort(heroes, std::greater(),
                           [](const MirageHero& hero) { return std::tuple(hero.FV, hero.QualityLevel, hero.Level); });
  std::vector<int> living;
  for (const MirageHero& hero : heroes)
    if (hero.HPPct > 0) living.push_back(hero.TemplateId);
  slots = autoFormation(living);
  save();
}

bool mxMirageHandler::hasRedPoint() const {
  const MirageBaseInfo& mirage = *g_GameData->MirageBaseInfo;
  if (mirage.RestTm == 0 || mxFunHelper.isLockNoTip(EFuncType::Mirage)) return false;
  const double left = timeUntil(mirage.RestTm);
  // With five hours left and the mirage not passed, the point shows even after the window has been
  // seen.
  bool waits = haveRedPoint || (left > 0 && left < 24 * 3600 && mirage.Pass != ETrueORFalse::True);
  // At Layer 3 the awards of layers 1 and 2 count; that of layer 3 waits for Pass.
  for (int layer = 1; layer <= kMirageLayers; ++layer)
    waits |= mirage.isLayerDone(layer) && !mirage.layerAwardGet(layer);
  return waits;
}
