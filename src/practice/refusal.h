// Why the practice server says no. The player reads the text that "EErrorCode." and the number have in his language.
#pragma once
#include "gamebase/enum.h"

ENUM(ERefusal, NotSupported = 30021, ServerFull = 30023, IllegalRequest = 30031, BadSignature = 30039,
     AccountExists = 30079, BindFailed = 30081, TokenExpired = 30083, TicketExpired = 30085, NotLoggedIn = 30087,
     OpenedElsewhere = 30089, AlreadyOnline = 30091, WrongPassword = 30093, WrongCode = 30095, NameTaken = 30097,
     NoSuchPlayer = 30099, NotOpenNow = 30101, EquipBagFull = 30103, MowenBagFull = 30105, NoDiamonds = 30107,
     TooPoor = 30109, NoMaterials = 30111, NoTili = 30113, LevelTooLow = 30115, Locked = 30117, AlreadyTaken = 30119,
     NotReached = 30121, NoAttempts = 30123, SoldOut = 30125, NoSuchHero = 30127, AtTheTop = 30129, NoTeam = 30131,
     RankChanged = 30133, BadBattle = 30135, LegionNameTaken = 30141, LegionFull = 30143, InLegion = 30145,
     NoLegion = 30147, NotAllowed = 30149, LeftLegionLately = 30151, FriendsFull = 30161, TheirFriendsFull = 30163,
     FriendsAlready = 30165, BadWords = 30167, Muted = 30169, NoSuchCode = 30171, CodeUsed = 30173, CodeExpired = 30175,
     Expired = 30059, NoSuchLegion = 30153, NoApplication = 30155, FightFirst = 30157, FurnacesInUse = 30159,
     NoExperience = 30181, NotSaved = 30901, NoRow = 30903, NoName = 30905, BadLevel = 30907, DoneBefore = 30909,
     NothingToChange = 30183);

struct Refusal {
  ERefusal why;
  std::string_view sync{};  // a request that the client is to send again, because what it knows is out of date
};
inline void refuseIf(bool condition, ERefusal why) {
  if (condition) throw Refusal{why};
}

// What a table or `findIn` has given. Saved games outlive data files: no id is sure to have a row.
template <class Row>
Row& needRow(Row* row, ERefusal why = ERefusal::NoRow) {
  refuseIf(!row, why);
  return *row;
}
