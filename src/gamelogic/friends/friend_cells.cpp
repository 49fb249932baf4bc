/*
 * Fills one row of a friends list from one record and ties its buttons to requests. The handlers
 * run long after the fill, so they keep ids or copies and no reference to the record. Taps on the
 * gift, apply, agree and refuse buttons only send a request; the row looks different when its list
 * is filled again. Unblocking is done on the spot, and the caller is told so that it can redraw.
 */
#include "gamelogic/friends/friend_cells.h"

#include "engine/button.h"
#include "gamebase/count_text.h"
#include "gamebase/time_text.h"
#include "gamecore/main_scene.h"
#include "gamecore/player/self_role.h"
#include "gamecore/player/time_handler.h"
#include "gamecore/social/chat_handler.h"
#include "gamecore/social/friend_handler.h"
#include "gamelogic/chat/screens.h"
#include "gamelogic/common/attempt.h"
#include "gamelogic/common/player_line.h"
#include "gamelogic/friends/msg_friends.h"
#include "gamelogic/team/msg_formation.h"

namespace {
// The first picture serves both gift buttons: for a gift already taken and for one already given.
constexpr const char *kGiftDone = "ui/image/qn_friend/friend_option2.png",
                     *kGiftToGive = "ui/image/qn_friend/friend_option3.png",
                     *kGiftToTake = "ui/image/qn_friend/friend_option4.png";

// The card tells which kind of tip the server is asked for: friends get one kind, applicants and
// recommended players the other.
void showFriendHeader(Node& cell, const RoleBaseInfo& player, EFormationTip card) {
  showPlayerLine(cell, player);
  cell.at<Button>("btnPlayer").onTap([id = player.RoleId, card] { GS_Formation_TipsInfo_Req(id, card); });
}

void showGiftButton(Button& button, const char* icon, bool isOpen, std::function<void()> act) {
  button.at<Sprite>("icon").swapPicture(icon);
  button.setEnabled(isOpen);
  button.onTap(std::move(act));
}
}  // namespace

// The time counts from the last login, not from when he left.
void showPresence(Label& label, const RoleStateInfo& state) {
  label.setText(state.isOnline() ? text(10206) : getPassTimeShort(timeSince(state.LoginTm)));
  label.setFill(state.isOnline() ? Color{0, 169, 0} : Color{94, 88, 79});
}

void showFriendItem(Node& cell, const FriendsDetail& detail) {
  const long long id = detail.id();
  showFriendHeader(cell, detail.RoleBaseInfo, EFormationTip::Friend);
  showPresence(cell.at<Label>("lbState"), detail.RoleStateInfo);

  auto& gain = cell.at<Button>("btnGain");
  // Without a gift from him the button is hidden. A waiting gift shows the picture to take and can
  // be tapped; a taken one shows the done picture and can't.
  gain.visible = detail.ActionMe != EFriendGift::None;
  showGiftButton(gain, detail.ActionMe == EFriendGift::Taken ? kGiftDone : kGiftToTake,
                 detail.ActionMe == EFriendGift::Waiting, [id] { GS_Friends_ActionGain_Req(id); });
  // Here NO means that nothing has been given to him yet. With any other state the button stays in
  // sight, but switched off and with the done picture.
  const bool mayGive = detail.ActionHim == ECommonState::NO;
  showGiftButton(cell.at<Button>("btnGive"), mayGive ? kGiftToGive : kGiftDone, mayGive,
                 [id] { GS_Friends_ActionGive_Req(id); });
  // The whole player is copied, as the chat needs more than his id. The friends window closes only
  // if the chat did open.
  cell.at<Button>("btnChat").onTap([partner = detail.RoleBaseInfo] {
    if (showChatPrivate(partner)) g_MainScene->hideFriendWnd();
  });
}

void showFriendApplyItem(Node& cell, const FriendApply& apply) {
  const long long id = apply.RoleBaseInfo.RoleId;
  showFriendHeader(cell, apply.RoleBaseInfo, EFormationTip::Stranger);
  cell.at<Label>("lbState").setText(getPassTimeShort(timeSince(apply.ApplyTm)));
  cell.at<Button>("btnAgree").onTap([id] { GS_Friends_ApplyPass_Req(id); });
  cell.at<Button>("btnRefuse").onTap([id] { GS_Friends_ApplyRefuse_Req(id); });
}

void showFriendRecommendItem(Node& cell, const Acquaintance& player) {
  showFriendHeader(cell, player.RoleBaseInfo, EFormationTip::Stranger);
  showPresence(cell.at<Label>("lbState"), player.RoleStateInfo);
  cell.at<Label>("lbServer").setText(setServerString(player.RoleBaseInfo.ServerId));
  auto& add = cell.at<Button>("btnAdd");
  // Off for a player who is already in the add list, so that he isn't asked twice.
  add.setEnabled(!g_Self->kFriendHandler->bInAddFriendsList(player.id()));
  add.onTap([id = player.id()] {
    const mxFriendHandler& friends = *g_Self->kFriendHandler;
    // While the friends list hasn't arrived, the tap does nothing and shows no message. Once it is
    // there, a full list gives the message instead of the request.
    if (!friends.friendsDetailList || !attempt({need(!friends.isFull(), 10739)})) return;
    GS_Friends_Apply_Req(id);
  });
}

void showFriendShieldItem(Node& cell, const ShieldEntry& entry, std::function<void()> unblocked) {
  showPlayerLine(cell, entry.role());
  // Both are switched off by the one assignment. This row uses showPlayerLine directly, so
  // btnPlayer gets no handler here.
  cell.at("lbLevel").parent()->visible = cell.at("btnPlayer").touchable = false;
  cell.at<Label>("lbServer").setText(setServerString(entry.serverId));
  cell.at<Button>("btnShield").onTap([id = entry.roleId, unblocked = std::move(unblocked)] {
    // The entry has to go first: the callback from the friends window fills the list again from
    // the same block list, and would otherwise still show him.
    g_Self->kChatHandler->delShielding(id);
    unblocked();
  });
}
