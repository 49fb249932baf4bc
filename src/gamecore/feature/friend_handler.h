// Friends and their gifts.
#pragma once
#include <vector>

#include "gamebase/record.h"
#include "gamecore/feature/feature_handler.h"

struct FriendsInfo {
  int GainCount{}, DelCount{};  // today
  FIELDS(GainCount, DelCount)
};

class mxFriendHandler : public FeatureHandler {};
