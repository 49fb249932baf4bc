// What battles ask for, from the game's own data.
#pragma once
#include "gamecore/combat/battle_tables.h"

// Made at the first call, when the data must have been loaded.
const BattleTables& gameRows();
