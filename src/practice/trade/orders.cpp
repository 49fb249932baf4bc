// Purchases for real money. Nothing is charged here, and any proof of a store is believed. What is paid waits in the
// saved game until the client has fetched it, once.
#include "practice/trade/orders.h"

#include <algorithm>

#include "engine/lists.h"
#include "gamebase/award.h"
#include "gamecore/trade/vip_handler.h"
#include "gamecore/trade/vip_tables.h"
#include "practice/rules.h"
#include "practice/social/mail.h"

namespace {
ENUM(EOrderState, Ordered, Paid, Delivered);
struct PlayerOrders {
  static constexpr std::string_view kName = "orders";
  struct Order {
    std::string id;
    int goodsId{}, state{};
    double time{};
    std::vector<Award> contents;  // as they were offered to him; nothing for what can't be counted
    std::string mailedFrom{};     // set when its offer ended: settleOrders
    FIELDS(id, goodsId, state, time, contents, mailedFrom)
  };
  std::vector<Order> list;  // the oldest first
  FIELDS(list)
};
using Order = PlayerOrders::Order;
constexpr size_t kOrdersKept = 50;                 // and all that are paid and not delivered, or may still be paid
constexpr double kMayBePaid = 8 * kSecondsPerDay;  // a bank or a parent takes days
constexpr int kUnpaidAllowed = 200;                // within those days; nobody changes his mind that often

bool isOutdated(const Order& order) { return calendarTime() - order.time >= kMayBePaid; }

// What was delivered goes first.
void makeRoom(std::vector<Order>& orders) {
  while (orders.size() >= kOrdersKept) {
    auto oldest = std::ranges::find(orders, EOrderState::Delivered, &Order::state);
    if (oldest == orders.end())
      oldest = std::ranges::find_if(
          orders, [](const Order& order) { return order.state == EOrderState::Ordered && isOutdated(order); });
    if (oldest == orders.end()) return;
    orders.erase(oldest);
  }
}

const Sale* saleOf(World& world, Player& player, int goodsId) {
  for (const Feature* feature : features)
    for (const Sale& sale : feature->sales)
      if (sale.isOffered(world, player, goodsId)) return &sale;
  return nullptr;
}

std::vector<Award> contentsOf(World& world, Player& player, const Sale* sale, int goodsId) {
  if (sale && sale->contents) return sale->contents(world, player, goodsId);
  const std::span<const Award> listed = mxVipShopTable.getGoodsAwardList(goodsId);
  return {listed.begin(), listed.end()};
}

struct OrderReq {
  int GoodsId{};
  FIELDS(GoodsId)
};
json::object createOrder(World& world, Player& player, const OrderReq& request) {
  const double price = mxVipShopTable.getVipPrice(request.GoodsId).dollars;
  refuseIf(price <= 0, ERefusal::IllegalRequest);
  const Sale* const sale = saleOf(world, player, request.GoodsId);
  refuseIf(!sale, ERefusal::SoldOut);
  std::vector<Order>& orders = player.state<PlayerOrders>().list;
  makeRoom(orders);
  refuseIf(std::ranges::count(orders, EOrderState::Ordered, &Order::state) >= kUnpaidAllowed, ERefusal::NoAttempts);
  const double now = std::floor(calendarTime());
  orders.push_back({numText(world.nextId("order")), request.GoodsId, EOrderState::Ordered, now,
                    contentsOf(world, player, sale, request.GoodsId)});
  return {
      {"OrderId", orders.back().id}, {"GoodsId", request.GoodsId}, {"OrderTm", now}, {"Price", price}, {"Verify", ""}};
}

// A proof that comes again is confirmed again, so that the device forgets it, and brings nothing more.
int acceptProof(Player& player, const std::string& orderId, std::optional<int> goodsId) {
  std::vector<Order>& orders = player.state<PlayerOrders>().list;
  const auto order = findIn(orders, orderId, &Order::id);
  if (!order || order->goodsId != goodsId.value_or(order->goodsId)) return ERefusal::IllegalRequest;
  if (order->state == EOrderState::Ordered) order->state = EOrderState::Paid;
  return RET_OK;
}

struct ProofReq {
  std::string OrderId, Data;
  int GoodsId{};
  FIELDS(OrderId, Data, GoodsId)
};
json::object verifyOrder(Player& player, const ProofReq& proof) {
  const int verdict = proof.Data.empty() ? ERefusal::IllegalRequest : acceptProof(player, proof.OrderId, proof.GoodsId);
  return {{"Ret", verdict}, {"OrderId", proof.OrderId}};
}
json::object verifyOrderById(Player& player, const ProofReq& proof) {
  return {{"Ret", acceptProof(player, proof.Data, {})}, {"SDKOrderId", proof.Data}};
}

void gainVipExp(Player& player, int gained) {
  VipExpInfo& exp = player.data.VipExpInfo.edit();
  int& level = player.data.RoleBaseInfo.edit().VipLevel;
  for (exp.VipExp += gained; exp.NextExp > 0 && exp.VipExp >= exp.NextExp;) {
    const VipRow* const next = mxVipTable.getRecord(++level + 1);
    exp.NextExp = next ? next->exp : 0;
  }
  player.did(ETaskType::VipExp, gained);
}

void deliverOrder(World& world, Player& player, const Order& order) {
  const int goodsId = order.goodsId, worth = mxVipShopTable.getVipExp(goodsId);  // in diamonds, too
  const Sale* const sale = saleOf(world, player, goodsId);
  std::vector<Award> contents = contentsOf(world, player, sale, goodsId);
  // The offer may have ended while he was paying, or another one come in its place: he gets what he ordered.
  const bool isSame = order.contents.empty() || order.contents == contents;
  if (!order.mailedFrom.empty()) {
    mailLeftovers(world, player.id(), order.mailedFrom, order.contents);
  } else if (sale && isSame) {
    sale->deliver(world, player, goodsId);
    if (!sale->sync.empty()) world.sync(player.id(), sale->sync);
  } else {
    if (!order.contents.empty()) contents = order.contents;
    player.award(contents.empty() ? std::vector{diamonds(worth)} : contents);
  }
  gainVipExp(player, worth);
  player.did(ETaskType::Recharge, worth, goodsId);
}

json::object deliverOrders(World& world, Player& player) {
  bool any = false;
  for (Order& order : player.state<PlayerOrders>().list) {
    if (order.state != EOrderState::Paid) continue;
    order.state = EOrderState::Delivered;
    deliverOrder(world, player, order);
    any = true;
  }
  // He may have been told twice: he is not thanked twice.
  return any ? json::object() : answerAs("GS_Pay_VipShopInfo_Ack", {});
}

// Also when he enters the game again.
void callForDelivery(World& world, Player& player) {
  if (contains(std::as_const(player).state<PlayerOrders>().list, EOrderState::Paid, &Order::state))
    world.sync(player.id(), "GS_Pay_SuccessOrder_Req");
}
}  // namespace

void settleOrders(Player& player, int goodsId, const std::string& from, const std::vector<Award>& contents) {
  if (contents.empty()) return;
  for (Order& order : player.state<PlayerOrders>().list) {
    if (order.goodsId != goodsId || order.state == EOrderState::Delivered || !order.mailedFrom.empty()) continue;
    order.contents = contents;
    order.mailedFrom = from;
  }
}

extern const Feature ordersFeature{.rules = {{"PS_Pay_CreateOrder_Req", rule(createOrder)},
                                             {"PS_Pay_VerifyOrder_Req", rule(verifyOrder)},
                                             {"PS_Pay_VerifyOrderV2_Req", rule(verifyOrderById)},
                                             {"GS_Pay_SuccessOrder_Req", rule(deliverOrders), {"VipShopInfo"}},
                                             {"GS_Pay_VipShopInfo_Req", {}, {"VipShopInfo"}}},
                                   .review = callForDelivery};
