// The window and what is drawn on it. Quads are gathered and handed to the renderer when the frame is complete, in as
// few calls as the textures allow: a texture that changes between two calls would have it draw all before. Coordinates
// are those of the frame: pixels, upwards from the lower left corner.
#pragma once
#include <optional>
#include <string>
#include <vector>

#include <SDL_blendmode.h>
#include <SDL_render.h>

#include "engine/geometry.h"
#include "engine/texture.h"

struct CanvasOptions {
  int width = 720, height = 1480;  // the frame; a window shows it whole, whatever its own size
  int sides = 0;                   // what a headless window shows beside it, like a wide one on a desktop
  bool headless = false;
  std::string title{};
};

// False, with the reason in the log, when there is neither a display nor a headless renderer.
bool openCanvas(const CanvasOptions& options);
void closeCanvas();
SDL_Renderer* canvasRenderer();
SDL_BlendMode premultipliedBlend();
Size frameSize();
// What a window that is wider than the frame has to spare at each side, in the frame's measures.
float sideRoom();

// The colours at the corners of a quad.
struct Corners {
  Color bottomLeft, bottomRight, topLeft, topRight;
  Corners(Color all) : bottomLeft(all), bottomRight(all), topLeft(all), topRight(all) {}
  Corners(Color top, Color bottom) : bottomLeft(bottom), bottomRight(bottom), topLeft(top), topRight(top) {}
};

// What a colour does to those below it.
enum class Blend : std::uint8_t { Cover, Add, Multiply, Screen };

class Canvas {
 public:
  void begin();
  void present();
  // Saves what `begin` and later calls have drawn; call it before `present`.
  bool savePng(const std::string& path);
  // The same as colours, row by row from the top.
  std::vector<Color> pixels();

  // Hands what has been drawn so far to the renderer; pictures load at the latest now.
  void flush();

  // Draws `area` of the texture into `box` of the space that `space` maps to the frame.
  void quad(const Texture& texture, const Rect& area, const Affine& space, const Rect& box, const Corners& colors,
            float opacity, bool glow = false);
  void fill(const Affine& space, const Rect& box, const Corners& colors, float opacity);
  // Any textured triangles: points in `space`, texture points in pixels.
  struct Point {
    Vec2 at, texel;
    Color color;
  };
  void triangles(const Texture& texture, const Affine& space, const std::vector<Point>& points,
                 const std::vector<int>& indices, float opacity, Blend blend = Blend::Cover);

  // The same in colours alone.
  void triangles(const Affine& space, const std::vector<Point>& points, const std::vector<int>& indices, float opacity);

  // Nothing outside the box is drawn until `unclip`; clips nest.
  void clip(const Affine& space, const Rect& box);
  void unclip();
  bool isClippedAway(const Affine& space, const Rect& box) const;

  // A part of a texture as a texture of its own, in faded colours.
  Ref<Texture> grayCopy(const Texture& texture, const Rect& area);

 private:
  // What is drawn in one call.
  struct Batch {
    Ref<const Texture> texture;
    std::optional<Rect> clip;
    Blend blend;
    size_t firstVertex, firstIndex;
  };
  // Makes place for points of this texture, and tells the number of the first.
  int batch(const Texture& texture, Blend blend = Blend::Cover);
  void draw(const Batch& batch, size_t endVertex, size_t endIndex);

  std::vector<SDL_Vertex> vertices_;
  std::vector<int> indices_;  // of the vertices in their batch
  std::vector<Batch> batches_;
  std::vector<Rect> clips_;
};

Canvas& canvas();
