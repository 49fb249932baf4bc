// Figures in motion.
#include "engine/skeleton.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {
// In this form y grows downwards, so the arm's -20 is 20 up, and a positive angle turns clockwise.
// Keys are pairs of time and value. "leg" is no bone of the figure; its keys have to be passed
// over without harm.
Ref<const SkeletonData> arm() {
  const Json file = *parseJson(R"({"bones": [{"name": "root"}, {"name": "arm", "parent": "root", "x": 10, "y": -20},
                                             {"name": "hand", "parent": "arm", "x": 30, "y": 0}],
    "sequences": {"turn": {"length": 1, "keys": {"arm.rotate": [[0, 0], [1, 90]], "leg.rotate": [[0, 5]]},
                           "events": [[0, "go"], [0.5, "half"], [1, "there"]]},
                  "raised": {"length": 2, "loop": true, "keys": {"arm.y": [[0, -100], [2, -100]], "arm.sx": [[0, 2]]}}}})");
  return readSkeleton(readMotions(file), Json(), {});
}

// Each test gets a figure and a list of its own, so no sequence or event carries over.
struct SkeletonTest : testing::Test {
  Skeleton figure{arm()};
  std::vector<std::string> events;
  SkeletonTest() {
    figure.onEvent = [this](const std::string& name) { events.push_back(name); };
  }
};
}  // namespace

TEST_F(SkeletonTest, BonesCarryEachOther) {
  figure.setAnimation("turn", false);
  figure.update(1);
  const auto hand = figure.findBone("hand");
  ASSERT_TRUE(hand);
  // The arm hangs from 10, 20 up; turned clockwise, what was to the right is below.
  EXPECT_NEAR(hand->position.x, 10, 1e-3);
  // The arm stands at 20 and the hand hangs 30 below it, at -10.
  EXPECT_NEAR(hand->position.y, 20 - 30, 1e-3);
  EXPECT_NEAR(hand->rotation, 90, 1e-3);
  EXPECT_FALSE(figure.findBone("tail"));
}

TEST_F(SkeletonTest, PlaysOneSequenceAfterAnotherToTheMoment) {
  const auto turn = figure.setAnimation("turn", false);
  const auto raised = figure.addAnimation("raised", true);
  // At double speed 0.4 s bring the sequence to 0.8. It ends after 0.5 s, and of the 0.75 s played
  // in all the remaining 0.25 go to the next one. endTime stays 1, as it counts in the sequence's
  // own time.
  turn->timeScale = 2;
  figure.update(0.4f);
  EXPECT_FALSE(turn->complete);
  EXPECT_EQ(turn->endTime(), 1);
  figure.update(0.35f);  // over after 0.5 s
  EXPECT_TRUE(turn->complete);
  EXPECT_EQ(figure.current(), raised.get());
  EXPECT_NEAR(raised->time, 0.25f, 1e-4);
  EXPECT_THAT(events, ElementsAre("go", "half", "there"));
}

TEST_F(SkeletonTest, LoopsRaiseTheirEventsEachRound) {
  figure.setAnimation("turn", true);
  // 1.8 s are one full round and 0.8 of the second, whose "there" is still to come.
  for (int i = 0; i < 6; ++i) figure.update(0.3f);
  EXPECT_THAT(events, ElementsAre("go", "half", "there", "go", "half"));
  figure.update(1000);  // whatever a frame skips is not made up for
  // At most one more round of three events may follow the five.
  EXPECT_LE(events.size(), 8u);
}

TEST_F(SkeletonTest, SequencesPassIntoEachOther) {
  figure.mix = 0.1f;
  figure.setAnimation("turn", false);
  figure.update(1);
  figure.setAnimation("raised", true);
  figure.update(0.05f);
  // Half of the 0.1 s has passed: the turn is half way from 90 to 0 and the lift at 50 of its 100.
  // Afterwards the doubled arm holds the hand at 2 * 30 = 60.
  EXPECT_NEAR(figure.findBone("arm")->rotation, 45, 1e-3);
  EXPECT_NEAR(figure.findBone("arm")->position.y, 20 + 50, 1e-3);
  figure.update(0.05f);
  EXPECT_NEAR(figure.findBone("arm")->rotation, 0, 1e-3);
  EXPECT_NEAR(figure.findBone("hand")->position.x, 10 + 60, 1e-3);
}

TEST_F(SkeletonTest, AMissingSequenceChangesNothing) {
  const auto turn = figure.setAnimation("turn", false);
  // Null comes back, and the sequence under way stays.
  EXPECT_FALSE(figure.setAnimation("dance", true));
  EXPECT_FALSE(figure.addAnimation("dance", true));
  EXPECT_EQ(figure.current(), turn.get());
  EXPECT_EQ(figure.data().duration("dance"), 0);
}

TEST_F(SkeletonTest, AnEventMaySetAnotherSequence) {
  // Replaces the recorder of the fixture. The sequence is changed in the middle of update, while
  // "turn" is being played, and update has to go on with the new one.
  figure.onEvent = [this](const std::string& event) {
    if (event == "half") figure.setAnimation("raised", true);
  };
  figure.setAnimation("turn", false);
  figure.update(0.7f);
  EXPECT_EQ(figure.current()->name, "raised");
}
