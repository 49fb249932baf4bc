// A painted landscape in flat layers, back to front, as res/kit/scenes.json lists them: "page/tavern", "battle/plain".
#pragma once
#include <string_view>

#include "engine/node.h"

class Scenery : public Node {
 public:
  explicit Scenery(std::string_view name = {});
  // An unknown name leaves it empty, with a line in the log.
  void show(std::string_view name);
};
