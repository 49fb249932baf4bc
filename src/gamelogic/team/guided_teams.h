// Two early stages teach how heroes are placed: one of them is carried from where he stands to where he should.
#pragma once
#include "gamecore/formation/formation_handler.h"

struct GuidedTeam {
  int stage;
  std::array<int, 9> heroes;  // by slot, as they stand in the end
  int from, to;               // the move to be made

  int size() const;
  FormationSlots slots() const;
  bool isDone(const FormationSlots& team) const;
  bool isAtStart(const FormationSlots& team) const;  // all are there, and only the move is missing
};

const GuidedTeam* guidedTeamOf(int stage);  // nothing for any other stage
