#include "gamecore/combat_scene.h"

#include "engine/random.h"

Table<SceneRow> kSceneTable{"config/qn_scene", by<&SceneRow::id>};
RandomScenes mxRandomSceneTable{"config/qn_randomSceneCsv", by<&RandomSceneRow::type>};

namespace {
constexpr int kFallback = 3;
}

int RandomScenes::getRandomScene(int combatType, int otherwise) const {
  const RandomSceneRow* row = getRecord(combatType);
  if (!row || row->scenelist.empty()) return otherwise;
  return row->scenelist[size_t(commonRandom().range(1, int(row->scenelist.size()))) - 1];
}

mxCombatScene& mxCombatScene::create(Node& parent) {
  auto scene = make<mxCombatScene>();
  scene->anchor = {0.5f, 0.5f};
  scene->position = {scene->size.w / 2, scene->size.h / 2};
  parent.addChild(scene, ZORDER_BOTTOM - 1);
  return *scene;
}

std::string_view sceneryOf(int sceneId) {
  const SceneRow* row = kSceneTable.getRecord(sceneId);
  if (!row) {
    warn("invalid sceneId: " + numText(sceneId));
    row = kSceneTable.getRecord(kFallback);
  }
  return row ? std::string_view(row->bg) : "battle/plain";
}
