/*
 * Fills one reusable line of the chat from a record. refresh settles the times and the sender,
 * then shows either a share, with a body of its own kind, or plain text with an optional translate
 * button, and at last turns the boxes to the side of the speaker. The channel is fixed on
 * construction and decides what may appear at all. Because the same object shows many records,
 * each refresh sets visibility and touch both ways.
 */
#include "gamelogic/chat/chat_line.h"

#include "engine/button.h"
#include "gamebase/layout.h"
#include "gamebase/text_style.h"
#include "gamebase/time_text.h"
#include "gamecore/player/self_role.h"
#include "gamecore/player/time_handler.h"
#include "gamecore/social/chat_handler.h"
#include "gamecore/social/chat_record.h"
#include "gamecore/social/chat_text.h"
#include "gamelogic/chat/chat_content.h"
#include "gamelogic/chat/shares.h"
#include "gamelogic/chat/translation.h"
#include "gamelogic/common/player_head.h"
#include "gamelogic/friends/msg_friends.h"

namespace {
constexpr float kSaidWidth = 430, kNewsWidth = 490;
}  // namespace

qnChatline::qnChatline(int channel)
    : Box(Flow::Column),
      channel_(channel),
      layout_(add(loadLayoutNode("chatline"))),
      btnHead_(at<Button>("btnHead")),
      bubble_(at<Button>("bubble")),
      btnTranslate_(at<Button>("btnTranslate")),
      share_(at("share")),
      content_(bubble_.add(make<qnChatContent>())) {
  const bool isSystem = channel == EChatType::ESystem;
  at("herald").visible = isSystem;
  btnHead_.visible = at("sender").visible = !isSystem;
  bubble_.pressedScale = 1;
}

void qnChatline::refresh(const ChatRecord& line, bool showTm) {
  const bool isSystem = channel_ == EChatType::ESystem, isPrivate = channel_ == EChatType::EPrivate;
  // System lines are never the player's own, even if the id in them should match.
  const bool isOwn = !isSystem && line.RoleBaseInfo.RoleId == g_Self->getPlayerId();
  const double age = timeSince(line.ChatTm);
  at("time").visible = showTm && !isSystem && !isPrivate;
  at<Label>("lbTime").setText(getPassTime5D(age));
  // In a private conversation the age stays empty while the line passes the five-minute check.
  at<Label>("lbAge").setText(isPrivate && !inXMinutues(age, 5) ? getPassTime5D(age) : "");
  if (!isSystem) showSender(line, isOwn);

  // System and private lines are shown as text even with an action; so is an action whose type has
  // no share.
  const ChatShare* const share = line.Action && !isSystem && !isPrivate ? chatShareOf(line.Action->Type) : nullptr;
  // Without a share the bubble takes no touch, so a handler left from an earlier record cannot
  // open it.
  share_.visible = bubble_.touchable = share != nullptr;
  content_.visible = !share;
  share ? showShare(line, *share) : showText(line, isOwn);
  // The share is asked first because content_ is not refreshed for one, and isSticker would tell
  // of an earlier record.
  takeSide(isOwn, share || !content_.isSticker());
}

void qnChatline::showSender(const ChatRecord& line, bool isOwn) {
  showPlayerHead(btnHead_, line.RoleBaseInfo);
  at<Label>("lbSender").setText(line.RoleBaseInfo.RoleName);
  // In a private conversation the player's own head cannot be touched; elsewhere it opens a card
  // like any other.
  btnHead_.touchable = !(isOwn && channel_ == EChatType::EPrivate);
  btnHead_.onTap([sender = line.RoleBaseInfo.RoleId] { askForCard(sender); });
}

void qnChatline::showText(const ChatRecord& line, bool isOwn) {
  const bool isSystem = channel_ == EChatType::ESystem;
  // A system line that is not text is left blank.
  const std::string said = isSystem && !line.isText() ? "" : mxChatHandler::chatMsgOption(line);
  using enum qnChatContent::Colors;
  content_.refresh(replaceLineBreaks(said, " "), textStyle("text"), isSystem ? kNewsWidth : kSaidWidth,
                   isSystem ? AsMarked : Plain);
  btnTranslate_.visible =
      line.isText() && !isOnlyFaces(said) && !isSystem && !(isOwn && channel_ == EChatType::EPrivate);
  // The tap comes after this method has returned, so the handler keeps its own copy of the text.
  btnTranslate_.onTap([said, isAllowed = line.scroll != 1] {
    if (isAllowed) translateLine(said);
  });
}

void qnChatline::showShare(const ChatRecord& line, const ChatShare& share) {
  btnTranslate_.visible = false;
  share_.at<Label>("lbShare").setText(mxChatHandler::chatMsgOption(line));
  for (const auto& [kind, body] : shareBodies_) body->visible = false;
  // A kind seen for the first time gets a null entry here, and the reference lets the next line
  // store the new body in it.
  Node*& body = shareBodies_[share.kind];
  if (!body) body = &share_.add(loadLayoutNode(share.layout));
  // fill is called only for structured data; if it returns false, the body stays hidden and the
  // title stands alone.
  body->visible = line.Action->Data.is_structured() && share.fill(*body, line.Action->Data);
  // Keeps copies of the record and of the opener, since both came in as references and the tap
  // comes later.
  bubble_.onTap([line, open = share.open] { open(line); });
}

// The player's own lines stand at the right, all else in them turned round.
void qnChatline::takeSide(bool isOwn, bool hasBubble) {
  btnHead_.setZ(isOwn ? 1 : 0);
  btnTranslate_.setZ(isOwn ? -1 : 1);
  at("words").setZ(isOwn ? 0 : 1);
  bubble_.setGround(!hasBubble ? "" : isOwn ? "parts/bubble_right" : "parts/bubble_left");
  // The wider side padding, 36 against 24, changes sides with the speaker. A sticker has no ground
  // and keeps just a small margin.
  bubble_.padding = hasBubble ? Edges{14, isOwn ? 36.f : 24.f, 16, isOwn ? 24.f : 36.f} : Edges{0, 14, 0, 14};
  bubble_.rearrange();
  for (const char* name : {"said", "words", "sender", "speech"}) {
    auto& box = at<Box>(name);
    box.across = isOwn ? Align::Right : Align::Left;
    box.rearrange();
  }
}
