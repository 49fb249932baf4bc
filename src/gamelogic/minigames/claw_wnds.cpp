// The claw machine: coins in, steer, drop. Whether the claw has touched a hero is decided here, by what the player
// sees; a miss tells the server nothing, and the coins stay in the machine.
#include "engine/label.h"
#include "engine/stage.h"
#include "gamebase/audio_system.h"
#include "gamebase/award.h"
#include "gamebase/slots.h"
#include "gamebase/ui_animation.h"
#include "gamecore/events/operate_types.h"
#include "gamecore/hero/hero_table.h"
#include "gamecore/hero/look_tables.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/common/attempt.h"
#include "gamelogic/common/item.h"
#include "gamelogic/common/money_item.h"
#include "gamelogic/events/event_wnd.h"
#include "gamelogic/events/msg_operate.h"
#include "gamelogic/messages/send.h"
#include "gamelogic/minigames/claw_belt.h"
#include "gamelogic/minigames/screens.h"

namespace {
constexpr int kClawTokenKinds = 3;
// Tokens with other ids have no icon here and are skipped wherever they would be drawn.
bool isClawToken(const CatcherToken& token) { return token.Id >= 1 && token.Id <= kClawTokenKinds; }
// The pictures are two numbers apart: id 1 gives item_1001001, id 3 gives item_1001005.
std::string clawTokenIcon(int id) { return "image/qn_icon/box/item_" + numText(1'000'999 + 2 * id) + ".png"; }
}  // namespace

// A grab goes through the phases in order. onBegin lowers the claw, updateZhuaqu looks for a hero
// on the way, and a hit leads through Rising and Holding to CarryingOff, where Holding waits for
// the request to finish. A miss skips Holding, having sent no request. Both ways end in showDrops,
// which brings the machine back to Ready.
class qnTimeCatcherWnd : public Wnd<qnTimeCatcherWnd, EventWnd<LimitTimeCatcher>> {
 public:
  static constexpr WndTraits traits{.layout = "operate_timecatcher", .full = true};

  qnTimeCatcherWnd() {
    claw_.position = pointZhuazi_;
    button("btnCoin", [this] { onToubi(); });
    button("btnExchange", [this] { onExchange(); });
    btnStick_.pressedScale = 1;
    // Both drag events are taken, so the stick still follows a finger that has slid off the
    // button.
    for (const ControlEvent drag : {ControlEvent::DragInside, ControlEvent::DragOutside})
      btnStick_.on(drag, [this] { onYaoganMove(btnStick_.touch().moved()); });
    for (const ControlEvent end : {ControlEvent::UpInside, ControlEvent::UpOutside, ControlEvent::Cancel})
      btnStick_.on(end, [this] { onYaoganMove({}); });
    whileShown({Event_GmLimitTimeCatcher_Ack}, [this] { redraw(); });
    whileShown({Event_GmLimitTimeCatcher_CoinAck}, [this] {
      redraw();
      belt_.flash();
    });
    // An answer that comes during a grab stays held for showDrops; in Ready there is no grab left
    // to show it.
    registerEvent(Event_GmLimitTimeCatcher_GrabAck, [this] {
      if (phase_ == Phase::Ready) grabAnswer().settle();  // it has been given up for lost
    });
  }

  // The machine moves in steps, as many a second on any device.
  void onFrameUpdate(float seconds) override {
    constexpr float kStep = 1 / 45.f, kLongestFrame = 0.25f;
    // Time that does not fill a step is carried over: a frame of 0.1 s makes four steps and leaves
    // about 0.011 s. After a long stall at most 0.25 s is caught up.
    for (unstepped_ += std::min(seconds, kLongestFrame); unstepped_ >= kStep; unstepped_ -= kStep) {
      updateYaoganMove();
      // Hits are tested in each step before the belt moves on, so a slow frame cannot carry a hero
      // past the claw untested.
      if (phase_ == Phase::Descending) updateZhuaqu();
      belt_.updateChuanSong();
    }
    // Refused, lost or timed out, the request ends the grab just as its answer does.
    if (phase_ == Phase::Holding && !isInFlight("GS_Operate_LimitTimeCatcherGrab_Req")) refreshGrab();
  }

 private:
  enum class Phase { Ready, Descending, Rising, Holding, CarryingOff };
  static HeldAnswer& grabAnswer() { return g_Self->kOperateHandler->wawajiDataChange; }

  void onShow() override { resetWawaji(); }
  // The reset also settles an answer still held, so closing the window in the middle of a grab
  // does not leave it behind.
  void onHide() override {
    resetWawaji();
    belt_.free();
  }

