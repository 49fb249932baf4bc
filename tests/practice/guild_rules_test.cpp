// Guilds on the practice server: who may do what, and what goes on there by itself.
#include "gamecore/guild/legion_records.h"
#include "practice/fellows.h"
#include "practice/fights.h"
#include "practice/guild/guilds.h"
#include "practice/social/channels.h"
#include "rules.h"

namespace {
// The count of 0 plays no part: these two serve as keys that tell count() what to look up.
const Award kDiamonds{EResourceType::Money, EMoneyType::Diamond, 0};
const Award kVigor{EResourceType::Money, EMoneyType::Tili, 0};

// Three players of level 30 with money for what guilds cost. None is in a guild at first; a test
// founds one through requests and uses changeGuild for states that would take long to reach.
struct GuildRules : NewPlayerRules {
  GuildRules() {
    for (Player* each : {&player, &second, &third}) {
      each->data.RoleBaseInfo.edit().Level = 30;
      each->give({{EResourceType::Money, EMoneyType::Diamond, 5000}, {EResourceType::Money, EMoneyType::Gold, 1e6}});
      each->commit();
    }
    enterAnew();
  }
  // 0 stands for no guild.
  static long long guildId(const Player& who) { return who.data.LegionInfo->LegionId; }
  static std::string about(const Player& who, int office = 0) {
    return toText(json::object{{"PlayerId", who.id()}, {"Official", office}});
  }
  // The level to join is 20, below the 30 of the three. With confirm at 0 an application lets them
  // in at once, with 1 it waits for approval.
  static std::string founding(const std::string& name, int confirm = 0) {
    return toText(json::object{{"Icon", 1001}, {"LegionName", name}, {"JoinLvl", 20}, {"Confirm", confirm}});
  }
  int apply(Player& who, long long id) {
    return askAs(who, "GS_Legion_Apply_Req", R"({"LegionId":)" + numText(id) + "}");
  }
  // He has the heroes of one of the best.
  void train(Player& who) {
    // Through JSON he gets heroes of his own, equal to those of the fellow. The formation comes
    // along, since it has to fit these heroes.
    const GameData& model = world.get(fellowId(kServer, 2)).data;
    who.data.HeroList = fromJson<std::vector<HeroInfo>>(toJson(model.HeroList));
    who.data.BattleLayout.edit().Layout = model.BattleLayout->Layout;
    world.transact([&] { world.edit(who.id()); });
    enterAnew();
  }
  // The player leads it, and the two others are in it.
  void foundForThree() {
    // The guild must exist before the others can apply. A failed ASSERT here leaves this helper
    // and not the test that called it.
    ASSERT_EQ(ask("GS_Legion_Create_Req", founding("Oath")), 0);
    for (Player* other : {&second, &third}) ASSERT_EQ(apply(*other, guildId(player)), 0);
  }
  // Looked up at every call, so it follows changes. The player must be in a guild, as the result
  // is not checked.
  const Guild& guild() { return *guildOf(world, player); }
  void changeGuild(const std::function<void(Guild&)>& change) {
    world.transact([&] { change(ownGuild(world, player)); });
  }
  // The hour meant is that of tomorrow, so the clock goes forward whatever the time is. At 20:00,
  // waiting for 18.5 means 22.5 hours, until 18:30 of the next day.
  void waitUntilHour(double hour) { clock.advance(startOf(today() + 1, hour) - calendarTime()); }
  // Needs the answer of FightStart in answer_, since the fight's id, type and seed are taken from
  // it. Any request in between replaces that answer, so the tests keep a copy and put it back.
  // hurt is the total claimed and dealt is what the record credits to the first hero; they can be
  // made to differ.
  int report(Player& who, double hurt, double dealt) {
    const BattleInfo info = openedFight(who);
    json::object record = parsed(toText(answer_)).get_object();
    record["Hurt"] = hurt;
    record["BattleResult"] =
        json::object{{"UUID", info.UUID},
                     {"BattleType", info.BattleType},
                     {"RandomSeed", info.RandomSeed},
                     {"Result", int(EBattleResult::Fail)},
                     {"Self", json::array{Json(json::array{info.Self[0].HeroList[0].HeroId, dealt})}}};
    return askAs(who, "GS_LegionBoss_FightResult_Req", toText(record));
  }

