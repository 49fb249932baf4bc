/*
 * Brings up the tips for money, items, heroes, skills and equipment, and the windows that tell
 * where a thing can be got. Helpers pick samples out of the player's own heroes and the tables.
 * award() and of() turn a type and an id into a function for visit() to call.
 */
#include "gamecore/equip/talisman_tables.h"
#include "gamecore/hero/hero_handler.h"
#include "gamecore/hero/skill_tables.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/sources/screens.h"
#include "gamelogic/tips/screens.h"
#include "tour.h"

namespace {
const HeroInfo& hero() { return *ownHero(2014); }
// Neither this pointer nor the one in hero() is checked: the player must own hero 2014, and that
// hero must wear something in slots 1 and 3.
const EquipInfo& worn(int slot) { return *mxHeroHandler::wornEquip(hero(), slot); }
// Takes the piece by value, so the star and the gems go on a copy and not on what the hero wears.
EquipInfo withGems(EquipInfo equip) {
  equip.Star = 7;
  equip.GemList = {{1, 1, 3012101}, {2, 2, 0}};
  return equip;
}
const HeroSkillRow& bigSkill() {  // the one with the most buffs
  // Compares rows by the length of buffList; of equals the first wins. The table mustn't be empty,
  // as the result is dereferenced at once.
  return *std::ranges::max_element(mxHeroSkillTable.records, {},
                                   [](const HeroSkillRow& row) { return row.buffList.size(); });
}
auto award(int type, int id) {
  return [=] { showAwardTip(type, id); };
}
}  // namespace

TEST_F(Tour, Tips) {
  using R = EResourceType;
  visit({
      {"qnTipCommonWnd money", award(R::Money, EMoneyType::Tili)},
      {"qnTipCommonWnd item", award(R::Item, 4010401)},
      {"qnTipCommonWnd box", award(R::Box, 1001001)},
      {"qnTipCommonWnd gem", award(R::Gem, 3012101)},
      {"qnTipCommonWnd fragment", award(R::HeroFrag, 1003)},
      {"qnTipCommonWnd hero", award(R::Hero, 2009)},
      {"qnTipCommonWnd owned", [] { showHeroTip(hero().HeroBaseInfo); }},
      {"qnTipHeroWnd", [] { showTipHeroWnd(*ownHero(2009), true); }},
      {"qnTipTextWnd",
       [this] {
         showTipHeroSkillWnd(2009);
         tap("btnCountry");
       }},
      {"qnTipHeroSkillWnd", [] { showTipHeroSkillWnd(2009); }},
      {"qnTipSkillWnd",
       [this] {
         // The tap on buff1 needs a skill with at least one buff, hence bigSkill().
         showTipSkillWnd(12, bigSkill(), 2);
         tap("buff1");
       }},
      {"qnTipSkillWnd locked", [] { showTipSkillWnd(0, bigSkill(), 4); }},
      {"qnTipEquipWnd", [] { showEquipTipsWnd(withGems(worn(3)), 2009, 3, true); }},
      {"qnTipEquipWnd kind", [] { showEquipFragTipsWnd(1040101); }},
      {"qnTipGemWnd", [] { showGemTipsWnd(2014, withGems(worn(1)), 1); }},
      {"qnTalismanSkillTipWnd",
       [this] {
         showTalismanSkillTipWnd(*mxTalismanAbilityTable.getRecord(101));
         tap("btnBuff");
       }},
      {"qnTalismanNotifyWnd", [] { showTalismanNotifyWnd(kIgnored); }},
  });
}

TEST_F(Tour, Sources) {
  using R = EResourceType;
  const auto of = [](int type, int id, double needed = 0) { return [=] { showGetWayWnd(type, id, needed); }; };
  visit({
      {"qnGetWayWnd stamina", of(R::Money, EMoneyType::Tili, 200)},
      {"qnGetWayWnd diamonds", of(R::Money, EMoneyType::Diamond)},
      {"qnGetWayWnd gold", of(R::Money, EMoneyType::Gold)},
      {"qnGetWayWnd tavern", of(R::Money, EMoneyType::BarGeneral)},
      {"qnGetWayWnd experience", of(R::Money, EMoneyType::RoleExp)},
      {"qnGetWayWnd item", of(R::Item, 5035005, 6)},
      {"qnGetWayWnd equipment", of(R::Equip, 1030101)},
      {"qnGetWayWnd crest", of(R::Mowen, 4011)},
      {"qnGetWayNewHeroWnd", [] { showHeroGetWay(1003); }},
      {"qnGetWayFateWnd", [] { showGetWayFate(2002); }},
  });
}
