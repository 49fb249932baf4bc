// Boxes place their children, controls answer the finger, lists reuse their cells.
#include <gmock/gmock.h>

#include "engine/button.h"
#include "engine/canvas.h"
#include "engine/edit_box.h"
#include "engine/fingers.h"
#include "engine/list_view.h"
#include "engine/scheduler.h"
#include "engine/slider.h"
#include "engine/stage.h"

using testing::ElementsAre;

namespace {
Node& block(Box& box, float w, float h) { return box.add(make<Node>(Size{w, h})); }

// The left edges in the order of the children, hidden ones included.
std::vector<float> lefts(const Node& parent) {
  std::vector<float> found;
  for (const auto& child : parent.children()) found.push_back(child->box().x);
  return found;
}
// From the top, as one reads.
std::vector<float> tops(const Node& parent) {
  std::vector<float> found;
  for (const auto& child : parent.children()) found.push_back(parent.size.h - child->box().y - child->box().h);
  return found;
}

struct ControlTest : testing::Test {
  // Runs while `events` still exists, which the buttons' handlers write to, and leaves the next
  // test an empty scene.
  ~ControlTest() override { stage().replaceScene(make<Node>()); }
  void press(Vec2 at) { stage().touchDown(at); }
  void drag(std::initializer_list<Vec2> way) {
    for (const Vec2 at : way) stage().touchMoved(at);
  }
  void release(Vec2 at) { stage().touchUp(at); }
  void tap(Vec2 at) { press(at), release(at); }

  // A button of 100 x 100 with its lower left corner at 0,0, so points in the tests can be read as
  // places on it. It records each kind of event.
  Button& button(const char* name = "") {
    auto& made = stage().scene().add(make<Button>());
    made.name = name;
    made.place().width = made.place().height = 100;
    made.anchor = {};
    // Both captures are safe to keep by value: `event` is copied for each handler, and the fixture
    // outlives the scene's buttons.
    for (int event = 0; event < int(ControlEvent::Count); ++event)
      made.on(ControlEvent(event), [this, event] { events.push_back(ControlEvent(event)); });
    made.settle();
    return made;
  }
  std::vector<ControlEvent> events;
};
}  // namespace

TEST(Box, PlacesItsChildrenByWhatTheyNeed) {
  auto row = make<Box>(Flow::Row, Size{300, 50});
  row->gap.x = 10;
  block(*row, 40, 20);
  Node& hidden = block(*row, 60, 20);
  hidden.visible = false;
  block(*row, 50, 50).place().grow = 1;
  row->settle();
  // The hidden child takes neither room nor a gap, so the last one starts at 40 + 10 and grows to
  // the remaining 250.
  EXPECT_THAT(lefts(*row), ElementsAre(0, 0, 50));
  EXPECT_EQ(row->children()[2]->size.w, 250);
  hidden.visible = true;
  row->settle();
  // Once seen, the middle child needs 60 and another gap, which moves the last to 120.
  EXPECT_THAT(lefts(*row), ElementsAre(0, 50, 120));

  auto column = make<Box>(Flow::Column);
  column->padding = {8, 5, 2, 5};
  block(*column, 40, 20);
  Node& last = block(*column, 60, 30);
  last.place().margin.top = 6;
  column->settle();
  // The height is 8 + 20 + 6 + 30 + 2, padding and margin included; the width is that of the
  // widest child and 5 on either side.
  EXPECT_EQ(column->size, (Size{70, 66}));
  EXPECT_THAT(tops(*column), ElementsAre(8, 34));
  // Sets the size directly instead of a wish in place(); settling must still notice and grow the
  // column by 20.
  last.size.h = 50;  // as a list does when it is filled
  column->settle();
  EXPECT_EQ(column->size.h, 86);

  auto grid = make<Box>(Flow::Grid, Size{330, 0});
  grid->columns = 3;
  grid->gap = {15, 5};
  for (const float height : {20, 40, 30, 10}) block(*grid, 100, height);
  grid->settle();
  // The fourth child wraps into a second row, back at the left.
  EXPECT_THAT(lefts(*grid), ElementsAre(0, 115, 230, 0));
  // The tallest child makes the first row 40 high and the others are centred in it, the one of 20
  // at 10. The next row follows at 40 + 5.
  EXPECT_THAT(tops(*grid), ElementsAre(10, 0, 5, 45));
}

