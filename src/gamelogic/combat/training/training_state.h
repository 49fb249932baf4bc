// The training ground by itself, in the place of the game: no account and no server. Leaving it ends the program.
#pragma once
#include "gamelogic/main/main_state.h"

class mxTrainingState : public mxMainState {
  void showFirstWnd() override;
  void watchLogin() override {}
};
