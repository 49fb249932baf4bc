/*
 * Sends the requests about friends, applications and friendly fights, and maps their answers to
 * the steps that take them in. The request functions return nothing: a result arrives later, when
 * friendsAnswers runs the steps listed under the name of the answer. Those steps write into the
 * one friend handler that hangs from g_Self, and then usually post an event for the windows that
 * show it. What a request must remember for its answer travels as an extra argument of send and is
 * read back with asked.
 */
#include "gamelogic/friends/msg_friends.h"

#include "gamecore/combat/combat_define.h"
#include "gamecore/player/self_role.h"
#include "gamecore/social/friend_handler.h"
#include "gamelogic/messages/fights.h"
#include "gamelogic/messages/send.h"
#include "gamelogic/team/msg_formation.h"
#include "gamelogic/team/screens.h"

namespace {
// Looked up anew at every use, so no reference to the handler is held between messages. g_Self and
// its friend handler must exist before a request or an answer gets here.
mxFriendHandler& friendHandler() { return *g_Self->kFriendHandler; }
void sendAboutFriend(std::string_view message, long long playerId) {
  send(message, {{"PlayerId", std::int64_t(playerId)}});
}
}  // namespace

// The friend list is consulted when the card is asked for, and the kind goes along with the
// request. The card checks the list again when it shows its buttons, so a change in between does
// no harm for a card asked as Friend.
void askForCard(long long playerId) {
  const bool isFriend = friendHandler().isFriendByRoleId(playerId);
  GS_Formation_TipsInfo_Req(playerId, isFriend ? EFormationTip::Friend : EFormationTip::Stranger);
}

void GS_Friends_List_Req() { send("GS_Friends_List_Req"); }
void GS_Friends_Delete_Req(long long playerId) { sendAboutFriend("GS_Friends_Delete_Req", playerId); }
void GS_Friends_Recommend_Req() { send("GS_Friends_Recommend_Req"); }
void GS_Friends_Search_Req(const std::string& content) { send("GS_Friends_Search_Req", {{"Content", content}}); }

// The second group of fields is what keepAsked reads back once the answer comes. One id is wrapped
// in an array so that both ways of applying leave the same shape: for player 7 the message holds
// PlayerId 7, and players holds [7].
void GS_Friends_Apply_Req(long long playerId) {
  send("GS_Friends_Apply_Req", {{"PlayerId", std::int64_t(playerId)}}, {{"players", json::array{playerId}}});
}
void GS_Friends_ApplyBatch_Req(const std::vector<long long>& playerIds) {
  send("GS_Friends_ApplyBatch_Req", {{"IdList", toJson(playerIds)}}, {{"players", toJson(playerIds)}});
}

void GS_Friends_ApplyList_Req() { send("GS_Friends_ApplyList_Req"); }
void GS_Friends_ApplyPass_Req(long long playerId) { sendAboutFriend("GS_Friends_ApplyPass_Req", playerId); }
void GS_Friends_ApplyPassAll_Req() { send("GS_Friends_ApplyPassAll_Req"); }
void GS_Friends_ApplyRefuse_Req(long long playerId) { sendAboutFriend("GS_Friends_ApplyRefuse_Req", playerId); }
void GS_Friends_ApplyRefuseAll_Req() { send("GS_Friends_ApplyRefuseAll_Req"); }

void GS_Friends_ActionGive_Req(long long playerId) { sendAboutFriend("GS_Friends_ActionGive_Req", playerId); }
void GS_Friends_ActionGain_Req(long long playerId) { sendAboutFriend("GS_Friends_ActionGain_Req", playerId); }
void GS_Friends_ActionAll_Req() { send("GS_Friends_ActionAll_Req"); }

void GS_Friends_FightPreview_Req(long long playerId) { sendAboutFriend("GS_Friends_FightPreview_Req", playerId); }
void GS_Friends_FightStart_Req(long long playerId) { sendAboutFriend("GS_Friends_FightStart_Req", playerId); }

