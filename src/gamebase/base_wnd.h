// Every screen and popup is a window: a class with its traits, its controls by their names in the layout, and a
// `refresh` that fills them. A control named "btnClose" closes it.
//
//   class qnLockTipWnd : public Wnd<qnLockTipWnd> {
//    public:
//     static constexpr WndTraits traits{.layout = "locktip", .keep = ERetainLevel::Lv2, .popIn = true};
//     void refresh(EFuncType func);
//
//    private:
//     Label& name_ = at<Label>("name");
//     Button& btnOk_ = button("btnOk", [this] { hide(); });
//   };
//
//   void showLockTipWnd(EFuncType func) { openWnd<qnLockTipWnd>(func); }
//
// An opener says what the window is about: an id, a mode. Prices, counts and limits it reads by itself, in a function
// without arguments that it also calls whenever the player's state changes; what he has chosen there stays:
//
//   whileShown({Event_Update_Data}, [this] { showPrices(); });
//
// There is one window of a class at a time. It is made at its first opening, hidden and shown many times, and freed
// some time after it was hidden (see `keep`) or with its scene.
#pragma once
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/button.h"
#include "gamebase/events.h"
#include "gamebase/types.h"

struct WndTraits {
  const char* layout = nullptr;  // a file of res/layout; nothing for a window that builds itself
  // How long a hidden window stays: Lv1 not at all, Lv2 for 30 seconds, Lv3 as long as the scene.
  ERetainLevel keep = ERetainLevel::Lv3;
  bool modal = true;  // takes every touch from what lies below
  bool full = false;  // covers the screen: nothing below is drawn
  bool back = true;   // the back key closes it; what is neither modal nor closed by it only floats by
  // A popup: its panel jumps at the player whenever it opens, and a touch beside it closes it, unless it stays.
  bool popIn = false, stays = false;
};

class mxBaseWnd : public Node {
 public:
  mxBaseWnd(std::string winName, const WndTraits& traits);

  const std::string& winName() const { return name; }
  const WndTraits& wndTraits() const { return traits_; }
  bool isShow() const { return isShow_; }
  double lastHideTime() const { return lastHideTime_; }

  void show();  // on top of all others, also when it is shown already; takes touches once it has been seen
  void hide();
  // The window is gone for everybody at once; the object lives to the end of the frame, since its own handler may be
  // what frees it.
  void freeDestroy();

  // Runs once, when the window is next hidden; never if it is freed before.
  void setHideCallback(std::function<void()> then) { hideCB_ = std::move(then); }
  // `wnd` is not seen until this window is hidden.
  void setPrevWnd(mxBaseWnd* wnd);

  virtual void onFrameUpdate(float /*dt*/) {}  // every frame while it is shown; real seconds
  virtual void onSecond() {}                   // the same, once a second
  virtual void onBackspace() { hide(); }
  virtual void onOutside() { onBackspace(); }  // a touch beside the panel of a popup
  virtual void onRestoreRender() {}            // it is drawn again after a window above had covered it

 protected:
  virtual void onShow() {}
  virtual void onHide() {}

  // Lasts as long as the window, shown or not.
  template <class F>
  void registerEvent(GameEvent event, F handler) {
    events_.push_back(g_GameEventMgr.registerEvent(event, std::move(handler)));
  }
  template <class F>
  void registerEvents(std::initializer_list<GameEvent> events, const F& handler) {
    for (const GameEvent event : events) registerEvent(event, handler);
  }
  // The same, heard only while the window is shown: its opener fills it anyway.
  template <class F>
  void whileShown(std::initializer_list<GameEvent> events, F handler) {
    registerEvents(events, [this, handler](const EventParams& params) {
      if (!isShow()) return;
      if constexpr (std::is_invocable_v<F, const EventParams&>)
        handler(params);
      else
        handler();
    });
  }

  Button& button(std::string_view path, std::function<void()> onTap);
  void closeOutside(Node& panel);  // for other windows: a touch that begins and ends outside it does the same

