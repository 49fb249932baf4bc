// Told of every control that is found by its name, and of where the search began: tests look out for mistaken ones.
#pragma once

class Node;

inline void (*g_OnFound)(Node& from, Node& found) = nullptr;
