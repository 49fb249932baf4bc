/*
 * Scenes are drawn by id, with an optional hero figure in front whose avatar comes from the
 * scene's row or from the caller. An unknown id still gives scenery, through `sceneryOf`.
 */
#include "gamecore/combat_scene.h"

#include "engine/random.h"
#include "gamecore/hero/hero_avatar.h"

Table<SceneRow> kSceneTable{"config/qn_scene", by<&SceneRow::id>};
RandomScenes mxRandomSceneTable{"config/qn_randomSceneCsv", by<&RandomSceneRow::type>};

namespace {
constexpr int kFallback = 3;
}

int RandomScenes::getRandomScene(int combatType, int otherwise) const {
  const RandomSceneRow* row = getRecord(combatType);
  // A type without a row, or with an empty list, keeps the caller's scene, so `oneOf` gets at
  // least one entry to choose from.
  if (!row || row->scenelist.empty()) return otherwise;
  return oneOf(row->scenelist);
}

mxCombatScene& mxCombatScene::create(Node& parent) {
  auto scene = make<mxCombatScene>();
  scene->anchor = {0.5f, 0.5f};
  scene->position = {scene->size.w / 2, scene->size.h / 2};
  parent.addChild(scene, ZORDER_BOTTOM - 1);
  return *scene;
}

void mxCombatScene::load(int sceneId) {
  const SceneRow* row = kSceneTable.getRecord(sceneId);
  // 0 means no figure, so an unknown scene shows none.
  load(sceneId, row ? row->avatarId : 0);
}

void mxCombatScene::load(int sceneId, int avatarId) {
  show(sceneryOf(sceneId));
  // The old figure goes before the early return, and the pointer is emptied with it, so a scene
  // without a figure keeps no stale one.
  if (figure_) std::exchange(figure_, nullptr)->remove();
  if (avatarId == 0) return;
  auto& hero = add(createHeroAvatar());
  hero.refresh(avatarId);
  hero.position = {size.w / 2, 470};
  hero.scale = {2.3f, 2.3f};
  figure_ = &hero;
}

const SceneRow& sceneryOf(int sceneId) {
  const SceneRow* row = kSceneTable.getRecord(sceneId);
  if (!row) {
    warn("invalid sceneId: " + numText(sceneId));
    row = kSceneTable.getRecord(kFallback);
  }
  // Used when even the fallback scene has no row; static because a reference to it is returned.
  static const SceneRow plain{.bg = "battle/plain"};
  return row ? *row : plain;
}
