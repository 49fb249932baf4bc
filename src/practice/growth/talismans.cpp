/*
 * Moves talismans between the bag and the heroes, feeds spare ones to another to raise its level,
 * and casts a new level for a hero's troops. Requests find their talisman through talismanOf, and
 * putting on or taking off goes through handTalisman, which keeps the troops' abilities in step
 * with what the hero wears. Casting takes two calls: castArms leaves its result in the player's
 * ArmsCast, and takeCastArms consumes it. Attributes and abilities follow from the level, so
 * countTalisman has to run after a level change.
 */
#include "practice/growth/talismans.h"

#include "engine/lists.h"
#include "engine/random.h"
#include "gamebase/award.h"
#include "gamecore/equip/talisman_handler.h"
#include "gamecore/equip/talisman_tables.h"
#include "gamecore/hero/arms_tables.h"
#include "practice/luck.h"
#include "practice/owned.h"
#include "practice/rules.h"

namespace {
struct TalismanSlot {
  int SlotType{}, HeroTid{};
  std::string UUID;
  bool isWorn() const { return SlotType == EEquipSlotType::Hero; }
  FIELDS(SlotType, HeroTid, UUID)
};
struct TalismanReq {
  TalismanSlot SrcSlot, DstSlot;
  std::vector<std::string> SelectList;
  int Collected{};
  int TemplateId{};  // a hero
  FIELDS(SrcSlot, DstSlot, SelectList, Collected, TemplateId)
};

TalismanInfo& talismanOf(Player& player, const TalismanSlot& slot) {
  needOpen(player, EFuncType::Talisman);
  auto& bag = player.data.TalismanList;
  const auto inBag = findIn(bag, slot.UUID, &TalismanInfo::UUID);
  // A worn slot is found by its hero alone, so the UUID is compared below to catch a request about
  // a talisman that he no longer wears. A TemplateId of 0 means that he wears none.
  TalismanInfo* const found = slot.isWorn() ? &heroOf(player, slot.HeroTid).Talisman : inBag;
  refuseIf(!found || found->TemplateId == 0 || found->UUID != slot.UUID, ERefusal::IllegalRequest);
  return *found;
}

const TalismanQualityRow& talismanGrade(const TalismanInfo& talisman) {
  return needRow(mxTalismanQualityTable.getRecord(needRow(mxTalismanTable.getRecord(talisman.TemplateId)).quality));
}

void feedTalisman(Player& player, const TalismanReq& request) {
  refuseIf(request.SelectList.empty(), ERefusal::NoMaterials);
  double exp = 0;
  for (const std::string& uuid : request.SelectList) {
    const TalismanSlot inBag{EEquipSlotType::Bag, 0, uuid};
    const TalismanInfo& material = talismanOf(player, inBag);
    refuseIf(material.Collected == ECommonState::YES || uuid == request.SrcSlot.UUID, ERefusal::NotAllowed);
    // The worth is read before the erasure, since material refers to an element of the bag. A uuid
    // selected twice is refused at its second look-up.
    exp += talismanWorth(material);
    eraseByKey(player.data.TalismanList, uuid);
  }
  // Looked up only after the loop, because erasing from the bag can shift the talisman that is
  // being fed.
  TalismanInfo& talisman = talismanOf(player, request.SrcSlot);
  // The lower of two limits: with lvlMax 40 and a player of level 25, feeding stops at 25.
  const int cap = std::min(talismanGrade(talisman).lvlMax, player.level());
  refuseIf(talisman.Level >= cap, ERefusal::AtTheTop);
  const TalismanGrowth grown =
      mxTalismanUpgradeTable.calUpgradeExp(talisman.Level, talisman.Exp + static_cast<long long>(exp), cap);
  talisman.Level = grown.level;
  talisman.Exp = grown.exp;
  countTalisman(talisman);
}

void keepTalisman(Player& player, const TalismanReq& request) {
  talismanOf(player, request.SrcSlot).Collected = request.Collected == ECommonState::YES;
}

// His troops have the abilities of the talisman that he wears.
void handTalisman(Player& player, HeroInfo& hero, TalismanInfo talisman) {
  // Copied before the next line moves the talisman away. An empty talisman clears the abilities
  // too, which is how taking off works.
  hero.HeroBaseInfo.Arms.AbilityList = talisman.AbilityList;
  TalismanInfo former = std::exchange(hero.Talisman, std::move(talisman));
  if (former.TemplateId != 0) player.data.TalismanList.push_back(std::move(former));
}

void wearTalisman(Player& player, const TalismanReq& request) {
  // A copy, because handTalisman moves the worn one into the bag. After that step the talisman is
  // in the bag in either case, and the erasure further down finds it there.
  const TalismanInfo talisman = talismanOf(player, request.SrcSlot);
  if (request.SrcSlot.isWorn()) handTalisman(player, heroOf(player, request.SrcSlot.HeroTid), {});
  if (!request.DstSlot.isWorn()) return;
  HeroInfo& hero = heroOf(player, request.DstSlot.HeroTid);
  const HeroArms& arms = hero.HeroBaseInfo.Arms;
  refuseIf(needRow(mxTalismanTable.getRecord(talisman.TemplateId)).type != arms.Type, ERefusal::NotAllowed);
  refuseIf(arms.Level < talismanGrade(talisman).armsLevel, ERefusal::LevelTooLow);
  eraseByKey(player.data.TalismanList, talisman.UUID);
  handTalisman(player, hero, talisman);
}

// ---- A hero's troops are cast anew: the player sees the rank that has come out before he takes it ----
struct CastArms {
  int TemplateId{}, Level{};
  FIELDS(TemplateId, Level)
};

void castArms(Player& player, const TalismanReq& request) {
  constexpr double price = 50;
  needOpen(player, EFuncType::TalismanCast);
  CastArms cast{heroOf(player, request.TemplateId).key()};
  player.pay({diamonds(price)});
  cast.Level = needRow(drawByWeight(mxArmsLevelTable.records)).level;
  // Overwrites an earlier cast that was not taken; the troops themselves stay unchanged until
  // takeCastArms.
  player.data.ArmsCast = toJson(cast);
}

void takeCastArms(Player& player, const TalismanReq& request) {
  // Taking the cast out also clears it, so one payment gives one result.
  const auto cast = fromJson<CastArms>(std::exchange(player.data.ArmsCast, Json()));
  refuseIf(cast.TemplateId != request.TemplateId, ERefusal::IllegalRequest);
  HeroInfo& hero = heroOf(player, cast.TemplateId);
  hero.HeroBaseInfo.Arms.Level = cast.Level;
  // The cast may come out lower than the old level. A talisman that asks for more than the troops
  // now have goes back to the bag.
  if (hero.Talisman.TemplateId != 0 && cast.Level < talismanGrade(hero.Talisman).armsLevel)
    handTalisman(player, hero, {});
}
}  // namespace

