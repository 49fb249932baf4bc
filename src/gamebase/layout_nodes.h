// Nodes from the plain elements of a layout. All that a layout can say of a control stands in layout_nodes.cpp.
#pragma once
#include <pugixml.hpp>
#include <string_view>

#include "engine/node.h"

bool isNodeKind(std::string_view element);
// With all that the element holds; an empty node for an empty element.
Ref<Node> makeNode(pugi::xml_node element);
