/*
 * Looks for nodes by walking the visible trees of the screen, and reads texts and logged requests
 * for the driver to compare. A path is followed part by part, each part searched for below the
 * node that the last one gave. All matches are gathered first and then sorted as a reader would
 * meet them, so a number after # means the same however the tree is built.
 */
#include "finder.h"

#include <algorithm>

#include "engine/button.h"
#include "engine/edit_box.h"
#include "engine/label.h"
#include "engine/number_text.h"
#include "engine/stage.h"
#include "gamebase/base_wnd.h"
#include "gamebase/message_table.h"

namespace {
// Parents come before their children, and a hidden node hides all that is below it. The starting
// node is tested as well, so a part of a path can match the very node where its search begins.
template <class Test>
void collect(Node& node, const Test& test, std::vector<Node*>& found) {
  if (!node.visible) return;
  if (test(node)) found.push_back(&node);
  for (const auto& child : node.children()) collect(*child, test, found);
}

// Left to right in lines, from the top: the order in which nodes of one name are counted.
void sortAsRead(std::vector<Node*>& nodes) {
  std::ranges::stable_sort(nodes, [](Node* a, Node* b) {
    const Vec2 left = a->worldOf({0, a->size.h}), right = b->worldOf({0, b->size.h});
    // y grows upwards. Tops at 500 and 490 count as one line and go by x; at 500 and 470 the upper
    // one comes first.
    if (std::abs(left.y - right.y) > 20) return left.y > right.y;
    return left.x < right.x;
  });
}

Node* findIn(Node& root, std::string_view name) {
  size_t wanted = 1;
  // "btnFight#2" asks for the second, "btnFight#0" is taken as the first, and a # at the very
  // start belongs to the name. It works after a text too: "=OK#2".
  if (const size_t mark = name.rfind('#'); mark != name.npos && mark > 0) {
    wanted = size_t(std::max(1, toInt(name.substr(mark + 1))));
    name = name.substr(0, mark);
  }
  std::vector<Node*> found;
  if (name.starts_with('='))
    collect(
        root,
        [text = name.substr(1)](Node& node) {
          auto* label = dynamic_cast<Label*>(&node);
          return label && label->text() == text;
        },
        found);
  else
    collect(
        root, [name](Node& node) { return node.name == name; }, found);
  sortAsRead(found);
  return found.size() < wanted ? nullptr : found[wanted - 1];
}

Node* findPath(Node& root, std::string_view path) {
  Node* node = &root;
  while (node && !path.empty()) {
    // A part that starts with = takes the whole rest of the path, so the text may contain slashes,
    // as in "item3/=1/5".
    const size_t slash = path.starts_with('=') ? path.npos : path.find('/');
    node = findIn(*node, path.substr(0, slash));
    path = slash == path.npos ? std::string_view() : path.substr(slash + 1);
  }
  return node;
}

void dump(Node& node, int depth, std::string& out) {
  if (!node.visible) return;
  const auto* button = dynamic_cast<Button*>(&node);
  auto* label = dynamic_cast<Label*>(&node);
  const bool tells = !node.name.empty() || (label && !label->text().empty());
  if (tells) {
    out += std::string(size_t(depth) * 2, ' ') + (node.name.empty() ? "-" : node.name);
    if (button && !button->isEnabled()) out += " (disabled)";
    if (label) out += " \"" + label->text() + '"';
    out += '\n';
  }
  // Only a node that got a line of its own indents its children, so unnamed containers leave no
  // gaps.
  for (const auto& child : node.children()) dump(*child, depth + tells, out);
}
}  // namespace

Node* findControl(std::string_view path) {
  stage().scene().settle();  // frames that are not drawn leave lists without their cells
  if (Node* found = findPath(stage().overlay(), path)) return found;
  // The overlay goes first, then the windows from the topmost down, the scene last: of two windows
  // with a btnOk the upper one wins.
  const auto& shown = g_Windows.shown();
  for (auto wnd = shown.rbegin(); wnd != shown.rend(); ++wnd)
    if (Node* found = findPath(**wnd, path)) return found;
  return findPath(stage().scene(), path);
}

std::string textOf(Node& node) {
  if (const auto* box = dynamic_cast<EditBox*>(&node)) return box->text();
  std::vector<Node*> labels;
  // A label passed in by itself is found too, because the search includes its starting node.
  collect(
      node, [](Node& inner) { return dynamic_cast<Label*>(&inner) != nullptr; }, labels);
  sortAsRead(labels);
  std::string all;
  for (Node* label : labels) all += (all.empty() ? "" : " ") + static_cast<Label*>(label)->text();
  return all;
}

std::string dumpScreen() {
  std::string out;
  for (const auto& wnd : g_Windows.shown()) dump(*wnd, 0, out);
  dump(stage().overlay(), 0, out);
  return out;
}

Json lastRequest(const std::vector<std::string>& log, std::string_view request) {
  constexpr std::string_view mark = "websocket sendMsg: ";
  // Read from the end, so the first match is the latest request. The packet carries its data as a
  // text that is JSON again and has to be parsed a second time.
  for (auto line = log.rbegin(); line != log.rend(); ++line) {
    if (!line->starts_with(mark)) continue;
    const Json packet = parseJson(line->substr(mark.size())).value_or(Json());
    const Json data = parseJson(textOf(at(packet, "data"))).value_or(Json());
    if (numberOf(at(data, "MsgID")) == MSG_ID(request)) return at(data, "Msg");
  }
  return {};
}
