// What the player has no use for becomes souls: fragments of heroes, equipment and its fragments.
#include "engine/lists.h"
#include "gamebase/award.h"
#include "gamebase/known_row.h"
#include "gamecore/equip/equip_tables.h"
#include "gamecore/hero/growth_tables.h"
#include "gamecore/hero/hero_table.h"
#include "practice/owned.h"
#include "practice/rules.h"

namespace {
struct SmeltReq {
  std::vector<std::vector<int>> FragList;  // whose fragments, and how many
  std::vector<std::string> EquipList;
  FIELDS(FragList, EquipList)
};

// Takes the payment before it returns, so yields are worked out from fragments that are already
// paid. Each entry is an id and a count; a count below 1 is refused, so the payment can be neither
// nothing nor negative.
std::vector<Award> takeFragments(Player& player, EResourceType type, const SmeltReq& request) {
  std::vector<Award> frags;
  for (const std::vector<int>& frag : request.FragList) {
    refuseIf(frag.size() < 2 || frag[1] < 1, ERefusal::IllegalRequest);
    frags.push_back({type, frag[0], static_cast<double>(frag[1])});
  }
  player.pay(frags);
  return frags;
}

// Equal things come as one, and nothing of something is no award.
std::vector<Award> summed(const std::vector<Award>& yields) {
  std::vector<Award> sums = mergeAwards(yields);
  std::erase_if(sums, [](const Award& sum) { return sum.count <= 0; });
  return sums;
}

void meltHeroFrags(Player& player, const SmeltReq& request) {
  needOpen(player, EFuncType::SmeltHeroFrag);
  std::vector<Award> yields;
  // The call in the loop head runs once, so the fragments are paid a single time. With a soul of 2
  // for the hero's rarity, 15 fragments give 30.
  for (const Award& frag : takeFragments(player, EResourceType::HeroFrag, request)) {
    const int soul = needRow(mxHeroRarityTable.getRecord(mxHeroTable.getHeroRarity(frag.id))).soul;
    yields.push_back(coins(EMoneyType::HeroSoul, soul * frag.count));
  }
  player.award(summed(yields));
}

// Adds two yields per call: souls by quality, and an item that depends on the type of the piece as
// well. If smeltEquipSoul is 5, then 20 fragments give 100 souls.
void addFragYields(int equipTid, double frags, std::vector<Award>& yields) {
  const EquipRow* piece = mxEquipTable.getRecord(equipTid);
  refuseIf(!piece, ERefusal::IllegalRequest);
  const EquipQualityRow& row = needRow(mxEquipQualityTable.getRecord(piece->quality));
  yields.push_back(coins(EMoneyType::EquipSoul, row.smeltEquipSoul * frags));
  yields.push_back(piece->type <= EEquipType::Armor
                       ? Award{EResourceType::Item, row.fateItem, row.fateItemNum * frags}
                       : Award{EResourceType::Item, row.suitItem, row.suitItemNum * frags});
}

void meltEquipFrags(Player& player, const SmeltReq& request) {
  needOpen(player, EFuncType::SmeltEquipMelt);
  std::vector<Award> yields;
  for (const Award& frag : takeFragments(player, EResourceType::EquipFrag, request))
    addFragYields(frag.id, frag.count, yields);
  player.award(summed(yields));
}

// A piece is worth its fragments; the gold of its levels, the materials of its stars and its gems come back.
std::vector<Award> takePieces(std::vector<EquipInfo>& bag, const SmeltReq& request) {
  std::vector<Award> yields;
  for (const std::string& id : request.EquipList) {
    const EquipInfo* equip = findByKey(bag, id);
    refuseIf(!equip, ERefusal::IllegalRequest);
    // The piece counts as many fragments as it takes to compose it.
    addFragYields(equip->TemplateId, mxEquipTable.getEquipComposeNeeds(equip->TemplateId).frags, yields);
    // At level 1 there is no gold to return; the zero is dropped by summed at the end.
    const long long gold = equip->Level > 1 ? mxEquipLevelUpgradeTable.getCost(1, equip->Level - 1, equip->Level) : 0;
    yields.push_back(coins(EMoneyType::Gold, gold));
    // Each star reached adds its own list: a piece with 3 stars returns those of stars 1, 2 and 3.
    for (int star = 1; star <= equip->Star; ++star)
      append(yields,
             mxEquipStarUpgradeTable.getCostList(star, knownRow(mxEquipTable.getRecord(equip->TemplateId)).type));
    // A GemTid of 0 is an empty hole.
    for (const GemHole& hole : equip->GemList)
      if (hole.GemTid != 0) yields.push_back({EResourceType::Gem, hole.GemTid, 1});
    // Comes last, because equip points into the bag. It also makes an id that is listed twice fail
    // at its second look-up, so one piece cannot yield twice.
    eraseByKey(bag, id);
  }
  return summed(yields);
}

json::object previewEquips(Player& player, const SmeltReq& request) {
  // takePieces erases what it melts, so the preview hands it a copy and the player's own list
  // stays whole. Both rules share that calculation, so the preview shows what meltEquips would
  // award.
  std::vector<EquipInfo> bag = player.data.EquipList;
  return {{"AwardList", toJson(takePieces(bag, request))}};
}
void meltEquips(Player& player, const SmeltReq& request) {
  needOpen(player, EFuncType::SmeltEquipMelt);
  player.award(takePieces(player.data.EquipList, request));
}
}  // namespace

extern const Feature smeltFeature{.rules = {{"GS_Smelt_HeroFrag_Req", rule(meltHeroFrags)},
                                            {"GS_Smelt_EquipFragMelt_Req", rule(meltEquipFrags)},
                                            {"GS_Smelt_EquipMeltCalc_Req", rule(previewEquips)},
                                            {"GS_Smelt_EquipMeltConfirm_Req", rule(meltEquips)}}};
