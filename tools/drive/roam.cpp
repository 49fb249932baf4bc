// A player who knows nothing: he taps, drags, types and goes back at random, and finds what nobody thought of.
#include <iostream>
#include <map>

#include "bad_line.h"
#include "driver.h"
#include "engine/control.h"
#include "engine/edit_box.h"
#include "engine/guard.h"
#include "engine/net/network.h"
#include "engine/random.h"
#include "engine/scroll_view.h"
#include "engine/stage.h"
#include "gamebase/base_wnd.h"
#include "gamecore/player/game_data.h"
#include "gamelogic/messages/ws_handler.h"
#include "refusals.h"
#include "same_player.h"

namespace {
constexpr int kOuting = 80;        // moves, after which he goes home
constexpr int kMovesOutside = 25;  // the login screens get their share, and no more
constexpr int kLongestWayHome = 3000;

std::string fault;  // also one between two times that he roams

void collectControls(Node& node, std::vector<Node*>& found) {
  if (!node.visible) return;
  if (node.touchable) found.push_back(&node);
  for (const auto& child : node.children()) collectControls(*child, found);
}

std::string pathOf(const Node& node) { return (node.parent() ? pathOf(*node.parent()) : "") + '/' + node.name; }

void bringIntoView(Node& control) {
  for (Node* around = control.parent(); around; around = around->parent())
    if (auto* const view = dynamic_cast<ScrollView*>(around)) view->scrollTo(control);
  stage().scene().settle();
}

bool isInGame() { return g_GameStateMachine->getCurrStateId() == GameState_Main; }
bool isHome() { return isInGame() && g_Windows.top() && g_Windows.top()->winName() == "qnMainWnd"; }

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

class Driver::Roamer {
 public:
  Roamer(Driver& driver, unsigned seed, bool isRough) : driver_(driver), random_(seed), isRough_(isRough) {
    setFaultReporter([](const std::string& message) { fault = message; });
    if (isRough) driver_.line().goWrong(seed);
  }
  ~Roamer() { driver_.line().isCalm = true; }

  // Whatever has happened on the way, he gets home, and there the client knows what the server knows.
  void outing(int moves) {
    driver_.line().isCalm = false;
    const int midnight = isRough_ && random_.range(0, 8) == 0 ? random_.range(0, moves - 1) : -1;
    for (int i = 0; i < moves; ++i) {
      if (i == midnight && isInGame()) passDays();
      move(random_.range(1, isBored() ? 3 : 20) == 1);
    }
    driver_.line().isCalm = true;
    goHome();
    if (!driver_.client_.practice()) return;
    std::string found;
    // A busy machine brings the last answers late.
    for (int looks = 0; looks < 100 && !(found = differencesFrom(driver_.player())).empty(); ++looks) {
      waitForNetwork(0.02);
      driver_.frame();
    }
    if (!found.empty()) fail("the client's player is not the server's:\n" + found);
  }

  void report() const {
    for (const auto& [window, count] : visits_) std::cout << "roamed " << window << " " << count << "\n";
    for (const auto& [what, count] : refusals_.counts) std::cout << "refused " << count << " " << what << "\n";
    for (const auto& [kind, count] : driver_.line().mishaps) std::cout << count << " " << kind << ", ";
    std::cout << days_ << " days, " << moves_ << " moves, " << visits_.size() << " windows\n";
  }

 private:
  // He has had more than his share of this window.
  bool isBored() const {
    const mxBaseWnd* const top = g_Windows.top();
    const auto seen = top ? visits_.find(top->winName()) : visits_.end();
    return seen != visits_.end() && seen->second * int(visits_.size()) > 2 * moves_;
  }

  void passDays() {
    const int days = random_.range(0, 5) == 0 ? random_.range(2, 9) : 1;
    days_ += days;
    driver_.passDays(days);
  }

