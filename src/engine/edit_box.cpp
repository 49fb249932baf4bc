/*
 * Edits text as a row of characters with a caret, and shows it through a label that slides inside
 * a clipped field. Typed text, pasted text and deletions end in edit, which stores the characters,
 * their UTF-8 form and the caret together before it tells the handlers. refresh rebuilds the label
 * and the mark from that state, so whatever changes text, caret or styles must call it. The caret
 * may never exceed the number of characters, since shownCharacters inserts at it and refresh
 * indexes with it.
 */
#include "engine/edit_box.h"

#include <SDL_clipboard.h>
#include <SDL_keyboard.h>
#include <SDL_stdinc.h>

#include <algorithm>
#include <cmath>

#include "engine/clock.h"
#include "engine/pictures.h"
#include "engine/stage.h"
#include "engine/window.h"

namespace {
constexpr char32_t kDot = U'●';  // for each letter of a password

std::u32string decoded(std::string_view text) {
  std::u32string characters;
  while (!text.empty()) characters += nextCharacter(text);
  return characters;
}
std::string encoded(std::u32string_view characters) {
  std::string text;
  for (const char32_t character : characters) appendUtf8(text, character);
  return text;
}

// Pasted texts bring signs that nobody sees, and that turn round or break up whatever they come to stand in.
bool isControlSign(char32_t c) {
  const auto isWithin = [c](char32_t first, char32_t last) { return c >= first && c <= last; };
  return c < U' ' || isWithin(0x7f, 0x9f) || isWithin(0x2028, 0x202e) || isWithin(0x2066, 0x2069);
}

Rect placeOf(const Node& mark) {
  const Vec2 low = mark.worldOf({}), high = mark.worldOf({mark.size.w, mark.size.h});
  return {low.x, low.y, high.x - low.x, high.y - low.y};
}
}  // namespace

EditBox::EditBox() {
  field_->clips = true;
  label_->anchor = {0, 1};
  label_->setAlign(Align::Left);
  mark_->color = rgb(0xd98a12);
  mark_->visible = false;
  addChild(field_);
  field_->addChild(label_);
  field_->addChild(mark_);
  startUpdates();
}

void EditBox::setText(std::string_view text) {
  characters_ = decoded(text);
  // The limit counts characters, not bytes.
  if (maxLength_ > 0 && characters_.size() > maxLength_) characters_.resize(maxLength_);
  text_ = encoded(characters_);
  caret_ = characters_.size();
  refresh();
}

void EditBox::setPlaceholder(std::string text) {
  placeholder_ = std::move(text);
  refresh();
}

void EditBox::setMaxLength(size_t characters) {
  maxLength_ = characters;
  setText(text_);
}

void EditBox::setPassword(bool hidden) {
  password_ = hidden;
  refresh();
}

void EditBox::setMultiLine(bool multiLine) {
  multiLine_ = multiLine;
  refresh();
}

void EditBox::setStyles(const TextStyle& text, const TextStyle& placeholder) {
  textStyle_ = text;
  placeholderStyle_ = placeholder;
  refresh();
}

void EditBox::setFocusedGround(std::string_view path) { focusedGround_ = picture(path); }
void EditBox::setErrorGround(std::string_view path) { errorGround_ = picture(path); }

// --- Typing

void EditBox::edit(std::u32string next, size_t caret) {
  characters_ = std::move(next);
  caret_ = caret;
  text_ = encoded(characters_);
  // Typing takes back the mark of an error; setText leaves it.
  wrong_ = false;
  refresh();
  // A handler may let go of the box while ValueChanged is still to be raised.
  const Ref<Node> self(this);
  if (const auto changed = onChange_) changed();
  raise(ControlEvent::ValueChanged);
}

void EditBox::onText(std::string_view text) {
  composed_.clear();
  std::u32string added = decoded(text);
  std::erase_if(added, [this](char32_t c) { return isControlSign(c) && !(multiLine_ && c == U'\n'); });
  // With a limit of 10 and 8 characters there, 5 new ones are cut to 2. The inner min keeps the
  // subtraction from going below zero when the box is over its limit.
  if (maxLength_ > 0) added.resize(std::min(added.size(), maxLength_ - std::min(maxLength_, characters_.size())));
  // The composed text was cleared above, so the label must be renewed even if nothing is added.
  if (added.empty()) return refresh();
  std::u32string next = characters_;
  edit(next.insert(caret_, added), caret_ + added.size());
}

void EditBox::onComposing(std::string_view text) {
  composed_ = decoded(text);
  refresh();
}

void EditBox::onKey(Key key) {
  std::u32string next = characters_;
  switch (key) {
    case Key::Backspace:
      if (caret_ > 0) edit(next.erase(caret_ - 1, 1), caret_ - 1);
      break;
    case Key::Delete:
      if (caret_ < next.size()) edit(next.erase(caret_, 1), caret_);
      break;
    case Key::Left:
      caret_ -= caret_ > 0;
      break;
    case Key::Right:
      caret_ += caret_ < next.size();
      break;
    case Key::Home:
      caret_ = 0;
      break;
    case Key::End:
      caret_ = next.size();
      break;
    case Key::Paste:
      if (char* pasted = SDL_GetClipboardText()) {
        onText(pasted);
        SDL_free(pasted);
      }
      break;
    case Key::Enter:
      if (multiLine_) return onText("\n");
      const Ref<Node> self(this);
      // The focus goes first, so that the handler can give it to another box.
      if (!typesOn_) stage().setFocus(nullptr);
      if (const auto done = onDone_) done();
      return;
  }
  refresh();
}

