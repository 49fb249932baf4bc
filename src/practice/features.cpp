#include "practice/rules.h"

extern const Feature roleFeature, heroFeature, equipFeature, gemFeature, mowenFeature, formationFeature, bagFeature,
    awakeFeature, campaignFeature;

const std::vector<const Feature*> features{&roleFeature, &heroFeature,  &equipFeature,
                                           &gemFeature,  &mowenFeature, &formationFeature,
                                           &bagFeature,  &awakeFeature, &campaignFeature};
