// The hall of the player's guild: how it stands, and the ways to all that members do.
#include "engine/label.h"
#include "gamebase/base_wnd.h"
#include "gamecore/player/function_unlock.h"
#include "gamecore/player/new_tag_handler.h"
#include "gamecore/player/self_role.h"
#include "gamecore/social/chat_handler.h"
#include "gamecore/social/chat_record.h"
#include "gamelogic/chat/screens.h"
#include "gamelogic/common/money_item.h"
#include "gamelogic/guild/parts.h"
#include "gamelogic/guild/screens.h"
#include "gamelogic/guild_activities/screens.h"
#include "gamelogic/shop/screens.h"

namespace {
// What the guild's level opens.
struct HallActivity {
  // Node name in the layout. The activity's red point is looked up as a child named "point" under
  // it.
  const char* button;
  ElegionFuncType func;
  void (*show)();
  // Tells whether the red point is lit. It is a pointer to a method, called on myLegion() each
  // time, so it sees the current state.
  bool (mxLegionHandler::*waits)() const;
};
// The constructor, onSecond and showState all loop over this table. A new row therefore needs its
// button, with a "point" inside, in the layout.
constexpr HallActivity kHallActivities[] = {
    {"btnRolling", ElegionFuncType::Rolling, showLegionRolling, &mxLegionHandler::hasRedPointRolling},
    {"btnDinner", ElegionFuncType::Dinner, showLegionDinner, &mxLegionHandler::hasRedPointParty},
    {"btnBoss", ElegionFuncType::Boss, showLegionBossWnd, &mxLegionHandler::hasRedPointBoss}};

// A func that is not in the table opens nothing. The lock is tested last, so its tip appears only
// for a known activity and a player who is in a guild.
void openHallActivity(int func) {
  for (const HallActivity& activity : kHallActivities)
    if (activity.func == func && myLegion().isJoinedLegion() && !mxFunHelper.isLegionLockAndTip(func)) activity.show();
}
}  // namespace

class qnLegionWnd : public Wnd<qnLegionWnd> {
 public:
  static constexpr WndTraits traits{.layout = "legion", .full = true};

  qnLegionWnd() {
    for (const HallActivity& activity : kHallActivities)
      button(activity.button, [func = activity.func] { openHallActivity(func); });
    button("btnDonate", showLegionDonateWnd);
    button("btnShop",
           [] { attempt({unlocked(EFuncType::Shop3)}, [] { showShopWnd(EShopType::Shop3, EMoneyType::Legion); }); });
    button("btnChat", [] { onChat(EChatType::ELegion); });
    for (const char* name : {"btnManage", "btnEmblem"}) button(name, [] { showLegionMenuWnd(); });
    setUpNotice();
    whileShown({Event_LegionDetailAck}, [this] { showState(); });
  }

  void refresh(int func) {
    showState();
    // Taken and cleared even when func is given, so that a wish is used once and does not come
    // back at a later opening. The argument wins: with func 0 and Boss wanted, the boss opens;
    // with Dinner given, the dinner opens and the wish is dropped.
    const int wanted = std::exchange(myLegion().wantedActivity, 0);
    if (!func) func = wanted;
    if (func == ElegionFuncType::Rolling)
      after(0.5f, [] { openHallActivity(ElegionFuncType::Rolling); });
    else
      openHallActivity(func);
  }

  void onSecond() override {
    for (const HallActivity& activity : kHallActivities)
      at(activity.button).at("point").visible = (myLegion().*activity.waits)();
    at("btnDonate/point").visible = myLegion().hasRedPointDonate();
    at("btnManage/point").visible = myLegion().hasRedLegionApply();
    at("btnChat/point").visible = g_Self->kChatHandler->hasRedPoint();
  }

 private:
  void onShow() override { g_Self->kNewTagHandler->setStateValue(ENewTagType::Legion, NEWTAG_STATE_OPENED); }
  // Closes the notice too, since its timer may be stopped here before it could do so.
  void onHide() override {
    stopActions();
    bubble_.visible = false;
  }

  // A member reads the notice while he holds the button, and for a while after a tap; an officer goes to where it is
  // written.
  void setUpNotice() {
    // This runs on a release inside the button. Held for 2 seconds and let go, the bubble is seen
    // for about 5 in all.
    Button& notice = button("btnNotice", [this] {
      if (myLegion().isOfficer()) return showLegionMenuWnd();
      bubble_.run(sequence({delay(3), ::hide()}));
    });
    // A new press first stops the running countdown, which would otherwise hide the bubble while
    // it is being read.
    notice.on(ControlEvent::Down, [this] {
      bubble_.stopActions();
      bubble_.visible = !myLegion().isOfficer();
    });
    // These ends of a press bring no tap and so start no countdown; the bubble has to be hidden
    // here.
    for (const ControlEvent end : {ControlEvent::UpOutside, ControlEvent::Cancel})
      notice.on(end, [this] { bubble_.visible = false; });
  }

  void showState() {
    for (const HallActivity& activity : kHallActivities)
      at(activity.button).visible = !mxFunHelper.isLegionLockNoTip(activity.func);
    at("btnChat").visible = !mxFunHelper.isLockNoTip(EFuncType::Chat);
    // Sets the red points now, without waiting for the next second.
    onSecond();
    // The buttons above need no guild detail, but everything below reads it. Event_LegionDetailAck
    // calls this method again once it has come.
    if (!myLegion().legionDetail) return;
    showLegionName(at("head"), myLegionBase());
    showLegionLevel(at("level"));
    at<Label>("lbMembers").setText(text(10400) + memberCountText(myLegionBase()));
    bubble_.at<Label>("lbNotice").setText(legionNotice());
  }

  Node& bubble_ = at("bubble");
  mxMoneyPanel money_{at("money"), {EMoneyType::Diamond, EMoneyType::Legion}};
};

void showLegionSceneWnd(int func) { openWnd<qnLegionWnd>(func); }
