// Pictures by the paths that the game calls them. In this order: a real file under the path; a picture of that name in
// the atlases that the build packs; what the client's own rules make of the path; a neutral card, with one line in the
// log.
#pragma once
#include <functional>
#include <string>
#include <string_view>

#include "engine/texture.h"

// Never nothing.
Ref<Picture> picture(std::string_view path);
// A picture of this very name in the atlases; nothing when there is none.
Ref<Picture> packedPicture(std::string_view name);

// Turns a path that is no file into the name of a packed picture; an empty answer when it knows none.
void setPictureRules(std::function<std::string(std::string_view path)> rules);

// Lets go of all that nothing has shown for a while.
void releaseUnusedPictures();
// Textures belong to one canvas: what was loaded before it opened, or after it closed, has no pixels.
void forgetPictures();
// The picture without its colours, made at the first call.
Ref<Picture> grayTwin(const Picture& picture);
