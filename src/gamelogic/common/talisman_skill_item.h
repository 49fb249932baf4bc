// One of a talisman's six places for abilities: <tb_talismanskill/> in a layout. A touch explains the ability, or tells
// at which level the place opens.
#pragma once

class Button;

class qnTalismanSkillItem {
 public:
  qnTalismanSkillItem(Button& cell, int index) : cell_(cell), index_(index) {}  // from 1
  void refresh(int abilityId);                                                  // 0: still empty

 private:
  Button& cell_;
  int index_;
};
