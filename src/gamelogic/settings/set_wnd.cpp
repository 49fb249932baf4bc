// The player's profile and settings. Its first tab leads to the three others, and they lead back to it.
#include <array>

#include "gamebase/base_wnd.h"
#include "gamebase/native.h"
#include "gamebase/text.h"
#include "gamecore/events/activity_handler.h"
#include "gamecore/main_scene.h"
#include "gamecore/player/self_role.h"
#include "gamecore/rule_types.h"
#include "gamelogic/common/money_item.h"
#include "gamelogic/notices/screens.h"
#include "gamelogic/settings/screens.h"
#include "gamelogic/settings/set_tab.h"
#include "gamelogic/shop/screens.h"

// The tabs do the drawing; this window decides which one is visible and passes events and seconds
// on to that one alone.
class qnSetWnd : public Wnd<qnSetWnd> {
 public:
  static constexpr WndTraits traits{.layout = "set", .full = true};

  qnSetWnd() {
    // On any other tab the button leads back to the first one; only from there does it close the
    // window.
    button("btnClose", [this] { currTab_ == ESetTab::Info ? hide() : selectTab(ESetTab::Info); });
    button("btnSound", [this] { selectTab(ESetTab::Music); });
    button("btnAccount", [] { showAccountAwardWnd(); });
    button("btnCode", [] { showCodeWnd(); });
    button("btnHelp", [] { showRuleWnd(RuleType_HeadFrame); });
    // One handler serves all of these events, so the open tab is redrawn whichever of them comes.
    registerEvents({Event_Update_BaseInfo, Event_Update_Data, Event_Bag_HeadFrameActive_Ack,
                    Event_Bag_PlayerStyleActive_Ack, Event_Activity_Ack, Event_BindAward_Ack},
                   [this] { onDataUpdateAck(); });
  }

  void refresh(int tab) {
    selectTab(tab);
    refreshAccountPoint();
  }
  void onSecond() override { current().onSecond(); }

 private:
  void selectTab(int tab) {
    // Has to come before current(), which finds the tab through currTab_.
    currTab_ = tab;
    for (int other = ESetTab::Info; other <= ESetTab::Music; ++other) layer(other).visible = other == tab;
    current().refresh();
    at("bottomBar").visible = tab == ESetTab::Info;
    at("btnCode").visible = !g_TSCheck;
    at("btnHelp").visible = tab == ESetTab::HeadFrame;
    at<Label>("lbTitle").setText(text(tab == ESetTab::Music ? 11603 : 11604));
  }

  void onDataUpdateAck() {
    // Nothing is drawn while the window is hidden; refresh() catches up when it is opened again.
    if (!isShow()) return;
    current().onDataUpdate();
    refreshAccountPoint();
  }

  void refreshAccountPoint() { at("btnAccount/point").visible = g_Self->kActivityHandler->hasAccountBindNotify(); }
  Node& layer(int tab) { return at("layer" + numText(tab)); }
  // ESetTab starts at 1 and the array at 0, so Music, which is 4, sits in slot 3. at() throws for
  // a number outside the four.
  SetTab& current() { return *tabs_.at(size_t(currTab_) - 1); }

  int currTab_ = ESetTab::Info;
  // The order must follow ESetTab, as current() goes by position. The tabs may keep hold of this
  // window because it owns them.
  const std::array<std::unique_ptr<SetTab>, 4> tabs_{
      createInfo(layer(ESetTab::Info), [this](int tab) { selectTab(tab); }), createHead(layer(ESetTab::Head)),
      createHeadFrame(layer(ESetTab::HeadFrame)), createSetMusic(layer(ESetTab::Music), *this)};
  mxMoneyPanel money_{at("moneyBar"), {EMoneyType::Diamond, EMoneyType::Gold}};
};

void showSetWnd(int tab) { openWnd<qnSetWnd>(tab); }
