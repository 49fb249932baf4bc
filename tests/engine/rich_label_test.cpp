/*
 * Checks how marked-up strings become coloured labels and emoticons, and how a countdown writes
 * into a label. The first group flattens the children of a RichLabel into one string, so runs,
 * colours and order are compared together. The countdown tests share a fixture with a clock moved
 * by hand and a state machine of its own; the clock moves first, then the machine is updated, then
 * the scheduler steps, and only then is the label read.
 */
#include "gamebase/rich_label.h"

#include <gmock/gmock.h>

#include "engine/clock.h"
#include "engine/label.h"
#include "engine/scheduler.h"
#include "engine/sprite.h"
#include "gamebase/game_state_machine.h"
#include "gamebase/text.h"
#include "gamebase/time_label.h"
#include "in_language.h"

namespace {
// "#255,0,0 b": the coloured texts in the order in which they stand; emoticons as "<>".
std::string shown(const RichLabel& rich) {
  std::string out;
  for (const auto& part : rich.children()) {
    if (!out.empty()) out += '|';
    // A child that is no Label counts as an emoticon.
    const auto* label = dynamic_cast<const Label*>(part.get());
    if (!label) {
      out += "<>";
      continue;
    }
    const Color fill = label->style().fill;
    out += fillText("#%d,%d,%d %s", int(fill.r), int(fill.g), int(fill.b), label->text());
  }
  return out;
}

struct Countdown : testing::Test {
  // The members are set up before this body runs, so "before" has already kept the old machine
  // when the global is replaced. The destructor puts it back.
  Countdown() { g_GameStateMachine = &machine; }
  ~Countdown() override { g_GameStateMachine = before; }
  // The scheduler gets just 0.02 however many seconds pass, so the time shown must come from the
  // clock. The label is read at the end and has to exist still.
  std::string after(double seconds) {
    clock.advance(seconds);
    machine.update();
    scheduler().step(0.02f);
    return label->text();
  }
  ManualClock clock;
  mxGameStateMachine* const before = g_GameStateMachine;
  mxGameStateMachine machine;
  Ref<Label> label = make<Label>("");
  mxTimeLabel& countdown = mxTimeLabel::create(*label, "over", " left", false, "still ");
};
}  // namespace

TEST(RichLabel, ShowsRunsInTheirColours) {
  const InLanguage use(ELanguageType::fr);
  RichLabel rich({300, 100});
  rich.setRichString("é[color=0xFF0000]b[face=3][/color]c");
  EXPECT_EQ(shown(rich), "#255,255,255 é|#255,0,0 b|<>|#255,255,255 c");
  const auto& parts = rich.children();
  // Rising x positions show that the runs follow each other on one line.
  for (size_t i = 1; i < parts.size(); ++i) EXPECT_GT(parts[i]->position.x, parts[i - 1]->position.x);

  setLanguageConfig(ELanguageType::ru);
  // The same string in Russian loses its red and its emoticon, while the letters stay.
  rich.setRichString("é[color=0xFF0000]b[face=3][/color]c");
  EXPECT_EQ(shown(rich), "#255,255,255 é|#255,255,255 b|#255,255,255 c");
}

TEST(RichLabel, ShowsWhatIsLeftOfBrokenTexts) {
  const InLanguage use(ELanguageType::fr);
  RichLabel rich({600, 100});
  // The broken bytes stand before, inside and after the coloured run. The pattern leaves open what
  // appears in their place, but the good letters and the colours around them must survive.
  rich.setRichString("a\xe8\xb5[color=0xFF0000]\xffé\t\xf4\x90\x80\x80[/color]z\xf0");
  EXPECT_THAT(shown(rich), testing::MatchesRegex("#255,255,255 a.*\\|#255,0,0 .*é.*\\|#255,255,255 z.*"));
}

TEST(RichLabel, MovesWholeWordsToTheNextLineAndKeepsTheirColour) {
  const InLanguage use(ELanguageType::en);
  RichLabel rich({100, 100});
  // Blanks where a line wraps disappear, as does the tab after the first word. The two blanks
  // after the written line break stay and show in front of "now".
  rich.setRichString("Deals\t [color=0xFF0000]heavy  damage\n  now[/color] again");
  EXPECT_EQ(shown(rich), "#255,255,255 Deals|#255,0,0 heavy|#255,0,0 damage|#255,0,0   now|#255,255,255 again");
  EXPECT_LE(rich.textSize().w, 100);
}

TEST_F(Countdown, ShowsTheTimeThenZeroThenTheRestingText) {
  int calls = 0;
  countdown.setCustomCallback([&] { ++calls; });
  // Starting with 0 shows the resting text at once and doesn't call back, as the count further
  // down is still 0.
  countdown.start(0);
  EXPECT_EQ(label->text(), "over");
  countdown.start(2);
  EXPECT_EQ(label->text(), "still 00:00:02 left");
  // Seconds are rounded up: with 1.5 left it shows 2, with 0.9 left it shows 1. At 2.1 seconds
  // zero appears, and the resting text and the callback come with the next second.
  EXPECT_EQ(after(0.5), "still 00:00:02 left");
  EXPECT_EQ(after(0.6), "still 00:00:01 left");
  EXPECT_EQ(calls, 0);
  EXPECT_EQ(after(1), "still 00:00:00 left");
  EXPECT_EQ(after(1), "over");
  EXPECT_EQ(calls, 1);
}

TEST_F(Countdown, StandsStillOnASpecialTextUntilTheNextStart) {
  countdown.setAutoMS(true);
  // 90061 seconds are a day, an hour, a minute and a second; in this form just the minutes and
  // seconds show, 01:01.
  countdown.start(90061);
  EXPECT_EQ(label->text(), "still 01:01 left");
  countdown.setSpecialString("closed");
  // Neither clear() nor the passing time replaces the special text; the next start does.
  countdown.clear();
  EXPECT_EQ(after(2), "closed");
  countdown.start(60);
  EXPECT_EQ(label->text(), "still 01:00 left");
}

TEST_F(Countdown, MayLoseItsLabelWhenTheTimeIsUp) {
  // The callback drops the test's label while the countdown writing to it is still at work. The
  // steps are spelled out below because after() would read the label that is gone.
  countdown.setCustomCallback([this] { label.reset(); });
  countdown.start(1);
  clock.advance(2);
  machine.update();
  scheduler().step(0.02f);
  EXPECT_FALSE(label);
}
