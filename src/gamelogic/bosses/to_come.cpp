/*
 * Answers two of the main scene's window calls by passing their names to screenToCome.
 */
#include "gamecore/main_scene.h"
#include "gamelogic/common/to_come.h"

void mxMainScene::showWorldBossRebornWnd(const Json&, double) { screenToCome("showWorldBossRebornWnd"); }
void mxMainScene::showWorldBossBalance() { screenToCome("showWorldBossBalance"); }
