/*
 * Sends the shop requests and routes their answers to the shop handler of g_Self. A data answer
 * goes to updateShopList(); the other two list change before replaceShop, which passes the
 * returned ShopDetail on.
 */
#include "gamelogic/shop/msg_shop.h"

#include "gamecore/player/self_role.h"
#include "gamecore/trade/shop_handler.h"
#include "gamelogic/messages/answers.h"
#include "gamelogic/messages/send.h"

void GS_Shop_Data_Req(int shopType) { send("GS_Shop_Data_Req", {{"ShopType", shopType}}); }
void GS_Shop_Buy_Req(int shopType, int index, int count) {
  send("GS_Shop_Buy_Req", {{"ShopType", shopType}, {"Index", index}, {"Count", count}});
}
void GS_Shop_TargetAward_Req(int shopType, int target) {
  send("GS_Shop_TargetAward_Req", {{"ShopType", shopType}, {"Target", target}});
}

namespace {
void addShop(const Answer& answer) { g_Self->kShopHandler->updateShopList(answer["ShopDetail"]); }
void replaceShop(const Answer& answer) { g_Self->kShopHandler->updateShopDetail(answer["ShopDetail"]); }
}  // namespace

// Without extern a const at namespace scope would be visible in this file only.
extern const Answers shopAnswers{
    {"GS_Shop_Data_Ack", {addShop}},
    {"GS_Shop_Buy_Ack", {change, replaceShop}},
    {"GS_Shop_TargetAward_Ack", {change, replaceShop}},
};
