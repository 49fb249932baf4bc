/*
 * Sends the requests of the contest and lists the steps that handle each answer. A request
 * function returns no result: what comes back is handled later by the steps under its Ack name.
 * The order of steps matters, since the state has to be stored before an event is posted or a
 * window opened that reads it.
 */
#include "gamelogic/bloody/msg_bloody.h"

#include "gamecore/combat/combat_define.h"
#include "gamecore/contests/bloody_handler.h"
#include "gamecore/player/game_data.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/bloody/screens.h"
#include "gamelogic/messages/fights.h"
#include "gamelogic/messages/send.h"
#include "gamelogic/tips/screens.h"

void GS_Bloody_Data_Req() { send("GS_Bloody_Data_Req"); }
void GS_Bloody_LevelStart_Req() { send("GS_Bloody_LevelStart_Req"); }
void GS_Bloody_AttackBuy_Req(int count) { send("GS_Bloody_AttackBuy_Req", {{"Count", count}}); }
void GS_Bloody_PassLevelAward_Req(int levelId) { send("GS_Bloody_PassLevelAward_Req", {{"LevelId", levelId}}); }

void GS_Bloody_ShopRefresh_Req() { send("GS_Bloody_ShopRefresh_Req"); }
void GS_Bloody_ShopSlotActive_Req(int index) { send("GS_Bloody_ShopSlotActive_Req", {{"Index", index}}); }
void GS_Bloody_ShopItemLock_Req(int index) { send("GS_Bloody_ShopItemLock_Req", {{"Index", index}}); }
void GS_Bloody_ShopItemUnlock_Req(int index) { send("GS_Bloody_ShopItemUnlock_Req", {{"Index", index}}); }
// Here Index is the good, so the place travels as LayoutIndex; in GS_Bloody_TeamHeroTips_Req the
// place itself is the Index.
void GS_Bloody_ShopHeroBuy_Req(int index, int slot) {
  send("GS_Bloody_ShopHeroBuy_Req", {{"Index", index}, {"LayoutIndex", slot}});
}
// The hero is named by his template, not by his place, unlike in the purchase of a hero.
void GS_Bloody_ShopAbilityBuy_Req(int index, int heroTid) {
  send("GS_Bloody_ShopAbilityBuy_Req", {{"Index", index}, {"HeroTid", heroTid}});
}
void GS_Bloody_HeroSale_Req(int heroTid) { send("GS_Bloody_HeroSale_Req", {{"HeroTid", heroTid}}); }
void GS_Bloody_SetLayout_Req(const BloodyTeamInfo& team) {
  json::array layout;
  // The position in the array is the place, so empty ones must go as 0. Heroes 101 at place 1 and
  // 205 at place 3 give 101, 0, 205 and six more zeros.
  for (int slot = 1; slot <= 9; ++slot) layout.push_back(team.at(slot) ? team.at(slot)->TemplateId : 0);
  send("GS_Bloody_SetLayout_Req", {{"Layout", std::move(layout)}});
}
void GS_Bloody_FightStart_Req(bool foodRetain) {
  // The flag goes as the number 1 or 0. The test keeps a double tap from asking for two fights.
  if (!isInFlight("GS_Bloody_FightStart_Req")) send("GS_Bloody_FightStart_Req", {{"FoodRetain", int(foodRetain)}});
}

void GS_Bloody_ShopHeroTips_Req(int index) { send("GS_Bloody_ShopHeroTips_Req", {{"Index", index}}); }
void GS_Bloody_TeamHeroTips_Req(int teamType, int slot) {
  send("GS_Bloody_TeamHeroTips_Req", {{"TeamType", teamType}, {"Index", slot}});
}
void GS_Bloody_RankList_Req() { send("GS_Bloody_RankList_Req"); }
void GS_Bloody_PlayerTeam_Req(long long playerId) {
  // long long and std::int64_t are different types on some platforms, so the cast settles which
  // json number is built.
  send("GS_Bloody_PlayerTeam_Req", {{"PlayerId", std::int64_t(playerId)}});
}

