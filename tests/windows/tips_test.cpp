/*
 * Opens the small windows that explain an award, a text, a skill, a hero, a piece of equipment, a
 * gem or a talisman, and checks their contents and what their buttons send. The constructor of the
 * fixture enters the game as the veteran, so its tests start with his heroes and belongings at
 * hand. Where a test needs a hero or a piece in another state, it edits a copy and shows that,
 * which leaves the game's own record alone. Tips that are part of the live game, such as the one
 * for stamina, are expected to follow its changes while open.
 */
#include "engine/button.h"
#include "gamebase/color.h"
#include "gamebase/layout.h"
#include "gamebase/ui_animation.h"
#include "gamecore/equip/talisman_tables.h"
#include "gamecore/hero/hero_handler.h"
#include "gamecore/hero/look_tables.h"
#include "gamecore/hero/skill_tables.h"
#include "gamecore/player/bag_handlers.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/common/attr_row.h"
#include "gamelogic/common/talisman_skill_item.h"
#include "gamelogic/messages/msg_comm.h"
#include "gamelogic/tips/screens.h"
#include "in_game.h"

using testing::ElementsAre;

class Tips : public InGame {
 protected:
  Tips() { enter(kVeteran); }
  // Refers to the live record, so a later call sees what has changed, such as a cloak taken off.
  // The player must have the hero.
  static const HeroInfo& hero(int heroTid) { return *ownHero(heroTid); }
  static Node& top() { return *g_Windows.top(); }
  // The point lies in the corner of the screen, outside the tips opened here.
  void tapBeside() {
    touchAt({5, 5});
    wait(0.1);
  }
};

TEST(AttrRow, ValuesAreRoundedUp) {
  // Up, not to the nearest: 100.2 would otherwise read 100, and 2.1 would read 2%.
  EXPECT_EQ(attrValueText({EAttrType::HP, EAttrAdditionType::Fixed, 100.2}), "101");
  EXPECT_EQ(attrValueText({EAttrType::HP, EAttrAdditionType::Percent, 2.1}), "3%");
}

TEST_F(Tips, AnAwardTellsHowMuchOfItThePlayerHas) {
  // Called once, while the cases are being built, so the stamina must not change before its case
  // is reached.
  const auto stamina = [] { return numText(g_Self->kMoneyHandler->getResourceMoneyByType(EMoneyType::Tili)) + "/120"; };
  const struct {
    int type, id;
    std::string owned;
    bool source;
  } cases[]{{EResourceType::Item, 4010401, "400", true},
            {EResourceType::Money, EMoneyType::RoleExp, "", true},
            {EResourceType::Gem, 3012101, "12", false},
            {EResourceType::Equip, 1050102, "35/40", false},
            {EResourceType::Box, 1001001, "15", false},
            {EResourceType::Hero, 2009, "", true},
            {EResourceType::Money, EMoneyType::Tili, stamina(), true}};
  for (const auto& [type, id, owned, source] : cases) {
    SCOPED_TRACE(id);
    showAwardTip(type, id);
    // An empty string stands for no label at all, so one comparison covers both its presence and
    // its text.
    EXPECT_EQ(sees("lbOwned") ? read("lbOwned") : "", owned.empty() ? "" : text(10436) + owned);
    EXPECT_EQ(sees("btnGetWay"), source);
    EXPECT_EQ(sees("preview"), type == EResourceType::Box);
  }
  // Stamina is the last of the cases because its tip is still open here; buying some has to change
  // the label without opening it again.
  const std::string before = read("lbOwned");
  GS_Exchange_Money_Req(EMoneyType::Tili, 1);
  wait(0.2);
  EXPECT_NE(read("lbOwned"), before);

  showHeroTip(hero(2014).HeroBaseInfo);
  GS_Exchange_Money_Req(EMoneyType::Gold, 1);
  wait(0.2);
  EXPECT_EQ(read("thing/count"), text(10014, 70));  // money doesn't touch a hero's tip
}

