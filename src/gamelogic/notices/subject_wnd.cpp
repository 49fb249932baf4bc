// Banners that greet a player who comes in, each once a day. When they are gone, a tutorial that is due begins, or a
// gift is offered.
#include "gamebase/base_wnd.h"
#include "gamebase/time_text.h"
#include "gamecore/events/operate_tables.h"
#include "gamecore/player/self_role.h"
#include "gamecore/player/set_handler.h"
#include "gamecore/player/time_handler.h"
#include "gamecore/trade/vip_handler.h"
#include "gamelogic/login/login.h"
#include "gamelogic/main/first_entry.h"
#include "gamelogic/notices/screens.h"
#include "gamelogic/vip/screens.h"

class qnSubjectWnd : public Wnd<qnSubjectWnd> {
 public:
  static constexpr WndTraits traits{.layout = "subject", .keep = ERetainLevel::Lv1, .popIn = true};

  qnSubjectWnd() {
    button("btnKnow", [this] { onKnow(); });
  }
  // A tap beside the banner counts as btnKnow: it leads to the next banner and doesn't skip the
  // rest.
  void onOutside() override { onKnow(); }

  void refresh() {
    curIndex_ = 0;
    onKnow();
  }

 private:
  static bool needShowSubject(const SubjectRow& subject) {
    const double now = serverTime(), zone = g_Self->kTimeHandler->getTimeZoneDelt();
    // Date first and then time, so comparing the strings compares the moments, provided the table
    // writes its times in the same form. The start belongs to the span, the end doesn't.
    const std::string moment = SprintfYYYYMMDD(std::round(now), zone) + " " + SprintfHHMMSS(now + zone);
    // Only the last four digits of the server id are compared with the row's range: 20013 counts
    // as 13.
    const int server = g_Login->lastServerId % 10'000;
    return !subject.spritePath.empty() && subject.startTime <= moment && moment < subject.endTime &&
           subject.startServer <= server && server <= subject.endServer &&
           g_Self->kSetHandler->Greeting.isDue(subject.stringTableId);
  }

  void onKnow() {
    // The index moves on before the row is tested, so the next tap continues behind the banner now
    // shown. Only the first four rows are looked at. If none of the remaining ones is due, the
    // window hides, which can happen on the very first call.
    while (curIndex_ < std::min<size_t>(subjectTable->list.size(), 4))
      if (const SubjectRow& subject = subjectTable->list[curIndex_++]; needShowSubject(subject)) {
        g_Self->kSetHandler->Greeting.setSeen(subject.stringTableId);
        at<Sprite>("spriteSubject").swapPicture(subject.spritePath);
        return at<Label>("lbSubject").setText(text(subject.stringTableId));
      }
    hide();
  }

  // Also runs when no banner was due. The order of the tests matters: g_Self may be null, and a
  // tutorial goes before the gift.
  void onHide() override {
    if (!g_Self || onTestExecGuide() || g_Self->kVipHandler->bnewGrowGift) return;
    const DailyMark& giftOfTheDay = g_Self->kSetHandler->GrowthOffer;
    if (g_Self->kVipHandler->getGrowthGiftList().empty() || !giftOfTheDay.isDue()) return;
    // Marked only once there is a gift to offer, so a day without one doesn't use up the mark.
    giftOfTheDay.setSeen();
    showGrowthGiftWnd();
  }

  size_t curIndex_ = 0;
};

void showSubjectWnd() { openWnd<qnSubjectWnd>(); }