TEST(Box, LetsTextsGiveWayAndKeepsAllElse) {
  auto row = make<Box>(Flow::Row, Size{200, 0});
  auto& name = row->add(make<Label>("A name much longer than its room"));
  name.fit(0, 2);
  block(*row, 60, 20);
  row->settle();
  // The block keeps its 60, so the text has to make do with 200 - 60 = 140.
  EXPECT_EQ(row->children()[1]->box().x, 140);
  EXPECT_LE(name.size.w, 140);

  auto buttons = make<Box>(Flow::Row, Size{300, 0});
  buttons->even = buttons->alike = true;
  auto& first = buttons->add(make<Label>("Ja"));
  auto& second = buttons->add(make<Label>("Verbesserungen"));
  first.fit(0), second.fit(0);
  buttons->settle();
  EXPECT_EQ(first.size.w, second.size.w);
  EXPECT_LT(second.drawnFontSize(), 23);
  // The short text would fit at full size but shrinks along with the long one, so that both look
  // alike.
  EXPECT_EQ(first.drawnFontSize(), second.drawnFontSize());
}

TEST(Box, PinsChildrenToItsEdges) {
  auto stack = make<Box>(Flow::Stack, Size{400, 300});
  Node& point = block(*stack, 20, 20);
  // A negative distance lets the child stick out by 5 at the right and the top: x = 400 + 5 - 20 =
  // 385.
  point.place().right = point.place().top = -5;
  Node& line = block(*stack, 1, 4);
  // Tied to both edges, the line is stretched to 400 - 30 - 30 = 340 and its own width of 1 no
  // longer counts.
  line.place().left = line.place().right = 30;
  line.place().bottom = 10;
  Node& middle = block(*stack, 50, 50);
  // middleY counts from the top, so 60 becomes 300 - 60 = 240 in the box's coordinates.
  middle.place().middleX = 100, middle.place().middleY = 60;
  stack->settle();
  EXPECT_EQ(point.box(), (Rect{385, 285, 20, 20}));
  EXPECT_EQ(line.box(), (Rect{30, 10, 340, 4}));
  EXPECT_EQ(middle.box().center(), (Vec2{100, 240}));
}

TEST_F(ControlTest, TellsWhatTheFingerDoes) {
  using enum ControlEvent;
  button();
  press({50, 50});
  // The button ends at 100. Crossing that edge tells two things at once, DragExit with DragOutside
  // on the way out and DragEnter with DragInside on the way back.
  drag({{60, 50}, {150, 50}, {160, 50}, {90, 50}});
  release({90, 50});
  EXPECT_THAT(events,
              ElementsAre(Down, DragInside, DragExit, DragOutside, DragOutside, DragEnter, DragInside, UpInside));
  events.clear();
  press({50, 50});
  release({300, 50});
  EXPECT_THAT(events, ElementsAre(Down, UpOutside));
}

TEST_F(ControlTest, IsNoTapOnceTheFingerHasMovedTooFar) {
  button().tapTolerance = 20;
  press({10, 50});
  // Still on the button, which is 100 wide, but 30 away from where the finger came down.
  release({40, 50});
  EXPECT_EQ(events.back(), ControlEvent::UpOutside);
}

TEST_F(ControlTest, IsNotLetGoWhenTheTouchIsTakenAway) {
  using enum ControlEvent;
  button();
  press({50, 50});
  drag({{53, 50}});
  stage().cancelTouch();
  EXPECT_THAT(events, ElementsAre(Down, DragInside, Cancel));
}

TEST_F(ControlTest, AnswersAnotherFingerWhileOneRests) {
  const auto counting = [this](Vec2 at, int& taps) -> Button& {
    Button& made = button();
    made.position = at;
    made.onTap([&taps] { ++taps; });
    return made;
  };
  int left = 0, right = 0;
  counting({0, 0}, left);
  // This button holds on to its touch once it is dragged; the second half of the test depends on
  // it.
  counting({200, 0}, right).keepsTouch = true;
  Fingers fingers;
  fingers.down(1, {50, 50}, 0);
  for (const double when : {1, 2}) {
    fingers.down(2, {250, 50}, when);
    fingers.up(2, {250, 50}, when + 0.1);
  }
  fingers.up(1, {50, 50}, 3);
  // The resting finger gave up its touch when the other came down, so lifting it at last is no tap
  // on the left button.
  EXPECT_EQ(std::pair(left, right), std::pair(0, 2));

  // Who drags keeps the touch.
  fingers.down(1, {220, 50}, 4);
  // Moves by 40 but stays on the right button. The other finger's tap is therefore ignored, and
  // lifting this one still counts.
  fingers.moved(1, {260, 50}, 4.1);
  fingers.down(2, {50, 50}, 4.2);
  fingers.up(2, {50, 50}, 4.3);
  fingers.up(1, {260, 50}, 4.4);
  EXPECT_EQ(std::pair(left, right), std::pair(0, 3));
}

