/*
 * Opens the window with its SDL renderer and draws textured triangles into it, gathered in
 * batches. quad(), fill() and triangles() only append to the lists of vertices, indices and
 * batches; flush() hands these to SDL and empties them. openCanvas() comes first, then for each
 * frame begin(), the drawing and present(). Callers count in frame units with y going up from the
 * bottom, and the vertices are turned over to SDL's y, which goes down. The renderer, the frame
 * size and the room at its sides are shared by all functions here.
 */
#include "engine/canvas.h"

#include <SDL.h>
#include <SDL_image.h>

#include <algorithm>
#include <array>
#include <bit>
#include <cstdlib>
#include <utility>

#include "engine/glyph_page.h"
#include "engine/log.h"
#include "engine/pictures.h"
#include "engine/renewal.h"
#include "engine/window.h"

namespace {
SDL_Window* window = nullptr;
SDL_Renderer* renderer = nullptr;
Uint32 rendererFlags = 0;
Size frame{720, 1480};
float side = 0;

Ref<Texture> plain;  // made anew for each renderer
const Texture& white() {
  if (!plain) {
    plain = make<Texture>(4, 4);
    const std::vector<std::uint32_t> pixels(16, 0xffffffff);
    plain->update(0, 0, 4, 4, pixels.data());
  }
  return *plain;
}

// A new renderer starts with no side room and the plain frame as its logical size. Both must
// agree, since followWindow() does nothing while `side` stays the same.
bool openRenderer() {
  renderer = SDL_CreateRenderer(window, -1, rendererFlags);
  if (!renderer) {
    warnOnce(std::string("no renderer: ") + SDL_GetError());
    return false;
  }
  side = 0;
  SDL_RenderSetLogicalSize(renderer, int(frame.w), int(frame.h));
  return true;
}

// The order matters: queued pieces still need their textures, and the textures must be let go
// before the renderer they belong to is destroyed.
void closeRenderer() {
  canvas().flush();
  forgetTextures();
  if (renderer) SDL_DestroyRenderer(std::exchange(renderer, nullptr));
}

// A window that shows the whole frame on this screen, in its shape.
Size windowSize() {
  SDL_Rect usable{0, 0, 1920, 1080};
  SDL_GetDisplayUsableBounds(0, &usable);
  // Never larger than the frame itself. On a usable area of 1920 x 1080 the height decides: 1080 *
  // 0.92 / 1480 is about 0.67, which gives a window of about 483 x 993.
  const float scale = std::min({1.f, usable.w * 0.95f / frame.w, usable.h * 0.92f / frame.h});
  return {frame.w * scale, frame.h * scale};
}

// The frame stays in the middle of a window of any shape. What is drawn has whole pixels at its sides, and so seldom
// the very shape of the window: where a line or two would stay black, it is drawn as much larger.
void followWindow() {
  int width = 0, height = 0;
  SDL_GetRendererOutputSize(renderer, &width, &height);
  // The room on each side in frame units. An output of 1080 x 1920 shows 832.5 units of width at a
  // height of 1480, so 56.25 are spare on each side and `side` becomes 56. A negative value means
  // that the window is narrower than the frame.
  const float spare = height > 0 ? (frame.h * float(width) / float(height) - frame.w) / 2 : 0;
  const float room = spare < 2 ? 0 : std::floor(spare);
  const SDL_bool fills = spare > -2 ? SDL_TRUE : SDL_FALSE;
  if (std::exchange(side, room) == room && SDL_GetHintBoolean(SDL_HINT_RENDER_LOGICAL_SIZE_MODE, SDL_FALSE) == fills)
    return;
  // SDL reads this hint while it works out the logical size, so it has to be set before the next
  // call. "1" lets the picture run over the edges, "0" leaves black bars.
  SDL_SetHint(SDL_HINT_RENDER_LOGICAL_SIZE_MODE, fills ? "1" : "0");
  SDL_RenderSetLogicalSize(renderer, int(frame.w + 2 * side), int(frame.h));
}

// The upright box around a box that may be turned or mirrored by `space`; hence all four corners
// are looked at, not just two.
Rect boundsOf(const Affine& space, const Rect& box) {
  const Vec2 corners[] = {space * Vec2{box.x, box.y}, space * Vec2{box.x + box.w, box.y},
                          space * Vec2{box.x, box.y + box.h}, space * Vec2{box.x + box.w, box.y + box.h}};
  Vec2 low = corners[0], high = corners[0];
  for (const Vec2 corner : corners) {
    low = {std::min(low.x, corner.x), std::min(low.y, corner.y)};
    high = {std::max(high.x, corner.x), std::max(high.y, corner.y)};
  }
  return {low.x, low.y, high.x - low.x, high.y - low.y};
}

// One colour at all corners, as mostly.
bool areEven(const Corners& colors) {
  const auto all = std::bit_cast<std::array<Uint32, 4>>(colors);
  return all[1] == all[0] && all[2] == all[0] && all[3] == all[0];
}

// `glow` adds light instead of covering: premultiplied colours without opacity of their own do just that.
inline SDL_Color premultiplied(Color color, float opacity, bool glow) {
  // With an alpha of 255 and an opacity of 0.5, `a` is 127.5 and `f` 0.5: a red of 200 becomes 100
  // and the alpha 127. With `glow` the alpha is 0, so the blending takes nothing away from the
  // ground.
  const float a = color.a * opacity;
  if (a == 255) return {color.r, color.g, color.b, glow ? Uint8(0) : Uint8(255)};
  const float f = a / 255;
  return {Uint8(color.r * f), Uint8(color.g * f), Uint8(color.b * f), glow ? Uint8(0) : Uint8(a)};
}
}  // namespace