  void fill(const LimitTimeCatcher& event) override {
    // During a grab the belt must stay as it is: show would bring back the doll that the claw has
    // just taken. showDrops redraws afterwards.
    if (phase_ != Phase::Ready) return;
    // The number at each hero grows with the coins: 3 coins at 5 fragments each show ×15.
    belt_.show(event.HeroList, event.CoinCount * event.FragPerCoin);
    at<Label>("lbCoins").setText(event.CoinCount != 0 ? text(11739) + "×" + numText(event.CoinCount) : text(11779));
    for (const CatcherToken& token : event.TargetList) {
      if (!isClawToken(token)) continue;
      auto& icon = at<Sprite>("token" + numText(token.Id));
      icon.swapPicture(clawTokenIcon(token.Id));
      icon.gray = token.Count <= 0 || event.AwardState == ECommonState::YES;
    }
    showAwards(at("grandAward"), event.AwardList);
    at("taken").visible = event.AwardState == ECommonState::YES;
    const bool canExchange = event.AwardState != ECommonState::YES && holdsAllTokens(event);
    at<Button>("btnExchange").setGray(!canExchange);
    at("btnExchange/point").visible = canExchange;
  }

  static bool holdsAllTokens(const LimitTimeCatcher& event) {
    // The whole list counts here, even ids that are not drawn, and an empty list passes as
    // complete.
    return std::ranges::all_of(event.TargetList, [](const CatcherToken& token) { return token.Count > 0; });
  }

  void onExchange() {
    // stillRuns has to come first, because the conditions read the event while the list for
    // attempt is being built.
    if (stillRuns() &&
        attempt({need(event()->AwardState != ECommonState::YES, 10466), need(holdsAllTokens(*event()), 10726)}))
      GS_Operate_LimitTimeCatcherAward_Req(uuid());
  }

  void onToubi() {
    constexpr int kMostCoins = 8;
    const Award coin = coins(EMoneyType::CatcherCoin, 1);
    // The eighth coin is still taken, the ninth refused. As in onExchange, the event is read only
    // after stillRuns.
    if (!stillRuns() || !attempt({need(event()->CoinCount < kMostCoins, 11780), afford({coin}, 10485)})) return;
    at<mxUIAnimation>("coinSlot").playAnimationOnce("animation2", "animation");
    GS_Operate_LimitTimeCatcherCoin_Req(uuid(), 1);
  }

  // ---- Steering
  void onYaoganMove(Vec2 pushed) {
    // The dead zone goes by the whole push, the direction by x alone: {5, 30} is longer than 20
    // and steers right, {15, 0} does nothing.
    const int way = pushed.length() <= 20 ? 0 : (pushed.x > 0) - (pushed.x < 0);
    // Drag events come in a stream; the animation is set only when the direction changes, or it
    // would start over with each of them.
    if (std::exchange(yaoganMove_, way) != way)
      stick_.setAnimation(way == 0 ? "animation" : way < 0 ? "animation2" : "animation3");
  }

  void updateYaoganMove() {
    // The limits are tested before the step of 8, so from 360 the claw can get as far as 24 and
    // 696.
    if (yaoganMove_ > 0 ? pointZhuazi_.x < 690 : yaoganMove_ < 0 && pointZhuazi_.x > 30) {
      pointZhuazi_.x += 8.f * float(yaoganMove_);
      claw_.position = pointZhuazi_;
    }
  }

  // ---- A grab
  void onBegin() {
    if (phase_ != Phase::Ready || !stillRuns() || !attempt({need(event()->CoinCount > 0, 11779)})) return;
    phase_ = Phase::Descending;
    blocker_.emplace();
    // With the stick at 0 updateYaoganMove leaves the claw alone; otherwise it would overwrite the
    // position that the actions below are moving.
    yaoganMove_ = 0;
    btnBegin_.gray = true;
    stick_.setAnimation("animation1");
    at<mxUIAnimation>("beginKnob").setAnimation("animation3");
    g_Audio.playSound("audio/sound/dw_ui_wawajikaishi.mp3");
    // This is the whole course of a miss. The claw sinks from y 370 to 100 and waits there for a
    // second still in Descending, so a hero can yet run into it. A hit stops this sequence before
    // its last call.
    claw_.run(sequence({moveTo(1.2f, pointZhuazi_ - Vec2{0, 270}), call([this] { jaws_.setAnimation("animation2"); }),
                        delay(1), call([this] { phase_ = Phase::Rising; }), moveTo(1.2f, pointZhuazi_),
                        call([this] { refreshGrab(); })}));
  }

  void updateZhuaqu() {
    const ClawBelt::qnTimeCatcherItem* const doll = belt_.hitBy(claw_.position);
    if (!doll) return;
    phase_ = Phase::Rising;
    GS_Operate_LimitTimeCatcherGrab_Req(uuid(), doll->dollsItem);
    doll->node->visible = false;
    jaws_.setAnimation("animation2");
    // The hero's place is handed over relative to the claw, so the carried figure starts where the
    // doll stood: a doll at y 0 under a claw at 150 gives -150.
    showHero(doll->dollsItem, doll->node->position - claw_.position);
    g_Audio.playSound(AudioDefine::UI_ITEM_GET);
    // Without this the sequence of onBegin would go on to its own refreshGrab, and the claw would
    // be carried off twice.
    claw_.stopActions();
    // Holding begins only when the claw is up again, so a quick answer does not cut the rise
    // short.
    claw_.run(sequence({delay(1), moveTo(1, pointZhuazi_), call([this] { phase_ = Phase::Holding; })}));
  }

