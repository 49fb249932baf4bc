// The idle battle.
#pragma once
#include "gamecore/modes/idle_progress.h"
#include "gamecore/modes/stage_player.h"

class mxIdleHandler {
 public:
  std::vector<StagePlayer> PlayerList;  // others on the same road

  IdleProgress progress() const;  // as it stands now; it doesn't outlast the next answer
  IdleLevel getCurLevelId() const { return progress().current(); }
  int getCurChapterId() const { return getCurLevelId().chapter; }
  // On his own stage the player comes last.
  std::vector<StagePlayer> getIdleLevelPlayers(int levelId) const;

  struct FastGains {
    int left, limit;  // today
  };
  FastGains getFastGains() const;
  bool hasRedPoint() const;
};
