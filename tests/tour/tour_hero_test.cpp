// The heroes' page, a hero's window with its panels and popups, and the celebrations.
#include "gamecore/formation/formation_handler.h"
#include "gamecore/formation/formation_tables.h"
#include "gamecore/hero/growth_tables.h"
#include "gamecore/hero/hero_handler.h"
#include "gamecore/hero/hero_soul_handler.h"
#include "gamecore/hero/look_tables.h"
#include "gamecore/player/self_role.h"
#include "practice/owned.h"
#include "tour.h"

namespace {
const HeroInfo& hero(int heroTid = 2014) { return *g_Self->kHeroHandler->getHeroByTemplateId(heroTid); }
const HeroFateRow& fate() { return *mxFateHeroTable.getHeroFateRecord(hero().key()).at(0); }
}  // namespace

TEST_F(Tour, Heroes) {
  HeroInfo& young = heroOf(driver.player(), 4009);
  young.HeroBaseInfo.StarLevel = 7;
  young.HeroBaseInfo.QualityLevel = 5;
  young.SkillList[0].Level = 3;
  for (Attr& trained : young.Xiulian.AttrList)
    trained.value = mxHeroXiulianUpgradeTable.getRecord(ERarityType::SSR, young.Xiulian.Level)->attrMax *
                    (trained.type == EAttrType::INT ? 2 : 1);
  // Awakened, he has all six tabs and a long name.
  heroOf(driver.player(), 2014).HeroBaseInfo.FashionId = mxHeroFashionTable.records.at(0).id;
  change("{}");
  const auto detail = [this](std::string taps, int heroTid = 2014) {
    return [=, this] {
      g_MainScene->showHeroDetailWnd(hero(heroTid));
      play(taps);
    };
  };
  visit({{"qnMainWnd heroes", [] { g_MainScene->showMain(EMainTab::Hero); }},
         {"qnMainWnd handbook", [] { g_MainScene->showMain(EMainTab::Hero, 3); }},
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
         {"qnHeroEquipSelectWnd", [] { g_MainScene->showHeroEquipSelectWnd(2014, EEquipType::Armor); }},
         {"qnHeroAttrDetailWnd", [] { g_MainScene->showHeroAttrDetailWnd(hero()); }},
         {"qnHeroJinjieGrowWnd", [] { g_MainScene->showHeroJinjieGrowWnd(hero()); }},
         {"qnHeroFateupWnd", [] { g_MainScene->showHeroFateupWnd(fate(), hero()); }},
         {"qnArmsRelationWnd", [] { g_MainScene->showArmsRelationWnd(); }}});
}

TEST_F(Tour, Celebrations) {
  const How toTheEnd{.seconds = 2.3};
  heroOf(driver.player(), 2014).FateHeroList = {{fate().id, 3}};
  change("{}");
  visit({{"qnShowHeroJinjieWnd", [] { g_MainScene->showShowHeroJinjieWnd(2014); }, toTheEnd},
         {"qnShowHeroStarWnd", [] { g_MainScene->showHeroStarWnd(hero().HeroBaseInfo); }, toTheEnd},
         {"qnShowHeroFateWnd", [] { g_MainScene->showShowHeroFateWnd(fate().id); }, toTheEnd},
         {"qnShowHeroSoulWnd",
          [] {
            g_MainScene->showHeroSoulLevelUpWnd({2014, 3});
          },
          toTheEnd},
         {"qnShowVipLevelUpWnd", [] { g_MainScene->showVipLevelUpWnd(4); }, toTheEnd},
         {"qnShowTechStarWnd",
          [] { g_MainScene->showShowTechStarWnd({.Level = 2}, *mxFormationCsvTable.getRecord(1)); }, toTheEnd}});
}
