/*
 * Keeps the friend list and the applications in step with what the server reports, and works out
 * whether the friends button needs a red point. Both lists are empty optionals until they are
 * first filled, and most methods treat that as nothing known. Fresh friend data also go to the
 * chat handler, so that its partners show current names and faces.
 */
#include "gamecore/social/friend_handler.h"

#include <algorithm>

#include "engine/lists.h"
#include "gamebase/events.h"
#include "gamecore/player/function_unlock.h"
#include "gamecore/player/game_data.h"
#include "gamecore/player/self_role.h"
#include "gamecore/social/chat_handler.h"
#include "gamecore/trade/bar_handler.h"

void mxFriendHandler::updateFriendDetail(std::optional<std::vector<FriendsDetail>> friends) {
  // Without a list in the answer, the known friends stay as they are.
  if (!friends) return;
  friendsDetailList = std::move(friends);
  for (const FriendsDetail& friendly : *friendsDetailList) g_Self->kChatHandler->learnOf(friendly.RoleBaseInfo);
}

void mxFriendHandler::updateOneFriendDetail(const FriendsDetail& detail) {
  if (!friendsDetailList) return;
  const auto known = std::ranges::find(*friendsDetailList, detail.id(), &FriendsDetail::id);
  // Somebody who is no friend is not added here; insertFriendsDetail does that.
  if (known != friendsDetailList->end()) *known = detail;
}

void mxFriendHandler::insertFriendsDetail(const FriendsDetail& detail) {
  if (detail.id() == 0) return;
  if (!friendsDetailList) friendsDetailList.emplace();
  // A friend who is known already is neither doubled nor updated, but his application still goes.
  if (!isFriendByRoleId(detail.id())) friendsDetailList->push_back(detail);
  delFriendsApplyListById(detail.id());
}

void mxFriendHandler::deleteFriendDetailById(long long roleId) {
  if (!friendsDetailList) return;
  std::erase_if(*friendsDetailList, [roleId](const FriendsDetail& known) { return known.id() == roleId; });
  // Forgets the request too, so that bInAddFriendsList no longer reports him as asked.
  addFreindsList.erase(roleId);
}

void mxFriendHandler::delFriendsApplyListById(long long roleId) {
  const auto isHis = [roleId](const FriendApply& apply) { return apply.RoleBaseInfo.RoleId == roleId; };
  // The event is sent only when an application really went.
  if (ApplyList && std::erase_if(*ApplyList, isHis) > 0) g_GameEventMgr.sendEvent(Event_FriendApply);
}

bool mxFriendHandler::isFriendByRoleId(long long roleId) const {
  return friendsDetailList && contains(*friendsDetailList, roleId, &FriendsDetail::id);
}

void mxFriendHandler::sortFriendList(std::vector<FriendsDetail>& friends) {
  std::ranges::stable_sort(friends, std::greater(), [](const FriendsDetail& one) {
    // Pairs compare their first part first, and true is greater than false: whoever is online
    // leads, and within each group the latest login comes first.
    return std::pair(one.RoleStateInfo.isOnline(), one.RoleStateInfo.LoginTm);
  });
}

bool mxFriendHandler::hasOpenGift() const {
  return friendsDetailList && std::ranges::any_of(*friendsDetailList, [](const FriendsDetail& one) {
           return one.ActionMe == EFriendGift::Waiting || one.ActionHim == ECommonState::NO;
         });
}

bool mxFriendHandler::hasFriendsAction() const {
  // At the daily limit this is false even if a gift could still be given.
  return g_GameData->FriendsInfo->GainCount < MAX_FRIENTS_ACTION && hasOpenGift();
}

bool mxFriendHandler::hasFriendsApply() const {
  // Without the friend list the count would be 0 and isFull false, so the list must be there
  // before its room is judged.
  return ApplyList && !ApplyList->empty() && friendsDetailList && !isFull();
}

bool mxFriendHandler::hasRedPoint() const {
  return !mxFunHelper.isLockNoTip(EFuncType::Friends) &&
         (hasFriendsAction() || hasFriendsApply() || g_Self->kBarHandler->hasFriendGift());
}
