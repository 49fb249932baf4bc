// The level of a pass and the experience towards the next: `<pass_progress/>` in a layout, beside a "lbPassLevel".
#pragma once
#include <optional>
#include <string>

class Node;

class PassProgress {
 public:
  explicit PassProgress(Node& place) : place_(place) {}
  // The first time at once. Later the pale bar runs ahead, to the end first when a level was gained; the golden one and
  // the figures follow it.
  void show(int level, const std::string& levelText, int exp, int levelExp);

 private:
  Node& place_;
  std::optional<std::pair<int, int>> shown_;  // level and experience
};
