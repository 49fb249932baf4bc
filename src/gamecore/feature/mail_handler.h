// Mails.
#pragma once
#include "gamecore/feature/feature_handler.h"

// Inherits all its answers, so mails raise no red point through this class.
class mxMailHandler : public FeatureHandler {};
