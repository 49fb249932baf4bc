// What he buys in the four shops: first what the growth of his team waits for, then the best of all that they list.
#include "engine/lists.h"
#include "gamecore/equip/equip_tables.h"
#include "gamecore/formation/formation_handler.h"
#include "gamecore/formation/formation_tables.h"
#include "gamecore/goods/item_tables.h"
#include "gamecore/hero/growth_tables.h"
#include "gamecore/hero/skill_tables.h"
#include "gamecore/trade/shop_handler.h"
#include "sensible_player.h"

namespace {
// What he keeps of a money: for the tavern, for the stars of his heroes, for the next level of his gear.
double reserveOf(const SensiblePlayer& he, int money) {
  switch (money) {
    case EMoneyType::Diamond:
      return 100;
    case EMoneyType::HeroSoul:
      return 2000;
    case EMoneyType::Gold:
      return 30. * double(mxEquipLevelUpgradeTable.getCost(he.self().level(), 1, MAX_ROLE_LEVEL));
    default:
      return 0;
  }
}

// Of a box with one thing in it, that thing.
Award contentOf(const Award& goods) {
  const BoxRow* const box = goods.type == EResourceType::Box ? mxBoxTable.getRecord(goods.id) : nullptr;
  const auto inside = box ? mxRandBoxTable.getRecord(box->box) : std::span<const RandBoxRow>();
  return inside.size() == 1 ? inside.front().award() : goods;
}

// What he has is too little for the next level of a hero, or of one of his skills.
bool isAwaited(const SensiblePlayer& he, int experience) {
  const double own = double(he.money(experience));
  return std::ranges::any_of(he.data().HeroList, [&](const HeroInfo& hero) {
    const int level = hero.HeroBaseInfo.Level;
    if (!contains(he.data().BattleLayout->Layout, hero.key())) return false;
    if (experience == EMoneyType::HeroExp)
      return level < he.self().level() && own < mxHeroLevelUpgradeTable.getExp(level, 1);
    return std::ranges::any_of(hero.SkillList, [&](const HeroSkillInfo& skill) {
      return skill.Level < mxHeroLevelUpgradeTable.getRecord(level)->skillLvl &&
             own < mxHeroSkillUpgradeTable.getHeroSkillLevelUpNeed(skill.Level);
    });
  });
}

// He has more of it left than he has ever used.
bool hasPlenty(const SensiblePlayer& he, const Award& goods) {
  const Award content = contentOf(goods);
  if (content.type == EResourceType::Money && (content.id == EMoneyType::HeroExp || content.id == EMoneyType::SkillExp))
    return !isAwaited(he, content.id);
  const auto flow = he.flows.find({content.type, content.id});
  return flow != he.flows.end() && flow->second.got > 2 * flow->second.spent + 5 * content.count;
}

void buy(SensiblePlayer& he, bool isEvening, const std::function<bool(const Award&)>& wants) {
  for (int shop = EShopType::Shop1; shop <= EShopType::Shop4; ++shop) {
    if (!he.ask("Shop_Data", {{"ShopType", shop}})) continue;
    for (const ShopSlot& slot : std::vector(findIn(he.data().ShopList, shop, &ShopDetail::ShopType)->SlotList)) {
      if ((slot.MoneyType == EMoneyType::Gold && !isEvening) || slot.Limit == 0 || !wants(slot.Goods)) continue;
      const double spare = double(he.money(slot.MoneyType)) - reserveOf(he, slot.MoneyType);
      if (const int count = std::min(int(spare / slot.Price), slot.Limit - slot.Count); count > 0)
        he.ask("Shop_Buy", {{"ShopType", shop}, {"Index", slot.Index}, {"Count", count}});
    }
  }
}
}  // namespace

// The flags for the next grade of his formation, the points for its levels, the pills for breakthroughs.
std::vector<int> missingGoods(const SensiblePlayer& he) {
  std::vector<int> missing;
  const int own = he.data().BattleLayout->FormationId;
  for (const FormationDetail& formation : he.data().FormationInfo->FormationList)
    if (const FormationGradeRow* next = mxFormationGradeCsvTable.getRecordByGrade(own, formation.Grade + 1);
        formation.FormationId == own && next && !he.self().canPay(next->costList))
      missing.push_back(next->costList.front().id);
  if (he.money(EMoneyType::FormationExp) < 1000) missing.push_back(EMoneyType::FormationExp);
  const int pill = mxItemTable.getItemRecordByType(EItemType::HeroTupo)->id;
  if (he.self().count({EResourceType::Item, pill}) < 5) missing.push_back(pill);
  return missing;
}

void goShopping(SensiblePlayer& he, bool isEvening) {
  buy(he, isEvening, [missing = missingGoods(he)](const Award& goods) { return contains(missing, goods.id); });
  buy(he, isEvening, [&](const Award& goods) { return !hasPlenty(he, goods); });
}
