// Between the fights of a run: its shop, and the team that is bought there.
#include <algorithm>

#include "engine/random.h"
#include "gamebase/award.h"
#include "gamecore/contests/bloody_tables.h"
#include "gamecore/equip/talisman_tables.h"
#include "gamecore/goods/price_list.h"
#include "gamecore/hero/hero_table.h"
#include "practice/contests/bloody_run.h"
#include "practice/luck.h"

namespace {
// An ability has a flat price; a hero's is the base that his star's rate multiplies.
constexpr int kCopyFood = 50, kAbilityFood = 40;

// A star that needs more wins than the player has gets weight 0, which keeps it out of the draw.
const BloodyHeroStarRow& drawShopStar(int wins) {
  return needRow(drawByWeight(mxBloodyHeroStarTable.records, commonRandom(), [wins](const BloodyHeroStarRow& star) {
    return star.shopWin <= wins ? star.shopWeight : 0;
  }));
}

// Once the team is full, its own heroes come more often.
void restock(BloodyGood& good, const BloodyRun& run, int wins) {
  good.Lock = ETrueORFalse::False;
  if (good.Type == EBloodyShopSlotType::Ability) {
    good.Tid = oneOf(mxTalismanAbilityTable.records).id;
    good.Food = kAbilityFood;
    return;
  }
  // Only with five heroes, and then one time in three. Otherwise the pool decides, which may still
  // hit on a hero of the team.
  const bool isOwn = run.team.HeroList.size() == 5 && commonRandom().range(1, 3) == 1;
  const BloodyHeroStarRow& star = drawShopStar(wins);
  good.Tid = isOwn ? oneOf(run.team.HeroList).TemplateId : oneOf(run.pool);
  good.Star = star.star;
  good.Food = kCopyFood * star.shopBuyRate;
}

// One request type serves all the rules here, and each reads just the fields it needs. Index is a
// place in the shop, or a hero's place in a team for the team tip.
struct BloodyShopReq {
  int Index{}, LayoutIndex{}, HeroTid{}, TeamType{};
  std::vector<int> Layout;
  FIELDS(Index, LayoutIndex, HeroTid, TeamType, Layout)
};

BloodyGood& placeInShop(Player& player, int index) {
  auto& goods = runningBloody(player).shop.SlotList;
  refuseIf(index < 1 || index > std::ssize(goods), ERefusal::IllegalRequest);
  // Places count from 1. The reference leads into the run itself, so what callers change there is
  // kept.
  return goods[size_t(index) - 1];
}

BloodyGood& goodOnSale(Player& player, int index) {
  BloodyGood& good = placeInShop(player, index);
  refuseIf(good.Active != ETrueORFalse::True, ERefusal::Locked);
  // A Tid of 0 marks a place whose good has been bought.
  refuseIf(good.Tid == 0, ERefusal::SoldOut);
  return good;
}

// The reference points into the team's list: don't hold it while heroes are added or removed.
BloodyHero& teamHero(Player& player, int heroTid) {
  auto& team = runningBloody(player).team.HeroList;
  const auto hero = std::ranges::find(team, heroTid, &BloodyHero::TemplateId);
  refuseIf(hero == team.end(), ERefusal::NoSuchHero);
  return *hero;
}

void payFood(Player& player, int food) {
  int& held = player.data.BloodyBaseInfo.edit().Food;
  refuseIf(held < food, ERefusal::TooPoor);
  held -= food;
}

// Gives what has been bought; its place stays empty until the shop changes.
BloodyGood takeGood(Player& player, int index, EBloodyShopSlotType type) {
  BloodyGood& good = goodOnSale(player, index);
  // Copied first, because the place is emptied below while the buyer still needs the Tid and the
  // star.
  const BloodyGood bought = good;
  refuseIf(good.Type != type, ERefusal::IllegalRequest);
  payFood(player, good.Food);
  good.Tid = 0;
  // A locked place is passed over when the shop is stocked, so a lock left here would keep it
  // empty.
  good.Lock = ETrueORFalse::False;
  return bought;
}

// Of the nine cells only 1, 3, 5, 7 and 9 hold a hero, which limits a team to five.
bool isBloodySlot(int slot) { return slot >= 1 && slot <= 9 && slot % 2 == 1; }

// ---- The shop ----
void refreshBloodyShop(Player& player) {
  BloodyRun& run = runningBloody(player);
  // Pays the price that the shop has been showing. The count must rise before restocking, which
  // works out the next price from it: after the first refresh `refreshes` is 1, and step 2 is
  // shown.
  payFood(player, run.shop.RefeshFood);
  ++run.refreshes;
  stockBloodyShop(run, player.data.BloodyBaseInfo->WinCount);
}

void openShopPlace(Player& player, const BloodyShopReq& request) {
  // Not goodOnSale, which would refuse the place for being closed.
  BloodyGood& good = placeInShop(player, request.Index);
  refuseIf(good.Active == ETrueORFalse::True, ERefusal::AlreadyTaken);
  player.pay({diamonds(kBloodyBaseTable->shop.slot.at(size_t(good.Index) - 1).activeCost)});
  good.Active = ETrueORFalse::True;
  // Filled at once, since a place that was closed has been skipped by the stocking so far.
  restock(good, runningBloody(player), player.data.BloodyBaseInfo->WinCount);
}

template <ETrueORFalse lock>
void lockGood(Player& player, const BloodyShopReq& request) {
  goodOnSale(player, request.Index).Lock = lock;
}

void buyBloodyHero(Player& player, const BloodyShopReq& request) {
  const BloodyGood good = takeGood(player, request.Index, EBloodyShopSlotType::Hero);
  BloodyTeamInfo& team = runningBloody(player).team;
  // A hero stands in a team once. Buying him again turns the good's star into copies, and the
  // request must name the place where he already stands.
  if (team.find(good.Tid)) {
    BloodyHero& hero = teamHero(player, good.Tid);
    refuseIf(hero.Index != request.LayoutIndex, ERefusal::IllegalRequest);
    refuseIf(hero.Star >= kBloodyTopStar, ERefusal::AtTheTop);
    return addBloodyCopies(hero, mxBloodyHeroStarTable.calStarToFrag(good.Star));
  }
  // A newcomer needs a free place of the five and starts with the star that the good had.
  refuseIf(!isBloodySlot(request.LayoutIndex) || team.at(request.LayoutIndex), ERefusal::IllegalRequest);
  team.HeroList.push_back({.Index = request.LayoutIndex,
                           .TemplateId = good.Tid,
                           .AvatarId = needRow(mxHeroTable.getRecord(good.Tid)).avatarId,
                           .Star = good.Star});
}

void buyBloodyAbility(Player& player, const BloodyShopReq& request) {
  // A hero carries one ability, so the new one takes the place of the old.
  teamHero(player, request.HeroTid).AbilityId = takeGood(player, request.Index, EBloodyShopSlotType::Ability).Tid;
}

// ---- The team ----
void sellBloodyHero(Player& player, const BloodyShopReq& request) {
  // Read before the hero is erased. The price depends on the star alone: progress towards the next
  // one and his ability bring nothing.
  const int star = teamHero(player, request.HeroTid).Star;
  player.data.BloodyBaseInfo.edit().Food += needRow(mxBloodyHeroStarTable.getRecord(star)).sellFood;
  std::erase_if(runningBloody(player).team.HeroList,
                [&](const BloodyHero& hero) { return hero.TemplateId == request.HeroTid; });
}

void placeBloodyTeam(Player& player, const BloodyShopReq& request) {
  auto& team = runningBloody(player).team.HeroList;
  const std::vector<int>& layout = request.Layout;
  // The layout lists the TemplateId in each of nine cells, 0 for an empty one. With as many filled
  // cells as heroes, and each hero found below, there is no room for strangers or doubles.
  refuseIf(layout.size() != 9 || std::ranges::count(layout, 0) != 9 - std::ssize(team), ERefusal::IllegalRequest);
  for (BloodyHero& hero : team) {
    // A hero in the third cell gets Index 3. One who is missing gets 10, which the next check
    // refuses.
    hero.Index = int(std::ranges::find(layout, hero.TemplateId) - layout.begin()) + 1;
    refuseIf(!isBloodySlot(hero.Index), ERefusal::IllegalRequest);
  }
}

json::object tellOfShopHero(Player& player, const BloodyShopReq& request) {
  const BloodyGood& good = goodOnSale(player, request.Index);
  refuseIf(good.Type != EBloodyShopSlotType::Hero, ERefusal::IllegalRequest);
  return bloodyHeroDetail({.TemplateId = good.Tid, .Star = good.Star});
}

json::object tellOfTeamHero(Player& player, const BloodyShopReq& request) {
  const BloodyRun& run = runningBloody(player);
  // Any TeamType other than Self means the enemies.
  const BloodyHero* const hero = (request.TeamType == ETeamType::Self ? run.team : run.enemies).at(request.Index);
  refuseIf(!hero, ERefusal::NoSuchHero);
  return bloodyHeroDetail(*hero);
}
}  // namespace