void countTalisman(TalismanInfo& talisman) {
  const TalismanRow& row = needRow(mxTalismanTable.getRecord(talisman.TemplateId));
  // Quality 4 at level 1 gives 4 * 10 = 40, hence attack 80, HP 400 and defence 40. The list is
  // replaced and not added to, so counting again does no harm.
  const double size = row.quality * (9 + talisman.Level);
  const EAttrType attack = row.type == EArmsType::Magic ? EAttrType::MagicAttack : EAttrType::PhysicAttack;
  talisman.AttrList = {{attack, EAttrAdditionType::Fixed, 2 * size},
                       {EAttrType::HP, EAttrAdditionType::Fixed, 10 * size},
                       {EAttrType::PhysicDefend, EAttrAdditionType::Fixed, size}};
  // No two of one buff.
  std::vector<TalismanAbilityRow> open = mxTalismanAbilityTable.records;
  const int abilities = needRow(mxTalismanUpgradeTable.getRecord(talisman.Level)).abilityNum;
  // Abilities already drawn stay, and only strike their buffs from the open ones; a draw happens
  // just at the first place beyond the list. With 2 abilities and 3 allowed, places 0 and 1 are
  // passed and place 2 is drawn.
  for (size_t place = 0; int(place) < abilities && !open.empty(); ++place) {
    if (place == talisman.AbilityList.size()) talisman.AbilityList.push_back(oneOf(open).id);
    const int buff = needRow(mxTalismanAbilityTable.getRecord(talisman.AbilityList[place])).buffId;
    std::erase_if(open, [buff](const TalismanAbilityRow& ability) { return ability.buffId == buff; });
  }
}

extern const Feature talismanFeature{.rules = {{"GS_Talisman_LevelUpgrade_Req", rule(feedTalisman)},
                                               {"GS_Talisman_Collect_Req", rule(keepTalisman)},
                                               {"GS_Hero_TalismanWear_Req", rule(wearTalisman)},
                                               {"GS_Hero_ArmsCast_Req", rule(castArms), {"ArmsCast"}},
                                               {"GS_Hero_ArmsCastConfirm_Req", rule(takeCastArms), {"ArmsCast"}}}};
