// The two pages of the formations' window. Each call fills the page and gives its buttons their work.
#pragma once
#include <string>

class Node;
struct FormationRow;

void showUpgradePanel(Node& panel, const FormationRow& formation);  // activation, level and grade
void showActSkillPanel(Node& panel, const FormationRow& formation);

int actSkillLevel(int formationId, int unlessActivated);
std::string actSkillText(const FormationRow& formation, int level);  // without colours
