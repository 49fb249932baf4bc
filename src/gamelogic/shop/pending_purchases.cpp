/*
 * Keeps each player's orders in a file of his own, named after his role id. Calls that know only
 * an order or a proof search the files of all players, change the one order and save its owner's
 * file. An order starts open, may be closed without payment, gets its proof in Data and ends as
 * confirmed. Confirmed orders stay for a while, so that a payment told again is recognised instead
 * of taking another order.
 */
#include "gamelogic/shop/pending_purchases.h"

#include <charconv>
#include <filesystem>
#include <functional>

#include "engine/encoding.h"
#include "engine/files.h"
#include "engine/lists.h"
#include "engine/number_text.h"
#include "engine/vital_files.h"
#include "gamebase/services.h"
#include "gamecore/player/game_data.h"
#include "gamecore/player/self_role.h"
#include "gamecore/player/time_handler.h"

namespace {
using Owned = mxChannelUtil_IosPayInfo::Owned;

constexpr std::string_view kFileEnd = "_iospayorders.txt";
constexpr double kUnpaidKept = 8 * 24 * 3600;
constexpr double kConfirmedKept = 90 * 24 * 3600.0;  // a store may tell a payment again

// The sign is stored with the order and computed anew by isUntouched(). Another way of joining or
// writing the numbers would make every order already on a device count as changed.
std::string purchaseSign(int goodsId, double price) {
  return getMd5(numText(goodsId) + "#" + numText(price) + "#" + g_Services.appsecret);
}

// The second field names the payment; the receipt behind it may be another one each time that it is told.
std::string_view paymentIn(std::string_view proof) { return proof.substr(0, proof.find(';', proof.find(';') + 1)); }

struct PlayersOrders {
  long long roleId{};
  std::vector<PendingPurchase> list;  // the newest first

  // The id is a number by now, whatever the server has sent: it can name no other folder.
  std::string path() const { return writableFolder() + numText(roleId) + std::string(kFileEnd); }
  std::string text() const { return list.empty() ? "[]" : toText(toJson(list)); }
  void save() const {
    if (!writeFile(path(), text())) writeLater(path(), text());  // until the disk has room again
  }
  PendingPurchase* find(const std::string& orderId) { return findIn(list, orderId, &PendingPurchase::OrderId); }
};

PlayersOrders ordersOf(long long roleId) {
  PlayersOrders orders{roleId, {}};
  orders.list = fromJson<std::vector<PendingPurchase>>(readKept(orders.path()));
  return orders;
}

std::vector<PlayersOrders> ordersOfAll() {
  std::vector<PlayersOrders> all;
  std::error_code error;
  for (const auto& entry : std::filesystem::directory_iterator(writableFolder(), error)) {
    const std::string name = entry.path().filename().string();
    long long roleId = 0;
    // For "42_iospayorders.txt" the number is 42 and the rest must be exactly kFileEnd, so other
    // files in the folder are passed over.
    const auto [end, fault] = std::from_chars(name.data(), name.data() + name.size(), roleId);
    if (fault == std::errc() && std::string_view(end) == kFileEnd) all.push_back(ordersOf(roleId));
  }
  return all;
}

// Stops at the first file that has the order; an unknown id changes nothing.
void changeOrder(const std::string& orderId, const std::function<void(PendingPurchase&)>& change) {
  for (PlayersOrders& orders : ordersOfAll())
    if (PendingPurchase* const order = orders.find(orderId)) {
      change(*order);
      return orders.save();
    }
}

void closeSheet(PendingPurchase& order) {
  if (order.isOpen()) order.State = EPurchaseState::Closed;
}

bool isOutdated(const PendingPurchase& order) {
  const double age = serverTime() - double(order.OrderTm);
  // A paid order that waits for confirmation is never too old. At 30 days a confirmed one stays,
  // while an unpaid one goes.
  return !order.isDue() && age >= (order.State == EPurchaseState::Confirmed ? kConfirmedKept : kUnpaidKept);
}

// The order of the highest rank above 0 takes the proof, the newest of equals.
std::optional<Owned> payBest(const std::string& proof, const std::function<int(const PendingPurchase&)>& rankOf) {
  // owner and best point into this list, so it must stay unchanged until the result has been
  // copied.
  std::vector<PlayersOrders> all = ordersOfAll();
  PlayersOrders* owner = nullptr;
  PendingPurchase* best = nullptr;
  std::pair<int, long long> highest;
  for (PlayersOrders& orders : all)
    for (PendingPurchase& order : orders.list) {
      // Rank counts before time: rank 2 from moment 100 beats rank 1 from moment 900.
      const std::pair rank(rankOf(order), order.OrderTm);
      if (rank.first <= 0 || (best && rank <= highest)) continue;
      owner = &orders;
      best = &order;
      highest = rank;
    }
  if (!best) return {};
  // A confirmed order is returned but not rewritten. Any other is saved with its proof before the
  // caller hears of it, so that the proof isn't held in memory alone.
  if (best->State != EPurchaseState::Confirmed) {
    best->Data = proof;
    owner->save();
  }
  return Owned{owner->roleId, *best};
}
}  // namespace

