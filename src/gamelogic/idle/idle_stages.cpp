/*
 * Draws the map of the chapter in which the player's next level lies. refreshIdleStages() asks the
 * idle handler for that level, then goes through the five stages: it looks up the row, places the
 * button, has its mark, number and stander shown, and lays dots from the stage before. Buttons and
 * road both take their points from idleStagePlace(), so they agree. Nothing is kept here between
 * calls.
 */
#include "gamelogic/idle/idle_stages.h"

#include "engine/button.h"
#include "engine/label.h"
#include "engine/sprite.h"
#include "gamebase/known_row.h"
#include "gamecore/modes/idle_handler.h"
#include "gamecore/modes/idle_tables.h"
#include "gamecore/player/game_data.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/common/player_head.h"
#include "gamelogic/idle/idle_view.h"
#include "gamelogic/idle/screens.h"

namespace {
constexpr int kIdleStages = 5;
constexpr float kDotsApart = 24;

// A chapter without a row is drawn on the map of scene 1.
const IdleSceneRow& mapOf(int chapter) {
  const IdleChapterRow* const row = mxIdleChapterTable.getRecord(chapter);
  return knownRow(mxIdleSceneTable.getRecord(row ? row->sceneId : 1));
}

// The ends stay free for the stages. A way of 100 gives 4 parts and so 3 dots, 25 apart; one
// shorter than 48 gets none, and with no length the division is not reached.
void layRoad(Node& road, Vec2 from, Vec2 to) {
  const int dots = int((to - from).length() / kDotsApart);
  for (int dot = 1; dot < dots; ++dot)
    road.add(make<Sprite>("kit/map/stage_dot")).position = from + (to - from) * (float(dot) / float(dots));
}

// The player himself is seen on his stage, and on the others the first of those who stand there.
void showStander(Node& head, const IdleLevelRow& level) {
  const std::vector<StagePlayer> players = g_Self->kIdleHandler->getIdleLevelPlayers(level.id);
  const bool isOwn = level.id == g_GameData->IdleInfo->LevelId;
  head.visible = !players.empty();
  head.scale = isOwn ? Vec2{1, 1} : Vec2{0.72f, 0.72f};
  // On his own stage the last of the list is taken for the player, so this relies on the handler's
  // order.
  if (head.visible) showPlayerHead(head, (isOwn ? players.back() : players.front()).RoleBaseInfo);
}

void showIdleStage(Button& stage, const IdleLevelRow& level, const IdleLevel& next) {
  // Levels are compared by id, so ids have to rise along the road. When all is passed, the level
  // named by next counts as passed too.
  const bool passed = next.allPassed || level.id < next.level;
  stage.at<Sprite>("mark").setPicture(passed                       ? "kit/map/stage_done"
                                      : level.index == kIdleStages ? "kit/map/stage_boss"
                                                                   : "kit/map/stage_general");
  stage.at("next").visible = !passed && level.id == next.level;
  stage.at<Label>("lbNumber").setText(numText(level.chapterId) + "-" + numText(level.index));
  showStander(stage.at("head"), level);
  stage.onTap([id = level.id] {
    // The list is asked for again at the tap, and a stage that is empty by then opens nothing.
    if (const auto players = g_Self->kIdleHandler->getIdleLevelPlayers(id); !players.empty()) showIdleFriend(players);
  });
}
}  // namespace

// The table counts from the top of a whole page; the map is a smaller part of it.
Vec2 idleStagePlace(int chapter, int index) {
  const IdleSceneRow& map = mapOf(chapter);
  const std::vector<int>* const places[] = {&map.position1, &map.position2, &map.position3, &map.position4,
                                            &map.position5};
  // An index out of range is drawn to the nearest stage: 0 reads position1, 9 reads position5.
  const std::vector<int>& place = *places[std::clamp(index, 1, kIdleStages) - 1];
  // The table's second number grows downwards and the map's upwards: {100, 610} becomes x 90, y
  // 120. A place without two numbers lies at the origin.
  return place.size() < 2 ? Vec2{} : Vec2{0.9f * float(place[0]), 52 + 0.68f * float(710 - place[1])};
}

void refreshIdleStages(Node& map) {
  const IdleLevel next = g_Self->kIdleHandler->getCurLevelId();
  map.at<Sprite>("land").swapPicture("kit/map/land/" + idleLandOf(mapOf(next.chapter).id));
  Node& road = map.at("road");
  // Dots of the last refresh would otherwise pile up under the new ones.
  road.removeChildren();
  for (int index = 1; index <= kIdleStages; ++index) {
    const IdleLevelRow* const level = mxIdleLevelTable.getRecordByChapterAndIndex(next.chapter, index);
    auto& stage = map.at<Button>("place" + numText(index));
    stage.visible = level != nullptr;
    if (!level) continue;
    const Vec2 place = idleStagePlace(next.chapter, index);
    stage.place().left = place.x - stage.place().width / 2;
    stage.place().bottom = place.y - 42;
    stage.place().changed();
    // A stage lower on the map covers one behind it: y 120 gets 880, y 300 gets 700.
    stage.setZ(1000 - int(place.y));
    showIdleStage(stage, *level, next);
    if (index > 1) layRoad(road, idleStagePlace(next.chapter, index - 1), place);
  }
}
