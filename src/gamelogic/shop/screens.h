// The screens of the shops.
#pragma once
#include <functional>

#include "gamebase/award.h"
#include "gamebase/enum.h"

ENUM(EBuyConfirmType, Shop = 1, SeasonShop, SeasonScore, Subscribe);

struct PayOrder;
struct ShopSlot;

void showShopWnd(int shopType = EShopType::Shop1, const Award& needed = {});  // those goods are pointed out
void showShopWnd(int shopType, EMoneyType earned);  // from the mode that brings this money: its goods come first
void showShopTargetWnd(int shopType);
void showShopBuyConfirm(int shopType, const ShopSlot& goods);
// One of these goods, from whoever else sells.
void showShopBuyConfirm(EBuyConfirmType kind, const Award& goods, int moneyType, double price,
                        std::function<void()> buy, bool isLock = false);
// The same for real money, at the price of those goods of the VIP shop.
void showShopBuyConfirm(EBuyConfirmType kind, const Award& goods, int goodsId, std::function<void()> buy,
                        bool isLock = false);
void showGoldenTouch(int moneyType = EMoneyType::Gold);
void showCodeWnd();
void showPracticeStore(const PayOrder& order);
void showWaitMomentWnd();  // until the phone's store is done
