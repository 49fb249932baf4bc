// How loud music and effects are, for any window that has <set_volume/> in its layout.
#pragma once

class Node;

// A slider that is moved is heard and kept at once.
void refreshVolumePanel(Node& owner);
