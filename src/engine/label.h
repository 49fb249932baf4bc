// A text in the tree.
#pragma once
#include <string>

#include "engine/node.h"
#include "engine/text_layout.h"

enum class Align : std::uint8_t { Left, Center, Right };

class Label : public Node {
 public:
  Label() { anchor = {0.5f, 0.5f}; }
  explicit Label(std::string text, const TextStyle& style = {}) : Label() {
    setStyle(style);
    setText(std::move(text));
  }

  void setText(std::string text);
  const std::string& text() const { return text_; }
  void setStyle(const TextStyle& style);
  const TextStyle& style() const { return style_; }
  void setFill(Color fill);
  void setFontSize(float size);

  // Free text is as large as it is. A label with a width keeps it: the text wraps, or shrinks to fit as texts of the
  // game do, into at most `lines` lines.
  void wrap(float width);
  void fit(float width, int lines = 1);
  void setAlign(Align align) { align_ = align; }
  Align align() const { return align_; }
  // The size of the text as drawn.
  Size textSize() const { return block_.bounds; }
  float drawnFontSize() const { return block_.size; }

 protected:
  void draw(Canvas& canvas, const Paint& paint) override;

 private:
  void layOutText();
  void drawPass(Canvas& canvas, const Paint& paint, float stroke, Color top, Color bottom);

  std::string text_;
  TextStyle style_;
  TextBlock block_;
  float width_ = 0;
  int fitLines_ = 0;  // 0: wraps
  Align align_ = Align::Center;
};
