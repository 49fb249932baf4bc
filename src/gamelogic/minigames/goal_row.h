// <tb_game_goal/>: how far a game has come towards a target, and what that brings.
#pragma once
#include <functional>

class Node;
struct TargetEntry;

void showGameGoal(Node& row, const TargetEntry& target, int reached, std::function<void()> claim);
