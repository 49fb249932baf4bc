// The forge, the furnace, inscriptions, awakening, souls, the encyclopaedia, artifacts and talismans.
#include "gamecore/hero/look_tables.h"
#include "gamelogic/artifacts/screens.h"
#include "gamelogic/awakening/screens.h"
#include "gamelogic/encyclopaedia/screens.h"
#include "gamelogic/forge/screens.h"
#include "gamelogic/hero/screens.h"
#include "gamelogic/inscriptions/screens.h"
#include "gamelogic/smelting/screens.h"
#include "gamelogic/souls/screens.h"
#include "growth_goods.h"
#include "tour.h"

namespace {
// Starts each of its tests from kVeteran and kLatestContent rather than from the player that plain
// Tour tests get.
struct GrowthTour : Tour {
  GrowthTour() : Tour(kVeteran, kLatestContent) {}
  // Builds an opener that shows a window, gives it 0.3 seconds, and then plays a script with one
  // step to a line. Both arguments are copied, since the opener runs later. A script that taps
  // into a second window has to bring its own wait, as only the first pause is made here.
  std::function<void()> then(std::function<void()> open, std::string script) {
    return [=, this] {
      open();
      wait(0.3);
      play(script);
    };
  }
};
}  // namespace

TEST_F(GrowthTour, Forge) {
  // A reference into the player's own data, so the edits below take effect in place. They come
  // before the change, and the windows open after it.
  EquipInfo& weapon = weaponOf(driver.player());
  weapon.Quality = EQuality::Red;
  weapon.Star = 2;
  // Each pair is a hole and its gem, with 0 for no gem. The weapon gets three filled holes and two
  // empty ones, and the second piece of equipment gets one of each.
  setHoles(weapon, 60, {{1, kRuby}, {1, kMagicRuby}, {2, 0}, {4, 3012405}, {5, 0}});
  setHoles(heroOf(driver.player(), kZhaoYun).EquipList.at(1).Equip, 47, {{3, 3012303}, {1, 0}});
  change(R"({"give": [[3, 4012401, 9]]})");
  // The id is copied into the openers as a string, so they do not depend on the equipment staying
  // where it is in the list.
  const std::string id = ownedHero(kZhaoYun).EquipList.at(0).Equip.EquipId;
  const auto forge = [id] { showEquipDetailWnd(id); };
  visit({{"qnEquipDetailWnd level", then(forge, "tap tabLevel")},
         {"qnEquipDetailWnd stars", then(forge, "tap tabStar")},
         {"qnEquipDetailWnd gems", then(forge, "tap tabGem")},
         {"qnEquipDetailWnd closed holes", then(forge, "tap tabGem\ntap slot2/btnItem")},
         {"qnEquipAutoSelWnd", then(forge, "tap tabGem\ntap autoGem")},
         {"qnEquipAutoGemWnd", [id] { showEquipAutoGemWnd(id, 5); }},
         {"qnEquipAutoStarWnd", [id] { showEquipAutoStarWnd(id); }},
         {"qnEquipDetail_GemsSelectWnd", [id] { showGemsSelect(id, 1); }},
         {"qnHeroGemWnd", [] { showHeroGemWnd(ownedHero(kZhaoYun)); }},
         {"qnGemComposeWnd", then([] { showGemComposeWnd(kRuby); }, "tap btnFill\ntap material4/btnMaterial")},
         {"qnGemComSelectWnd", [] { showGemComSelectWnd({}, kIgnored); }},
         {"qnGemPreviewWnd",
          [] {
            showGemPreviewWnd({{EResourceType::Gem, kRuby, 5}}, 1);
          }},
         {"qnComposeWnd", [] {
            // The window is opened twice in a row, for 5034001 and then for 5033001, so the screen
            // shows the second request made while the first is open.
            showComposeWnd(5034001, 2);
            showComposeWnd(5033001, 12);
          }}});
}

