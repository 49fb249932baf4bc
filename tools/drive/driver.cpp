/*
 * Turns the commands of a script into touches, keys and waiting, and throws a Failure as soon as
 * the client does not behave as expected. run picks the method for a command, and whatever takes
 * time ends up in frame, which moves the manual clock, the line and the client on by one step.
 * Before each step awaitAnswer gives the real network a chance while the game's clock stands.
 * Methods that touch the screen first wait until touches are heard, then look the control up anew
 * by its path.
 */
#include "driver.h"

#include <algorithm>
#include <array>
#include <cstdlib>
#include <filesystem>
#include <iostream>

#include "bad_line.h"
#include "engine/canvas.h"
#include "engine/edit_box.h"
#include "engine/net/network.h"
#include "engine/pictures.h"
#include "engine/stage.h"
#include "finder.h"
#include "gamebase/base_wnd.h"
#include "gamebase/events.h"
#include "gamecore/combat_system.h"
#include "gamecore/local_battle.h"
#include "gamelogic/combat/screens.h"
#include "gamelogic/messages/http_handler.h"
#include "gamelogic/messages/ws_handler.h"

namespace {
// In seconds of the game, not of the machine: at the usual 45 frames a second, waitFor gives up
// after some 2700 frames.
constexpr double kPatience = 60;

double number(const std::string& word) {
  char* end = nullptr;
  // The whole word must be used up: "12x" stops at the x and fails, where strtod alone would give
  // 12.
  const double value = std::strtod(word.c_str(), &end);
  if (word.empty() || *end != 0) throw Failure(word + " is no number");
  return value;
}

// It leaves the screen however the touch ends.
struct Finger {
  explicit Finger(Vec2 at) { stage().touchDown(at); }
  ~Finger() { stage().cancelTouch(); }
};

Node& control(const std::string& path) {
  if (Node* found = findControl(path)) return *found;
  throw Failure("there is no " + path);
}

GameEvent eventOf(const std::string& name) {
  if (const auto event = enumValue<GameEvent>(name)) return GameEvent(*event);
  throw Failure("there is no event " + name);
}

bool isShown(const std::string& window) {
  const mxBaseWnd* const wnd = g_Windows.findExistWin(window);
  return wnd && wnd->isShow();
}

// A finger on a phone covers more than this.
bool isTooSmall(const Node& control) {
  constexpr float fingertip = 24;
  // Measured in the world, so the scale of the parents counts: a control 40 wide that is shown at
  // half size has 20 and is too small.
  const Vec2 extent = control.worldOf({control.size.w, control.size.h}) - control.worldOf({});
  return std::abs(extent.x) < fingertip || std::abs(extent.y) < fingertip;
}

void startBattle(const std::string& path) {
  std::optional<BattleFile> file = readBattleFile(path);
  if (!file) throw Failure("there is no battle in " + path);
  if (!g_CombatSystem) throw Failure("battles are fought in the game: enter it first");
  g_CombatSystem->startBattle(std::move(*file));
}
}  // namespace

Driver::Driver(Client& client) : client_(client) {
  auto line = std::make_unique<BadLine>();
  // The handler owns the line from here on. line_ only borrows it, so it holds good only while
  // g_WsMsgHandler keeps this line.
  line_ = line.get();
  g_WsMsgHandler = std::make_unique<mxWsMsgHandler>(std::move(line));
}

// The game's time stands still while the system brings an answer: a play goes the same way however busy the machine is.
// For an answer that doesn't come it goes on after a real second.
void Driver::awaitAnswer() {
  // An answer over the web socket is awaited only while the line expects one. For a request that
  // was lost, the game's time has to go on, or the client would never reach its timeout.
  const auto isAwaited = [this] {
    return g_HttpMsgHandler->wndCircle.isShow() || g_WsMsgHandler->isConnecting() ||
           ((g_WsMsgHandler->wndCircle.isShow() || g_WsMsgHandler->isWaitingQuietly()) &&
            g_WsMsgHandler->isConnected() && !line_->isSilent());
  };
  // answerWaits_ lives on between frames: 1000 rounds of a millisecond are the real second. Once
  // they are used up, each further frame waits a single millisecond, until nothing is awaited and
  // the count starts again.
  for (; isAwaited() && answerWaits_ < 1000; ++answerWaits_) {
    waitForNetwork(0.001);
    if (onFrame) onFrame();
  }
  if (isAwaited())
    waitForNetwork(0.001);  // it may still come before the client gives up
  else
    answerWaits_ = 0;
}

