// The mirage map.
#pragma once
#include <array>
#include <string>
#include <vector>

#include "gamebase/record.h"
#include "gamecore/feature/feature_handler.h"

struct MirageBaseInfo {
  int Layer{}, Pass{};
  double RestTm{};  // server time of the next reset
  std::vector<int> LayerAward;
  FIELDS(Layer, Pass, RestTm, LayerAward)
};

class mxMirageHandler : public FeatureHandler {};
