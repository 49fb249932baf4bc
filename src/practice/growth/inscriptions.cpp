// Inscriptions: who wears them, their levels, and what becomes of those that nobody wants.
#include <algorithm>

#include "engine/random.h"
#include "gamebase/award.h"
#include "gamecore/equip/mowen_tables.h"
#include "practice/luck.h"
#include "practice/owned.h"
#include "practice/pieces.h"
#include "practice/rules.h"

namespace {
// A ceiling besides the end of the level table: levelUpMowen refuses at 16 even if a row for 17
// exists.
constexpr int topLevel = 16;

struct MowenReq {
  GearPlace SrcSlot, DstSlot;
  int TemplateId{};  // a hero
  std::string MowenId;
  bool Collected{};
  std::vector<std::string> MowenList;
  FIELDS(SrcSlot, DstSlot, TemplateId, MowenId, Collected, MowenList)
};

const MowenRow& rowOf(const MowenInfo& mowen) { return needRow(mxMowenTable.getRecord(mowen.TemplateId)); }

// Moves the inscription of one slot type from the hero to the bag. An empty slot is left as it is,
// so callers need not look first.
void takeOffMowen(Player& player, HeroInfo& hero, int slotType) {
  const auto worn = std::ranges::find(hero.MowenList, slotType, &WornMowen::MowenType);
  if (worn == hero.MowenList.end()) return;
  player.data.MowenList.push_back(std::move(worn->Mowen));
  hero.MowenList.erase(worn);
}
void wearMowen(Player& player, const MowenReq& request) {
  needOpen(player, EFuncType::Mowen);
  // A copy, because takeOffMowen moves the worn original into the bag and a reference to it would
  // not survive that.
  MowenInfo mowen = mowenOf(player, request.SrcSlot);
  const int slot = rowOf(mowen).type;
  if (request.SrcSlot.SlotType == EEquipSlotType::Hero)
    takeOffMowen(player, heroOf(player, request.SrcSlot.HeroTid), slot);
  // Any destination but a hero means taking off, which is done by now.
  if (request.DstSlot.SlotType != EEquipSlotType::Hero) return;
  HeroInfo& hero = heroOf(player, request.DstSlot.HeroTid);
  // Whether it was worn or not, the piece lies in the bag at this point. It has to leave, or it
  // would be both in the bag and on the hero.
  eraseByKey(player.data.MowenList, mowen.MowenId);
  takeOffMowen(player, hero, slot);
  mowen.New = ETrueORFalse::False;
  hero.MowenList.push_back({slot, std::move(mowen)});
  std::ranges::sort(hero.MowenList, {}, &WornMowen::MowenType);
}
void takeOffAllMowen(Player& player, const MowenReq& request) {
  HeroInfo& hero = heroOf(player, request.TemplateId);
  refuseIf(hero.MowenList.empty(), ERefusal::NothingToChange);
  // Goes by slot types and not along the list, since takeOffMowen erases from that list.
  for (int slot = EMowenType::Type1; slot <= EMowenType::Type6; ++slot) takeOffMowen(player, hero, slot);
}

void levelUpMowen(Player& player, const MowenReq& request) {
  needOpen(player, EFuncType::Mowen);
  MowenInfo& mowen = mowenOf(player, request.SrcSlot);
  const MowenLevelRow* next = mxMowenLevelTable.getRecord(rowOf(mowen).upId, mowen.Level + 1);
  refuseIf(!next || mowen.Level >= topLevel, ERefusal::AtTheTop);
  player.pay({coins(EMoneyType::Mochen, next->exp)});
  ++mowen.Level;
  // Every fourth level one of the others grows too.
  if (mowen.Level % 4 == 0 && !mowen.SubAttrList.empty()) {
    MowenSubAttr& sub = oneOf(mowen.SubAttrList);
    // Keeps the value in proportion to its level: 30 at level 2 becomes 30 * 3 / 2 = 45 at level
    // 3. The level is the divisor, so it may rise only afterwards.
    sub.SubAttr.value *= (sub.Level + 1.0) / sub.Level;
    ++sub.Level;
  }
  countMowen(mowen);
}

void lock(Player& player, const MowenReq& request) { mowenOf(player, request.SrcSlot).Collected = request.Collected; }
void markSeen(Player& player, const MowenReq& request) {
  mowenOf(player, {.SlotType = EEquipSlotType::Bag, .HeroTid = 0, .EquipId = {}, .MowenId = request.MowenId}).New =
      ETrueORFalse::False;
}

// Whoever wears it gives it up.
void bringToBag(Player& player, const std::string& id) {
  // Returns right after the removal, which erases from the list being walked: one more step of the
  // loop would use a dead iterator.
  for (HeroInfo& hero : player.data.HeroList)
    for (const WornMowen& worn : hero.MowenList)
      if (worn.Mowen.MowenId == id) return takeOffMowen(player, hero, worn.MowenType);
}

void breakUp(Player& player, const MowenReq& request) {
  double mochen = 0;
  for (const std::string& id : request.MowenList) {
    bringToBag(player, id);
    const MowenInfo* mowen = findByKey(player.data.MowenList, id);
    // A worn piece has just been brought to the bag, so one not found here is not his. An id
    // listed twice is refused at its second turn, since the first has erased it.
    refuseIf(!mowen || mowen->Collected == ETrueORFalse::True, ERefusal::IllegalRequest);
    if (const MowenLevelRow* level = mxMowenLevelTable.getRecord(rowOf(*mowen).upId, mowen->Level))
      mochen += level->deExp;
    eraseByKey(player.data.MowenList, id);
  }
  player.award({coins(EMoneyType::Mochen, mochen)});
}
}  // namespace

extern const Feature mowenFeature{.rules = {{"GS_Hero_MowenWear_Req", rule(wearMowen)},
                                            {"GS_Hero_MowenTakeoff_Req", rule(takeOffAllMowen)},
                                            {"GS_Mowen_LevelUpgrade_Req", rule(levelUpMowen)},
                                            {"GS_Mowen_Collect_Req", rule(lock)},
                                            {"GS_Mowen_RemoveNew_Req", rule(markSeen)},
                                            {"GS_Bag_MowenDecompose_Req", rule(breakUp)}}};
