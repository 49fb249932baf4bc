// Awards for coming back: the first seven days on one page, and once those are taken, seven more up to the thirtieth.
#include "gamebase/base_wnd.h"
#include "gamebase/count_text.h"
#include "gamebase/language.h"
#include "gamebase/resource_view.h"
#include "gamebase/scenery.h"
#include "gamecore/events/activity_handler.h"
#include "gamecore/events/activity_tables.h"
#include "gamecore/events/operate_tables.h"
#include "gamecore/events/operate_types.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/common/item.h"
#include "gamelogic/common/row_ground.h"
#include "gamelogic/events/screens.h"
#include "gamelogic/novice/msg_novice_task.h"
#include "gamelogic/novice/screens.h"

class qnLoginAwardWnd : public Wnd<qnLoginAwardWnd> {
 public:
  static constexpr WndTraits traits{.layout = "loginaward", .keep = ERetainLevel::Lv2, .popIn = true};

  qnLoginAwardWnd() {
    button("btnClose", [this] { onBackspace(); });
    whileShown({Event_Activity_Ack, Event_Update_Data}, [this] { refresh(); });
  }

  void refresh() {
    // The page turns as soon as the award of day 7 is taken; until then the later days aren't
    // shown.
    const bool isSecondPage = activity().getNoviceLoginState(7) == ECommonState::END;
    const auto page = isSecondPage ? mxNoviceLoginTable.records30() : mxNoviceLoginTable.records7();
    at<Label>("lbTitle").setText(
        mxOperateClientTable.getName(isSecondPage ? EOperateType::LoginAward30 : EOperateType::LoginAward));
    at<Scenery>("bannerScene").show(isSecondPage ? "battle/maple" : "battle/village");
    // The countdown stands at the day that it counts to.
    const int today = activity().getCreateDay(), next = mxNoviceLoginTable.getNextDay(today);
    // Cleared first, because the countdown may move to another place or vanish. Otherwise
    // onSecond() would go on writing into the old label.
    marker_ = nullptr;
    bool isAnyDue = false;
    for (size_t i = 0; i < kPlaces; ++i) {
      Node& place = at("day" + numText(int(i) + 1));
      // A place without a row, or whose row has no award, is hidden and skipped. showDay() depends
      // on this, as it takes the first award unchecked.
      place.visible = i < page.size() && !page[i].awardList.empty();
      if (!place.visible) continue;
      const int state = activity().getNoviceLoginState(page[i].day);
      // The seventh place holds the prize of either page.
      showDay(place, page[i], state, i + 1 == kPlaces);
      // If today is day 3 and the next award comes on day 5, the place of day 5 gets the
      // countdown. If next isn't later than today, no place gets one.
      place.at("marker").visible = page[i].day == next && today < next;
      if (place.at("marker").visible) marker_ = &place.at<Label>("lbTime");
      // One due day among those shown is enough to enable the button and light its point.
      isAnyDue = isAnyDue || state == ECommonState::YES;
    }
    btnGet_.setEnabled(isAnyDue);
    btnGet_.at("point").visible = isAnyDue;
    // Fills in the countdown now, so the label doesn't show an old text until the next second.
    onSecond();
  }

  void onSecond() override {
    if (marker_) marker_->setText(activity().getNoviceLoginNextTime());
  }

  // Back to where it was opened from.
  void onBackspace() override {
    hide();
    showOperateWnd(true);
  }

 private:
  static constexpr size_t kPlaces = 7;

  static void showDay(Node& place, const NoviceLoginRow& row, int state, bool isPrize) {
    using enum ELanguageTypeMembers::ELanguageType;
    // In these four languages the award's name is left out and the picture stands alone.
    const bool hasLongWords = g_eLanguage == de || g_eLanguage == fr || g_eLanguage == spa || g_eLanguage == pt;
    const bool isTaken = state == ECommonState::END;
    // Only the first award of a day is shown, even if its row lists more.
    const Award& award = row.awardList.front();
    qnItem item(place.at("award"));
    item.refreshAward(award);
    // The prize shines before it is due as well, and stops once it is taken.
    if (isPrize && !isTaken) item.showShine();
    place.at<Label>("lbDay").setText(text(11444, getNumberBig(row.day)));
    place.at<Label>("lbName").setText(hasLongWords ? "" : resourceView(award.type, award.id).name);
    // The card distinguishes three states: taken (END), due (YES) and neither. The glow goes with
    // the second, the faded award and the taken mark with the first.
    place.at<Box>("card").setGround(rowGround(isTaken, state == ECommonState::YES));
    place.at("award").opacity = isTaken ? 0.6f : 1;
    place.at("glow").visible = state == ECommonState::YES;
    place.at("taken").visible = isTaken;
  }

  // The request names no day, so one button serves the whole page.
  Button& btnGet_ = button("btnGet", GS_Activity_NoviceLogin_Req);
  Label* marker_ = nullptr;
};

void showLoginAwardWnd() { openWnd<qnLoginAwardWnd>(); }
