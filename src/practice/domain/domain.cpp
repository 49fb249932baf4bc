/*
 * Founds and keeps a player's domain: its open ground, buildings, techs and stocks. Every request
 * reaches the state through domainOf, which founds the domain if need be, deals the events of a
 * new day and mends stored moments before a rule sees them. The rules then check, take the price,
 * make the change and answer with the whole domain or the members concerned. Founding and the
 * opening of fog both end in settleOpenGround, which turns uncovered places into the player's own.
 * The stocks filled by collectYield are what buildings and techs are paid from.
 */
#include "practice/domain/domain.h"
#include "practice/owned.h"

#include "engine/lists.h"
#include "gamecore/domain/world_tables.h"

namespace {
struct Domain : WorldInfo {
  static constexpr std::string_view kName = "domain";
  // The day whose events were dealt last; domainOf compares it with today.
  Day eventsDay{};
  FIELDS_OF(WorldInfo, eventsDay)
};

// FogList holds the regions already opened, not those still covered. A place that belongs to no
// region is never under fog.
bool isUnderFog(const WorldInfo& domain, const WorldMapRow& place) {
  const WorldFogRow* const region =
      mxWorldFogTable.getFid(WorldFogs::getFogIndex(place.position.at(0), place.position.at(1)));
  return region && !std::ranges::count(domain.FogList, region->id);
}

// The pointer leads into the domain itself, so callers change the real list. It is null for a type
// that keeps no list, such as the main city or the smithy.
std::vector<WorldBuilding>* buildingsOf(WorldInfo& domain, int type) {
  const std::pair<int, std::vector<WorldBuilding>*> lists[] = {{EWorldNodeType::Farmland, &domain.FarmlandList},
                                                               {EWorldNodeType::Woodland, &domain.WoodlandList},
                                                               {EWorldNodeType::Market, &domain.MarketList},
                                                               {EWorldNodeType::Mine, &domain.MineList},
                                                               {EWorldNodeType::Village, &domain.VillageList}};
  for (const auto& [kind, list] : lists)
    if (kind == type) return list;
  return nullptr;
}

// What the fog has given up is his, at the first level.
void settleOpenGround(WorldInfo& domain) {
  for (const WorldMapRow& place : mxWorldMapTable.records) {
    // NodeList remembers what was settled before. This makes the pass repeatable: without it, each
    // opened region would add every earlier building again at level 1.
    if (isUnderFog(domain, place) || std::ranges::count(domain.NodeList, place.id)) continue;
    domain.NodeList.push_back(place.id);
    if (place.type == EWorldNodeType::MainCity) domain.MainCity.NodeId = place.id;
    if (place.type == EWorldNodeType::Smithy) domain.SmithyInfo.NodeId = place.id;
    if (auto* const list = buildingsOf(domain, place.type)) list->push_back({place.id, 1});
  }
}

// Runs once for a domain, because it lifts MainCity.Level from 0, the mark by which domainOf knows
// an unfounded one. It must not call domainOf itself while that level is still 0.
void found(WorldInfo& domain) {
  const int store = needRow(mxWorldMainCityTable.getRecord(1)).store;
  const double now = calendarTime();
  // The three moments start at now, so that yields are reckoned from the founding.
  domain.Resource = {600, store, 1500, store, 80, now, now, now};
  domain.MainCity.Level = domain.SmithyInfo.Level = 1;
  domain.SmithyInfo.maxLevel = int(mxWorldSmithyTable.records.size());
  for (const WorldSmithyCastRow& recipe : mxWorldSmithyCastTable.records)
    if (recipe.propsId == 0) domain.SmithyInfo.CraftList.push_back(recipe.id);
  // Regions that ask for no tech level are opened first, as settleOpenGround goes by FogList.
  for (const WorldFogRow& region : mxWorldFogTable.records)
    if (region.techLvl == 0) domain.FogList.push_back(region.id);
  settleOpenGround(domain);
}

json::object wholeDomain(Player& player) { return {{"WorldInfo", toJson(domainOf(player))}}; }

struct OpenFogReq {
  int FogId{};
  FIELDS(FogId)
};
json::object openFog(Player& player, const OpenFogReq& request) {
  WorldInfo& domain = domainOf(player);
  const WorldFogRow& region = needRow(mxWorldFogTable.getRecord(request.FogId));
  claimOnce(domain.FogList, region.id);
  refuseIf(domain.getLevelByTechId(EWorldTechType::Fog) < region.techLvl, ERefusal::Locked);
  player.pay({region.costList});
  // This has to follow the entry of the region in FogList, or its places would still count as
  // fogged and be passed over.
  settleOpenGround(domain);
  return wholeDomain(player);
}

// Raises by one level and returns the row of the level reached. The lack of a next row is what
// marks the top, and nothing is paid in that case.
const WorldLandRow& raiseBuilding(WorldInfo& domain, WorldBuilding& building, const Table<WorldLandRow>& levels) {
  const WorldLandRow* const next = levels.getRecord(building.Level + 1);
  refuseIf(!next, ERefusal::AtTheTop);
  payForBuilding(domain.Resource, next->costWood, next->costPeople);
  ++building.Level;
  return *next;
}

json::object raiseMainCity(Player& player) {
  WorldInfo& domain = domainOf(player);
  // Both stores share one limit, that of the new main city level, and it replaces the old limit
  // rather than adding to it.
  domain.Resource.FoodMax = domain.Resource.WoodMax =
      raiseBuilding(domain, domain.MainCity, mxWorldMainCityTable).store;
  return tellOfDomain(player, {"Resource", "MainCity"});
}

// Type must be Farmland or Woodland: buildingsOf is dereferenced unchecked, and whatever is not a
// farm is raised by the woodland table.
template <int Type>
json::object raiseLand(Player& player, const WorldNodeReq& request) {
  constexpr bool isFarm = Type == EWorldNodeType::Farmland;
  WorldInfo& domain = domainOf(player);
  auto& lands = *buildingsOf(domain, Type);
  const auto land = findIn(lands, request.NodeId, &WorldBuilding::NodeId);
  refuseIf(!land, ERefusal::IllegalRequest);
  raiseBuilding(domain, *land, isFarm ? mxWorldFarmTable : mxWorldWoodlandTable);
  return tellOfDomain(player, {"Resource", isFarm ? "FarmlandList" : "WoodlandList"});
}

struct WorldTechReq {
  int TechId{};
  FIELDS(TechId)
};
json::object study(Player& player, const WorldTechReq& request) {
  WorldInfo& domain = domainOf(player);
  const int level = domain.getLevelByTechId(request.TechId) + 1;
  const WorldTechRow* const next = mxWorldTechTable.getRecord(request.TechId, level);
  refuseIf(!next, ERefusal::AtTheTop);
  // No tech may pass the main city: with the city at level 3, a tech at 3 has to wait until the
  // city reaches 4.
  refuseIf(level > domain.MainCity.Level, ERefusal::LevelTooLow);
  refuseIf(domain.Resource.Food < next->costFood, ERefusal::NoMaterials);
  domain.Resource.Food -= next->costFood;
  // The old entry goes before the new one is added, so that a tech has a single entry and thus one
  // level.
  std::erase_if(domain.MainCity.TechList, [&](const WorldTech& tech) { return tech.TechId == request.TechId; });
  domain.MainCity.TechList.push_back({request.TechId, level});
  return tellOfDomain(player, {"Resource", "MainCity"});
}

// The three arguments must speak of the same resource, since Yield decides the amount while Stock
// and Since say what is filled and which clock restarts.
template <WorldYield Yield, int WorldResource::*Stock, double WorldResource::*Since>
json::object collectYield(Player& player) {
  WorldInfo& domain = domainOf(player);
  WorldResource& held = domain.Resource;
  const int waiting = domain.waiting(Yield, calendarTime()), room = domain.roomFor(Yield);
  refuseIf(waiting <= 0, ERefusal::NotReached);
  refuseIf(room <= 0, ERefusal::AtTheTop);
  // What finds no room is given up, because the clock restarts in full: with 50 waiting and room
  // for 20, 20 are added and the other 30 are gone.
  held.*Stock += std::min(waiting, room);
  held.*Since = calendarTime();
  return tellOfDomain(player, {"Resource"});
}
}  // namespace

