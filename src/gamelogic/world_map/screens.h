// The screens of the world map. The answer to GS_World_Data_Req(true) opens the map, and the map most of the others.
#pragma once

void showWorldMapWnd();
void showWorldMainWnd();
void showWorldMarketWnd();
void showWorldFarmWnd(int nodeId);
void showWorldWoodlandWnd(int nodeId);

void showWorldSmithyWnd();
void showWorldSmithyUpWnd();
void showWorldSmithyCraftListWnd();
void showWorldSmithytCraftActiveWnd(int craftId);
void showWorldSmithyCastWnd(int craftId);

void showWorldEventAskWnd();
void showWorldEventRollingWnd();
