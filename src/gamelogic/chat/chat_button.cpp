/*
 * Listens to the chat handler and writes each arriving line that has something to show onto one of
 * two labels, coloured by its channel. A private line is headed by the sender's name, others by
 * the name of their channel. The observation is kept in observing_ for as long as the button
 * lives.
 */
#include "gamelogic/chat/chat_button.h"

#include "engine/button.h"
#include "gamebase/audio_system.h"
#include "gamebase/color.h"
#include "gamebase/layout.h"
#include "gamecore/player/self_role.h"
#include "gamecore/social/chat_handler.h"
#include "gamecore/social/chat_record.h"
#include "gamecore/social/chat_text.h"
#include "gamelogic/chat/screens.h"

qnChatBtnCommon::qnChatBtnCommon()
    : observing_(g_Self->kChatHandler->observe({[this](const ChatRecord& line) { refreshChatInfo(line); }})) {
  auto& button = add(loadLayoutNode("chatbtn")).at<Button>("btnChat");
  button.soundTag = SOUNDTAG_OPEN_TASK;
  button.onTap([] { onChat(); });
}

void qnChatBtnCommon::refreshChatInfo(const ChatRecord& line) {
  const std::string said = chatStringFilter(mxChatHandler::chatMsgOption(line));
  // A line filtered down to nothing leaves both labels and their turn as they are.
  if (said.empty()) return;
  const bool isPrivate = line.ChatType == EChatType::EPrivate, isSystem = line.ChatType == EChatType::ESystem;
  const std::string from = isPrivate ? line.RoleBaseInfo.RoleName : mxChatHandler::getChatTypeStr(line.ChatType);
  // next_ is 0 or 1: the third line overwrites lbLine1, the older of the two.
  auto& label = at<Label>("lbLine" + numText(next_ + 1));
  label.setText("[" + from + "] " + said);
  label.setFill(isPrivate ? FONT_COLOR_PURPLE : isSystem ? FONT_COLOR_GREEN : FONT_COLOR_WHITE);
  next_ = 1 - next_;
}
