// The main city, where the domain is raised, studies and collects. The market shows the same pages.
#include "gamebase/count_text.h"
#include "gamebase/tab_wnd.h"
#include "gamecore/player/self_role.h"
#include "gamecore/player/time_handler.h"
#include "gamelogic/world_map/msg_world_map.h"
#include "gamelogic/world_map/parts.h"
#include "gamelogic/world_map/screens.h"

// Each frame fills the current page from the domain, so a tap only has to send its request and the
// result shows on the next frame after the answer is kept. The two windows derived from it differ
// in their layout alone.
class WorldHallWnd : public mxTabWnd {
 public:
  void refresh(int tab = kUpgrade) { selectTab(tab); }
  // What waits grows by itself, and the answers raise no event.
  void onFrameUpdate(float) override { doSelectTab(); }

 protected:
  WorldHallWnd(std::string winName, const WndTraits& traits) : mxTabWnd(std::move(winName), traits) {
    initTab({"tab1", "tab2", "tab3"}, {"pageUpgrade", "pageTech", "pageCollect"}, 0);
    // The loop needs the tech numbers from Fog to Census to follow each other without a gap, and
    // the layout to have a cell of that number for each, here and in doSelectTab.
    for (int tech = EWorldTechType::Fog; tech <= EWorldTechType::Census; ++tech)
      button(fillText("tech%d/btnTouch", tech), [tech] { GS_World_TechUpgrade_Req(tech); });
    // The numbers 1 to 3 must agree with refreshCollect, which finds its cell by the yield's value
    // plus one. If the order changed in one place only, a button would collect something other
    // than its cell shows.
    button("collect1/btnTouch", GS_World_FoodCollect_Req);
    button("collect2/btnTouch", GS_World_WoodCollect_Req);
    button("collect3/btnTouch", GS_World_PeopleCollect_Req);
  }

 private:
  enum { kUpgrade = 1, kTech, kCollect };

  // Runs every frame, so only the page in view is filled. The purse lies outside the pages and is
  // refreshed for all of them.
  void doSelectTab() override {
    purse_.refresh();
    if (currTab() == kUpgrade) refreshUpgrade();
    if (currTab() == kTech)
      for (int tech = EWorldTechType::Fog; tech <= EWorldTechType::Census; ++tech) refreshTech(tech);
    if (currTab() == kCollect)
      for (const WorldYield yield : {WorldYield::Food, WorldYield::Wood, WorldYield::People}) refreshCollect(yield);
  }

  // The city's own level picks the row, and the two extra lines show how people and store grow
  // with it, beside the cost that the shared panel shows.
  void refreshUpgrade() {
    const int level = domain().MainCity.Level;
    showWorldUpgrade(at("pageUpgrade"), level, mxWorldMainCityTable, GS_World_MainCityUpgrade_Req);
    for (const auto& [line, field] :
         {std::pair{"lbDetail4", &WorldLandRow::people}, {"lbDetail5", &WorldLandRow::store}})
      at<Label>(line).setText(growthText(mxWorldMainCityTable, level, field));
  }

  void refreshTech(int tech) {
    Node& cell = at("tech" + numText(tech));
    const int level = domain().getLevelByTechId(tech);
    // Either row may be missing: now when nothing is in the table for this level, next when the
    // tech is at its top.
    const WorldTechRow *const now = mxWorldTechTable.getRecord(tech, level), *const next = mxWorldTechTable.getRecord(
                                                                                 tech, level + 1);
    cell.at<Label>("lbLevel").setText(text(10014, level));
    // Without a next row the gain stays as it is and no arrow appears. Going from 5 to 8 percent
    // reads "+5% → +8%", a tech at its top with 8 reads "+8%", and a first step to 5 reads "+0% →
    // +5%". If there is no gain now or next, the line is empty.
    const int brings = now ? now->percent : 0, willBring = next ? next->percent : brings;
    cell.at<Label>("lbValue").setText(
        willBring == 0 ? "" : fillText("+%d%%", brings) + (willBring != brings ? fillText(" → +%d%%", willBring) : ""));
    auto& study = cell.at<Button>("btnTouch");
    study.setTitle(next ? formatMoney(next->costFood) : text(10598));
    // The test of next must come first, because the cost is read through it. A tech can't pass the
    // main city: with the city at level 3, a tech at 2 may be raised and one at 3 may not.
    study.setEnabled(next && level < domain().MainCity.Level && domain().Resource.Food >= next->costFood);
  }

  // What waits is reckoned up to the server's time and not the device's. The button needs both
  // something waiting and room to put it: with 120 waiting and a full store it stays disabled.
  void refreshCollect(WorldYield yield) {
    Node& cell = at("collect" + numText(int(yield) + 1));
    const int waiting = domain().waiting(yield, serverTime());
    cell.at<Label>("lbLevel").setText(formatMoney(domain().perHour(yield)) + "/h");
    cell.at<Label>("lbValue").setText("+" + formatMoney(waiting));
    cell.at<Button>("btnTouch").setEnabled(waiting > 0 && domain().roomFor(yield) > 0);
  }

  WorldPurse purse_{at("moneybar")};
};

class qnWorldMainWnd : public Wnd<qnWorldMainWnd, WorldHallWnd> {
 public:
  static constexpr WndTraits traits{.layout = "world_main", .keep = ERetainLevel::Lv2, .full = true};
};

class qnWorldMarketWnd : public Wnd<qnWorldMarketWnd, WorldHallWnd> {
 public:
  static constexpr WndTraits traits{.layout = "world_market", .keep = ERetainLevel::Lv2, .full = true};
};

void showWorldMainWnd() { openWnd<qnWorldMainWnd>(); }
void showWorldMarketWnd() { openWnd<qnWorldMarketWnd>(); }