WorldInfo& domainOf(Player& player) {
  Domain& domain = player.state<Domain>();
  if (domain.MainCity.Level == 0) found(domain);
  // The exchange stores today and hands back the day before it, so later calls on the same day
  // deal nothing.
  if (std::exchange(domain.eventsDay, today()) != today()) dealWorldEvents(domain);
  WorldResource& held = domain.Resource;
  for (double* since : {&held.FoodTm, &held.WoodTm, &held.PeopleTm}) mendMoment(*since, calendarTime(), kSecondsPerDay);
  for (WorldCast& cast : domain.SmithyInfo.CastList)
    if (const WorldSmithyCastRow* const recipe = mxWorldSmithyCastTable.getRecord(cast.CraftId))
      mendMoment(cast.EndTm, calendarTime() + kSecondsPerHour * recipe->hour * cast.Count);
  return domain;
}

// Serializes the domain as it stands at the call, so rules call it last. The names must be those
// of the serialized members.
json::object tellOfDomain(Player& player, std::initializer_list<std::string_view> members) {
  const Json domain = toJson(domainOf(player));
  json::object answer;
  for (const std::string_view member : members) answer[member] = at(domain, member);
  return answer;
}

void payForBuilding(WorldResource& stock, int wood, int people) {
  // Both stocks are checked before either is touched, so a refusal takes nothing.
  refuseIf(stock.Wood < wood || stock.People < people, ERefusal::NoMaterials);
  stock.Wood -= wood;
  stock.People -= people;
}

extern const Feature domainFeature{
    .rules = {{"GS_World_Data_Req", rule(wholeDomain)},
              {"GS_World_OpenFog_Req", rule(openFog)},
              {"GS_World_MainCityUpgrade_Req", rule(raiseMainCity)},
              {"GS_World_TechUpgrade_Req", rule(study)},
              {"GS_WorldFarmland_Upgrade_Req", rule(raiseLand<EWorldNodeType::Farmland>)},
              {"GS_WorldWoodland_Upgrade_Req", rule(raiseLand<EWorldNodeType::Woodland>)},
              {"GS_World_FoodCollect_Req",
               rule(collectYield<WorldYield::Food, &WorldResource::Food, &WorldResource::FoodTm>)},
              {"GS_World_WoodCollect_Req",
               rule(collectYield<WorldYield::Wood, &WorldResource::Wood, &WorldResource::WoodTm>)},
              {"GS_World_PeopleCollect_Req",
               rule(collectYield<WorldYield::People, &WorldResource::People, &WorldResource::PeopleTm>)}}};
