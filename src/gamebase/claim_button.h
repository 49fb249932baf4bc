// The button of an award that is earned and then taken: <claim name="claim"/> in a layout.
//
//   showClaim(cell.at("claim"), claimOf(task.Count >= need, task.Taken), {.take = [id] { GS_Task_Award_Req(id); },
//                                                                        .go = [link] { execLink(link); }});
#pragma once
#include <functional>
#include <string>

class Node;

// In the order in which lists show them.
enum class Claim { Open, Locked, Taken };
inline Claim claimOf(bool reached, bool taken) { return taken ? Claim::Taken : reached ? Claim::Open : Claim::Locked; }

struct ClaimWays {
  std::function<void()> take;
  std::function<void()> go{};              // to where it is earned; without it a locked button is grey
  std::string openTitle{}, lockedTitle{};  // in place of "Claim", and of "Go" or "Not yet"
};
void showClaim(Node& place, Claim state, ClaimWays ways);
