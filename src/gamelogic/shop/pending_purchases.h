// Orders at a phone's store. They are kept on the device, in a file for the player who made them, until the game server
// has taken the store's proof: the store may answer when he has gone, and somebody else plays or nobody.
#pragma once
#include <optional>
#include <string>
#include <vector>

#include "gamebase/enum.h"
#include "gamebase/record.h"

struct PayOrder {
  std::string OrderId;
  int GoodsId{};
  long long OrderTm{};
  double Price{};
  std::string Verify;  // what some stores want to see
  FIELDS(OrderId, GoodsId, OrderTm, Price, Verify)
};

// Closed: the store has put its sheet away without a purchase. It may still come, when a bank or a parent has agreed.
ENUM(EPurchaseState, Open, Closed, Confirmed);

struct PendingPurchase {
  std::string OrderId;
  int GoodsId{};
  double Price{};
  long long OrderTm{};
  std::string Data;  // the store's proof; empty until it has been paid
  std::string sign;
  int State{};               // EPurchaseState
  bool isUntouched() const;  // goods and price are those that were ordered
  bool isDue() const { return !Data.empty() && State != EPurchaseState::Confirmed; }
  bool isOpen() const { return Data.empty() && State == EPurchaseState::Open; }
  FIELDS(OrderId, GoodsId, Price, OrderTm, Data, sign, State)
};

class mxChannelUtil_IosPayInfo {
 public:
  // ---- Of the player in the game
  static long long playerId();  // 0: nobody is in the game
  // False when the device can't keep it: who pays for a forgotten order gets nothing.
  static bool insertPayInfo(const PayOrder& order) { return insertPayInfo(playerId(), order); }
  // Those to be proven in his name that the game server has not confirmed. Drops what is too old.
  static std::vector<PendingPurchase> loadLoadPayInfo();

  // ---- Of whoever ordered on this device
  // Ordered on another one, or before the game was installed anew: whoever plays proves it, until the server has found
  // the one who paid.
  static constexpr long long kSomebody = 0;
  static bool insertPayInfo(long long roleId, const PayOrder& order);
  static void closePayInfo(const std::string& orderId);
  static void closeAll();                              // no sheet of the store is open
  static void delPayInfo(const std::string& orderId);  // the game server has confirmed it
  struct Owned {
    long long roleId{};
    PendingPurchase purchase;
    bool isProvenBy(long long player) const { return player != 0 && (roleId == player || roleId == kSomebody); }
  };
  static std::optional<Owned> find(const std::string& orderId);
  // The order that takes this proof, or has taken it before; it is in its owner's file before anything else happens.
  static std::optional<Owned> pay(const std::string& orderId, const std::string& proof);
  // The same where the store doesn't say which order was paid: the one that has had this payment before, else one whose
  // sheet is still open, else the newest.
  static std::optional<Owned> getPayNilInfo(int goodsId, const std::string& proof);
};
