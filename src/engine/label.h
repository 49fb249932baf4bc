// A text in the tree.
#pragma once
#include <string>

#include "engine/node.h"
#include "engine/text_layout.h"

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
  // game do, into at most `lines` lines. Inside a box the width comes from there; 0 leaves it to the box.
  void wrap(float width);
  void fit(float width, int lines = 1);
  // No letter larger than this, whatever the style says; 0 lifts it. Neighbours that must look alike share one.
  void limitFontSize(float size);
  void setAlign(Align align) { align_ = align; }
  // The size of the text as drawn.
  Size textSize() const { return block_.bounds; }
  float drawnFontSize() const { return block_.size; }
  const std::vector<TextLine>& lines() const { return block_.lines; }

  Size wantedSize(float width) override;
  void takeSize(Size given) override;
  float spareWidth() override;
  bool fillsBox() const override { return true; }
  // A text that says nothing leaves no gap, unless room is kept for it.
  bool takesRoom() override;

 protected:
  void draw(Canvas& canvas, const Paint& paint) override;

 private:
  void textChanged();
  void layOutFor(float width);
  using Shapes = std::vector<const Glyph*>;  // of the characters, line by line
  void findShapes();
  void drawPass(Canvas& canvas, const Paint& paint, const Shapes& shapes, Color top, Color bottom);

  std::string text_;
  TextStyle style_;
  TextBlock block_;
  Shapes letters_, outlines_;
  int shapesAge_ = 0;  // as `glyphAge`; 0: they are to be found
  float width_ = 0;
  float largest_ = 0;
  float laidFor_ = -1;          // the width that `block_` was made for; below 0: none yet
  bool roomy_ = false;          // it would be the same without a limit
  int fitLines_ = 0;            // 0: wraps
  std::optional<Align> align_;  // without one, that of the box around it
};
