// Where the pictures of an exported figure lie: NAME.atlas beside its NAME.json.
#pragma once
#include <functional>
#include <string>
#include <string_view>

#include "engine/strings.h"
#include "engine/texture.h"

struct Region {
  Ref<Picture> picture;
  bool turned = false;  // lies anticlockwise on its page: `area` has width and height swapped, `size` and `offset` not
  std::string fault;    // why there is no picture, for the log
};

// A page by its file; nothing when there is none. Its colours may already be multiplied with their opacity.
using PageNamer = std::function<Ref<Picture>(std::string_view file, bool premultiplied)>;
ByText<Region> readRegions(std::string_view atlas, const PageNamer& page);
