// The player's mailbox.
#pragma once
#include <optional>
#include <vector>

#include "gamebase/award.h"
#include "gamebase/text.h"

ENUM(EMailLevel, Normal = 1, Important);

struct MailRecord {
  long long MailId{};
  std::string Title{}, SenderName{};  // keys of texts, or the texts themselves
  int MailLevel{};                    // EMailLevel
  double ExpireTime{};
  std::optional<ContentRecord> Content{};  // a list may leave it out: it comes when the mail is read
  std::string Link{};
  int ReadState{}, AwardState{};  // 1: read; taken
  std::vector<Award> AwardList{};
  FIELDS(MailId, Title, SenderName, MailLevel, ExpireTime, Content, Link, ReadState, AwardState, AwardList)

  bool isRead() const { return ReadState == 1; }
  bool hasUntakenAward() const { return !AwardList.empty() && AwardState == 0; }
  bool isPending() const { return AwardList.empty() ? !isRead() : hasUntakenAward(); }
  bool canDelete() const { return isRead() && !hasUntakenAward(); }
};

class mxMailHandler {
 public:
  std::vector<MailRecord> MailList;
  bool firstMail = true;  // no list has come yet

  MailRecord* find(long long mailId);
  void updateMailList(std::vector<MailRecord> mails);
  void updateMailDetail(const MailRecord& mail);  // its two states
  // False when there is no such mail any more.
  bool updateMailRead(long long mailId, ContentRecord content, std::string link);
  void deleteMailList(const std::vector<long long>& mailIds);

  const std::vector<MailRecord>& getMailList();  // what waits first, then the important, then the new
  int getUnReadCount() const;
  bool hasAward() const;  // something is unread or untaken
  std::vector<long long> canDeleteIdList() const;
  bool hasRedPoint() const { return hasAward(); }
};
