// The world map.
#pragma once
#include "gamecore/feature/feature_handler.h"

class mxWorldMapHandler : public FeatureHandler {};