bool PendingPurchase::isUntouched() const { return sign == purchaseSign(GoodsId, Price); }

// ---- Of the player in the game ----
long long mxChannelUtil_IosPayInfo::playerId() { return g_Self && g_GameData ? g_Self->getPlayerId() : 0; }

std::vector<PendingPurchase> mxChannelUtil_IosPayInfo::loadLoadPayInfo() {
  std::vector<PendingPurchase> due;
  for (const long long roleId : {playerId(), kSomebody}) {
    PlayersOrders orders = ordersOf(roleId);
    if (std::erase_if(orders.list, isOutdated) > 0) orders.save();
    std::ranges::copy_if(orders.list, std::back_inserter(due), &PendingPurchase::isDue);
  }
  return due;
}

// ---- Of whoever ordered on this device ----
bool mxChannelUtil_IosPayInfo::insertPayInfo(long long roleId, const PayOrder& order) {
  PlayersOrders orders = ordersOf(roleId);
  // What the file held before. It is written back if the new list can't be, so that a failed order
  // doesn't cost the earlier ones.
  const PlayersOrders before = orders;
  std::erase_if(orders.list, isOutdated);
  orders.list.insert(orders.list.begin(), {order.OrderId, order.GoodsId, order.Price, order.OrderTm, "",
                                           purchaseSign(order.GoodsId, order.Price)});
  const bool isKept = writeFile(orders.path(), orders.text());
  if (!isKept && !before.list.empty()) before.save();
  return isKept;
}

void mxChannelUtil_IosPayInfo::closePayInfo(const std::string& orderId) { changeOrder(orderId, closeSheet); }

void mxChannelUtil_IosPayInfo::closeAll() {
  for (PlayersOrders& orders : ordersOfAll()) {
    // Spares a rewrite of files in which nothing would change.
    if (std::ranges::none_of(orders.list, &PendingPurchase::isOpen)) continue;
    std::ranges::for_each(orders.list, closeSheet);
    orders.save();
  }
}

// The record stays, for takeSale() and payBest() to recognise the payment. Only the part that
// names it is kept: "A;B;C" becomes "A;B".
void mxChannelUtil_IosPayInfo::delPayInfo(const std::string& orderId) {
  changeOrder(orderId, [](PendingPurchase& order) {
    // Told again, the payment must find its order, and not another one that was turned down.
    order.Data = paymentIn(order.Data);
    order.State = EPurchaseState::Confirmed;
  });
}

std::optional<Owned> mxChannelUtil_IosPayInfo::find(const std::string& orderId) {
  for (PlayersOrders& orders : ordersOfAll())
    if (const PendingPurchase* const order = orders.find(orderId)) return Owned{orders.roleId, *order};
  return {};
}

std::optional<Owned> mxChannelUtil_IosPayInfo::pay(const std::string& orderId, const std::string& proof) {
  // Only the order with this id ranks above 0, so no other one can take the proof.
  return payBest(proof, [&](const PendingPurchase& order) { return order.OrderId == orderId ? 1 : 0; });
}

std::optional<Owned> mxChannelUtil_IosPayInfo::getPayNilInfo(int goodsId, const std::string& proof) {
  return payBest(proof, [&](const PendingPurchase& order) {
    // An order with a proof, or a confirmed one, accepts only its own payment: "A;B;old" matches
    // "A;B;new". This ranks highest, so a repeated payment returns to its order even if a newer
    // one for the same goods is open.
    if (!order.Data.empty() || order.State == EPurchaseState::Confirmed)
      return paymentIn(order.Data) == paymentIn(proof) ? 3 : 0;
    if (order.GoodsId != goodsId) return 0;
    return order.State == EPurchaseState::Open ? 2 : 1;
  });
}
