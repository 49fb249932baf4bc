// The smithy of the world map: its slots, its level, its recipes, and the casting of one.
#include "engine/list_view.h"
#include "engine/progress_bar.h"
#include "gamebase/base_wnd.h"
#include "gamebase/count_stepper.h"
#include "gamebase/count_text.h"
#include "gamebase/slots.h"
#include "gamebase/time_text.h"
#include "gamecore/player/data_change.h"
#include "gamecore/player/self_role.h"
#include "gamecore/player/time_handler.h"
#include "gamelogic/common/costs.h"
#include "gamelogic/common/item.h"
#include "gamelogic/world_map/msg_world_map.h"
#include "gamelogic/world_map/parts.h"
#include "gamelogic/world_map/screens.h"

namespace {
// Draws the smithy's windows from domain().SmithyInfo and the smithy tables, and sends the
// player's orders as requests. The full windows derive from WorldSmithyPage, whose refresh renews
// the purse and then calls the window's own fill; the server's answers run the same path, so the
// windows show a change only once the shared info has it. The slots lead to the list of recipes,
// and a recipe leads to its casting or, while it is locked, to the small window that asks to
// unlock it.
void showSmithyLevel(Node& header) {
  const WorldSmithyInfo& smithy = domain().SmithyInfo;
  const WorldSmithyRow* const next =
      smithy.Level < smithy.maxLevel ? mxWorldSmithyTable.getRecord(smithy.Level + 1) : nullptr;
  // Without a next level, or with one that asks for no exp, the bar counts as full. 30 exp of 120
  // give 25 percent; a full bar is held at 99.99 below.
  const float percent = next && next->exp > 0 ? 100.f * float(smithy.exp) / float(next->exp) : 100;
  header.at<Label>("lbLevel").setText(text(10014, smithy.Level));
  header.at<ProgressBar>("barExp").setPercentage(std::min(percent, 99.99f));
  header.at<Label>("lbExp").setText(next ? outOf(smithy.exp, next->exp) : text(10598));
  header.at<Button>("btnUp").onTap(showWorldSmithyUpWnd);
}

void showProduct(Node& place, const Award& product, AwardLook look = {}) {
  qnItem item(place);
  item.refreshAward(product, look);
  item.setNeedTip(false);
}
}  // namespace

// What its full windows have in common: the stock above, and a new look after every answer.
class WorldSmithyPage : public mxBaseWnd {
 public:
  void refresh() {
    purse_.refresh();
    fill();
  }

 protected:
  WorldSmithyPage(std::string winName, const WndTraits& traits) : mxBaseWnd(std::move(winName), traits) {
    whileShown({Event_WorldSmithy_Upgrade_Ack, Event_WorldSmithy_Ack}, [this] { refresh(); });
  }
  // Runs again on each refresh, so it has to redraw a window that is already filled.
  virtual void fill() = 0;

 private:
  WorldPurse purse_{at("moneybar")};
};

class qnWorldSmithyWnd : public Wnd<qnWorldSmithyWnd, WorldSmithyPage> {
 public:
  static constexpr WndTraits traits{.layout = "world_smithy", .keep = ERetainLevel::Lv2, .full = true};
  // The time left and the price of hurrying follow serverTime(), so the cells are drawn again
  // although no answer has come.
  void onSecond() override { slots_.refresh(); }

 private:
  void fill() override {
    showSmithyLevel(at("header"));
    std::vector<int> slots;
    // The list has a place for each slot that any level offers, the locked ones included: slot
    // counts of 1, 2 and 4 in the table give the places 1, 2, 3, 4.
    for (const WorldSmithyRow& level : mxWorldSmithyTable.records)
      while (int(slots.size()) < level.slot) slots.push_back(int(slots.size()) + 1);
    slots_.fill(slots, [](Node& cell, int index) { fillSlot(cell, index); });
  }

  static void fillSlot(Node& cell, int index) {
    const int unlock = mxWorldSmithyTable.getIndexUnlockLv(index);
    const bool isLocked = domain().SmithyInfo.Level < unlock;
    // A locked slot is given no cast, so exactly one of the three parts below is visible.
    const WorldCast* const cast = isLocked ? nullptr : domain().getWorldSmithyCastInfo(index);
    cell.at("locked").visible = isLocked;
    cell.at("empty").visible = !isLocked && !cast;
    cell.at("inUse").visible = cast != nullptr;
    cell.at<Label>("lbUnlock").setText(text(10014, unlock));
    cell.at<Button>("btnAddCast").onTap(showWorldSmithyCraftListWnd);
    if (cast) fillCast(cell, *cast);
  }

