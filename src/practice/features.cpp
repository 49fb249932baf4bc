#include "practice/rules.h"

extern const Feature roleFeature, heroFeature, equipFeature, gemFeature, mowenFeature, formationFeature, bagFeature,
    awakeFeature, smeltFeature, campaignFeature, tavernFeature, rankFeature;

const std::vector<const Feature*> features{&roleFeature,  &heroFeature,      &equipFeature,  &gemFeature,
                                           &mowenFeature, &formationFeature, &bagFeature,    &awakeFeature,
                                           &smeltFeature, &campaignFeature,  &tavernFeature, &rankFeature};