TEST_F(GrowthTour, Furnace) {
  // The single 2103 is needed by the script that taps frag2103; without it that control would be
  // missing.
  change(R"({"give": [[7, 2006, 14], [7, 2105, 30], [7, 2103, 1]]})");
  // Several screens share one opener and differ only in how far the script goes: the reset window
  // is shown empty, then with the hero list open, then with hero 2014 chosen.
  visit({{"qnDecomposeListWnd", showDecomposeList},
         {"qnHeroResetWnd empty", showHeroResetWnd},
         {"mxHeroSelectWnd", then(showHeroResetWnd, "tap btnHero")},
         {"qnHeroResetWnd", then(showHeroResetWnd, "tap btnHero\nwait 0.3\ntap hero2014/btnTouch"), {.seconds = 1.5}},
         {"qnDecomposeHeroSetWnd", then(showHeroSmeltWnd, "tap btnAuto")},
         {"qnDecompose_hero", then(showHeroSmeltWnd, "tap btnAuto\nwait 0.3\ntap option2\ntap option3\ntap btnYes")},
         {"qnDecomposeHeroSel", then(showHeroSmeltWnd, "tap slot1/btnAdd\nwait 0.3\ntap frag2103/btnItem")},
         {"qnDecomposeEquipSetWnd", then(showEuipSmeltWnd, "tap btnFast")},
         {"qnDecompose_equip", then(showEuipSmeltWnd, "tap thing1020201/btnItem")},
         {"qnDecomposeEquipGetWnd", then(showEuipSmeltWnd, "tap thing1050101/btnItem\ntap btnSmelt")},
         {"qnDecompose_equip fragments", then(showEuipSmeltWnd, "tap shelf5")}});
}

TEST_F(GrowthTour, Inscriptions) {
  // Two of 4091 are given because one is worn below and the other is tapped in the change window.
  // 4051 is not worn, so all three stay in the bag for comparing and decomposing.
  change(R"({"give": [[10, 4091, 2], [10, 4092, 1], [10, 4093, 1], [10, 4094, 1], [10, 4015, 1], [10, 4051, 3]]})");
  Player& player = driver.player();
  for (const int worn : {4091, 4092, 4093, 4094, 4015}) {
    // Copied rather than referenced, because the next line erases the element from the list. The
    // search result is used without a check, so each id here must have been given above.
    const MowenInfo mowen = *std::ranges::find(player.data.MowenList, worn, &MowenInfo::TemplateId);
    eraseByKey(player.data.MowenList, mowen.MowenId);
    // The last digit serves as the slot: 4091 to 4094 go to slots 1 to 4, and 4015 to slot 5.
    heroOf(player, kZhaoYun).MowenList.push_back({worn % 10, mowen});
  }
  // The inscriptions were moved by hand, so an empty change follows before any window opens.
  change("{}");
  // Slot 1 is the one that already wears 4091, so the offer is made against a worn inscription.
  const auto offer = [] { showMowenChangeWnd(kZhaoYun, 1); };
  visit({{"qnHeroDetailWnd inscriptions", then([] { showHeroDetailWnd(ownedHero(kZhaoYun)); }, "tap tabMowen")},
         {"qnMowenChangeWnd", offer},
         {"qnTipMowenWnd", then(offer, "tap thing4091/btnItem")},
         {"qnTipMowenWnd template", [] { showMowenTipsWnd(nullptr, 4052); }},
         {"qnMowenCompareWnd", then(offer, "tap thing4051/btnItem\nwait 0.3\ntap btnView")},
         {"qnMowenFilterWnd", then(offer, "tap btnFilter")},
         {"qnMowenDecomposeWnd", then(showMowenDecomposeWnd, "tap thing4051/btnItem")},
         {"qnMowenSuitWnd", showMowenSuitWnd},
         {"qnMowenSuitFilterWnd", then(showMowenSuitWnd, "tap btnFilter")}});
}