namespace {
void keepBloody(const Answer& answer) { g_Self->kBloodyHandler->updateBloodyInfoData(answer["BloodyInfo"]); }
void keepBloodyRank(const Answer& answer) { answer["SelfRank"].into(g_Self->kBloodyHandler->SelfRank); }
void keepBloodyRanking(const Answer& answer) { answer["RankList"].into(g_Self->kBloodyHandler->RankList); }
// Before the new state, which has fewer shields.
void keepBloodyFight(const Answer& answer) {
  // Has to run ahead of keepBloody in the list of the fight result. With 3 shields before and 2
  // after, it keeps the 3, and the lose window can show the third one going.
  g_Self->kBloodyHandler->lastShiel = g_GameData->BloodyBaseInfo->Shiel;
  g_Self->kBloodyHandler->SettleFood = answer["SettleFood"];
}

// The common start of a fight comes after the contest's own steps, so the new run state is stored
// by the time the battle is set up. unlessFighting stands first, ahead of all that stores
// anything.
Steps startBloodyFight() {
  Steps steps{unlessFighting, change, keepBloody};
  for (const Step& step : startFight(COMBAT_TYPE_BLOODY)) steps.push_back(step);
  return steps;
}

// The record is flat: who the hero is stands beside what he has.
HeroInfo bloodyHeroOf(const Answer& answer) {
  // The same object is read twice, once for the outer fields and once for the nested base info,
  // which the first reading can't find in a flat record.
  HeroInfo hero = answer["HeroDetail"];
  hero.HeroBaseInfo = answer["HeroDetail"];
  return hero;
}
}  // namespace

// A const at namespace scope is private to its file by default; extern makes the table visible to
// others. The data answer also opens the enter window, so GS_Bloody_Data_Req serves as the way
// there, as it does from the balance window. Locking and unlocking a good post an event of their
// own instead of the one for the main window.
extern const Answers bloodyAnswers{
    {"GS_Bloody_Data_Ack", {keepBloody, keepBloodyRank, post(Event_BloodyData_Ack), OPEN(showBloodyEnterWnd)}},
    {"GS_Bloody_LevelStart_Ack",
     {keepBloody, hide({"qnBloodyEnterWnd", "qnBloodyBalanceWnd"}), OPEN(showBloodyMainWnd)}},
    {"GS_Bloody_AttackBuy_Ack", {keepBloody, change, post(Event_BloodyMain__Ack)}},
    {"GS_Bloody_PassLevelAward_Ack", {keepBloody, change, post(Event_BloodyPassLevelAward_Ack)}},

    {"GS_Bloody_ShopRefresh_Ack", {keepBloody, post(Event_BloodyMain__Ack)}},
    {"GS_Bloody_ShopSlotActive_Ack", {keepBloody, change, post(Event_BloodyMain__Ack)}},
    {"GS_Bloody_ShopItemLock_Ack", {keepBloody, post(Event_BloodyShopItemLock__Ack)}},
    {"GS_Bloody_ShopItemUnlock_Ack", {keepBloody, post(Event_BloodyShopItemLock__Ack)}},
    {"GS_Bloody_ShopHeroBuy_Ack", {keepBloody, toast(10678), post(Event_BloodyMain__Ack)}},
    {"GS_Bloody_ShopAbilityBuy_Ack", {keepBloody, post(Event_BloodyMain__Ack)}},
    {"GS_Bloody_HeroSale_Ack", {keepBloody, post(Event_BloodyMain__Ack)}},
    {"GS_Bloody_SetLayout_Ack", {keepBloody, post(Event_Bloody_FightLayout_Ack)}},
    {"GS_Bloody_FightStart_Ack", startBloodyFight()},
    {"GS_Bloody_FightResult_Ack", endFight({keepBloodyFight, keepBloody, change}, Event_BloodyFightResult_Ack)},

    {"GS_Bloody_HeroTips_Ack", {OPEN(showTipHeroWnd, bloodyHeroOf(answer), false)}},
    {"GS_Bloody_RankList_Ack", {keepBloodyRanking, OPEN(showBloodyRankWnd)}},
    {"GS_Bloody_PlayerTeam_Ack", {OPEN(showBloodyInfoWnd, fromJson<BloodyTeamInfo>(answer["BloodyTeamInfo"].value))}},
};
