/*
 * Helpers shared by the battle windows: questions about the battle and its heroes, the place of
 * the scene node, a pause, and a gesture that tells a tap from a press of one second.
 */
#include "gamelogic/combat/console_kit.h"

#include "gamebase/screen_fit.h"
#include "gamecore/hero/hero_table.h"

bool isReacting(Battle& battle) { return battle.qte.isVisible() || battle.qte.getQteTarget(); }

bool isBigBossBattle(const Battle& battle) {
  return battle.combatType() == COMBAT_TYPE_WORLDBOSS || battle.combatType() == COMBAT_TYPE_LEGIONBOSS;
}

const std::string& nameOf(const mxHero& hero) {
  // Without a table row the name in the hero's own record serves.
  const HeroRow* const row = mxHeroTable.getRecord(hero.templateId());
  return row ? row->name.str() : hero.record.name;
}

Node& placeScene(mxBaseWnd& wnd) {
  Node& scene = wnd.at("nodeScene");
  // An area 100 higher than the design gives a bottom of 100; a lower one gives 0.
  scene.place().bottom = std::max(g_Layout.area().h - mxLayout::DESIGN_HEIGHT, 0.f);
  return scene;
}

void holdBattleWhileShown(mxBaseWnd& wnd) {
  // The callback itself does nothing: it owns what pause() returned, for as long as it exists.
  wnd.setHideCallback([hold = g_CombatSystem->pause()] {});
}

void onTapOrHold(Button& button, std::function<void()> tap, std::function<bool()> explain, std::string_view tip) {
  struct Press {
    Ref<Action> waiting;
    bool explained = false;
  };
  // Shared by all the handlers, so that the lift knows what the press has done.
  const auto press = std::make_shared<Press>();
  button.on(ControlEvent::Down, [&button, press, explain = std::move(explain)] {
    press->explained = false;
    press->waiting =
        sequence({delay(realSeconds(1)), call([explain, &explained = press->explained] { explained = explain(); })});
    button.run(press->waiting);
  });
  const auto lift = [&button, press, tip] {
    button.stopAction(press->waiting);
    if (press->explained) g_Windows.hide(tip);
  };
  button.on(ControlEvent::UpOutside, lift);
  button.on(ControlEvent::Cancel, lift);
  button.onTap([lift, press, tap = std::move(tap)] {
    // lift() leaves `explained` set, so a press that has explained does not act as well.
    lift();
    if (!press->explained) tap();
  });
}
