// What the handlers of tasks, passes, seasons and a newcomer's goals make of the player's state.
#include "gamebase/text.h"
#include "gamecore/goals/overlord_tables.h"
#include "gamelogic/common/target_track.h"
#include "gamelogic/passes/level_forecast.h"
#include "player.h"

namespace {
// The server's clock stands at 1,000,000.
struct Goals : PlayerTest {
  // Wraps the given JSON members into a player with role id 7 at level 30. The role id matters to
  // the ranking test, where a leader with id 7 is the player himself.
  static void enterWith(std::string_view parts) {
    enter(R"({"RoleBaseInfo": {"RoleId": 7, "Level": 30}, "ForceInfo": {"LevelId": 30001}, )" + std::string(parts) +
          "}");
  }
};
}  // namespace

TEST_F(Goals, ChestsShareTheirBar) {
  const std::vector<TrackTarget> chests{{100, {}, false}, {200, {}, false}, {400, {}, false}, {1000, {}, false}};
  // Evenly shared, four chests take 25% each whatever their price: 150 points lie halfway between
  // 100 and 200, hence 25 + 12.5 = 37.5. To scale it is 150 / 1000 = 15%. The scaled bar ends at
  // 99.9, the even one at 100, and points beyond the last chest add nothing.
  for (const auto& [points, even, toScale] :
       {std::tuple{0, 0.f, 0.f}, {150, 37.5f, 15.f}, {400, 75.f, 40.f}, {1000, 100.f, 99.9f}, {5000, 100.f, 99.9f}}) {
    EXPECT_FLOAT_EQ(trackPercent(points, chests), even) << points;
    EXPECT_FLOAT_EQ(trackPercent(points, chests, true), toScale) << points;
  }
}

TEST_F(Goals, TitlesCallForThePlayer) {
  enterWith(R"("PeerageInfo": {"BaseInfo": {"PeerageId": 3}, "UpgradeTask": [{"TaskId": 4}, {"TaskId": 9, "State": 1},
                                                        {"TaskId": 1, "State": 2}, {"TaskId": 2, "State": 1}]})");
  // State 1 goes before a missing state (task 4) and before State 2, although task 1 has the
  // lowest id. Between the two tasks in State 1 the lower id wins, not the place in the list.
  EXPECT_EQ(g_Self->kTaskHandler->getPeerageTask()->TaskId, 2);
  // An empty task list calls because nothing is left undone, while a task still in State 0 holds
  // the call back. At PeerageId 36 even a task in State 1 is ignored, and without any title data
  // nothing calls.
  const std::pair<const char*, bool> cases[] = {
      {R"({"BaseInfo": {"PeerageId": 3}, "UpgradeTask": [{"State": 0}, {"State": 2}]})", false},
      {R"({"BaseInfo": {"PeerageId": 3}, "UpgradeTask": []})", true},
      {R"({"BaseInfo": {"PeerageId": 36}, "UpgradeTask": [{"State": 1}]})", false},
      {"null", false}};
  for (const auto& [info, calls] : cases) {
    enterWith(R"("PeerageInfo": )" + std::string(info));
    EXPECT_EQ(g_Self->kTaskHandler->hasPeerageNotify(), calls) << info;
  }
}

