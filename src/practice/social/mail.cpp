/*
 * Keeps a box of mails for each player, fills it for other features and answers what the client
 * asks of it. Whatever is sent goes through sendMail, which makes room, adds the mail at the end
 * and has the client's list synced. Reading, taking and deleting go through currentMails, which
 * first clears out lost awards and expired mails, so these work on the same list that the client
 * is shown. Whether a mail still holds something is judged by holdsAwards alone: taking the awards
 * sets AwardState and leaves the AwardList in place.
 */
#include "practice/social/mail.h"

#include <algorithm>
#include <cmath>

#include "engine/lists.h"
#include "gamebase/award.h"
#include "gamecore/social/mail_handler.h"
#include "practice/fellows.h"
#include "practice/rules.h"

namespace {
constexpr size_t kMailboxRoom = 100;
constexpr double kMailLasts = 30 * kSecondsPerDay;

// Without what the tables have lost since it was sent.
std::vector<BoxedMail>& mailsOf(Player& player) {
  // Runs at each access and changes the stored mails themselves. A mail that loses all its awards
  // this way stays, but counts as one that holds nothing.
  std::vector<BoxedMail>& mails = player.state<Mailbox>().mails;
  for (BoxedMail& mail : mails)
    std::erase_if(mail.AwardList, [&](const Award& award) { return !player.canHold(award); });
  return mails;
}

std::vector<BoxedMail>& currentMails(Player& player) {
  std::vector<BoxedMail>& mails = mailsOf(player);
  // sendMail rounds the time down before adding kMailLasts, so a mail sent just now expires at
  // this bound at the latest.
  for (BoxedMail& mail : mails) mendMoment(mail.ExpireTime, calendarTime() + kMailLasts);
  std::erase_if(mails, [](const BoxedMail& mail) { return mail.ExpireTime <= calendarTime(); });
  return mails;
}

// The oldest that holds nothing makes room. Where all hold something, the oldest is taken for him.
void makeRoomForMail(Player& player) {
  // Afterwards the box has a place free for the one mail that sendMail adds.
  std::vector<BoxedMail>& mails = mailsOf(player);
  if (mails.size() < kMailboxRoom) return;
  // The oldest stand first, so the first match is the oldest without awards.
  auto leaving = std::ranges::find(mails, false, &BoxedMail::holdsAwards);
  // The awards are given before the erase, since the list lies within the mail that goes.
  if (leaving == mails.end()) player.give((leaving = mails.begin())->AwardList);
  mails.erase(leaving);
}

// MailId is for reading or emptying one mail, IdList for deleting several.
struct MailboxReq {
  long long MailId{};
  std::vector<long long> IdList;
  FIELDS(MailId, IdList)
};
// An expired mail is refused like an unknown one, for currentMails has just removed it. The
// reference holds until a mail is added or erased.
BoxedMail& askedMail(Player& player, const MailboxReq& request) {
  std::vector<BoxedMail>& mails = currentMails(player);
  const auto found = std::ranges::find(mails, request.MailId, &BoxedMail::MailId);
  if (found == mails.end()) throw Refusal{ERefusal::IllegalRequest, "GS_Mail_GetList_Req"};
  return *found;
}

json::object listMails(Player& player) { return {{"MailList", toJson(currentMails(player))}}; }

json::object readMail(Player& player, const MailboxReq& request) {
  BoxedMail& mail = askedMail(player, request);
  mail.ReadState = 1;
  return {{"Content", json::object{{"Content", toJson(mail.Content)}, {"Link", mail.Link}}}};
}

json::object emptyMail(Player& player, const MailboxReq& request) {
  BoxedMail& mail = askedMail(player, request);
  refuseIf(!mail.holdsAwards(), ERefusal::AlreadyTaken);
  // Room is checked before anything is handed out or marked, so a mail that doesn't fit can be
  // emptied later.
  player.needRoomFor(mail.AwardList);
  player.award(mail.AwardList);
  mail.ReadState = mail.AwardState = 1;
  return {{"Mail", toJson(mail)}};
}

// Marks all mails as read, those without awards too, and gathers what the others hold, so that
// room is asked for everything together.
json::object emptyAllMails(Player& player) {
  std::vector<Award> awards;
  for (BoxedMail& mail : currentMails(player)) {
    mail.ReadState = 1;
    if (!mail.holdsAwards()) continue;
    mail.AwardState = 1;
    append(awards, mail.AwardList);
  }
  player.needRoomFor(awards);
  player.award(mergeAwards(awards));
  return listMails(player);
}

// One that has expired meanwhile is gone as well.
json::object deleteMails(Player& player, const MailboxReq& request) {
  std::vector<BoxedMail>& mails = currentMails(player);
  const auto isAsked = [&](const BoxedMail& mail) { return contains(request.IdList, mail.MailId); };
  // All are looked at before any is erased: a single mail that still holds awards refuses the
  // whole request.
  for (const BoxedMail& mail : mails) refuseIf(isAsked(mail) && mail.holdsAwards(), ERefusal::NotAllowed);
  std::erase_if(mails, isAsked);
  // Returns the ids as asked, even those no longer in the box, so the client can drop them too.
  return {{"IdList", toJson(request.IdList)}};
}

void sendWelcome(World& world, Player& player) {
  sendMail(world, player.id(),
           {.temp = 1, .awards = {diamonds(100), coins(EMoneyType::Gold, 10000)}, .isImportant = true});
}

void tellOfMail(World& world, Player& player) {
  if (!player.state<Mailbox>().mails.empty()) world.sync(player.id(), "GS_Mail_GetList_Req");
}
}  // namespace

void sendMail(World& world, long long roleId, const ServerMail& mail) {
  if (isFellowId(roleId)) return;
  Player& player = world.edit(roleId);
  makeRoomForMail(player);
  Mailbox& box = player.state<Mailbox>();
  const std::string number = numText(mail.temp);
  // lastId is stored with the box and only counts up, so the number of a deleted mail doesn't come
  // back.
  box.mails.push_back({.MailId = ++box.lastId,
                       .Title = "mailTemp.title." + number,
                       .SenderName = "mailTemp.sender_name." + number,
                       .MailLevel = mail.isImportant ? EMailLevel::Important : EMailLevel::Normal,
                       .ExpireTime = std::floor(calendarTime()) + kMailLasts,
                       .Content = {"mailTemp.content." + number, mail.params},
                       .Link = mail.link,
                       .AwardList = mail.awards});
  world.sync(roleId, "GS_Mail_GetList_Req");
}

void mailLeftovers(World& world, long long roleId, const std::string& from, const std::vector<Award>& awards) {
  constexpr int kLeftovers = 61;
  // Without awards no mail is sent.
  if (!awards.empty()) sendMail(world, roleId, {.temp = kLeftovers, .params = {from}, .awards = mergeAwards(awards)});
}

extern const Feature mailboxFeature{.rules = {{"GS_Mail_GetList_Req", rule(listMails)},
                                              {"GS_Mail_Read_Req", rule(readMail)},
                                              {"GS_Mail_GetAward_Req", rule(emptyMail)},
                                              {"GS_Mail_GetAllAward_Req", rule(emptyAllMails)},
                                              {"GS_Mail_Delete_Req", rule(deleteMails)}},
                                    .begin = sendWelcome,
                                    .arrive = tellOfMail};
