#include "gamecore/combat/combat_define.h"

#include <algorithm>

Ticks sequenceTime(std::string_view name) {
  static constexpr struct {
    std::string_view name;
    Ticks time;
  } lengths[] = {{"phyattack", 1.2_s}, {"skill1", 2.9_s}, {"skill2", 1.6_s}, {"skill3", 1.6_s}, {"skill4", 1.6_s},
                 {"skill5", 1.6_s},    {"show", 1.2_s},   {"win", 1.3_s},    {"block", 0.5_s},  {"die", 1_s},
                 {"idle", 1.6_s},      {"idle2", 2.4_s},  {"run", 0.6_s},    {"weak", 1.8_s},   {"dodge", 0.5_s},
                 {"behit", 0.4_s},     {"pickup", 0.8_s}};
  for (const auto& length : lengths)
    if (length.name == name.substr(0, name.find('_'))) return length.time;
  return 0;
}

Vec2 getCombatHeroPos(ForceType side, int slot) {
  if (!isGridSlot(slot)) return {};
  const float fromMiddle = 90.f * static_cast<float>(getTargetFormationColumn(slot));
  return {360 - towardsEnemy(side) * fromMiddle, 805.f - 140.f * static_cast<float>(getTargetFormationRow(slot))};
}

namespace {
Vec2 ahead(Vec2 place, ForceType side, float dx) { return {place.x + towardsEnemy(side) * dx, place.y}; }
}  // namespace

Vec2 getFormationCenterPos(ForceType side, float dx) { return ahead(getCombatHeroPos(side, 5), side, dx); }
Vec2 getFormationCenterFrontPos(ForceType side, float dx) { return ahead(getCombatHeroPos(side, 2), side, dx); }
Vec2 getFormationRowCenterPos(ForceType side, int slot) {
  return getCombatHeroPos(side, isGridSlot(slot) ? getTargetFormationColumn(slot) * 3 - 1 : 0);
}
Vec2 getFormationLineFristPos(ForceType side, int slot) { return getCombatHeroPos(side, getTargetFormationRow(slot)); }
Vec2 getFormationRowFrontPos(ForceType side, int slot, float dx) {
  return ahead(getFormationLineFristPos(side, slot), side, dx);
}
int getCombatFormationLine(float y) { return y >= 665 ? 1 : y >= 525 ? 2 : 3; }
int getLineZOrder(float y) { return getCombatFormationLine(y) * 10 - 6; }
int getHeroZOrder(ForceType side, int slot) {
  const int order = (getTargetFormationRow(slot) - 1) * 10 + getTargetFormationColumn(slot);
  return side == ForceType::Right ? order + 100 : order;
}

int getBeattackOffset(int avatarId, int skillSeqIndex) {
  static constexpr struct {
    int avatar;
    short skills[5];
  } distances[] = {{17, {100, 100, 100}},
                   {301, {300, 300, 450}},
                   {302, {300, 300, 450}},
                   {303, {300, 300, 450}},
                   {401, {135, 0, 135}},
                   {403, {150, 200, 0, 200}},
                   {1001, {120}},
                   {1002, {150, 150}},
                   {1005, {140, 200}},
                   {1007, {120, 170}},
                   {1008, {120, 130, 100}},
                   {1009, {150}},
                   {1011, {110, 170, 110}},
                   {1012, {150, 50, 100}},
                   {1014, {160}},
                   {1016, {150, 0, 100}},
                   {1023, {100, 80}},
                   {1101, {100, 100}},
                   {1105, {0, 0, 100}},
                   {2001, {100}},
                   {2002, {130, 0, 140}},
                   {2004, {100}},
                   {2007, {100, 0, 100}},
                   {2010, {100, 0, 0, 0, 100}},
                   {2012, {150, 0, 180}},
                   {2013, {80, 0, 80}},
                   {2014, {110, 0, 110}},
                   {2015, {120, 0, 270}},
                   {2017, {120}},
                   {2019, {100, 150, 130}},
                   {2020, {80}},
                   {2101, {120}},
                   {2103, {120, 100}},
                   {2104, {115}},
                   {2105, {100, 100}},
                   {3002, {300, 0, 140}},
                   {3003, {100, 0, 100}},
                   {3004, {150, 0, 150}},
                   {3005, {150}},
                   {3007, {150}},
                   {3008, {0, 0, 80}},
                   {3010, {130, 200}},
                   {3014, {100, 100}},
                   {3016, {100}},
                   {3017, {150}},
                   {3018, {110, 100}},
                   {3021, {250, 200, 180}},
                   {3101, {100}},
                   {3102, {100}},
                   {3103, {80, 80}},
                   {4001, {100, 100}},
                   {4004, {110}},
                   {4006, {130}},
                   {4008, {130}},
                   {4009, {80}},
                   {4010, {80}},
                   {4011, {120}},
                   {4018, {80, 150, 70}},
                   {4020, {0, 0, 0, 0, 100}},
                   {4101, {90, 300, 80}},
                   {4102, {90, 100}},
                   {4103, {100, 100, 100}},
                   {10091, {150}},
                   {20131, {150, 0, 150}},
                   {20201, {150, 200}},
                   {30041, {100, 170, 150}},
                   {30171, {150, 150}},
                   {40041, {110}},
                   {41011, {0, 200}}};
  if (skillSeqIndex < 0 || skillSeqIndex > 4) return 0;
  const auto found = std::ranges::lower_bound(distances, avatarId, {}, [](const auto& row) { return row.avatar; });
  return found != std::end(distances) && found->avatar == avatarId ? found->skills[skillSeqIndex] : 0;
}