// Beside the frame of a wide window only what covers all of it is seen.
TEST_F(ControlTest, IsTouchedAtTheSidesIfItCoversTheScreen) {
  Button& cover = button("cover");
  cover.place().width = frameSize().w, cover.place().height = frameSize().h;
  // The button was settled at its first size, so it has to be told that its place is another now.
  cover.place().changed();
  Button& edge = button("edge");
  int taps = 0;
  cover.onTap([&] { ++taps; });
  edge.onTap([&] { taps += 100; });
  press({-200, 50});
  drag({{-230, 50}});
  release({-230, 50});
  tap({frameSize().w + 300, 700});
  // Both taps lie outside the frame and reach the cover alone; one on the smaller button above it
  // would have added 100.
  EXPECT_EQ(taps, 2);
}

TEST_F(ControlTest, TakesTouchesInSilenceWhileDisabled) {
  button("below");
  // Lies over the first button. Though disabled it takes the touch, so the one below hears nothing
  // either.
  button("above").setEnabled(false);
  tap({50, 50});
  EXPECT_TRUE(events.empty());
  stage().scene().at<Button>("above").setEnabled(true);
  stage().scene().at<Button>("above").setGray(true);
  tap({50, 50});
  EXPECT_EQ(events.size(), 2u);  // grey, but it answers
}

TEST_F(ControlTest, AnswersOnItsNameToo) {
  auto& column = stage().scene().add(make<Box>(Flow::Column));
  auto& icon = column.add(make<Button>());
  icon.place().width = icon.place().height = 80;
  Node& name = block(column, 120, 30);
  int taps = 0;
  icon.onTap([&] { ++taps; });
  stage().settle();
  tap(name.middle());
  EXPECT_EQ(taps, 0);
  icon.named = true;
  tap(name.middle());
  // The name's middle is 15 above the column's foot and the column is 110 high, so 100 further up
  // misses the icon as well.
  tap(name.middle() + Vec2{0, 100});
  EXPECT_EQ(taps, 1);
}

TEST_F(ControlTest, MayLetGoOfItselfInItsOwnHandler) {
  Button& own = button();
  // The button has to last until its own handler has returned, even though the scene lets go of it
  // within.
  own.onTap([&own] { own.remove(); });
  tap({50, 50});
  EXPECT_TRUE(stage().scene().children().empty());
}

TEST_F(ControlTest, FindsWhatItStoodInWhenThatLeavesUnderTheFinger) {
  struct Panel : Node {
    explicit Panel(bool& isThere_) : isThere(isThere_) {}
    ~Panel() override { isThere = false; }
    bool& isThere;
  };
  bool isThere = true, wasThere = false;
  Node& panel = stage().scene().add(make<Panel>(isThere));
  // button() puts the new button into the scene; detach() takes it out again so that the panel can
  // own it.
  auto& inside = static_cast<Button&>(panel.add(button().detach()));
  inside.onTap([&] { wasThere = isThere; });
  press({50, 50});
  // From here on the touch alone keeps the panel and the button in it. The panel may go when the
  // handler has run, not before.
  panel.remove();
  release({50, 50});
  EXPECT_TRUE(wasThere);
  EXPECT_FALSE(isThere);
}

TEST_F(ControlTest, IsSeenByTheHookBeforeItsHandler) {
  std::vector<std::string> seen;
  button("btnOk").onTap([&] { seen.push_back("handler"); });
  Control::setHook([&](Control& control, ControlEvent event) {
    if (event == ControlEvent::UpInside) seen.push_back("hook " + control.name);
  });
  tap({50, 50});
  // The hook serves all controls and refers to a local list, so it must not outlive this test.
  Control::setHook(nullptr);
  EXPECT_THAT(seen, ElementsAre("hook btnOk", "handler"));
}

TEST_F(ControlTest, RepeatsWhileItIsHeld) {
  int count = 0;
  Button& plus = button();
  plus.onTap([&] { ++count; });
  plus.repeatWhileHeld(0.3f, 0.1f);
  for (const float frame : {0.01f, 0.1f}) {
    count = 0;
    press({50, 50});
    // Repeats are due at 0.3, 0.4, 0.5, 0.6 and 0.7, which makes five; letting go adds the tap
    // itself. One more or less is allowed for rounding, above all with long frames.
    for (float passed = 0; passed < 0.795f; passed += frame) scheduler().step(frame);
    EXPECT_NEAR(count, 5, 1) << frame;
    release({50, 50});
    EXPECT_NEAR(count, 6, 1) << frame;
  }
}