  static void fillCast(Node& cell, const WorldCast& cast) {
    const WorldSmithyCastRow* const recipe = mxWorldSmithyCastTable.getRecord(cast.CraftId);
    cell.at("product").visible = recipe != nullptr;
    // The recipe's award is for one casting: 5 pieces with a Count of 3 show as 15.
    if (recipe)
      showProduct(cell.at("product"), {recipe->award.type, recipe->award.id, recipe->award.count * cast.Count});
    const double now = serverTime();
    const bool isDone = cast.EndTm <= now;
    // Once EndTm has passed the difference is negative, so the label stops at zero.
    cell.at<Label>("lbTime").setText(SprintfHHMMSSNo24(std::max(cast.EndTm - now, 0.0)));
    markPrice(cell.at<Label>("lbPrice"), diamonds(cast.priceOfHurry(now)));
    cell.at("running").visible = !isDone;
    cell.at("btnTake").visible = isDone;
    const std::pair<const char*, void (*)(int)> ways[]{{"btnTake", GS_WorldSmithy_CastComplete_Req},
                                                       {"btnHurry", GS_WorldSmithy_CastSpeed_Req},
                                                       {"btnCancel", GS_WorldSmithy_CastCancel_Req}};
    // The index is copied, so that the buttons keep no reference to a cast that belongs to
    // domain().
    for (const auto& [button, send] : ways) cell.at<Button>(button).onTap([send, index = cast.Index] { send(index); });
  }

  ListView& slots_ = at<ListView>("listCast");
};

class qnWorldSmithyUpWnd : public Wnd<qnWorldSmithyUpWnd, WorldSmithyPage> {
 public:
  static constexpr WndTraits traits{.layout = "world_smithyup", .keep = ERetainLevel::Lv2, .full = true};

 private:
  void fill() override {
    const int level = domain().SmithyInfo.Level;
    // Where the next level has another number of slots both are shown, as in "2 → 3"; otherwise
    // only the present one.
    at<Label>("lbGrowth").setText(growthText(mxWorldSmithyTable, level, &WorldSmithyRow::slot));
    showWorldUpgrade(at("pageUpgrade"), level, mxWorldSmithyTable, GS_WorldSmithy_Upgrade_Req);
  }
};

class qnWorldSmithyCraftListWnd : public Wnd<qnWorldSmithyCraftListWnd, WorldSmithyPage> {
 public:
  static constexpr WndTraits traits{.layout = "world_smithycraftlist", .keep = ERetainLevel::Lv2, .full = true};

 private:
  // The title of a level, or some of its recipes.
  struct Row {
    int level;
    // Empty in a title row; fill tells the two kinds of row apart by this alone.
    std::vector<const WorldSmithyCastRow*> recipes{};
  };

  // Sorts the recipes under their smithy level. The map puts the levels in ascending order
  // whatever the table's order is, while recipes of one level keep the table's order. Each level
  // gives a title and then rows of at most five: 7 recipes become a title, a row of 5 and a row of
  // 2.
  static std::vector<Row> rows() {
    constexpr size_t abreast = 5;
    // The pointers lead into the table's own records, which have to outlive the rows.
    std::map<int, std::vector<const WorldSmithyCastRow*>> castLvList;
    for (const WorldSmithyCastRow& recipe : mxWorldSmithyCastTable.records)
      castLvList[recipe.smithyLvl].push_back(&recipe);
    std::vector<Row> rows;
    for (const auto& [level, recipes] : castLvList) {
      rows.push_back({level});
      for (size_t i = 0; i < recipes.size(); ++i) {
        // Index 0 begins a row too, which keeps the first recipes out of the title row.
        if (i % abreast == 0) rows.push_back({level});
        rows.back().recipes.push_back(recipes[i]);
      }
    }
    return rows;
  }

  void fill() override {
    at<ListView>("listCraft").fill(rows(), [](Node& cell, const Row& row) {
      cell.at("heading").visible = row.recipes.empty();
      cell.at("cells").visible = !row.recipes.empty();
      cell.at("headingMark").visible = false;
      cell.at<Label>("lbHeading").setText(text(10014, row.level));
      fillSlots(cell.at("cells"), row.recipes, fillRecipe);
    });
  }

  static void fillRecipe(Node& slot, const WorldSmithyCastRow* recipe) {
    const bool isKnown = domain().bWorldSmithyCraftIdUnlock(recipe->id);
    slot.name = "recipe" + numText(recipe->id);
    slot.at("spriteLock").visible = !isKnown;
    qnItem item(slot.at("product"));
    item.refreshAward(recipe->award);
    // Where the tap leads is settled when the slot is drawn, so the list must be drawn again after
    // a recipe has been unlocked.
    item.onTap([isKnown, id = recipe->id] { (isKnown ? showWorldSmithyCastWnd : showWorldSmithytCraftActiveWnd)(id); });
  }
};

