// A text with coloured runs and emoticons in a box, from its upper left corner on.
#pragma once
#include <string>
#include <string_view>

#include "engine/node.h"
#include "gamebase/markup.h"

class RichLabel : public Node {
 public:
  explicit RichLabel(Size box, float fontSize = 24, Color color = {}, bool edges = true);

  // Of the text outside coloured runs; holds for the next text.
  void setDefaultColor(Color color) { defaultColor_ = color; }
  void setRichString(std::string_view text);
  // The room that the text takes; it may be higher than the box.
  Size textSize() const { return textSize_; }

 private:
  void add(const MarkupRun& run, std::string text, Vec2 topLeft);

  Color defaultColor_;
  float fontSize_;
  bool edges_;
  Size textSize_;
};