TEST_F(Tips, ATextTipStaysOnTheScreenAndGoesWithAnyTouch) {
  // The anchor at 10 lies within the margin of 40 that the box has to keep, so the tip can't
  // simply start where its anchor is.
  const Node corner({10, 10});
  showTextTip(std::string(40, 'w') + " " + std::string(20, 'w') + " www www", &corner);
  wait(0.1);
  const Rect box = top().at("box").box();
  EXPECT_TRUE(box.x >= 40 && box.y >= 10 && box.x + box.w <= top().size.w - 40);
  tapBeside();
  EXPECT_FALSE(isShown("qnTipTextWnd"));
}

TEST_F(Tips, ASkillTellsWhenItOpensAndItsBuffClosesFirst) {
  // The skill with the most buffs is chosen so that buff1 and buffList[0] below exist.
  const HeroSkillRow& skill =
      *std::ranges::max_element(mxHeroSkillTable.records, {}, [](const auto& row) { return row.buffList.size(); });
  // Locked means level 0 with an opening level given, here 4. Without that number, or once level 4
  // is reached, the mark is gone.
  showTipSkillWnd(0, skill, 4);
  EXPECT_EQ(read("lbLevel"), text(10015));
  EXPECT_TRUE(sees("locked") && !sees("next"));
  showTipSkillWnd(0, skill);
  EXPECT_FALSE(sees("locked"));
  showTipSkillWnd(4, skill, 4);
  EXPECT_EQ(read("lbLevel"), text(10014, 4));
  EXPECT_FALSE(sees("locked"));

  tap("buff1");
  EXPECT_EQ(read("lbBuffName"), mxHeroBuffTable.getRecord(skill.buffList[0])->name.str());
  // The first touch beside closes only the buff's description, and the second one the skill's
  // window.
  tapBeside();
  EXPECT_TRUE(isShown("qnTipSkillWnd") && !sees("lbBuffName"));
  tapBeside();
  EXPECT_FALSE(isShown("qnTipSkillWnd"));
}

TEST_F(Tips, AHeroIsShownAsHisRecordHasHim) {
  showTipHeroWnd(hero(2009), true);
  EXPECT_TRUE(sees("btnDetail"));
  EXPECT_EQ(read("details/lbName"), mxHeroAttrLangTable.getItemPropStr(EAttrType::MagicAttack));
  tap("slot1/btnItem");
  EXPECT_TRUE(isShown("qnTipEquipWnd") && !sees("btnTakeOff"));
  play("key back");

  // A copy, so that emptying its lists doesn't undress the player's own hero.
  HeroInfo fought = hero(2014);
  fought.EquipList.clear();
  fought.AttrList = {{EAttrType::STR, EAttrAdditionType::Fixed, 101}};
  showTipHeroWnd(fought, false, 2);
  // 101 / 2 = 50.5, which is rounded up.
  EXPECT_EQ(read("growth/lbValue"), "51");
  EXPECT_FALSE(sees("btnDetail") || sees("equipment"));
  fought.AttrList.clear();
  showTipHeroWnd(fought, false);
  EXPECT_FALSE(sees("attributes"));
}

