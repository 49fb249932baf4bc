// Fields and woods: what they yield, and their next level.
#include "gamebase/count_text.h"
#include "gamebase/tab_wnd.h"
#include "gamelogic/world_map/msg_world_map.h"
#include "gamelogic/world_map/parts.h"
#include "gamelogic/world_map/screens.h"

namespace {
// Pointers to members let one window serve both kinds of land: rate picks the column of the level
// table, stock and most pick the fields of the domain's resources, and raise is the request to
// send.
struct Land {
  const Table<WorldLandRow>& levels;
  int WorldLandRow::*rate;
  int WorldResource::*stock, WorldResource::*most;
  void (*raise)(int nodeId);
};
constexpr Land kFarmland{mxWorldFarmTable, &WorldLandRow::food, &WorldResource::Food, &WorldResource::FoodMax,
                         GS_WorldFarmland_Upgrade_Req};
constexpr Land kWoodland{mxWorldWoodlandTable, &WorldLandRow::wood, &WorldResource::Wood, &WorldResource::WoodMax,
                         GS_WorldWoodland_Upgrade_Req};
}  // namespace

class WorldLandWnd : public mxTabWnd {
 public:
  // Only the address of the land is kept, so it must outlive the window, as the two constants
  // above do. Place and land are set before the tab is selected, since doSelectTab reads them.
  void refresh(const Land& land, int nodeId) {
    land_ = &land;
    nodeId_ = nodeId;
    selectTab(1);
  }

 protected:
  WorldLandWnd(std::string winName, const WndTraits& traits) : mxTabWnd(std::move(winName), traits) {
    initTab({"tab1", "tab2"}, {"pageOut", "pageUpgrade"}, 0);
    // Either answer redraws the window, whichever land it shows. As everything is read from the
    // domain again, the answer for the other kind does no harm.
    whileShown({Event_WorldFarmland_Upgrade_Ack, Event_WorldWoodland_Upgrade_Ack}, [this] { doSelectTab(); });
  }

 private:
  // Both pages are filled whichever tab is chosen. A level without a row in the table shows a rate
  // of 0 per hour.
  void doSelectTab() override {
    purse_.refresh();
    const int level = domain().getLevelByNodeId(nodeId_);
    const WorldLandRow* const row = land_->levels.getRecord(level);
    const WorldResource& held = domain().Resource;
    at<Label>("pageOut/lbLevel").setText(text(10014, level));
    at<Label>("lbRate").setText(formatMoney(row ? row->*land_->rate : 0) + "/h");
    at<Label>("lbStock").setText(outOf(formatMoney(held.*land_->stock), formatMoney(held.*land_->most)));
    at<Label>("lbGrowth").setText(growthText(land_->levels, level, land_->rate));
    // The land and the place are read when the button is tapped, so the request goes to what the
    // window shows at that moment.
    showWorldUpgrade(at("pageUpgrade"), level, land_->levels, [this] { land_->raise(nodeId_); });
  }

  WorldPurse purse_{at("moneybar")};
  // Starts on a real land, so the pointer is never null, even before the first refresh.
  const Land* land_ = &kFarmland;
  int nodeId_ = 0;
};

class qnWorldFarmWnd : public Wnd<qnWorldFarmWnd, WorldLandWnd> {
 public:
  static constexpr WndTraits traits{.layout = "world_farm", .keep = ERetainLevel::Lv2, .full = true};
};

class qnWorldWoodlandWnd : public Wnd<qnWorldWoodlandWnd, WorldLandWnd> {
 public:
  static constexpr WndTraits traits{.layout = "world_woodland", .keep = ERetainLevel::Lv2, .full = true};
};

void showWorldFarmWnd(int nodeId) { openWnd<qnWorldFarmWnd>(kFarmland, nodeId); }
void showWorldWoodlandWnd(int nodeId) { openWnd<qnWorldWoodlandWnd>(kWoodland, nodeId); }
