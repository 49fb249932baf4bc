/*
 * Keeps the mailbox as one vector, which server updates change and windows read. Lookups go
 * through find, and a change that took hold is announced by an event. Reading a mail stores its
 * text and then runs through the same step as a change of its states. Sorting happens in
 * getMailList, not on arrival.
 */
#include "gamecore/social/mail_handler.h"

#include <algorithm>

#include "engine/lists.h"
#include "engine/log.h"
#include "gamebase/events.h"

MailRecord* mxMailHandler::find(long long mailId) { return findIn(MailList, mailId, &MailRecord::MailId); }

// Mails missing from the new list are dropped. The texts have to be copied first, as find still
// searches the old list, which the move then replaces.
void mxMailHandler::updateMailList(std::vector<MailRecord> mails) {
  // A mail may be open while the list comes anew.
  for (MailRecord& mail : mails)
    if (const MailRecord* const known = find(mail.MailId); known && !mail.Content)
      std::tie(mail.Content, mail.Link) = std::tie(known->Content, known->Link);
  MailList = std::move(mails);
  g_GameEventMgr.sendEvent(Event_Update_Mail);
}

void mxMailHandler::updateMailDetail(const MailRecord& mail) {
  MailRecord* const held = find(mail.MailId);
  if (!held) return warn("no match exist mailDetail");
  held->ReadState = mail.ReadState;
  held->AwardState = mail.AwardState;
  g_GameEventMgr.sendEvent(Event_Update_Mail);
  g_GameEventMgr.sendEvent(Event_Update_MailDetail);
}

// Text and link are stored before updateMailDetail sends its two events, so that listeners find
// them in place.
bool mxMailHandler::updateMailRead(long long mailId, ContentRecord content, std::string link) {
  MailRecord* const mail = find(mailId);
  if (!mail) return false;
  mail->ReadState = 1;
  mail->Content = std::move(content);
  mail->Link = std::move(link);
  updateMailDetail(*mail);
  return true;
}

// Ids without a mail are passed over, and no event goes out when nothing was erased.
void mxMailHandler::deleteMailList(const std::vector<long long>& mailIds) {
  const auto isListed = [&](const MailRecord& mail) { return contains(mailIds, mail.MailId); };
  if (std::erase_if(MailList, isListed) > 0) g_GameEventMgr.sendEvent(Event_Update_Mail);
}

// Sorts the stored vector itself, in falling order of the tuple: an unread mail of level 1 comes
// before a settled one of level 2. Pointers got from find may point to another mail afterwards.
const std::vector<MailRecord>& mxMailHandler::getMailList() {
  std::ranges::sort(MailList, std::greater(),
                    [](const MailRecord& mail) { return std::tuple(mail.isPending(), mail.MailLevel, mail.MailId); });
  return MailList;
}

int mxMailHandler::getUnReadCount() const {
  return int(MailList.size()) - int(std::ranges::count_if(MailList, &MailRecord::isRead));
}

bool mxMailHandler::hasAward() const { return !std::ranges::all_of(MailList, &MailRecord::canDelete); }

std::vector<long long> mxMailHandler::canDeleteIdList() const {
  std::vector<long long> ids;
  for (const MailRecord& mail : MailList)
    if (mail.canDelete()) ids.push_back(mail.MailId);
  return ids;
}
