// Pixels on the graphics side, and the pictures cut from them.
#pragma once
#include <string>
#include <string_view>

#include "engine/geometry.h"
#include "engine/ref.h"

struct SDL_Texture;
struct SDL_Surface;

// Colours are held multiplied with their opacity: edges stay clean when scaled, and glows add up by vertex colour
// alone.
class Texture : public RefCounted {
 public:
  // Takes any surface that SDL reads, and frees it. `premultiplied`: the colours already are.
  explicit Texture(SDL_Surface* pixels, bool premultiplied = false);
  Texture(int width, int height);  // transparent, to be filled by `update`
  ~Texture() override;

  // `pixels`: RGBA, premultiplied, row by row.
  void update(int x, int y, int width, int height, const void* pixels);
  Size size() const { return size_; }
  // For drawing. Textures that load themselves do so now.
  virtual SDL_Texture* handle() const { return handle_; }
  bool isLoaded() const { return handle_; }

 protected:
  explicit Texture(Size size) : size_(size) {}  // without pixels as yet
  void open();
  void close();

 private:
  SDL_Texture* handle_ = nullptr;
  Size size_;
};

// Insets of a nine-slice picture. An inset of 0 on both sides of a direction means that it does not stretch that way.
struct Slice {
  float top = 0, right = 0, bottom = 0, left = 0;
  bool operator==(const Slice&) const = default;
};

// A drawing as the game knows it: where it lies in a texture, and how large it is in design units, one pixel each.
class Picture : public RefCounted {
 public:
  Ref<Texture> texture;
  Rect area;            // in pixels, from the top left corner of the texture; clear borders may be left out
  Size size;            // with those borders
  Vec2 offset;          // of the area within the size, from the lower left corner
  Slice slice;          // a picture with insets has no borders left out
  Ref<Picture> over;    // drawn on top of it, middle on middle
  std::string path;     // the name it was asked for
  std::string drawing;  // its file, where it may be drawn anew in another size
  mutable Ref<Picture> gray, sharp;  // its twins, faded and twice as fine, once they were shown

  // Where the area belongs when the picture fills a box of this size at 0,0.
  Rect placeIn(Size box) const {
    const float x = size.w > 0 ? box.w / size.w : 0, y = size.h > 0 ? box.h / size.h : 0;
    return {offset.x * x, offset.y * y, area.w * x, area.h * y};
  }
};
