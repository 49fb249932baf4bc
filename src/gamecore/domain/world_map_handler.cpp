/*
 * Works out the state of the player's domain from what WorldInfo holds and from the level tables:
 * levels of buildings and techs, hourly yields, what has grown since the last collection. Callers
 * pass the present time in seconds, and nothing here changes the stock. hasGoods() gathers
 * finished casts and full yields into one answer, which hasRedPoint() gives for the server's time
 * once WorldInfo is there.
 */
#include "gamecore/domain/world_map_handler.h"

#include <array>
#include <limits>

#include "engine/lists.h"
#include "gamecore/domain/world_tables.h"
#include "gamecore/player/time_handler.h"

namespace {
constexpr double kYieldHours = 24;  // after that nothing more grows until he collects
}

double WorldCast::priceOfHurry(double now) const {
  constexpr double secondsPerDiamond = 360;
  // Every started 360 seconds cost a whole diamond: 725 seconds left make 3. A cast that has ended
  // costs 0.
  return std::ceil(std::max(EndTm - now, 0.0) / secondsPerDiamond);
}

int WorldInfo::getLevelByNodeId(int node) const {
  if (node == MainCity.NodeId) return MainCity.Level;
  if (node == SmithyInfo.NodeId) return SmithyInfo.Level;
  for (const auto* list : {&FarmlandList, &WoodlandList, &MarketList, &MineList, &VillageList})
    if (const auto found = findIn(*list, node, &WorldBuilding::NodeId)) return found->Level;
  return 0;
}

int WorldInfo::getLevelByTechId(int tech) const {
  const auto found = findIn(MainCity.TechList, tech, &WorldTech::TechId);
  return found ? found->Level : 0;
}

const WorldCast* WorldInfo::getWorldSmithyCastInfo(int index) const {
  return findIn(SmithyInfo.CastList, index, &WorldCast::Index);
}

bool WorldInfo::bWorldSmithyCraftIdUnlock(int craft) const { return contains(SmithyInfo.CraftList, craft); }

int WorldInfo::perHour(WorldYield yield) const {
  const auto of = [this](std::span<const WorldBuilding> buildings, const Table<WorldLandRow>& levels,
                         int WorldLandRow::*rate, int tech) {
    int sum = 0;
    for (const WorldBuilding& building : buildings)
      if (const WorldLandRow* level = levels.getRecord(building.Level)) sum += level->*rate;
    const WorldTechRow* const learnt = mxWorldTechTable.getRecord(tech, getLevelByTechId(tech));
    // Sums the buildings first and rounds down once: 15 an hour with 10 percent more is 15 * 110 /
    // 100 = 16.
    return sum * (100 + (learnt ? learnt->percent : 0)) / 100;
  };
  if (yield == WorldYield::Food)
    return of(FarmlandList, mxWorldFarmTable, &WorldLandRow::food, EWorldTechType::Farming);
  if (yield == WorldYield::Wood)
    return of(WoodlandList, mxWorldWoodlandTable, &WorldLandRow::wood, EWorldTechType::Forestry);
  // Copies just the WorldBuilding part of the main city, so that it can pass as a list of one. The
  // copy outlives the call that views it.
  const WorldBuilding city = MainCity;
  return of({&city, 1}, mxWorldMainCityTable, &WorldLandRow::people, EWorldTechType::Census);
}

int WorldInfo::waiting(WorldYield yield, double now) const {
  // The order of this array must follow the enumerators of WorldYield, which index it.
  const double since = std::array{Resource.FoodTm, Resource.WoodTm, Resource.PeopleTm}[size_t(yield)];
  // A time of 0 means that nothing grows yet. The clamp also keeps a clock behind the last
  // collection from giving a negative amount. At 10 an hour, 90 minutes give 15 and 30 hours give
  // 240.
  return since == 0 ? 0 : int(perHour(yield) * std::clamp((now - since) / 3600, 0.0, kYieldHours));
}

// People have no maximum, so there is always room for them.
int WorldInfo::roomFor(WorldYield yield) const {
  if (yield == WorldYield::Food) return Resource.FoodMax - Resource.Food;
  return yield == WorldYield::Wood ? Resource.WoodMax - Resource.Wood : std::numeric_limits<int>::max();
}

bool WorldInfo::hasGoods(double now) const {
  const auto isRipe = [&](WorldYield yield, double since) {
    return since != 0 && now - since >= kYieldHours * 3600 && roomFor(yield) > 0;
  };
  return std::ranges::any_of(SmithyInfo.CastList, [now](const WorldCast& cast) { return cast.EndTm <= now; }) ||
         isRipe(WorldYield::Food, Resource.FoodTm) || isRipe(WorldYield::Wood, Resource.WoodTm) ||
         isRipe(WorldYield::People, Resource.PeopleTm);
}

bool mxWorldMapHandler::hasRedPoint() const { return WorldInfo && WorldInfo->hasGoods(serverTime()); }
