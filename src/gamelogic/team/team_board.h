// Where the player sets up a team: his half of the field, and the bench below it with the team's strengths and all his
// heroes. A layout holds `<team_own name="own"/>` and `<team_bench/>`.
//
//   TeamBoard board_{*this};                      // the battle team, saved with every change
//   board_.fillBench();                           // when the screen opens
//   board_.redraw();                              // then, and on Event_Update_Formation
#pragma once
#include "engine/list_view.h"
#include "gamecore/formation/formation_handler.h"
#include "gamelogic/team/team_grid.h"

class Button;

// Whom there is to choose from: the player's heroes as he has raised them, unless a mode keeps heroes of its own.
class TeamRoster {
 public:
  virtual ~TeamRoster() = default;
  virtual std::vector<int> seats() const;  // the team first
  virtual Lineup placed(const FormationSlots& team) const { return lineupOf(team); }
  virtual Button* show(Node& cell, int heroTid, bool isInTeam) const;  // nothing for a hero who has gone
  virtual int whyNotPlaced(int /*heroTid*/) const { return 0; }        // a text
};
inline const TeamRoster kOwnHeroes;

class TeamBoard {
 public:
  struct Rules {
    FormationSlots& team;           // changed in place
    std::function<void()> changed;  // the board shows the change when it is redrawn
    bool mustFight = true;          // it keeps its last hero, and takes no partners
    const TeamRoster& roster = kOwnHeroes;
  };
  explicit TeamBoard(Node& screen);
  TeamBoard(Node& screen, Rules rules);

  void fillBench();  // the team first; they keep their seats until the next call
  void redraw(const Lineup& opponents = {});
  void free() { grid_.free(); }

  // As a tap on the bench does: into the first free place, or out of the team.
  void pick(int heroTid);

 private:
  int slotOf(int heroTid) const;  // 0: not in the team
  bool isMeant() const;
  void takeOut(int slot);
  bool move(int from, int to);
  void showOnBench(Node& cell, int heroTid);

  Node& screen_;
  const Rules rules_;
  TeamGrid grid_;
  ListView& bench_;
  Vec2 openedBy_;  // where he touched for it
  double openedAt_ = 0;
  int picked_ = 0;  // the hero who speaks as soon as he is seen on the field
};
