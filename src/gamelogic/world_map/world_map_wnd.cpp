// The frame of the world map: the stock above it, and the ways back below.
#include "engine/canvas.h"
#include "gamebase/base_wnd.h"
#include "gamebase/services.h"
#include "gamecore/main_scene.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/main/screens.h"
#include "gamelogic/world_map/map_view.h"
#include "gamelogic/world_map/parts.h"
#include "gamelogic/world_map/screens.h"

class qnWorldMapWnd : public Wnd<qnWorldMapWnd> {
 public:
  static constexpr WndTraits traits{.layout = "world_map", .modal = false, .full = true};

  qnWorldMapWnd() {
    for (int tab = EMainTab::City; tab <= EMainTab::Task; ++tab)
      button("way" + numText(tab) + "/button", [this, tab] { leave(tab); });
    registerEvent(Event_World_OpenFog_Ack, [this] { worldMap_.onFogOpened(); });
  }

  void refresh() {
    purse_.refresh();
    worldMap_.refresh();
  }
  void onRestoreRender() override {
    purse_.refresh();
    worldMap_.refreshNodeList();
  }
  void onBackspace() override { leave(); }

 private:
  void leave(int tab = EMainTab::City) {
    hide();
    showMain(tab);
    if (tab == EMainTab::Task && !g_Services.developerCode.empty()) onTestPos();
  }

  // On a test service the last way also turns the numbers of the places on or off. They are made with the map.
  void onTestPos() {
    g_Self->kWorldMapHandler->showTestPos ^= true;
    freeDestroy();
  }

  qnWorldMap& worldMap_ = at("layerMap").add(make<qnWorldMap>(frameSize()));
  WorldPurse purse_{at("moneybar")};
};

void showWorldMapWnd() {
  g_MainScene->hideAllWnd();
  openWnd<qnWorldMapWnd>();
}
