// Five reels: those that show the lucky face are held, the others may be rolled again.
#include "gamebase/base_wnd.h"
#include "gamelogic/common/attempt.h"
#include "gamelogic/common/costs.h"
#include "gamelogic/common/reels.h"
#include "gamelogic/world_map/msg_world_map.h"
#include "gamelogic/world_map/parts.h"
#include "gamelogic/world_map/screens.h"

// The answer to a roll starts the reels, the frames carry them on, and the frame on which they
// stop calls refresh, which gives the buttons back. The answer that ends the event turns nothing
// and goes straight to refresh.
class qnWorldEventRollingWnd : public Wnd<qnWorldEventRollingWnd> {
 public:
  static constexpr WndTraits traits{.layout = "world_eventrolling", .keep = ERetainLevel::Lv2, .full = true};

  qnWorldEventRollingWnd() {
    settle();  // the strips have their places before they are moved
    whileShown({Event_WorldEvent_Rolling_Ack}, [this] { calNum(); });
    whileShown({Event_WorldEvent_RollingEnd_Ack}, [this] { refresh(); });
  }

  void refresh() {
    reels_.set(game().RollingState);
    showReels();
    const bool allLucky = std::ranges::count(game().RollingState, WorldRollingInfo::kLucky) == Reels::kCount;
    btnStart_.visible = game().RollingCount == 0;
    btnAgain_.visible = btnEnd_.visible = game().RollingCount > 0;
    btnEnd_.setTitle(text(allLucky ? 10218 : 11649));
    btnStart_.setEnabled(game().OpenState.has_value());
    btnAgain_.setEnabled(!allLucky);
    btnEnd_.setEnabled(true);
    markPrice(at<Label>("lbCost"), diamonds(game().Cost));
  }

  // The test stands on both sides of advance to catch the one frame on which the reels come to
  // rest, so refresh runs once per roll and not on idle frames.
  void onFrameUpdate(float dt) override {
    if (!reels_.isSpinning()) return;
    reels_.advance(dt);
    showReels();
    if (!reels_.isSpinning()) refresh();
  }

 private:
  static const WorldRollingInfo& game() { return domain().RollingInfo; }
  // Both the first roll and the later ones come here. A roll that costs nothing is sent without
  // asking about diamonds.
  static void roll() {
    if (game().Cost == 0 || attempt({affordDiamonds(game().Cost)})) GS_WorldEvent_Rolling_Req(game().NodeId);
  }

  // The buttons stay disabled while the reels turn, so no second request goes out meanwhile. If
  // spinTo leaves nothing to turn, onFrameUpdate would return early and never enable them, hence
  // the refresh here.
  void calNum() {
    reels_.spinTo(game().RollingState);
    for (Button* each : {&btnStart_, &btnAgain_, &btnEnd_}) each->setEnabled(false);
    if (!reels_.isSpinning()) refresh();
  }

  // Each strip hangs behind its window and ends with its first two faces again.
  void showReels() {
    // A face is 88 high, and place 9 is where the strip sits at 0: place 8 gives -88, place 0
    // gives -792.
    constexpr float kFace = 88, kLast = 9;
    for (int reel = 0; reel < Reels::kCount; ++reel)
      at("reel" + numText(reel + 1)).at("strip").position.y = kFace * (reels_.place(reel) - kLast);
  }

  Button& btnStart_ = button("btnStart", roll);
  Button& btnAgain_ = button("btnAgain", roll);
  Button& btnEnd_ = button("btnEnd", [] { GS_WorldEvent_RollingEnd_Req(game().NodeId); });
  mxMoneyPanel money_{at("moneybar"), {EMoneyType::Diamond, EMoneyType::Gold}};
  Reels reels_;
};

void showWorldEventRollingWnd() { openWnd<qnWorldEventRollingWnd>(); }