 private:
  friend class WndList;
  bool floatsBy() const { return !traits_.modal && !traits_.back; }
  const WndTraits& traits_;
  std::vector<EventToken> events_;
  std::function<void()> hideCB_;
  Ref<mxBaseWnd> prevWnd_;
  double lastHideTime_;
  bool isShow_ = false, wasCovered_ = false;
};

// The windows that exist, and those that are shown.
class WndList {
 public:
  // Where windows open from now on.
  void setScene(Ref<Node> scene) { scene_ = std::move(scene); }
  Node* scene() const { return scene_.get(); }

  void insertExistWinTable(Ref<mxBaseWnd> wnd) { existing_.push_back(std::move(wnd)); }
  mxBaseWnd* findExistWin(std::string_view winName) const;
  bool isShown(std::string_view winName) const;  // and not kept out of sight by another window
  // In the order in which they were last shown: the last one is on top.
  const std::vector<Ref<mxBaseWnd>>& shown() const { return shown_; }
  mxBaseWnd* top() const { return shown_.empty() ? nullptr : shown_.back().get(); }

  void updateExistWinTable(float dt);  // the frame hooks
  void checkTopFullWnd();              // leaves out of drawing what a full window covers
  void checkFreeLowLevelWnd();         // frees what has been hidden long enough

  void hide(std::string_view winName);  // if it is shown
  void hideAllWnd(const mxBaseWnd* keep = nullptr);
  void freeAllExistWin();
  void clickBackSDK();  // the back key: the top window answers, or nobody; what floats by is not asked

 private:
  friend class mxBaseWnd;
  mxBaseWnd* front() const;  // the top one that doesn't just float by
  Ref<Node> scene_;
  std::vector<Ref<mxBaseWnd>> existing_, shown_, freed_;
};

extern WndList& g_Windows;

// A panel jumps at the player, in the blink of an eye; not while the tutorial guides.
void setScaleAnim(Node& panel);
// False until the end of the frame: for screens that open again what the player has just seen.
inline bool g_EnableWndScaleAnim = true;
// The nodes appear one after the other, `step` seconds apart.
void setShowNodesAnim(const std::vector<Node*>& nodes, float step);

namespace wnd_detail {
// "qnLockTipWnd", from what the compiler calls a function of that class.
constexpr std::string_view className(std::string_view function) {
  function.remove_prefix(function.find("W = ") + 4);
  const std::string_view name = function.substr(0, function.find_first_of(";]"));
  return name.substr(name.rfind(':') + 1);
}
template <class W>
constexpr std::string_view winNameOf() {
  return className(__PRETTY_FUNCTION__);
}
}  // namespace wnd_detail

// `Base` is another base than the plain one, such as the one with tabs.
template <class W, class Base = mxBaseWnd>
class Wnd : public Base {
 protected:
  Wnd() : Base(std::string(wnd_detail::winNameOf<W>()), W::traits) {}
};

// The window of a class, shown or not; nothing when it has not been made or is gone.
template <class W>
W* findWnd() {
  return static_cast<W*>(g_Windows.findExistWin(wnd_detail::winNameOf<W>()));
}
template <class W>
W& findOrMakeWnd() {
  if (W* known = findWnd<W>()) return *known;
  const auto fresh = make<W>();
  g_Windows.insertExistWinTable(fresh);
  return *fresh;
}
template <class W>
bool isWndShown() {
  const W* known = findWnd<W>();
  return known && known->isShow();
}
template <class W>
void hideWnd() {
  if (W* known = findWnd<W>()) known->hide();
}

// Finds or makes the window and shows it on top.
template <class W>
W& showWnd() {
  W& wnd = findOrMakeWnd<W>();
  wnd.show();
  return wnd;
}
// The same, and fills it.
template <class W, class... Args>
W& openWnd(Args&&... args) {
  W& wnd = showWnd<W>();
  if constexpr (sizeof...(Args) > 0 || requires { wnd.refresh(); }) wnd.refresh(std::forward<Args>(args)...);
  return wnd;
}
