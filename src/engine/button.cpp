/*
 * Shows a button in one of its states and turns touches into taps. Setters such as setSelected()
 * change what state() reads and then call stateChanged(), which brings the title, the sinking face
 * and the shrinking up to date; draw() asks for the state again at each frame. The normal picture
 * is the ground of the box, while the other states keep theirs in looks_. A check box adds a mark
 * that follows the selected state.
 */
#include "engine/button.h"

#include "engine/pictures.h"
#include "engine/sprite.h"

Button::Button(std::string_view picture) {
  if (!picture.empty()) setPicture(picture);
}

// --- Looks

void Button::setPicture(std::string_view path, ButtonState state) {
  if (state == ButtonState::Normal)
    setGround(path);
  else
    look(state).picture = path.empty() ? nullptr : ::picture(path);
}

void Button::setTitle(std::string_view title, ButtonState state) {
  look(state).title = title;
  titleLabel();
  stateChanged();
}

void Button::setTitleStyle(const TextStyle& style, ButtonState state) {
  look(state).style = style;
  titleLabel();
  stateChanged();
}

const std::string& Button::title(ButtonState state) const {
  static const std::string none;
  const Look& own = look(state);
  // Falls back one step at most: title() without an argument asks for Normal, which ends in its
  // own title or the empty one.
  return own.title ? *own.title : state == ButtonState::Normal ? none : title();
}

const TextStyle& Button::titleStyle(ButtonState state) const {
  static const TextStyle plain;
  const Look& own = look(state);
  return own.style ? *own.style : state == ButtonState::Normal ? plain : titleStyle();
}

Label& Button::titleLabel() {
  if (!title_) {
    title_ = make<Label>();
    title_->fit(0);
    addChild(title_);
  }
  return *title_;
}

// The order decides: gray wins over selected, and a selected button shows neither as disabled nor
// as pressed.
ButtonState Button::state() const {
  if (gray_) return ButtonState::Disabled;
  if (selected_) return ButtonState::Selected;
  if (!isEnabled()) return ButtonState::Disabled;
  return isPressed() ? ButtonState::Pressed : ButtonState::Normal;
}

void Button::setSelected(bool selected) {
  selected_ = selected;
  stateChanged();
}

void Button::setGray(bool on) {
  gray_ = on;
  gray = on && !look(ButtonState::Disabled).picture;
  stateChanged();
}

void Button::stateChanged() {
  const ButtonState now = state();
  if (title_) {
    title_->setStyle(titleStyle(now));
    title_->setText(title(now));
  }
  const bool sinks = look(ButtonState::Pressed).picture != nullptr;
  shiftChildren({0, now == ButtonState::Pressed && sinks ? -sink : 0});
  if (!sinks) zoom(isPressed());
}

void Button::draw(Canvas& canvas, const Paint& paint) {
  const auto& picture = look(state()).picture;
  if (!picture) return Box::draw(canvas, paint);
  // It may be higher than the normal one, as the tab that is chosen is.
  const float higher = ground() && ground()->size.h > 0 ? picture->size.h / ground()->size.h : 1;
  drawGround(canvas, paint, *picture, {0, 0, size.w, size.h * higher}, color);
}

void Button::zoom(bool in) {
  // unzoomed_ is taken once for each press, so repeated calls don't shrink twice: a scale of 1
  // goes to 0.94 and back to 1.
  if (in == zoomed_ || (in && pressedScale == 1)) return;
  zoomed_ = in;
  if (in) unzoomed_ = scale;
  scale = in ? unzoomed_ * pressedScale : unzoomed_;
}

// --- Held down

bool Button::onTouchBegan(const Touch& touch) {
  untilRepeat_ = repeatAfter_;
  return (hasDeed() || !isEnabled()) && Control::onTouchBegan(touch);
}

void Button::repeatWhileHeld(float after, float every) {
  repeatAfter_ = after;
  repeatEvery_ = every;
  startUpdates();
}

// As often on a device with few frames as on one with many.
void Button::update(float seconds) {
  if (repeatAfter_ <= 0) return;
  if (!isPressed()) untilRepeat_ = repeatAfter_;
  // A slow frame can answer several times: with 0.01 s left, 0.04 s gone and a tap every 0.02 s,
  // it taps at -0.03 and at -0.01, then stops at 0.01. repeatEvery_ must be above 0, or the loop
  // wouldn't end while the button is held.
  for (untilRepeat_ -= seconds; untilRepeat_ <= 0 && isPressed(); untilRepeat_ += repeatEvery_)
    answer(ControlEvent::UpInside);
}

// --- Switches

CheckBox::CheckBox() : mark_(make<Sprite>()) {
  addChild(mark_);
  gap.x = 10;
}

void CheckBox::setMarks(std::string_view off, std::string_view on) {
  off_ = picture(off);
  on_ = picture(on);
  stateChanged();
}

void CheckBox::stateChanged() {
  Button::stateChanged();
  mark_->setPicture(isOn() ? on_ : off_);
}

void CheckBox::tapped() {
  setSelected(!isSelected());
  // The handler may drop this box or set another onChange_: the reference and the copy keep both
  // alive until the end.
  const Ref<Node> self(this);
  if (const auto changed = onChange_) changed(isOn());
  raise(ControlEvent::ValueChanged);
}
