// The screens of the endless mine, once its map has come.
#pragma once

void showEndlessMineWnd();
void showEndlessMineTargeWnd();
void showEndlessMineExchangeWnd();
