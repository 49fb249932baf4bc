/*
 * Sends what the player writes, asks for or shares in the chat to the server, and passes on what
 * comes back. Each request packs its arguments into one JSON object under the name of its message
 * and returns nothing; results arrive later through the table at the end. That table ties each
 * answer's name to its steps: lines and chat state go to the handler of `g_Self`, rolling notices
 * to `g_Broadcast`, and the details of shared things to a window of their own.
 */
#include "gamelogic/chat/msg_chat.h"

#include "gamecore/combat/result_info.h"
#include "gamecore/player/goods.h"
#include "gamecore/player/self_role.h"
#include "gamecore/social/chat_handler.h"
#include "gamelogic/chat/broadcast.h"
#include "gamelogic/chat/screens.h"
#include "gamelogic/combat/screens.h"
#include "gamelogic/guild/screens.h"
#include "gamelogic/hero/msg_hero.h"
#include "gamelogic/messages/answers.h"
#include "gamelogic/messages/send.h"
#include "gamelogic/tips/screens.h"

namespace {
// Awards travel as bare triples without names, so the order type, id, count is part of the
// message: type 2, id 15, count 1 becomes [2, 15, 1].
void shareDraw(std::string_view message, int chatType, const std::vector<Award>& drawn) {
  json::array triples;
  for (const Award& award : drawn) triples.push_back(json::array{int(award.type), award.id, int(award.count)});
  send(message, {{"ChatType", chatType}, {"AwardList", std::move(triples)}});
}
}  // namespace

// A targetId of 0 stands for a line to a channel. The cast is there because std::int64_t and long
// long can be different types, even where both have 64 bits.
void CS_Chat_Send_Req(int chatType, const std::string& text, long long targetId) {
  send("CS_Chat_Send_Req", {{"ChatType", chatType}, {"Content", text}, {"TargetId", std::int64_t(targetId)}});
}
void CS_Chat_Data_Req(int chatType, int start) { send("CS_Chat_Data_Req", {{"ChatType", chatType}, {"Start", start}}); }

void CS_Chat_BarShare_Req(int chatType, const std::vector<Award>& drawn) {
  shareDraw("CS_Chat_BarShare_Req", chatType, drawn);
}
void CS_Chat_SeasonHero_Req(int chatType, const std::vector<Award>& drawn) {
  shareDraw("CS_Chat_SeasonHero_Req", chatType, drawn);
}
void CS_Chat_BattleResult_Req(int chatType, const Json& uuid) {
  send("CS_Chat_BattleResult_Req", {{"ChatType", chatType}, {"UUID", uuid}});
}
void CS_Chat_FormationShare_Req(int chatType) { send("CS_Chat_FormationShare_Req", {{"ChatType", chatType}}); }
void CS_Chat_HeroShare_Req(int chatType, int heroTid) {
  send("CS_Chat_HeroShare_Req", {{"ChatType", chatType}, {"TemplateId", heroTid}});
}
void CS_Chat_EquipShare_Req(int chatType, const GearSlot& equip) {
  send("CS_Chat_EquipShare_Req", {{"ChatType", chatType}, {"SrcSlot", slotOf(equip, "EquipId")}});
}
void CS_Chat_LegionInvite_Req(int chatType) { send("CS_Chat_LegionInvite_Req", {{"ChatType", chatType}}); }
// The kind of share goes out as "Type", not as the "ChatType" of the other requests, which is a
// channel.
void CS_Chat_ActionData_Req(int chatId, long long uuid) {
  send("CS_Chat_ActionData_Req", {{"Type", chatId}, {"UUID", std::int64_t(uuid)}});
}

namespace {
// An answer without a state object leaves the old state as it was.
void setChatState(const Answer& answer) {
  if (const Json& state = answer["ChatState"].value; state.is_object())
    g_Self->kChatHandler->ChatState = fromJson<ChatState>(state);
}
void takeChatLines(const Answer& answer) { g_Self->kChatHandler->onNewChatNtf(answer["ReceiveList"]); }
void takeOlderChatLines(const Answer& answer) {
  g_Self->kChatHandler->onHistroyChatNtf(answer["ChatType"], answer["ChatList"]);
}

struct ScrollNtf {
  int ScrollType{};
  ContentRecord Content;
  FIELDS(ScrollType, Content)
};
void queueScrollNotice(const ScrollNtf& notice) {
  if (notice.ScrollType == EScrollType::EScroll) g_Broadcast.refreshBrocast(notice.Content);
  if (notice.ScrollType == EScrollType::ETurn) g_Broadcast.refreshTurnInfo(notice.Content);
}

// The steps only if the answer has a record of that name.
Step withShared(std::string_view field, Step step) {
  // A missing record counts as a step done, not as a failure. The || also keeps `step` from
  // running then, so its fromJson never meets an empty value. Both captures are copies, since the
  // returned step outlives this call.
  return [field, step](const Answer& answer) { return !answer[field].value.is_object() || step(answer); };
}
}  // namespace

// Without `extern` a const at namespace scope would be visible in this file alone.
extern const Answers chatAnswers{
    {"CS_Chat_Send_Ack", {change, setChatState}},
    {"CS_Chat_Receive_Ntf", {takeChatLines}},
    {"CS_Chat_Data_Ack", {takeOlderChatLines}},
    {"CS_Chat_Scroll_Ntf", {call(queueScrollNotice)}, anytime},
    {"CS_Chat_ActionLegion_Ack",
     {withShared("LegionTipsInfo", OPEN(showLegionMemberWnd, answer["LegionTipsInfo"].value))}},
    {"CS_Chat_ActionHero_Ack",
     {withShared("HeroDetail", OPEN(showTipHeroWnd, fromJson<HeroInfo>(answer["HeroDetail"].value), false))}},
    {"CS_Chat_ActionHeroComment_Ack",
     {withShared("CommentDetail", OPEN(showChatHeroCommentInfoWnd, answer["CommentDetail"].value))}},
    {"CS_Chat_ActionBattleResult_Ack",
     {withShared("ResultInfo", OPEN(showComBalanceDataWnd, fromJson<ResultInfo>(answer["ResultInfo"].value)))}},
};
