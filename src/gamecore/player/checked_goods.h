// The player's goods are checked once, as they come from the server, so that no reader has to. Whatever was odd about
// them makes one line in the log.
#pragma once

struct DataChange;
struct GameData;

// Of records with the same key the first stays. Numbers that nobody can reach are cut down to what can be counted with.
// What the tables don't know is kept: a newer server may send it, and readers pass it over.
void checkGoods(GameData& snapshot);
// Here the same key may come twice: the later record wins.
void checkGoods(DataChange& change);
