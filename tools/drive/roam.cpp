// A player who knows nothing: he taps, drags and goes back at random, and finds what nobody thought of.
#include <iostream>
#include <map>

#include "driver.h"
#include "engine/control.h"
#include "engine/guard.h"
#include "engine/random.h"
#include "engine/stage.h"
#include "gamebase/base_wnd.h"

namespace {
std::string fault;

void collectControls(Node& node, std::vector<Node*>& found) {
  if (!node.visible) return;
  if (node.touchable) found.push_back(&node);
  for (const auto& child : node.children()) collectControls(*child, found);
}

// On a control of the topmost window, or of the one below where that has none.
Vec2 someSpot(Random& random) {
  std::vector<Node*> controls;
  const auto& shown = g_Windows.shown();
  for (auto wnd = shown.rbegin(); wnd != shown.rend() && controls.empty(); ++wnd) collectControls(**wnd, controls);
  if (controls.empty()) return {360, 740};
  const Node& control = *controls[size_t(random.range(0, int(controls.size()) - 1))];
  const auto somewhere = [&](float length) { return length * float(random.range(10, 90)) / 100; };
  return control.worldOf({somewhere(control.size.w), somewhere(control.size.h)});
}
}  // namespace

void Driver::roam(int moves, unsigned seed) {
  Random random(seed);
  setFaultReporter([](const std::string& message) { fault = message; });
  std::map<std::string, int> visits;
  for (int move = 0; move < moves; ++move) {
    waitFor("touches to be taken", [] { return stage().isTouchEnabled(); });
    if (const mxBaseWnd* top = g_Windows.top()) ++visits[top->winName()];
    stage().scene().settle();
    const int kind = random.range(1, 20);
    if (kind == 1) {
      key("back");
    } else {
      const Vec2 from = someSpot(random), to = kind <= 3 ? someSpot(random) : from;
      stage().touchDown(from);
      wait(kind == 4 ? 1 : 0.02);
      stage().touchMoved(to);
      stage().touchUp(to);
    }
    wait(random.range(0, 3) == 0 ? 1.5 : 0.1);
    if (!fault.empty()) throw Failure("move " + std::to_string(move) + ": " + fault);
  }
  for (const auto& [window, count] : visits) std::cout << "roamed " << window << " " << count << "\n";
}
