// A picture in the tree. A picture with insets stretches between them when the sprite is larger or smaller than it.
#pragma once
#include <optional>

#include "engine/node.h"
#include "engine/texture.h"

// Stretched or squeezed into the box, between the insets of the picture where it has some.
void drawPicture(Canvas& canvas, const Paint& paint, const Picture& picture, const Rect& box, Color color = {},
                 bool glow = false);
// The same for a picture that stretches one way only: it grows as a whole to fill the box the other way, so that round
// ends stay round.
void drawGround(Canvas& canvas, const Paint& paint, const Picture& picture, const Rect& box, Color color = {});

class Sprite : public Node {
 public:
  Sprite() { anchor = {0.5f, 0.5f}; }
  explicit Sprite(std::string_view path) : Sprite() { setPicture(path); }
  Sprite(std::string_view path, Size stretched) : Sprite(path) { size = stretched; }

  // Takes the size of the picture, too.
  void setPicture(std::string_view path);
  void setPicture(Ref<Picture> picture);
  // Another picture in the size that the sprite has.
  void swapPicture(std::string_view path);
  const Picture* picture() const { return picture_.get(); }
  bool glow = false;   // adds light instead of covering
  bool whole = false;  // keeps the picture's shape: as large as it fits into the sprite's size

  Size wantedSize(float width) override;

 protected:
  void draw(Canvas& canvas, const Paint& paint) override;

 private:
  Ref<Picture> picture_;
};

// A box of one colour, or of two from top to bottom.
class ColorLayer : public Node {
 public:
  ColorLayer() = default;
  ColorLayer(Size size, Color fill) : Node(size) { color = fill; }
  std::optional<Color> bottom;

 protected:
  void draw(Canvas& canvas, const Paint& paint) override;
  void coverSides(const Paint& paint) const;  // of a wide window, where it covers the whole screen
};
