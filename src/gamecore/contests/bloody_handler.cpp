/*
 * Spreads an incoming record over two places, the base info into the shared game data and the
 * teams and shop into the handler, and answers questions about the run and the event from them.
 * The red point needs the event to be on show and not yet settled.
 */
#include "gamecore/contests/bloody_handler.h"

#include <algorithm>

#include "engine/lists.h"
#include "gamecore/events/operate_handler.h"
#include "gamecore/player/function_unlock.h"
#include "gamecore/player/game_data.h"
#include "gamecore/player/self_role.h"
#include "gamecore/player/time_handler.h"

const BloodyHero* BloodyTeamInfo::at(int slot) const { return findIn(HeroList, slot, &BloodyHero::Index); }

const BloodyHero* BloodyTeamInfo::find(int heroTid) const { return findIn(HeroList, heroTid, &BloodyHero::TemplateId); }

void mxBloodyHandler::updateBloodyInfoData(BloodyInfo info) {
  g_GameData.edit().BloodyBaseInfo = std::move(info.BloodyBaseInfo);
  BloodyTeamInfo = std::move(info.BloodyTeamInfo);
  EnemyTeamInfo = std::move(info.EnemyTeamInfo);
  BloodyShopInfo = std::move(info.BloodyShopInfo);
}

BloodyTeamInfo mxBloodyHandler::exchange(int from, int to) const {
  ::BloodyTeamInfo team = BloodyTeamInfo;
  // Each hero is looked at once, so none is moved back. If one slot is empty, the hero of the
  // other simply moves there; equal slots change nothing.
  for (BloodyHero& hero : team.HeroList)
    if (hero.Index == from || hero.Index == to) hero.Index = hero.Index == from ? to : from;
  return team;
}

bool mxBloodyHandler::layerAwardGet(int level) const { return contains(g_GameData->BloodyBaseInfo->PassAward, level); }

int mxBloodyHandler::currentLevel() const {
  const BloodyBaseInfo& base = *g_GameData->BloodyBaseInfo;
  // Without a run it is the level after the last one passed, held at the endless level: 2 passed
  // gives 3, and 5 passed stays 5.
  return base.AttackLevelId != 0 ? base.AttackLevelId : std::min(base.PassLevelId + 1, kBloodyEndlessLevel);
}

bool mxBloodyHandler::isBloodyShow() const {
  const BloodyBaseInfo& base = *g_GameData->BloodyBaseInfo;
  return !mxFunHelper.isLockNoTip(EFuncType::Bloody) && g_Self->kOperateHandler->isShowTime(base.StartTm, base.EndTm);
}

bool mxBloodyHandler::isSettled() const { return serverTime() >= g_GameData->BloodyBaseInfo->SettleTm; }

bool mxBloodyHandler::hasRedPoint() const {
  const BloodyBaseInfo& base = *g_GameData->BloodyBaseInfo;
  return isBloodyShow() && !isSettled() && (haveRedPoint || (base.AttackNum > 0 && base.WinBest <= kBloodyWins));
}
