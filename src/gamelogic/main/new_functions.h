// Functions that have opened and are still to be announced. They wait, also over a restart, until the player is at
// home: in his city, with nothing else on the screen. Each stays until its award is taken.
#pragma once
#include <vector>

struct FunctionRow;

class NewFunctions {
 public:
  void readLocalWaitFunShowList();  // for the player who has just entered
  void pushHomeFunShow(const FunctionRow& func);
  void popHomeFunShow(const FunctionRow& func);  // for good

  // What the player's new level has opened: at once if it may, else it waits.
  void checkNewLevel();
  // Every frame: the first that waits is shown when the player comes home.
  void update();
  void lookAgain() { wasAtHome_ = false; }  // as if he had been away
  void putOff() { wasAtHome_ = true; }      // until he comes home again

 private:
  void announce(int level);

  std::vector<const FunctionRow*> waiting_;
  bool wasAtHome_ = false;
};

inline NewFunctions g_NewFunctions;