TEST_F(Tips, ASuitShowsHowMuchOfItIsWornAndAPieceComesOff) {
  // Puts the suit into one string. Each piece gives '-' when gray, '*' when its shine is visible
  // and has a skeleton, and 'o' otherwise; then each of the three bonus lines gives 'y' when green
  // and 'n' when not. So "****yyy" is a full suit with all its bonuses.
  const auto suit = [] {
    std::string look;
    for (const auto& piece : top().at("pieces").children())
      look += piece->gray                                                                  ? '-'
              : piece->at("shine").visible && piece->at<mxUIAnimation>("shine").skeleton() ? '*'
                                                                                           : 'o';
    for (const char* line : {"lbSuit1", "lbSuit2", "lbSuit3"})
      look += top().at<Label>(line).style().fill == FONT_COLOR_GREEN ? 'y' : 'n';
    return look;
  };
  // The slot has to be filled, as the piece is dereferenced unchecked; after the cloak has come
  // off, the suit is looked at through the mount.
  const auto open = [](int slot) { showEquipTipsWnd(*mxHeroHandler::wornEquip(hero(2014), slot), 2014, slot, true); };
  open(EEquipType::Cloak);
  EXPECT_EQ(suit(), "****yyy");
  tap("btnTakeOff");
  wait(0.2);
  EXPECT_FALSE(isShown("qnTipEquipWnd") || mxHeroHandler::wornEquip(hero(2014), EEquipType::Cloak));
  open(EEquipType::Mount);
  // The cloak, second in the row, is gray, the other three have lost the shine of the full suit,
  // and the last bonus is no longer reached.
  EXPECT_EQ(suit(), "o-ooyyn");
  showEquipFragTipsWnd(2050301);
  // For a fragment no piece is gray and all the bonuses are green, but nothing shines.
  EXPECT_EQ(suit(), "ooooyyy");
  EXPECT_FALSE(sees("btnTakeOff") || sees("gems"));
}

TEST_F(Tips, AGemComesOutOfThePieceWhereverThatIs) {
  EquipInfo equip = *mxHeroHandler::wornEquip(hero(2014), EEquipType::Weapon);
  // The first place is empty, with 0 for the gem, and the second holds 3012101; the calls below
  // ask for one or the other by number.
  equip.GemList = {{1, 1, 0}, {2, 1, 3012101}};
  // Hero 0 stands for a piece that nobody wears: the request then names the bag as its place and
  // carries 0 as HeroTid.
  for (const int heroTid : {2014, 0}) {
    showGemTipsWnd(heroTid, equip, 2);
    tap("btnTakeOff");
    const int place = heroTid ? EEquipSlotType::Hero : EEquipSlotType::Bag;
    const Json request = sent("GS_Equip_GemRemove_Req");
    EXPECT_EQ(at(request, "SrcSlot"), (Json{{"SlotType", place}, {"HeroTid", heroTid}, {"EquipId", equip.EquipId}}));
    EXPECT_EQ(at(request, "Index"), 2);
  }
  // There is no gem in the first place, so no tip opens.
  showGemTipsWnd(2014, equip, 1);
  EXPECT_FALSE(isShown("qnTipGemWnd"));
}

TEST_F(Tips, TalismansAreChosenInTheOrderOfTheTicksAndEmptyPlacesTellTheirLevel) {
  std::vector<int> chosen;
  showTalismanNotifyWnd([&chosen](const std::vector<int>& options) { chosen = options; });
  // The second tap on option2 takes its tick away again, so btnYes finds nothing chosen; it
  // refuses and leaves the window open for the next try.
  play("wait 0.3\ntap option2\ntap option2\ntap btnYes");
  EXPECT_EQ(toast(), text(10696));
  play("tap option3\ntap option1\ntap btnYes");
  // In the order of the taps, not of the numbers.
  EXPECT_THAT(chosen, ElementsAre(3, 1));

  auto& cell = static_cast<Button&>(top().add(loadLayoutNode("tb_talismanskill")));
  cell.name = "ability";
  cell.position = {300, 700};
  // The item object is gone at the end of this statement, so whatever the tap needs has to stay
  // with the cell.
  qnTalismanSkillItem(cell, 4).refresh(0);
  tap("ability");
  // The level expected is that of the first row in the table that opens four abilities.
  EXPECT_EQ(toast(),
            text(10181, std::ranges::find(mxTalismanUpgradeTable.records, 4, &TalismanLevelRow::abilityNum)->lvl));
  qnTalismanSkillItem(cell, 4).refresh(104);
  tap("ability");
  EXPECT_EQ(read("ability/lbName"), mxTalismanAbilityTable.getRecord(104)->name.str());
}
