// What the popups that explain a thing show alike.
#pragma once
#include <string>

#include "gamelogic/common/item.h"

class Node;
class ScrollView;
struct BoxRow;
struct EquipRow;

// <tip_head/>. The thing in it takes no touch: it would lead to the tip that is open.
qnItem thingOf(Node& head);
void showName(Node& head, const std::string& name, int quality);
void showHead(Node& head, int resourceType, int id);

// <equip_limit/>: who may wear it, and its stars.
void showEquipLimit(Node& line, const EquipRow& row, int stars);
// <box_preview/>: what may be in the box; it hides when nothing is told.
void showBoxPreview(Node& preview, const BoxRow& box);

// <tip_buff/>; it hides when there is no such buff.
void showBuff(Node& panel, int buffId);
// A row of buttons, for those that have a picture. `touched` hears which one was.
void showBuffs(Node& row, std::vector<int> buffs, const std::function<void(int buffId)>& touched);

// The view in a popup becomes as high as what it holds, as far as the screen has room for the popup.
void fitScroll(Node& wnd, ScrollView& view);
