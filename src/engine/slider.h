// A knob on a bar: the player drags it, or taps where it shall go.
//
//   auto& music = root.at<Slider>("sldMusic");
//   music.setRange(0, 100);
//   music.setValue(volume);
//   music.onChange([this](float value) { setVolume(value); });
#pragma once
#include "engine/control.h"

class Slider : public Control {
 public:
  Slider() { keepsTouch = true; }

  void setPictures(std::string_view track, std::string_view fill, std::string_view knob);
  float thickness = 26;  // of the bar; the knob may be larger
  void setRange(float least, float most);
  // Kept within the range; `onChange` hears only of what the player does.
  void setValue(float value);
  float value() const { return value_; }
  void onChange(std::function<void(float)> handler) { onChange_ = std::move(handler); }

  bool onTouchBegan(const Touch& touch) override;
  void onTouchMoved(const Touch& touch) override;

 protected:
  void draw(Canvas& canvas, const Paint& paint) override;

 private:
  void follow(const Touch& touch);

  Ref<Picture> track_, fill_, knob_;
  float least_ = 0, most_ = 100, value_ = 0;
  std::function<void(float)> onChange_;
};
