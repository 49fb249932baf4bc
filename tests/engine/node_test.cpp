// Places, actions and touches of the node tree.
#include "engine/node.h"

#include <gmock/gmock.h>

#include "engine/log.h"
#include "engine/scheduler.h"
#include "engine/stage.h"
#include "engine/text_layout.h"

using testing::ElementsAre;

namespace {
Ref<Node> box(float x, float y, float w, float h) {
  auto node = make<Node>(Size{w, h});
  node->position = {x, y};
  return node;
}

// Writes a line per touch callback into a log that several pads share, so one list shows the order
// across nodes. The log is held by reference and must outlive the pad.
struct Pad : Node {
  Pad(std::string name, std::vector<std::string>& log) : Node({100, 100}), log(log) {
    this->name = std::move(name);
    touchable = true;
  }
  // The comma notes the touch first and then returns claims, so a pad that refuses a touch still
  // leaves its "began" in the log.
  bool onTouchBegan(const Touch&) override { return note("began"), claims; }
  void onTouchMoved(const Touch&) override { note("moved"); }
  void onTouchEnded(const Touch&) override { note("ended"); }
  void onTouchCancelled() override { note("cancelled"); }
  // The distance counts from where the finger went down: after 50, 60, 80 it is 30 and passes the
  // limit, while the last move alone, 20, would not.
  bool takesOver(const Touch& touch) override { return takes && std::abs(touch.moved().y) > 20; }
  void note(const char* what) { log.push_back(name + " " + what); }
  bool claims = true, takes = false;
  std::vector<std::string>& log;
};

struct TouchTest : testing::Test {
  // The destructor's body runs before the members die, so the stage lets go of the pads while the
  // log they refer to still exists.
  ~TouchTest() override { stage().replaceScene(make<Node>()); }
  Pad& pad(Node& parent, const char* name, int z = 0) { return parent.add(make<Pad>(name, log), z); }
  std::vector<std::string> log;
};
}  // namespace

TEST(Node, MapsPointsThroughTurnScaleAndAnchor) {
  auto outer = box(100, 50, 200, 100);
  outer->anchor = {0.5f, 0.5f};
  outer->rotation = 90;
  outer->scale = {2, 2};
  auto& inner = outer->add(box(10, 0, 0, 0));
  // From the outer node's middle the inner origin lies at (-90, -50), doubled (-180, -100). With y
  // pointing up, a clockwise quarter turn takes (x, y) to (y, -x), here (-100, 180); added to
  // (100, 50) this gives (0, 230).
  const Vec2 world = inner.worldOf({});
  EXPECT_NEAR(world.x, 100 - 100, 1e-3);      // half the height, doubled, to the left
  EXPECT_NEAR(world.y, 50 + 200 - 20, 1e-3);  // clockwise: what was left is up
  EXPECT_NEAR(outer->localOf(world).x, 10, 1e-3);
}

TEST(Node, RemovedKeepsWhatIsBelowItButNothingMovesThere) {
  auto scene = make<Node>();
  // The Ref keeps the window alive after remove() has taken it out of its scene; a plain reference
  // would not.
  const Ref<Node> window = &scene->add(make<Node>());
  Node& control = window->add(make<Node>());
  control.run(moveBy(1, {100, 0}));
  window->remove();
  // A full second would carry the control to 100 if its action still ran, so 0 shows that removing
  // a node halts the actions below it as well.
  scheduler().step(1);
  ASSERT_EQ(window->children().size(), 1u);
  EXPECT_EQ(control.position.x, 0);
}

TEST(Action, RunsASequenceToTheExactMoment) {
  auto node = make<Node>();
  std::vector<float> places;
  node->run(sequence(
      {moveBy(1, {100, 0}), delay(0.5f), call([&] { places.push_back(node->position.x); }), moveTo(1, {0, 0})}));
  // The move ends at 1, the pause at 1.5, where the call notes 100. The remaining 0.25 goes into
  // the way back, hence 75: time left over by one action passes to the next within the same step.
  scheduler().step(1.75f);
  EXPECT_THAT(places, ElementsAre(100));
  EXPECT_FLOAT_EQ(node->position.x, 75);
  // Together the steps make 2.5, exactly the length of the sequence, and it must be over at that
  // moment, not one step later.
  scheduler().step(0.75f);
  EXPECT_FALSE(node->isRunning());
}

TEST(Action, PassesAtThePaceOfAllNodesAround) {
  auto outer = make<Node>();
  auto& node = outer->add(make<Node>());
  node.run(moveBy(4, {400, 0}));
  node.pace = outer->pace = 0.5f;
  // The paces multiply along the parents: 4 seconds at 0.5 * 0.5 are 1 second of the action, a
  // quarter of 400. A pace of 0 on the outer node then holds the inner one still.
  scheduler().step(4);
  EXPECT_FLOAT_EQ(node.position.x, 100);
  outer->pace = 0;
  scheduler().step(4);
  EXPECT_FLOAT_EQ(node.position.x, 100);
}