void EditBox::tapped() {
  stage().setFocus(this);
  // Unfinished text is dropped first: with it, the places below would count characters that caret_
  // doesn't.
  onComposing({});
  const Vec2 at = label_->localOf(touch().at), fromTop{at.x, label_->size.h - at.y};
  const std::vector<Vec2> places = caretPlaces();
  const float line = lineHeight(shownStyle().font, shownStyle().size);
  const auto distance = [&](Vec2 place) {
    return std::abs(place.y + line / 2 - fromTop.y) * 100 + std::abs(place.x - fromTop.x);  // the line first
  };
  caret_ = size_t(std::ranges::min_element(places, {}, distance) - places.begin());
  refresh();
  openKeyboard(placeOf(*mark_));  // it may have been put away
}

void EditBox::onFocus(bool focused) {
  focused_ = focused;
  composed_.clear();
  refresh();
  // After refresh, since the keyboard is told where the mark stands now.
  focused ? openKeyboard(placeOf(*mark_)) : SDL_StopTextInput();
}

// --- Looks

TextStyle EditBox::shownStyle() const {
  TextStyle style = textStyle_;
  if (password_) style.size *= 0.7f;  // dots are as large as a letter can be
  return style;
}

std::u32string EditBox::shownCharacters() const {
  std::u32string shown = characters_;
  shown.insert(caret_, composed_);
  return password_ ? std::u32string(shown.size(), kDot) : shown;
}

// Where each letter begins, and the last one ends: to the right and downwards from the upper left of the text.
std::vector<Vec2> EditBox::caretPlaces() const {
  const std::u32string all = shownCharacters();
  if (all.empty()) return {{0, 0}};
  std::vector<Vec2> places;
  const TextStyle style = shownStyle();
  const float height = lineHeight(style.font, style.size);
  Vec2 at;
  const auto pass = [&] {
    places.push_back(at);
    at.x += advance(style.font, style.size, all[places.size() - 1]);
  };
  for (const TextLine& line : label_->lines()) {
    at.x = 0;
    for (size_t i = 0; i < line.characters.size() && places.size() < all.size(); ++i) pass();
    // Lines leave out the blanks and the break at their end.
    while (places.size() < all.size() && all[places.size()] == U' ') pass();
    if (places.size() < all.size() && all[places.size()] == U'\n') places.push_back(at);
    at.y += height;
  }
  at.y -= height;
  places.resize(all.size() + 1, at);
  return places;
}

void EditBox::refresh() {
  const std::string shown = encoded(shownCharacters());
  const bool empty = shown.empty();
  label_->setStyle(empty ? placeholderStyle_ : shownStyle());
  label_->wrap(multiLine_ ? field_->size.w : 0);
  label_->setText(empty ? placeholder_ : shown);
  const float line = lineHeight(shownStyle().font, shownStyle().size);
  // Unfinished text stands at the caret, so the mark comes after it.
  const Vec2 caret = caretPlaces()[caret_ + composed_.size()];
  const Size room = field_->size;
  // The text moves so that the place where it is typed stays in view.
  const float shift = std::max(0.f, caret.x + 4 - room.w), lift = std::max(0.f, caret.y + line - room.h);
  // In a field 60 high with lines of 30, a caret on the third line gives a lift of 60 + 30 - 60 =
  // 30 and a top of 90, so that this line just fits at the bottom. A single line is centred
  // instead.
  const float top = multiLine_ ? room.h + lift : (room.h + line) / 2;
  label_->position = {-shift, top};
  mark_->size = {3, line * 0.8f};
  mark_->position = {caret.x - shift, top - caret.y - line * 0.9f};
}

void EditBox::takeSize(Size given) {
  Place& place = field_->place();
  place.left = padding.left;
  place.right = padding.right;
  place.top = padding.top;
  place.bottom = padding.bottom;
  Control::takeSize(given);
  // Last, since wrapping and sliding depend on the field's size.
  refresh();
}

void EditBox::update(float) {
  mark_->visible = focused_ && std::fmod(getGlobalTime(), 1.0) < 0.6;
  if (focused_) setTypingPlace(placeOf(*mark_));
}

void EditBox::draw(Canvas& canvas, const Paint& paint) {
  // An error outranks the focus. A ground that was never set leaves the drawing to the control.
  const Ref<Picture>& ground = wrong_ ? errorGround_ : focused_ ? focusedGround_ : nullptr;
  if (ground)
    drawGround(canvas, paint, *ground, {0, 0, size.w, size.h}, color);
  else
    Control::draw(canvas, paint);
}
