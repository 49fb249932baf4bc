// What the next levels will open, and what they give.
#include <algorithm>

#include "engine/list_view.h"
#include "engine/progress_bar.h"
#include "gamebase/award.h"
#include "gamebase/base_wnd.h"
#include "gamebase/count_text.h"
#include "gamebase/slots.h"
#include "gamecore/hero/hero_avatar.h"
#include "gamecore/player/function_unlock.h"
#include "gamecore/player/game_data.h"
#include "gamecore/player/player_levels.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/common/item.h"
#include "gamelogic/common/money_item.h"
#include "gamelogic/common/row_ground.h"
#include "gamelogic/main/screens.h"
#include "gamelogic/sources/screens.h"

namespace {
constexpr size_t kRows = 10;

bool isTaken(const FunctionRow* func) { return g_Self->isFuncAwardGetted(func->id); }

// The functions to come, and before them as many of those taken as there is room for: one at least.
std::vector<const FunctionRow*> listedFunctions() {
  // Say there are 15 functions, 12 of them taken: toCome starts at 9, the other 3 fit, and cutting
  // the first 5 leaves 7 taken and 3 to come. With 1 taken and 20 to come the list holds 1 and 9,
  // with none taken 10 to come.
  const std::vector<const FunctionRow*> all = mxFunctionUnlockTable.levelRecords();
  size_t toCome = std::ranges::any_of(all, isTaken) ? kRows - 1 : kRows;
  std::vector<const FunctionRow*> listed;
  for (const FunctionRow* func : all) {
    if (!isTaken(func)) {
      // A function that is never announced is left out only until it is taken. The loop goes on
      // when the room is used up, so that taken ones further down still get in.
      if (func->showTime == EFunShowTime::NoTip || toCome == 0) continue;
      --toCome;
    }
    listed.push_back(func);
  }
  if (listed.size() > kRows) listed.erase(listed.begin(), listed.end() - kRows);
  return listed;
}

void showFunction(Box& row, const FunctionRow& func) {
  row.setGround(rowGround(isTaken(&func)));
  row.at<Label>("lbLevel").setText(text(10014, func.unlockVal));
  row.at<Label>("lbName").setText(func.name);
  fillSlots(row.at("awards"), func.awardList, [&](Node& slot, const Award& award) {
    qnItem item(slot.at("item"));
    item.refreshAward(award);
    item.setGray(isTaken(&func));
    slot.at("taken").visible = isTaken(&func);
  });
}
}  // namespace

class qnNewFuncListWnd : public Wnd<qnNewFuncListWnd> {
 public:
  static constexpr WndTraits traits{.layout = "newfunclist", .keep = ERetainLevel::Lv2, .full = true};

  qnNewFuncListWnd() {
    button("btnLevelUp", [this] {
      const Award needed = coins(EMoneyType::RoleExp, needExp_);
      showGetWayWnd(needed.type, needed.id, needed.count);
    });
    whileShown({Event_GS_Func_UnlockAward_Ack, Event_Update_Data}, [this] { refreshList(); });
  }

  void refresh() {
    refreshDetail();
    refreshList();
    // A function whose level has been reached is offered on top of the list at once; from there
    // its own window leads on to the next.
    const FunctionRow* const next = mxFunctionUnlockTable.getNextFunction();
    if (next && g_Self->getLevel() >= next->unlockVal) showNewFuncWnd(next);
  }
  void onRestoreRender() override { refresh(); }

 private:
  // No position is below 0, so the next refreshList scrolls even if nothing has been taken since
  // the last showing.
  void onShow() override { taken_ = -1; }

  void refreshDetail() {
    const int level = g_Self->getLevel(), head = g_Self->getHeadId();
    avatar_.refresh(head % 100 == 0 ? head / 100 : head);  // a hundredfold: the same figure's large picture
    at<Label>("lbOwnLevel").setText(text(10014, level));
    const long long exp = g_GameData->RoleCommonInfo->RoleExp, need = mxPlayerUpgradeTable.getExpNeed(level);
    const bool isTop = level >= MAX_ROLE_LEVEL;
    // The button reads this when it is tapped: with 300 of 1000 gained it asks for the missing
    // 700, at the top level for 0.
    needExp_ = isTop ? 0 : need - exp;
    at<Label>("lbExp").setText(isTop ? foramatCurrency(exp) : outOf(foramatCurrency(exp), foramatCurrency(need)));
    at<ProgressBar>("barExp").setPercentage(std::min(mxPlayerUpgradeTable.getExpPercent(level, exp), 99.9f));
  }

  void refreshList() {
    const std::vector<const FunctionRow*> listed = listedFunctions();
    list_.fill(listed, [](Box& row, const FunctionRow* func) { showFunction(row, *func); });
    // Searching from the end finds the place just behind the last taken function: if that one has
    // index 3, rend is 4 steps away and taken is 4. With none taken it is 0.
    const auto lastTaken = std::find_if(listed.rbegin(), listed.rend(), isTaken);
    const auto taken = int(listed.rend() - lastTaken);
    // A refill that leaves this place unchanged ends here, so data events don't pull the list away
    // from where the player has scrolled it.
    if (std::exchange(taken_, taken) == taken) return;
    settle();
    // Goes to the first function behind the last taken one; with all 10 taken the limit turns 10
    // into 9, the last cell.
    list_.scrollToCell(std::min(taken, list_.count() - 1));
  }

  ListView& list_ = at<ListView>("list");
  mxHeroAvatar& avatar_ = at("avatar").add(createHeroAvatar());
  mxMoneyPanel money_{at("moneyPanel"), {EMoneyType::Diamond, EMoneyType::Tili}};
  long long needExp_ = 0;
  int taken_ = -1;  // functions, when the list last moved by itself
};

void showNewFuncListWnd() { openWnd<qnNewFuncListWnd>(); }