  // Both are set up before the body of the constructor runs, which already uses them, and after
  // the base, which owns the world.
  Player &second = addPlayer("Yunchang"), &third = addPlayer("Yide");
};
}  // namespace

TEST_F(GuildRules, EveryOfficeMayDoWhatItMayAndNoMore) {
  foundForThree();
  ASSERT_EQ(ask("GS_Legion_OfficialSet_Req", about(second, ELegionOfficial::Adviser)), 0);
  EXPECT_TRUE(isSynced(second, "GS_Legion_Data_Req"));
  // The second pass sends the same text again. It is accepted, but nothing has changed, so the
  // other member gets no new notice.
  for (const bool isNew : {true, false}) {
    EXPECT_EQ(askAs(second, "GS_Legion_SignChange_Req", R"({"LegionSign":"Hello"})"), 0);
    EXPECT_EQ(isSynced(third, "GS_Legion_Data_Req"), isNew) << "nobody is told twice";
  }
  Player& outsider = addPlayer("Mengde");
  // The steps build on each other. The second player acts as adviser until the leader hands over
  // to him. The leader can't quit while he holds the office, and can after that. The new leader
  // can't pass it back at once.
  const std::tuple<Player*, std::string_view, std::string, int> steps[] = {
      {&third, "GS_Legion_Kick_Req", about(second), ERefusal::NotAllowed},
      {&third, "GS_Legion_ApplyList_Req", "{}", ERefusal::NotAllowed},
      {&third, "GS_Legion_ApplyPassAll_Req", "{}", ERefusal::NotAllowed},
      {&third, "GS_Legion_NameChange_Req", founding("Mine"), ERefusal::NotAllowed},
      {&third, "GS_Legion_IconChange_Req", R"({"Icon":1002})", ERefusal::NotAllowed},
      {&third, "GS_Legion_SignChange_Req", R"({"LegionSign":"x"})", ERefusal::NotAllowed},
      {&third, "GS_Legion_JoinSet_Req", "{}", ERefusal::NotAllowed},
      {&second, "GS_Legion_Kick_Req", about(player), ERefusal::NotAllowed},
      {&second, "GS_Legion_Kick_Req", about(second), ERefusal::NotAllowed},
      {&second, "GS_Legion_Kick_Req", about(outsider), ERefusal::NoSuchPlayer},
      {&second, "GS_Legion_OfficialSet_Req", about(third, ELegionOfficial::Adviser), ERefusal::NotAllowed},
      {&second, "GS_Legion_SignChange_Req", R"({"LegionSign":"\"Hi\" [color=0xff0000]%s"})", 0},
      {&outsider, "GS_Legion_Members_Req", "{}", ERefusal::NoLegion},
      {&player, "GS_Legion_OfficialSet_Req", about(player, ELegionOfficial::Member), ERefusal::NotAllowed},
      {&player, "GS_Legion_OfficialSet_Req", about(third, 9), ERefusal::IllegalRequest},
      {&player, "GS_Legion_JoinSet_Req", R"({"JoinLvl":999})", ERefusal::BadLevel},
      {&player, "GS_Legion_Quit_Req", "{}", ERefusal::NotAllowed},
      {&second, "GS_Legion_Kick_Req", about(third), 0},
      {&player, "GS_Legion_OfficialSet_Req", about(second, ELegionOfficial::Leader), 0},
      {&second, "GS_Legion_OfficialSet_Req", about(player, ELegionOfficial::Leader), ERefusal::NotOpenNow},
      {&player, "GS_Legion_Quit_Req", "{}", 0}};
  for (const auto& [who, request, record, refusal] : steps)
    EXPECT_EQ(askAs(*who, request, record), refusal) << who->name() << request << record;
  // Asked of the second player, since the founder has just left.
  const long long id = guildId(second);
  EXPECT_EQ(guildId(player) + guildId(third), 0);
  // The adviser has become leader, so his name must be gone from the advisers.
  EXPECT_TRUE(world.peek<Guild>(id).set.Adviser.empty());

  // Who left waits, who was removed doesn't; with its last member a guild is gone.
  EXPECT_EQ(apply(player, id), ERefusal::LeftLegionLately);
  EXPECT_EQ(askAs(second, "GS_Legion_Quit_Req"), 0);
  // Without a guild its games are closed; any refusal will do.
  for (const char* game : {"GS_LegionAux_Rolling_Req", "GS_LegionAux_RollingEnd_Req", "GS_LegionAux_Dinner_Req"})
    EXPECT_NE(askAs(second, game), 0) << game;
  EXPECT_EQ(apply(third, id), ERefusal::NoSuchLegion);
  // The third was removed and did not leave, so he may found a guild at once. The name is free
  // again because the old guild is gone.
  EXPECT_EQ(askAs(third, "GS_Legion_Create_Req", founding("Oath")), 0);
}

