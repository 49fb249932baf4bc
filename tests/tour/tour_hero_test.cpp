// The heroes' page, a hero's window with its panels and popups, and the celebrations.
#include "gamecore/formation/formation_handler.h"
#include "gamecore/formation/formation_tables.h"
#include "gamecore/hero/growth_tables.h"
#include "gamecore/hero/hero_handler.h"
#include "gamecore/hero/hero_soul_handler.h"
#include "gamecore/hero/look_tables.h"
#include "gamecore/hero/skill_tables.h"
#include "gamecore/main_scene.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/common/screens.h"
#include "gamelogic/hero/screens.h"
#include "gamelogic/main/screens.h"
#include "practice/owned.h"
#include "tour.h"

namespace {
// The hero must be owned by the player, since the result is dereferenced at once. It is looked up
// anew on each call, so a stop gets the hero as he is when it runs.
const HeroInfo& hero(int heroTid = 2014) { return *ownHero(heroTid); }
// The first fate listed for hero 2014; he needs at least one.
const HeroFateRow& fate() { return *mxFateHeroTable.getHeroFateRecord(hero().key()).at(0); }
}  // namespace

TEST_F(Tour, Heroes) {
  // Hero 4009 is the half-grown one: his star, quality and first skill are set by hand, so that
  // the "young" stops below show panels with growth still ahead.
  HeroInfo& young = heroOf(driver.player(), 4009);
  young.HeroBaseInfo.StarLevel = 7;
  young.HeroBaseInfo.QualityLevel = 5;
  young.SkillList[0].Level = 3;
  // Brings each trained attribute to the limit of the present training level, which is twice as
  // high for INT. With an attrMax of 50, INT becomes 100 and the others 50.
  for (Attr& trained : young.Xiulian.AttrList)
    trained.value = mxHeroXiulianUpgradeTable.getRecord(ERarityType::SSR, young.Xiulian.Level)->attrMax *
                    (trained.type == EAttrType::INT ? 2 : 1);
  // Awakened, he has all six tabs and a long name.
  heroOf(driver.player(), 2014).HeroBaseInfo.FashionId = mxHeroFashionTable.records.at(0).id;
  // The heroes were edited directly on the driver's player, so this patch adds nothing of its own;
  // it comes after the edits and before the first stop.
  change("{}");
  // Makes a stop that opens the hero's window and then plays the taps, one to a line. Everything
  // is captured by value because the closure runs later, inside visit. Growth panels need two
  // taps: tabGrow first, then the inner growTab.
  const auto detail = [this](std::string taps, int heroTid = 2014) {
    return [=, this] {
      showHeroDetailWnd(hero(heroTid));
      play(taps);
    };
  };
  visit({{"qnMainWnd heroes", [] { showMain(EMainTab::Hero); }},
         {"qnMainWnd handbook", [] { showMain(EMainTab::Hero, 3); }},
         {"qnHeroDetailWnd level", detail("tap tabLevel")},
         {"qnHeroDetailWnd equipment", detail("tap tabEquip")},
         {"qnHeroDetailWnd quality", detail("tap tabGrow")},
         {"qnHeroDetailWnd stars", detail("tap tabGrow\ntap growTab2")},
         {"qnHeroDetailWnd fates", detail("tap tabGrow\ntap growTab3")},
         {"qnHeroDetailWnd skills", detail("tap tabGrow\ntap growTab4")},
         {"qnHeroDetailWnd training", detail("tap tabGrow\ntap growTab5")},
         {"qnHeroDetailWnd young skills", detail("tap tabGrow\ntap growTab4", 4009)},
         {"qnHeroDetailWnd young quality", detail("tap tabGrow\ntap growTab1", 4009)},
         {"qnHeroDetailWnd young star", detail("tap tabGrow\ntap growTab2", 4009)},
         {"qnHeroDetailWnd young breakthrough", detail("tap tabGrow\ntap growTab5", 4009)},
         {"qnHeroDetailWnd young equipment", detail("tap tabEquip", 4009)},
         {"qnHeroEquipSelectWnd", [] { showHeroEquipSelectWnd(2014, EEquipType::Armor); }},
         {"qnHeroAttrDetailWnd", [] { showHeroAttrDetailWnd(hero()); }},
         {"qnHeroJinjieGrowWnd", [] { showHeroJinjieGrowWnd(hero()); }},
         {"qnHeroFateupWnd", [] { showHeroFateupWnd(fate(), hero()); }},
         {"qnArmsRelationWnd", [] { showArmsRelationWnd(); }}});
}

TEST_F(Tour, EverySkillsNameHasRoom) {
  for (const ELanguageType language : {ELanguageType::zh_cn, ELanguageType::en, ELanguageType::fr}) {
    setLanguageConfig(language);
    // Open windows are freed after the language changes, so the hero's window is built again in
    // the new one.
    g_Windows.freeAllExistWin();
    showHeroDetailWnd(hero());
    play("tap tabGrow\ntap growTab4");
    // One label on the first skill stands in for all: each name from the table is put into it and
    // proofread there, and a failure prints the skill's id.
    auto& name = control<Label>("skill1/lbSkillName");
    for (const HeroSkillRow& skill : mxHeroSkillTable.records) {
      name.setText(skill.name.str());
      EXPECT_THAT(proofread(name), testing::IsEmpty()) << skill.id;
    }
  }
}

TEST_F(Tour, Celebrations) {
  // The celebrations get 2.3 seconds, where other stops are content with the default or less.
  const How toTheEnd{.seconds = 2.3};
  // The hero is given the same fate that the qnShowHeroFateWnd stop celebrates, both taken from
  // fate(), so the two ids agree.
  heroOf(driver.player(), 2014).FateHeroList = {{fate().id, 3}};
  change("{}");
  visit(
      {{"qnShowHeroJinjieWnd", [] { showShowHeroJinjieWnd(2014); }, toTheEnd},
       {"qnShowHeroStarWnd", [] { showHeroStarWnd(hero().HeroBaseInfo); }, toTheEnd},
       {"qnShowHeroFateWnd", [] { showShowHeroFateWnd(fate().id); }, toTheEnd},
       {"qnShowHeroSoulWnd",
        [] {
          showHeroSoulLevelUpWnd({2014, 3});
        },
        toTheEnd},
       {"qnShowVipLevelUpWnd", showVipLevelUpWnd, toTheEnd},
       {"qnShowTechStarWnd", [] { showShowTechStarWnd({.Level = 2}, *mxFormationCsvTable.getRecord(1)); }, toTheEnd}});
}
