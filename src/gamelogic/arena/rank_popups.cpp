// What follows a victory in the arena: a better rank, or the best one ever.
#include <cmath>

#include "gamebase/audio_system.h"
#include "gamebase/base_wnd.h"
#include "gamebase/count_text.h"
#include "gamebase/ui_animation.h"
#include "gamebase/ui_effect.h"
#include "gamecore/contests/arena_tables.h"
#include "gamelogic/arena/screens.h"
#include "gamelogic/common/item.h"

// It drops in, counts down to the new rank within a second, and leaves.
class qnArenaRankUpWnd : public Wnd<qnArenaRankUpWnd> {
 public:
  static constexpr WndTraits traits{.layout = "arena_rankup", .keep = ERetainLevel::Lv2};

  qnArenaRankUpWnd() {
    setZ(ZORDER_TOP);
    settle();
    // Read after settle(), as the place from which glide() measures.
    initPos_ = panel_.position;
    whileShown({Event_CommFight_Ack}, [this] { hide(); });
  }

  // Needs from > to, which showArenaRankUp() checks: with equal ranks the speed would be 0, and
  // the window would neither count nor leave.
  void refresh(int from, int to) {
    curPower_ = from;
    maxPower_ = to;
    // Stops a count left from an earlier showing, so that it doesn't run on during the drop.
    speed_ = 0;
    number_.setText(foramatCurrency(from));
    panel_.position = initPos_ + Vec2{0, 120};
    panel_.stopActions();
    // Moves for 0.55 seconds, waits 0.2, and then starts the count by setting speed_.
    panel_.run(sequence({glide(0.15f, 90), glide(0.12f, 70), glide(0.1f, 40), glide(0.08f, -40), glide(0.1f, -20),
                         delay(0.2f), call([this] { speed_ = (curPower_ - maxPower_) / kCounting; })}));
  }

  void onFrameUpdate(float seconds) override {
    if (speed_ == 0) return;
    // From 5000 to 4000 speed_ is 1125, so a frame of 1/45 second takes off 25. Dropping the
    // fraction takes off at least one rank a frame, so 10 to 7 is done in three.
    curPower_ = std::max(maxPower_, int(float(curPower_) - speed_ * seconds));
    number_.setText(foramatCurrency(curPower_));
    if (curPower_ > maxPower_) return;
    // Ends the count, or the next frame would start the way out again.
    speed_ = 0;
    panel_.run(sequence({delay(0.6f), glide(0.15f, -50), glide(0.12f, -10), glide(0.1f, 40), glide(0.05f, 100),
                         call([this] { hide(); })}));
  }

 private:
  static constexpr float kCounting = 40 / 45.f;
  Ref<Action> glide(float seconds, float height) const { return moveTo(seconds, initPos_ + Vec2{0, height}); }
  // Drops the calls still waiting in a sequence, which could otherwise start a count or hide()
  // after the window has gone.
  void onHide() override { panel_.stopActions(); }

  Node& panel_ = at("panel");
  Label& number_ = at<Label>("lbPower");
  Vec2 initPos_;
  int curPower_ = 0, maxPower_ = 0;
  float speed_ = 0;  // ranks a second, while it counts
};

void showArenaRankUp(int from, int to) {
  if (from > to) openWnd<qnArenaRankUpWnd>(from, to);
}

// Shows the old and the new rank with their daily awards and waits for btnConfirm_, unlike the
// rank-up, which leaves by itself.
class qnArenaHistoryBestWnd : public Wnd<qnArenaHistoryBestWnd> {
 public:
  static constexpr WndTraits traits{.layout = "arena_historybest", .keep = ERetainLevel::Lv2};

  qnArenaHistoryBestWnd() {
    settle();
    for (const char* arrow : {"nodeRank/arrow", "nodeDaily/arrow"}) mxUIEffect::createRowMoveAction(at(arrow), 3, 1.1f);
  }

  void refresh(int from, int to, const std::vector<Award>& awards) {
    showRise(at("nodeRank"), foramatCurrency(from), foramatCurrency(to));
    showRise(at("nodeDaily"), dailyAward(from), dailyAward(to));
    showAwards(at("awards"), awards);

    effect_.playAnimationOnce("enter", "loop");
    const std::vector<Node*> parts{&at("titles"), &at("nodeAward"), &at("nodeHistory"), &at("nodeDaily"), &btnConfirm_};
    // onFinish() hides some of these, and a kept window would come back without them.
    for (Node* const part : parts) part->visible = true;
    setShowNodesAnim(parts, 0.1f);
    g_Audio.playSound(AudioDefine::UI_HERO_STAR);
  }

 private:
  static std::string dailyAward(int rank) {
    const ArenaDailyAwardRow* const band = mxArenaDailyAwardTable.getRecord(rank);
    return formatMoney(band ? band->rankMoney : 0);
  }
  static void showRise(Node& part, std::string before, std::string after) {
    part.at<Label>("lbOld").setText(std::move(before));
    part.at<Label>("lbNew").setText(std::move(after));
  }

  void onFinish() {
    // With the button gone, a second tap can't start the exit again.
    at("titles").visible = at("nodeAward").visible = btnConfirm_.visible = false;
    effect_.setAnimation("exit");
    // Eleven frames at 30 a second, about 0.37 seconds, pass between the start of "exit" and
    // hide().
    after(11.f / 30, [this] { hide(); });
  }
  void onHide() override { stopActions(); }

  mxUIAnimation& effect_ = at<mxUIAnimation>("effectBg");
  Button& btnConfirm_ = button("btnConfirm", [this] { onFinish(); });
};

void showArenaHistoryBestWnd(int from, int to, const std::vector<Award>& awards) {
  openWnd<qnArenaHistoryBestWnd>(from, to, awards);
}
