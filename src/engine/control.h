// What the player presses, types into or drags. Controls are boxes: a button may hold a picture and a text side by
// side.
#pragma once
#include <array>
#include <functional>

#include "engine/box.h"

enum class ControlEvent : std::uint8_t {
  Down,
  DragInside,
  DragOutside,
  DragEnter,
  DragExit,
  UpInside,
  UpOutside,
  Cancel,  // something else has taken the touch: a list, another finger, a call
  ValueChanged,
  Count
};

class Control : public Box {
 public:
  Control();

  void on(ControlEvent event, std::function<void()> handler) { handlers_[size_t(event)] = std::move(handler); }
  // A disabled control takes touches without answering them.
  bool isEnabled() const { return enabled_; }
  void setEnabled(bool enabled);
  int soundTag = 0;
  // Something happens when it is touched.
  virtual bool hasDeed() const;
  // Where the finger is or was last, in the frame's coordinates.
  const Touch& touch() const { return touch_; }
  // What stands beside it in its box is its name: touched there, it answers as well.
  bool named = false;
  bool covers(Vec2 world) const override;
  // A touch that moves farther is no tap any more; 0: as long as it stays on the control.
  float tapTolerance = 0;

  // Sees every event of every control, before its own handler: this is how controls get their sounds.
  using Hook = std::function<void(Control&, ControlEvent)>;
  static void setHook(Hook hook);

  bool onTouchBegan(const Touch& touch) override;
  void onTouchMoved(const Touch& touch) override;
  void onTouchEnded(const Touch& touch) override;
  void onTouchCancelled() override;
  bool fillsBox() const override { return false; }

 protected:
  void raise(ControlEvent event);
  void answer(ControlEvent event);       // the handler alone
  bool isHeld() const { return held_; }  // a finger is on it
  bool isPressed() const { return held_ && inside_; }
  virtual void stateChanged() {}
  virtual void tapped() {}  // before anybody hears of it

 private:
  bool isTap(const Touch& touch) const;
  void release(ControlEvent event);

  std::array<std::function<void()>, size_t(ControlEvent::Count)> handlers_;
  Touch touch_;
  bool enabled_ = true, held_ = false, inside_ = false;
};
