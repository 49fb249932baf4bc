// A player who has come far, without the weeks that it takes. Every field may be left out; they are taken in this
// order:
//
//   {"heroes": [{"id": 2014, "level": 60, "wears": [1050101]}],   as strong as heroes of that level usually are
//    "give": [[1, 2, 5000]],                                      awards: type, id, count
//    "passed": 200009,                                            this stage and all before it, with three stars
//    "data": {"RoleBaseInfo": {"Level": 60}}}                     fields of GameData; lists are replaced whole
#pragma once
#include "engine/json.h"

class Player;

void layOver(Player& player, const Json& file);
