// Shared pieces keep their parts to themselves. A window that has a "count" of its own, and whose look-up ends at the
// count inside a <tb_item> that stands before it, has found the wrong one: while a guard lives, the log warns of that.
#pragma once
#include <algorithm>

#include "engine/log.h"
#include "engine/look_up.h"
#include "engine/node.h"

class LookUpGuard {
 public:
  LookUpGuard() { g_OnFound = check; }
  ~LookUpGuard() { g_OnFound = nullptr; }
  LookUpGuard(const LookUpGuard&) = delete;

 private:
  // Those are known by the control that each of them is touched by.
  static bool isPiece(const Node& node) {
    return std::ranges::any_of(node.children(), [](const auto& child) {
      return child->name == "btnItem" || child->name == "btnTouch" || child->name == "btnPlayer";
    });
  }

  static bool endsInPiece(const Node& from, const Node& found) {
    for (const Node* node = found.parent(); node && node != &from; node = node->parent())
      if (isPiece(*node)) return true;
    return false;
  }

  static bool hasOwn(const Node& node, const std::string& name) {
    return node.name == name || (!isPiece(node) && std::ranges::any_of(node.children(), [&](const auto& child) {
             return hasOwn(*child, name);
           }));
  }

  static void check(Node& from, Node& found) {
    if (&from == &found || isPiece(from) || !endsInPiece(from, found) || !hasOwn(from, found.name)) return;
    warnOnce("looking for \"" + found.name + "\" in " + (from.name.empty() ? "a nameless node" : from.name) +
             " ends inside a shared piece");
  }
};
