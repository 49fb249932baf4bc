/*
 * Draws the goods of a shop into the cells that the layout already holds. showBloodyShop pairs
 * places with goods in order, decides which cells show and hands each of those to showOpenGood or
 * showClosedPlace. These fill the cell and set its tap: an open good calls the view's choose, a
 * closed place puts a question before the request to open it.
 */
#include "gamelogic/bloody/shop.h"

#include <set>

#include "engine/button.h"
#include "gamebase/color.h"
#include "gamecore/contests/bloody_tables.h"
#include "gamecore/equip/talisman_tables.h"
#include "gamecore/hero/hero_table.h"
#include "gamecore/icons.h"
#include "gamecore/main_scene.h"
#include "gamelogic/bloody/msg_bloody.h"
#include "gamelogic/bloody/parts.h"
#include "gamelogic/common/attempt.h"

namespace {
void showGoodsPrice(Node& cell, std::string_view money, int price, bool canPay) {
  cell.at<Sprite>("money").swapPicture(money);
  cell.at<Label>("lbCost").setText(numText(price));
  cell.at<Label>("lbCost").setFill(canPay ? FONT_COLOR_WHITE : FONT_COLOR_RED);
}

void showClosedPlace(Button& cell, int index) {
  const auto& places = kBloodyBaseTable->shop.slot;
  // The index counts from 1, so 1 reads places[0]. One outside the table gives a default Slot
  // instead of a read past the end.
  const BloodyBase::Slot place =
      index >= 1 && index <= std::ssize(places) ? places[size_t(index) - 1] : BloodyBase::Slot();
  cell.at<Label>("lbWins").setText(numText(place.activeWin));
  showGoodsPrice(cell, "kit/money/diamond", place.activeCost, affordDiamonds(place.activeCost).holds);
  cell.onTap([place, index] {
    showMessageBoxWnd(text(11552, place.activeWin, place.activeCost), [index] { GS_Bloody_ShopSlotActive_Req(index); });
  });
}

void showOpenGood(Button& cell, const BloodyGood& good, const BloodyShopView& view) {
  const bool isHero = good.Type == EBloodyShopSlotType::Hero;
  const HeroRow* const hero = isHero ? mxHeroTable.getRecord(good.Tid) : nullptr;
  // A hero of rarity 3 takes slot_5 and frame_5; an ability, or a hero without a row, takes 1.
  const std::string quality = numText(hero ? hero->rarity + 2 : 1);
  cell.at<Sprite>("slot").swapPicture("kit/slot_" + quality);
  cell.at<Sprite>("frame").swapPicture("kit/frame_" + quality);
  cell.at("face").visible = cell.at("stars").visible = isHero;
  cell.at("ability").visible = !isHero;
  cell.at("arms").visible = hero != nullptr;
  cell.at("target").visible = isHero && view.team.find(good.Tid);
  cell.at<Label>("lbStars").setText(numText(good.Star));
  if (isHero)
    cell.at<Sprite>("face").swapPicture(getHeroIconPath(good.Tid));
  else if (const TalismanAbilityRow* const ability = mxTalismanAbilityTable.getRecord(good.Tid))
    cell.at<Sprite>("ability").swapPicture(ability->icon);
  if (hero) cell.at<Sprite>("arms").swapPicture(getHeroArmsIconPath(hero->armsType, hero->rarity + 1));
  showGoodsPrice(cell, kFoodPicture, good.Food, good.Food <= view.food);
  cell.touchable = view.choose != nullptr;  // the rules show goods, too
  // Calling an empty choose would throw std::bad_function_call, so the line above must keep such a
  // cell from being touched. Both values are copied, because the tap comes after this call has
  // returned.
  cell.onTap([good, choose = view.choose] { choose(good); });
}
}  // namespace

// Matches by position and not by Index, so the goods must come in the order of the places. Cells
// beyond the last good stay hidden.
void showBloodyShop(Node& shop, const std::vector<BloodyGood>& goods, const BloodyShopView& view) {
  // insert reports true for the first closed good of a type and false after that. If goods 4, 5
  // and 6 are closed, two heroes and an ability, then 4 and 6 show; 5 still uses up its cell.
  std::set<int> closedKinds;
  auto good = goods.begin();
  for (const auto& place : shop.children()) {
    auto& cell = place->at<Button>("btnGood");
    cell.visible = false;
    if (good == goods.end()) continue;
    const BloodyGood& shown = *good++;
    const bool isOpen = shown.Active == ETrueORFalse::True;
    // An open place always shows: the player may have paid for it.
    cell.visible = isOpen ? shown.Tid != 0 : closedKinds.insert(shown.Type).second;
    if (!cell.visible) continue;
    // Must run before showOpenGood, which narrows arms, stars and target again to what the good
    // has.
    for (const char* part : {"open", "arms", "stars", "target"}) cell.at(part).visible = isOpen;
    cell.at("closed").visible = !isOpen;
    cell.at("locked").visible = shown.Lock == ETrueORFalse::True;
    cell.at("pick").visible = shown.Index == view.picked;
    isOpen ? showOpenGood(cell, shown, view) : showClosedPlace(cell, shown.Index);
  }
}
