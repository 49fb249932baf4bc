// Before a fight of a series the player may draw a boost for it, as often as he pays.
#include "engine/stage.h"
#include "gamebase/base_wnd.h"
#include "gamebase/slots.h"
#include "gamebase/ui_effect.h"
#include "gamecore/contests/grade_tables.h"
#include "gamecore/hero/look_tables.h"
#include "gamelogic/common/attempt.h"
#include "gamelogic/common/costs.h"
#include "gamelogic/common/hero_helper.h"
#include "gamelogic/grade/msg_grade.h"
#include "gamelogic/grade/parts.h"
#include "gamelogic/grade/screens.h"

// marked_ is the row the mark stands on, heldRow() the one the record says. refresh sets them
// equal at once, while the answer to a draw lets the mark travel from the one to the other.
class qnGradeBuffWnd : public Wnd<qnGradeBuffWnd> {
 public:
  static constexpr WndTraits traits{.layout = "grade_buff", .keep = ERetainLevel::Lv2, .popIn = true};

  qnGradeBuffWnd() {
    // Boosts fill rows 1 to 5. The loop stops at kRest even if the table lists more, because row 6
    // stands for having none.
    for (int row = 1; const int buff : kGradeBaseTable->upgrade.buffList) {
      if (row == kRest) break;
      Node& line = at("row" + numText(row++));
      // The last digit of a boost's id picks the attribute, counted from HP: an id ending in 1
      // gives HP itself, one ending in 3 gives HP + 2.
      mxHeroHelper::setHeroAttrTip(&line.at<Button>("btnAttr"), nullptr, EAttrType::HP + buff % 10 - 1);
      line.at<Label>("lbDesc").setText(mxHeroBuffTable.getBuffDesc(buff));
    }
    button("btnAgain", [] { attempt({affordDiamonds(price())}, GS_GradeRace_UpgradeBuff_Req); });
    button("btnAccept", [this] {
      hide();
      showGradeMatchWnd(EGradeFightType::Upgrade);
    });
    whileShown({Event_UpgradeBuff_Ack}, [this] { refreshBuffAck(); });
    // Only the price and the title follow the data, so an update in mid-run does not make the mark
    // jump.
    whileShown({Event_Update_Data}, [this] { showOffer(); });
  }

  void refresh() {
    showOffer();
    mark(heldRow());
  }

 private:
  void showOffer() {
    showPrice(at("price"), diamonds(price()));
    at<Button>("btnAgain").setTitle(text(heldRow() == kRest ? 11833 : 11834));
  }

  static constexpr int kRest = 6;  // the row of no boost
  static int price() { return kGradeBaseTable->upgrade.buffCost; }
  static int heldRow() {
    // An id of 203 gives row 3. An id of 0 gives 0 and one ending in 8 gives 8; neither is a row
    // of a boost, so both fall to kRest.
    const int row = raceRecord().fight().UpgradeBuffId % 10;
    return row >= 1 && row < kRest ? row : kRest;
  }

  void mark(int row, float opacity = 1) {
    marked_ = row;
    for (int other = 1; other <= kRest; ++other) {
      Node& pick = at("row" + numText(other) + "/pick");
      pick.visible = other == row;
      pick.opacity = opacity;
    }
  }

  // The mark runs round the rows, ever slower, and blinks where it stops.
  void refreshBuffAck() {
    std::vector<Ref<Action>> steps;
    // Appends one step for each row, each marking the row and then waiting. The wait grows with
    // the row number, so a lap with a slower above 0 slows down as it goes.
    const auto lap = [&](int from, int to, float wait, float slower) {
      for (int row = from; row <= to; ++row)
        steps.push_back(sequence({call([this, row] { mark(row); }), delay(wait + slower * float(row))}));
    };
    const auto blink = [this] {
      // t runs from 0 to 1, so the opacity goes from 1 down to 0.4 at the middle and back to 1.
      // marked_ is read while it plays, by which time the mark has stopped.
      return tween(0.28f, [this](Node&, float t) { mark(marked_, 0.4f + 0.6f * std::abs(2 * t - 1)); });
    };
    // From row 3 to a new boost in row 2 the mark runs 3 to 6, twice 1 to 6 at 0.05 s a row, once
    // more at 0.06 up to 0.11 s, then waits 0.13 s on row 1 and 0.15 s on row 2.
    lap(marked_, kRest, 0.05f, 0);
    lap(1, kRest, 0.05f, 0);
    lap(1, kRest, 0.05f, 0);
    lap(1, kRest, 0.05f, 0.01f);
    lap(1, heldRow(), 0.11f, 0.02f);
    steps.push_back(blink());
    steps.push_back(call([] { stage().announce(Arrival::Answer); }));  // it says only here what he has got
    stopActions();
    // The run, the first blink and the announcement are inside blocking; the two further blinks
    // are decoration and stay outside it.
    run(sequence({blocking(sequence(std::move(steps))), repeat(2, blink())}));
  }

  // A run cut short leaves the mark anywhere; refresh puts it on the held row at the next opening.
  void onHide() override { stopActions(); }

  int marked_ = kRest;
};

void showGradeBuffWnd() { openWnd<qnGradeBuffWnd>(); }
