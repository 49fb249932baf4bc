/*
 * Answers where an item can be got, starting from the ways the item table lists for it and
 * dropping those of another resource type. Sources that are no levels are marked open or locked
 * through mxFunHelper and sorted. Campaign, elite and trial boss levels go through waysOf and then
 * bestLevel, which picks one level by a test of the player's progress that each caller supplies.
 * The campaign and boss queries ask handlers of g_Self, the elite one reads g_GameData.
 */
#include "gamecore/player/get_way_handler.h"

#include <algorithm>

#include "gamecore/modes/force_elite_handler.h"
#include "gamecore/modes/force_handler.h"
#include "gamecore/modes/trial_boss_handler.h"
#include "gamecore/player/function_unlock.h"
#include "gamecore/player/game_data.h"
#include "gamecore/player/self_role.h"

namespace {
using enum EItemGetWayTypeMembers::EItemGetWayType;

// The function that a source leads to; 0 when it is open to everybody.
int functionOf(EItemGetWayType way) {
  // Several sources may share one function: both equipment souls depend on SmeltEquipMelt, and the
  // four season sources on MonthSeason.
  switch (way) {
    case GetWay_Shop1:
      return EFuncType::Shop1;
    case GetWay_Shop2:
      return EFuncType::Shop2;
    case GetWay_Shop3:
      return EFuncType::Shop3;
    case GetWay_Shop4:
      return EFuncType::Shop4;
    case GetWay_Bgz:
      return EFuncType::Bgz;
    case GetWay_Mirage:
      return EFuncType::Mirage;
    case GetWay_Pata:
      return EFuncType::Pata;
    case GetWay_Arena:
      return EFuncType::Arena;
    case GetWay_Peerage:
      return EFuncType::Peerage;
    case GetWay_Idle:
      return EFuncType::Idle;
    case GetWay_WorldBoss:
      return EFuncType::WorldBoss;
    case GetWay_Trial:
      return EFuncType::TrialRoundKill;
    case GetWay_HeroFragSoul:
      return EFuncType::SmeltHeroFrag;
    case GetWay_EquipFragSoul:
    case GetWay_EquipSoul:
      return EFuncType::SmeltEquipMelt;
    case GetWay_LegionDonate:
    case GetWay_LegionDonateTarget:
      return EFuncType::Legion;
    case GetWay_Grade:
      return EFuncType::CrossGradeRace;
    case GetWay_SeasonHero:
    case GetWay_SeasonTask:
    case GetWay_SeasonScore:
    case GetWay_SeasonShop:
      return EFuncType::MonthSeason;
    case GetWay_OperateElite:
      return EFuncType::ForceElite;
    case GetWay_OperateTrialBoss:
      return EFuncType::TrialBoss;
    default:
      return 0;
  }
}
// The counterpart for features that depend on the guild; 0 again means that no such lock applies.
int legionFunctionOf(EItemGetWayType way) {
  switch (way) {
    case GetWay_LegionBoss:
      return ElegionFuncType::Boss;
    case GetWay_LegionParty:
      return ElegionFuncType::Dinner;
    case GetWay_LegionRolling:
      return ElegionFuncType::Rolling;
    default:
      return 0;
  }
}

// Level sources have their own queries, so getWaysNoForce leaves them out.
bool isLevel(const WayEntry& way) {
  return way.wayType == GetWay_ForceAward || way.wayType == GetWay_ForceElite || way.wayType == GetWay_TrialBoss;
}

// Filters a copy of the item's ways; the result is empty when nothing fits, and bestLevel then
// returns null.
std::vector<WayEntry> waysOf(int resourceType, int itemId, EItemGetWayType wanted) {
  std::vector<WayEntry> ways = mxGetWayItemTable.getWays(itemId);
  std::erase_if(ways, [=](const WayEntry& way) { return way.wayType != wanted || way.itemType != resourceType; });
  return ways;
}

// Of the levels that a player has reached the highest, else the lowest there is.
template <class Reached>
const WayEntry* bestLevel(const std::vector<WayEntry>& ways, Reached reached) {
  const WayEntry* best = nullptr;
  for (const WayEntry& way : ways) {
    // A reached level replaces an unreached or lower one; an unreached level replaces only a
    // higher unreached one. With levels 12, 3 and 7 and progress 8, the choice goes from 12 to 3
    // to 7; with progress 2 it goes from 12 to 3 and stays there.
    if (!best || (reached(way) ? !reached(*best) || way.levelId > best->levelId
                               : !reached(*best) && way.levelId < best->levelId))
      best = &way;
  }
  // Points into the caller's vector, so it must be used before that vector goes.
  return best;
}
}  // namespace