TEST_F(GuildRules, GivesANameAndTheLastPlaceOnceAndNobodyTwoGuilds) {
  ASSERT_EQ(ask("GS_Legion_Create_Req", founding("Oath", 1)), 0);
  // Compared after the refused foundings, which must not cost anything.
  const long long diamonds = second.count(kDiamonds);
  // Spaces around a name do not make it another one, and a name of nothing but spaces is none.
  EXPECT_EQ(askAs(second, "GS_Legion_Create_Req", founding(" Oath ")), ERefusal::LegionNameTaken);
  EXPECT_EQ(askAs(second, "GS_Legion_Create_Req", founding("'")), ERefusal::BadWords);
  EXPECT_EQ(askAs(second, "GS_Legion_Create_Req", founding(" ")), ERefusal::NoName);
  EXPECT_EQ(std::pair(second.count(kDiamonds), guildId(second)), std::pair(diamonds, 0LL));
  EXPECT_EQ(ask("GS_Legion_Create_Req", founding("Other")), ERefusal::InLegion);

  apply(second, guild().id);
  EXPECT_TRUE(isSynced(player, "GS_Legion_ApplyList_Req"));
  // He gets in by another way while his application is still open. It must lapse with that, or the
  // leader could take him in a second time.
  ASSERT_EQ(askAs(second, "GS_Legion_JoinQuick_Req"), 0);
  EXPECT_EQ(ask("GS_Legion_ApplyPass_Req", about(second)), ERefusal::NoApplication);
  askAs(second, "GS_Legion_Quit_Req");
  askAs(second, "GS_Legion_ClearJoinCD_Req");
  // Of all he did since the first count, just ending the wait had a price.
  EXPECT_EQ(second.count(kDiamonds), diamonds - kLegionBaseTable->clearCDDiamond);

  // Fills the guild until one place is left. The ids come from the room that remains and so
  // differ: with room for 3 it adds number 503, then 502, and stops at 1.
  changeGuild([](Guild& full) {
    while (full.room() > 1) full.members.push_back({.id = fellowId(kServer, 500 + full.room())});
  });
  for (Player* both : {&second, &third}) EXPECT_EQ(apply(*both, guild().id), 0);
  // Succeeds although there are two applicants for one place. The second player, who applied
  // first, gets it, and the third stays without a guild.
  EXPECT_EQ(ask("GS_Legion_ApplyPassAll_Req"), 0);
  EXPECT_EQ(ask("GS_Legion_ApplyPass_Req", about(third)), ERefusal::LegionFull);
  EXPECT_EQ(std::pair(guildId(second), guildId(third)), std::pair(guild().id, 0LL));
}

