/*
 * Keeps the meal reminders up to date and answers small questions about account binding and hero
 * pictures.
 */
#include "gamecore/feature/activity_handler.h"

#include "gamebase/game_state_machine.h"
#include "gamecore/hero/hero_table.h"
#include "gamecore/hero/look_tables.h"
#include "gamecore/player/game_data.h"
#include "gamecore/player/self_role.h"
#include "gamecore/player/set_handler.h"
#include "gamecore/requests.h"

void mxActivityHandler::refreshSetState() {
  // Meals count from 1 and the array from 0, so meal 3 lands in slot 2.
  for (int meal = 1; meal <= 3; ++meal)
    tiliRequireNotify[static_cast<size_t>(meal - 1)] = g_Self->kSetHandler->TiliRequire.isDue(meal);
}

void mxActivityHandler::update() {
  // Before there is game data the flags stay as they are.
  if (g_GameData && g_GameStateMachine->isTenSecondPassed()) refreshSetState();
}

bool mxActivityHandler::hasAccountBindNotify() const {
  return g_GameData->AccountAwardInfo->BindState != 1 && !g_IsGuest();
}

int mxActivityHandler::getHeroArtSceneId(int heroTid) const {
  constexpr int forEverybody = 2;
  const HeroRow* const hero = mxHeroTable.getRecord(heroTid);
  const HeroAvatarRow* const avatar = hero ? mxHeroAvatarTable.getRecord(hero->avatarId) : nullptr;
  // A missing hero, a missing avatar row, another heroArtExist value or a scene id of 0 all give
  // -1.
  return avatar && avatar->heroArtExist == forEverybody && avatar->heroArtSceneId != 0 ? avatar->heroArtSceneId : -1;
}
