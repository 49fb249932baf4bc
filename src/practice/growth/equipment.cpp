// Equipment: who wears it, its levels and stars, its gem holes, and pieces made of fragments.
#include <algorithm>

#include "engine/lists.h"
#include "engine/random.h"
#include "gamebase/award.h"
#include "gamecore/equip/equip_handler.h"
#include "gamecore/equip/equip_tables.h"
#include "gamecore/equip/gem_handler.h"
#include "gamecore/equip/gem_tables.h"
#include "gamecore/game_common.h"
#include "gamecore/hero/hero_table.h"
#include "gamecore/social/chat_record.h"
#include "practice/growth/gems.h"
#include "practice/owned.h"
#include "practice/pieces.h"
#include "practice/rules.h"
#include "practice/social/chat.h"

namespace {
constexpr int holeCount = 5, holeRefreshCost = 10;

struct EquipReq {
  GearPlace SrcSlot, DstSlot;
  int TemplateId{};  // a hero, or what is to be composed
  int Count{1};
  int Index{}, GemTid{};
  std::vector<int> GemList;
  int SrcHero{}, DstHero{};
  FIELDS(SrcSlot, DstSlot, TemplateId, Count, Index, GemTid, GemList, SrcHero, DstHero)
};

const EquipRow& rowOf(const EquipInfo& equip) { return needRow(mxEquipTable.getRecord(equip.TemplateId)); }

// ---- Wearing ----
void takeOff(Player& player, HeroInfo& hero, int slotType) {
  // An empty slot is no error, so callers may take off without looking first.
  const auto worn = std::ranges::find(hero.EquipList, slotType, &WornEquip::EquipType);
  if (worn == hero.EquipList.end()) return;
  // The piece is moved into the bag before its entry is erased, as erasing first would destroy it.
  player.data.EquipList.push_back(std::move(worn->Equip));
  hero.EquipList.erase(worn);
}
void putOn(Player& player, HeroInfo& hero, EquipInfo equip) {
  // The caller must already have removed the piece from the bag, or it would exist twice. Whether
  // it fits is settled before the old piece is touched, and the old one goes into the bag so that
  // a slot holds one piece.
  const int slot = rowOf(equip).type;
  refuseIf(!fits(&rowOf(equip), slot, needRow(mxHeroTable.getRecord(hero.key())).heroType), ERefusal::NotAllowed);
  takeOff(player, hero, slot);
  hero.EquipList.push_back({slot, std::move(equip)});
  std::ranges::sort(hero.EquipList, {}, &WornEquip::EquipType);
}

// A piece goes to a hero or into the bag. Who gave it away gets the other one's, if that fits him.
void wear(Player& player, const EquipReq& request) {
  // This is a copy, because the original is moved or erased on the way.
  EquipInfo equip = equipOf(player, request.SrcSlot);
  const int slot = rowOf(equip).type;
  HeroInfo* giver =
      request.SrcSlot.SlotType == EEquipSlotType::Hero ? &heroOf(player, request.SrcSlot.HeroTid) : nullptr;
  // Taking it off the giver puts the piece into the bag, so from here on it lies there wherever it
  // came from.
  if (giver) takeOff(player, *giver, slot);
  // When the goal is not a hero the work is done: the piece is in the bag by now.
  if (request.DstSlot.SlotType != EEquipSlotType::Hero) return;
  HeroInfo& hero = heroOf(player, request.DstSlot.HeroTid);
  const auto worn = findIn(hero.EquipList, slot, &WornEquip::EquipType);
  // The id is copied because putOn moves the old piece into the bag, after which `worn` no longer
  // points to it.
  const std::string old = worn ? worn->Equip.EquipId : "";
  eraseByKey(player.data.EquipList, equip.EquipId);
  putOn(player, hero, std::move(equip));
  const EquipInfo* left = old.empty() ? nullptr : findByKey(player.data.EquipList, old);
  if (!giver || !left || !fits(&rowOf(*left), slot, needRow(mxHeroTable.getRecord(giver->key())).heroType)) return;
  // `left` points into the bag and is lost with the erasing, so the piece is copied first.
  EquipInfo exchanged = *left;
  eraseByKey(player.data.EquipList, old);
  putOn(player, *giver, std::move(exchanged));
}

void takeOffAll(Player& player, const EquipReq& request) {
  HeroInfo& hero = heroOf(player, request.TemplateId);
  refuseIf(hero.EquipList.empty(), ERefusal::NothingToChange);
  // The loop goes over the slot types and not over the list, which takeOff shortens as it goes.
  for (int slot = EEquipType::Weapon; slot <= EEquipType::Magic; ++slot) takeOff(player, hero, slot);
}

// Two heroes exchange all that they wear. What doesn't fit the other goes into the bag.
void swapAll(Player& player, const EquipReq& request) {
  HeroInfo &one = heroOf(player, request.SrcHero), &other = heroOf(player, request.DstHero);
  std::swap(one.EquipList, other.EquipList);
  // The lists are exchanged whole and tested afterwards. The inner loop walks over a copy, since
  // takeOff erases from the list itself.
  for (HeroInfo* hero : {&one, &other})
    for (const WornEquip& worn : std::vector(hero->EquipList))
      if (!fits(&rowOf(worn.Equip), worn.EquipType, needRow(mxHeroTable.getRecord(hero->key())).heroType))
        takeOff(player, *hero, worn.EquipType);
}

// The best that lies in the bag, where it is better than what the hero wears. Of one quality, his fate's is.
void putOnBest(Player& player, const EquipReq& request) {
  HeroInfo& hero = heroOf(player, request.TemplateId);
  const int heroType = needRow(mxHeroTable.getRecord(hero.key())).heroType;
  const auto worth = [&hero](const EquipInfo& equip) {
    const EquipRow* const row = mxEquipTable.getRecord(equip.TemplateId);
    // The parts are compared from left to right: quality 5 at level 1 beats quality 4 at level 60,
    // and level decides only when quality and fate are equal.
    return std::tuple(equip.Quality, row && contains(row->fateHero, hero.key()), equip.Level);
  };
  bool hasChanged = false;
  for (int slot = EEquipType::Weapon; slot <= EEquipType::Magic; ++slot) {
    const auto worn = findIn(hero.EquipList, slot, &WornEquip::EquipType);
    // The search starts from the piece he wears and asks for strictly more, so an equal piece from
    // the bag changes nothing.
    const EquipInfo* best = worn ? &worn->Equip : nullptr;
    for (const EquipInfo& equip : player.data.EquipList)
      if (fits(mxEquipTable.getRecord(equip.TemplateId), slot, heroType) && (!best || worth(equip) > worth(*best)))
        best = &equip;
    if (!best || (worn && best == &worn->Equip)) continue;
    // `best` points into the bag, so it is copied before the bag is changed.
    EquipInfo chosen = *best;
    eraseByKey(player.data.EquipList, chosen.EquipId);
    putOn(player, hero, std::move(chosen));
    hasChanged = true;
  }
  refuseIf(!hasChanged, ERefusal::NothingToChange);
}

// ---- Raising ----
std::vector<Award> levelPrice(const EquipInfo& equip) {
  // Beyond the last level the price is 0, so it doesn't tell whether a piece can rise. That is for
  // mayRise to say.
  const EquipLevelRow* next = mxEquipLevelUpgradeTable.getRecord(equip.Level + 1);
  return {coins(EMoneyType::Gold, next ? double(next->cost) : 0)};
}
bool mayRise(const Player& player, const EquipInfo& equip) {
  // A piece can't outgrow its player: at player level 30 it rises from 29 to 30 and stops.
  return equip.Level < player.data.RoleBaseInfo->Level && mxEquipLevelUpgradeTable.getRecord(equip.Level + 1);
}
void raiseLevel(Player& player, EquipInfo& equip, int times) {
  // Limit and price are passed as functions because both change with each level gained.
  raise(
      player, times, ERefusal::LevelTooLow, [&] { return mayRise(player, equip); }, [&] { return levelPrice(equip); },
      [&] { ++equip.Level; });
  countEquip(equip);
}
void levelUpEquip(Player& player, const EquipReq& request) {
  raiseLevel(player, equipOf(player, request.SrcSlot), request.Count);
}
// All that a hero wears, the lowest first, as far as the gold goes.
void levelUpAll(Player& player, const EquipReq& request) {
  auto& worn = heroOf(player, request.TemplateId).EquipList;
  refuseIf(worn.empty(), ERefusal::IllegalRequest);
  // It is searched anew each time, as a raise can make another piece the lowest. From 3, 5 and 4
  // the first raise gives 4, 5 and 4, and the next goes to the first of the two fours.
  const auto lowest = [&]() -> EquipInfo& {
    return std::ranges::min_element(worn, {}, [](const WornEquip& piece) { return piece.Equip.Level; })->Equip;
  };
  // The first raise is tried without asking, so that a refusal can come from raise itself. Later
  // ones are asked about first, and running out of gold then just ends the loop.
  do raiseLevel(player, lowest(), 1);
  while (mayRise(player, lowest()) && player.canPay(levelPrice(lowest())));
}

// What failed tries for the next star have added up to, by piece.
struct StarLuck {
  static constexpr std::string_view kName = "starLuck";
  // The key is the id of the piece, not its wearer, so the luck stays with it when it changes
  // hands.
  std::map<std::string, int> pieces;
  FIELDS(pieces)
};

void starUpEquip(Player& player, const EquipReq& request) {
  needOpen(player, EFuncType::EquipStar);
  EquipInfo& equip = equipOf(player, request.SrcSlot);
  const EquipStarRow* next = mxEquipStarUpgradeTable.getRecord(equip.Star + 1);
  refuseIf(!next, ERefusal::AtTheTop);
  refuseIf(equip.Quality < EQuality::Red || equip.Level < next->equipLvl, ERefusal::LevelTooLow);
  // The price is paid before the roll, so a failed try costs as much as a good one.
  player.pay(mxEquipStarUpgradeTable.getCostList(equip.Star + 1, rowOf(equip).type));
  std::map<std::string, int>& luck = player.state<StarLuck>().pieces;
  // With a rate of 20 and a lucky value of 60, three failed tries add up to 60 and the fourth is
  // certain. The luck is asked first, so no roll is made then.
  if (luck[equip.EquipId] >= next->luckyValue || commonRandom().range(1, 100) <= next->rate) {
    ++equip.Star;
    // A star won clears the luck, and the next one starts from nothing.
    luck.erase(equip.EquipId);
  } else {
    luck[equip.EquipId] += next->rate;
  }
  countEquip(equip);
}

void compose(Player& player, const EquipReq& request) {
  refuseIf(!mxEquipTable.getRecord(request.TemplateId), ERefusal::IllegalRequest);
  // Room in the bag is asked for before anything is paid. The fragments go by the same id as the
  // finished piece.
  player.needRoomFor({{EResourceType::Equip, request.TemplateId, 1}});
  const ComposeNeeds need = mxEquipTable.getEquipComposeNeeds(request.TemplateId);
  player.pay({{EResourceType::EquipFrag, request.TemplateId, double(need.frags)}, coins(EMoneyType::Gold, need.gold)});
  player.award({{EResourceType::Equip, request.TemplateId, 1}});
}

// ---- Holes and gems ----
EquipInfo& gemEquipOf(Player& player, const GearPlace& slot) {
  needOpen(player, EFuncType::EquipGem);
  EquipInfo& equip = equipOf(player, slot);
  refuseIf(equip.Quality < EQuality::Purple || equip.Level < gameCommonTable->equip.levelLimit, ERefusal::LevelTooLow);
  return equip;
}
GemHole& holeOf(EquipInfo& equip, int index) {
  // Holes are counted from 1 in requests and from 0 in the list, so 0 is refused as well as a
  // number beyond the open holes.
  refuseIf(index < 1 || index > static_cast<int>(equip.GemList.size()), ERefusal::IllegalRequest);
  return equip.GemList[static_cast<size_t>(index - 1)];
}
int anyShape() { return commonRandom().range(1, 5); }

void openHole(Player& player, const EquipReq& request) {
  EquipInfo& equip = gemEquipOf(player, request.SrcSlot);
  // Holes open in order: with two open the next is 3, and a number without a row means that all
  // are open.
  const int index = static_cast<int>(equip.GemList.size()) + 1;
  const EquipHoleRow* hole = mxEquipHoleTable.getRecord(index);
  refuseIf(!hole, ERefusal::AtTheTop);
  refuseIf(equip.Level < hole->lvl, ERefusal::LevelTooLow);
  player.pay({coins(EMoneyType::EquipHole, hole->cost)});
  equip.GemList.push_back({index, anyShape(), 0});
  countEquip(equip);
}

// False when there is none.
bool takeGem(Player& player, GemHole& hole) {
  // The hole is emptied in the same step that reads it, so a gem is given back once, and a second
  // call finds 0.
  const int gemTid = std::exchange(hole.GemTid, 0);
  if (gemTid != 0) player.give({{EResourceType::Gem, gemTid, 1}});
  return gemTid != 0;
}

// New shapes for all holes. A gem stays where its own has come again; the others go back into the bag.
json::object refreshHoles(World& world, Player& player, const EquipReq& request) {
  EquipInfo& equip = gemEquipOf(player, request.SrcSlot);
  // All five holes must be open, and a piece whose shapes already agree is refused, so a full
  // match can't be rolled away.
  refuseIf(equip.GemList.size() < holeCount || mxEquipHandler::isEquipGemShapeSame(equip), ERefusal::IllegalRequest);
  player.pay({coins(EMoneyType::EquipHole, holeRefreshCost)});
  for (GemHole& hole : equip.GemList) {
    hole.Shape = anyShape();
    // The new shape is set before this test, so the gem is held against what the hole is now. An
    // empty hole may come here too, and takeGem leaves it as it is.
    if (const GemRow* gem = mxGemTable.getRecord(hole.GemTid); !gem || gem->gemShape != hole.Shape)
      takeGem(player, hole);
  }
  countEquip(equip);
  // The shapes did not agree before, or the request would have been refused above, so this is a
  // match just won.
  if (mxEquipHandler::isEquipGemShapeSame(equip))
    postInChat(world, player, {.kind = EChatId::Hole5Share, .temp = 7, .data = toJson(equip)});
  return {{"Equip", toJson(equip)}};
}

void setGem(Player& player, GemHole& hole, int gemTid) {
  const GemRow* gem = mxGemTable.getRecord(gemTid);
  refuseIf(!gem || gem->gemShape != hole.Shape, ERefusal::NotAllowed);
  // The new gem is paid for before the old one goes back. The gem in the hole can't pay for
  // itself: setting the same kind again needs another one in the bag.
  player.pay({{EResourceType::Gem, gemTid, 1}});
  takeGem(player, hole);
  hole.GemTid = gemTid;
}
void setOneGem(Player& player, const EquipReq& request) {
  EquipInfo& equip = gemEquipOf(player, request.SrcSlot);
  setGem(player, holeOf(equip, request.Index), request.GemTid);
}
void removeGem(Player& player, const EquipReq& request) {
  // This takes equipOf and not gemEquipOf, so removing a gem doesn't ask for the quality and level
  // that setting one does.
  takeGem(player, holeOf(equipOf(player, request.SrcSlot), request.Index));
}

// The best gem of the bag for every hole where it is better than the present one, and serves who wears the piece.
void setAllGems(Player& player, const EquipReq& request) {
  needOpen(player, EFuncType::EquipGem);
  // An empty hole counts as 0, so a fitting gem with a type above that is better than none.
  const auto level = [](int gemTid) { return gemTid == 0 ? 0 : needRow(mxGemTable.getRecord(gemTid)).type; };
  bool hasChanged = false;
  for (WornEquip& worn : heroOf(player, request.TemplateId).EquipList)
    for (GemHole& hole : worn.Equip.GemList) {
      int best = hole.GemTid;
      for (const ResourceStack& stack : player.data.GemList) {
        const GemRow* gem = mxGemTable.getRecord(stack.Id);
        if (gem && gem->gemShape == hole.Shape && servesEquip(*gem, &worn.Equip) && gem->type > level(best))
          best = gem->id;
      }
      if (best == hole.GemTid) continue;
      // The gem is set only after the search, because paying for it and returning the old one
      // change the bag that the search walks through.
      setGem(player, hole, best);
      hasChanged = true;
    }
  refuseIf(!hasChanged, ERefusal::NothingToChange);
}
void removeAllGems(Player& player, const EquipReq& request) {
  bool hasChanged = false;
  // `|=` calls takeGem for each hole; with `||` it would stop after the first gem taken.
  for (WornEquip& worn : heroOf(player, request.TemplateId).EquipList)
    for (GemHole& hole : worn.Equip.GemList) hasChanged |= takeGem(player, hole);
  refuseIf(!hasChanged, ERefusal::NothingToChange);
}

// The gem stays where it is and rises by four of its kind.
void composeInHole(Player& player, const EquipReq& request) {
  EquipInfo& equip = gemEquipOf(player, request.SrcSlot);
  GemHole& hole = holeOf(equip, request.Index);
  refuseIf(hole.GemTid == 0 || request.GemList.size() != 4, ERefusal::IllegalRequest);
  std::vector<Award> gems;
  for (const int gem : request.GemList) gems.push_back({EResourceType::Gem, gem, 1});
  // Only the four gems named are paid for. The fifth sits in the hole and not in the bag, so it
  // joins the list after the payment, just for composedGem to see all five.
  player.pay(gems);
  gems.push_back({EResourceType::Gem, hole.GemTid, 1});
  hole.GemTid = composedGem(gems);
}
}  // namespace

