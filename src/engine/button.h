// Buttons, and what is switched on and off by a tap.
//
//   auto& ok = root.at<Button>("btnOk");
//   ok.onTap([this] { confirm(); });
//   ok.setTitle(text(10014));
#pragma once
#include "engine/control.h"
#include "engine/sprite.h"

constexpr double kLongPress = 0.5;  // seconds after which a press is no tap any more

enum class ButtonState : std::uint8_t { Normal, Pressed, Disabled, Selected, Count };

class Button : public Control {
 public:
  explicit Button(std::string_view picture = {});

  void onTap(std::function<void()> handler) { on(ControlEvent::UpInside, std::move(handler)); }
  // While the button is held it taps again and again; lifting the finger taps once more.
  void repeatWhileHeld(float after = 0.3f, float every = 0.02f);

  // A state without a picture, a title or a text style of its own shows those of the normal one.
  void setPicture(std::string_view path, ButtonState state = ButtonState::Normal);
  void setTitle(std::string_view title, ButtonState state = ButtonState::Normal);
  void setTitleStyle(const TextStyle& style, ButtonState state = ButtonState::Normal);
  const std::string& title(ButtonState state = ButtonState::Normal) const;
  const TextStyle& titleStyle(ButtonState state = ButtonState::Normal) const;
  // Made at the first call, and by setTitle.
  Label& titleLabel();
  bool hasTitle() const { return title_ != nullptr; }

  void setSelected(bool selected);
  bool isSelected() const { return selected_; }
  // Looks disabled but answers, such as a button whose tap says why it can't be used yet.
  void setGray(bool gray);
  bool isGray() const { return gray_; }

  // Pressed, the face sinks onto its edge when there is a picture for that; else the button shrinks a little.
  float sink = 6;
  float pressedScale = 0.94f;  // 1: nothing shrinks

  // Without a deed it is a picture: it neither sinks nor clicks, and what lies below it gets the touch.
  bool onTouchBegan(const Touch& touch) override;
  void update(float seconds) override;

 protected:
  void stateChanged() override;
  void draw(Canvas& canvas, const Paint& paint) override;

 private:
  struct Look {
    Ref<Picture> picture;
    std::optional<std::string> title;
    std::optional<TextStyle> style;
  };
  Look& look(ButtonState state) { return looks_[size_t(state)]; }
  const Look& look(ButtonState state) const { return looks_[size_t(state)]; }
  ButtonState state() const;
  void zoom(bool in);

  std::array<Look, size_t(ButtonState::Count)> looks_;
  Ref<Label> title_;
  bool zoomed_ = false;
  Vec2 unzoomed_;
  bool selected_ = false, gray_ = false;
  float repeatAfter_ = 0, repeatEvery_ = 0;
  float untilRepeat_ = 0;
};

// A tick or a switch, with its title beside it. `onChange` gets the new state; `set` changes it without a call.
class CheckBox : public Button {
 public:
  CheckBox();
  void setMarks(std::string_view off, std::string_view on);
  void onChange(std::function<void(bool)> handler) { onChange_ = std::move(handler); }
  bool isOn() const { return isSelected(); }
  void set(bool on) { setSelected(on); }
  bool hasDeed() const override { return true; }

 protected:
  void tapped() override;
  void stateChanged() override;

 private:
  Ref<Sprite> mark_;
  Ref<Picture> off_, on_;
  std::function<void(bool)> onChange_;
};