  void showHero(int heroTid, Vec2 stood) {
    const HeroRow* const hero = mxHeroTable.getRecord(heroTid);
    const HeroAvatarRow* const avatar = hero ? mxHeroAvatarTable.getRecord(hero->avatarId) : nullptr;
    // Without a row there is no figure to show, but the grab and its request go on.
    if (!avatar) return;
    carried_.refreshHeroTemplateId(heroTid);
    carried_.setAnimation("pickup", true);
    carried_.visible = true;
    carried_.position = stood;
    // The taller the hero, the lower he hangs: an offset of 130 gives 40 - 104 = -64.
    carried_.run(moveTo(0.2f, {10, 40 - 0.8f * float(avatar->hudOffsetY)}, easeBack));
  }

  void refreshGrab() {
    phase_ = Phase::CarryingOff;
    // The claw leaves by the farther side, at least 660 away; from exactly 360 it goes right.
    const Vec2 chute{pointZhuazi_.x > 360 ? -300.f : 1020.f, pointZhuazi_.y};
    claw_.run(sequence({moveTo(2, chute), call([this] { openClaw(); }), moveTo(1, pointZhuazi_), delay(1),
                        call([this] { showDrops(); })}));
  }

  void openClaw() {
    jaws_.setAnimation("animation", true);
    carried_.visible = false;
  }

  void showDrops() {
    // The record has to be read before resetWawaji settles the answer.
    const auto drops = fromJson<std::vector<CatcherToken>>(::at(grabAnswer().record(), "DropList"));
    const bool hasDrops = grabAnswer().isHeld() && !drops.empty();
    if (hasDrops) showTimeCatcherAwardWnd(drops);
    claw_.after(hasDrops ? 2 : 0, [this] {
      // The reset must precede the redraw, as fill does nothing until the phase is Ready again.
      resetWawaji();
      redraw();
      stage().announce(Arrival::Told);
    });
  }

  // Brings the machine to rest from any phase, on show, on hide and after a grab. pointZhuazi_ is
  // kept, so the claw stays where the player has steered it.
  void resetWawaji() {
    claw_.stopActions();
    claw_.position = pointZhuazi_;
    openClaw();
    blocker_.reset();
    yaoganMove_ = 0;
    btnBegin_.gray = false;
    stick_.setAnimation("animation");
    at<mxUIAnimation>("beginKnob").setAnimation("animation2", true);
    grabAnswer().settle();
    phase_ = Phase::Ready;
  }

  Phase phase_ = Phase::Ready;
  // Where the claw hangs between grabs: steering changes x, while y stays at 370.
  Vec2 pointZhuazi_{360, 370};
  int yaoganMove_ = 0;
  float unstepped_ = 0;
  std::optional<TouchBlocker> blocker_;
  Node& claw_ = at("claw");
  mxUIAnimation& jaws_ = at<mxUIAnimation>("jaws");
  mxUIAnimation& carried_ = at<mxUIAnimation>("carried");
  mxUIAnimation& stick_ = at<mxUIAnimation>("stick");
  Button& btnStick_ = at<Button>("btnStick");
  Button& btnBegin_ = button("btnBegin", [this] { onBegin(); });
  ClawBelt belt_{at("dolls"), at("tread")};
  mxMoneyPanel money_{at("moneybar"), {EMoneyType::Diamond, EMoneyType::CatcherCoin}};
};

class qnTimeCatcherAwardWnd : public Wnd<qnTimeCatcherAwardWnd> {
 public:
  static constexpr WndTraits traits{.layout = "awardshow", .keep = ERetainLevel::Lv2};

  void refresh(std::vector<CatcherToken> drops) {
    std::erase_if(drops, std::not_fn(isClawToken));
    fillSlots(at("awards"), drops, [](Node& slot, const CatcherToken& token) {
      qnItem(slot).refreshOther(clawTokenIcon(token.Id), numText(token.Count));
      qnItem(slot).setNeedTip(false);
    });
    // An earlier showing may have left the window transparent and 60 higher, or still be running,
    // so everything is set back first.
    stopActions();
    opacity = 0;
    position = {};
    // The awards appear at once, stand for 0.9 s, then rise and fade for 1.5 s, after which the
    // window closes itself.
    run(sequence({fadeTo(0, 1), call([] { g_Audio.playSound(AudioDefine::UI_AWARD); }), delay(0.9f),
                  parallel({fadeTo(1.5f, 0), moveBy(1.5f, {0, 60})}), call([this] { hide(); })}));
  }
};

void showOperateTimeCatcherWnd(const std::string& uuid) {
  openWnd<qnTimeCatcherWnd>(&OperateInfo::LimitTimeCatcherList, EOperateType::LimitTimeCatcher, uuid);
}
void showTimeCatcherAwardWnd(const std::vector<CatcherToken>& drops) { openWnd<qnTimeCatcherAwardWnd>(drops); }
