/*
 * Keeps what the client knows of the player's guild and decides which of its parts show a red
 * point. Answers replace the detail, the members, the applicants and the recommended guilds, and
 * an event then tells listeners of the change. The lists of members, applicants and log entries
 * belong to the guild whose id is in listsOf_, and updateLegionDetail empties them when that id
 * changes. The red points combine this state with g_GameData->LegionInfo and the config tables,
 * while update renews the reminders for meals every ten seconds.
 */
#include "gamecore/guild/legion_handler.h"

#include "engine/lists.h"
#include "gamebase/events.h"
#include "gamebase/game_state_machine.h"
#include "gamecore/guild/legion_records.h"
#include "gamecore/guild/legion_tables.h"
#include "gamecore/player/function_unlock.h"
#include "gamecore/player/game_data.h"
#include "gamecore/player/self_role.h"
#include "gamecore/player/set_handler.h"
#include "gamecore/player/time_handler.h"
#include "gamecore/social/chat_handler.h"

void mxLegionHandler::refreshSetState() {
  // Returning here leaves the old flags as they are, but hasRedPointParty does not read them
  // outside a guild.
  if (!isJoinedLegion() || mxFunHelper.isLockNoTip(EFuncType::Legion)) return;
  // Feasts count from 1 and the array from 0, so feast 3 is kept at place 2. hasRedPointParty
  // converts in the same way.
  for (int feast = 1; feast <= 3; ++feast)
    partyRequireNotify[static_cast<size_t>(feast - 1)] = g_Self->kSetHandler->LegionParty.isDue(feast);
}

void mxLegionHandler::update() {
  // g_GameData is tested first because refreshSetState reads the guild's id through it.
  if (g_GameData && g_GameStateMachine->isTenSecondPassed()) refreshSetState();
}

bool mxLegionHandler::isJoinedLegion() const { return g_GameData->LegionInfo->LegionId != 0; }
int mxLegionHandler::getMyLegionLevel() const { return isJoinedLegion() ? legionDetail->LegionBaseInfo->Level : 0; }
ELegionOfficial mxLegionHandler::getSelfOffice() const { return getOfficeById(g_Self->getPlayerId()); }
bool mxLegionHandler::isApplied(long long legionId) const { return contains(appliedIdList, legionId); }

bool mxLegionHandler::getLegionBossAward(int bossId) const {
  return contains(g_GameData->LegionInfo->BossInfo.PassAward, bossId);
}
bool mxLegionHandler::isDonateTargetGetted(int target) const {
  return contains(g_GameData->LegionInfo->Donate.WeekTarget, target);
}

// ---- What answers bring ----
void mxLegionHandler::updateLegionDetail(Part<LegionDetail> detail) {
  // The exchange stores the new id and returns the old one, so the lists are emptied once for each
  // change. LegionInfo must hold the new id before this call. The step comes before the test of
  // the detail, so that an empty detail still clears what belonged to the former guild.
  if (const long long id = g_GameData->LegionInfo->LegionId; std::exchange(listsOf_, id) != id) {
    memberList.clear();
    // Reset rather than cleared: having no list yet differs from having an empty one, and
    // deleteApplyList does nothing until a list has come.
    applyList.reset();
    loglist.clear();
    appliedIdList.clear();  // who joins has withdrawn them
    lastRefreshTime = lastLogTime = -1;
    g_Self->kChatHandler->forgetLegion();
  }
  if (!detail) return;
  legionDetail = std::move(detail);
  g_GameEventMgr.sendEvent(Event_LegionDetailAck);
}

void mxLegionHandler::updateLegionBaseInfo(LegionBaseInfo base) {
  // The base info is a part of the detail, so there is nowhere to put it before a detail has come.
  if (!legionDetail) return;
  legionDetail.edit().LegionBaseInfo.set(std::move(base));
  g_GameEventMgr.sendEvent(Event_LegionDetailAck);
}

void mxLegionHandler::updateLegionSetInfo(LegionSetInfo set) {
  if (!legionDetail) return;
  legionDetail.edit().LegionSetInfo = std::move(set);
  g_GameEventMgr.sendEvent(Event_LegionDetailAck);
}

void mxLegionHandler::updateRecommendList(std::vector<LegionBaseInfo> guilds) {
  // The negated activity puts the most active guild first, and the lower id decides between
  // equals. Activities 50, 80, 80 with ids 1, 3, 2 come out as ids 2, 3, 1.
  std::ranges::sort(guilds, {}, [](const LegionBaseInfo& guild) { return std::pair(-guild.Active, guild.LegionId); });
  recommendList = std::move(guilds);
  g_GameEventMgr.sendEvent(Event_LegionRecommendAck);
}