TEST(Action, MayRemoveItsOwnNodeOrStopItself) {
  auto parent = make<Node>();
  int calls = 0;
  // The call stands behind removeSelf(), so the sequence has to go on although its node has just
  // left the parent.
  parent->add(make<Node>()).run(sequence({removeSelf(), call([&] { ++calls; })}));
  Node& other = parent->add(make<Node>());
  other.run(forever(call([&] {
    ++calls;
    // The action is stopped from inside its own call. One count from here and one from the
    // sequence above make the 2 expected, so a second round would show.
    other.stopActions();
  })));
  scheduler().step(0.1f);
  scheduler().step(0.1f);
  EXPECT_EQ(parent->children().size(), 1u);
  EXPECT_EQ(calls, 2);
}

TEST(Action, ThatFailsIsOverAndStopsNoOther) {
  const LogCapture log;
  auto node = make<Node>();
  // The call throws in the first step while both delays are unfinished. The whole parallel ends
  // with one warning, and the second step adds no other; the separate move still gets its full
  // second.
  node->run(parallel({delay(0.1f), delay(2), call([] { throw std::runtime_error("no such hero"); })}));
  node->run(moveBy(1, {100, 0}));
  scheduler().step(0.5f);
  scheduler().step(0.5f);
  EXPECT_THAT(log.lines, ElementsAre("warning: fault: no such hero"));
  EXPECT_FLOAT_EQ(node->position.x, 100);
}

TEST_F(TouchTest, GoesToTheTopmostThatClaimsItAndNeverBelowAModalLayer) {
  Node& scene = stage().scene();
  pad(scene, "low");
  // It stands above "low" and is asked first, but refuses, so the touch goes on downwards.
  pad(scene, "high", 5).claims = false;
  stage().touchDown({50, 50});
  stage().touchUp({50, 50});
  // With z 3 the veil lies between the pads at 0 and 5. It is only 10 by 10 and the touch at (50,
  // 50) misses it, yet being modal it keeps the touch from "low"; "high" above it is still asked.
  Node& veil = scene.add(box(0, 0, 10, 10), 3);
  veil.modal = true;
  stage().touchDown({50, 50});
  stage().touchUp({50, 50});
  EXPECT_THAT(log, ElementsAre("high began", "low began", "low ended", "high began"));
}

TEST_F(TouchTest, IsTakenOverByTheListAroundAButtonOnceTheFingerDrags) {
  Pad& list = pad(stage().scene(), "list");
  list.takes = true;
  // The button is a child of the list, so the list can claim a touch that the button already has.
  pad(list, "button");
  stage().touchDown({50, 50});
  stage().touchMoved({50, 60});
  // The move to 60 is 10 from the start and still goes to the button. At 80 it is 30, so the
  // button is cancelled and the list gets this same move, without a "began" of its own.
  stage().touchMoved({50, 80});
  stage().touchUp({50, 90});
  EXPECT_THAT(log, ElementsAre("button began", "button moved", "button cancelled", "list moved", "list ended"));
}

TEST_F(TouchTest, IsRefusedWhileAnyBlockerLives) {
  pad(stage().scene(), "pad");
  {
    // Two blockers live at once and end together at the brace. The touch between them leaves no
    // trace in the log; the one after it is accepted.
    const TouchBlocker one, two;
    stage().touchDown({50, 50});
  }
  stage().touchDown({50, 50});
  EXPECT_THAT(log, ElementsAre("pad began"));
}

TEST(TextLayout, BreaksWhereTheLanguageAllows) {
  const auto lines = [](std::string_view text, float width) {
    std::vector<std::u32string> result;
    for (const auto& line : layOut(text, Font::Text, 20, width).lines) result.push_back(line.characters);
    return result;
  };
  // At size 20 a line of 81 has room for four of these characters. The first takes only three,
  // because the comma may not begin a line and so draws the character before it down with it.
  EXPECT_THAT(lines("火烧赤壁，东风吹来", 81), ElementsAre(U"火烧赤", U"壁，东风", U"吹来"));
  EXPECT_THAT(lines("to the east gate", 100), ElementsAre(U"to the", U"east gate"));
  // A width of 0 sets no limit: only the line break in the text divides it.
  EXPECT_THAT(lines("a\nb", 0), ElementsAre(U"a", U"b"));
}

TEST(TextLayout, ShrinksThenWrapsThenCutsLongWords) {
  const auto fitted = [](float width, int lines) {
    return fitInto("Amélioration du héros", Font::Text, 28, width, lines);
  };
  // The wanted size 28 stays where there is room, and shrinks before a line is broken or cut. At
  // width 60 even size 20 is too wide for one line, so the text ends in an ellipsis there.
  EXPECT_EQ(fitted(400, 1).size, 28);
  EXPECT_LT(fitted(270, 1).size, 28);
  EXPECT_EQ(fitted(200, 2).lines.size(), 2u);
  EXPECT_EQ(fitted(135, 3).lines.at(0).characters, U"Amélioration") << "smaller rather than broken";
  const TextBlock cut = fitted(60, 1);
  EXPECT_EQ(cut.size, 20);
  EXPECT_EQ(cut.lines.at(0).characters.back(), U'…');
  EXPECT_LE(cut.bounds.w, 60);

  // When a name is cut, the "+7" at its end survives behind the ellipsis, and the whole still
  // keeps within the width.
  const TextBlock name = fitInto("Sun Shangxiang+7", Font::Text, 25, 114, 2);
  EXPECT_TRUE(name.lines.back().characters.ends_with(U"…+7")) << "the step tells most";
  EXPECT_LE(name.bounds.w, 114);
}