TEST_F(ControlTest, ShowsTheTitleOfItsState) {
  Button& tab = button();
  tab.setTitle("Bag");
  tab.setTitle("Bag!", ButtonState::Selected);
  TextStyle grey;
  grey.fill = rgb(0x808080);
  tab.setTitleStyle(grey, ButtonState::Disabled);
  tab.setSelected(true);
  EXPECT_EQ(tab.titleLabel().text(), "Bag!");
  tab.setSelected(false);
  tab.setEnabled(false);
  // The disabled state was given a style but no title, so the normal title is shown in that style.
  EXPECT_EQ(tab.titleLabel().text(), "Bag");
  EXPECT_EQ(tab.titleLabel().style().fill, rgb(0x808080));
}

TEST_F(ControlTest, TakesWhatIsTyped) {
  auto& name = stage().scene().add(make<EditBox>());
  name.place().width = 300, name.place().height = 60;
  name.anchor = {};
  name.setMaxLength(6);
  int changes = 0, done = 0;
  name.onChange([&] { ++changes; });
  name.onDone([&] { ++done; });
  tap({50, 30});
  ASSERT_EQ(stage().focus(), &name);
  // The control character, the mark that turns the writing direction and the line break are
  // dropped, which leaves two letters.
  name.onText("关\x7f\u202e羽\n");
  name.onKey(Key::Left);
  name.onKey(Key::Backspace);
  name.onText("张");
  EXPECT_EQ(name.text(), "张羽");
  // Two of six places are taken, so only "abcd" gets in, at the cursor between the two letters.
  name.onText("abcdefgh");
  EXPECT_EQ(name.text(), "张abcd羽");
  // Three inputs and one deletion; moving the cursor changes nothing.
  EXPECT_EQ(changes, 4);
  name.onKey(Key::Enter);
  EXPECT_EQ(done, 1);
  EXPECT_EQ(stage().focus(), nullptr);
}

TEST_F(ControlTest, ShowsWhatAnInputMethodComposes) {
  auto& name = stage().scene().add(make<EditBox>());
  name.place().width = 300, name.place().height = 60;
  name.anchor = {};
  // Reaches for the label through the box's children. The cast throws if another kind of node
  // stands there, so a changed structure is noticed.
  const auto shown = [&] { return dynamic_cast<Label&>(*name.children()[0]->children()[0]).text(); };
  tap({50, 30});
  name.onText("关羽");
  name.onKey(Key::Left);
  name.onComposing("zhang");
  EXPECT_EQ(shown(), "关zhang羽");
  // What is being composed is shown at the cursor but isn't part of the text until onText() brings
  // the final letters.
  EXPECT_EQ(name.text(), "关羽");
  name.onText("张");
  EXPECT_EQ(shown(), "关张羽");
  name.setPassword(true);
  name.onComposing("fei");
  // Three letters of the text and three being composed, each hidden by a dot. Losing the focus
  // drops the latter.
  EXPECT_EQ(shown(), "●●●●●●");
  stage().setFocus(nullptr);
  EXPECT_EQ(shown(), "●●●");
}

TEST_F(ControlTest, TabLeadsThroughTheBoxesOfAWindow) {
  const auto boxIn = [](Node& parent) { return &parent.add(make<EditBox>()); };
  Node& below = stage().scene();
  // Stands outside the modal window and must be passed over.
  boxIn(below);
  Node& window = below.add(make<Node>());
  window.modal = true;
  Node *const name = boxIn(window), *const hidden = boxIn(window), *const password = boxIn(window);
  hidden->visible = false;
  focusNextInput();
  EXPECT_EQ(stage().focus(), nullptr);
  stage().setFocus(name);
  // Skips the hidden box; the next call finds no further one and returns to the first.
  focusNextInput();
  EXPECT_EQ(stage().focus(), password);
  focusNextInput();
  EXPECT_EQ(stage().focus(), name);
}

