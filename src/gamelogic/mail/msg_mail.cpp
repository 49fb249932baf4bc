/*
 * Sends the mail requests and brings their answers into the mailbox of g_Self. The table at the
 * end names, for each answer, the steps that take it, and their order counts. Some steps also open
 * a window: the list if the request asked for it, or a mail once its text has come.
 */
#include "gamelogic/mail/msg_mail.h"

#include "engine/log.h"
#include "gamecore/player/self_role.h"
#include "gamecore/social/mail_handler.h"
#include "gamelogic/chat/broadcast.h"
#include "gamelogic/mail/screens.h"
#include "gamelogic/messages/answers.h"
#include "gamelogic/messages/send.h"

void GS_Mail_GetList_Req(bool open) { send("GS_Mail_GetList_Req", {}, {{"open", open}}); }
void GS_Mail_Read_Req(long long mailId) {
  // Passed twice: once for the server, and once to stay with the request, where takeMailText reads
  // it back through asked.
  const json::object mail{{"MailId", std::int64_t(mailId)}};
  send("GS_Mail_Read_Req", mail, mail);
}
void GS_Mail_GetAward_Req(long long mailId) { send("GS_Mail_GetAward_Req", {{"MailId", std::int64_t(mailId)}}); }
void GS_Mail_GetAllAward_Req() { send("GS_Mail_GetAllAward_Req"); }
void GS_Mail_Delete_Req(const std::vector<long long>& mailIds) {
  send("GS_Mail_Delete_Req", {{"IdList", toJson(mailIds)}});
}

namespace {
mxMailHandler& mailbox() { return *g_Self->kMailHandler; }

void announceNewMail(const Answer& answer) {
  // Compares with the old list, so it must run before takeMailList replaces that. Going from 3
  // mails to 4 is announced; one gone and one new is not.
  const bool hasGrown = listOf(answer["MailList"].value).size() > mailbox().MailList.size();
  // The exchange stands first so that the flag is cleared in any case. The first list is thus
  // never announced, however long it is.
  if (!std::exchange(mailbox().firstMail, false) && hasGrown) g_Broadcast.refreshTurnInfoStr(text(11209), false);
}

void takeMailList(const Answer& answer) {
  if (!answer["MailList"].value.is_structured()) return warn("invalid mailList");
  mailbox().updateMailList(answer["MailList"]);
}

void takeMailStates(const Answer& answer) {
  if (!answer["Mail"].value.is_object()) return warn("invalid mailDetail");
  mailbox().updateMailDetail(answer["Mail"]);
}

void takeMailText(const Answer& answer) {
  const long long mailId = answer.asked("MailId");
  const Json& read = answer["Content"].value;
  if (!read.is_object()) return;
  // The window opens only if the mailbox reports that it took the text.
  if (mailbox().updateMailRead(mailId, fromJson<ContentRecord>(at(read, "Content")), textOf(at(read, "Link"))))
    SHOW(showMailDetailWnd, mailId);
}

void dropMails(const Answer& answer) { mailbox().deleteMailList(answer["IdList"]); }
}  // namespace

// The answer to taking all gifts brings a mail list too, but goes without announceNewMail, so it
// raises no announcement.
extern const Answers mailAnswers{
    {"GS_Mail_GetList_Ack", {announceNewMail, takeMailList, ifAskedToOpen({OPEN(showMailWnd)})}},
    {"GS_Mail_Read_Ack", {takeMailText}},
    {"GS_Mail_GetAward_Ack", {change, takeMailStates}},
    {"GS_Mail_GetAllAward_Ack", {change, takeMailList}},
    {"GS_Mail_Delete_Ack", {dropMails}},
};
