// The six formations: what their legends do, and their passives for every hero of both sides.
#pragma once
#include "gamecore/combat/combat_legend.h"

struct Formation {
  int id;
  // Writes the timeline of the big skill; false when there is nobody it could act on.
  bool (*act)(mxCombatLegend&, Line&);
  void execPassive(mxCombatLegend& legend, int index, mxHero& hero) const;
};
const Formation* findFormation(int id);  // none for an unknown one
