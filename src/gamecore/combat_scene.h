// The ground on which battles are fought, by the number of its scene; many windows stand before one, too.
#pragma once
#include "gamebase/scenery.h"
#include "gamebase/table.h"

extern Table<SceneRow> kSceneTable;

struct RandomSceneRow {
  int type{};  // of combat
  std::vector<int> scenelist;
  FIELDS(type, scenelist)
};
struct RandomScenes : Table<RandomSceneRow> {
  using Table::Table;
  // One of the scenes for that type of combat; `otherwise` when there are none.
  int getRandomScene(int combatType, int otherwise) const;
};
extern RandomScenes mxRandomSceneTable;

// The ground of that number; an unknown one stands for scene 3.
const SceneRow& sceneryOf(int sceneId);

class mxCombatScene : public Scenery {
 public:
  // In the middle of `parent`, behind everything in it.
  static mxCombatScene& create(Node& parent);
  void load(int sceneId);
  void load(int sceneId, int avatarId);  // with that figure in place of its own; 0: none

 private:
  Ref<Node> figure_;
};