namespace {
// The optional keeps an absent list apart from an empty one, and leaves it to the handler to
// decide what either means.
void takeFriends(const Answer& answer) {
  friendHandler().updateFriendDetail(fromJson<std::optional<std::vector<FriendsDetail>>>(answer["FriendsList"].value));
}
void takeFriend(const Answer& answer) { friendHandler().updateOneFriendDetail(answer["FriendsDetail"]); }
void takeNewFriend(const Answer& answer) { friendHandler().insertFriendsDetail(answer["FriendsDetail"]); }
void dropFriend(const Answer& answer) { friendHandler().deleteFriendDetailById(answer["PlayerId"]); }

// Only now: whoever was not reached can be asked again.
void keepAsked(const Answer& answer) {
  // The ids come from the request, not from the answer. The card greys out its add button by the
  // same handler, so this must run before Event_FriendApply is posted.
  const std::vector<long long> players = answer.asked("players");
  friendHandler().addFreindsList.insert(players.begin(), players.end());
}
// Written straight into the handler's list. Passing all and refusing all use this step too, so
// what remains afterwards is what the answer says, not what is worked out here.
void takeFriendApplies(const Answer& answer) { answer["ApplyList"].into(friendHandler().ApplyList); }
void dropFriendApply(const Answer& answer) { friendHandler().delFriendsApplyListById(answer["PlayerId"]); }

void takeRecommendedFriends(const Answer& answer) { answer["RecommendList"].into(friendHandler().RecommendList); }
void takeFoundFriends(const Answer& answer) { answer["SearchList"].into(friendHandler().SearchList); }
}  // namespace

// A const at namespace scope is private to its source file unless declared extern, hence the word
// here. Steps are listed in the order they must take effect: data first, the event last, because
// listeners read the handler as soon as they are told.
extern const Answers friendsAnswers{
    {"GS_Friends_List_Ack", {takeFriends, post(Event_FriendsReferesh)}},
    {"GS_Friends_Delete_Ack", {store("FriendsInfo"), dropFriend, post(Event_FriendsReferesh)}},
    {"GS_Friends_Recommend_Ack", {takeRecommendedFriends, post(Event_FriendRecommend)}},
    {"GS_Friends_Search_Ack", {takeFoundFriends, post(Event_FriendSearch)}},
    {"GS_Friends_Apply_Ack", {keepAsked, toast(11332), post(Event_FriendApply)}},
    {"GS_Friends_ApplyBatch_Ack", {keepAsked, toast(11501), post(Event_FriendApply)}},
    {"GS_Friends_ApplyList_Ack", {takeFriendApplies, post(Event_FriendApply)}},
    {"GS_Friends_ApplyPass_Ack", {takeNewFriend, post(Event_FriendsReferesh)}},
    {"GS_Friends_ApplyPassAll_Ack", {takeFriendApplies, takeFriends, post(Event_FriendApply)}},
    {"GS_Friends_ApplyRefuse_Ack", {dropFriendApply}},
    {"GS_Friends_ApplyRefuseAll_Ack", {takeFriendApplies, post(Event_FriendApply)}},
    {"GS_Friends_ActionGive_Ack", {takeFriend, post(Event_FriendsReferesh)}},
    {"GS_Friends_ActionGain_Ack", {store("FriendsInfo"), takeFriend, change, post(Event_FriendsReferesh)}},
    {"GS_Friends_ActionAll_Ack", {store("FriendsInfo"), takeFriends, change, post(Event_FriendsReferesh)}},
    {"GS_Friends_FightPreview_Ack",
     {store("EnemyTeam"), OPEN(showEmbattleNormal, COMBAT_TYPE_FRIEND, answer["PlayerId"]),
      post(Event_FightPreview_Ack)}},
    {"GS_Friends_FightStart_Ack", startFight(COMBAT_TYPE_FRIEND)},
    {"GS_Friends_FightResult_Ack", endFight({}, Event_Friends_FightResult_Ack)},
};
