// From the login to the first screen of the game.
#pragma once

void showLoadingWnd();
void showRoleCreateWnd();
void onRoleReadyAck();   // the player's state has come
void showFirstScreen();  // where he left off, with its tutorial or an offer
void showServerNotice();
