// Heads, frames and styles: how a player stands to one of them, and the <look_cell/> that shows it.
#pragma once

class Button;
class Node;

enum class Cosmetic { Worn, Unlocked, Activatable, Locked };  // activatable: he holds the item that unlocks it

Cosmetic frameState(int frameId);
Cosmetic styleState(int styleId);

Button& showLookMarks(Node& cell, Cosmetic state, bool selected);
