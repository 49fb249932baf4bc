// Diamonds for more diamonds: a slot machine shows what the server has decided.
#include "engine/label.h"
#include "gamebase/audio_system.h"
#include "gamebase/base_wnd.h"
#include "gamebase/count_text.h"
#include "gamebase/ui_animation.h"
#include "gamecore/events/activity_handler.h"
#include "gamecore/events/operate_types.h"
#include "gamecore/player/bag_handlers.h"
#include "gamecore/player/game_data.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/activities/msg_activity.h"
#include "gamelogic/activities/screens.h"
#include "gamelogic/chat/broadcast.h"
#include "gamelogic/common/attempt.h"
#include "gamelogic/common/costs.h"
#include "gamelogic/common/money_item.h"
#include "gamelogic/common/reels.h"
#include "gamelogic/common/screens.h"
#include "gamelogic/events/event_head.h"
#include "gamelogic/vip/screens.h"

namespace {
// Fills the digits from the back and pads with zeros; digits beyond the number of reels are
// dropped. With four reels, 73 gives 0, 0, 7, 3 and 12345 gives 2, 3, 4, 5.
std::vector<int> lastDigits(int number) {
  std::vector<int> digits(Reels::kCount);
  for (int& digit : std::views::reverse(digits)) digit = std::exchange(number, number / 10) % 10;
  return digits;
}
}  // namespace

// onGet only sends the request; the Ack starts the spin, with the result already in HitDiamond.
// onFrameUpdate moves the reels until they stop, then endSpin pays out. If the window is hidden
// before that, onHide pays out instead. While the reels turn, closing and refreshDetail are held
// back.
class qnActivityWnd_LuckyDiamond : public Wnd<qnActivityWnd_LuckyDiamond> {
 public:
  static constexpr WndTraits traits{.layout = "activity_luckydiamond", .keep = ERetainLevel::Lv2, .full = true};

  qnActivityWnd_LuckyDiamond() {
    showEventHead(*this, EOperateType::LuckyDiamond);
    button("btnClose", [this] { onBackspace(); });
    whileShown({Event_Activity_LuckyDiamond_Ack}, [this] { startSpin(); });
    whileShown({Event_Activity_LuckyDiamondRecord_Ack}, [this] { freshPlayer(); });
    // Goes through onRestoreRender because refreshDetail in mid-spin would enable the button again
    // and overwrite stake_.
    whileShown({Event_Update_Data}, [this] { onRestoreRender(); });
  }

  void refresh() {
    GS_Activity_LuckyDiamondRecord_Req();
    showReels();
    refreshDetail();
  }

  void onFrameUpdate(float dt) override {
    if (!reels_.isSpinning()) return;
    reels_.advance(dt);
    showReels();
    // Asked again after the step: this is the frame in which the reels have just stopped, so
    // endSpin runs once for a spin.
    if (!reels_.isSpinning()) endSpin();
  }
  void onBackspace() override {
    if (!reels_.isSpinning()) hide();
  }
  void onRestoreRender() override {
    if (!reels_.isSpinning()) refreshDetail();
  }

 private:
  static const LuckyDiamond& terms() { return *g_GameData->ActivityInfo->LuckyDiamond; }

  // Something else has taken the screen: he gets his diamonds all the same.
  void onHide() override {
    at("winners").stopActions();
    if (!reels_.isSpinning()) return;
    // Carries the reels past their end in one step. Left spinning, they would go on when the
    // window is shown again, and endSpin would pay out a second time.
    reels_.advance(60);
    payOut();
  }

  void refreshDetail() {
    const bool isOn = activity().isLuckyDiamondShow();
    // Kept because startSpin runs after the server's answer, when terms() may already describe
    // another draw.
    stake_ = terms().Diamond;
    at("lbOver").visible = !isOn;
    at("draw").visible = isOn;
    at<Label>("lbTop").setText(isOn ? foramatCurrency(terms().MaxIncome) : "-");
    markPrice(at<Label>("lbCost"), diamonds(stake_));
    at<Label>("lbVip").setText(terms().NeedVip > g_Self->getVipLevel() ? text(10022, terms().NeedVip) : "");
    btnGet_.setEnabled(true);
    btnGet_.at("point").visible = activity().hasLuckyDiamondNotify();
  }