TEST_F(ControlTest, PutsTheNextLetterWhereTheFingerWas) {
  auto& note = stage().scene().add(make<EditBox>());
  note.place().width = 200, note.place().height = 200;
  note.anchor = {};
  note.setMultiLine(true);
  TextStyle plain;
  plain.size = 20;
  note.setStyles(plain, plain);
  note.setText("火烧赤壁\n草船借箭，诸葛亮借来东风十万");  // the second line wraps after ten letters
  note.settle();
  // Letters are 20 wide, so x = 41 is just behind the second one; 45 from the top lies in the
  // second row.
  tap({41, 200 - 45});
  note.onText("A");
  // The added "A" has pushed the tenth letter into the third row, where it now stands first; x =
  // 21 is just behind it.
  tap({21, 200 - 75});
  note.onText("B");
  EXPECT_EQ(note.text(), "火烧赤壁\n草船A借箭，诸葛亮借来B东风十万");
}

TEST_F(ControlTest, SlidesToTheFinger) {
  auto& volume = stage().scene().add(make<Slider>());
  volume.place().width = 208, volume.place().height = 60;
  volume.anchor = {};
  volume.setRange(0, 50);
  std::vector<float> heard;
  volume.onChange([&](float value) { heard.push_back(value); });
  volume.setValue(70);
  EXPECT_EQ(volume.value(), 50);
  press({104, 30});
  drag({{54, 90}, {-300, 30}});
  release({-300, 30});
  // The knob's way is 200 long with 4 left over at each end: (54 - 4) / 200 * 50 = 12.5. A finger
  // above the slider still moves it, one far to the left gives 0, and setValue() tells nobody.
  EXPECT_THAT(heard, ElementsAre(25, 12.5f, 0));
}

namespace {
struct ListTest : ControlTest {
  ListTest() {
    list.setCell([this] {
      ++made;
      return make<Node>(Size{200, 40});
    });
  }
  void fill(int count) {
    std::vector<int> items(static_cast<size_t>(count));
    for (int i = 0; i < count; ++i) items[size_t(i)] = i;
    // The item becomes the cell's tag, by which inView() knows it. The differing heights matter
    // only to a list that is `uneven`.
    list.fill(items, [](Node& cell, int item) {
      cell.tag = item;
      cell.size.h = item % 2 ? 60 : 40;
    });
  }
  std::vector<int> inView() const {
    std::vector<int> tags;
    for (const auto& cell : list.content().children()[0]->children())
      if (cell->visible) tags.push_back(cell->tag);
    // Cells are used again for other entries, so their order among the children says nothing about
    // their place.
    std::ranges::sort(tags);
    return tags;
  }
  void frames(int count) {
    for (int i = 0; i < count; ++i) {
      scheduler().step(1 / 60.f);
      stage().scene().settle();
    }
  }
  ListView& list = stage().scene().add(make<ListView>(Scroll::Down, Size{200, 200}));
  int made = 0;
};
}  // namespace

TEST_F(ListTest, MakesNoNewCellsWhenItScrolls) {
  fill(500);
  const int atFirst = made;
  // Five cells of 40 fill the view of 200; the rest is a small reserve.
  EXPECT_LE(atFirst, 8);
  for (int i = 0; i < 40; ++i) {
    press({100, 20});
    drag({{100, 60}, {100, 180}});
    frames(1);
    release({100, 180});
    frames(30);
  }
  EXPECT_GT(list.offset().y, list.minOffset().y + 2000);
  list.scrollToEnd();
  EXPECT_THAT(inView(), ElementsAre(495, 496, 497, 498, 499));
  EXPECT_EQ(made, atFirst);
}

TEST_F(ListTest, HasItsBeginningAtTheLeastOffset) {
  fill(10);
  // Ten cells are 400 high in a view of 200, so the beginning is at 200 - 400 and the end at 0.
  EXPECT_EQ(list.offset().y, -200);
  EXPECT_THAT(inView(), ElementsAre(0, 1, 2, 3, 4, 5));
  list.scrollToCell(7);
  // Scrolls just far enough to show the cell whole: it ends 320 below the beginning, 120 more than
  // the view holds, and -200 + 120 = -80.
  EXPECT_EQ(list.offset().y, -80);
  list.setOffset({0, 500});
  EXPECT_EQ(list.offset().y, 0);
  fill(3);
  frames(1);
  EXPECT_EQ(list.offset().y, 80);  // what is shorter than the view stands at its top
}

TEST_F(ListTest, ScrollsToACellAskedForBeforeItHadRoom) {
  // Takes the list's size away for now; the wish to see cell 7 must be kept until it has room
  // again.
  const Size room = std::exchange(list.size, {});
  fill(10);
  list.scrollToCell(7);
  list.size = room;
  frames(1);
  EXPECT_EQ(list.offset().y, -80);
}

