#include "practice/rules.h"

extern const Feature roleFeature;

const std::vector<const Feature*> features{&roleFeature};
