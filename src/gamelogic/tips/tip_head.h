// What several tips show alike.
#pragma once
#include <string>

#include "gamelogic/common/item.h"

class Node;

// <tip_head/>. The thing in it takes no touch: it would lead to the tip that is open.
qnItem thingOf(Node& head);
void showName(Node& head, const std::string& name, int quality);
void showHead(Node& head, int resourceType, int id);

// <tip_buff/>; it hides when there is no such buff.
void showBuff(Node& panel, int buffId);