bool mxGetWayHandler::isOpen(EItemGetWayType way) const {
  // A player function decides alone; the guild is asked only when there is none, and a source with
  // neither counts as open.
  if (const int func = functionOf(way)) return !mxFunHelper.isLockNoTip(func);
  const int legionFunc = legionFunctionOf(way);
  return legionFunc == 0 || !mxFunHelper.isLegionLockNoTip(legionFunc);
}

std::vector<WayEntry> mxGetWayHandler::getWaysNoForce(int resourceType, int itemId) const {
  std::vector<WayEntry> ways = mxGetWayItemTable.getWays(itemId);
  std::erase_if(ways, [&](const WayEntry& way) { return way.itemType != resourceType || isLevel(way); });
  // Must come before the sort, which reads passedValue.
  for (WayEntry& way : ways) way.passedValue = isOpen(way.wayType);
  // Negating puts open sources (-1) before locked ones (0); within each group the source type
  // decides, and equal ones keep their order from the table.
  std::ranges::stable_sort(ways, {}, [](const WayEntry& way) { return std::pair(-way.passedValue, way.wayType); });
  return ways;
}

int mxGetWayHandler::getWaysMaxForce(int resourceType, int itemId) const {
  const std::vector<WayEntry> ways = waysOf(resourceType, itemId, GetWay_ForceAward);
  const auto sweep = [](const WayEntry& way) { return g_Self->kForceHandler->getForceCanFightSweep(way.levelId); };
  // Where a sweep is possible the player need not fight.
  const WayEntry* best = bestLevel(ways, [&](const WayEntry& way) { return sweep(way).threeStars; });
  // If the first choice lacks three stars, no level has them, so the choice is repeated among
  // passed levels. With 3 and 5 passed and three stars on 3 alone, the answer is 3; without any
  // three stars it is 5.
  if (best && !sweep(*best).threeStars) best = bestLevel(ways, [&](const WayEntry& way) { return sweep(way).passed; });
  return best ? best->levelId : 0;
}

int mxGetWayHandler::getWaysForceElite(int resourceType, int itemId) const {
  // The stage equal to the recorded progress counts as reached.
  const int progress = g_GameData->ForceEliteInfo->LevelId;
  const std::vector<WayEntry> ways = waysOf(resourceType, itemId, GetWay_ForceElite);
  const WayEntry* best = bestLevel(ways, [progress](const WayEntry& way) { return way.levelId <= progress; });
  return best ? best->levelId : 0;
}

std::vector<WayEntry> mxGetWayHandler::getWaysTrialBosss(int resourceType, int itemId) const {
  // Grouped by boss, since progress is kept for each one separately; the map also returns them by
  // rising forceId.
  std::map<int, std::vector<WayEntry>> bosses;
  for (const WayEntry& way : waysOf(resourceType, itemId, GetWay_TrialBoss)) bosses[way.forceId].push_back(way);
  std::vector<WayEntry> best;
  for (const auto& [boss, ways] : bosses) {
    const int reached = g_Self->kTrialBossHandler->getTrialBossLevel(boss);
    // A group exists only once a way was put into it, so bestLevel cannot return null here. The
    // entry is copied, as the groups end with this call.
    best.push_back(*bestLevel(ways, [reached](const WayEntry& way) { return way.levelId <= reached; }));
  }
  return best;
}