void stockBloodyShop(BloodyRun& run, int wins) {
  const auto& places = kBloodyBaseTable->shop.slot;
  // Resizing keeps the goods that are there, and with them their locks and opened places.
  run.shop.SlotList.resize(places.size());
  for (int index = 1; BloodyGood & good : run.shop.SlotList) {
    const BloodyBase::Slot& place = places[size_t(index) - 1];
    good.Index = index++;
    good.Type = place.type;
    // Wins open a place but never close one, so a place that was paid for stays open.
    if (wins >= place.activeWin) good.Active = ETrueORFalse::True;
    if (good.Active == ETrueORFalse::True && good.Lock != ETrueORFalse::True) restock(good, run, wins);
  }
  run.shop.RefeshFood = stepPrice(kBloodyBaseTable->shop.refeshFood, run.refreshes + 1);
}

// The two tips change nothing, so they answer without the whole state.
extern const Feature bloodyShopFeature{
    .rules = {{"GS_Bloody_ShopRefresh_Req", withBloodyInfo(rule(refreshBloodyShop))},
              {"GS_Bloody_ShopSlotActive_Req", withBloodyInfo(rule(openShopPlace))},
              {"GS_Bloody_ShopItemLock_Req", withBloodyInfo(rule(lockGood<ETrueORFalse::True>))},
              {"GS_Bloody_ShopItemUnlock_Req", withBloodyInfo(rule(lockGood<ETrueORFalse::False>))},
              {"GS_Bloody_ShopHeroBuy_Req", withBloodyInfo(rule(buyBloodyHero))},
              {"GS_Bloody_ShopAbilityBuy_Req", withBloodyInfo(rule(buyBloodyAbility))},
              {"GS_Bloody_HeroSale_Req", withBloodyInfo(rule(sellBloodyHero))},
              {"GS_Bloody_SetLayout_Req", withBloodyInfo(rule(placeBloodyTeam))},
              {"GS_Bloody_ShopHeroTips_Req", rule(tellOfShopHero)},
              {"GS_Bloody_TeamHeroTips_Req", rule(tellOfTeamHero)}}};
