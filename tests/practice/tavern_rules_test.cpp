/*
 * Checks the tavern through its requests and through many draws with a seeded random generator.
 * Refusals go through ask, as a client's would, while draw pays for itself and calls the server's
 * rule directly, which keeps hundreds of rounds short. The tests then compare the heroes received
 * with the counters in BarInfo, which carry over from one draw to the next.
 */
#include "engine/random.h"
#include "gamecore/hero/hero_table.h"
#include "gamecore/trade/bar_tables.h"
#include "rules.h"

namespace {
struct TavernRules : NewPlayerRules {
  TavernRules() {
    commonRandom().seed(7);
    player.data.RoleBaseInfo.edit().Level = 30;
    passDays(0);
  }
  BarInfo& bar() { return player.data.BarInfo.edit(); }

  // On the server alone, and paid for.
  std::vector<int> draw(int type, int count) {
    // Exactly the price is given beforehand, so no draw fails for want of money. The heroes are
    // then the awards added behind the old count, in the order drawn.
    player.give({barDrawCost(type, count)});
    const size_t before = player.awards().size();
    for (const Feature* feature : features)
      for (const Rule& rule : feature->rules)
        if (rule.request == "GS_Bar_Draw_Req")
          rule.work(world, player, json::object{{"BarType", type}, {"Count", count}});
    std::vector<int> heroes;
    for (size_t i = before; i < player.awards().size(); ++i) heroes.push_back(player.awards()[i].id);
    return heroes;
  }
  static int rarity(int hero) { return mxHeroTable.getHeroRarity(hero); }
};
}  // namespace

TEST_F(TavernRules, RefusesWhatIsNotDue) {
  give(EResourceType::Hero, 4001, 1);
  // The cases run in order on one player: the single draw that succeeds uses up his means, so the
  // same request is refused right after it.
  const std::tuple<const char*, const char*, int> cases[] = {
      {"GS_Bar_Draw_Req", R"({"BarType": 1, "Count": 10})", ERefusal::TooPoor},
      {"GS_Bar_Draw_Req", R"({"BarType": 1, "Count": 1})", 0},
      {"GS_Bar_Draw_Req", R"({"BarType": 1, "Count": 1})", ERefusal::TooPoor},
      {"GS_Bar_Draw_Req", R"({"BarType": 2, "Count": 1})", ERefusal::TooPoor},
      {"GS_Bar_Draw_Req", R"({"BarType": 2, "Count": 0})", ERefusal::IllegalRequest},
      {"GS_Bar_Draw_Req", R"({"BarType": 4, "Count": 1})", ERefusal::IllegalRequest},
      {"GS_Bar_TargetAward_Req", R"({"BarType": 1})", ERefusal::NotReached},
      {"GS_Bar_SetCountry_Req", R"({"Country": 5})", ERefusal::IllegalRequest},
      {"GS_Bar_SetHopeHero_Req", R"({"HopeList": [2105, 0]})", ERefusal::IllegalRequest},
      {"GS_Bar_SetHopeHero_Req", R"({"HopeList": [1001, 0]})", ERefusal::NoSuchHero},
      {"GS_Bar_SetHopeHero_Req", R"({"HopeList": [0, 4001]})", ERefusal::NotReached},
      {"GS_Bar_SetHopeHero_Req", R"({"HopeList": [0]})", ERefusal::IllegalRequest}};
  for (const auto& [request, record, why] : cases) EXPECT_EQ(ask(request, record), why) << request << record;
}

TEST_F(TavernRules, WhatIsPromisedComes) {
  EXPECT_EQ(draw(EBarType::Normal, 10).front(), 4104);
  // Ten draws are left until the novices' promise, so the last of the next ten must be one of the
  // four heroes named below.
  EXPECT_EQ(bar().Normal->RareHit - kNoviceDraws, 10);
  EXPECT_THAT(draw(EBarType::Normal, 10).back(), testing::AnyOf(1007, 2004, 3016, 4011));
  for (int round = 0; round < 300; ++round) {
    // Read before drawing, because the draw changes the counter. At 10 the tenth hero of this
    // round must be SSR.
    const bool isSure = bar().Normal->RareHit == 10;
    const std::vector<int> heroes = draw(EBarType::Normal, 10);
    ASSERT_GE(rarity(std::ranges::max(heroes, {}, rarity)), ERarityType::SR);
    if (isSure) { ASSERT_EQ(rarity(heroes.back()), ERarityType::SSR); }
    ASSERT_THAT(heroes, testing::Not(testing::Contains(1019))) << "he comes only to VIPs";
  }
}

TEST_F(TavernRules, CountryDrawsKeepToTheirCountryAndTheirOdds) {
  bar().Country.edit().Country = ECountryType::Wu;
  // Puts the guaranteed hero out of reach of the 4000 draws, so that only the plain odds are
  // measured.
  bar().Country.edit().RareHit = 100000;
  std::map<int, double> percent;
  for (int round = 0; round < 400; ++round)
    for (const int hero : draw(EBarType::Country, 10)) {
      ASSERT_EQ(mxHeroTable.getHeroCountry(hero), ECountryType::Wu);
      // Each of the 4000 draws adds 0.025, so 288 SSR heroes make 7.2 percent.
      percent[rarity(hero)] += 100.0 / 4000;
    }
  EXPECT_NEAR(percent[ERarityType::SSR], 7.2, 1.5);
  EXPECT_NEAR(percent[ERarityType::SR], 56.45, 2.5);
}

TEST_F(TavernRules, AWishComesTrueAndStaysUntilTheReset) {
  give(EResourceType::Hero, 1001, 1);
  // A hero must be owned and have enough stars to be wished for; 4001 was refused above as
  // NotReached when just given.
  for (HeroInfo& hero : player.data.HeroList) hero.HeroBaseInfo.Star = 3;
  enterAnew();
  ASSERT_EQ(ask("GS_Bar_SetHopeHero_Req", R"({"HopeList": [0, 1001]})"), 0);
  std::vector<int> last;
  for (int round = 0; round < 20 && !bar().HopeInfo->HopeList.at(0).isObtained(); ++round)
    last = draw(EBarType::Normal, 10);
  EXPECT_THAT(last, testing::Contains(1001));
  enterAnew();
  // A wish that came true can't be cleared, not even after entering again.
  EXPECT_EQ(ask("GS_Bar_SetHopeHero_Req", R"({"HopeList": [0, 0]})"), ERefusal::AlreadyTaken);
  // The reset is made due now, and passing zero days carries it out.
  bar().HopeInfo.edit().NextRefresh = calendarTime();
  passDays(0);
  EXPECT_TRUE(bar().HopeInfo->HopeList.empty());
}