bool openCanvas(const CanvasOptions& options) {
  frame = {float(options.width), float(options.height)};
  if (options.headless) SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
  SDL_SetHint(SDL_HINT_RENDER_DRIVER, options.headless ? "opengles2" : "");
  SDL_SetHint(SDL_HINT_RENDER_BATCHING, "1");  // a renderer asked for by name would draw piece by piece
  SDL_SetHint(SDL_HINT_RENDER_SCALE_QUALITY, "linear");
  SDL_SetHint(SDL_HINT_IME_SUPPORT_EXTENDED_TEXT, "1");
  // Fingers and the mouse are heard as what they are: SDL would make the one of the other.
  SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
  SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0");
  SDL_SetHint(SDL_HINT_APP_NAME, options.title.c_str());
  // The 0 keeps a value that the environment already has.
  SDL_setenv("SDL_VIDEO_X11_WMCLASS", "toy_theatre", 0);
  SDL_SetHint(SDL_HINT_ORIENTATIONS, "Portrait PortraitUpsideDown");  // phones turn with the hand
  if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) {
    warn(std::string("no display: ") + SDL_GetError());
    return false;
  }
  // Where no display answers, SDL would draw for nobody.
  if (!options.headless && SDL_GetCurrentVideoDriver() == std::string_view("offscreen")) {
    warn("no display");
    closeCanvas();
    return false;
  }
  SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 0);  // nothing lies behind: the order tells
  // Without a display the output is made wide enough for the side rooms: with `sides` at 100 it is
  // 920 x 1480 for a frame of 720, and followWindow() finds 100 again.
  const Size size = options.headless ? Size{frame.w + 2 * float(options.sides), frame.h} : windowSize();
  const Uint32 flags = options.headless ? SDL_WINDOW_OPENGL : SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI;
  window = SDL_CreateWindow(options.title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, int(size.w),
                            int(size.h), flags);
  rendererFlags = options.headless ? 0 : SDL_RENDERER_PRESENTVSYNC;
  if (!window) warn(std::string("no window: ") + SDL_GetError());
  if (!window || !openRenderer()) {
    closeCanvas();
    return false;
  }
  SDL_StopTextInput();  // on desktops SDL begins with it: an input method would take keys that no box waits for
  forgetTextures();     // whatever was measured before
  // Textures that live longer would find no renderer, and it no driver. The canvas itself is there before, and so
  // stays.
  canvas().flush();
  // Being static, this registers the closing once, however often the canvas is opened.
  [[maybe_unused]] static const int closing = std::atexit(closeCanvas);
  return true;
}

