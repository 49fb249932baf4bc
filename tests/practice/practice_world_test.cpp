// What all features of the practice server stand on: one transaction, the calendar, fellows, mail and reports.
#include "drive/player_file.h"
#include "engine/files.h"
#include "gamecore/combat/battle_result.h"
#include "gamecore/contests/bloody_tables.h"
#include "gamecore/equip/talisman_tables.h"
#include "gamecore/formation/formation_tables.h"
#include "gamecore/guild/legion_tables.h"
#include "gamecore/modes/world_boss_tables.h"
#include "gamecore/player/function_unlock.h"
#include "practice/boards.h"
#include "practice/fellows.h"
#include "practice/fights.h"
#include "practice/owned.h"
#include "practice/social/mail.h"
#include "practice/teams.h"
#include "rules.h"

namespace {
// Serves both as a state of a player and as a record shared by a server, so that one small type
// can show what a transaction does with either kind.
struct Purse {
  static constexpr std::string_view kName = "purse";
  int coins{};
  FIELDS(coins)
};
// An award also names what count() is to count; the amount of 500 plays no part there.
const Award kGold{EResourceType::Money, EMoneyType::Gold, 500};

struct PracticeWorld : NewPlayerRules {
  void becomeVeteran() {
    layOver(player, readJson("tests/players/veteran.json"));
    player.data.RoleBaseInfo.edit().VipLevel = 15;
    // The data were changed directly, outside a transaction. Touching the player in an otherwise
    // empty one has these changes taken in as his regular state.
    world.transact([&] { world.edit(player.id()); });
  }
  // Requests of every rule, with numbers that mostly mean something.
  void eachGuess(const std::function<void(const Rule&, const Json&)>& work) {
    // Starts with an empty id, so that rules without an event get their requests too. The ids of
    // the player's events follow.
    std::vector<std::string> events{""};
    player.data.OperateInfo->eachEvent([&](const OperateEvent& event) { events.push_back(event.BaseInfo.UUID); });
    for (const Feature* feature : features)
      for (const Rule& rule : feature->rules)
        for (int number = 1; number <= 3; ++number) {
          json::object request{{"Count", 1},
                               {"PlayerId", other.id()},
                               {"LevelId", 10'000 + number},
                               {"Bid", today()},
                               {"Active", 20 * number}};
          for (const char* field :
               {"TemplateId", "Id", "Index", "Type", "Day", "Level", "BossId", "RankType", "AwardId", "Pass",
                "TrialType", "ChapterId", "VipLevel", "TaskId", "TaskType", "Floor", "DrawType", "BarType", "ShopType"})
            request[field] = number;
          for (const std::string& event : events) {
            request["UUID"] = event;
            // Event ids are tried on the GS_Operate rules alone. With 4 events such a rule gets 3
            // x 5 = 15 requests and any other rule 3, which keeps the number of calls within
            // bounds.
            if (event.empty() || rule.request.starts_with("GS_Operate")) work(rule, request);
          }
        }
  }
  // Two players, a shared record, an id, a mail and a notice.
  void handOver() {
    world.edit(player.id()).pay({kGold});
    ++player.state<Purse>().coins;
    world.edit(other.id()).give({kGold});
    ++world.shared<Purse>(kServer).coins;
    world.nextId("purse");
    sendMail(world, other.id(), {.temp = 3});
    world.notifyServer(kServer, "CS_Chat_Scroll_Ntf", {});
  }
  // Contains both the saved form of the player and his live data, so a rollback that restored just
  // one of them would show. The shared record is read with peek(), without opening it for a
  // change.
  std::string everything() {
    return toText(json::array{player.saved(), toJson(player.data), toJson(other.data), player.state<Purse>().coins,
                              toJson(other.state<Mailbox>()), world.peek<Purse>(kServer).coins});
  }
  Json reportOf(const BattleInfo& info, double damage) {
    // Id, type and seed are copied from the opened fight, so that the report belongs to it. The
    // result is a defeat: such fights count for their damage and need no victory.
    const BattleResult result{.UUID = info.UUID,
                              .BattleType = info.BattleType,
                              .RandomSeed = info.RandomSeed,
                              .Result = EBattleResult::Fail,
                              .Self = {json::array{info.Self[0].HeroList[0].HeroId, damage}}};
    return json::object{{"BattleResult", toJson(result)}};
  }
  // Opens and closes a fight in one transaction. A report that is refused therefore also undoes
  // the opening, and the Refusal reaches the caller.
  std::string fight(double damage, FightOptions options = {}) {
    world.transact([&] {
      openFight(world.edit(player.id()), EFuncType::Arena, {}, {makePlayerTeam(other.data)}, options);
      closeFight(player, EFuncType::Arena, reportOf(openedFight(player), damage), [](int) {});
    });
    return openedFightId(player);
  }

  Player& other = addPlayer("Mengde");
};
}  // namespace

TEST_F(PracticeWorld, WhatIsClosedForGoodNeedsNoTables) {
  std::vector<FunctionRow> open = mxFunctionUnlockTable.records;
  const EFuncType closed[] = {EFuncType::Bloody, EFuncType::Legion, EFuncType::Formation, EFuncType::WorldBoss};
  // Takes these four features out of the unlock table, as if they had been closed for good. Their
  // own tables are emptied below, so anything that still looked into them would find no row.
  std::erase_if(open, [&](const FunctionRow& row) { return contains(closed, row.id); });
  mxFunctionUnlockTable.read(toJson(open));
  DataFile* const empty[] = {&mxBloodyLevelTable, &mxBloodySettleTable, &mxLegionLevelTable,
                             &mxLegionBossTable,  &mxFormationCsvTable, &mxWorldBossTable};
  for (DataFile* table : empty) table->read(json::array());
  // Made after the tables were emptied, so that already its first day has to do without them.
  World other{RecordStore::kInMemory};
  Player& late = ::addPlayer(other, kServer, "Late");
  // Two days in a row, because the second also has to settle what the first has left.
  for (int day = 0; day < 2; ++day) {
    clock.skipDays(1);
    other.catchUp();
    EXPECT_NO_THROW(other.transact([&] { passPlayerTime(other, other.edit(late.id())); }));
  }
  for (const Feature* feature : playedFeatures()) {
    if (feature->live) other.transact([&] { feature->live(other, kServer); });
  }
  EXPECT_EQ(late.name(), "Late");
  // The tables are global. They are read again here, or the tests that follow would run without
  // those features.
  g_DataConfig.init();
}

TEST_F(PracticeWorld, ChangesAllThatARuleTouchedOrNothing) {
  const std::string before = everything();
  // Adds a player and an account to what handOver() does, since a refusal must also undo what has
  // been newly created.
  const auto refused = [&] {
    handOver();
    world.addPlayer("late", kServer, {.RoleName = "Zhongmou"});
    world.accounts.add();
    throw Refusal{ERefusal::Locked};
  };
  EXPECT_THROW(world.transact(refused), Refusal);
  EXPECT_EQ(everything(), before);
  // The second way to fail: the rule itself succeeds but SQLite refuses to write. Memory must then
  // go back as well, exactly as after a refusal.
  world.store().run("PRAGMA query_only = 1");
  EXPECT_THROW(world.transact([&] { handOver(); }), StoreFault);
  EXPECT_EQ(everything(), before);
  world.store().run("PRAGMA query_only = 0");
  // Notices of the two failed transactions are gone with them. Nobody may be told of a change that
  // did not take place.
  EXPECT_THAT(world.takeNotices(), testing::IsEmpty());
  EXPECT_EQ(world.players(kServer).size(), 2u);
  EXPECT_TRUE(world.accounts.all.empty());

  const long long gold = other.count(kGold);
  // Passing the player makes him the one who asked. He gets his changes as the result of
  // transact(), whereas the other player, who was changed without asking, is told by notices which
  // lists to fetch again.
  EXPECT_TRUE(world.transact([&] { handOver(); }, &player).contains("DataChange"));
  notices = world.takeNotices();
  EXPECT_TRUE(isSynced(other, "GS_Game_Data_Req") && isSynced(other, "GS_Mail_GetList_Req"));
  EXPECT_FALSE(isSynced(player, "GS_Game_Data_Req"));
  // One notice to the server becomes one for each of its two players.
  EXPECT_EQ(std::ranges::count(notices, "CS_Chat_Scroll_Ntf", &World::Notice::message), 2);
  // His own refusal does not take back what another has given him.
  EXPECT_NE(askAs(other, "GS_Reset_HeadFrameId_Req", R"({"HeadFrameId":5})"), 0);
  EXPECT_EQ(other.count(kGold), gold + 500);
  // Ids are given back too. The failed attempts used up none: the one that succeeded took 1.
  EXPECT_EQ(world.nextId("purse"), 2);
}

TEST_F(PracticeWorld, WritesNothingForARequestThatChangesNothing) {
  // The first request may still write something that is due. The rows are counted after it, so
  // that the second, identical one must find nothing to do.
  ask("GS_Force_Data_Req");
  const long long written = world.store().rowsWritten();
  clock.advance(10);
  ask("GS_Force_Data_Req");
  ask("GS_Rank_Top_Req");
  EXPECT_EQ(world.store().rowsWritten(), written);
  ask("GS_Reset_HeadId_Req", R"({"HeadId":210500})");
  // Changing the head costs a single row, so a request rewrites the one player's record and
  // nothing beside it.
  EXPECT_EQ(world.store().rowsWritten(), written + 1);
}

TEST_F(PracticeWorld, ClosesTheDaysOfALongAbsencePieceByPiece) {
  clock.skipDays(300);
  int pieces = 0;
  while (!world.catchUp(4)) ++pieces;
  // catchUp(4) does a limited piece and returns false while days are left. At 4 days a piece, 300
  // days need about 75 calls, so a server can answer others in between.
  EXPECT_GT(pieces, 70);
  const long long written = world.store().rowsWritten();
  EXPECT_TRUE(world.catchUp());
  // When everything is closed, another call returns true and writes no row.
  EXPECT_EQ(world.store().rowsWritten(), written);
}

// Data files change, and saved games outlive them.
TEST_F(PracticeWorld, NoRuleStumblesOverGoodsThatTheTablesHaveLost) {
  constexpr int kLost = 987'654;
  player.data.RoleBaseInfo.edit().Level = 90;
  player.data.ForceInfo.edit().LevelId = 240004;
  // One stack of each kind, each with an id that has no row in its table. The pieces below are put
  // straight into the lists, since nothing would hand them out.
  for (const auto type : {EResourceType::Money, EResourceType::Props, EResourceType::Item, EResourceType::Box,
                          EResourceType::Gem, EResourceType::EquipFrag, EResourceType::HeroFrag})
    player.give({{type, kLost, 100}});
  HeroInfo lost = fromJson<HeroInfo>(toJson(player.data.HeroList.front()));
  lost.HeroBaseInfo.TemplateId = kLost;
  lost.HeroBaseInfo.Level = lost.HeroBaseInfo.QualityLevel = 40;
  lost.EquipList = {{EEquipType::Weapon, {.EquipId = "lost", .TemplateId = kLost, .Quality = 5, .Level = 50}}};
  lost.Talisman.UUID = "lost";
  lost.Talisman.TemplateId = kLost;
  player.data.HeroList.push_back(lost);
  player.data.EquipList.push_back(lost.EquipList[0].Equip);
  player.data.TalismanList.push_back(lost.Talisman);
  player.data.MowenList.push_back({.MowenId = "lost", .TemplateId = kLost, .Level = 1});
  player.data.ArtifactInfo.edit().ArtifactList.push_back({kLost, 1});
  // Makes the lost goods part of the regular state. The copy taken next is what each rule starts
  // from.
  player.commit();
  const Json before = toJson(player.data);

  for (const int slotType : {1, 2})
    for (const int hero : {kLost, 2105}) {
      const json::object place{
          {"SlotType", slotType}, {"HeroTid", kLost}, {"EquipId", "lost"}, {"MowenId", "lost"}, {"UUID", "lost"}};
      const json::object worn{{"SlotType", 1}, {"HeroTid", hero}};
      const json::array goods{json::array{3, kLost, 1}}, ids{"lost"};
      // One request with the fields that different rules read, most of them pointing at a lost
      // piece. The loops around it try both slot types, and as the wearer both the lost hero and a
      // known one.
      const Json request = json::object{
          {"TemplateId", kLost}, {"Id", kLost},         {"Index", 1},       {"Count", 1},      {"GemTid", kLost},
          {"SrcSlot", place},    {"DstSlot", worn},     {"SrcHero", kLost}, {"DstHero", hero}, {"SelectList", ids},
          {"SaleList", goods},   {"HeroList", {kLost}}, {"Type", 1},        {"TrialType", 1},  {"LevelId", 10001}};
      for (const Feature* feature : features)
        for (const Rule& rule : feature->rules) {
          // A refusal is a proper answer. Any other exception leaves the loop and fails the test.
          try {
            followRule(world, &player, rule.request, request);
            // Reached when the rule went through. The goods are put back, so that the next rule
            // does not find them sold or used up by this one.
            world.transact([&] { world.edit(player.id()).data = fromJson<GameData>(before); });
          } catch (const Refusal&) {}
        }
    }
}

TEST_F(PracticeWorld, BeginsAFeatureOnceAndAlsoForWhoWasThereBeforeIt) {
  // Makes him look like a player saved before this feature existed: neither its name among those
  // begun nor its data is there.
  std::erase(player.state<BegunFeatures>().names, "tavernFeature");
  player.data.BarInfo.reset();
  const long long gold = player.count(kGold);
  beginFeatures(world, player);
  EXPECT_TRUE(at(toJson(player.data), "BarInfo").is_object());
  // The feature gets its data, and the gold stays the same, so the others were not begun a second
  // time with their gifts.
  EXPECT_EQ(player.count(kGold), gold);
}

TEST_F(PracticeWorld, KnowsWeeksAndMonths) {
  constexpr Day leapDay = 19782;  // Thursday, 29 February 2024
  EXPECT_EQ(weekdayOf(leapDay), 4);
  // Weeks run from Monday to Sunday. Thursday - 3 is the Monday and Thursday + 3 the Sunday of the
  // same week; one day later the next week begins.
  EXPECT_EQ(weekOf(leapDay + 3), weekOf(leapDay - 3));
  EXPECT_EQ(weekOf(leapDay + 4), weekOf(leapDay) + 1);
  EXPECT_EQ(daysInMonth(leapDay), 29);
  EXPECT_EQ(monthOf(leapDay + 1), 202403);
  // A season is a calendar month. Its last second lies on 29 February, and the season that
  // contains 1 February, 28 days earlier, starts on that day.
  EXPECT_EQ(dayOf(seasonOf(leapDay).EndTm - 1), leapDay);
  EXPECT_EQ(dayOf(seasonOf(leapDay - 28).StartTm), leapDay - 28);
}

// Where summer time ends, where half hours count, and where a day has no midnight.
TEST_F(PracticeWorld, DaysFollowTheClockOnTheWall) {
  // The value is copied into a string at once, because the pointer from getenv() may no longer
  // hold after setenv().
  const char* const home = std::getenv("TZ");
  const std::optional<std::string> before = home ? std::optional<std::string>(home) : std::nullopt;
  const auto live = [](const char* zone) {
    zone ? setenv("TZ", zone, 1) : unsetenv("TZ");
    // Makes the C library take over the new zone; otherwise later conversions could go on using
    // the old one.
    tzset();
  };
  // The first zone puts its clocks back at the end of October, the second is 5 hours 30 minutes
  // ahead of UTC all year, and the third jumps from midnight to one o'clock on a Sunday in
  // September.
  for (const char* zone : {"CET-1CEST,M3.5.0,M10.5.0/3", "IST-5:30", "<-04>4<-03>,M9.1.0/0,M4.1.0/0"}) {
    live(zone);
    std::map<Day, double> hours;
    // Half-hour steps through about 370 days, enough for one change in each direction. Every step
    // adds half an hour to its day, so hours ends up with the length of each day.
    for (double time = 1'700'000'000; time < 1'732'000'000; time += 1800) {
      const Day day = dayOf(time);
      hours[day] += 0.5;
      EXPECT_TRUE(startOf(day) <= time && time < startOf(day + 1)) << zone << ' ' << time;
      EXPECT_EQ(dayOf(startOf(day)), day) << zone;
      EXPECT_EQ(hourOf(startOf(day, 5)), 5) << zone;
    }
    // The range begins and ends in the middle of a day. These two would be counted as short ones.
    hours.erase(hours.begin());
    hours.erase(std::prev(hours.end()));
    const bool hasSummer = zone[0] != 'I';
    for (const double length : {23, 25})
      EXPECT_EQ(std::ranges::count(hours | std::views::values, length), hasSummer) << zone;
  }
  live(before ? before->c_str() : nullptr);
}

TEST_F(PracticeWorld, PullsBackADayThatAWrongClockHasLeftInTheFuture) {
  // Far ahead, far back, half a day back, and a day and a half ahead. The list of bought discounts
  // is emptied by a new day, so it shows whether one has begun; it has to survive just the half
  // day.
  for (const double days : {3000., -3000., -0.5, 1.5}) {
    player.data.DiscountList = {{1, 1}};
    passDays(days);
    EXPECT_EQ(player.data.DiscountList.size(), days == -0.5) << "a day begins anew, but not for a moment's sake";
    // After the jump back by 3000 days the old moment would lie years ahead, and no day would
    // begin until then. It has to be pulled back to within a day of the regular one.
    EXPECT_LE(player.data.RoleCommonInfo->NextRefresh, nextRefresh() + kSecondsPerDay);
  }
}

TEST_F(PracticeWorld, MakesUpTheSameFellowsOfEveryStrength) {
  const long long id = fellowId(kServer, 300);
  const RoleBaseInfo first = *world.get(id).data.RoleBaseInfo;
  const long long written = world.store().rowsWritten();
  // Fellows are worked out from their number and not kept. A change to one is lost after the
  // transaction and writes no row.
  world.transact([&] { world.edit(id).data.RoleBaseInfo.edit().Level = 1; });
  EXPECT_EQ(toJson(*world.get(id).data.RoleBaseInfo), toJson(first));
  EXPECT_EQ(world.store().rowsWritten(), written);
  // With time they gain levels, but who they are depends on the number alone, so the name stays.
  passDays(60);
  EXPECT_EQ(world.get(id).name(), first.RoleName);
  EXPECT_GT(world.get(id).level(), first.Level);
  // Numbers run from 1 to kFellows. Zero, one too many, a server that does not exist and a
  // negative id give null, not some fellow.
  for (const long long none : {fellowId(kServer, 0), fellowId(kServer, kFellows + 1), fellowId(99, 1), -1LL})
    EXPECT_EQ(world.byRole(none), nullptr) << none;

  for (const long long regular : regularFellows(kServer))
    EXPECT_EQ(makePlayerTeam(world.get(regular).data).HeroList.size(), 5u) << regular;
  // Someone of about equal power must be found at any strength. Near means within a quarter: for
  // 8000, between 6000 and 10,000.
  for (const double value : {8000, 25000, 60000}) {
    const Player& match = world.get(fellowId(kServer, fellowNumberNear(world, kServer, value)));
    EXPECT_NEAR(match.data.RoleBaseInfo->FV, value, value / 4);
  }
}

TEST_F(PracticeWorld, TheBestOfAllServersKeepUpWithTheStrongestPlayer) {
  const auto powerOf = [this](int server, int number) {
    return world.get(fellowId(server, number)).data.RoleBaseInfo->FV;
  };
  passDays(60);
  const double strongest = powerOf(kServer, 1);
  // Nobody plays on server 5, and its fellows are as far as those on the player's own server.
  EXPECT_EQ(world.get(fellowId(5, 40)).level(), world.get(fellowId(kServer, 40)).level()) << "nobody plays there";

  world.transact([&] {
    // A huge fixed amount of health lifts his power far above the fellows in one step, without
    // touching hero or level.
    world.edit(player.id()).data.HeroSoulInfo.edit().AttrList = {{EAttrType::HP, EAttrAdditionType::Fixed, 1e7}};
  });
  ASSERT_GT(player.data.RoleBaseInfo->FV, 2 * strongest);
  // Their strength is set once a day. Opponents do not grow in the middle of the day because a
  // player has.
  EXPECT_EQ(powerOf(kServer, 1), strongest) << "not before the next morning";
  passDays(1);
  for (const int server : {kServer, 5}) EXPECT_GT(powerOf(server, 1), player.data.RoleBaseInfo->FV);
  // The first of each server follow the strongest player past his power. Number 100 stays below
  // half of it, so ordinary players keep opponents that they can beat.
  EXPECT_LT(powerOf(kServer, 100), player.data.RoleBaseInfo->FV / 2);
}

TEST_F(PracticeWorld, RanksPlayersAmongFellows) {
  player.data.RoleBaseInfo.edit().Level = other.data.RoleBaseInfo.edit().Level = 99;
  // The second number decides between equals, and the smaller one comes first: both players have
  // level 99, and 1 goes before 2. Levels below 10 score 0.
  const Leaderboard board(world, kServer, [&](const Player& who) {
    return BoardScore(who.level() < 10 ? 0 : who.level(), &who == &other ? 1 : 2);
  });
  EXPECT_EQ(board.top(3)[0].RoleBaseInfo.RoleName, "Mengde");  // he was there first
  EXPECT_EQ(board.placeOf(player.id())->Rank, 2);
  EXPECT_TRUE(isFellowId(board.top(3)[2].RoleBaseInfo.RoleId));
  // The last of the regular fellows has no place on the board, so the result has to be tested
  // before it is used.
  EXPECT_FALSE(board.placeOf(regularFellows(kServer).back()));
}

TEST_F(PracticeWorld, MailWaitsForWhoIsAwayAndPaysOnce) {
  world.setOnline(player.id(), false);
  const Award talisman{EResourceType::Talisman, mxTalismanTable.records.at(0).id, 1};
  world.transact([&] { sendMail(world, player.id(), {.temp = 3, .params = {"7"}, .awards = {kGold, talisman}}); });
  // Counted after the mail was sent: an award waits in the mail and is not paid by its arrival.
  const long long gold = player.count(kGold);
  const std::string id = numText(player.state<Mailbox>().lastId), mail = R"({"MailId":)" + id + "}";
  // The number of a mail means something only in one's own box. The other player cannot collect
  // with it.
  EXPECT_EQ(askAs(other, "GS_Mail_GetAward_Req", mail), ERefusal::IllegalRequest);
  // A mail whose award has not been taken cannot be deleted, which would lose the award.
  EXPECT_EQ(ask("GS_Mail_Delete_Req", R"({"IdList":[)" + id + "]}"), ERefusal::NotAllowed);
  EXPECT_EQ(ask("GS_Mail_GetAward_Req", mail), 0);
  EXPECT_EQ(ask("GS_Mail_GetAward_Req", mail), ERefusal::AlreadyTaken);
  EXPECT_EQ(player.count(kGold), gold + 500);
  EXPECT_EQ(player.data.TalismanList.size(), 1u);

  // A full box loses no award.
  ask("GS_Mail_GetAllAward_Req");
  // The box has just been cleared of awards, so what is added from here on comes from the 120
  // mails alone.
  const long long before = player.count(kGold);
  world.transact([&] {
    for (int i = 0; i < 120; ++i) sendMail(world, player.id(), {.temp = 3, .awards = {kGold}});
  });
  enterAnew();
  ask("GS_Mail_GetAllAward_Req");
  // Only 100 mails fit, yet all 120 x 500 = 60,000 gold arrive. Pushing a mail out of the box must
  // not cost its award.
  EXPECT_EQ(player.count(kGold), before + 120 * 500);
  EXPECT_EQ(listOf(answer_["MailList"]).size(), 100u);
  clock.skipDays(31);
  ask("GS_Mail_Read_Req", R"({"MailId":100})");
  // After 31 days the mail has expired. The first request is not checked; by the second it must be
  // gone.
  EXPECT_EQ(ask("GS_Mail_Read_Req", R"({"MailId":100})"), ERefusal::IllegalRequest);
}

// A box full of mails whose pieces no table knows any more, and a new day that writes to him.
TEST_F(PracticeWorld, NothingKeepsAPlayerFromANewDay) {
  const Award lost{EResourceType::Talisman, 987'654, 1};
  std::vector<BoxedMail>& mails = player.state<Mailbox>().mails;
  mails.clear();
  mails.resize(100);
  // Each holds a piece that cannot be given out any more, next to gold that can. The piece must
  // not hold back the gold, and a full box must still accept the mail sent below.
  for (BoxedMail& mail : mails) {
    mail.ExpireTime = 2e9;
    mail.AwardList = {lost, kGold};
  }
  enterAnew();
  const long long gold = player.count(kGold);
  EXPECT_NO_THROW(world.transact([&] { sendMail(world, player.id(), {.temp = 3, .awards = {kGold}}); }));
  enterAnew();
  EXPECT_EQ(ask("GS_Mail_GetAllAward_Req"), 0);
  // The hundred old mails and the new one pay 500 each, 50,500 in all.
  EXPECT_EQ(player.count(kGold), gold + 101 * 500);

  // A feature that refuses is left out alone, with what it has begun.
  const Feature first, refusing, last;
  std::vector<const Feature*> done;
  letFeatures(
      world, {&first, &refusing, &last}, [&] { world.edit(player.id()).give({kGold}); },
      [&](const Feature& feature) {
        world.edit(player.id()).give({kGold});
        refuseIf(&feature == &refusing, ERefusal::NoRow);
        done.push_back(&feature);
      });
  // At the refusal everything is taken back and done again without the feature that refused. That
  // leaves three gifts: the opening one, first and last. The list done lies outside the world and
  // is not rolled back, which is why it names first twice.
  EXPECT_EQ(player.count(kGold), gold + (101 + 3) * 500);
  EXPECT_THAT(done, testing::ElementsAre(&first, &first, &last));
}

TEST_F(PracticeWorld, FightsOnOtherTermsAndKeepsTheLatestReports) {
  const BattleTeam lent = makePlayerTeam(world.get(fellowId(kServer, 1)).data);
  // Rounds, end, team and buffs are given from outside, and the opened fight has to carry them in
  // place of the defaults: the five heroes of a fellow, not the player's own.
  const std::string first = fight(70, {.rounds = 8, .endTm = 5, .team = lent, .buffs = {{7001, 1, 0, 3}}});
  const BattleInfo info = openedFight(player);
  EXPECT_EQ(std::tuple(info.MaxRound, info.EndTm, info.Self[0].HeroList.size(), info.Self[0].BuffList->at(0).Type),
            std::tuple(8, 5, 5, 7001));
  EXPECT_EQ(damageDealt(player, reportOf(info, 70)), 70);
  EXPECT_THAT(toText(keptReport(world, first)), testing::HasSubstr(R"("Damage":70)"));
  // An endless damage is refused, and with it the whole fight, so it takes up no place among the
  // kept reports.
  EXPECT_THROW(fight(std::numeric_limits<double>::infinity()), Refusal);

  const std::string second = fight(1);
  // With the second fight this makes 500 after the first. The first report has to give way, and
  // the second is the oldest one still kept.
  for (int i = 0; i < 499; ++i) fight(1);
  EXPECT_TRUE(keptReport(world, first).is_null());
  EXPECT_EQ(textOf(at(keptReport(world, second), "UUID")), second);
}

TEST_F(PracticeWorld, RefusesWhatNoTableKnowsAndWhatNoClientSends) {
  player.data.RoleBaseInfo.edit().Level = 70;
  player.data.EquipList.push_back({.EquipId = "lost", .TemplateId = 77});
  player.data.MowenList.push_back({.MowenId = "lost", .TemplateId = 77});
  player.data.HeroList.emplace_back().HeroBaseInfo.TemplateId = 77;
  // Two hundred pieces fill the bag, and the fragments would suffice for another. Composing can
  // therefore fail only for lack of room.
  player.give({{EResourceType::Equip, 1020101, 200}, {EResourceType::EquipFrag, 1020101, 100}});
  enterAnew();
  const auto team = [&](const std::string& name, const std::string& heroes, int formation) {
    return R"({"Index":1,"Name":")" + name + R"(","Layout":)" + heroes + R"(,"FormationId":)" + numText(formation) +
           "}";
  };
  const int formation = player.data.BattleLayout->FormationId;
  // Each request comes with the refusal it must get, 0 for none. The last four differ in one point
  // each from a proper team: a name that is too long, a hero placed twice, an unknown formation,
  // and nothing wrong.
  const std::tuple<std::string_view, std::string, int> cases[] = {
      {"GS_Hero_EquipWear_Req", R"({"SrcSlot":{"EquipId":"lost"}})", ERefusal::NoRow},
      {"GS_Hero_EquipTakeon_Req", R"({"TemplateId":77})", ERefusal::NoRow},
      {"GS_Hero_EquipTakeon_Req", R"({"TemplateId":2105})", 0},
      {"GS_Mowen_LevelUpgrade_Req", R"({"SrcSlot":{"MowenId":"lost"}})", ERefusal::NoRow},
      {"GS_Equip_Compose_Req", R"({"TemplateId":1020101})", ERefusal::EquipBagFull},
      {"GS_Layout_Set_Req", team(std::string(900, 'a'), "[2105,0,0,0,0]", formation), ERefusal::BadWords},
      {"GS_Layout_Set_Req", team("Mine", "[2105,2105,0,0,0]", formation), ERefusal::NotAllowed},
      {"GS_Layout_Set_Req", team("Mine", "[2105,0,0,0,0]", -7), ERefusal::Locked},
      {"GS_Layout_Set_Req", team("Mine", "[2105,0,0,0,0]", formation), 0}};
  for (const auto& [request, record, refusal] : cases) EXPECT_EQ(ask(request, record), refusal) << request << record;
}

TEST_F(PracticeWorld, AttemptsAreSoldOnlyWhereTheirModeIsOpen) {
  // A new player with plenty of diamonds: if he is refused, it is because the mode is closed to
  // him and not because he cannot pay.
  give(EResourceType::Money, EMoneyType::Diamond, 100'000);
  for (const Feature* feature : features)
    for (const Rule& rule : feature->rules) {
      if (!rule.request.ends_with("BuyCombat_Req") && !rule.request.ends_with("AttackBuy_Req")) continue;
      EXPECT_NE(ask(rule.request, R"({"Count": 1, "TrialType": 1})"), 0) << rule.request;
    }

  // A Sunday that ends its month, late: the Devil has gone, the season pauses and the week is settled.
  becomeVeteran();
  constexpr const char* kClosing[] = {"GS_WorldBoss_BuyCombat_Req", "GS_GradeRace_SelectBuyCombat_Req",
                                      "GS_Bloody_AttackBuy_Req"};
  constexpr Day kLastSunday = 19722;  // 31 December 2023
  // At noon all three modes sell attempts; at 23:45 they do not, though the calendar day is the
  // same.
  for (const double hour : {12., 23.75}) {
    passDays((startOf(kLastSunday, hour) - calendarTime()) / kSecondsPerDay);
    // Attempts left from the previous hour could decide the answer, so they are used up before
    // each round.
    player.data.BloodyBaseInfo.edit().AttackNum = 0;
    for (const char* request : kClosing)
      EXPECT_EQ(ask(request, R"({"Count": 1})"), hour < 20 ? 0 : int(ERefusal::NotOpenNow)) << request;
  }
}

// Attempts, claims and prices: whatever a request asks for, it can't be had again and again for nothing.
TEST_F(PracticeWorld, NoRequestIsAWellThatNeverRunsDry) {
  constexpr int kOften = 15;
  becomeVeteran();
  const auto possessions = [this] {
    std::map<std::string, long long> owned;
    // Stacks are kept by list and id with their count. Of heroes, equipment and the like below
    // just the number is taken, so a raised level does not count as a possession.
    for (const char* list :
         {"MoneyList", "ItemList", "PropsList", "BoxList", "GemList", "HeroFragList", "EquipFragList"})
      for (const Json& stack : listOf(at(player.saved(), list)))
        owned[list + textOf(at(stack, "Id"))] = fromJson<long long>(at(stack, "Count"));
    for (const char* list : {"HeroList", "EquipList", "MowenList", "TalismanList"})
      owned[list] = std::ssize(listOf(at(player.saved(), list)));
    return owned;
  };
  const auto isGivenForNothing = [&](const Rule& rule, const Json& request) {
    auto before = possessions();
    followRule(world, &player, rule.request, request);
    const auto after = possessions();
    // A stack that has vanished counts as less only if there was something in it.
    const auto isLess = [&](const auto& stack) {
      const auto now = after.find(stack.first);
      return now == after.end() ? stack.second > 0 : now->second < stack.second;
    };
    // True when something was gained or changed and nothing became less. Paying 500 gold for a box
    // gives false, since the gold went down.
    return after != before && std::ranges::none_of(before, isLess);
  };
  std::set<std::string_view> generous;
  eachGuess([&](const Rule& rule, const Json& request) {
    int times = 0;
    try {
      while (times < kOften && isGivenForNothing(rule, request)) ++times;
    } catch (const Refusal&) {}
    EXPECT_LT(times, kOften) << rule.request << toText(request);
    if (times > 0) generous.insert(rule.request);
  });
  // If nearly every guess were refused, the loop would prove nothing. More than 15 rules must have
  // given something at least once.
  EXPECT_GT(generous.size(), 15) << "he has reached something";
}

// Whatever was done then: nothing waits for it, and nothing holds longer than it promises.
TEST_F(PracticeWorld, AClockThatWasAheadLeavesNoMomentThatIsFarAway) {
  becomeVeteran();
  // First everything is done 400 days ahead, then the clock goes back. Whatever stored a moment in
  // the first pass now holds one that lies more than a year in the future.
  for (const int days : {400, -400}) {
    passDays(days);
    live(3);
    eachGuess([&](const Rule& rule, const Json& request) {
      try {
        followRule(world, &player, rule.request, request);
      } catch (const Refusal&) {}
    });
  }
  const std::set<std::string> told{"chatChannel.lines.ChatTm"};  // when it was said
  // Walks through a whole record and builds the path from its keys. Entries of a list share the
  // path of the list, so one name in told covers all lines of a chat.
  const std::function<void(const Json&, const std::string&)> look = [&](const Json& value, const std::string& path) {
    if (const auto* const record = value.if_object())
      for (const auto& [key, field] : *record) look(field, path + '.' + std::string(key));
    for (const Json& entry : listOf(value)) look(entry, path);
    const double days = value.is_number() ? (value.to_number<double>() - calendarTime()) / kSecondsPerDay : 0;
    // Records do not say which numbers are moments. Small counts lie far in the past when read as
    // time, and large ids more than 1000 days ahead; both pass. A moment left over from the wrong
    // clock, about 400 days away, falls in between and is reported.
    EXPECT_TRUE(days < 100 || days > 1000 || told.contains(path)) << path << " is " << days << " days away";
  };
  for (const char* kind : {"player", "guild", "chatChannel", "devilFights", "heroTalk", "luckyWinners", "world"})
    world.store().readAll(kind, [&](long long, std::string_view text) { look(parseJson(text).value(), kind); });
}
