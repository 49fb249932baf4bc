// The bag and its boxes.
#pragma once

void GS_Bag_RandBoxOpen_Req(int boxId, int count);
void GS_Bag_SelectBoxView_Req(int boxId);
