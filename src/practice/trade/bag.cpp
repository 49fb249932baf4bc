// What can be done with things in the bag: sold, composed, opened, used; and money exchanged.
#include <algorithm>
#include <cmath>

#include "engine/lists.h"
#include "gamebase/award.h"
#include "gamecore/goods/item_tables.h"
#include "gamecore/goods/money_tables.h"
#include "gamecore/player/function_unlock.h"
#include "gamecore/player/look_tables.h"
#include "gamecore/trade/vip_tables.h"
#include "practice/luck.h"
#include "practice/owned.h"
#include "practice/rules.h"

namespace {
struct ItemReq {
  int TemplateId{};
  int Count{1};
  FIELDS(TemplateId, Count)
};

// ---- Selling and composing ----
struct SaleReq {
  std::vector<Award> SaleList;
  FIELDS(SaleList)
};
// Works for both kinds of row because each has sellMoney and sellPrice. A missing row and a price
// of 0 or less both mean that the thing can't be sold. Four pieces at 30 each bring 120 of the
// row's own kind of money.
template <class Row>
Award priceOf(const Row* row, double count) {
  refuseIf(!row || row->sellPrice <= 0, ERefusal::NotAllowed);
  return coins(row->sellMoney, row->sellPrice * count);
}
void sell(Player& player, const SaleReq& request) {
  // Prices are gathered here and given in one go after the loop, while each entry is paid for as
  // it is read. An id that is listed twice is therefore paid for twice.
  std::vector<Award> prices;
  for (const Award& sold : request.SaleList) {
    // Counts arrive as doubles, so 2.5 has to be refused as well as 0; 3 passes.
    refuseIf(sold.count < 1 || sold.count != std::floor(sold.count), ERefusal::IllegalRequest);
    // Must stand before the choice of table below, which looks up everything that isn't Props
    // among the items.
    refuseIf(sold.type != EResourceType::Props && sold.type != EResourceType::Item, ERefusal::NotAllowed);
    prices.push_back(sold.type == EResourceType::Props ? priceOf(mxPropsTable.getRecord(sold.id), sold.count)
                                                       : priceOf(mxItemTable.getRecord(sold.id), sold.count));
    player.pay({sold});
  }
  player.award(prices);
}

void composeItem(Player& player, const ItemReq& request) {
  const ItemRow* item = mxItemTable.getRecord(request.TemplateId);
  // Without the test for an empty recipe the loop below would take nothing, and the item would be
  // given for free.
  refuseIf(!item || item->itemCompose.empty() || request.Count < 1, ERefusal::IllegalRequest);
  // A part is an item id and the pieces that one composed item needs. With 20 pieces and a Count
  // of 3, 60 are taken. The product is made in doubles, so a large Count can't overflow an int.
  for (const std::vector<int>& part : item->itemCompose)
    player.pay({{EResourceType::Item, part[0], static_cast<double>(part[1]) * request.Count}});
  player.award({{EResourceType::Item, item->id, double(request.Count)}});
}

// ---- Boxes ----
const BoxRow& boxOf(int boxId, std::initializer_list<int> types) {
  // Each request names the types that it may open. A box whose choice is left to the player can't
  // be opened by way of the random draw, nor the other way round.
  const BoxRow* box = mxBoxTable.getRecord(boxId);
  refuseIf(!box || !contains(types, box->type), ERefusal::IllegalRequest);
  return *box;
}
void payBoxes(Player& player, const BoxRow& box, int boxes) {
  // The lower bound also catches openChosen when all its choices have a count of 0. The upper one
  // limits the draws of a single request.
  refuseIf(boxes < 1 || boxes > 100, ERefusal::IllegalRequest);
  // Only a ComposeBox is held in pieces. With a boxCost of 30, two boxes take 60 pieces, but the
  // task below still counts two.
  const int pieces = box.type == EBoxType::ComposeBox ? box.boxCost : 1;
  player.pay({{EResourceType::Box, box.id, static_cast<double>(pieces) * boxes}});
  player.did(ETaskType::OpenBox, boxes);
}
void openBoxes(Player& player, const ItemReq& request) {
  const BoxRow& box = boxOf(request.TemplateId, {EBoxType::RandBox, EBoxType::AwardBox, EBoxType::ComposeBox});
  payBoxes(player, box, request.Count);
  std::vector<Award> awards;
  for (int i = 0; i < request.Count; ++i) {
    // An AwardBox gives all of its rows, the other types one row drawn by weight, anew for each
    // box. Ten boxes with three rows make 30 awards in the first case and 10 in the second.
    if (box.type != EBoxType::AwardBox)
      awards.push_back(needRow(drawByWeight(mxRandBoxTable.getRecord(box.box))).award());
    else
      for (const RandBoxRow& row : mxRandBoxTable.getRecord(box.box)) awards.push_back(row.award());
  }
  player.needRoomFor(awards);
  player.award(mergeAwards(awards));
}

// The order of this list matters: openChosen takes places in it, counted from 1, and reads the
// same table rows.
json::object viewChoices(Player&, const ItemReq& request) {
  json::array choices;
  for (const RandBoxRow& row : mxRandBoxTable.getRecord(boxOf(request.TemplateId, {EBoxType::SelectBox}).box))
    choices.push_back(json::array{row.type, row.id, row.count});
  return {{"SelectList", std::move(choices)}};
}
struct ChoiceReq {
  int TemplateId{};
  std::vector<std::vector<int>> OpenList;  // place in the list of choices, and how often
  FIELDS(TemplateId, OpenList)
};
void openChosen(Player& player, const ChoiceReq& request) {
  std::vector<Award> awards;
  int boxes = 0;
  const BoxRow& box = boxOf(request.TemplateId, {EBoxType::SelectBox});
  const auto choices = mxRandBoxTable.getRecord(box.box);
  for (const std::vector<int>& choice : request.OpenList) {
    // Places start at 1, hence the lower bound here and the subtraction below. A negative count
    // must not pass: 5 of one choice and -4 of another would be paid for with a single box.
    refuseIf(choice.size() < 2 || choice[0] < 1 || choice[0] > static_cast<int>(choices.size()) || choice[1] < 0 ||
                 choice[1] > 100,
             ERefusal::IllegalRequest);
    if (choice[1] == 0) continue;  // chosen, and taken back
    Award award = choices[static_cast<size_t>(choice[0] - 1)].award();
    award.count *= choice[1];
    awards.push_back(award);
    boxes += choice[1];
  }
  // The number of boxes is known only after the loop: 2 of the first choice and 3 of the third
  // cost five boxes. Here payBoxes also holds the sum to 100, where the loop has limited single
  // choices.
  payBoxes(player, box, boxes);
  player.needRoomFor(awards);
  player.award(mergeAwards(awards));
}

// ---- Looks ----
template <class Row>
void unlockLook(Player& player, const Row* look, std::vector<int>& unlocked) {
  // Two ids are in play: the list of what is unlocked keeps the id of the look, while one piece of
  // its propsId is the price.
  refuseIf(!look, ERefusal::IllegalRequest);
  claimOnce(unlocked, look->id);
  player.pay({{EResourceType::Props, look->propsId, 1}});
}
// TemplateId is that of the thing in the bag, not of the frame, so the row is found by its props.
void unlockHeadFrame(Player& player, const ItemReq& request) {
  unlockLook(player, mxHeadFrameTable.getRecordByProps(request.TemplateId), player.data.HeadFrameList);
}
void unlockStyle(Player& player, const ItemReq& request) {
  unlockLook(player, mxPlayerStyleTable.getRecordByProps(request.TemplateId), player.data.PlayerStyleList);
}

// ---- Money ----
struct MoneyReq {
  int MoneyType{}, Count{1};
  FIELDS(MoneyType, Count)
};

// Now and then the golden touch gives many times as much.
int strikeOf(int moneyType) {
  if (moneyType != EMoneyType::Gold) return 1;
  const int luck = commonRandom().range(1, 100);
  // One roll decides: 1 gives ten times as much, 2 to 4 a second roll from 4 to 9, 5 to 10 three
  // times, 11 to 30 double, and all above just the plain amount.
  return luck == 1 ? 10 : luck <= 4 ? commonRandom().range(4, 9) : luck <= 10 ? 3 : luck <= 30 ? 2 : 1;
}

json::object exchange(Player& player, const MoneyReq& request) {
  const MoneyExchangeRow* row = mxMoneyExchangeTable.getRecord(request.MoneyType);
  refuseIf(!row || request.Count < 1 || (request.Count > 1 && row->batch != 1), ERefusal::IllegalRequest);
  // A reference into the saved list, so the addition further down is what counts against the
  // limit. A kind of money not yet exchanged today starts at 0.
  int& made = findOrAdd(player.data.ExchangeList, {request.MoneyType, 0}, &ExchangeInfo::MoneyType).Count;
  const int limit = mxVipTable.getExchangeLimit(player.data.RoleBaseInfo->VipLevel, request.MoneyType);
  // Compared with what is left rather than by adding Count to made, which could overflow. With a
  // limit of 10 and 8 made, 2 pass and 3 don't.
  refuseIf(request.Count > limit - made, ERefusal::NoAttempts);
  // The cost depends on how many were made before, so it has to be asked while made still has its
  // old value.
  const int price = mxMoneyExchangeTable.getMoneyTypeCostByCount(request.MoneyType, made, request.Count);
  player.pay({diamonds(price)});
  // One strike holds for the whole batch, and the client is told of it in the answer.
  const int strike = strikeOf(request.MoneyType);
  player.award({coins(request.MoneyType, double(row->count) * request.Count * strike)});
  made += request.Count;
  if (request.MoneyType == EMoneyType::Gold) player.did(ETaskType::ExchangeGold, request.Count);
  if (request.MoneyType == EMoneyType::Tili) player.did(ETaskType::ExchangeTili, request.Count);
  return {{"Strike", strike}};
}

// The first one of the day at half the price.
void buyAtDiscount(Player& player, const MoneyReq& request) {
  const int price = mxMoneyDiscountTable.getCostByMoneyType(request.MoneyType);
  refuseIf(price < 0 || request.Count < 1, ERefusal::IllegalRequest);
  auto& used = player.data.DiscountList;
  const bool isFirst = !contains(used, request.MoneyType, &DiscountInfo::MoneyType);
  // Half the price is taken off only when a single one is bought, and it is rounded down: at 25
  // the first costs 13. Two at once cost the full 50.
  const double cost = static_cast<double>(price) * request.Count - (isFirst && request.Count == 1 ? price / 2 : 0);
  player.pay({diamonds(cost)});
  player.award({coins(request.MoneyType, request.Count)});
  // Noted only when the discount was used, so buying several at once leaves it for later in the
  // day.
  if (isFirst && request.Count == 1) used.push_back({request.MoneyType, 1});
}

// ---- What the opening of a function gives, once ----
struct FuncReq {
  int FuncType{};
  FIELDS(FuncType)
};
void takeUnlockAward(Player& player, const FuncReq& request) {
  needOpen(player, static_cast<EFuncType>(request.FuncType));
  claimOnce(player.data.FuncAwardInfo.FuncList, request.FuncType);
  player.award(needRow(mxFunctionUnlockTable.getRecord(request.FuncType)).awardList);
}

// The entries are made again on demand, so empty lists are enough to give back the exchange limits
// and the half price.
void newDay(Player& player) {
  player.data.ExchangeList.clear();
  player.data.DiscountList.clear();
}
}  // namespace

// Random and compose boxes share one rule, since the type in the box's row, not the name of the
// request, decides what is paid and drawn.
extern const Feature bagFeature{.rules = {{"GS_Bag_ItemSale_Req", rule(sell)},
                                          {"GS_Bag_ItemCompose_Req", rule(composeItem)},
                                          {"GS_Bag_RandBoxOpen_Req", rule(openBoxes)},
                                          {"GS_Bag_ComposeBoxOpen_Req", rule(openBoxes)},
                                          {"GS_Bag_SelectBoxView_Req", rule(viewChoices)},
                                          {"GS_Bag_SelectBoxOpen_Req", rule(openChosen)},
                                          {"GS_Bag_HeadFrameActive_Req", rule(unlockHeadFrame), {"HeadFrameList"}},
                                          {"GS_Bag_PlayerStyleActive_Req", rule(unlockStyle), {"PlayerStyleList"}},
                                          {"GS_Exchange_Money_Req", rule(exchange), {"ExchangeList"}},
                                          {"GS_Exchange_Discount_Req", rule(buyAtDiscount), {"DiscountList"}},
                                          {"GS_Func_UnlockAward_Req", rule(takeUnlockAward), {"FuncAwardInfo"}}},
                                .newDay = newDay};
