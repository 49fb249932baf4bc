// Friends and their gifts.
#pragma once
#include <optional>
#include <set>
#include <vector>

#include "gamecore/social/player_card.h"

struct FriendsInfo {
  int GainCount{}, DelCount{};  // today
  FIELDS(GainCount, DelCount)
};

// Somebody who could become a friend.
struct Acquaintance {
  ::RoleBaseInfo RoleBaseInfo;
  ::RoleStateInfo RoleStateInfo;
  long long id() const { return RoleBaseInfo.RoleId; }
  FIELDS(RoleBaseInfo, RoleStateInfo)
};

// What has become of a friend's gift. Full: it waits, but the player has collected all that a day allows.
ENUM(EFriendGift, None, Waiting, Taken, Full);

struct FriendsDetail : Acquaintance {
  int ActionMe{};   // EFriendGift
  int ActionHim{};  // ECommonState: the player has given his today
  FIELDS_OF(Acquaintance, ActionMe, ActionHim)
};

struct FriendApply {
  ::RoleBaseInfo RoleBaseInfo;
  double ApplyTm{};
  long long id() const { return RoleBaseInfo.RoleId; }
  FIELDS(RoleBaseInfo, ApplyTm)
};

class mxFriendHandler {
 public:
  // Each is there once its answer has come.
  std::optional<std::vector<FriendsDetail>> friendsDetailList;
  std::optional<std::vector<FriendApply>> ApplyList;
  std::vector<Acquaintance> RecommendList, SearchList;
  std::set<long long> addFreindsList;  // whom the player has asked since he entered the game

  void updateFriendDetail(std::optional<std::vector<FriendsDetail>> friends);
  void updateOneFriendDetail(const FriendsDetail& detail);
  void insertFriendsDetail(const FriendsDetail& detail);
  void deleteFriendDetailById(long long roleId);
  void delFriendsApplyListById(long long roleId);

  int friendCount() const { return friendsDetailList ? int(friendsDetailList->size()) : 0; }
  bool isFull() const { return friendCount() >= MAX_FRIENTS_NUM; }
  bool isFriendByRoleId(long long roleId) const;
  bool bInAddFriendsList(long long roleId) const { return addFreindsList.contains(roleId); }
  // Those who are there, then the others by their last visit.
  static void sortFriendList(std::vector<FriendsDetail>& friends);

  bool hasOpenGift() const;       // one is to be given or collected
  bool hasFriendsAction() const;  // and more may be collected today
  bool hasFriendsApply() const;
  bool hasRedPoint() const;
};
