/*
 * Switches the private tab between the list of partners and one conversation, and fills whichever
 * is shown. The choice hangs on curPrivateChatPlayerInfo in the chat handler: a tap on a partner
 * sets it and calls `changed_`, whose owner is expected to come back to refreshObjPnl. The
 * conversation is a copy in `lines_`, read afresh at opening and then extended line by line
 * through addNewChatItem.
 */
#include "gamelogic/chat/private_panel.h"

#include "engine/button.h"
#include "engine/list_view.h"
#include "gamebase/time_text.h"
#include "gamecore/player/self_role.h"
#include "gamecore/player/time_handler.h"
#include "gamecore/social/chat_handler.h"
#include "gamecore/social/chat_record.h"
#include "gamecore/social/chat_text.h"
#include "gamelogic/chat/chat_panel.h"
#include "gamelogic/common/player_head.h"

namespace {
std::string lastWordsOf(long long partnerId) {
  const std::vector<ChatRecord> lines = mxChatHandler::getPrivateChatData(partnerId);
  if (lines.empty()) return "";
  const std::string said = mxChatHandler::chatMsgOption(lines.back());
  return isOnlyFaces(said) ? "emoji" : chatStringFilter(said);
}
}  // namespace

// The panel keeps a reference to `lines_`, which must therefore stay declared before
// `conversation_`.
qnChatPrivatePanel::qnChatPrivatePanel(Node& page, std::function<void()> changed)
    : changed_(std::move(changed)),
      list_(page.at<ListView>("partners")),
      conversation_(page.add(make<qnChatPanel>(EChatType::EPrivate, lines_))) {}

void qnChatPrivatePanel::refreshObjPnl() {
  mxChatHandler& chat = *g_Self->kChatHandler;
  chat.isPrivateChat = conversation_.visible = chat.curPrivateChatPlayerInfo.has_value();
  list_.visible = !chat.isPrivateChat;
  if (chat.isPrivateChat) return readConversation(chat.curPrivateChatPlayerInfo->RoleId);
  list_.fill(chat.getChatObjectList(), [this](Node& row, const ContactEntry& partner) { showPartner(row, partner); });
}

// Needs a chosen partner, whose unread mark goes at once. `lines_` is emptied in place because the
// panel goes on reading that same object.
void qnChatPrivatePanel::readConversation(long long partnerId) {
  g_Self->kChatHandler->delPrivateRecord(partnerId);
  lines_ = {};
  for (ChatRecord& line : mxChatHandler::getPrivateChatData(partnerId)) {
    // Stored lines carry the partner's details from when he wrote them; the current ones replace
    // them, so all his lines look alike.
    if (line.RoleBaseInfo.RoleId == partnerId) line.RoleBaseInfo = *g_Self->kChatHandler->curPrivateChatPlayerInfo;
    lines_.append(std::move(line), CHAT_MAX_LINE_PRI);
  }
  conversation_.refresh();
}

void qnChatPrivatePanel::addNewChatItem(const ChatRecord& line) {
  const auto& partner = g_Self->kChatHandler->curPrivateChatPlayerInfo;
  // With the list open, a new line can change order, last words and marks, so the whole list is
  // filled again.
  if (!partner) return refreshObjPnl();
  if (mxChatHandler::partnerOf(line) != partner->RoleId) return;
  lines_.append(line, CHAT_MAX_LINE_PRI);
  conversation_.onNewChatDataUpdate();
}

void qnChatPrivatePanel::showPartner(Node& row, const ContactEntry& partner) {
  showPlayerHead(row, partner);
  row.at<Label>("lbName").setText(partner.RoleName);
  row.at<Label>("lbTime").setText(getPassTime5D(timeSince(partner.lastTm)));
  row.at<Label>("lbLast").setText(lastWordsOf(partner.RoleId));
  row.at("point").visible = g_Self->kChatHandler->isInPrivateRecord(partner.RoleId);
  // Partner and id are captured by value, as the taps come long after the reference has ended.
  row.at<Button>("btnPartner").onTap([this, partner] {
    g_Self->kChatHandler->curPrivateChatPlayerInfo = partner;
    changed_();
  });
  row.at<Button>("btnDelete").onTap([this, id = partner.RoleId] {
    g_Self->kChatHandler->delChatObjList(id);
    g_Self->kChatHandler->delPrivateRecord(id);
    changed_();
  });
}