TEST_F(GrowthTour, AwakeningAndSouls) {
  // Used both for the awakened hero's data and for the awakening shown in the visit, so the two
  // agree.
  const std::vector<int> partners{4001, 3008, 1016};
  // The hero must already be owned. Form 2 is put on and also listed among its awakened forms, and
  // the change below follows these edits.
  HeroInfo& awakened = heroOf(driver.player(), 3004);
  awakened.HeroBaseInfo.FashionId = 2;
  awakened.FashionAwake = {0, partners, {2}};
  change(R"({"data": {"HeroSoulInfo": {"HallList": [{"Country": 2, "HeroList": [{"TemplateId": 2014, "Level": 3}]}],
                                       "AttrList": [[4, 1, 150], [5, 1, 30]]}}})");
  // The row for form 2 must exist, as the pointer is followed unchecked. The awakening is shown
  // twice with it, at 1.2 seconds while circling and again at 5.2.
  const HeroFashionRow& form = *mxHeroFashionTable.getRecord(2);
  visit({{"qnHeroAwakeWnd", showHeroAwakeWnd},
         {"qnHeroAwakeWnd partners",
          then(showHeroAwakeWnd, "tap btnDetail\ntap partner1/btnEmpty\nwait 0.3\ntap list/btnTouch")},
         {"qnHeroAwakeWnd awakened", then(showHeroAwakeWnd, "tap form2/btnTouch\ntap btnDetail")},
         {"qnHeroAwakeSelectWnd", [] { showHeroAwakeSelectWnd(2006, 1, kIgnored); }},
         {"qnHeroAwakeVSWnd", then([] { showHeroAwakeVSWnd(2); }, "tap up/skill2/btnItem")},
         {"qnShowHeroAwakeWnd circling",
          [&] { showShowHeroAwakeWnd(Awakening::Begun, form, partners); },
          {.seconds = 1.2}},
         {"qnShowHeroAwakeWnd", [&] { showShowHeroAwakeWnd(Awakening::Begun, form, partners); }, {.seconds = 5.2}},
         {"qnHeroDetailWnd partners", then([] { showHeroDetailWnd(ownedHero(3004)); }, "tap tabGrow\ntap growTab6")},
         {"qnHeroSoulListWnd", [] { showHeroSoulList(ECountryType::Shu); }},
         {"qnHeroSoulDetailWnd", [] { showHeroSoulDetailWnd(ECountryType::Shu, kZhaoYun); }}});
}

TEST_F(GrowthTour, Encyclopaedia) {
  // The second argument picks the page, 2 for teams and 3 for comments; the first call leaves it
  // at its default.
  visit({{"qnHeroIntroduceWnd", [] { showHeroIntroduceWnd(kZhaoYun); }},
         {"qnHeroIntroduceWnd teams", [] { showHeroIntroduceWnd(1001, 2); }},
         {"qnHeroIntroduceWnd comments", [] { showHeroIntroduceWnd(4009, 3); }},
         {"qnHeroIntroduceScoreWnd", [] { showHeroIntroduceScoreWnd(kZhaoYun); }},
         {"qnHeroArtWnd", [] { showHeroArtWnd(kZhaoYun); }},
         {"qnHeroArtWnd shared", then([] { showHeroArtWnd(4009); }, "tap btnShare")}});
}

TEST_F(GrowthTour, ArtifactsAndTalismans) {
  // The talismans tapped later, 301 and 304, have to be among these gifts.
  change(
      R"({"give": [[2, 5000003, 1], [3, 4150401, 7], [3, 4160401, 3], [11, 205, 1], [11, 102, 3], [11, 304, 2], [11, 301, 1]],
             "data": {"ArtifactInfo": {"ArtifactList": [{"Id": 1, "Level": 19, "Star": 1, "StarExp": 0.4}, {"Id": 2, "Level": 2}]}}})");
  // Read after the gifts, since at throws on an empty list, and copied so that the openers can
  // keep it.
  const std::string uuid = g_GameData->TalismanList.at(0).UUID;
  showTalismanSelectWnd(kZhaoYun);
  // One talisman is put on through the window itself before the visit, because the last screen
  // shows the one that is worn.
  play("tap thing301/btnItem\nwait 0.5");
  visit({{"qnArtifaceFateWnd", showArtifactFateWnd},
         {"qnArtifaceFateUpWnd", [] { showArtifactFateUpWnd(1); }},
         {"qnArtifactUpWnd", [] { showArtifactUpWnd(1, 1); }},
         {"qnArtifactUpWnd stars", then([] { showArtifactUpWnd(1, 1); }, "tap tabStar")},
         {"qnBagTaismanInfoPanel", [uuid] { showBagTalismanInfoWnd(uuid); }},
         {"qnBagTalismanUpWnd", then([uuid] { showBagTalismanUpWnd(uuid); }, "tap thing304/btnItem")},
         {"qnTalismanSelectWnd", [] { showTalismanSelectWnd(kZhaoYun); }},
         {"qnBagTaismanInfoPanel worn", [] { showTalismanTipWnd(kZhaoYun); }}});
}
