#include "gamelogic/main/main_page.h"

#include "engine/canvas.h"
#include "engine/stage.h"

void MainPage::draw(Canvas&, const Paint&) {
  if (sideRoom() <= 0) return;
  const auto tellOf = [this](float lower) {
    for (const Ref<Node>& part : land_)
      stage().goOnAtSides(*this, [part, space = Affine{1, 0, 0, 1, 0, -lower} * part->parent()->toWorld()](
                                     const Affine& copy) { part->visit(canvas(), {copy * space}); });
  };
  // No shelf hides there where it ends: the same land shows below it.
  if (lifted_ > 0) tellOf(lifted_);
  tellOf(0);
}
