// Levels of the overlord pass for diamonds, with what they would bring.
#include "engine/list_view.h"
#include "engine/lists.h"
#include "gamebase/base_wnd.h"
#include "gamebase/count_stepper.h"
#include "gamebase/rich_label.h"
#include "gamecore/goals/overlord_handler.h"
#include "gamecore/player/game_data.h"
#include "gamelogic/common/attempt.h"
#include "gamelogic/common/costs.h"
#include "gamelogic/common/item.h"
#include "gamelogic/common/screens.h"
#include "gamelogic/messages/send.h"
#include "gamelogic/passes/level_forecast.h"
#include "gamelogic/passes/screens.h"
#include "gamelogic/tasks/msg_task.h"
#include "gamelogic/vip/screens.h"

class qnOverlordLevelUpWnd : public Wnd<qnOverlordLevelUpWnd> {
 public:
  static constexpr WndTraits traits{.layout = "overlord_levelup", .keep = ERetainLevel::Lv2, .popIn = true};

  qnOverlordLevelUpWnd() {
    // An unasked update only redraws the offer. Any other closes the window.
    whileShown({Event_Update_Overlord}, [this] { isUnasked() ? showOffer() : hide(); });
    whileShown({Event_Update_Overlord_RankList}, [this] { refreshNum(); });
    whileShown({Event_Update_Data}, [this] { showOffer(); });
  }

  // The limit comes first, so that the count of 1 is chosen under the offer of this moment and not
  // under an earlier one.
  void refresh() {
    showOffer();
    count_.choose(1);
  }

 private:
  // Without offers it gives a default one, so the callers need not check the list.
  static OverlordOffer offer() {
    const std::vector<OverlordOffer>& offers = g_GameData->OverlordInfo->LevelInfo->BuyLevelList;
    return offers.empty() ? OverlordOffer() : offers.front();
  }
  // With a limit of 10 and 4 bought, 6 are left. A count above the limit gives 0, not a negative
  // number for the stepper.
  static int left() { return std::max(0, offer().LimitNum - offer().BuyCount); }
  // The factor is made a double before the product, so the product is not worked out in whole
  // numbers: 60 diamonds for each of 3 levels give 180.
  Award price() const { return diamonds(double(offer().Diamond) * count_.count()); }

  void showOffer() {
    at<Label>("lbLeft").setText(text(11726) + numText(left()));
    btnBuy_.setEnabled(left() > 0);
    count_.limit(left());
  }

  // Runs at each change of the count and when the ranking arrives, since the forecast depends on
  // both.
  void refreshNum() {
    showPrice(at("price"), price());
    auto [description, awards] = forecastLevel(g_GameData->OverlordInfo->LevelInfo->Level + count_.count());
    at<RichLabel>("lbForecast").setRichString(description);
    // Counted before the locked awards are added behind the open ones. With 3 open and 2 locked,
    // the cells 3 and 4 turn grey and show the lock.
    const int open = int(awards.open.size());
    append(awards.open, awards.locked);
    at<ListView>("listAwards").fill(std::move(awards.open), [open](Node& cell, const Award& award, int index) {
      qnItem item(cell.at("award"));
      item.refreshAward(award);
      item.setGray(index >= open);
      cell.at("locked").visible = index >= open;
    });
  }

  void onBuy() {
    const auto offerDiamonds = [] {
      // This window is hidden before the VIP window opens, and only if the player agrees in the
      // box.
      showUnDiamondBoxWnd([] {
        hideWnd<qnOverlordLevelUpWnd>();
        showVipWnd();
      });
    };
    // Price, index and count are read at the press, not when the window was drawn.
    attempt({need(afford({price()}).holds, offerDiamonds)},
            [this] { GS_Overlord_BuyLevel_Req(offer().Index, count_.count()); });
  }

  Button& btnBuy_ = button("btnBuy", [this] { onBuy(); });
  CountStepper count_{at("stepper"), [this] { refreshNum(); }};
};

void showOverlordLevelUpWnd() { openWnd<qnOverlordLevelUpWnd>(); }
