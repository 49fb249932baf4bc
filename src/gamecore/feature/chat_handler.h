// Chats, contacts and the block list.
#pragma once
#include "gamecore/feature/feature_handler.h"

class mxChatHandler : public FeatureHandler {};