void closeCanvas() {
  closeRenderer();
  if (window) SDL_DestroyWindow(std::exchange(window, nullptr));
  SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

// Replaces the renderer and drops all that hangs on it, but keeps the window. If no new renderer
// comes up, `renderer` stays null and begin() tries again at the next frame.
void renewCanvas() {
  if (!window) return;
  closeRenderer();
  openRenderer();
}

void forgetTextures() {
  plain = nullptr;
  forgetPictures();
  forgetGlyphs();
  closeTextures();
}

SDL_Renderer* canvasRenderer() { return renderer; }
Size frameSize() { return frame; }
float sideRoom() { return side; }

void setWindowIcon(const std::string& drawing) {
  SDL_RWops* const file = SDL_RWFromFile(drawing.c_str(), "rb");
  // An icon that can't be read leaves the window as it is. SDL keeps a copy of the surface, so it
  // can be freed here.
  SDL_Surface* const icon = file ? IMG_LoadSizedSVG_RW(file, 128, 128) : nullptr;
  if (icon) SDL_SetWindowIcon(window, icon);
  SDL_FreeSurface(icon);
  if (file) SDL_RWclose(file);
}

void openKeyboard(const Rect& typingPlace) {
  setTypingPlace(typingPlace);
  SDL_StartTextInput();
}

void setTypingPlace(const Rect& place) {
  if (!renderer) return;
  int left = 0, top = 0, right = 0, bottom = 0;
  // The upper edge of the place is the smaller y in SDL: for a frame of 1480, a place at y 100
  // with a height of 60 reaches from 1320 to 1380.
  SDL_RenderLogicalToWindow(renderer, place.x + side, frame.h - place.y - place.h, &left, &top);
  SDL_RenderLogicalToWindow(renderer, place.x + side + place.w, frame.h - place.y, &right, &bottom);
  static SDL_Rect told;
  const SDL_Rect inWindow{left, top, right - left, bottom - top};
  // SDL is told only when the place has moved in the window, so this can be called again and
  // again.
  if (SDL_RectEquals(&told, &inWindow)) return;
  told = inWindow;
  SDL_SetTextInputRect(&told);
}

namespace {
SDL_BlendMode blendOf(SDL_BlendFactor source, SDL_BlendFactor ground) {
  return SDL_ComposeCustomBlendMode(source, ground, SDL_BLENDOPERATION_ADD, SDL_BLENDFACTOR_ONE,
                                    SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA, SDL_BLENDOPERATION_ADD);
}

// The colours are premultiplied already. Multiply turns a ground of 0.5 under an opaque 0.5 into
// 0.25, Screen turns it into 0.75. Add has no mode here, because triangles() expresses it by an
// alpha of 0.
SDL_BlendMode modeOf(Blend blend) {
  return blend == Blend::Multiply ? blendOf(SDL_BLENDFACTOR_DST_COLOR, SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA)
         : blend == Blend::Screen ? blendOf(SDL_BLENDFACTOR_ONE, SDL_BLENDFACTOR_ONE_MINUS_SRC_COLOR)
                                  : premultipliedBlend();
}
}  // namespace

SDL_BlendMode premultipliedBlend() { return blendOf(SDL_BLENDFACTOR_ONE, SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA); }

Canvas& canvas() {
  static Canvas instance;
  return instance;
}

void Canvas::begin() {
  if (!renderer) renewCanvas();  // the device wasn't ready for a new one
  flush();
  // A clip left open in the last frame must not cut this one.
  clips_.clear();
  followWindow();
  SDL_SetRenderDrawColor(renderer, 0, 0, 0, 255);
  SDL_RenderClear(renderer);
}

void Canvas::present() {
  flush();
  SDL_RenderPresent(renderer);
}

bool Canvas::savePng(const std::string& path) {
  // Reading takes what SDL has drawn, so the queued pieces have to go out first. The picture shows
  // the whole output, side rooms included.
  flush();
  int width = 0, height = 0;
  SDL_GetRendererOutputSize(renderer, &width, &height);
  SDL_Surface* shot = SDL_CreateRGBSurfaceWithFormat(0, width, height, 24, SDL_PIXELFORMAT_RGB24);
  const bool saved = SDL_RenderReadPixels(renderer, nullptr, SDL_PIXELFORMAT_RGB24, shot->pixels, shot->pitch) == 0 &&
                     IMG_SavePNG(shot, path.c_str()) == 0;
  if (!saved) warn("no picture " + path + ": " + SDL_GetError());
  SDL_FreeSurface(shot);
  return saved;
}

std::vector<Color> Canvas::pixels() {
  flush();
  std::vector<Color> result(size_t(frame.w) * size_t(frame.h));
  // Leaves out the side rooms, unlike savePng().
  const SDL_Rect area{int(side), 0, int(frame.w), int(frame.h)};
  SDL_RenderReadPixels(renderer, &area, SDL_PIXELFORMAT_RGBA32, result.data(), int(frame.w) * 4);
  return result;
}

// Only the last batch can be continued: joining an earlier one would change what covers what. The
// result counts from the first vertex of the batch, as draw() hands SDL the vertices from there
// on. If a batch begins at vertex 40 and 48 are stored, the next index is 8. So call this before
// adding vertices.
int Canvas::batch(const Texture& texture, Blend blend) {
  const std::optional<Rect> clip = clips_.empty() ? std::nullopt : std::optional(clips_.back());
  if (batches_.empty() || batches_.back().texture != &texture || batches_.back().clip != clip ||
      batches_.back().blend != blend)
    batches_.push_back({&texture, clip, blend, vertices_.size(), indices_.size()});
  return static_cast<int>(vertices_.size() - batches_.back().firstVertex);
}

void Canvas::quad(const Texture& texture, const Rect& area, const Affine& space, const Rect& box, const Corners& colors,
                  float opacity, bool glow) {
  const int first = batch(texture);
  const float width = texture.size().w, height = texture.size().h;
  const float left = area.x / width, right = (area.x + area.w) / width;
  const float top = area.y / height, bottom = (area.y + area.h) / height;
  const SDL_Color color = premultiplied(colors.bottomLeft, opacity, glow);
  const auto corner = [&](float x, float y, float u, float v) -> SDL_Vertex {
    const Vec2 at = space * Vec2{x, y};
    return {{side + at.x, frame.h - at.y}, color, {u, v}};
  };
  // Texture rows count downwards, so the lower corners of the box take the bottom of the area.
  SDL_Vertex corners[] = {corner(box.x, box.y, left, bottom), corner(box.x + box.w, box.y, right, bottom),
                          corner(box.x, box.y + box.h, left, top), corner(box.x + box.w, box.y + box.h, right, top)};
  if (!areEven(colors)) {
    corners[1].color = premultiplied(colors.bottomRight, opacity, glow);
    corners[2].color = premultiplied(colors.topLeft, opacity, glow);
    corners[3].color = premultiplied(colors.topRight, opacity, glow);
  }
  vertices_.insert(vertices_.end(), std::begin(corners), std::end(corners));
  // Two triangles that share the diagonal from the lower right to the upper left corner.
  const int sides[] = {first, first + 1, first + 2, first + 2, first + 1, first + 3};
  indices_.insert(indices_.end(), std::begin(sides), std::end(sides));
}

void Canvas::fill(const Affine& space, const Rect& box, const Corners& colors, float opacity) {
  // Takes the middle 2 x 2 of the 4 x 4 white texels, so that smoothing never reaches the edge of
  // the texture.
  quad(white(), {1, 1, 2, 2}, space, box, colors, opacity);
}

void Canvas::triangles(const Texture& texture, const Affine& space, const std::vector<Point>& points,
                       const std::vector<int>& indices, float opacity, Blend blend) {
  // Glowing and covering pieces of one texture can thus share a batch.
  const int first = batch(texture, blend == Blend::Add ? Blend::Cover : blend);  // adding is told by the colours
  for (const Point& point : points) {
    const Vec2 at = space * point.at;
    vertices_.push_back({{side + at.x, frame.h - at.y},
                         premultiplied(point.color, opacity, blend == Blend::Add),
                         {point.texel.x / texture.size().w, point.texel.y / texture.size().h}});
  }
  // The caller's indices count from the first of its own points, so they are moved to where these
  // begin in the batch.
  for (const int index : indices) indices_.push_back(first + index);
}

void Canvas::triangles(const Affine& space, const std::vector<Point>& points, const std::vector<int>& indices,
                       float opacity) {
  // Any place on a white texture is as good as any other.
  triangles(white(), space, points, indices, opacity);
}

void Canvas::flush() {
  for (size_t i = 0; i < batches_.size(); ++i) {
    const bool isLast = i + 1 == batches_.size();
    // A batch stores just its beginning; it ends where the next one begins, and the last at the
    // end of the lists.
    draw(batches_[i], isLast ? vertices_.size() : batches_[i + 1].firstVertex,
         isLast ? indices_.size() : batches_[i + 1].firstIndex);
  }
  // The clip of the last batch would otherwise cut what is drawn straight through SDL, as in
  // grayCopy().
  SDL_RenderSetClipRect(renderer, nullptr);
  batches_.clear();
  vertices_.clear();
  indices_.clear();
}

void Canvas::draw(const Batch& batch, size_t endVertex, size_t endIndex) {
  SDL_Texture* const texture = batch.texture->handle();
  if (!texture) return;
  if (batch.clip) {
    const Rect& box = *batch.clip;
    // SDL takes an empty box for no clip at all.
    const SDL_Rect clip{int(std::floor(side + box.x)), int(std::floor(frame.h - box.y - box.h)),
                        std::max(1, int(std::ceil(box.w))), std::max(1, int(std::ceil(box.h)))};
    SDL_RenderSetClipRect(renderer, &clip);
  } else {
    SDL_RenderSetClipRect(renderer, nullptr);
  }
  if (batch.blend != Blend::Cover) SDL_SetTextureBlendMode(texture, modeOf(batch.blend));
  SDL_RenderGeometry(renderer, texture, vertices_.data() + batch.firstVertex, int(endVertex - batch.firstVertex),
                     indices_.data() + batch.firstIndex, int(endIndex - batch.firstIndex));
  // The mode belongs to the texture, not to the call, so it is put back for the batches that draw
  // it in the usual way.
  if (batch.blend != Blend::Cover) SDL_SetTextureBlendMode(texture, premultipliedBlend());
}

// Draws the area onto a board of its own, reads the pixels back and fades them one by one; their
// alpha stays as it is. Without a board the copy comes back unfilled.
Ref<Texture> Canvas::grayCopy(const Texture& texture, const Rect& area) {
  const int width = std::max(1, int(area.w)), height = std::max(1, int(area.h));
  auto copy = make<Texture>(width, height);
  SDL_Texture* board = SDL_CreateTexture(renderer, SDL_PIXELFORMAT_RGBA32, SDL_TEXTUREACCESS_TARGET, width, height);
  if (!board) return copy;
  // What is queued belongs on the screen, so it must be drawn before the target changes.
  flush();
  SDL_SetRenderTarget(renderer, board);
  SDL_SetRenderDrawColor(renderer, 0, 0, 0, 0);
  SDL_RenderClear(renderer);
  const SDL_Rect source{int(area.x), int(area.y), width, height};
  SDL_RenderCopy(renderer, texture.handle(), &source, nullptr);
  std::vector<std::uint8_t> pixels(size_t(width) * height * 4);
  SDL_RenderReadPixels(renderer, nullptr, SDL_PIXELFORMAT_RGBA32, pixels.data(), width * 4);
  SDL_SetRenderTarget(renderer, nullptr);
  SDL_DestroyTexture(board);
  for (size_t i = 0; i < pixels.size(); i += 4) {
    const Color color = faded({pixels[i], pixels[i + 1], pixels[i + 2]}, pixels[i + 3]);
    pixels[i] = color.r, pixels[i + 1] = color.g, pixels[i + 2] = color.b;
  }
  copy->update(0, 0, width, height, pixels.data());
  return copy;
}

// Each entry is already cut by those outside it, so the last one alone tells what is visible. An
// outer clip from 0 to 100 and an inner one from 80 to 150 leave x 80 with a width of 20; where
// they don't meet, the size is 0.
void Canvas::clip(const Affine& space, const Rect& box) {
  Rect bounds = boundsOf(space, box);
  if (!clips_.empty()) {
    const Rect& outer = clips_.back();
    const float x = std::max(bounds.x, outer.x), y = std::max(bounds.y, outer.y);
    bounds = {x, y, std::max(0.f, std::min(bounds.x + bounds.w, outer.x + outer.w) - x),
              std::max(0.f, std::min(bounds.y + bounds.h, outer.y + outer.h) - y)};
  }
  clips_.push_back(bounds);
}

// Must be called once for each clip(), as an empty list has nothing to take away.
void Canvas::unclip() { clips_.pop_back(); }

// Compares upright bounds, so a turned box may count as visible though only the corner of its
// bounds reaches the view. A box that merely touches the edge is away.
bool Canvas::isClippedAway(const Affine& space, const Rect& box) const {
  const Rect bounds = boundsOf(space, box);
  const Rect view = clips_.empty() ? Rect{0, 0, frame.w, frame.h} : clips_.back();
  return bounds.x >= view.x + view.w || bounds.x + bounds.w <= view.x || bounds.y >= view.y + view.h ||
         bounds.y + bounds.h <= view.y;
}
