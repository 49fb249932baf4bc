// The player's inscriptions.
#pragma once
#include "gamecore/player/owned_goods.h"

class mxMowenHandler : public OwnedGoods<MowenInfo> {
 public:
  mxMowenHandler() : OwnedGoods(&GameData::MowenList, Event_Update_Mowen) {}
};