void Driver::frame(bool drawn) {
  awaitAnswer();
  // The clock moves before the line is updated, so that answers due within this step reach the
  // client in the same frame. It moves by the full frameLength, even where the step given to the
  // client is capped at kLongestLeap.
  clock_.advance(frameLength);
  line_->update();
  runFrame(client_.hooks(), float(std::min(kLongestLeap, frameLength)), drawn);
  if (onFrame) onFrame();
}

void Driver::wait(double seconds) {
  // Rounded up to whole frames: 0.3 seconds at 45 a second are 14 frames, and 0 seconds are none.
  for (double passed = 0; passed < seconds; passed += frameLength) frame();
}

void Driver::waitFor(const std::string& what, const std::function<bool()>& test) {
  // The test comes before the frame, so what already holds takes no time at all.
  for (double passed = 0; !test(); passed += frameLength) {
    if (passed > kPatience) throw Failure("waited in vain for " + what);
    frame();
  }
}

// A finger seldom comes down in the very middle, and each time elsewhere.
Vec2 Driver::aimAt(const Node& node) {
  static constexpr float farthest = 20;
  constexpr std::array aims{Vec2{-0.2f, 0.1f}, Vec2{0.25f, -0.15f}, Vec2{0.1f, 0.25f}, Vec2{-0.15f, -0.25f}};
  // Taken in turn and not by chance, so a script touches the same spots each time it is played. On
  // a node 200 wide and 60 high the first aim gives -40 and 6; the first is cut to -20, and the
  // touch lands at 80, 36.
  const Vec2 aim = aims[size_t(taps_++) % aims.size()];
  const auto aside = [](float part, float length) { return std::clamp(part * length, -farthest, farthest); };
  return node.worldOf({node.size.w / 2 + aside(aim.x, node.size.w), node.size.h / 2 + aside(aim.y, node.size.h)});
}

void Driver::awaitTouches() {
  frame();  // what has just been shown finds its place
  waitFor("touches to be taken", [] { return stage().hearsAll(); });
}

void Driver::tap(const std::string& path) {
  awaitTouches();
  Node& node = control(path);
  const Ref<Node> keep(&node);
  const Vec2 at = aimAt(node);
  const Finger finger(at);
  const Node* const touched = stage().touched();
  if (!touched) throw Failure(path + " takes no touch");
  const auto* const control = dynamic_cast<const Control*>(touched);
  // What was touched may lie inside the node, like a button in a list item, or around it, like the
  // button around a label. For a Control with named set its parent is compared instead, so the
  // node may also be its neighbour.
  if (!touched->isWithin(node) && !node.isWithin(control && control->named ? *touched->parent() : *touched))
    throw Failure(path + " is covered by " + (touched->name.empty() ? "something" : touched->name));
  if (isTooSmall(*touched)) throw Failure(path + " is too small for a finger");
  // In the same frame: a request that the client sends by itself would take the touch away.
  stage().touchUp(at);
  frame();
}

void Driver::drag(const std::string& path, float right, float up) {
  constexpr int steps = 12;
  awaitTouches();
  const Vec2 from = control(path).middle();
  const Finger finger(from);
  // The way is cut into 12 moves with a frame before each: 300 upwards becomes 25 per frame.
  // Unlike tap, this doesn't check whether something covers the control.
  for (int i = 1; i <= steps; ++i) {
    frame();
    stage().touchMoved(from + Vec2{right, up} * (float(i) / steps));
  }
  // The last move gets a frame of its own before the finger lifts at the same spot.
  frame();
  stage().touchUp(from + Vec2{right, up});
  frame();
}