  // He is curious: mostly he takes the control that he has touched least and that leads to what he has seen least. He
  // looks at those of the topmost window, or of the one below where that has none.
  Vec2 someSpot() {
    std::vector<Node*> controls;
    const auto& shown = g_Windows.shown();
    for (auto wnd = shown.rbegin(); wnd != shown.rend() && controls.empty(); ++wnd) collectControls(**wnd, controls);
    if (controls.empty()) return {360, 740};
    std::ranges::rotate(controls, controls.begin() + random_.range(0, int(controls.size()) - 1));
    if (random_.range(0, 3) == 0) controls.resize(1);
    Node& control = *std::ranges::min(controls, {}, [&](Node* node) {
      const Known& known = known_[pathOf(*node)];
      return known.touches + (known.leadsTo.empty() ? 0 : visits_[known.leadsTo]);
    });
    const std::string path = pathOf(control);
    refusals_.afterTouch(path, control);
    touched_ = &known_[path];
    ++touched_->touches;
    bringIntoView(control);
    const auto somewhere = [&](float length) { return length * float(random_.range(10, 90)) / 100; };
    return control.worldOf({somewhere(control.size.w), somewhere(control.size.h)});
  }

  void touch() {
    const int kind = random_.range(1, 20);
    const Vec2 from = someSpot(), to = kind <= 2 ? someSpot() : from;
    stage().touchDown(from);
    driver_.wait(kind == 3 ? 1 : 0.02);
    stage().touchMoved(to);
    stage().touchUp(to);
    if (auto* const box = dynamic_cast<EditBox*>(stage().focus())) typeSomething(*box, random_);
  }

  void move(bool goesBack) {
    ++moves_;
    outside_ = isInGame() ? 0 : outside_ + 1;
    if (outside_ > kMovesOutside) comeIn();
    driver_.waitFor("touches to be taken", [] { return stage().isTouchEnabled(); });
    const std::string window = g_Windows.top() ? g_Windows.top()->winName() : "";
    if (!window.empty()) ++visits_[window];
    stage().scene().settle();
    if (goesBack)
      driver_.key("back");
    else
      touch();
    driver_.wait(random_.range(0, 5) == 0 ? 1.5 : 0.1);
    if (touched_ && g_Windows.top() && g_Windows.top()->winName() != window)
      touched_->leadsTo = g_Windows.top()->winName();
    touched_ = nullptr;
    if (!fault.empty()) fail(fault);
  }

  void comeIn() {
    if (!driver_.client_.practice()) return;
    const bool wasCalm = std::exchange(driver_.line().isCalm, true);
    driver_.goIn(true);
    driver_.line().isCalm = wasCalm;
  }

  bool isAtRest() const {
    return isHome() && stage().isTouchEnabled() && g_WsMsgHandler->isConnected() && !driver_.line().isHolding();
  }

  // By the back key where that leads on, and else by chance.
  void goHome() {
    for (int step = 0; step < kLongestWayHome; ++step) {
      if (!isHome()) {
        move(random_.range(1, 3) < 3);
        continue;
      }
      driver_.wait(1);
      if (isAtRest()) return;
    }
    fail("there is no way back to the main window");
  }

  [[noreturn]] void fail(const std::string& why) const { throw Failure("move " + std::to_string(moves_) + ": " + why); }

  Driver& driver_;
  Random random_;
  Refusals refusals_;
  struct Known {
    int touches = 0;
    std::string leadsTo;  // the window that was on top afterwards
  };
  std::map<std::string, Known> known_;  // by the control's path
  Known* touched_ = nullptr;
  std::map<std::string, int> visits_;
  int moves_ = 0, outside_ = 0, days_ = 0;
  bool isRough_;
};

void Driver::roam(int moves, unsigned seed, bool isRough) {
  Roamer roamer(*this, seed, isRough);
  for (; moves > 0; moves -= kOuting) roamer.outing(std::min(moves, kOuting));
  roamer.report();
}
