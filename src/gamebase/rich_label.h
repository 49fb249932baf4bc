// A text with coloured runs and emoticons, from its upper left corner on. In a layout it takes the room that its text
// needs:
//
//   at<RichLabel>("lbPrice").setRichString(getRichColorString("8,650", HEX_FONT_COLOR_GREEN) + " / 50");
#pragma once
#include <string>
#include <string_view>

#include "engine/label.h"
#include "gamebase/markup.h"

class RichLabel : public Node {
 public:
  RichLabel() : RichLabel(Size(), 24, {}, false) {}
  explicit RichLabel(Size box, float fontSize = 24, Color color = {}, bool edges = true);

  // Both hold for the next text.
  void setDefaultColor(Color color) { style_.fill = color; }  // of the text outside coloured runs
  void setStyle(const TextStyle& style) { style_ = style; }
  void setRichString(std::string_view text);
  // The room that the text takes; it may be higher than the box.
  Size textSize() const { return textSize_; }

  Size wantedSize(float width) override;
  void takeSize(Size given) override;
  bool fillsBox() const override { return true; }

 private:
  void layOutFor(float width);
  void add(const MarkupRun& run, std::string text, Vec2 topLeft);

  std::string text_;
  TextStyle style_;
  Size textSize_;
  float laidFor_ = -1;
};
