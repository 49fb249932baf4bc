// The rules of the events' games: those that the client plays by, and the practice server's.
#include <gmock/gmock.h>

#include "engine/lists.h"
#include "gamecore/games/fusion_board.h"
#include "gamecore/games/scratch_lines.h"
#include "gamelogic/festivals/light_run.h"
#include "practice/events/schedule.h"
#include "practice/games/shaft.h"
#include "practice/social/mail.h"
#include "rules.h"

using testing::ElementsAre;

// Fixture for the games, which are played by requests: play() sends the UUID that the latest
// start() stored. The generator has a fixed seed and is made anew for each test, so what a test
// draws from it repeats exactly.
class GamesRules : public NewPlayerRules {
 protected:
  // The event starts and the player's time moves on in one transaction, and he enters again before
  // the event is read. The result refers to the live event, so tests can write to it.
  template <class Event>
  Event& start(std::string_view kind, EventList<Event> list) {
    world.transact([&] {
      startEvents(world, kServer, kind);
      passPlayerTime(world, world.edit(player.id()));
    });
    enterAnew();
    uuid_ = running(list).BaseInfo.UUID;
    return running(list);
  }
  template <class Event>
  Event& running(EventList<Event> list) {
    return (player.data.OperateInfo.edit().*list).at(0);
  }
  int play(const std::string& request, json::object record = {}) {
    record["UUID"] = uuid_;
    return ask("GS_Operate_" + request + "_Req", toText(record));
  }
  long long owns(EResourceType type, int id) const { return player.count({type, id}); }

  // No two neighbours have one colour, but for the pieces given.
  static FusionBoard chequered(const FusionBoard::Saved& pieces) {
    FusionBoard::Saved saved;
    // A step to a neighbour changes x + y by one, so colours 2 and 3 alternate: {1, 1} gets 2 and
    // {1, 2} gets 3. The given pieces come later in the list and replace those at the same spots.
    for (const auto [x, y] : FusionBoard::spots()) saved.push_back({x, y, 10, 1, 2 + (x + y) % 2});
    append(saved, pieces);
    return FusionBoard(saved);
  }

  std::string uuid_;
  Random random_{7};
};

TEST_F(GamesRules, PiecesMergeByTheirExperienceAndFall) {
  // Three equal pieces add their experience, and the result is the level which that sum reaches,
  // with that level's own experience. 3 * 550 = 1650 passes the 890 of level 10 but not the 1780
  // of level 11, so 890 is kept. A saved piece is x, y, experience, level, colour; a FusionPiece
  // is level, colour, experience.
  const struct {
    int exp, level, color;
    FusionPiece merged;
  } cases[]{{20, 2, 1, {4, 1, 60}}, {550, 9, 1, {10, 5, 890}}, {890, 10, 5, {12, 6, 2670}}};
  for (const auto& [exp, level, color, merged] : cases) {
    FusionBoard board = chequered({{1, 1, exp, level, color}, {1, 2, exp, level, color}, {2, 2, exp, level, color}});
    const FusionPiece above = board[{1, 3}];
    const auto move = board.caclNodeExp({1, 2}, 0, random_);
    ASSERT_TRUE(move);
    // The move is made at {1, 2}, yet the merged piece lies at {1, 1}. The piece from {1, 3} drops
    // into the freed spot, and both columns get one new piece at the top.
    EXPECT_EQ(move->merged, (FusionSpot{1, 1}));
    EXPECT_EQ((board[{1, 1}]), merged);
    EXPECT_EQ((board[{1, 2}]), above);
    EXPECT_THAT(move->dealt, ElementsAre(FusionSpot{1, 5}, FusionSpot{2, 5}));
  }

  // Two equal neighbours of level 11 still can't merge, so the board is stuck; {3, 3} has no
  // neighbour of its own colour.
  FusionBoard stuck = chequered({{1, 1, 1780, 11, 6}, {1, 2, 1780, 11, 6}});
  EXPECT_FALSE(stuck.canMerge());
  EXPECT_FALSE(stuck.caclNodeExp({1, 1}, 0, random_));
  EXPECT_FALSE(stuck.caclNodeExp({3, 3}, 0, random_));
}

