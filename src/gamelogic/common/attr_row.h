// An attribute with its icon, name and value: <attr_row/> in a layout. A touch tells what the attribute does.
#pragma once
#include <string>
#include <vector>

#include "gamebase/attr.h"

class Node;

// As equipment and gems show it: rounded up, "121" or "3%". Their rates are in percent already.
std::string attrValueText(const Attr& attr);

void showAttrRow(Node& row, int attrType, std::string value);
// <attr_rise/>: and what it is to become.
void showAttrRise(Node& row, int attrType, std::string value, std::string next);
// The first attributes in a box of such rows, with the values above.
void showAttrRows(Node& box, const std::vector<Attr>& attrs);
