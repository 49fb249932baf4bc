// Number tags of 7000 and more give a text of a layout one of a few looks, whatever its style is.
#pragma once
#include "engine/node.h"

void styleByTag(Node& node);
