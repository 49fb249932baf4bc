// The gift for the first recharge.
#pragma once
#include "gamecore/feature/feature_handler.h"

class mxGiftHandler : public FeatureHandler {};
