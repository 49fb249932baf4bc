// What the idle battle has earned: the gains since the last claim, and those of an hour at once.
#include <algorithm>

#include "engine/label.h"
#include "engine/list_view.h"
#include "engine/stage.h"
#include "gamebase/audio_system.h"
#include "gamebase/base_wnd.h"
#include "gamebase/count_text.h"
#include "gamebase/resource_view.h"
#include "gamebase/time_text.h"
#include "gamecore/modes/idle_handler.h"
#include "gamecore/modes/idle_tables.h"
#include "gamecore/player/data_change.h"
#include "gamecore/player/game_data.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/campaign/msg_force.h"
#include "gamelogic/common/attempt.h"
#include "gamelogic/common/award_grid.h"
#include "gamelogic/common/costs.h"
#include "gamelogic/idle/screens.h"
#include "gamelogic/vip/screens.h"

namespace {
// Orders by type, then quality, then id, so that the grid does not change its order between
// refreshes. It works on a copy and leaves the player's data as it is.
std::vector<Award> sortedGains(std::vector<Award> awards) {
  std::ranges::stable_sort(awards, {}, [](const Award& award) {
    return std::tuple(award.type, resourceView(award.type, award.id).quality, award.id);
  });
  return awards;
}

// Shared by both windows for fast gains. With no use left neither node shows; otherwise a price of
// 0 shows the free one and a higher price the diamonds.
void showFastPrice(Node& window) {
  const int price = g_Self->kIdleHandler->progress().fastGainPrice();
  const bool hasUses = g_Self->kIdleHandler->getFastGains().left > 0;
  window.at("free").visible = hasUses && price == 0;
  window.at("price").visible = hasUses && price > 0;
  showPrice(window.at("price"), diamonds(price));
}

// Reads the price and the uses at the tap, not those on view. The uses are checked first, so
// nobody is sent to buy diamonds for a gain he can no longer have; a lack of diamonds opens the
// VIP window.
void buyFastGain() {
  const Award price = diamonds(g_Self->kIdleHandler->progress().fastGainPrice());
  attempt({need(g_Self->kIdleHandler->getFastGains().left > 0, 10410),
           need(g_Self->kDataChange->owns({price}), [] { showVipWnd(); })},
          GS_Idle_FastGain_Req);
}
}  // namespace

// refresh() fills in the rates and awards when the data changes, while onSecond() moves on only
// the clock and the button. Both the button and closing the window lead through onGet(), which
// sends the request.
class qnIdleAwardWnd : public Wnd<qnIdleAwardWnd> {
 public:
  static constexpr WndTraits traits{.layout = "idle_award", .popIn = true};

  // Who closes it takes the gains along.
  qnIdleAwardWnd() {
    button("btnClose", [this] { onClose(); });
    whileShown({Event_Update_Idle, Event_Update_Data}, [this] { refresh(); });
  }

  void onOutside() override { onClose(); }

  void refresh() {
    const IdleInfo& info = *g_GameData->IdleInfo;
    // Without a level there is nothing to show: the player is told so and the window hides before
    // the rates are read.
    if (!attempt({need(info.LevelId != 0, 10384)})) return hide();
    const IdleLevelRow* const level = mxIdleLevelTable.getRecord(info.LevelId);
    // An id that has no row takes the rates of the table's last level.
    const IdleLevelRow& rates = level ? *level : mxIdleLevelTable.records.back();
    // The names are those of the layout's nodes, each with its hourly rate; a node whose rate is 0
    // is hidden.
    for (const auto& [name, perHour] :
         {std::pair("roleExp", rates.roleExp), {"heroExp", rates.heroExp}, {"sp", rates.sp}, {"gold", rates.gold}}) {
      at(name).visible = perHour != 0;
      at(name).at<Label>("lbRate").setText(text(10613, formatMoney(perHour)));
    }
    showAwardGrid(at<ListView>("listAwards"), sortedGains(info.GainInfo.AwardList));
    // Called at once, so that the time and the gray button are right from the start and not only
    // after the next second.
    onSecond();
  }

  void onSecond() override {
    const double time = g_Self->kIdleHandler->progress().gainTime();
    at<Label>("lbTime").setText(SprintfHHMMSSNo24(time));
    at("lbHint").visible = time < IdleProgress::kLeastToClaim;
    btnGet_.setGray(time < IdleProgress::kLeastToClaim);
  }

 private:
  void onGet() {
    // Too early to claim: no request goes out, and the window stays open when the tap was on the
    // button itself.
    if (btnGet_.isGray()) return;
    GS_Idle_GetGain_Req();
    hide();
  }
  void onClose() {
    onGet();
    // Needed for the gray button, where onGet() returns without hiding. After a claim the window
    // is hidden already.
    hide();
  }

  Button& btnGet_ = button("btnGet", [this] { onGet(); });
};

// Offers one fast gain. The window does not change any data when the button is tapped: it hides
// once the answer has come, and until then only follows the updates.
class qnIdleFastWnd : public Wnd<qnIdleFastWnd> {
 public:
  static constexpr WndTraits traits{.layout = "idle_fast", .popIn = true};

  qnIdleFastWnd() {
    registerEvent(Event_GS_Idle_FastGain_Ack, [this] { hide(); });
    whileShown({Event_Update_Data}, [this] { refresh(); });
  }

  void refresh() {
    const auto [left, limit] = g_Self->kIdleHandler->getFastGains();
    // The table gives hours and the text takes minutes: 2 hours are shown as 120.
    at<Label>("lbSpan").setText(text(10615, kIdleBaseTable->fastGain.hour * 60));
    at<Label>("lbUses").setText(text(10409, left, limit));
    showFastPrice(*this);
    btnUse_.setGray(left == 0);
  }

 private:
  Button& btnUse_ = button("btnUse", buyFastGain);
};

// Shows what a fast gain has brought and offers the next one in the same place. Updates of the
// data renew only the offer; the awards stay those given to refresh(), as they belong to the gain
// just made.
class qnIdleFastAwardWnd : public Wnd<qnIdleFastAwardWnd> {
 public:
  static constexpr WndTraits traits{.layout = "idle_fastaward"};

  qnIdleFastAwardWnd() {
    closeOutside(at("panel"));
    // The answer to another fast gain makes these awards old, so the window hides.
    registerEvent(Event_GS_Idle_FastGain_Ack, [this] { hide(); });
    whileShown({Event_Update_Data}, [this] { showOffer(); });
  }

  void refresh(const std::vector<Award>& awards) {
    showOffer();
    showAwardGrid(at<ListView>("listAwards"), awards);
    g_Audio.playSound(AudioDefine::UI_AWARD);
    stage().announce(Arrival::Told);  // the next one lies where the free one was, and costs diamonds
  }

 private:
  void showOffer() {
    const auto [left, limit] = g_Self->kIdleHandler->getFastGains();
    at<Label>("lbHint").setText(left > 0 ? text(10411, left, limit) : "");
    showFastPrice(*this);
    btnGet_.setTitle(left > 0 ? getLayoutTextTable("再次加速") : text(10442));
  }

  // Looks at the uses again at the tap: with one left the button buys, otherwise it just closes
  // the window.
  Button& btnGet_ =
      button("btnGet", [this] { g_Self->kIdleHandler->getFastGains().left > 0 ? buyFastGain() : hide(); });
};

void showIdleAwardWnd() { openWnd<qnIdleAwardWnd>(); }
void showIdleFastWnd() { openWnd<qnIdleFastWnd>(); }
void showIdleFastAwardWnd(const std::vector<Award>& awards) { openWnd<qnIdleFastAwardWnd>(awards); }