// Of these handlers refreshHoles alone returns an answer of its own, the piece with its new
// shapes.
extern const Feature equipFeature{.rules = {{"GS_Hero_EquipWear_Req", rule(wear)},
                                            {"GS_Hero_EquipSwap_Req", rule(swapAll)},
                                            {"GS_Hero_EquipTakeoff_Req", rule(takeOffAll)},
                                            {"GS_Hero_EquipTakeon_Req", rule(putOnBest)},
                                            {"GS_Hero_EquipUpgrade_Req", rule(levelUpAll)},
                                            {"GS_Equip_LevelUpgrade_Req", rule(levelUpEquip)},
                                            {"GS_Equip_StarUpgrade_Req", rule(starUpEquip)},
                                            {"GS_Equip_Compose_Req", rule(compose)},
                                            {"GS_Equip_HoleOpen_Req", rule(openHole)},
                                            {"GS_Equip_HoleRefresh_Req", rule(refreshHoles)},
                                            {"GS_Equip_GemSet_Req", rule(setOneGem)},
                                            {"GS_Equip_GemRemove_Req", rule(removeGem)},
                                            {"GS_Hero_EquipGemSet_Req", rule(setAllGems)},
                                            {"GS_Hero_EquipGemRemove_Req", rule(removeAllGems)},
                                            {"GS_Equip_GemCompose_Req", rule(composeInHole)}}};