  void onGet() {
    const auto toShop = [] { showVipWnd(); };
    const auto offerVip = [=] { showMessageNewBoxWnd(text(11287), {}, toShop); };
    // A stake of 0 passes the test of diamonds whatever the player holds, so it needs a condition
    // of its own.
    attempt({need(g_Self->getVipLevel() >= terms().NeedVip, offerVip),
             need(g_Self->kMoneyHandler->count(EMoneyType::Diamond) >= terms().Diamond, toShop),
             need(terms().Diamond != 0, 10690)},
            GS_Activity_LuckyDiamond_Req);
  }

  // ---- The spin: the stake goes at once, the win comes at its end
  void startSpin() {
    reels_.spinTo(lastDigits(activity().HitDiamond));
    g_Audio.playSound("audio/sound/dw_ui_laohuji.mp3");
    btnGet_.setEnabled(false);
    // Stays set until payOut clears it, so every way out of a spin has to lead there.
    g_Broadcast.stopScrolling = true;
    mxMoneyHandler& money = *g_Self->kMoneyHandler;
    // moneyUpdate is given the new total, not the difference: 500 held and a stake of 200 give
    // 300. The total is kept from falling below 0.
    money.moneyUpdate({{EMoneyType::Diamond, std::max(0LL, money.count(EMoneyType::Diamond) - stake_)}});
    g_GameEventMgr.sendEvent(Event_Update_Money);
  }

  void endSpin() {
    // Must come before the next sound, which it would otherwise cut off too.
    g_Audio.stopAllSound();
    g_Audio.playSound("audio/sound/dw_ui_wawajikaishi.mp3");
    at<mxUIAnimation>("shower").setAnimation("animation");
    at<mxUIAnimation>("keeper").playAnimationOnce("win", "idle");
    // Settles before refresh, so that the details are drawn from the settled data; refresh also
    // enables the button again.
    payOut();
    refresh();
  }

  static void payOut() {
    g_Broadcast.stopScrolling = false;
    activity().luckData.settle();
  }

  // Each reel has two labels: the digit that leaves, and the one that comes from below.
  void showReels() {
    for (int reel = 0; reel < Reels::kCount; ++reel) {
      Node& window = at("reel" + numText(reel + 1));
      // digit is the place within one turn of ten, and gone is how far its label has already left.
      // Place 13.25 gives digit 3.25 and gone 0.25, so the labels read 3 and 4; after 9 comes 0.
      const float digit = std::fmod(reels_.place(reel), 10.f), gone = digit - std::floor(digit);
      for (int next = 0; const auto& label : window.children()) {
        static_cast<Label&>(*label).setText(numText((int(digit) + next) % 10));
        label->anchor = {0.5f, 0.5f};
        // The two labels stand 0.75 of the window's height apart. With gone at 0.25 and a height
        // of 140 they lie at 96.25 and -8.75; as gone nears 1, the second reaches the middle,
        // where the next digit takes over without a jump.
        label->position = {kReelSize.w / 2, kReelSize.h * (0.5f + 0.75f * (gone - float(next++)))};
      }
    }
  }

  void freshPlayer() {
    // Each record Ack comes here, so the old loop has to stop first, or two would turn the lines
    // over at once.
    at("winners").stopActions();
    at("winners").run(forever(sequence({call([this] { showNextWinners(); }), delay(2)})));
  }
  void showNextWinners() {
    const std::vector<LuckyRecord>& winners = activity().RecordList;
    // Also keeps the remainder below from dividing by zero.
    if (winners.empty()) return;
    for (const auto& line : at("winners").children()) {
      // The count runs on from call to call and wraps round: with five winners and three lines,
      // the first call shows 0, 1, 2 and the next 3, 4, 0.
      const LuckyRecord& winner = winners[winnersShown_++ % winners.size()];
      line->visible = true;
      line->at<Label>("lbWinner").setText(text(10023, winner.RoleName));
      line->at<Label>("lbWon").setText(foramatCurrency(winner.Diamond));
    }
  }

  static constexpr Size kReelSize{96, 140};
  Reels reels_{kDigitStrip};
  int stake_ = 0;  // of the draw that was on offer when he pressed
  size_t winnersShown_ = 0;
  Button& btnGet_ = button("btnGet", [this] { onGet(); });
  mxMoneyPanel money_{at("moneybar"), {EMoneyType::Diamond, EMoneyType::Gold}};
};

void showActivityLuckyDiamondWnd() { openWnd<qnActivityWnd_LuckyDiamond>(); }
