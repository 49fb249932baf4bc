/*
 * Defines the one table object for the friends settings, bound to its config path.
 */
#include "gamecore/feature/friends_tables.h"

BaseTable<FriendsBase> kFriendsBaseTable{"config/friends/qn_friendsBaseJson"};
