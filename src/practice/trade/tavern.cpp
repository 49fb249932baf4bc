// The tavern: draws by the published odds, with a sure SSR hero now and then; targets, wishes, the country of the day.
#include <algorithm>

#include "engine/clock.h"
#include "engine/lists.h"
#include "engine/random.h"
#include "gamebase/award.h"
#include "gamecore/hero/hero_table.h"
#include "gamecore/modes/force_handler.h"
#include "gamecore/player/function_unlock.h"
#include "gamecore/trade/bar_handler.h"
#include "gamecore/trade/bar_tables.h"
#include "practice/owned.h"
#include "practice/rules.h"
#include "practice/trade/draws.h"

namespace {
// What a pool starts with: the number of draws from one sure SSR hero to the next, and the target
// for the number of draws.
struct Terms {
  int sureEvery;
  BarTarget target;
};
// The rows stand in the order of the types, from Normal on, and the index isn't checked. Callers
// pass a fixed type or one that poolOf has let through. In the first row an SSR hero is sure every
// 50 draws, and 30 draws reach the target.
const Terms& termsOf(int type) {
  static const Terms terms[] = {{50, {0, 30, {coins(EMoneyType::BarGeneral, 3)}}},
                                {80, {0, 50, {coins(EMoneyType::BarSoldier, 3)}}},
                                {30, {0, 30, {diamonds(600)}}}};
  return terms[type - EBarType::Normal];
}
// RareHit is counted down by drawOne, so a new pool starts with the full number.
BarPool newPool(int type) { return {.RareHit = termsOf(type).sureEvery, .TargetAward = termsOf(type).target}; }

// Within the normal pool: who comes first of all, who crowns the draws of a newcomer, and everybody.
enum NormalPool { kFirstHero = 1, kNoviceHero, kEverybody };
constexpr double kWishesLast = 7 * 24 * 3600;
constexpr double kWishChance = 0.5;  // that a hero of a wished one's rarity is the wished one

// The range is checked before the type picks a pool, and termsOf relies on that as well. A pool
// that isn't there yet, as the country pool before passTime opens it, is refused as locked.
BarPool& poolOf(Player& player, int type) {
  needOpen(player, EFuncType::Bar);
  refuseIf(type < EBarType::Normal || type > EBarType::Country, ERefusal::IllegalRequest);
  refuseIf(!player.data.BarInfo->pool(type), ERefusal::Locked);
  return player.data.BarInfo.edit().pool(type).edit();
}

// ---- Drawing ----
int heroOfRarity(const Player& player, int type, int rarity) {
  // Holds for all three pools: the rarity must be the very one asked for, and his VIP level must
  // reach the row's limit.
  const auto fits = [&](const BarPoolRow& row) {
    return mxHeroTable.getHeroRarity(row.id) == rarity && row.vipLimit <= player.data.RoleBaseInfo->VipLevel;
  };
  if (type == EBarType::Friend) return pickFromPool(mxBarPoolFriendTable, fits);
  if (type == EBarType::Country)
    return pickFromPool(mxBarPoolCountryTable, [&](const BarPoolRow& row) {
      // The pool is there by now, since drawOne has come through poolOf.
      return fits(row) && mxHeroTable.getHeroCountry(row.id) == player.data.BarInfo->Country->Country;
    });
  // The rows for a newcomer's own heroes are kept out; drawOne picks from those itself.
  return pickFromPool(mxBarPoolNormalTable,
                      [&](const BarPoolRow& row) { return fits(row) && row.poolType == kEverybody; });
}

// A wished hero may come in place of the drawn one.
int grantWish(Player& player, int drawn) {
  // One draw grants one wish at most. Each open wish of the drawn rarity gets its own try, in the
  // order of the list: with two of them, neither being the drawn hero, the first comes in 50 of
  // 100 cases, the second in 25, and the drawn one in the other 25.
  for (HopeHero& wish : player.data.BarInfo.edit().HopeInfo.edit().HopeList) {
    if (wish.isObtained() || mxHeroTable.getHeroRarity(wish.TemplateId) != mxHeroTable.getHeroRarity(drawn)) continue;
    // If the drawn hero is the wished one, no chance is needed and the wish is simply marked as
    // granted.
    if (wish.TemplateId != drawn && commonRandom().fraction() >= kWishChance) continue;
    wish.State = 1;
    return wish.TemplateId;
  }
  return drawn;
}

int drawOne(Player& player, int type, int leastRarity) {
  BarPool& pool = poolOf(player, type);
  ++pool.TotalCount;
  ++pool.TargetAward.Count;
  // From 50 the counter falls to 0 on the fiftieth draw, which is then sure to bring an SSR, and
  // the count starts over. An SSR hero that comes by luck before that doesn't reset it.
  if (--pool.RareHit <= 0) {
    pool.RareHit = termsOf(type).sureEvery;
    leastRarity = ERarityType::SSR;
  }
  // The least rarity only lifts the result of the odds: if they give more, that stands.
  const int hero = heroOfRarity(player, type, std::max(rarityByOdds(barTabOf(type)), leastRarity));
  if (type != EBarType::Normal) return hero;
  // TotalCount has already risen, so 1 is the very first draw. On that one and on the draw
  // numbered kNoviceDraws the hero picked above is dropped for one from the newcomer's rows, and
  // wishes aren't looked at.
  const NormalPool within = pool.TotalCount == 1              ? kFirstHero
                            : pool.TotalCount == kNoviceDraws ? kNoviceHero
                                                              : kEverybody;
  if (within == kEverybody) return grantWish(player, hero);
  return pickFromPool(mxBarPoolNormalTable, [within](const BarPoolRow& row) { return row.poolType == within; });
}

struct BarReq {
  int BarType{}, Count{};
  FIELDS(BarType, Count)
};
// He pays, or uses up the free draw, before any hero is drawn.
void drawHeroes(Player& player, const BarReq& request) {
  BarPool& pool = poolOf(player, request.BarType);
  refuseIf(request.Count != 1 && request.Count != 10, ERefusal::IllegalRequest);
  // The free draw serves a single draw only; ten cost their full price and leave it for later.
  if (request.Count == 1 && pool.DailyFree == ECommonState::YES)
    pool.DailyFree = ECommonState::NO;
  else
    player.pay({barDrawCost(request.BarType, request.Count)});
  // Noted ahead of the heroes, yet World::tellDeeds passes it on after the whole request. So
  // whoever hears of it, as offerGrowthGift does, can find the drawn heroes among the awards.
  player.did(ETaskType::BarDraw, request.Count, request.BarType);
  if (request.BarType == EBarType::Normal) player.did(ETaskType::BarDrawNormal, request.Count);
  // Ten normal draws always bring a rare hero.
  bool owesRare = request.BarType == EBarType::Normal;
  for (int number = 1; number <= request.Count; ++number) {
    // The tenth is lifted to SR only if the nine before it were all R. A single draw never gets to
    // number 10, and the other pools owe nothing.
    const int hero = drawOne(player, request.BarType, number == 10 && owesRare ? ERarityType::SR : ERarityType::R);
    if (mxHeroTable.getHeroRarity(hero) > ERarityType::R) owesRare = false;
    player.award({{EResourceType::Hero, hero, 1}});
  }
}

void takeTargetAward(Player& player, const BarReq& request) {
  BarTarget& target = poolOf(player, request.BarType).TargetAward;
  refuseIf(!target.isReached(), ERefusal::NotReached);
  // The target is subtracted and the count not set to 0, so draws beyond it are kept: 34 draws
  // with a target of 30 leave 4 for the next.
  target.Count -= target.Target;
  player.award(target.AwardList);
}

// ---- Choices ----
struct CountryReq {
  int Country{};
  FIELDS(Country)
};
// Choosing the present country is refused, so nobody pays for no change. The choice holds until
// newTavernDay moves on to the next country.
void setCountry(Player& player, const CountryReq& request) {
  BarPool& pool = poolOf(player, EBarType::Country);
  refuseIf(
      request.Country < ECountryType::Wei || request.Country > ECountryType::Qun || request.Country == pool.Country,
      ERefusal::IllegalRequest);
  player.pay({diamonds(pool.ChangeDiamon)});
  pool.Country = request.Country;
}

// One hero for each slot, by position; 0 leaves the slot empty.
struct HopeReq {
  std::vector<int> HopeList;
  FIELDS(HopeList)
};
// The request replaces the whole list. Wishes already granted keep their slot, and the request has
// to repeat them there unchanged.
void setWishes(Player& player, const HopeReq& request) {
  needOpen(player, EFuncType::BarHope);
  refuseIf(request.HopeList.size() != kHopeSlots, ERefusal::IllegalRequest);
  HopeInfo& wishes = player.data.BarInfo.edit().HopeInfo.edit();
  // Open wishes must go before the loop, so that a wish found in a slot is surely a granted one.
  std::erase_if(wishes.HopeList, [](const HopeHero& wish) { return !wish.isObtained(); });
  for (int slot = 0; slot < kHopeSlots; ++slot) {
    const int hero = request.HopeList[size_t(slot)];
    if (const HopeHero* const granted = findIn(wishes.HopeList, slot, &HopeHero::Index)) {
      refuseIf(granted->TemplateId != hero, ERefusal::AlreadyTaken);
    } else if (hero != 0) {
      // Duplicates are counted over the whole request. As granted heroes have to be repeated in
      // it, none of them can be wished again in another slot.
      refuseIf(!mxBarHopeHeroTable.getRecord(hero) || std::ranges::count(request.HopeList, hero) > 1,
               ERefusal::IllegalRequest);
      refuseIf(heroOf(player, hero).HeroBaseInfo.Star < mxBarHopeHeroTable.getHeroLimitStar(hero),
               ERefusal::NotReached);
      wishes.HopeList.push_back({.Index = slot, .TemplateId = hero});
    }
  }
  // The seven days start with the first wish. Changing wishes later doesn't prolong them, and an
  // empty list doesn't start them.
  if (wishes.NextRefresh == 0 && !wishes.HopeList.empty())
    wishes.NextRefresh = std::floor(calendarTime()) + kWishesLast;
}

// ---- Time ----
void beginTavern(Player& player) {
  // The country pool isn't made here; passTime does that once it opens.
  BarInfo& bar = player.data.BarInfo.edit();
  bar.Friend.set(newPool(EBarType::Friend));
  bar.Normal.set(newPool(EBarType::Normal));
  bar.Normal.edit().DailyFree = ECommonState::YES;
  // A newcomer is shown that many less: the draws until his own sure hero.
  bar.Normal.edit().RareHit = 2 * kNoviceDraws;
  bar.HopeInfo.set({});
}

void newTavernDay(Player& player) {
  BarInfo& bar = player.data.BarInfo.edit();
  bar.Normal.edit().DailyFree = ECommonState::YES;
  if (!bar.Country) return;
  // Goes round: from Qun, the last, the remainder is 0 and the next country is 1.
  bar.Country.edit().Country = bar.Country->Country % ECountryType::Qun + 1;
  bar.Country.edit().NextTm = player.data.RoleCommonInfo->NextRefresh;
}

// The country pool opens together with the wishes.
bool passTime(Player& player) {
  BarInfo& bar = player.data.BarInfo.edit();
  // Happens once, since the pool stays from then on.
  const bool opens = !bar.Country && isOpenFor(player, EFuncType::BarHope);
  if (opens) {
    BarPool& pool = bar.Country.edit() = newPool(EBarType::Country);
    pool.Country = ECountryType::Wei;
    pool.ChangeDiamon = 100;
    pool.NextTm = player.data.RoleCommonInfo->NextRefresh;
  }
  // A clock that was set back can leave the end of the wishes too far ahead. The limit passed is
  // the latest end that wishes begun now could have.
  const bool wasAhead = mendMoment(bar.HopeInfo.edit().NextRefresh, calendarTime() + kWishesLast);
  // 0 means that no time is running; without that test it would count as long past, and the wishes
  // would be cleared at each call. At the end the granted ones go too, so all slots are free
  // again.
  const bool wishesEnd = bar.HopeInfo->NextRefresh != 0 && calendarTime() >= bar.HopeInfo->NextRefresh;
  if (wishesEnd) bar.HopeInfo.set({});
  return opens || wasAhead || wishesEnd;
}
}  // namespace

// A request for the data alone has no rule to run and is answered with the record.
extern const Feature tavernFeature{.rules = {{"GS_Bar_Data_Req", {}, {"BarInfo"}},
                                             {"GS_Bar_Draw_Req", rule(drawHeroes), {"BarInfo"}},
                                             {"GS_Bar_TargetAward_Req", rule(takeTargetAward), {"BarInfo"}},
                                             {"GS_Bar_SetCountry_Req", rule(setCountry), {"BarInfo"}},
                                             {"GS_Bar_SetHopeHero_Req", rule(setWishes), {"BarInfo"}}},
                                   .begin = beginTavern,
                                   .newDay = newTavernDay,
                                   .passTime = passTime};
