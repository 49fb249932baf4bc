// Painted grounds behind battles and windows.
#include "gamebase/scenery.h"

#include <gmock/gmock.h>

#include "engine/json.h"
#include "gamecore/combat_scene.h"
#include "gamecore/data_config.h"

TEST(Scenery, NearLayersMoveMoreThanFarOnes) {
  const auto scenery = make<Scenery>("battle/plain");
  std::vector<Vec2> homes;
  for (const auto& layer : scenery->children()) homes.push_back(layer->position);
  ASSERT_GT(homes.size(), 3u);
  scenery->moveCamera({50, 0});
  float last = 0;
  for (size_t i = 0; i < homes.size(); ++i) {
    const float moved = homes[i].x - scenery->children()[i]->position.x;
    EXPECT_GE(moved, last);
    last = moved;
  }
  EXPECT_GT(last, 50);
  scenery->moveCamera({});
  EXPECT_EQ(scenery->children().front()->position, homes.front());
}

// Phones may be 300 higher than the design, and a stage may stand at either end of them.
TEST(Scenery, ALandscapeFillsHighScreens) {
  constexpr float more = 300;
  const Json scenes = readJson("res/kit/scenes.json");
  for (const std::string kind : {"battle", "page"})
    for (const auto& [name, painted] : at(scenes, kind).as_object()) {
      const auto scenery = make<Scenery>(kind + "/" + std::string(name));
      std::vector<std::pair<float, float>> layers;  // from where to where
      for (const auto& layer : scenery->children())
        if (layer->size.w > scenery->size.w)
          layers.push_back(std::minmax({layer->worldOf({}).y, layer->worldOf({0, layer->size.h}).y}));
      std::ranges::sort(layers);
      float covered = -more;
      for (const auto& [low, high] : layers)
        if (low <= covered) covered = std::max(covered, high);
      EXPECT_GE(covered, scenery->size.h + more) << kind << "/" << name;
    }
}

TEST(CombatScene, ShowsEverySceneOfTheGame) {
  g_DataConfig.init();
  Node window;
  mxCombatScene& scene = mxCombatScene::create(window);
  Node& hero = scene.add(make<Node>(), 5);
  LogCapture log;
  for (const SceneRow& row : kSceneTable.records) {
    scene.load(row.id);
    EXPECT_GT(scene.children().size(), 3u) << row.id;
  }
  EXPECT_THAT(log.lines, testing::IsEmpty());
  EXPECT_EQ(hero.parent(), &scene);  // only the ground changes

  scene.load(3);
  const size_t layers = scene.children().size();
  scene.load(777);
  EXPECT_EQ(scene.children().size(), layers);
  EXPECT_TRUE(log.contains("invalid sceneId: 777"));
  EXPECT_EQ(mxRandomSceneTable.getRandomScene(777, 9), 9);
}
