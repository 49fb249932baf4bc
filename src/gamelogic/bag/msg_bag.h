// The bag and its boxes.
#pragma once
#include <vector>

#include "gamebase/award.h"

void GS_Bag_ItemSale_Req(const std::vector<Award>& sold);
void GS_Bag_ItemCompose_Req(int itemId, int count);
void GS_Bag_ArtifactActive_Req(int templateId);  // of the artifact, or of its props

struct BoxChoice {
  int Index{}, Count{};  // the place among the box's awards, from 1, and how often it is taken
};
void GS_Bag_RandBoxOpen_Req(int boxId, int count);
void GS_Bag_ComposeBoxOpen_Req(int boxId, int count);
void GS_Bag_SelectBoxView_Req(int boxId);
void GS_Bag_SelectBoxOpen_Req(int boxId, const std::vector<BoxChoice>& choices);
