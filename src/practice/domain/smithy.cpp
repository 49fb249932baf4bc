// The smithy of the domain. Every hour that it has cast is experience for it.
#include "gamecore/feature/world_tables.h"
#include "practice/domain/domain.h"

namespace {
constexpr int kExpPerHour = 10, kMostCasts = 999'999;

json::object tellOfSmithy(Player& player) { return tellOfDomain(player, {"Resource", "SmithyInfo"}); }

json::object raiseSmithy(Player& player) {
  WorldInfo& domain = domainOf(player);
  WorldSmithyInfo& smithy = domain.SmithyInfo;
  const WorldSmithyRow* const next = mxWorldSmithyTable.getRecord(smithy.Level + 1);
  refuseIf(!next, ERefusal::AtTheTop);
  refuseIf(smithy.exp < next->exp, ERefusal::NotReached);
  payForBuilding(domain.Resource, next->costWood, next->costPeople);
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
  const auto recipe = std::ranges::find(recipes, request.TemplateId, &WorldSmithyCastRow::propsId);
  refuseIf(recipe == recipes.end(), ERefusal::IllegalRequest);
  refuseIf(domainOf(player).bWorldSmithyCraftIdUnlock(recipe->id), ERefusal::AlreadyTaken);
  player.pay({{EResourceType::Props, recipe->propsId, 1}});
  domainOf(player).SmithyInfo.CraftList.push_back(recipe->id);
  return tellOfSmithy(player);
}

json::object cast(Player& player, const SmithyReq& request) {
  WorldInfo& domain = domainOf(player);
  const WorldSmithyCastRow& recipe = needRow(mxWorldSmithyCastTable.getRecord(request.CraftId));
  refuseIf(request.Count < 1 || request.Count > kMostCasts, ERefusal::IllegalRequest);
  refuseIf(!domain.bWorldSmithyCraftIdUnlock(recipe.id), ERefusal::Locked);
  refuseIf(domain.SmithyInfo.Level < recipe.smithyLvl, ERefusal::LevelTooLow);
  int slot = 1;
  while (domain.getWorldSmithyCastInfo(slot)) ++slot;
  refuseIf(slot > needRow(mxWorldSmithyTable.getRecord(domain.SmithyInfo.Level)).slot, ERefusal::NoAttempts);
  std::vector<Award> costs = recipe.costList;
  for (Award& cost : costs) cost.count *= request.Count;
  player.pay(costs);
  domain.SmithyInfo.CastList.push_back(
      {slot, recipe.id, request.Count, calendarTime() + kSecondsPerHour * recipe.hour * request.Count});
  return tellOfSmithy(player);
}

json::object takeCast(Player& player, const SmithyReq& request) {
  WorldInfo& domain = domainOf(player);
  const WorldCast* const done = domain.getWorldSmithyCastInfo(request.Index);
  refuseIf(!done || done->EndTm > calendarTime(), ERefusal::NotReached);
  const WorldSmithyCastRow& recipe = needRow(mxWorldSmithyCastTable.getRecord(done->CraftId));
  player.award({{recipe.award.type, recipe.award.id, recipe.award.count * done->Count}});
  domain.SmithyInfo.exp += kExpPerHour * recipe.hour * done->Count;
  std::erase_if(domain.SmithyInfo.CastList, [&](const WorldCast& each) { return each.Index == request.Index; });
  return tellOfSmithy(player);
}
}  // namespace

extern const Feature worldSmithyFeature{.rules = {{"GS_WorldSmithy_Upgrade_Req", rule(raiseSmithy)},
                                                  {"GS_WorldSmithy_CraftActive_Req", rule(learnRecipe)},
                                                  {"GS_WorldSmithy_Cast_Req", rule(cast)},
                                                  {"GS_WorldSmithy_CastComplete_Req", rule(takeCast)}}};
