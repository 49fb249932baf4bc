// The text of a line with its faces, as large as it comes out.
#pragma once
#include "engine/node.h"
#include "engine/text_layout.h"

std::string chatFacePath(int face);

class qnChatContent : public Node {
 public:
  // What a player writes keeps the colour of the style, whatever its markup says.
  enum class Colors { Plain, AsMarked };
  void refresh(std::string_view text, const TextStyle& style, float wrapWidth, Colors colors);
  bool isSticker() const { return isSticker_; }  // one face alone: it is large

  Size wantedSize(float) override { return drawn_; }

 private:
  void addFace(int face, Vec2 leftMiddle, float side);
  void addString(std::string text, const TextStyle& style, Vec2 leftMiddle);

  Size drawn_;
  bool isSticker_ = false;
};
