// Drives a label as a countdown: once a second the time that is left, then a resting text.
//
//   mxTimeLabel& countdown = mxTimeLabel::create(label, getStringTable(10021));
//   countdown.start(secondsLeft);
#pragma once
#include <functional>
#include <string>

#include "engine/label.h"

// Lives in its label and goes with it.
class mxTimeLabel final : public Node {
 public:
  static mxTimeLabel& create(Label& label, std::string normalTip, std::string followTimeingTip = "",
                             bool showMS = false, std::string preTimeingTip = "");

  void start(double seconds);
  void clear();
  // Stands still on this text until the next start.
  void setSpecialString(std::string text);
  void setSpecialColor(Color color) { label_.setFill(color); }
  // Hours and minutes, and minutes and seconds in the last minute.
  void setAutoMS(bool autoMS) { autoMS_ = autoMS; }
  // Called once when the time is up; it may remove the label.
  void setCustomCallback(std::function<void()> callback) { callback_ = std::move(callback); }

  void update(float seconds) override;

 private:
  explicit mxTimeLabel(Label& label) : label_(label) {}
  template <class T, class... Args>
  friend Ref<T> make(Args&&... args);
  void refresh();
  std::string timeText() const;

  Label& label_;
  std::string normalTip_, before_, after_;
  bool showMS_ = false, autoMS_ = false, stopUpdate_ = false;
  double countdown_ = 0, startCountdown_ = 0, startCdTime_ = 0;
  std::function<void()> callback_;
};
