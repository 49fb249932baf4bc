#include "bench.h"
#include "bench_game.h"
#include "engine/canvas.h"
#include "engine/pictures.h"
#include "engine/scheduler.h"
#include "engine/sprite.h"
#include "gamebase/mem_mgr.h"
#include "gamebase/scenery.h"
#include "gamebase/ui_animation.h"

namespace {
// A battle as it stands on the screen: its ground, ten heroes, the pieces around them.
Ref<Node> battle() {
  static const bool open = openCanvas({.headless = true});
  if (!open) return nullptr;
  auto scene = make<Scenery>("battle/plain");
  float x = 60;
  for (const char* hero : {"caocao", "guojia", "dianwei", "zhenji", "zhangliao", "liubei", "guanyu", "zhangfei",
                           "zhaoyun", "zhugeliang"}) {
    const std::string name = hero;
    auto& figure = scene->add(make<mxUIAnimation>("animation/hero/" + name + "/" + name, "idle"));
    figure.position = {x, 700};
    x += 66;
  }
  scene->addChild(make<Sprite>("kit/panel", Size{600, 200}));
  return scene;
}

void draw(Node& scene) {
  canvas().begin();
  scene.visit(canvas(), {});
  canvas().present();
}
}  // namespace

// Everything from the disk to the screen.
FIGURE(battle_pictures_ms, "ms") {
  return millisecondsPer([] {
    forgetPictures();
    draw(*battle());
  });
}

FIGURE(battle_pictures_mb, "MB") {
  battle();
  forgetPictures();
  const int before = memoryInUseKb();
  const auto scene = battle();
  draw(*scene);
  return (memoryInUseKb() - before) / 1024.;
}

// Moving and placing them, without the renderer's own work.
FIGURE(ten_figures_us, "us") {
  const auto scene = battle();
  return 1000 * medianFrame(500, [&] {
           scheduler().step(1 / 60.f);
           scene->visit(canvas(), {});
         });
}
