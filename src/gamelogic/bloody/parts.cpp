/*
 * Reads the state of the run and fills the pieces that several windows share. bloody() and
 * bloodyRun() hand out references to the player's live data, so the functions here see the newest
 * state at each call. They keep nothing of their own; what must change with time has to be shown
 * again by the caller.
 */
#include "gamelogic/bloody/parts.h"

#include "engine/button.h"
#include "engine/progress_bar.h"
#include "gamebase/bubble.h"
#include "gamebase/count_text.h"
#include "gamebase/slots.h"
#include "gamebase/time_text.h"
#include "gamecore/combat_system.h"
#include "gamecore/contests/bloody_tables.h"
#include "gamecore/equip/talisman_tables.h"
#include "gamecore/hero/hero_table.h"
#include "gamecore/icons.h"
#include "gamecore/player/game_data.h"
#include "gamecore/player/self_role.h"
#include "gamecore/player/time_handler.h"
#include "gamelogic/common/attempt.h"
#include "gamelogic/common/item.h"
#include "gamelogic/common/money_item.h"
#include "gamelogic/common/screens.h"
#include "gamelogic/tips/screens.h"

// Needs the player and his handler to be there already, as neither pointer is tested.
mxBloodyHandler& bloody() { return *g_Self->kBloodyHandler; }
const BloodyBaseInfo& bloodyRun() { return *g_GameData->BloodyBaseInfo; }
bool isBloodyFight() { return g_CombatSystem->combatData.combatType == COMBAT_TYPE_BLOODY; }

std::string bloodyWinsText(int wins, int level) {
  // The endless level skips the table on purpose, and a level without a row ends the same way: 12
  // wins read "12".
  const BloodyLevelRow* const row = level < kBloodyEndlessLevel ? mxBloodyLevelTable.getRecord(level) : nullptr;
  return row ? outOf(wins, row->win) : numText(wins);
}

void showFood(mxMoneyPanel& money) { money.item(2).refreshOtherItem(kFoodPicture, formatMoney(bloodyRun().Food)); }

void showAttacks(Node& attacks) {
  const double left = timeUntil(bloodyRun().AttackRecover);
  // At least 1, so the division below can't be by zero. With 600 seconds to recover and 150 left,
  // the bar stands at 75.
  const double whole = std::max(1, kBloodyBaseTable->attack.recover);
  attacks.at<Label>("lbAttacks").setText(outOf(bloodyRun().AttackNum, bloodyRun().AttackMax));
  attacks.at<ProgressBar>("barRecover").setPercentage(left <= 0 ? 99.99f : float(100 * (whole - left) / whole));
  // The handler holds the time left as of this call; being set anew each second, it stays right to
  // the second.
  attacks.at<Button>("btnAttack").onTap([left] {
    g_Bubble.bubbleInfo(left <= 0 ? text(11713) : text(11712, SprintfMMSSHave60(left)));
  });
  attacks.at<Button>("btnBuyNum").onTap([] {
    // Compared at the tap, so attacks that have filled up meanwhile are refused.
    attempt({need(bloodyRun().AttackNum < bloodyRun().AttackMax, 11713)}, offerAttacks);
  });
}

void offerAttacks() { showBuyCombatWnd(EBuyType::E_Bloody); }

void showAbility(Button& button, int abilityId) {
  // Both an id of 0 and one without a row hide the button. The handler below keeps the pointer, so
  // the row must stay in place as long as the button does.
  const TalismanAbilityRow* const ability = abilityId != 0 ? mxTalismanAbilityTable.getRecord(abilityId) : nullptr;
  button.visible = ability != nullptr;
  if (!ability) return;
  button.setPicture(ability->icon);
  button.onTap([ability] { showTalismanSkillTipWnd(*ability); });
}

void showBloodyTeam(Node& row, const BloodyTeamInfo& team, bool inFull) {
  fillSlots(row, team.HeroList, [inFull](Node& place, const BloodyHero& hero) {
    qnItem icon(place.at("hero"));
    // In full the icon shows stars and quality. Otherwise the hero is drawn as an award of one
    // with the count hidden.
    if (inFull) {
      icon.refreshHero({.TemplateId = hero.TemplateId,
                        .AvatarId = hero.AvatarId,
                        .Level = kBloodyHeroLevel,
                        .QualityLevel = kBloodyHeroQuality,
                        .Star = hero.Star});
      icon.setItemNumber(numText(kBloodyHeroLevel));  // five in a row leave no room for the word
    } else {
      icon.refreshAward({EResourceType::Hero, hero.TemplateId, 1}, {.count = false});
    }
    icon.onTap([] {});
    showAbility(place.at<Button>("btnAbility"), hero.AbilityId);
    // Without a table row the arms are unknown and hidden; the level is rarity plus one, as on the
    // field.
    const HeroRow* const known = mxHeroTable.getRecord(hero.TemplateId);
    place.at("arms").visible = known != nullptr;
    if (known) place.at<Sprite>("arms").swapPicture(getHeroArmsIconPath(known->armsType, known->rarity + 1));
  });
}