TEST_F(ListTest, TakesCellsOfUnequalHeight) {
  list.uneven = true;
  fill(10);
  // Five cells of 40 and five of 60 make 500.
  EXPECT_EQ(list.minOffset().y, 200 - 500);
  EXPECT_THAT(inView(), ElementsAre(0, 1, 2, 3, 4));
  list.scrollToCell(9);
  // From the end, 60 + 40 + 60 + 40 fill the view exactly.
  EXPECT_THAT(inView(), ElementsAre(6, 7, 8, 9));
}

// A finger of 2000 pixels a second, of which the device tells 120 times a second, and the list once a frame.
TEST_F(ListTest, IsFlungAsFarWithFewFramesAsWithMany) {
  // Drags for `lasts` seconds, lets go and returns how far the list ran on by itself. `tellsWhen`
  // chooses whether each report carries its own time or just that of the frame.
  const auto glide = [this](int rate, double lasts, bool tellsWhen) {
    fill(500);
    list.scrollToCell(200);
    frames(1);
    const double frame = 1.0 / rate;
    const auto at = [&](double when) { return Vec2{100, float(20 + 2000 * std::min(when, lasts))}; };
    stage().touchDown(at(0), 0);
    const float before = list.offset().y;
    double now = 0, report = 0;
    for (bool isHeld = true; isHeld; stage().passTime(float(frame)), scheduler().step(float(frame))) {
      now += frame;
      // Hands over all reports due in this frame at once, ten of them at 12 frames a second. The
      // first at or after `lasts` lifts the finger and ends both loops.
      for (; isHeld && report < now; report += 1 / 120.0) {
        stage().touchMoved(at(report), tellsWhen ? report : now);
        if (report >= lasts) stage().touchUp(at(report), tellsWhen ? report : now), isHeld = false;
      }
    }
    for (int i = 0; i < 5 * rate; ++i) scheduler().step(float(frame));
    // Takes off what the finger itself has moved, 200 for a drag of 0.1 seconds.
    return list.offset().y - before - float(2000 * lasts);
  };
  for (const double lasts : {0.1, 0.15, 0.25}) {
    for (const int rate : {60, 45, 12}) EXPECT_NEAR(glide(rate, lasts, true), 610, 40) << rate << " " << lasts;
    // With one time for all reports of a frame the speed is known less well, so here it is enough
    // that the fling isn't lost.
    EXPECT_GT(glide(12, lasts, false), 400) << lasts;
  }
}

TEST_F(ListTest, LetsGoOfAFingerWhoseEntryGivesPlaceToAnother) {
  std::vector<int> tapped;
  list.setCell([] {
    auto cell = make<Box>(Flow::Row, Size{200, 40});
    auto& button = cell->add(make<Button>());
    button.place().width = 200, button.place().height = 40;
    return cell;
  });
  const auto show = [&](std::vector<int> ids) {
    list.fill(std::move(ids), [&](Node& cell, int id) {
      // Set anew at each filling, because a cell may now stand for another entry; the id is copied
      // into the handler.
      dynamic_cast<Button&>(*cell.children()[0]).onTap([&, id] { tapped.push_back(id); });
    });
  };
  constexpr Vec2 third{100, 100};
  show({1, 2, 3, 4});
  press(third);
  // Entry 3 stays in third place, so the finger that rests on it still makes a tap.
  show({1, 2, 3, 5, 6});
  release(third);
  press(third);
  // Now 5 stands under the finger that came down on 3. Lifting it counts for neither; only the
  // fresh tap afterwards reaches 5.
  show({2, 3, 5, 6});
  release(third);
  tap(third);
  EXPECT_THAT(tapped, ElementsAre(3, 5));
}

TEST_F(ListTest, LeavesATapToTheButtonInItsCell) {
  int taps = 0;
  list.setCell([&] {
    auto cell = make<Box>(Flow::Row, Size{200, 40});
    auto& button = cell->add(make<Button>());
    button.place().width = 200, button.place().height = 40;
    button.onTap([&] { ++taps; });
    return cell;
  });
  list.fill(std::vector<int>(50), [](Node&, int) {});
  tap({100, 100});
  EXPECT_EQ(taps, 1);
  press({100, 100});
  // Moving by 50 makes this a scroll of the list, so the button under the finger must not take the
  // release for a tap.
  drag({{100, 120}, {100, 150}});
  release({100, 150});
  EXPECT_EQ(taps, 1);
}
