/*
 * Holds a scenery and a hero figure, and changes either one only when its number differs from the
 * last.
 */
#include "gamelogic/common/hero_stage.h"

#include "engine/button.h"
#include "gamecore/combat_scene.h"

HeroStage::HeroStage(Node& stage)
    : scenery_(stage.at<Scenery>("stageScenery")), figure_(stage.at("nodeFigure").add(createHeroAvatar())) {
  stage.at<Button>("btnFigure").onTap([&figure = figure_] {
    if (!figure.isRunning()) figure.playRandomAnimation();
  });
}

void HeroStage::show(int country, int avatarId) {
  // exchange stores the new number and returns the old. Both begin at 0, so a 0 on a fresh stage
  // loads nothing.
  if (std::exchange(country_, country) != country) showCountryScene(scenery_, country);
  if (std::exchange(avatarId_, avatarId) != avatarId) figure_.refresh(avatarId);
}

void showCountryScene(Scenery& scenery, int country) {
  constexpr int firstCountryScene = 100;
  scenery.show(sceneryOf(firstCountryScene + country));
}
