/*
 * Works out from the server's data which of the permanent activities are shown and which have
 * something for the player to take or do. The queries change nothing and compute their answer anew
 * on each call. The exception in state is the set of meal flags: update() refreshes them from the
 * set handler now and then, and hasTiliNotify() reads them, so these may lag a little behind.
 * Times are compared with the server's clock.
 */
#include "gamecore/events/activity_handler.h"

#include "engine/lists.h"
#include "gamebase/game_state_machine.h"
#include "gamecore/events/activity_tables.h"
#include "gamecore/hero/hero_table.h"
#include "gamecore/hero/look_tables.h"
#include "gamecore/player/bag_handlers.h"
#include "gamecore/player/function_unlock.h"
#include "gamecore/player/game_data.h"
#include "gamecore/player/self_role.h"
#include "gamecore/player/set_handler.h"
#include "gamecore/player/time_handler.h"
#include "gamecore/requests.h"

void mxActivityHandler::refreshSetState() {
  // Meals are numbered from 1 and the flags from 0, hence the shift.
  for (int meal = 1; meal <= 3; ++meal)
    tiliRequireNotify[static_cast<size_t>(meal - 1)] = g_Self->kSetHandler->TiliRequire.isDue(meal);
}

void mxActivityHandler::update() {
  if (g_GameData && g_GameStateMachine->isTenSecondPassed()) refreshSetState();
}

bool mxActivityHandler::hasAccountBindNotify() const {
  return g_GameData->AccountAwardInfo->BindState != 1 && !g_IsGuest();
}

// ---- Signing in ----
int mxActivityHandler::getSignStateByDay(int day) const {
  const std::vector<SignDay>& days = g_GameData->ActivityInfo->DailySign->SignList;
  const auto found = findIn(days, day, &SignDay::Day);
  // The -1 equals none of the sign-in states, so a comparison with one of them simply fails for an
  // unknown day.
  return found ? found->State : -1;
}

bool mxActivityHandler::isSignTodayCanGet() const {
  return getSignStateByDay(g_GameData->ActivityInfo->DailySign->TodayDays) == EDailySignState::Signing;
}

bool mxActivityHandler::isSignCanRequire() const {
  const DailySign& sign = *g_GameData->ActivityInfo->DailySign;
  // Both conditions must hold: repairs left, and a day before today in state Repair. With
  // DailyRepair 3 and RepairCount 3 the answer is no, however many days were missed.
  return sign.DailyRepair > sign.RepairCount && std::ranges::any_of(sign.SignList, [&](const SignDay& day) {
           return day.Day < sign.TodayDays && day.State == EDailySignState::Repair;
         });
}

bool mxActivityHandler::isSignTargetGetted(int days) const {
  return contains(g_GameData->ActivityInfo->DailySign->TargetAward, days);
}

bool mxActivityHandler::hasSignNotify() const {
  // Besides today's sign-in, a reached target whose award is not yet taken counts. With 7 days
  // signed, targets at 3, 7 and 14 and only 3 taken, target 7 gives the notice.
  return isSignTodayCanGet() || std::ranges::any_of(mxSignTargetTable.records, [this](const SignTargetRow& row) {
           return row.day <= g_GameData->ActivityInfo->DailySign->SignDays && !isSignTargetGetted(row.day);
         });
}

// ---- Meals, lucky diamonds, the super card ----
bool mxActivityHandler::hasTiliNotify() const {
  const double now = serverTime();
  return std::ranges::any_of(g_GameData->ActivityInfo->DailyTili->TiliList, [&](const TiliMeal& meal) {
    // Index counts from 1. An Index of 0 wraps to a huge number here, which the size check below
    // turns away before the array is read.
    const auto place = size_t(meal.Index - 1);
    return meal.isServed(now) || (meal.isMissed(now) && place < tiliRequireNotify.size() && tiliRequireNotify[place]);
  });
}

bool mxActivityHandler::isLuckyDiamondShow() const {
  const LuckyDiamond& draw = *g_GameData->ActivityInfo->LuckyDiamond;
  // A price of 0 means that there is no draw, and one that asks for a VIP level above 10 stays
  // hidden from everybody.
  return draw.Diamond != 0 && draw.NeedVip <= 10;
}

bool mxActivityHandler::hasLuckyDiamondNotify() const {
  const LuckyDiamond& draw = *g_GameData->ActivityInfo->LuckyDiamond;
  return isLuckyDiamondShow() && draw.NeedVip <= g_Self->getVipLevel() &&
         g_Self->kMoneyHandler->hasEnoughMoney(EMoneyType::Diamond, draw.Diamond);
}

bool mxActivityHandler::hasSuperCardGift() const {
  return g_GameData->ActivityInfo->SuperCard->State == ECommonState::YES;
}

// ---- The vote on portraits ----
bool mxActivityHandler::isArtVoteShow() const {
  return ArtVote.State != 0 && !mxFunHelper.isLockNoTip(EFuncType::ArtVote);
}

const VoteRound* mxActivityHandler::getArtVoteRound(int round) const {
  return findIn(ArtVote.RoundList, round, &VoteRound::Round);
}

double mxActivityHandler::getArtVoteLeftTime() const {
  const double now = serverTime();
  // Rounds 1 to 3 are looked up by number, and one that the server did not send is skipped. Both
  // ends of a round are exclusive, so at the very second it starts or ends the result is still 0.
  for (int number = 1; number <= 3; ++number)
    if (const VoteRound* round = getArtVoteRound(number); round && round->isRunning(now)) return round->EndTm - now;
  return 0;
}

bool mxActivityHandler::isArtVoteUnlock(int heroTid) const {
  return std::ranges::any_of(ArtVote.VoteHistory,
                             [=](const VoteSeason& season) { return contains(season.ArtList, heroTid); });
}

int mxActivityHandler::getHeroArtSceneId(int heroTid) const {
  constexpr int forEverybody = 2;
  const HeroRow* const hero = mxHeroTable.getRecord(heroTid);
  const HeroAvatarRow* const avatar = hero ? mxHeroAvatarTable.getRecord(hero->avatarId) : nullptr;
  // An unknown hero, a missing avatar row and a scene of 0 all end here, before the avatar is read
  // any further.
  if (!avatar || avatar->heroArtSceneId == 0) return -1;
  // The whole `||` is the condition: the picture is open to everybody, or the hero has won in some
  // past season.
  return avatar->heroArtExist == forEverybody || isArtVoteUnlock(heroTid) ? avatar->heroArtSceneId : -1;
}

bool mxActivityHandler::hasArtVoteNotify() const {
  const double now = serverTime();
  // An award that waits gives the notice even after its round has ended, while state NO does so
  // only as long as the round runs.
  return isArtVoteShow() && std::ranges::any_of(ArtVote.RoundList, [now](const VoteRound& round) {
           return round.AwardState == ECommonState::YES ||
                  (round.AwardState == ECommonState::NO && round.isRunning(now));
         });
}

mxActivityHandler& activity() { return *g_Self->kActivityHandler; }
