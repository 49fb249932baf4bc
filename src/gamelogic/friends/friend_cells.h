// The rows of the four lists of friends.
#pragma once
#include <functional>

class Label;
class Node;
struct Acquaintance;
struct FriendApply;
struct FriendsDetail;
struct RoleStateInfo;
struct ShieldEntry;

void showFriendItem(Node& cell, const FriendsDetail& detail);
void showFriendApplyItem(Node& cell, const FriendApply& apply);
void showFriendRecommendItem(Node& cell, const Acquaintance& player);
void showFriendShieldItem(Node& cell, const ShieldEntry& entry, std::function<void()> unblocked);

// "Online", or how long ago he last came.
void showPresence(Label& label, const RoleStateInfo& state);