void Driver::type(const std::string& path, const std::string& text) {
  tap(path);
  auto* const box = dynamic_cast<EditBox*>(stage().focus());
  if (!box) throw Failure(path + " can't be typed into");
  // Backspace takes what stands before the cursor. From anywhere but the end, the loop below would
  // leave text behind it and never finish.
  box->onKey(Key::End);
  while (!box->text().empty()) box->onKey(Key::Backspace);
  box->onText(text);
  frame();
}

void Driver::key(const std::string& name) {
  if (name == "back") {
    // Who presses it has seen what has come, but doesn't know whether it may go yet.
    waitFor("the back key to be heard", [] { return !stage().isTouchEnabled() || stage().hearsAll(); });
    client_.hooks().backKey();
  } else if (auto* const box = dynamic_cast<TextInput*>(stage().focus()); box && name == "enter")
    box->onKey(Key::Enter);
  else
    throw Failure("nothing takes the key " + name);
  frame();
}

void Driver::until(const Command& command) {
  const std::string &kind = command.words.at(1), &name = command.words.at(2);
  if (kind == "window") return waitFor(name, [&] { return isShown(name); });
  if (kind == "closed") return waitFor("the end of " + name, [&] { return !isShown(name); });
  if (kind == "control") return waitFor(name, [&] { return findControl(name) != nullptr; });
  if (kind != "event") throw Failure("until window, closed, control or event");
  bool raised = false;
  // Only an event raised from here on counts; one that came before this command is not noticed.
  const auto token = g_GameEventMgr.registerEvent(eventOf(name), [&] { raised = true; });
  waitFor(name, [&] { return raised; });
}

void Driver::expect(const Command& command) {
  const std::string &kind = command.words.at(1), &path = command.words.at(2);
  if (kind != "text") throw Failure("expect text NAME \"…\"");
  frame();
  const std::string seen = textOf(control(path)), &wanted = command.words.at(3);
  // A part of the text is enough: "Lv.2" is also found in "Lv.21".
  if (seen.find(wanted) == seen.npos) throw Failure(path + " reads \"" + seen + '"');
}

void Driver::shot(const std::string& path) {
  // Switched off just for the one drawn frame and put back before the picture itself is drawn.
  sharpeningTakesTurns = false;
  frame(true);
  sharpeningTakesTurns = true;
  canvas().begin();
  stage().draw();
  std::filesystem::create_directories(std::filesystem::path(path).parent_path());
  if (!canvas().savePng(path)) throw Failure("no picture " + path);
}

void Driver::train(const std::string& variant) {
  // Like enter, this needs a client that has not entered any state yet.
  if (g_GameStateMachine->getCurrStateId() != GameState_Invalid) throw Failure("training comes before everything else");
  client_.startTraining();
  waitFor("the training ground", [] { return isShown("qnCombatTrainWnd") && stage().isTouchEnabled(); });
  if (variant == "test")
    showCombatTestWnd();
  else if (variant == "battle")
    mxCombatTest->play();
  else if (!variant.empty())
    throw Failure("training, training test or training battle");
}

void Driver::run(const Command& command) {
  // A missing argument makes at throw, and play in main.cpp reports that with the line of the
  // script just like a Failure. The command must have at least one word.
  const auto& words = command.words;
  const std::string& name = words[0];
  if (name == "enter") return enter(words.size() > 1 ? words[1] : "");
  if (name == "training") return train(words.size() > 1 ? words[1] : "");
  if (name == "tap") return tap(words.at(1));
  if (name == "drag") return drag(words.at(1), float(number(words.at(2))), float(number(words.at(3))));
  if (name == "type") return type(words.at(1), words.at(2));
  if (name == "key") return key(words.at(1));
  if (name == "battle") return startBattle(words.at(1));
  if (name == "roam") return roam(int(number(words.at(1))), unsigned(number(words.at(2))), words.back() == "rough");
  if (name == "follow") return follow(words.size() > 1 ? words[1] : "");
  if (name == "wait") return wait(number(words.at(1)));
  if (name == "until") return until(command);
  if (name == "expect") return expect(command);
  if (name == "shot") return shot("build/shots/" + words.at(1));
  if (name == "dump") {
    std::cout << dumpScreen();
    return;
  }
  throw Failure("unknown command " + name);
}
