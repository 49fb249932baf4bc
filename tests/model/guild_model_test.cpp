/*
 * Checks the guild handler's red point and member list, and the spinning reels. The guild tests
 * enter a player and then hand over the guild's detail as a second step, since the handler judges
 * by both. The reels need no player: they are stepped frame by frame until they stop.
 */
#include "gamecore/guild/legion_handler.h"
#include "gamelogic/common/reels.h"
#include "player.h"

namespace {
struct GuildModel : PlayerTest {
  static mxLegionHandler& legion() { return *g_Self->kLegionHandler; }
  // Role 1 has nothing left to do today in a guild of level 3, which role 2 leads.
  static void enterGuild(const std::string& info = "", const std::string& detail = "") {
    // The extra members follow the defaults in the same object, so a case may repeat a key such as
    // Donate; it relies on the later one taking effect.
    enter(R"({"RoleBaseInfo": {"RoleId": 1, "Level": 30}, "LegionInfo": {"LegionId": 7, "Donate": {"DailyCount": 3},
              "RollingInfo": {"RollingCount": 1})" +
          info + "}}");
    legion().updateLegionDetail(fromJson<Part<LegionDetail>>(parsed(
        R"({"LegionBaseInfo": {"LegionId": 7, "Level": 3}, "LegionSetInfo": {"LeaderId": 2, "Adviser": [3]},
            "LegionBossInfo": {"BossId": 1})" +
        detail + "}")));
  }
  static LegionMember member(long long id, int active) { return {{.RoleId = id, .RoleName = ""}, {}, active}; }
};
}  // namespace

TEST_F(GuildModel, MarksWhatWaits) {
  // The first row shows that the defaults call for nothing, so each later row owes its mark to its
  // own change. With 1000 in WeekTarget, a WeekDonate of 3000 calls and 2499 does not. The dinners
  // run from 999999 to 1000001, around the server's clock, and State 2 silences one.
  const std::tuple<std::string, std::string, bool> cases[] = {
      {"", "", false},
      {R"(,"Donate": {"DailyCount": 2})", "", true},
      {R"(,"Donate": {"DailyCount": 3, "WeekDonate": 3000, "WeekTarget": [1000]})", "", true},
      {R"(,"Donate": {"DailyCount": 3, "WeekDonate": 2499, "WeekTarget": [1000]})", "", false},
      {R"(,"RollingInfo": {"RollingCount": 1, "OpenState": 1})", "", true},
      {"", R"(,"LegionSetInfo": {"LeaderId": 1})", true},  // a leader has more free rolls
      {R"(,"DinnerList": [{"Index": 1, "StartTm": 999999, "EndTm": 1000001}])", "", true},
      {R"(,"DinnerList": [{"Index": 1, "StartTm": 999999, "EndTm": 1000001, "State": 2}])", "", false},
      {R"(,"BossInfo": {"DailyCount": 2, "CombatCount": 1})", "", true},
      {R"(,"BossInfo": {"DailyCount": 2})", R"(,"LegionBaseInfo": {"Level": 2})", false},
      {"", R"(,"LegionBossInfo": {"BossId": 1, "PassState": 1})", true},
      {R"(,"BossInfo": {"PassAward": [1]})", R"(,"LegionBossInfo": {"BossId": 2})", false},
      {R"(,"LegionId": 0, "Donate": {})", "", false}};
  for (const auto& [info, detail, waits] : cases) {
    enterGuild(info, detail);
    EXPECT_EQ(legion().hasRedPoint(), waits) << info << detail;
  }
}

TEST_F(GuildModel, SortsMembersAndForgetsThemWithTheirGuild) {
  enterGuild();
  legion().updateMemberList({member(1, 50), member(2, 10), member(3, 30), member(4, 70)});
  std::vector<long long> order;
  for (const LegionMember& each : legion().memberList) order.push_back(each.id());
  // Leader 2 and adviser 3 come first in spite of their low activity; then 4 with 70 precedes 1
  // with 50.
  EXPECT_THAT(order, testing::ElementsAre(2, 3, 4, 1));
  // Entering the same guild again must keep the list, whereas a new LegionId empties it.
  enterGuild();
  EXPECT_EQ(legion().memberList.size(), 4u);
  enterGuild(R"(,"LegionId": 8)");
  EXPECT_TRUE(legion().memberList.empty());
}

TEST(Reels, StopAtTheirValuesInTheSameTimeAtAnyFrameRate) {
  std::vector<float> times;
  for (const float frame : {1.f / 20, 1.f / 45, 1.f / 500}) {
    Reels reels;
    reels.set({7, 2, 2, 0, 2});
    reels.spinTo({3, 1, 7, 2, 99});
    float time = 0;
    // The limit of 60 seconds ends the loop should the reels never stop.
    for (; reels.isSpinning() && time < 60; time += frame) {
      EXPECT_EQ(reels.place(0), 7);  // held
      reels.advance(frame);
    }
    // The reels turn forwards only: from 2 to the value 1 the way leads on to place 8, which is 1
    // + 7. The 99 ends at place 8 as well.
    EXPECT_THAT((std::array{reels.place(1), reels.place(2), reels.place(3), reels.place(4)}),
                testing::ElementsAre(8, 7, 2, 8));
    times.push_back(time);
  }
  // A run can overshoot by up to one frame, at most 1/20 = 0.05 seconds, so the tolerance has to
  // be a little wider than that.
  EXPECT_THAT(times, testing::Each(testing::FloatNear(times[1], 0.06f)));
}
