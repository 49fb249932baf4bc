// Mail, from any feature to any player, in the game or away. Fellows get none.
//
//   sendMail(world, roleId, {.temp = 3, .params = {numText(rank)}, .awards = row.awardList});
#pragma once
#include "practice/world.h"

struct ServerMail {
  int temp{};                         // the number of its texts: "mailTemp.title.3", ".sender_name.3", ".content.3"
  std::vector<std::string> params{};  // for the gaps of the content: texts, or keys of texts
  std::vector<Award> awards{};
  bool isImportant = false;
  std::string link{};
};
void sendMail(World& world, long long roleId, const ServerMail& mail);
// What somebody has earned or paid for somewhere and not taken; `from` is the key of the text that names the place.
void mailLeftovers(World& world, long long roleId, const std::string& from, const std::vector<Award>& awards);

// A mail as it lies in the box, and as the client gets it.
struct BoxedMail {
  struct Wording {
    std::string Label;
    std::vector<std::string> Params;
    FIELDS(Label, Params)
  };
  long long MailId{};
  std::string Title, SenderName;
  int MailLevel{};
  double ExpireTime{};
  Wording Content;
  std::string Link;
  int ReadState{}, AwardState{};
  std::vector<Award> AwardList;
  bool holdsAwards() const { return AwardState == 0 && !AwardList.empty(); }
  FIELDS(MailId, Title, SenderName, MailLevel, ExpireTime, Content, Link, ReadState, AwardState, AwardList)
};
struct Mailbox {
  static constexpr std::string_view kName = "mailbox";
  long long lastId{};
  std::vector<BoxedMail> mails;  // the oldest first
  FIELDS(lastId, mails)
};