TEST_F(GuildRules, ServesEachMealOnceAtThePriceOfItsHour) {
  foundForThree();
  // At 18:30 the first meal is over, the second is being served and the third is not open.
  waitUntilHour(18.5);
  passDays(0);
  // The columns are meal, kind of payment, refusal, price in diamonds and helpings. The missed
  // meal is refused for nothing, and for 40 diamonds it gives two helpings. The current one is
  // free with one helping and then gone, even for money. The third can't be bought ahead.
  const std::tuple<int, int, int, int, int> meals[] = {{3, 2, ERefusal::NotOpenNow, 0, 0},
                                                       {1, 0, ERefusal::NotOpenNow, 0, 0},
                                                       {1, 2, 0, 40, 2},
                                                       {2, 0, 0, 0, 1},
                                                       {2, 2, ERefusal::AlreadyTaken, 0, 0}};
  for (const auto& [meal, money, refusal, price, helpings] : meals) {
    const long long diamonds = player.count(kDiamonds), vigor = player.count(kVigor);
    EXPECT_EQ(ask("GS_LegionAux_Dinner_Req", toText(json::object{{"Index", meal}, {"Type", money}})), refusal) << meal;
    EXPECT_EQ(diamonds - player.count(kDiamonds), price) << meal;
    // A helping is as much vigor as the guild's level grants, so a refused meal must bring 0.
    EXPECT_EQ(player.count(kVigor) - vigor, helpings * guild().levelRow().tili) << meal;
  }
}

TEST_F(GuildRules, HoldsSevensAndPaysAGameOnce) {
  foundForThree();
  // At the level of a new guild the game is locked; the next line raises it to 2.
  EXPECT_EQ(askAs(second, "GS_LegionAux_Rolling_Req"), ERefusal::Locked);
  changeGuild([](Guild& guild) { guild.level = 2; });
  commonRandom().seed(3);
  const long long diamonds = second.count(kDiamonds);
  int rolls = 0;
  // Rolls until a request is refused, and that last one is not counted. A reel that has hit must
  // still show it after the next roll, which is why the former state is kept as a copy.
  for (std::vector<int> before(kReels); askAs(second, "GS_LegionAux_Rolling_Req") == 0; ++rolls) {
    const std::vector<int>& now = second.data.LegionInfo->RollingInfo.RollingState;
    for (size_t reel = 0; reel < kReels; ++reel) EXPECT_TRUE(before[reel] != kReelHit || now[reel] == kReelHit);
    before = now;
  }
  // One free roll and three that cost 10, 20 and 30 diamonds, 60 in all.
  EXPECT_EQ(rolls, 1 + 3);
  EXPECT_EQ(diamonds - second.count(kDiamonds), 10 + 20 + 30);
  EXPECT_EQ(askAs(second, "GS_LegionAux_RollingEnd_Req"), 0);
  // The round was closed and paid by the first request, so nothing is left to pay.
  EXPECT_EQ(askAs(second, "GS_LegionAux_RollingEnd_Req"), ERefusal::NotReached);
}

