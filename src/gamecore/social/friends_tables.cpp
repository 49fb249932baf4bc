/*
 * Defines the friends table and names the config it is read from.
 */
#include "gamecore/social/friends_tables.h"

BaseTable<FriendsBase> kFriendsBaseTable{"config/friends/qn_friendsBaseJson"};
