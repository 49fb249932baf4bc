/*
 * Tells whether the goals of the first and second week are running, by the player's campaign
 * progress and the server time.
 */
#include "gamecore/feature/novice_task_handler.h"

#include "gamecore/feature/force_handler.h"
#include "gamecore/player/game_data.h"
#include "gamecore/player/self_role.h"
#include "gamecore/player/time_handler.h"

namespace {
// Both begin when the first chapter is passed.
bool isOpen(const Part<NoviceTaskInfo>& task) {
  const double now = g_Self->kTimeHandler->getServerTime();
  // The Part is tested first, before its BaseInfo is read. The level compared is the one to be
  // played next, so 20001 is reached once the level before it is beaten. Both ends are excluded:
  // at StartTm itself the goals are still closed.
  return task && g_Self->kForceHandler->getCurForceLevelId().level >= 20001 && task->BaseInfo.StartTm < now &&
         now < task->BaseInfo.EndTm;
}
}  // namespace

bool mxNoviceTaskHandler::isNoviceTask7Open() const {
  // Only the first week also asks for player level 10.
  return g_Self->getLevel() >= 10 && isOpen(g_GameData->NoviceTask7Info);
}
bool mxNoviceTaskHandler::isNoviceTask14Open() const { return isOpen(g_GameData->NoviceTask14Info); }