TEST_F(GuildRules, AddsUpTheDamageOfMembersAndOfNobodyElse) {
  foundForThree();
  changeGuild([](Guild& guild) {
    guild.level = 3;
    guild.nextApplicantAt = 0;
  });
  // With the heroes of a new player the damage reported below would not be believed.
  for (Player* strong : {&player, &second}) train(*strong);
  const long long diamonds = second.count(kDiamonds);
  // The same buff twice is refused and costs nothing: the 20 diamonds below are for the second
  // request alone.
  EXPECT_EQ(askAs(second, "GS_LegionBoss_FightStart_Req", R"({"BuffList":[6001,6001]})"), ERefusal::IllegalRequest);
  ASSERT_EQ(askAs(second, "GS_LegionBoss_FightStart_Req", R"({"BuffList":[6002]})"), 0);
  EXPECT_EQ(diamonds - second.count(kDiamonds), 20) << "also for who leaves the fight";
  const json::object started = answer_;
  // He is removed while his fight is still open. Its start was saved before, because the kick
  // replaces answer_.
  ask("GS_Legion_Kick_Req", about(second));
  answer_ = started;
  // The report is accepted and he gets his award, but the guild's boss takes no damage from
  // someone who is no longer a member.
  EXPECT_EQ(report(second, 40'000, 40'000), 0);
  EXPECT_FALSE(listOf(answer_["AwardList"]).empty());
  EXPECT_EQ(diamonds - second.count(kDiamonds), 20);
  EXPECT_EQ(guild().bossHurt, 0);

  EXPECT_EQ(ask("GS_LegionBoss_PassAward_Req", R"({"BossId":1})"), ERefusal::NotReached);
  // A high VIP level is set so that the quick fight is refused for the missing real fight.
  player.data.RoleBaseInfo.edit().VipLevel = 15;
  enterAnew();
  EXPECT_EQ(ask("GS_LegionBoss_SaoDang_Req"), ERefusal::FightFirst);
  ASSERT_EQ(ask("GS_LegionBoss_FightStart_Req"), 0);
  const json::object fight = answer_;
  // Two false reports: a total that the hero's damage does not bear out, then one where both agree
  // on more than the team can do. Neither ends the fight, so the honest report below still finds
  // it open.
  for (const double dealt : {500'000., 2e9}) {
    EXPECT_EQ(report(player, 2e9, dealt), ERefusal::BadBattle) << "no team like his deals that much";
    answer_ = fight;
  }
  ASSERT_EQ(report(player, 500'000, 500'000), 0);
  // The honest fight and this repeat use up the day's two attempts.
  EXPECT_EQ(ask("GS_LegionBoss_SaoDang_Req"), 0);
  EXPECT_EQ(ask("GS_LegionBoss_SaoDang_Req"), ERefusal::NoAttempts);
  // The third has not fought, but the award is open to every member once the boss has fallen, and
  // each may take it once.
  EXPECT_EQ(askAs(third, "GS_LegionBoss_PassAward_Req", R"({"BossId":1})"), 0);
  EXPECT_EQ(askAs(third, "GS_LegionBoss_PassAward_Req", R"({"BossId":1})"), ERefusal::AlreadyTaken);
  // The fallen boss stays for the rest of the day. The next day brings boss 2 and two new
  // attempts.
  EXPECT_EQ(guild().bossId, 1);
  passDays(1);
  EXPECT_EQ(std::pair(guild().bossId, player.data.LegionInfo->BossInfo.left()), std::pair(2, 2));
}

TEST_F(GuildRules, FellowsGreetWhoJoinsAnswerHimAndTellOfAFelledBoss) {
  for (const Player* other : {&second, &third}) world.setOnline(other->id(), false);
  live(1);
  ASSERT_EQ(ask("GS_Legion_JoinQuick_Req"), 0);
  // With the damage far below zero, the fellows can't fell the boss while greetings and answers
  // are being tested. Further down it is set far above what the boss can bear, so that he falls.
  changeGuild([](Guild& guild) { guild.bossHurt = -1e12; });
  // Lets some time pass, then keeps the lines of the guild's channel and checks that their
  // speakers are members.
  const auto hear = [&] {
    live(12);
    std::vector<ChatRecord> lines = heardBy(player);
    std::erase_if(lines, [](const ChatRecord& line) { return line.ChatType != EChatType::ELegion; });
    for (const ChatRecord& line : lines) EXPECT_TRUE(guild().has(line.RoleBaseInfo.RoleId));
    return lines;
  };
  ASSERT_FALSE(hear().empty());
  // A reference to the kept lines, so that the checks below see what has been added since.
  const std::vector<KeptLine>& log = world.peek<ChannelLog>(channelLogId(player, EChatType::ELegion)).lines;
  EXPECT_GT(log.size(), 1) << "what was said before he came";
  EXPECT_THAT(log.back().saying, testing::StartsWith("welcome"));
  EXPECT_EQ(log.back().Content.Params, std::vector{player.name()});

  live(30);
  ASSERT_EQ(ask("CS_Chat_Send_Req", R"({"ChatType": 3, "Content": "Any gems?"})"), 0);
  // One fellow answers, not all of them at once.
  ASSERT_EQ(hear().size(), 1);
  EXPECT_THAT(log.back().saying, testing::StartsWith("gems"));

  changeGuild([](Guild& guild) { guild.bossHurt = 1e12; });
  ASSERT_FALSE(hear().empty());
  EXPECT_THAT(log.back().saying, testing::StartsWith("felled"));
  live(3600, 50);
  const auto tellsOfHim = [](const KeptLine& line) {
    return line.saying.starts_with("felled.") && line.saying.ends_with(".0");
  };
  // After a long while the fall of the boss has still been told just once.
  EXPECT_EQ(std::ranges::count_if(log, tellsOfHim), 1);
}

TEST_F(GuildRules, GuildsOfFellowsChangeInAMonthAndHaveANotice) {
  const auto membersOf = [](const Guild& guild) {
    std::set<long long> ids;
    for (const Guild::Member& member : guild.members) ids.insert(member.id);
    return ids;
  };
  std::map<long long, std::set<long long>> before;
  // Copies of the ids, since the guilds themselves go on changing.
  for (const Guild* each : guildsOf(world, kServer)) before[each->id] = membersOf(*each);
  passDays(30);
  for (const Guild* each : guildsOf(world, kServer)) {
    const std::set<long long> now = membersOf(*each);
    std::vector<long long> stayed;
    // Both ranges must be sorted for this, which the sets ensure.
    std::ranges::set_intersection(before[each->id], now, std::back_inserter(stayed));
    // Who is there now and did not stay must be new; who was there before and did not stay must
    // have left.
    EXPECT_GT(now.size(), stayed.size()) << each->id << ": somebody has come";
    EXPECT_LT(stayed.size(), before[each->id].size()) << each->id << ": somebody has left";
    EXPECT_GE(each->room(), 5) << "for players";
    EXPECT_TRUE(each->has(each->set.LeaderId));
    EXPECT_FALSE(cardOf(world, *each).LegionSetInfo.LegionSign.empty());
  }
}

TEST_F(GuildRules, LivesOnWhileTheGameIsClosedEachDayOnce) {
  ASSERT_EQ(ask("GS_Legion_Create_Req", founding("Oath")), 0);
  passDays(10);
  // Nobody has played for ten days, so the level and the next boss are the work of the fellows who
  // have joined.
  EXPECT_GE(guild().level, 3);
  EXPECT_GT(guild().bossId, 1);
  EXPECT_THAT(guild().room(), testing::AllOf(testing::Ge(5), testing::Le(15)));
  std::set<long long> placed;
  // insert reports false for an id already placed, that is, for someone who is in two guilds.
  for (const Guild* each : guildsOf(world, kServer))
    for (const Guild::Member& member : each->members) EXPECT_TRUE(placed.insert(member.id).second) << member.id;

  const Json closed = toJson(guild());
  // The clock goes back a day and forward again. The guild has lived through that day already, so
  // its record must stay the same to the last field.
  passDays(-1);
  passDays(1);
  EXPECT_EQ(toJson(guild()), closed);
  // A week's donations end with the week.
  passDays(8 - weekdayOf(today()));
  EXPECT_EQ(player.data.LegionInfo->Donate.WeekDonate, 0);
  passDays(2);
  // Two days into the new week the donations have grown again without any request from him.
  EXPECT_GT(player.data.LegionInfo->Donate.WeekDonate, 1000);
}
