// Who a player is: his name, his looks, his stamina, and with what he starts.
#include "practice/role.h"

#include <algorithm>
#include <cmath>

#include "engine/clock.h"
#include "engine/lists.h"
#include "engine/strings.h"
#include "gamebase/award.h"
#include "gamecore/events/activity_handler.h"
#include "gamecore/events/activity_tables.h"
#include "gamecore/formation/formation_handler.h"
#include "gamecore/goods/money_tables.h"
#include "gamecore/hero/look_tables.h"
#include "gamecore/player/rename_price.h"
#include "gamecore/trade/vip_tables.h"
#include "practice/rules.h"

namespace {
void beginRole(Player& player) {
  // Giving nothing still makes a purse, since `add` keeps empty ones for money.
  for (const MoneyRow& money : mxMoneyTable.records) player.give({coins(money.id, 0)});
  player.give({{EResourceType::Hero, 2105, 1},
               coins(EMoneyType::Gold, 20000),
               diamonds(300),
               coins(EMoneyType::Tili, 120),
               coins(EMoneyType::HeroExp, 200)});
  // The one hero placed must be the one given above; he stands in the fifth of nine places.
  player.data.BattleLayout.set({.FormationId = 0, .Layout = {0, 0, 0, 0, 2105, 0, 0, 0, 0}, .ZhanweiId = 0});
  player.data.AccountAwardInfo.edit();
}

// A point every five minutes, as long as he has less than his VIP level allows. Only then does its clock run.
bool recoverStamina(Player& player) {
  constexpr double interval = 300;
  Award points = coins(EMoneyType::Tili, 0);
  const int most = mxVipTable.getTiliMax(player.data.RoleBaseInfo->VipLevel);
  const double now = calendarTime(), missing = static_cast<double>(most - player.count(points));
  Json& kept = player.own["staminaSince"];
  // Without a clock, counting starts now. A start that lies in the future, after the clock was set
  // back, is pulled to now, so that the time passed is not negative.
  const double since = kept.is_null() ? now : std::min(fromJson<double>(kept), now);
  // Started at 1000 and seen at 1700, with 10 missing: 700 / 300 gives 2 points, and the clock
  // moves to 1600, so the 100 seconds left over count for the next. With only 2 missing he is full
  // and the clock is removed. Above the limit `missing` is negative, which gives 0 points and no
  // clock.
  points.count = std::max(std::min(std::floor((now - since) / interval), missing), 0.0);
  kept = points.count < missing ? Json(since + points.count * interval) : Json();
  player.give({points});
  return points.count > 0;
}
void startStaminaClock(Player& player, const Deed& deed) {
  Json& since = player.own["staminaSince"];
  // A running clock is left alone; setting it anew at each spending would throw away the minutes
  // already waited.
  if (deed.type == ETaskType::CostTili && since.is_null()) since = calendarTime();
}

json::object wholeState(Player& player) { return {{"GameData", toJson(player.data)}}; }

struct RenameReq {
  std::string RoleName;
  FIELDS(RoleName)
};
// The name is checked before he pays. The price is worked out from `data` before RolenameChange
// goes up, so that this change is not yet among those counted when the price is asked.
void renameRole(World& world, Player& player, const RenameReq& request) {
  const std::string name(trim(request.RoleName));
  refuseIf(name == player.name(), ERefusal::NothingToChange);
  world.checkName(player.serverId, name);
  player.pay({renamePrice(player.data)});
  ++player.data.RoleCommonInfo.edit().RolenameChange;
  player.data.RoleBaseInfo.edit().RoleName = name;
}

struct HeadReq {
  int HeadId{};
  FIELDS(HeadId)
};
// A hero's own head, his art head, or that of a look in which he has awakened.
bool ownsHead(const Player& player, int headId) {
  // Hero 2105 gives the heads 2105 and 210500. Any other head must belong to a look whose id is in
  // that hero's FashionList; a head that no look has leaves `look` null.
  const auto givesIt = [&](const HeroInfo& hero) {
    const HeroFashionRow* const look = mxHeroFashionTable.getRecordByAvatarid(headId);
    return headId == hero.key() || headId == hero.key() * 100 ||
           (look && contains(hero.FashionAwake.FashionList, look->id));
  };
  return std::ranges::any_of(player.data.HeroList, givesIt);
}
void setHead(Player& player, const HeadReq& request) {
  refuseIf(!ownsHead(player, request.HeadId), ERefusal::NoSuchHero);
  player.data.RoleBaseInfo.edit().HeadId = request.HeadId;
}

struct HeadFrameReq {
  int HeadFrameId{};
  FIELDS(HeadFrameId)
};
void setHeadFrame(Player& player, const HeadFrameReq& request) {
  // Frame 0 needs no owning, so he can always go back to it. `setStyle` treats style 1 in the same
  // way.
  refuseIf(request.HeadFrameId != 0 && !contains(player.data.HeadFrameList, request.HeadFrameId), ERefusal::Locked);
  player.data.RoleBaseInfo.edit().HeadFrameId = request.HeadFrameId;
}

struct StyleReq {
  int StyleId{};
  FIELDS(StyleId)
};
void setStyle(Player& player, const StyleReq& request) {
  refuseIf(request.StyleId != 1 && !contains(player.data.PlayerStyleList, request.StyleId), ERefusal::Locked);
  player.data.RoleBaseInfo.edit().StyleId = request.StyleId;
}

void takeBindAward(World& world, Player& player) {
  const auto account = findIn(world.accounts.all, player.guid, &Account::guid);
  refuseIf(!account || account->isGuest(), ERefusal::NotReached);
  // Marks the award as taken and learns in the same step whether it was already; if so, the write
  // has changed nothing.
  refuseIf(std::exchange(player.data.AccountAwardInfo.edit().BindState, 1) == 1, ERefusal::AlreadyTaken);
  player.award(kAccountAwardTable->accountBind.awardList);
}
}  // namespace

void checkFirstLooks(const Player& player) {
  // Figure 1 is open to everybody, but the head must always come from a hero he has. So this can
  // pass only after `beginRole` has given him his first one.
  constexpr int kNewcomer = 1;
  const RoleBaseInfo& role = *player.data.RoleBaseInfo;
  refuseIf(!ownsHead(player, role.HeadId) || (role.AvatarId != kNewcomer && !ownsHead(player, role.AvatarId)),
           ERefusal::IllegalRequest);
}

// The parts named after a rule are added whole to its answer. GL_Game_Process_Req has no work of
// its own, yet following it still lets the player's time pass.
extern const Feature roleFeature{.rules = {{"GS_Game_Data_Req", rule(wholeState)},
                                           {"GS_Reset_RoleName_Req", rule(renameRole)},
                                           {"GS_Reset_HeadId_Req", rule(setHead), {"RoleBaseInfo"}},
                                           {"GS_Reset_HeadFrameId_Req", rule(setHeadFrame), {"RoleBaseInfo"}},
                                           {"GS_Reset_StyleId_Req", rule(setStyle), {"RoleBaseInfo"}},
                                           {"GS_Account_BindAward_Req", rule(takeBindAward), {"AccountAwardInfo"}},
                                           {"GL_Game_Process_Req", {}}},
                                 .begin = beginRole,
                                 .passTime = recoverStamina,
                                 .did = startStaminaClock};
