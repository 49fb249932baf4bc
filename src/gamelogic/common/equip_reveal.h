// A piece of equipment on its stage: first its shadow, then itself with its name and story.
#pragma once

class Node;

// `wnd` shows <show_newequip/>. No touch is taken until it is over.
void revealEquipment(Node& wnd, int equipTid, int quality);
