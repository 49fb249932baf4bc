// The drawings as the build packs them into texture pages (tools/pack). A page loads itself when one of its pictures is
// drawn; a page of which nothing has been drawn for a while can be let go, whoever still holds its pictures.
#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/texture.h"

// Once, at the start. Throws, with words for the player, when the index of the pages is broken.
void readAtlas();
// A drawing by its name, such as "kit/panel"; nothing when it is not packed.
Ref<Picture> atlasPicture(std::string_view name);
// All names that begin so, in their order.
std::vector<std::string_view> packedNames(std::string_view begin);
// What a picture's file holds. Nothing, with one line in the log, when it is broken or larger than the graphics allow.
SDL_Surface* readPixels(const std::string& file);
bool fitsGraphics(Size size);
// A picture that isn't packed, from its own file. Nothing when there is none that can be shown.
Ref<Picture> pagePicture(const std::string& file, bool premultiplied = false);
void releaseIdlePages();
void forgetPages();
