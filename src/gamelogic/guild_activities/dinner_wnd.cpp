// The guild's three meals of a day: Vigor for nothing, twice as much for diamonds, and dearer for who comes late.
#include "engine/label.h"
#include "engine/sprite.h"
#include "gamebase/base_wnd.h"
#include "gamebase/bubble.h"
#include "gamebase/slots.h"
#include "gamebase/time_text.h"
#include "gamecore/guild/legion_tables.h"
#include "gamecore/player/self_role.h"
#include "gamecore/player/set_handler.h"
#include "gamecore/player/time_handler.h"
#include "gamelogic/common/costs.h"
#include "gamelogic/common/money_item.h"
#include "gamelogic/common/row_ground.h"
#include "gamelogic/guild/msg_legion.h"
#include "gamelogic/guild/parts.h"
#include "gamelogic/guild_activities/screens.h"

namespace {
// The plain meal's Vigor comes from the row of the guild's present level, and 40 stands in when
// that level has no row. The paid offers show twice this figure.
int mealVigor() {
  const LegionLevelRow* const level = mxLegionLevelTable.getRecord(myLegionBase().Level);
  return level ? level->tili : 40;
}

// fillMeal() comes here on every refresh once a meal is over, so the isDue() check keeps the state
// from being set and refreshed for a meal that is not due.
void noteMealSeen(int meal) {
  if (!g_Self->kSetHandler->LegionParty.isDue(meal)) return;
  g_Self->kSetHandler->LegionParty.setSeen(meal);
  myLegion().refreshSetState();
}

void fillMealOffers(Node& cell, int meal) {
  const int price = kLegionBaseTable->dinner.diamondCost;
  cell.at<Label>("plain/lbVigor").setText("+" + numText(mealVigor()));
  for (const char* label : {"rich/lbVigor", "missed/lbVigor"})
    cell.at<Label>(label).setText("+" + numText(2 * mealVigor()));
  // With a diamondCost of 50 the meal in its time is marked 50 and the late one 100, while both
  // give the same doubled Vigor.
  markPrice(cell.at<Label>("btnEatRich/lbPrice"), diamonds(price));
  markPrice(cell.at<Label>("btnMakeUp/lbPrice"), diamonds(2 * price));
  cell.at<Button>("btnEat").onTap([meal] { GS_LegionAux_Dinner_Req(meal, 0); });
  // Both paid buttons send the same request. It carries only the meal and the kind of money, so
  // the doubled price of a late meal is nothing but a label here.
  for (const char* paid : {"btnEatRich", "btnMakeUp"})
    cell.at<Button>(paid).onTap([meal] { GS_LegionAux_Dinner_Req(meal, EMoneyType::Diamond); });
}

void fillMeal(Node& cell, const LegionMeal& meal) {
  const double now = serverTime();
  // The index picks the picture and the name, so it is held to 1 to 3: meal 1 reads text 10937 and
  // meal 3 text 10939.
  const int index = std::clamp(meal.Index, 1, 3);
  // Eaten outranks the clock. For a meal not eaten that runs from 100 to 200, 99 is waiting, 100
  // up to and including 200 is open, and anything later is missed.
  const bool isEaten = meal.isEaten(), isOver = meal.EndTm < now;
  const bool isWaiting = !isEaten && now < meal.StartTm, isOpen = !isEaten && !isOver && !isWaiting;
  cell.at<Box>("card").setGround(rowGround(isEaten, isOpen));
  cell.at<Sprite>("food").swapPicture("image/qn_legion/dinner/dinner_food" + numText(index) + ".png");
  cell.at<Label>("lbMeal").setText(text(10936 + index));
  cell.at("eaten").visible = isEaten;
  cell.at("waiting").visible = isWaiting;
  // Rounded up, so that 0.3 seconds before the start still reads as one second and not as zero.
  if (isWaiting) cell.at<Label>("lbTime").setText(SprintfHHMMSSNo24(std::ceil(meal.StartTm - now)));
  cell.at("missed").visible = !isEaten && isOver;
  cell.at("offers").visible = isOpen;
  auto& touch = cell.at<Button>("btnMeal");
  touch.visible = isEaten || isWaiting;
  touch.onTap([isEaten] { g_Bubble.bubbleInfo(text(isEaten ? 11083 : 11294)); });
  fillMealOffers(cell, index);
  // An eaten meal is noted here as well as a missed one, but not before its end.
  if (isOver) noteMealSeen(index);
}
}  // namespace

class qnLegionDinnerWnd : public Wnd<qnLegionDinnerWnd> {
 public:
  static constexpr WndTraits traits{.layout = "legion_dinner", .popIn = true};

  qnLegionDinnerWnd() {
    whileShown({Event_LegionDinner}, [this] { refresh(); });
  }

  void refresh() { fillSlots(at("meals"), myLegionInfo().DinnerList, fillMeal); }
  // A meal begins and ends under the player's eyes, and its price changes with that.
  void onSecond() override { refresh(); }

 private:
  mxMoneyPanel money_{at("money"), {EMoneyType::Diamond, EMoneyType::Tili}};
};

void showLegionDinner() { openWnd<qnLegionDinnerWnd>(); }
