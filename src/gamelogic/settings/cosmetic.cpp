/*
 * Ranks a frame or a style by whether it is worn, unlocked or waiting as an item in the bag, and
 * turns the result into the marks of a list cell.
 */
#include "gamelogic/settings/cosmetic.h"

#include "engine/button.h"
#include "gamecore/player/bag_handlers.h"
#include "gamecore/player/self_role.h"

namespace {
// The first match wins, so the item counts only while the thing is neither worn nor unlocked.
Cosmetic stateOf(bool worn, bool unlocked, bool hasItem) {
  if (worn) return Cosmetic::Worn;
  if (unlocked) return Cosmetic::Unlocked;
  return hasItem ? Cosmetic::Activatable : Cosmetic::Locked;
}
}  // namespace

Cosmetic frameState(int frameId) {
  return stateOf(frameId == g_Self->getHeadFrameId(), g_Self->isHeadFrameUnLocker(frameId),
                 g_Self->kItemHandler->hasHeadFrameItem(frameId));
}

Cosmetic styleState(int styleId) {
  return stateOf(styleId == g_GameData->RoleBaseInfo->StyleId, g_Self->isStyleUnLocker(styleId),
                 g_Self->kItemHandler->hasStyleItem(styleId));
}

// Hands back the cell's button, so that each list can hang its own tap on it.
Button& showLookMarks(Node& cell, Cosmetic state, bool selected) {
  cell.at("pick").visible = selected;
  cell.at("worn").visible = state == Cosmetic::Worn;
  cell.at("lock").visible = state == Cosmetic::Locked;
  cell.at("activatable").visible = cell.at("point").visible = state == Cosmetic::Activatable;
  return cell.at<Button>("btnLook");
}
