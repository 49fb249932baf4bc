// A line, or several, that the player types.
//
//   auto& name = root.at<EditBox>("edName");
//   name.setMaxLength(MAX_ROLENAME_LEN);
//   name.onDone([this] { confirm(); });
#pragma once
#include "engine/control.h"
#include "engine/sprite.h"
#include "engine/text_input.h"

class EditBox : public Control, public TextInput {
 public:
  EditBox();

  void setText(std::string_view text);
  const std::string& text() const { return text_; }
  void setPlaceholder(std::string text);
  void setMaxLength(size_t characters);
  void setPassword(bool hidden);
  bool isPassword() const { return password_; }
  void setMultiLine(bool multiLine);
  void setStyles(const TextStyle& text, const TextStyle& placeholder);

  void onChange(std::function<void()> handler) { onChange_ = std::move(handler); }  // at every key
  void onDone(std::function<void()> handler) { onDone_ = std::move(handler); }      // Enter, or Done on a phone
  void setTypesOn(bool typesOn) { typesOn_ = typesOn; }  // Enter ends a line, not the typing: the next one follows

  // The ground while it is typed into, and while what it holds is wrong.
  void setFocusedGround(std::string_view picture);
  void setErrorGround(std::string_view picture);
  void setError(bool wrong) { wrong_ = wrong; }

  void onText(std::string_view text) override;
  void onComposing(std::string_view text) override;
  void onKey(Key key) override;
  void onFocus(bool focused) override;
  void takeSize(Size given) override;
  bool fillsBox() const override { return true; }
  void update(float seconds) override;

 protected:
  void draw(Canvas& canvas, const Paint& paint) override;
  void tapped() override;

 private:
  void edit(std::u32string next, size_t caret);
  std::u32string shownCharacters() const;
  TextStyle shownStyle() const;
  void refresh();
  std::vector<Vec2> caretPlaces() const;

  std::string text_, placeholder_;
  std::u32string characters_, composed_;
  size_t caret_ = 0, maxLength_ = 0;  // 0: no limit
  TextStyle textStyle_, placeholderStyle_;
  bool password_ = false, multiLine_ = false, focused_ = false, wrong_ = false, typesOn_ = false;
  std::function<void()> onChange_, onDone_;
  Ref<Picture> focusedGround_, errorGround_;
  Ref<Node> field_ = make<Node>();
  Ref<Label> label_ = make<Label>();
  Ref<ColorLayer> mark_ = make<ColorLayer>();  // where the next letter goes
};