void mxLegionHandler::updateMemberList(std::vector<LegionMember> members) {
  // The higher office comes first and, within it, the more active member; equals keep the order
  // they came in. The offices must be up to date by now, as updateLegionDetail does not sort the
  // members again.
  std::ranges::stable_sort(members, std::ranges::greater{}, [this](const LegionMember& member) {
    return std::pair(getOfficeById(member.id()), member.Active);
  });
  memberList = std::move(members);
  g_GameEventMgr.sendEvent(Event_LegionMemberAck);
}

void mxLegionHandler::deleteMemberList(long long roleId) {
  // An id that is not in the list sends no event.
  if (std::erase_if(memberList, [roleId](const LegionMember& member) { return member.id() == roleId; }) > 0)
    g_GameEventMgr.sendEvent(Event_LegionMemberAck);
}

void mxLegionHandler::updateApplyList(std::vector<LegionApplicant> applicants) {
  applyList = std::move(applicants);
  g_GameEventMgr.sendEvent(Event_LegionApplyListAck);
}

void mxLegionHandler::deleteApplyList(long long roleId) {
  const auto isHis = [roleId](const LegionApplicant& applicant) { return applicant.id() == roleId; };
  if (applyList && std::erase_if(*applyList, isHis) > 0) g_GameEventMgr.sendEvent(Event_LegionApplyListAck);
}

// ---- Red points ----
bool mxLegionHandler::isOpenToHim(int legionFunc) const {
  return isJoinedLegion() && !mxFunHelper.isLegionLockNoTip(legionFunc);
}

bool mxLegionHandler::hasRedPoint() const {
  return !mxFunHelper.isLockNoTip(EFuncType::Legion) &&
         (hasRedPointRolling() || hasRedPointParty() || hasRedPointTask() || hasRedPointDonate() || hasRedPointBoss() ||
          hasRedLegionApply());
}

bool mxLegionHandler::hasRedPointRolling() const {
  const LegionRolls& rolls = g_GameData->LegionInfo->RollingInfo;
  // The number of free rolls depends on his office, so a new office can bring the point back. An
  // OpenState of YES raises it even when they are used up.
  return isOpenToHim(ElegionFuncType::Rolling) &&
         (rolls.RollingCount < kLegionBaseTable->rolling.freeNum.of(getSelfOffice()) ||
          rolls.OpenState == ECommonState::YES);
}

bool mxLegionHandler::hasRedPointParty() const {
  const double now = serverTime();
  const auto waits = [&](const LegionMeal& meal) {
    // The range is tested before the array is read, as a meal with another Index has no flag in
    // it.
    const bool isUntold = meal.Index >= 1 && meal.Index <= 3 && partyRequireNotify[size_t(meal.Index) - 1];
    // A meal from 100 to 200 that is not eaten counts at 150 in any case, but at 250 only while
    // its reminder is set.
    return !meal.isEaten() && now > meal.StartTm && (now < meal.EndTm || (now > meal.EndTm && isUntold));
  };
  return isOpenToHim(ElegionFuncType::Dinner) && std::ranges::any_of(g_GameData->LegionInfo->DinnerList, waits);
}

bool mxLegionHandler::hasRedPointTask() const {
  const auto isOver = [](const LegionErrand& errand) { return errand.EndTm <= serverTime(); };
  return isOpenToHim(ElegionFuncType::Task) && std::ranges::any_of(g_GameData->LegionInfo->TaskInfo.TaskList, isOver);
}

bool mxLegionHandler::hasRedPointDonate() const {
  const LegionDonation& given = g_GameData->LegionInfo->Donate;
  const auto waits = [&](const LegionDonateTargetRow& row) {
    // A target of 100 waits from exactly 100 donated in the week until it is recorded as taken.
    return row.target <= given.WeekDonate && !isDonateTargetGetted(row.target);
  };
  // Asks only for membership, not for the lock of a single part as the checks around it do.
  return isJoinedLegion() && (given.DailyCount < kLegionBaseTable->donate.dailyCount ||
                              std::ranges::any_of(mxLegionDonateTargetTable.records, waits));
}

bool mxLegionHandler::hasRedPointBoss() const {
  // Membership has to be tested first, because hasBossAward reads legionDetail.
  return isOpenToHim(ElegionFuncType::Boss) && (g_GameData->LegionInfo->BossInfo.left() > 0 || hasBossAward());
}

bool mxLegionHandler::hasBossAward() const {
  return std::ranges::any_of(mxLegionBossTable.records, [this](const LegionBossRow& boss) {
    // Bosses count as beaten in the order of their ids: with 3 passed, bosses 1 to 3 qualify, each
    // until its award is taken.
    return boss.bossid <= legionDetail->LegionBossInfo.passedCount() && !getLegionBossAward(boss.bossid);
  });
}
