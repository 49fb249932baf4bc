// Painted grounds behind battles and windows.
#include "gamebase/scenery.h"

#include <gmock/gmock.h>

#include "engine/json.h"
#include "engine/pictures.h"
#include "gamecore/combat_scene.h"
#include "gamecore/data_config.h"

TEST(Scenery, NearLayersMoveMoreThanFarOnes) {
  const auto scenery = make<Scenery>("battle/plain");
  std::vector<Vec2> homes;
  // Moving the camera changes the layers in place, so their first positions are noted beforehand.
  for (const auto& layer : scenery->children()) homes.push_back(layer->position);
  ASSERT_GT(homes.size(), 3u);
  scenery->moveCamera({50, 0});
  float last = 0;
  // The children stand from far to near. The camera goes right and the layers go left, which makes
  // the difference positive, and it may not shrink from one layer to the next.
  for (size_t i = 0; i < homes.size(); ++i) {
    const float moved = homes[i].x - scenery->children()[i]->position.x;
    EXPECT_GE(moved, last);
    last = moved;
  }
  // The nearest layer has to move further than the camera's own 50.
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
      // Only layers wider than the scenery can close the screen from side to side, so smaller
      // decorations don't count.
      for (const auto& layer : scenery->children())
        if (layer->size.w > scenery->size.w)
          layers.push_back(std::minmax({layer->worldOf({}).y, layer->worldOf({0, layer->size.h}).y}));
      // Sorted by their lower edge, the layers can be joined in one pass.
      std::ranges::sort(layers);
      float covered = -more;
      // A layer extends the covered part only if it begins within it. Say 400 is covered: a layer
      // from 350 to 900 raises it to 900, but one that begins at 950 leaves a gap, and the height
      // stays at 900.
      for (const auto& [low, high] : layers)
        if (low <= covered) covered = std::max(covered, high);
      EXPECT_GE(covered, scenery->size.h + more) << kind << "/" << name;
    }
}

TEST(CombatScene, ShowsEverySceneOfTheGame) {
  g_DataConfig.init();
  Node window;
  mxCombatScene& scene = mxCombatScene::create(window);
  // A node that isn't part of the ground; it has to survive every load below.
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
  // An unknown id is logged and leaves as many children as scene 3 had.
  scene.load(777);
  EXPECT_EQ(scene.children().size(), layers);
  EXPECT_TRUE(log.contains("invalid sceneId: 777"));
  // For an id without a row, the second argument comes back.
  EXPECT_EQ(mxRandomSceneTable.getRandomScene(777, 9), 9);
}

// A scene table of one's own names pictures in place of our landscapes.
TEST(Scenery, PicturesStandWhereTheirRowSays) {
  const auto row = fromJson<SceneRow>(*parseJson(R"({"bg": "image/qn_background/bg_weiguo1.png", "bgScale": 2,
    "fg": "image/qn_star/star_1.png", "fgPosX": 100, "fgPosY": 60, "layerList": [
      {"spinePath": "kit/fx/hit", "sequenceName": "animation", "posX": 50, "posY": 70, "scale": 0.5, "zorder": 200},
      {"spinePath": "kit/fx/hit", "sequenceName": "animation", "posX": 50, "zorder": -1},
      {"sprite": "image/qn_star/star_1.png", "posX": 50, "posY": 70, "zorder": 0}, {"spinePath": "kit/fx/hit"}]})"));
  const auto scenery = make<Scenery>();
  Node& fighters = scenery->add(make<Node>());
  // The lift comes before show() and must not shift the pictures: the ground's middle stays at
  // (360, 740), the centre of a 720 by 1480 frame.
  scenery->lift(100);
  scenery->show(row);
  Node& ground = *scenery->children()[0];
  EXPECT_EQ(ground.middle(), (Vec2{360, 740}));
  // bgScale counts against the picture's own width, so 2 makes the ground twice as wide as the
  // file.
  EXPECT_EQ(ground.size.w, 2 * picture(row.bg)->size.w);
  std::vector<std::pair<Vec2, bool>> others;  // where, and whether before the fighters
  // What remains after the fighters and the wide ground are left out are the row's smaller
  // pictures, in the order in which they are drawn.
  for (const auto& node : scenery->children())
    if (node != &fighters && node->size.w < ground.size.w)
      others.emplace_back(node->position, node->z() > fighters.z());
  const Vec2 middle{360, 740};
  EXPECT_THAT(others, testing::ElementsAre(std::pair(middle, false), std::pair(middle, false),
                                           std::pair(Vec2{50, 70}, true), std::pair(Vec2{100, 60}, true)));
  scenery->show("battle/plain");
  EXPECT_GT(scenery->children().size(), 6u) << "the pictures have gone";
}

TEST(Scenery, ThePlainStandsWhereAGroundLacks) {
  // Measured from a plain scenery and not written as a number, so the test holds when layers are
  // added to the plain.
  const size_t plain = make<Scenery>("battle/plain")->children().size();
  for (const std::string name : {"image/no/ground.png", "battle/nowhere"}) {
    LogCapture log;
    EXPECT_EQ(make<Scenery>(name)->children().size(), plain) << name;
    // One missing ground gives exactly one line in the log, and the line names it.
    EXPECT_EQ(log.lines.size(), 1u) << name;
    EXPECT_TRUE(log.contains(name)) << name;
  }
}

TEST(Scenery, ALayerWhosePictureLacksIsLeftOut) {
  LogCapture log;
  const auto scenery = make<Scenery>("battle/plain");
  const size_t plain = scenery->children().size();
  // Shows the plain a second time with two missing pictures. The count stays the same, so the old
  // layers were replaced, not added to, and the missing ones left no empty nodes.
  scenery->show({.bg = "battle/plain", .fg = "image/no/grass.png", .layerList = {{.sprite = "image/no/tree.png"}}});
  EXPECT_EQ(scenery->children().size(), plain);
  EXPECT_TRUE(log.contains("image/no/grass.png") && log.contains("image/no/tree.png"));
}
