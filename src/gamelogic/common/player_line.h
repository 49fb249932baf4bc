// A player as a row of a list: head, frame, level, and name and fight value on the nameplate of his style.
//
//   <player_line><small name="btnFight" width="120">挑战</small></player_line>
//
//   showPlayerLine(cell, entry.RoleBaseInfo);
//   showPlace(cell, entry.Rank);                     // in lists that rank
//   cell.at<Button>("btnPlayer").onTap(...);
#pragma once

class Node;
struct RoleBaseInfo;

// `line` is the <player_line> itself. The player's own row stands out.
void showPlayerLine(Node& line, const RoleBaseInfo& player);
// A medal for the first three, a dash for 0. It needs no more than "place" with its "lbRank" and "medal".
void showPlace(Node& line, int rank);
