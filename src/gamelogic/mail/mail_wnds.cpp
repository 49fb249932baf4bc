// The mailbox, and one mail with its gifts.
#include "engine/list_view.h"
#include "gamebase/base_wnd.h"
#include "gamebase/count_text.h"
#include "gamebase/markup.h"
#include "gamebase/time_text.h"
#include "gamecore/player/self_role.h"
#include "gamecore/player/time_handler.h"
#include "gamecore/social/mail_handler.h"
#include "gamelogic/chat/translation.h"
#include "gamelogic/common/attempt.h"
#include "gamelogic/common/item.h"
#include "gamelogic/common/money_item.h"
#include "gamelogic/common/row_ground.h"
#include "gamelogic/common/web_link.h"
#include "gamelogic/mail/msg_mail.h"
#include "gamelogic/mail/screens.h"

namespace {
mxMailHandler& mails() { return *g_Self->kMailHandler; }

void showExpiry(Node& place, const MailRecord& mail) {
  // An expired mail counts as zero seconds left, never as a negative time.
  const double left = std::max(0.0, timeUntil(mail.ExpireTime));
  place.at<Label>("lbExpire").setText(getExpireTime(left));
}

void showHeading(Node& place, const MailRecord& mail) {
  place.at<Label>("lbSubject").setText(getConfigTable(mail.Title));
  place.at<Label>("lbSender").setText(getConfigTable(mail.SenderName));
  place.at("important").visible = mail.MailLevel == EMailLevel::Important;
  showExpiry(place, mail);
}

// A mail whose text is already here opens at once. Otherwise the request fetches the text, and
// takeMailText opens the window when the answer comes. The mail is marked as read right away,
// without waiting for the server.
void onSelectedMail(long long mailId) {
  MailRecord* const mail = mails().find(mailId);
  if (!mail) return;
  if (mail->Content) showMailDetailWnd(mailId);
  // A mail with its text here but still unread goes on, since the server has yet to learn that it
  // was read.
  if (mail->Content && mail->isRead()) return;
  GS_Mail_Read_Req(mailId);
  mail->ReadState = 1;
}

void showMailItem(Node& cell, const MailRecord& mail) {
  showHeading(cell, mail);
  const bool hasGifts = !mail.AwardList.empty();
  cell.at("letter").visible = !hasGifts;
  cell.at("gift").visible = hasGifts;
  // The first gift stands for them all, and may be asked for only when the list is not empty.
  if (hasGifts) {
    qnItem gift(cell.at("gift"));
    gift.refreshAward(mail.AwardList.front(), {.count = false});
    gift.setNeedTip(false);
  }
  cell.at("point").visible = mail.isPending();
  cell.at("face").opacity = mail.isPending() ? 1 : 0.6f;
  auto& row = cell.at<Button>("btnMail");
  row.setGround(rowGround(!mail.isPending()));
  // Keeps the id rather than the record, which may have left the mailbox by the time of the tap;
  // onSelectedMail then finds nothing and returns.
  row.onTap([id = mail.MailId] { onSelectedMail(id); });
}

// Without colours, and with the line breaks that servers write out in letters.
std::string textOfMail(const MailRecord& mail) {
  // Content must be there, as it is dereferenced without a check; showMail makes sure of that
  // before it gets here.
  std::string whole;
  for (const std::string& line : stringSplit(getContentString(*mail.Content))) whole += line;
  return removeColorString(whole);
}
}  // namespace

// Holds no mails of its own: each refresh reads the mailbox again, and Event_Update_Mail triggers
// one while the window is shown.
class qnMailWnd : public Wnd<qnMailWnd> {
 public:
  static constexpr WndTraits traits{.layout = "mail", .full = true};

  qnMailWnd() {
    button("btnTakeAll", [] { attempt({need(mails().hasAward(), 11690)}, GS_Mail_GetAllAward_Req); });
    button("btnDeleteAll", [] {
      // Gathered at the tap, so that mails which came or changed since the window opened are
      // counted.
      const std::vector<long long> done = mails().canDeleteIdList();
      attempt({need(!done.empty(), 11691)}, [&] { GS_Mail_Delete_Req(done); });
    });
    whileShown({Event_Update_Mail}, [this] { refresh(); });
  }

  void refresh() {
    const std::vector<MailRecord>& all = mails().getMailList();
    at("empty").visible = all.empty();
    at<Label>("lbCount").setText(outOf(mails().getUnReadCount(), all.size()));
    at<Button>("btnTakeAll").setGray(!mails().hasAward());
    at<Button>("btnDeleteAll").setGray(mails().canDeleteIdList().empty());
    list_.fill(all, showMailItem);
  }

  // Fills the cells again so that the time left on each mail keeps up.
  void onSecond() override { list_.refresh(); }
  void onRestoreRender() override { refresh(); }

 private:
  ListView& list_ = at<ListView>("listMail");
  mxMoneyPanel money_{at("moneybar"), {EMoneyType::Diamond, EMoneyType::Gold}};
};

// Shows a copy of one mail. The buttons act on that copy, and each Event_Update_Mail looks the
// mail up again by its id, so a gift just taken swaps the get button for the delete button.
class qnMailDetailWnd : public Wnd<qnMailDetailWnd> {
 public:
  static constexpr WndTraits traits{.layout = "mail_detail", .full = true};

  qnMailDetailWnd() {
    // Taking and deleting exclude each other: a mail can be deleted only when no gift in it is
    // left to take.
    button("btnGet",
           [this] { attempt({need(mail_.hasUntakenAward(), 10783)}, [this] { GS_Mail_GetAward_Req(mail_.MailId); }); });
    button("btnDelete", [this] {
      attempt({need(!mail_.hasUntakenAward(), 10782)}, [this] { GS_Mail_Delete_Req({mail_.MailId}); });
    });
    button("btnTranslate", [this] { translateMail(textOfMail(mail_)); });
    button("btnLink", [this] { LinkToURL(mail_.Link); }).setTitle(">>" + text(11737) + "<<");
    // Calls showMail and not refresh, so that an update leaves the text where the player has
    // scrolled it.
    whileShown({Event_Update_Mail}, [this] { showMail(mail_.MailId); });
  }

  void refresh(long long mailId) {
    showMail(mailId);
    at<ScrollView>("scroll").scrollToStart();
  }

  void onSecond() override { showExpiry(*this, mail_); }

 private:
  void showMail(long long mailId) {
    const MailRecord* const mail = mails().find(mailId);
    // Also the way out after a deletion: the next update no longer finds the mail, and the window
    // closes.
    if (!mail || !mail->Content) return hide();
    // A copy, because the pointer leads into the mailbox, whose list can change while the window
    // is open.
    mail_ = *mail;
    showHeading(*this, mail_);
    at<Label>("lbContent").setText(textOfMail(mail_));
    at("btnLink").visible = !mail_.Link.empty();
    at("enclosed").visible = !mail_.AwardList.empty();
    showAwards(at("gifts"), mail_.AwardList);
    at("gifts").opacity = mail_.hasUntakenAward() ? 1 : 0.6f;
    at("btnGet").visible = mail_.hasUntakenAward();
    at("btnDelete").visible = !mail_.hasUntakenAward();
  }

  MailRecord mail_;
  mxMoneyPanel money_{at("moneybar"), {EMoneyType::Diamond, EMoneyType::Gold}};
};

void showMailWnd() { openWnd<qnMailWnd>(); }
void showMailDetailWnd(long long mailId) { openWnd<qnMailDetailWnd>(mailId); }
