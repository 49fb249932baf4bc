#include "gamelogic/shop/pending_purchases.h"

#include <algorithm>

#include "engine/encoding.h"
#include "engine/files.h"
#include "engine/lists.h"
#include "engine/log.h"
#include "engine/vital_files.h"
#include "gamebase/services.h"
#include "gamecore/player/self_role.h"
#include "gamecore/player/time_handler.h"

namespace {
constexpr double kUnpaidKept = 8 * 24 * 3600;

// The id is a number by now, whatever the server has sent: it can name no other folder.
std::string pendingPath() { return writableFolder() + numText(g_Self->getPlayerId()) + "_iospayorders.txt"; }

std::string purchaseSign(int goodsId, double price) {
  return getMd5(numText(goodsId) + "#" + numText(price) + "#" + g_Services.appsecret);
}
}  // namespace

bool PendingPurchase::isUntouched() const { return sign == purchaseSign(GoodsId, Price); }

void mxChannelUtil_IosPayInfo::loadLoadPayInfo() {
  orderList_ = fromJson<std::vector<PendingPurchase>>(readKept(pendingPath()));
  const double now = serverTime();
  std::erase_if(orderList_, [now](const PendingPurchase& entry) {
    return entry.Data.empty() && now - double(entry.OrderTm) >= kUnpaidKept;
  });
}

void mxChannelUtil_IosPayInfo::savePayInfo() const {
  if (!writeFile(pendingPath(), orderList_.empty() ? "[]" : toText(toJson(orderList_))))
    warn("pending purchases can't be saved");
}

void mxChannelUtil_IosPayInfo::insertPayInfo(const PayOrder& order) {
  orderList_.insert(orderList_.begin(), {order.OrderId, order.GoodsId, order.Price, order.OrderTm, "",
                                         purchaseSign(order.GoodsId, order.Price)});
  savePayInfo();
}

const PendingPurchase* mxChannelUtil_IosPayInfo::getPayNilInfo(int goodsId, const std::string& proof) {
  // A purchase that the store reports twice must not pay for an order that was cancelled.
  if (const auto paid = findIn(orderList_, proof, &PendingPurchase::Data)) return paid;
  const auto unpaid = findIf(
      orderList_, [goodsId](const PendingPurchase& entry) { return entry.GoodsId == goodsId && entry.Data.empty(); });
  if (!unpaid) return nullptr;
  unpaid->Data = proof;
  savePayInfo();
  return unpaid;
}

void mxChannelUtil_IosPayInfo::delPayInfo(const std::string& orderId) {
  const auto found = std::ranges::find(orderList_, orderId, &PendingPurchase::OrderId);
  if (found == orderList_.end()) return;
  orderList_.erase(found);
  savePayInfo();
}
