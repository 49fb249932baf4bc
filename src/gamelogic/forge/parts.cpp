/*
 * Looks up the player's pieces, prices their next steps and words their bonuses for the windows of
 * the forge. Pieces are named by id and sought anew in the player's equip handler; prices come
 * from the tables as Awards. Where something is to be bought, the conditions go to attempt()
 * together with the request to send if they hold.
 */
#include "gamelogic/forge/parts.h"

#include <algorithm>

#include "gamebase/award.h"
#include "gamebase/text.h"
#include "gamecore/equip/equip_handler.h"
#include "gamecore/equip/equip_tables.h"
#include "gamecore/equip/gem_tables.h"
#include "gamecore/main_scene.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/common/attempt.h"
#include "gamelogic/common/hero_helper.h"

const EquipInfo* ownedEquip(const std::string& equipId) { return g_Self->kEquipHandler->getEquipById(equipId).equip; }

GearSlot slotOfEquip(const std::string& equipId) {
  return gearSlot(g_Self->kEquipHandler->getEquipById(equipId).heroTid, equipId);
}

bool canRaiseWorn(const HeroInfo& hero) {
  return std::ranges::any_of(
      hero.EquipList, [](const WornEquip& worn) { return g_Self->kEquipHandler->getEquipCanUpgrade(&worn.Equip); });
}

// The server raises as much as the gold allows; the cheapest step must be affordable.
void raiseWorn(const HeroInfo& hero) {
  // One price for each worn piece below the player's level. With the player at 20 and pieces at
  // 20, 18 and 15, steps holds two prices: from 18 to 19 and from 15 to 16.
  const int playerLevel = g_Self->getLevel();
  std::vector<long long> steps;
  for (const WornEquip& worn : hero.EquipList)
    if (worn.Equip.Level < playerLevel)
      steps.push_back(mxEquipLevelUpgradeTable.getCost(worn.Equip.Level, 1, playerLevel));
  // The minimum of an empty range is undefined, and this line runs before any condition is looked
  // at, hence the 0.
  const double cheapest = steps.empty() ? 0 : double(std::ranges::min(steps));
  attempt({need(!hero.EquipList.empty(), getErrorCodeMap(EErrorCode::NothingToChange)), need(!steps.empty(), 10315),
           afford({coins(EMoneyType::Gold, cheapest)})},
          [&] { GS_Hero_EquipUpgrade_Req(hero.key()); });
}

std::vector<Award> starCosts(const EquipInfo& equip) {
  // The price is that of the star to come: a piece with 2 stars asks for the costs of star 3. A
  // template without a row counts as type 0.
  const EquipRow* const row = mxEquipTable.getRecord(equip.TemplateId);
  return mxEquipStarUpgradeTable.getCostList(equip.Star + 1, row ? row->type : 0);
}

Award holeCost(int index) {
  const EquipHoleRow* const hole = mxEquipHoleTable.getRecord(index);
  return coins(EMoneyType::EquipHole, hole ? double(hole->cost) : 0);
}

void askToOpenHole(const EquipInfo& equip) {
  // Holes count from 1, so a piece with three entries in GemList asks for hole 4. If the table has
  // no such hole, nothing happens.
  const EquipHoleRow* const hole = mxEquipHoleTable.getRecord(int(equip.GemList.size()) + 1);
  if (!hole) return;
  // This runs when the player has answered the box, by which time the piece may be gone. So it
  // keeps the id and the price by value, looks the piece up again, and only then checks whether he
  // can pay.
  const auto open = [id = equip.EquipId, cost = holeCost(hole->index)] {
    if (ownedEquip(id)) attempt({afford({cost})}, [&] { GS_Equip_HoleOpen_Req(slotOfEquip(id)); });
  };
  attempt({need(equip.Level >= hole->lvl, 10743)}, [&] { showMessageBoxWnd(text(10853, hole->cost), open); });
}

// Two pairs give 20, three give 30, and the full ring of five jumps to 100.
int additionPercent(int pairs) { return pairs >= kHoleCount ? 100 : 10 * pairs; }

std::string additionText(const EquipInfo& equip) {
  return fillText("%s +%s%%", text(10047), equip.AttrInfo.Addition * 100);
}

std::string gemAttrText(int gemId) {
  const GemRow* const gem = mxGemTable.getRecord(gemId);
  return gem && !gem->attr.empty() ? mxHeroHelper::getAttributeString(gem->attr.front()) : "";
}