class qnWorldSmithytCraftActiveWnd : public Wnd<qnWorldSmithytCraftActiveWnd> {
 public:
  static constexpr WndTraits traits{.layout = "world_smithycraftActive", .keep = ERetainLevel::Lv2, .popIn = true};

  qnWorldSmithytCraftActiveWnd() {
    button("btnActive", [this] {
      hide();
      GS_WorldSmithy_CraftActive_Req(plan_);
    });
    whileShown({Event_Update_Data}, [this] { showPlan(); });
  }

  void refresh(const WorldSmithyCastRow& recipe) {
    // Set before showPlan, which takes the price from it.
    plan_ = recipe.propsId;
    showProduct(at("product"), recipe.award);
    showPlan();
  }

 private:
  void showPlan() { showPrice(at("price"), {EResourceType::Props, plan_, 1}); }

  int plan_ = 0;  // the props that teach it
};

class qnWorldSmithyCastWnd : public Wnd<qnWorldSmithyCastWnd, WorldSmithyPage> {
 public:
  static constexpr WndTraits traits{.layout = "world_smithycast", .keep = ERetainLevel::Lv2, .full = true};

  qnWorldSmithyCastWnd() {
    button("btnCast", [this] { GS_WorldSmithy_Cast_Req(castInfo_->id, count_.count()); });
    // Renews only the limit. Calling fill here would put the player's count back to 1.
    whileShown({Event_Update_Data}, [this] { showStock(); });
  }
  void refresh(const WorldSmithyCastRow& recipe) {
    // The base's refresh calls fill, which reads castInfo_, so the recipe has to be set first.
    castInfo_ = &recipe;
    WorldSmithyPage::refresh();
  }

 private:
  void fill() override {
    showSmithyLevel(at("header"));
    showProduct(at("product"), castInfo_->award, {.name = true, .count = false});
    showStock();
    count_.choose(1);
  }
  void showStock() { count_.limit(mostCasts(costsOfOne())); }

  // The first three costs at most, for a single casting. The limit and the display both start from
  // here and so count the same costs. It is a copy, which showWork can multiply without changing
  // the table.
  std::vector<Award> costsOfOne() const {
    std::vector<Award> costs = castInfo_->costList;
    costs.resize(std::min<size_t>(costs.size(), 3));
    return costs;
  }

  // Scales the time and the costs by the chosen count: with 3 chosen, an hour of 2 is shown as 6
  // and a cost of 10 as 30.
  void showWork() {
    at<Label>("lbTime").setText(text(10614, castInfo_->hour * count_.count()));
    std::vector<Award> costs = costsOfOne();
    for (Award& cost : costs) cost.count *= count_.count();
    showCosts(at("costs"), costs, false);
  }

  // The scarcest cost decides: a stock of 250 at 100 each and one of 90 at 20 each allow 2.5 and
  // 4.5 castings, which gives 2. Costs of zero or less are passed over, so nothing is divided by
  // zero, and without any cost left the result is 1. It is also 1 when the stock is too small for
  // one casting, so the result doesn't prove that the player can pay.
  static int mostCasts(const std::vector<Award>& costs) {
    constexpr double unbounded = 999'999;
    double most = unbounded;
    for (const Award& cost : costs)
      if (cost.count > 0)
        most = std::min(most, double(g_Self->kDataChange->getResourceByType(cost.type, cost.id)) / cost.count);
    return most == unbounded ? 1 : std::max(1, int(most));
  }

  // Null until refresh is given a recipe. The cast button, fill and the stepper's callback all
  // follow it without a check.
  const WorldSmithyCastRow* castInfo_ = nullptr;
  CountStepper count_{at("stepper"), [this] { showWork(); }, CountStepper::Kind::Ends};
};

void showWorldSmithyWnd() { openWnd<qnWorldSmithyWnd>(); }
void showWorldSmithyUpWnd() { openWnd<qnWorldSmithyUpWnd>(); }
void showWorldSmithyCraftListWnd() { openWnd<qnWorldSmithyCraftListWnd>(); }
void showWorldSmithytCraftActiveWnd(int craftId) {
  if (const auto* recipe = mxWorldSmithyCastTable.getRecord(craftId)) openWnd<qnWorldSmithytCraftActiveWnd>(*recipe);
}
void showWorldSmithyCastWnd(int craftId) {
  if (const auto* recipe = mxWorldSmithyCastTable.getRecord(craftId)) openWnd<qnWorldSmithyCastWnd>(*recipe);
}
