// Made-up fellow players, so that one person alone has opponents, friends, a guild and ranks. A fellow is worked out
// from his server, his number and the day, and never saved: a feature keeps only what has come to differ (who holds his
// rank now, whose friend he is) in records of its own. Rules see him as they see anybody: world.get(roleId).
//
// He has a name, a level, a team with gear and a formation, and his way in the campaign. What else he is to have, a
// feature gives him in `makeUp`:
//
//   void makeUp(World&, Player& fellow) {
//     fellow.data.PataInfo.edit().Level = fellow.level() * 2 - fellowLuck(fellow.id(), "tower").range(0, 9);
//   }
#pragma once
#include "engine/random.h"
#include "practice/player.h"

class World;

// On each server. Number 1 is the strongest, at about level 75; 100 is at 45, 1,000 at 20, the last at 6. All rise by
// some levels in the server's first months. The best never fall behind who plays there: each morning they have kept up
// with the strongest player, a quarter stronger than he, so that he stands among the first ten and still meets his
// match.
inline constexpr int kFellows = 5000;
long long fellowId(int serverId, int number);
bool isFellowId(long long roleId);
int serverOfFellow(long long roleId);
int fellowNumber(long long roleId);

// The 150 whom one meets again and again, of all levels, the strongest first: on boards, in guilds, in the chat.
std::vector<long long> regularFellows(int serverId);
// The number of one whose team has about that fight value. His neighbours are much like him.
int fellowNumberNear(World& world, int serverId, double fightValue);

// Whether he is among those whom the strongest player's pace has made stronger.
bool keepsUp(const Player& fellow);

// Draws that are the same whenever they are made for that fellow, matter and day (or hour, second, ...).
Random fellowLuck(long long roleId, std::string_view matter, long long day = 0);

// For the world.
Player makeFellow(World& world, long long roleId);
double fellowAwayFor(long long roleId);
