// What windows need to sell goods for real money:
//
//   buy.setTitle(priceLabel(goods.GoodsId, goods.Price));
//   buy.onTap([id = goods.GoodsId] { onPay(id); });
//
// They keep nothing of the purchase. The goods come later, with Event_Update_VipShopInfo.
#pragma once
#include <string>

void onPay(int goodsId);  // nothing happens while another purchase is being begun
// He is at the store, or has just paid and not got his goods yet.
bool isBuying();
// "$4.99", or what the store of this build asks. `dollars` is the server's price; without one the table's stands.
std::string priceLabel(int goodsId, double dollars = 0);
// A text with its "$4.99" turned into the same.
std::string withStorePrices(std::string_view text);
