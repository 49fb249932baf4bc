// A thing among others to be picked: <tb_pick/> in a layout. It is a cell of the bag with a tick, and a note below.
#pragma once
#include <functional>
#include <string>

class Node;

void showPick(Node& cell, bool picked, std::string note = {});
// A touch that lasts longer than `seconds` does not pick: it asks about the thing.
void onPickOrHold(Node& cell, double seconds, std::function<void()> picked, std::function<void()> held);
