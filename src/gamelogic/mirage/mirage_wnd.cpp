// The mirage: the map of the layer, the chests of all three, and the time until it begins anew.
#include "engine/label.h"
#include "engine/progress_bar.h"
#include "engine/sprite.h"
#include "gamebase/base_wnd.h"
#include "gamebase/count_text.h"
#include "gamebase/time_text.h"
#include "gamebase/ui_effect.h"
#include "gamecore/modes/mirage_handler.h"
#include "gamecore/player/game_data.h"
#include "gamecore/player/new_tag_handler.h"
#include "gamecore/player/self_role.h"
#include "gamecore/player/time_handler.h"
#include "gamelogic/campaign/parts.h"
#include "gamelogic/common/attempt.h"
#include "gamelogic/common/money_item.h"
#include "gamelogic/mirage/mirage_panel.h"
#include "gamelogic/mirage/msg_mirage.h"
#include "gamelogic/mirage/screens.h"

namespace {
// True only between finishing a layer and taking its chest; the mark, the glow and the claim all
// go by it.
bool layerChestWaits(int layer) {
  const MirageBaseInfo& mirage = *g_GameData->MirageBaseInfo;
  return mirage.isLayerDone(layer) && !mirage.layerAwardGet(layer);
}
}  // namespace

// refreshDetail redraws everything from the handler and the base data, and both opening and
// Event_Update_MirageInfo lead to it. A passage through a portal has its own event, so that the
// redraw can wait for the clouds.
class qnMirageWnd : public Wnd<qnMirageWnd> {
 public:
  static constexpr WndTraits traits{.layout = "mirage", .keep = ERetainLevel::Lv2, .full = true};

  qnMirageWnd() {
    button("btnHeroes/button",
           [] { g_Self->kMirageHandler->MirageHeroList.empty() ? showMirageFormationWnd() : showMirageHeroWnd(); });
    for (int layer = 1; layer <= kMirageLayers; ++layer)
      button("btnChest" + numText(layer), [layer] {
        // The order picks the message: a chest already taken also fails the second check, so it
        // has to be caught by the first to get its own text.
        attempt({need(!g_GameData->MirageBaseInfo->layerAwardGet(layer), 10265), need(layerChestWaits(layer), 10792)},
                [layer] { GS_Mirage_LayerAward_Req(layer); });
      });
    whileShown({Event_Update_MirageInfo}, [this] { refreshDetail(); });
    whileShown({Event_MirageEventPortal_Ack}, [this] { passClouds(); });
  }

  void refresh() {
    // Without heroes the map cannot be played, so the choice of a team is opened along with it.
    if (g_Self->kMirageHandler->MirageHeroList.empty()) showMirageFormationWnd();
    refreshDetail();
  }

  void onSecond() override {
    // A time that has passed gives a negative value, which hides the clock and empties its label.
    const double left = timeUntil(g_GameData->MirageBaseInfo->RestTm);
    at("time").visible = left >= 0;
    at<Label>("lbTime").setText(left >= 0 ? SprintfDayHHMMSS(left) : "");
  }

 private:
  void onShow() override {
    // Seeing the window is enough to clear both marks, whatever the player does in it.
    g_Self->kNewTagHandler->setMirageRead();
    g_Self->kMirageHandler->haveRedPoint = false;
  }

  void refreshDetail() {
    const MirageBaseInfo& mirage = *g_GameData->MirageBaseInfo;
    const MirageMapInfo& map = g_Self->kMirageHandler->MirageMapInfo;
    // The end is reached when the site lies past the cells: with 30 cells, a RoleSite of 30 or
    // more. The heroes' button and the notice of the fallen then give way.
    at("end").visible = map.RoleSite >= std::ssize(map.MapInfo);
    at("btnHeroes").visible = !at("end").visible;
    at("fallen").visible = !at("end").visible && g_Self->kMirageHandler->haveAllFallen();
    at<Label>("lbFallen").setText(text(13060));
    at<Label>("lbLayer").setText(text(12961, text(11886), outOf(mirage.Layer, kMirageLayers)));
    int done = 0;
    for (int layer = 1; layer <= kMirageLayers; ++layer) {
      Node& chest = at("btnChest" + numText(layer));
      chest.at("shut").visible = !mirage.layerAwardGet(layer);
      chest.at("open").visible = mirage.layerAwardGet(layer);
      chest.at("point").visible = layerChestWaits(layer);
      setGlowing(chest.at("glow"), layerChestWaits(layer));
      // A finished layer counts whether or not its chest has been taken.
      done += mirage.isLayerDone(layer);
    }
    // With two of three layers done the bar stands at 66.7; with all three it stops at 99.9.
    at<ProgressBar>("barLayers").setPercentage(std::min(99.9f, 100.f * float(done) / kMirageLayers));
    // Called directly, so the clock is right at once and not only at the next tick.
    onSecond();
    pnlForce_.gotoForce();
  }

  // The next layer is drawn while they cover the map.
  void passClouds() {
    // A second passage may begin while the clouds still move, so the old run is stopped and they
    // start again from clear. The redraw sits between the two fades, at full opacity, where the
    // change of map cannot be seen.
    Node& clouds = at("clouds");
    clouds.stopActions();
    clouds.opacity = 0;
    clouds.run(blocking(sequence({::show(), fadeTo(25.f / 30, 1, easeOut), call([this] { refreshDetail(); }),
                                  fadeTo(0.6f, 0, easeIn), ::hide()})));
  }

  mxMoneyItem money_{at("money"), EMoneyType::Diamond};
  // Built from this window, whose map, pond and cells it looks up and keeps as references.
  qnMiragePanel pnlForce_{*this};
};

void showMirageWnd() { openWnd<qnMirageWnd>(); }
