/*
 * Gives the lengths of motions and turns grid slots into places and drawing orders on the
 * battlefield. The place functions go back to getCombatHeroPos, which mirrors the two sides about
 * x = 360; some then step towards the enemy through ahead. Nothing here keeps state, so the order
 * of calls does not matter.
 */
#include "gamecore/combat/combat_define.h"

#include <algorithm>

namespace {
struct Motion {
  std::string_view name;
  Ticks time, afterStroke = 0;
};
constexpr Motion motions[] = {{"phyattack", 1.2_s, 0.8_s},
                              {"skill1", 2.9_s, 1.1_s},
                              {"skill2", 1.6_s, 0.8_s},
                              {"skill3", 1.6_s, 0.8_s},
                              {"skill4", 1.6_s, 0.8_s},
                              {"skill5", 1.6_s, 0.8_s},
                              {"show", 1.2_s},
                              {"win", 1.3_s},
                              {"block", 0.5_s},
                              {"die", 1_s},
                              {"idle", 1.6_s},
                              {"idle2", 2.4_s},
                              {"run", 0.6_s},
                              {"weak", 1.8_s},
                              {"dodge", 0.5_s},
                              {"behit", 0.4_s},
                              {"pickup", 0.8_s}};

Motion motionOf(std::string_view name) {
  // "skill1_2" is looked up as "skill1"; without an underscore find gives npos and substr keeps
  // the whole name.
  const auto found = std::ranges::find(motions, name.substr(0, name.find('_')), &Motion::name);
  return found == std::end(motions) ? Motion{} : *found;
}
}  // namespace

Ticks sequenceTime(std::string_view name) { return motionOf(name).time; }
Ticks timeAfterStroke(std::string_view name) { return motionOf(name).afterStroke; }

Vec2 getCombatHeroPos(ForceType side, int slot) {
  if (!isGridSlot(slot)) return {};
  const float fromMiddle = 90.f * static_cast<float>(getTargetFormationColumn(slot));
  // Slot 5 has column 2 and row 2, so the left side gets (180, 525) and the right side (540, 525).
  return {360 - towardsEnemy(side) * fromMiddle, 805.f - 140.f * static_cast<float>(getTargetFormationRow(slot))};
}

namespace {
Vec2 ahead(Vec2 place, ForceType side, float dx) { return {place.x + towardsEnemy(side) * dx, place.y}; }
}  // namespace

Vec2 getFormationCenterPos(ForceType side, float dx) { return ahead(getCombatHeroPos(side, 5), side, dx); }
Vec2 getFormationCenterFrontPos(ForceType side, float dx) { return ahead(getCombatHeroPos(side, 2), side, dx); }
Vec2 getFormationRowCenterPos(ForceType side, int slot) {
  // The middle slot of a column: slot 7 is in column 3 and gives 8.
  return getCombatHeroPos(side, isGridSlot(slot) ? getTargetFormationColumn(slot) * 3 - 1 : 0);
}
// A row number is also the number of its front slot: slot 8 is in row 2 and leads to slot 2.
Vec2 getFormationLineFristPos(ForceType side, int slot) { return getCombatHeroPos(side, getTargetFormationRow(slot)); }
Vec2 getFormationRowFrontPos(ForceType side, int slot, float dx) {
  return ahead(getFormationLineFristPos(side, slot), side, dx);
}
int getCombatFormationLine(float y) { return y >= 665 ? 1 : y >= 525 ? 2 : 3; }
// Gives 4, 14 or 24, just above the left heroes of that line, who have 1 to 3, 11 to 13 or 21 to
// 23.
int getLineZOrder(float y) { return getCombatFormationLine(y) * 10 - 6; }
int getHeroZOrder(ForceType side, int slot) {
  const int order = (getTargetFormationRow(slot) - 1) * 10 + getTargetFormationColumn(slot);
  return side == ForceType::Right ? order + 100 : order;
}
