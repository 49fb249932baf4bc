// Names that a player types: of his role, of a saved team.
#pragma once
#include <string>

class Button;
class EditBox;

constexpr int kSensitiveName = 10758;
// The text that says what is wrong with a name; 0 for a good one.
int faultOfName(const std::string& name, int whenEmpty);

std::string proposeName();  // empty when the lists give no good one
// A tap on that <dice/> spins it and puts another name into the box.
void rollNamesWith(Button& dice, EditBox& name);
