// Finds what a player would touch: by the name of the control in its layout, or by the text that he reads.
//
//   btnOk                in the topmost window that has it
//   item3/btnFight       inside another node
//   btnFight#2           the second one of that name, in reading order
//   =购买                 what shows this text
#pragma once
#include <string>
#include <string_view>

#include "engine/json.h"
#include "engine/node.h"

Node* findControl(std::string_view path);
std::string textOf(Node& node);  // of a label, a button, a box that is typed into; else of all labels in it
// Windows with their controls and texts, topmost last.
std::string dumpScreen();

// The record of the last request of that name in these lines of the log; null when there is none.
Json lastRequest(const std::vector<std::string>& log, std::string_view request);
