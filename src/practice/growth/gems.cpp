/*
 * Merges gems into a larger one and works out which gems could go into a wanted level. Both count
 * in gems of the first level, which makes levels comparable. composeGems pays and awards, with
 * composedGem choosing the result; calculate only reads the bag and proposes.
 */
#include "practice/growth/gems.h"

#include <algorithm>

#include "engine/lists.h"
#include "gamebase/version.h"
#include "gamecore/equip/gem_tables.h"
#include "practice/rules.h"

namespace {
// In gems of the first level.
long long worthOf(int level) {
  // Levels 1, 2 and 3 are worth 1, 5 and 25.
  long long worth = 1;
  while (level-- > 1) worth *= 5;
  return worth;
}

struct ComposeReq {
  std::vector<std::vector<int>> GemList;  // gem and count
  FIELDS(GemList)
};
void composeGems(Player& player, const ComposeReq& request) {
  std::vector<Award> gems;
  for (const std::vector<int>& gem : request.GemList) {
    refuseIf(gem.size() < 2 || gem[1] < 1, ERefusal::IllegalRequest);
    gems.push_back({EResourceType::Gem, gem[0], static_cast<double>(gem[1])});
  }
  player.pay(gems);
  player.award({{EResourceType::Gem, composedGem(gems), 1}});
}

struct CalcReq {
  int Level{}, Shape{};
  FIELDS(Level, Shape)
};
// Which gems of lower levels would go into one of this: as few as possible.
json::object calculate(Player& player, const CalcReq& request) {
  refuseIf(request.Level < 2 || request.Level > g_VersionMgr.getMaxGemsComposeLevel(), ERefusal::IllegalRequest);
  long long missing = worthOf(request.Level);
  std::vector<Award> gems;
  // Going down from the highest level keeps the number of gems small. For level 3, worth 25, four
  // gems of level 2 cover 20 and five of level 1 the rest.
  for (int level = request.Level - 1; level >= 1; --level)
    for (const ResourceStack& stack : player.data.GemList) {
      const GemRow* gem = mxGemTable.getRecord(stack.Id);
      if (!gem || gem->type != level || gem->gemShape != request.Shape) continue;
      // The division rounds down, so a gem worth more than what is missing is not used.
      const long long used = std::min(stack.Count, missing / worthOf(level));
      missing -= used * worthOf(level);
      if (used > 0) gems.push_back({EResourceType::Gem, gem->id, static_cast<double>(used)});
    }
  refuseIf(missing > 0, ERefusal::NoMaterials);
  return {{"AwardList", toJson(gems)}};
}
}  // namespace

int composedGem(const std::vector<Award>& gems) {
  refuseIf(gems.empty(), ERefusal::IllegalRequest);
  // The last gem sets the attribute; the others need only share its shape.
  const GemRow* target = mxGemTable.getRecord(gems.back().id);
  long long worth = 0;
  for (const Award& gem : gems) {
    const GemRow* row = mxGemTable.getRecord(gem.id);
    refuseIf(!row || !target || row->gemShape != target->gemShape, ERefusal::IllegalRequest);
    worth += worthOf(row->type) * static_cast<long long>(gem.count);
  }
  // The worth must match exactly: five gems of level 2 make 25, a level 3, while six make 30 and
  // fit nothing.
  const auto made = findIf(mxGemTable.records, [&](const GemRow& row) {
    return row.gemShape == target->gemShape && row.attr.front().type == target->attr.front().type &&
           worthOf(row.type) == worth;
  });
  refuseIf(!made || made->type > g_VersionMgr.getMaxGemsComposeLevel(), ERefusal::IllegalRequest);
  return made->id;
}

extern const Feature gemFeature{
    .rules = {{"GS_Bag_GemCompose_Req", rule(composeGems)}, {"GS_Bag_GemComposeCalc_Req", rule(calculate)}}};
