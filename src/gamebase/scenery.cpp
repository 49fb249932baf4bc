#include "gamebase/scenery.h"

#include "engine/files.h"
#include "engine/json.h"
#include "engine/log.h"
#include "engine/sprite.h"
#include "gamebase/screen_fit.h"

namespace {
const Json& scenes() {
  static const Json all = parseJson(readResource("res/kit/scenes.json").value_or("")).value_or(nullptr);
  return all;
}
}  // namespace

Scenery::Scenery(std::string_view name) : Node({mxLayout::DESIGN_WIDTH, mxLayout::DESIGN_HEIGHT}) {
  if (!name.empty()) show(name);
}

void Scenery::show(std::string_view name) {
  removeChildren();
  const size_t slash = std::min(name.find('/'), name.size() - 1);
  const auto& layers = listOf(::at(::at(scenes(), name.substr(0, slash)), name.substr(slash + 1)));
  if (layers.empty()) warnOnce("no scenery " + std::string(name));
  for (const Json& layer : layers) {
    const std::string image = textOf(::at(layer, "image"));
    auto& sprite = add(make<Sprite>("kit/" + image.substr(0, image.rfind('.'))));
    const auto number = [&](const char* key) { return float(numberOf(::at(layer, key))); };
    sprite.anchor = {0, 1};
    sprite.size = {number("w"), number("h")};
    sprite.position = {number("x"), size.h - number("y")};
  }
}
