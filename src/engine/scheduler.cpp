/*
 * Steps the listed nodes and drops those left with neither actions nor updates.
 */
#include "engine/scheduler.h"

#include <algorithm>

#include "engine/guard.h"
#include "engine/node.h"

Scheduler& scheduler() {
  // Outlives every node, also those that static objects hold.
  static auto& instance = *new Scheduler;
  return instance;
}

void Scheduler::step(float realSeconds) {
  const float seconds = realSeconds * timeScale_;
  // Nodes added during the walk wait for the next step. Places go by index, since adding may move
  // the array.
  const size_t count = nodes_.size();
  for (size_t i = 0; i < count; ++i) {
    Node* node = nodes_[i];
    if (!node) continue;
    guarded([&] { node->step(seconds); });
    // Read again: the node may have been forgotten in its own step.
    if ((node = nodes_[i]) && node->actions_.empty() && !node->updates_) {
      node->scheduled_ = false;
      nodes_[i] = nullptr;
    }
  }
  std::erase(nodes_, nullptr);
}

void Scheduler::forget(const Node& node) {
  const auto found = std::ranges::find(nodes_, &node);
  if (found != nodes_.end()) *found = nullptr;
}
