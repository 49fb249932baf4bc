// The smithy of the domain. Every hour that it has cast is experience for it.
#include "engine/lists.h"
#include "gamebase/award.h"
#include "gamecore/domain/world_tables.h"
#include "practice/domain/domain.h"

namespace {
// The upper limit on Count keeps a single request from multiplying costs and hours without bound.
constexpr int kExpPerHour = 10, kMostCasts = 999'999;

json::object tellOfSmithy(Player& player) { return tellOfDomain(player, {"Resource", "SmithyInfo"}); }

json::object raiseSmithy(Player& player) {
  WorldInfo& domain = domainOf(player);
  WorldSmithyInfo& smithy = domain.SmithyInfo;
  const WorldSmithyRow* const next = mxWorldSmithyTable.getRecord(smithy.Level + 1);
  refuseIf(!next, ERefusal::AtTheTop);
  refuseIf(smithy.exp < next->exp, ERefusal::NoExperience);
  payForBuilding(domain.Resource, next->costWood, next->costPeople);
  // Experience is spent, and the rest carries over: with 130 held and 100 asked, 30 remain towards
  // the following level.
  smithy.exp -= next->exp;
  ++smithy.Level;
  return tellOfSmithy(player);
}

struct SmithyReq {
  int TemplateId{}, CraftId{}, Count{}, Index{};
  FIELDS(TemplateId, CraftId, Count, Index)
};

json::object learnRecipe(Player& player, const SmithyReq& request) {
  const auto& recipes = mxWorldSmithyCastTable.records;
  // The request names the item that teaches the recipe, not the recipe; the recipe's own id is
  // what CraftList stores.
  const auto recipe = findIn(recipes, request.TemplateId, &WorldSmithyCastRow::propsId);
  refuseIf(!recipe, ERefusal::IllegalRequest);
  refuseIf(domainOf(player).bWorldSmithyCraftIdUnlock(recipe->id), ERefusal::AlreadyTaken);
  player.pay({{EResourceType::Props, recipe->propsId, 1}});
  domainOf(player).SmithyInfo.CraftList.push_back(recipe->id);
  return tellOfSmithy(player);
}

std::vector<Award> costsOf(const WorldSmithyCastRow& recipe, int count) {
  // A copy is scaled, so the shared table row keeps the price of a single cast.
  std::vector<Award> costs = recipe.costList;
  for (Award& cost : costs) cost.count *= count;
  return costs;
}

json::object cast(Player& player, const SmithyReq& request) {
  WorldInfo& domain = domainOf(player);
  const WorldSmithyCastRow& recipe = needRow(mxWorldSmithyCastTable.getRecord(request.CraftId));
  // A Count of zero or less has to stop here, as costsOf would turn it into a free or negative
  // price.
  refuseIf(request.Count < 1 || request.Count > kMostCasts, ERefusal::IllegalRequest);
  refuseIf(!domain.bWorldSmithyCraftIdUnlock(recipe.id), ERefusal::Locked);
  refuseIf(domain.SmithyInfo.Level < recipe.smithyLvl, ERefusal::LevelTooLow);
  // Takes the lowest free slot: with 1 and 3 in use, it is 2. A finished cast keeps its slot until
  // takeCast removes it.
  int slot = 1;
  while (domain.getWorldSmithyCastInfo(slot)) ++slot;
  // The smithy's level sets how many slots there are, so a first free slot beyond that number
  // means that all are in use.
  refuseIf(slot > needRow(mxWorldSmithyTable.getRecord(domain.SmithyInfo.Level)).slot, ERefusal::FurnacesInUse);
  player.pay(costsOf(recipe, request.Count));
  // The casts of one order run one after another in the reckoning: 3 casts of 2 hours end together
  // after 6 hours, and none can be taken earlier.
  domain.SmithyInfo.CastList.push_back(
      {slot, recipe.id, request.Count, calendarTime() + kSecondsPerHour * recipe.hour * request.Count});
  return tellOfSmithy(player);
}

// What is in the slot; refused unless it is done, or not yet done, as asked.
auto castIn(WorldInfo& domain, int slot, bool isDone) {
  const auto cast = std::ranges::find(domain.SmithyInfo.CastList, slot, &WorldCast::Index);
  refuseIf(cast == domain.SmithyInfo.CastList.end(), ERefusal::IllegalRequest);
  // A cast ending at this very moment counts as done. With isDone true a running cast is refused,
  // with false a finished one, so that it can be neither hurried nor cancelled.
  refuseIf((cast->EndTm <= calendarTime()) != isDone, isDone ? ERefusal::NotReached : ERefusal::AlreadyTaken);
  return cast;
}

json::object takeCast(Player& player, const SmithyReq& request) {
  WorldSmithyInfo& smithy = domainOf(player).SmithyInfo;
  const auto done = castIn(domainOf(player), request.Index, true);
  const WorldSmithyCastRow& recipe = needRow(mxWorldSmithyCastTable.getRecord(done->CraftId));
  player.award({{recipe.award.type, recipe.award.id, recipe.award.count * done->Count}});
  // The hours come from the recipe and not from the clock, so a hurried cast earns as much as one
  // waited for: 2 hours cast 3 times give 60.
  smithy.exp += kExpPerHour * recipe.hour * done->Count;
  // Erased last, because the award and the experience are still read through this iterator.
  smithy.CastList.erase(done);
  return tellOfSmithy(player);
}

json::object hurryCast(Player& player, const SmithyReq& request) {
  const auto running = castIn(domainOf(player), request.Index, false);
  // The price depends on the time left, so it must be taken before EndTm is moved.
  player.pay({diamonds(running->priceOfHurry(calendarTime()))});
  // This only makes the cast count as done; the goods and the experience still come through
  // takeCast, which also frees the slot.
  running->EndTm = calendarTime();
  return tellOfSmithy(player);
}

// Its materials come back.
json::object cancelCast(Player& player, const SmithyReq& request) {
  const auto running = castIn(domainOf(player), request.Index, false);
  // The refund uses the same reckoning as the payment in cast, for the whole Count, however much
  // time has passed. No experience is given.
  player.award(costsOf(needRow(mxWorldSmithyCastTable.getRecord(running->CraftId)), running->Count));
  domainOf(player).SmithyInfo.CastList.erase(running);
  return tellOfSmithy(player);
}
}  // namespace

extern const Feature worldSmithyFeature{.rules = {{"GS_WorldSmithy_Upgrade_Req", rule(raiseSmithy)},
                                                  {"GS_WorldSmithy_CraftActive_Req", rule(learnRecipe)},
                                                  {"GS_WorldSmithy_Cast_Req", rule(cast)},
                                                  {"GS_WorldSmithy_CastComplete_Req", rule(takeCast)},
                                                  {"GS_WorldSmithy_CastSpeed_Req", rule(hurryCast)},
                                                  {"GS_WorldSmithy_CastCancel_Req", rule(cancelCast)}}};
