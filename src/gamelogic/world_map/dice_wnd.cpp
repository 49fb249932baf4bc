// Five reels: those that show the lucky face are held, the others may be rolled again.
#include "gamebase/base_wnd.h"
#include "gamelogic/common/attempt.h"
#include "gamelogic/world_map/msg_world_map.h"
#include "gamelogic/world_map/parts.h"
#include "gamelogic/world_map/screens.h"

namespace {
// A strip of faces behind a frame. It ends with its first face again, as value 8, so that it can run round.
class DiceReel {
 public:
  DiceReel(Node& frame, int number) : strip_(frame.at("strip")), number_(number) { frame.clips = true; }

  void rest(int value) {
    value_ = value;
    isSpinning_ = false;
    put(calHeight(value));
  }
  void spinTo(int value) {
    if (value_ == WorldRollingInfo::kLucky) return;
    value_ = value;
    laps_ = 0;
    isSpinning_ = true;
  }
  bool isSpinning() const { return isSpinning_; }

  // The first reel runs longest; each creeps to its face after its last lap.
  void step(float seconds) {
    if (!isSpinning_) return;
    const bool isFast = laps_ < 8 - number_;
    float next = offset_ + (isFast ? 1800 * seconds - float(number_) : float(number_ + 7));
    if (!isFast && next >= calHeight(value_)) return rest(value_);
    if (next >= kLapEnd) {
      ++laps_;
      next = kLapStart;
    }
    put(next);
  }

 private:
  static constexpr float kFace = 88, kLapStart = -744, kLapEnd = -131;
  static float calHeight(int value) { return kFace * float(value >= 2 && value <= 8 ? value : 8) - 878; }
  void put(float offset) {
    offset_ = offset;
    strip_.position.y = offset - calHeight(8) - kFace;
  }

  Node& strip_;
  const int number_;
  int value_ = 6, laps_ = 0;
  float offset_ = 0;
  bool isSpinning_ = false;
};
}  // namespace

class qnWorldEventRollingWnd : public Wnd<qnWorldEventRollingWnd> {
 public:
  static constexpr WndTraits traits{.layout = "world_eventrolling", .keep = ERetainLevel::Lv2, .full = true};

  qnWorldEventRollingWnd() {
    settle();  // the strips have their places before they are moved
    for (int number = 1; number <= WorldRollingInfo::kReels; ++number)
      reels_.emplace_back(at("reel" + numText(number)), number);
    whileShown({Event_WorldEvent_Rolling_Ack}, [this] { calNum(); });
    whileShown({Event_WorldEvent_RollingEnd_Ack}, [this] { refresh(); });
  }

  void refresh() {
    for (size_t i = 0; i < reels_.size(); ++i) reels_[i].rest(valueOf(i));
    const bool allLucky = std::ranges::count(game().RollingState, WorldRollingInfo::kLucky) == std::ssize(reels_);
    btnStart_.visible = game().RollingCount == 0;
    btnAgain_.visible = btnEnd_.visible = game().RollingCount > 0;
    btnEnd_.setTitle(text(allLucky ? 10218 : 11649));
    btnStart_.setEnabled(game().OpenState.has_value());
    btnAgain_.setEnabled(!allLucky);
    btnEnd_.setEnabled(true);
    at<Label>("lbCost").setText(numText(game().Cost));
  }

  // The reels move by steps, the same on every machine.
  void onFrameUpdate(float dt) override {
    constexpr float step = 1.f / 45;
    if (!isSpinning()) return;
    for (due_ += dt; due_ >= step; due_ -= step)
      for (DiceReel& reel : reels_) reel.step(step);
    if (!isSpinning()) refresh();
  }

 private:
  static const WorldRollingInfo& game() { return domain().RollingInfo; }
  static int valueOf(size_t reel) { return reel < game().RollingState.size() ? game().RollingState[reel] : 6; }
  static void roll() {
    if (game().Cost == 0 || attempt({affordDiamonds(game().Cost)})) GS_WorldEvent_Rolling_Req(game().NodeId);
  }
  bool isSpinning() const { return std::ranges::any_of(reels_, &DiceReel::isSpinning); }

  void calNum() {
    for (size_t i = 0; i < reels_.size(); ++i) reels_[i].spinTo(valueOf(i));
    for (Button* each : {&btnStart_, &btnAgain_, &btnEnd_}) each->setEnabled(false);
    if (!isSpinning()) refresh();
  }

  Button& btnStart_ = button("btnStart", roll);
  Button& btnAgain_ = button("btnAgain", roll);
  Button& btnEnd_ = button("btnEnd", [] { GS_WorldEvent_RollingEnd_Req(game().NodeId); });
  mxMoneyPanel money_{at("moneybar"), {EMoneyType::Diamond, EMoneyType::Gold}};
  std::vector<DiceReel> reels_;
  float due_ = 0;
};

void showWorldEventRollingWnd() { openWnd<qnWorldEventRollingWnd>(); }