TEST_F(GamesRules, PiecesAreDealtByTheBoardTheScoreAndTheNeighbour) {
  const FusionBoard board({{1, 2, 890, 10, 5}, {1, 1, 10, 1, 2}, {3, 2, 10, 1, 3}});
  const auto deal = [&](int cap, int score) {
    std::map<int, int> colors;
    int top = 0;
    for (int i = 0; i < 4000; ++i) {
      const FusionPiece piece = board.randomCurItem(cap, {2, 2}, score, random_);
      ++colors[piece.color];
      top = std::max(top, piece.level);
    }
    // Highest level, number of colours, and the share of colour 2 in tenths: 2000 of 4000 deals
    // gives 5. Chance moves that count by some 30 deals, far less than the 200 that would change
    // the rounding.
    return std::tuple(top, colors.size(), int(std::lround(colors[2] / 400.0)));
  };
  EXPECT_EQ(deal(4, 39'999), std::tuple(2, 3u, 5));
  EXPECT_EQ(deal(10, 40'000), std::tuple(6, 4u, 4));
}

TEST_F(GamesRules, AThresholdGivesOneChargeAGame) {
  FusionScores scores;
  const FusionBoard high = chequered({{1, 1, 2670, 12, 6}}), low = chequered({});
  // The high board comes twice with a low one between, to show that reaching the threshold again
  // in the same game gives no second charge.
  for (const FusionBoard* board : {&high, &low, &high}) board->caclScore(scores);
  EXPECT_EQ(scores.Clean, 2);
  EXPECT_EQ(scores.HistoryScore, 50'240);
}

TEST_F(GamesRules, ABrokenBoardIsDealtAnewAndNeverSaved) {
  // In turn: x too small, y too large, level and colour out of range, an entry that breaks off
  // after x, and one whose negative experience is mended from its level. Just the last survives,
  // so 24 of the 25 spots are dealt anew.
  const FusionBoard::Saved broken{{0, 1, 10, 1, 1}, {1, 6, 10, 1, 1}, {1, 1, 10, 31, 1}, {2, 2, 10, 1, 7}, {3},
                                  {4, 4, -5, 9, 2}};
  FusionBoard board(broken);
  EXPECT_EQ(board.fillGaps(0, random_).size(), 24u);
  EXPECT_EQ((board[{4, 4}]), (FusionPiece{9, 2, 550}));

  const auto save = [&](const FusionBoard::Saved& data, int score, const FusionMoves& moves = {}) {
    return play(
        "FusionUpdate",
        {{"BestScore", score}, {"Score", score}, {"Clean", 1}, {"Data", toJson(data)}, {"Moves", toJson(moves)}});
  };
  EXPECT_EQ(save(broken, 5000), ERefusal::IllegalRequest);
  EXPECT_EQ(save(board.saved(), board.score() + 10), ERefusal::IllegalRequest);
  // No moves explain so good a board.
  EXPECT_EQ(save(board.saved(), board.score()), 0);
  EXPECT_EQ(play("FusionAward", {{"Target", 3000}}), ERefusal::NotReached);

  // A game that is really played: the player doesn't choose his luck.
  const int luck = player.data.OperateInfo->FusionInfo->FusionBase.Luck;
  // The wrong luck goes first, as a paid award would turn the later claim into AlreadyTaken. Both
  // saves are accepted, but only the game played with the player's own luck reaches the target.
  for (const int used : {luck + 1, luck}) {
    FusionMoves moves;
    // Each round notes one more move and replays the whole record from an empty board, until the
    // score reaches 3000. The first round has no moves and just deals the opening board, so linked
    // isn't used then.
    for (board = {}; board.score() < 3000;) {
      // Looking right and up is enough: a neighbouring pair is always met from its left or lower
      // spot.
      const auto linked = std::ranges::find_if(FusionBoard::spots(), [&](FusionSpot one) {
        return board.areLinked(one, {one.x + 1, one.y}) || board.areLinked(one, {one.x, one.y + 1});
      });
      if (board.score() > 0) moves.note(*linked, 0, false);
      board = {};
      FusionScores scores;
      scores.Luck = used;
      ASSERT_TRUE(moves.playOn(board, scores));
    }
    EXPECT_EQ(save(board.saved(), board.score(), moves), 0);
    EXPECT_EQ(play("FusionAward", {{"Target", 3000}}), used == luck ? 0 : int(ERefusal::NotReached));
  }
  EXPECT_EQ(play("FusionAward", {{"Target", 3000}}), ERefusal::AlreadyTaken);

  passDays(14);
  ask("GS_Operate_FusionData_Req");
  EXPECT_TRUE(listOf(answer_["Data"]).empty());
  // The end of the event clears the board and the event's score but keeps the best score, here
  // that of the last game.
  EXPECT_EQ(player.data.OperateInfo->FusionInfo->FusionBase.ActScore, 0);
  EXPECT_EQ(player.data.OperateInfo->FusionInfo->FusionBase.HistoryScore, board.score());
}

TEST_F(GamesRules, ToolsReachTheirShapesWithinTheBoard) {
  using S = MineSpot;
  // The bomb reaches two steps in all, less what falls outside: {11, 0} is beyond the limit of 10,
  // and nothing lies below 0.
  EXPECT_THAT(mineToolReach(kMineBomb, {9, 0}, 10),
              ElementsAre(S{7, 0}, S{8, 0}, S{8, 1}, S{9, 0}, S{9, 1}, S{9, 2}, S{10, 0}, S{10, 1}));
  EXPECT_THAT(mineToolReach(kMineDrill, {5, 5}, 10),
              ElementsAre(S{3, 5}, S{4, 5}, S{5, 5}, S{6, 5}, S{7, 5}, S{8, 5}, S{9, 4}, S{9, 5}, S{10, 5}));
}

TEST_F(GamesRules, TheShaftAlwaysLeadsOnAndStaysSmall) {
  MineShaft shaft;
  shaft.open({{EEndlessMinePlotType::Empty, 3, {}}, {EEndlessMinePlotType::Stone, 2, {}}});
  for (int stroke = 0; stroke < 600; ++stroke) {
    std::optional<MineSpot> deepest;
    const int tool = stroke % 7 == 6 ? kMineDrill : stroke % 7 == 3 ? kMineBomb : kMinePickaxe;
    // Rows run downwards, so the last cell that this tool can work is the deepest.
    for (const MineRow& row : shaft.rows)
      for (const MineCell& cell : row.CellList)
        if (const auto spot = shaft.workableSpot(cell.Index); spot && fitsMineCell(tool, cell)) deepest = spot;
    ASSERT_TRUE(deepest) << stroke;
    shaft.work(tool, *deepest);
    // The number of rows stays the same however deep he digs, so the saved shaft doesn't grow with
    // the strokes.
    ASSERT_EQ(shaft.rows.size(), 21u);
  }
  EXPECT_GT(shaft.depth(), 300);
}

TEST_F(GamesRules, TheMineChargesForToolsAndBuysThemBackAtTheEnd) {
  player.state<MineShaft>().open({{EEndlessMinePlotType::Stone, 1, {{EResourceType::Props, kMineOre, 3}}}});
  enterAnew();
  const auto use = [&](const std::string& tool, int index) {
    return ask("GS_EndlessMine_" + tool + "_Req", toText(json::object{{"Index", index}}));
  };
  for (const int index : {-1, 0, 7, 43}) EXPECT_EQ(use("Dig", index), ERefusal::IllegalRequest) << index;
  EXPECT_EQ(use("Bomb", 1), ERefusal::IllegalRequest);
  EXPECT_EQ(use("Dig", 1), 0);
  EXPECT_EQ(owns(EResourceType::Props, kMineOre), 0);  // stone takes two strokes
  EXPECT_EQ(use("Dig", 1), 0);
  EXPECT_EQ(use("Drill", 1), 0);
  EXPECT_EQ(use("Drill", 13), ERefusal::NoMaterials);
  EXPECT_EQ(owns(EResourceType::Props, kMineOre), 3 * 9);
  EXPECT_EQ(player.data.EndlessMineBaseInfo->Depth, 9);

  give(EResourceType::Money, EMoneyType::Diamond, 500);
  for (const int refused : {0, 0, int(ERefusal::SoldOut)})
    EXPECT_EQ(ask("GS_EndlessMine_PropsBuy_Req", R"({"PropsId": 1000003})"), refused);
  EXPECT_EQ(ask("GS_EndlessMine_PropsBuy_Req", R"({"PropsId": 1000002})"), ERefusal::SoldOut);
  // 40 at the start, less the two digs that worked, plus 40 from the two purchases; refused digs
  // cost nothing.
  EXPECT_EQ(player.data.EndlessMineBaseInfo->PropsList.at(1).Count, 40 - 2 + 40);

  passDays(5);
  EXPECT_EQ(use("Dig", 49), ERefusal::NotOpenNow);
  EXPECT_EQ(owns(EResourceType::Props, kMinePickaxe), 0);
}

TEST_F(GamesRules, TheClawPaysByItsCoinsAndTheGrandAwardOnce) {
  const int hero = start("LimitTimeCatcher", &OperateInfo::LimitTimeCatcherList).HeroList.at(0);
  give(EResourceType::Money, EMoneyType::CatcherCoin, 20);
  EXPECT_EQ(play("LimitTimeCatcherGrab", {{"HeroTid", hero}}), ERefusal::IllegalRequest);
  EXPECT_EQ(play("LimitTimeCatcherAward"), ERefusal::NotReached);
  EXPECT_EQ(play("LimitTimeCatcherCoin", {{"Count", 8}}), 0);
  // With eight coins in the machine, not even one more is taken before the grab.
  EXPECT_EQ(play("LimitTimeCatcherCoin", {{"Count", 1}}), ERefusal::IllegalRequest);
  EXPECT_EQ(play("LimitTimeCatcherGrab", {{"HeroTid", 4001}}), ERefusal::IllegalRequest);
  EXPECT_EQ(play("LimitTimeCatcherGrab", {{"HeroTid", hero}}), 0);
  EXPECT_EQ(owns(EResourceType::HeroFrag, hero), 8);

  for (CatcherToken& token : running(&OperateInfo::LimitTimeCatcherList).TargetList) token.Count = 2;
  enterAnew();
  EXPECT_EQ(play("LimitTimeCatcherAward"), 0);
  EXPECT_EQ(play("LimitTimeCatcherAward"), ERefusal::AlreadyTaken);

  // Coins that are still in the machine when it is taken away come back.
  EXPECT_EQ(play("LimitTimeCatcherCoin", {{"Count", 5}}), 0);
  passDays(30);
  std::vector<Award> sent;
  for (const BoxedMail& mail : player.state<Mailbox>().mails) append(sent, mail.AwardList);
  // Just the 5 coins left in the machine come back, not the 20 - 8 - 5 = 7 that he still holds.
  EXPECT_THAT(sent, testing::Contains(Award{EResourceType::Money, EMoneyType::CatcherCoin, 5}));
}

TEST_F(GamesRules, LanternsAreLitFloorByFloorUpToTheChosenPrize) {
  start("PrayLantern", &OperateInfo::PrayLanternList);
  const auto event = [&]() -> PrayLantern& { return running(&OperateInfo::PrayLanternList); };
  EXPECT_EQ(play("PrayLanternDraw", {{"Count", 1}}), ERefusal::NotReached);
  EXPECT_EQ(play("PrayLanternSelect", {{"Index", 2}}), 0);
  EXPECT_EQ(play("PrayLanternSelect", {{"Index", 1}}), ERefusal::AlreadyTaken);
  EXPECT_EQ(play("PrayLanternDraw", {{"Count", 1}}), 0);
  EXPECT_EQ(play("PrayLanternDraw", {{"Count", 1}}), ERefusal::TooPoor);
  EXPECT_EQ(play("PrayLanternUltimate"), ERefusal::NotReached);

  give(EResourceType::Money, EMoneyType::PrayLanternCoin, 400);
  while (event().Ultimate.State == ECommonState::NO) ASSERT_EQ(play("PrayLanternDraw", {{"Count", 10}}), 0);
  // The projection turns ids 1 to 5 into floor 0, 6 to 9 into 1 and higher ones into 2. Sorted
  // floors mean that no draw goes back to an earlier floor, while lanterns within one may come in
  // any order.
  EXPECT_TRUE(std::ranges::is_sorted(event().UnlockList, {}, [](int id) { return (id > 5) + (id > 9); }));
  EXPECT_EQ(play("PrayLanternUltimate"), 0);
  EXPECT_EQ(play("PrayLanternUltimate"), ERefusal::AlreadyTaken);
  EXPECT_EQ(owns(EResourceType::HeroFrag, 4001), 50);
}

TEST_F(GamesRules, FullLuckBringsTheWheelsGreatPrize) {
  // One short of full luck, so the next draw must win hero 4003 and set the luck back to 0.
  start("LimitVipHero", &OperateInfo::LimitVipHeroList).BaseData.Lucky = 99;
  give(EResourceType::Money, EMoneyType::LimitVipHero, 10);
  EXPECT_EQ(play("LimitVipHeroDraw", {{"Count", 1}}), ERefusal::NotReached);
  player.data.RoleBaseInfo.edit().VipLevel = 1;
  enterAnew();
  EXPECT_EQ(play("LimitVipHeroDraw", {{"Count", 1}}), 0);
  EXPECT_TRUE(findByKey(player.data.HeroList, 4003));
  EXPECT_EQ(running(&OperateInfo::LimitVipHeroList).BaseData.Lucky, 0);
  EXPECT_EQ(play("LimitVipHeroAward", {{"Index", 1}}), ERefusal::NotReached);
  EXPECT_EQ(play("LimitVipHeroDraw", {{"Count", 10}}), 0);
  EXPECT_EQ(play("LimitVipHeroAward", {{"Index", 1}}), 0);
}

TEST_F(GamesRules, TheLightGoesRoundBeforeItStops) {
  EXPECT_THAT(lightRun(9, 3, 2), ElementsAre(1, 2, 3, 1, 2));
  EXPECT_THAT(lightRuns(2, 3, {1}), ElementsAre(ElementsAre(2, 3, 1, 2, 3, 1)));
  // Each run starts where the one before stopped and ends on its own prize. From 3 to 3 the light
  // goes all the way round instead of standing still.
  EXPECT_THAT(lightRuns(3, 3, {1, 3, 3}),
              ElementsAre(ElementsAre(3, 1, 2, 3, 1, 2, 3, 1), ElementsAre(1, 2, 3), ElementsAre(3, 1, 2, 3)));
}

TEST_F(GamesRules, ScratchedLinesWinEitherWayAndAResetLosesNothing) {
  // The lowest bit is the first card. 3 2 1 along the top row and 3 2 1 down the diagonal both
  // match 1 2 3 read backwards, which sets bits 0, 1, 2, 4 and 8.
  EXPECT_EQ(cardsInLine({3, 2, 1, 0, 2, 4, 0, 0, 1}, {1, 2, 3}), 0b100'010'111);
  EXPECT_EQ(cardsInLine({1, 3, 2, 0, 0, 0, 0, 0, 0}, {1, 2, 3}), 0);

  start("ScratchCard", &OperateInfo::ScratchCardList);
  EXPECT_EQ(play("ScratchCardReset"), ERefusal::IllegalRequest);
  // Three equal cards are written in as already open, which leaves slots 4 to 9 to scratch.
  running(&OperateInfo::ScratchCardList).ScratchList = {1, 1, 1, 0, 0, 0, 0, 0, 0};
  enterAnew();
  const long long diamonds = owns(EResourceType::Money, EMoneyType::Diamond);
  EXPECT_EQ(play("ScratchCard", {{"Index", 3}}), ERefusal::AlreadyTaken);
  EXPECT_EQ(play("ScratchCard", {{"Index", 10}}), ERefusal::IllegalRequest);
  for (int slot = 4; slot <= 9; ++slot) EXPECT_EQ(play("ScratchCard", {{"Index", slot}}), 0);
  EXPECT_EQ(play("ScratchCardReset"), 0);
  EXPECT_EQ(owns(EResourceType::Money, EMoneyType::Diamond), diamonds + 300);
}

TEST_F(GamesRules, TheCipherBoxKeepsItsCodesSecretAndPaysEachOnce) {
  start("CipherBox", &OperateInfo::CipherBoxList);
  const std::string code = textOf(listOf(at(at(player.own["cipherCodes"], "ofEvent"), uuid_))[0]);
  EXPECT_THAT(toText(toJson(*player.data.OperateInfo)), testing::Not(testing::HasSubstr('"' + code + '"')));
  EXPECT_EQ(play("CipherBox", {{"Cipher", "1116"}}), ERefusal::IllegalRequest);
  EXPECT_EQ(play("CipherBox", {{"Cipher", code}}), 0);
  EXPECT_EQ(play("CipherBox", {{"Cipher", code}}), ERefusal::NoAttempts);
  passDays(1);
  // The refused code must not use up the new day's attempt, as the wrong guess below still needs
  // it.
  EXPECT_EQ(play("CipherBox", {{"Cipher", code}}), ERefusal::AlreadyTaken);
  const std::vector<std::string> codes =
      fromJson<std::vector<std::string>>(listOf(at(at(player.own["cipherCodes"], "ofEvent"), uuid_)));
  // Counts up from 1111 until no code matches, so the guess is surely wrong; it has to stay below
  // 1116, which was refused above as illegal.
  std::string wrong = "1111";
  while (contains(codes, wrong)) ++wrong.back();
  const long long gold = owns(EResourceType::Money, EMoneyType::Gold);
  EXPECT_EQ(play("CipherBox", {{"Cipher", wrong}}), 0);
  EXPECT_EQ(owns(EResourceType::Money, EMoneyType::Gold), gold + 10'000);
  EXPECT_EQ(owns(EResourceType::Box, 2010002), 1);
  EXPECT_EQ(running(&OperateInfo::CipherBoxList).TargetList[0].Cipher, code);
}
