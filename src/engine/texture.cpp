/*
 * Keeps pictures as SDL textures with premultiplied colours. Each open texture lists the address
 * of its handle, so that closeTextures can destroy them all at once while their owners live on
 * with the size alone.
 */
#include "engine/texture.h"

#include <SDL.h>

#include <unordered_set>
#include <utility>

#include "engine/canvas.h"
#include "engine/log.h"
#include "engine/renewal.h"

namespace {
// Of all textures with pixels. Some live to the very end of the program, and so does the list.
std::unordered_set<SDL_Texture**>& handles() {
  static auto& all = *new std::unordered_set<SDL_Texture**>;
  return all;
}
}  // namespace

Texture::Texture(int width, int height) : size_{float(width), float(height)} { open(); }

Texture::~Texture() { close(); }

void Texture::open() {
  if (!canvasRenderer()) return;  // a client without a screen needs only the size
  handle_ =
      SDL_CreateTexture(canvasRenderer(), SDL_PIXELFORMAT_RGBA32, SDL_TEXTUREACCESS_STATIC, int(size_.w), int(size_.h));
  // The handle stays null then, and the other methods pass over it.
  if (!handle_) {
    warn(std::string("no texture: ") + SDL_GetError());
    return;
  }
  handles().insert(&handle_);
  SDL_SetTextureScaleMode(handle_, SDL_ScaleModeLinear);
  SDL_SetTextureBlendMode(handle_, premultipliedBlend());
}

namespace {
void premultiply(SDL_Surface& rgba) {
  for (int y = 0; y < rgba.h; ++y) {
    auto* pixel = static_cast<std::uint8_t*>(rgba.pixels) + y * rgba.pitch;
    // Adding 127 rounds to the nearest: 200 at alpha 200 is 156.9 and becomes 157.
    for (int x = 0; x < rgba.w; ++x, pixel += 4)
      for (int part = 0; part < 3; ++part) pixel[part] = std::uint8_t((pixel[part] * pixel[3] + 127) / 255);
  }
}
}  // namespace

// Takes over the surface and frees it, so the caller must not use it afterwards.
Texture::Texture(SDL_Surface* pixels, bool premultiplied) : Texture(pixels->w, pixels->h) {
  SDL_Surface* plain = SDL_ConvertSurfaceFormat(pixels, SDL_PIXELFORMAT_RGBA32, 0);
  SDL_FreeSurface(pixels);
  if (!plain) return;
  if (!premultiplied) premultiply(*plain);
  if (handle_) SDL_UpdateTexture(handle_, nullptr, plain->pixels, plain->pitch);
  SDL_FreeSurface(plain);
}

void Texture::close() {
  if (!handle_) return;
  handles().erase(&handle_);
  SDL_DestroyTexture(std::exchange(handle_, nullptr));
}

void closeTextures() {
  // Setting each handle to null keeps the destructors that run later from destroying it twice.
  for (SDL_Texture** const handle : std::exchange(handles(), {})) SDL_DestroyTexture(std::exchange(*handle, nullptr));
}

void Texture::update(int x, int y, int width, int height, const void* pixels) {
  const SDL_Rect area{x, y, width, height};
  // The pixels must be RGBA, already premultiplied, with no gap between rows: 16 across make 64
  // bytes.
  if (handle_) SDL_UpdateTexture(handle_, &area, pixels, width * 4);
}
