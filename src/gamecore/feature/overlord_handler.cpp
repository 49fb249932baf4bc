/*
 * Gives the hero that the current overlord pass is built around.
 */
#include "gamecore/feature/overlord_handler.h"

#include "gamecore/player/game_data.h"

int mxOverlordHandler::getThemeHeroId() const { return g_GameData->OverlordInfo->BaseInfo->HeroTid; }
