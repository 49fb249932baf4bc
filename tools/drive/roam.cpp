// A player who knows nothing: he taps, drags, types and goes back at random, and finds what nobody thought of.
#include <iostream>
#include <map>

#include "driver.h"
#include "engine/control.h"
#include "engine/edit_box.h"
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

void typeSomething(EditBox& box, Random& random) {
  static const std::string texts[] = {
      "Yunchang",           "关云长", "7", "999", "", "a b  c", "é\U0001F600", "%s %d #001", "[color=0xff0000]\"x'",
      std::string(700, 'w')};
  box.onKey(Key::End);
  while (!box.text().empty()) box.onKey(Key::Backspace);
  box.onText(texts[random.range(0, int(std::size(texts)) - 1)]);
  if (random.range(0, 1) == 0) box.onKey(Key::Enter);
}
}  // namespace

void Driver::roam(int moves, unsigned seed) {
  Random random(seed);
  setFaultReporter([](const std::string& message) { fault = message; });
  std::map<std::string, int> visits;
  constexpr int movesOutside = 25;  // the login screens get their share, and no more
  for (int move = 0, outside = 0; move < moves; ++move) {
    outside = g_GameStateMachine->getCurrStateId() == GameState_Main ? 0 : outside + 1;
    if (outside > movesOutside && client_.practice()) goIn(true);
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
      if (auto* const box = dynamic_cast<EditBox*>(stage().focus())) typeSomething(*box, random);
    }
    wait(random.range(0, 3) == 0 ? 1.5 : 0.1);
    if (!fault.empty()) throw Failure("move " + std::to_string(move) + ": " + fault);
  }
  for (const auto& [window, count] : visits) std::cout << "roamed " << window << " " << count << "\n";
}
