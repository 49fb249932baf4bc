// The one thing that a window works on: large, afloat in the glow of its quality. <showpiece/> in a layout.
#pragma once
#include <string_view>

class Node;

class Showpiece {
 public:
  explicit Showpiece(Node& node);

  void show(std::string_view picture, int quality);
  void flash();  // it has just risen

 private:
  Node& node_;
};