TEST_F(Goals, BoughtLevelsAreForecastWithTheirRank) {
  // Builds a ranking of levels 90, 85, 85 and 80 above a player of level 70, then returns the
  // forecast for the target without its common opening, so that the cases compare just what
  // follows it.
  const auto forecast = [](int active, long long first, int target) {
    enterWith(R"("OverlordInfo": {"BaseInfo": {"Active": )" + numText(active) + R"(}, "LevelInfo": {"Level": 70}})");
    std::vector<RankDetail> ranks(4);
    for (size_t i = 0; const int level : {90, 85, 85, 80}) ranks[i].RankData = {int(i) + 1, double(level)}, ++i;
    ranks[0].RoleBaseInfo.RoleId = first;
    // An id of 0 asks for a list with a single entry, the one of level 80, moved up to rank 1. The
    // braces copy that entry before the vector is overwritten.
    if (first == 0) ranks = {ranks.back()}, ranks[0].RankData.Rank = 1;
    g_Self->kOverlordHandler->updateOverlordRankList(ranks);
    return forecastLevel(target).text.substr(text(11421, target).size());
  };
  EXPECT_EQ(forecast(0, 1, 80), text(11422) + text(11715));
  // Level 80 draws even with rank 4; the next one up is rank 3 at 85, which is 5 levels away.
  EXPECT_EQ(forecast(1, 1, 80), text(11422) + text(11716, 3, 5));
  EXPECT_EQ(forecast(1, 0, 80), text(11422)) << "nobody stands above the first";
  EXPECT_EQ(forecast(0, 1, 85), text(11510, 2));
  // Level 86 passes both players at 85 and stays 90 - 86 = 4 levels behind the first.
  EXPECT_EQ(forecast(1, 1, 86), text(11426, 1, 4, 1));
  EXPECT_EQ(forecast(1, 1, 95), text(11425, 5));
  // Here the leader has the player's own role id, so there is no lead over somebody else to
  // report, unlike the 95 - 90 = 5 of the line before.
  EXPECT_EQ(forecast(1, 7, 95), text(11448));
  // Uses the ranking left by the last call above: its leader still stands at 90, so level 86 earns
  // the awards of rank 2.
  EXPECT_THAT(forecastLevel(86).awards.open, testing::ElementsAreArray(mxOverlordRankAwardTable.getAwardByRank(2)));
}

TEST_F(Goals, ASeasonRemindsOfWhatCanBeHad) {
  // The player holds 2 of money 55. A price of 2 reminds and 3 does not; nor does an entry whose
  // Count has reached its LimitNum, or one with no limit given. The last row has no price but a
  // running period, which starts exactly at the server's clock, and stays quiet.
  const std::pair<const char*, bool> cases[] = {
      {R"("ScoreList": [{"Score": 2, "LimitNum": 1, "AwardList": [[1, 14, 1]]}])", true},
      {R"("ScoreList": [{"Score": 3, "LimitNum": 1, "AwardList": [[1, 14, 1]]}])", false},
      {R"("ScoreList": [{"Score": 2, "LimitNum": 1, "Count": 1, "AwardList": [[1, 14, 1]]}])", false},
      {R"("ScoreList": [{"Score": 2, "AwardList": [[1, 14, 1]]}])", false},
      {R"("ActStart": 1000000, "ActEnd": 2000000, "ScoreList": [{"LimitNum": 1, "AwardList": [[1, 14, 1]]}])", false}};
  for (const auto& [draw, reminds] : cases) {
    enterWith(R"("MoneyList": [{"Id": 55, "Count": 2}], "SeasonInfo": {"SeasonHero": [{"DrawType": 1, )" +
              std::string(draw) + "}]}");
    EXPECT_EQ(g_Self->kSeasonHandler->hasRedPoint(), reminds) << draw;
  }
}

TEST_F(Goals, DaysToComeRaiseNoRedPoint) {
  // Takes the first task of day 3 from the table, so no task id is fixed here.
  const int third = std::ranges::find(mxNoviceTask14Table.records, 3, &NoviceTaskRow::day)->id;
  // The task of day 3 counts from Day 10 on, 7 days after its own number; on Day 9 it is still to
  // come even though its State is 1.
  for (const auto& [day, waits] : {std::pair{9, false}, {10, true}}) {
    enterWith(R"("NoviceTask14Info": {"BaseInfo": {"StartTm": 1, "EndTm": 2000000, "Day": )" + numText(day) +
              R"(}, "TaskList": [{"State": 1, "TaskId": )" + numText(third) + "}]}");
    // The handler outlives the round and the previous one left this flag set, so it has to be
    // cleared again.
    g_Self->kNoviceTaskHandler->firstNoviceTask14 = false;
    EXPECT_TRUE(g_Self->kNoviceTaskHandler->hasNoviceTask14Notify()) << "until it has been seen";
    g_Self->kNoviceTaskHandler->firstNoviceTask14 = true;
    EXPECT_EQ(g_Self->kNoviceTaskHandler->hasNoviceTask14Notify(), waits) << day;
  }
}
