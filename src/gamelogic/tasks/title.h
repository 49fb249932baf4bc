// A title with its badge: any node that holds a picture "icon" and a text "lbPeerage".
#pragma once

class Node;

void setPeerageIconName(Node& node, int peerageId);
