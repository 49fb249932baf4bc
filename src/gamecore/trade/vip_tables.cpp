/*
 * Loads the tables of VIP levels and of goods sold for money, and answers questions on limits,
 * names, prices and store products from them. While the tables load, their award lists also go to
 * addSource, together with the way the items are obtained. A goods row can borrow its dollars, won
 * and VIP experience from the row that its referId names, and local prices are looked up under
 * that referId too. For a single offer, goodsPriceLabel chooses between these figures by store and
 * language; withStorePrices has only a dollar amount found in a text and searches by that.
 */
#include "gamecore/trade/vip_tables.h"

#include "engine/lists.h"
#include "gamebase/language.h"
#include "gamecore/player/bag_handlers.h"
#include "gamecore/player/self_role.h"

// goodsSubType means something only together with goodsType: Novice and SubShop are both 2, in
// different enums. The three tests ask for different types, so a row gets one source at most.
static void addGoodsSources(std::vector<VipGoodsRow>& rows) {
  for (const VipGoodsRow& goods : rows) {
    const bool daily = goods.goodsType == EGoodsType::Func && goods.goodsSubType == EFuncGoodsType::Daily;
    const bool subscribed = goods.goodsType == EGoodsType::Subscribe && goods.goodsSubType == ESubscribeType::SubShop;
    if (daily) addSource(EItemGetWayType::GetWay_VipDaily, goods.awardList);
    if (subscribed) addSource(EItemGetWayType::GetWay_Subscribe_2, goods.awardList);
    if (goods.goodsType == EGoodsType::Season) addSource(EItemGetWayType::GetWay_SeasonShop, goods.awardList);
  }
}

BaseTable<VipBase> kVipBaseTable{"config/vip/qn_vipBaseJson", [](const VipBase& base) {
                                   addSource(EItemGetWayType::GetWay_Subscribe_1, base.subscribe.dailyAward);
                                   addSource(EItemGetWayType::GetWay_Subscribe_1, base.subscribe.monthAward);
                                   // The diamond shop is entered under the same way as the SubShop
                                   // goods in addGoodsSources.
                                   for (const auto& goods : base.subscribe.diamondShop)
                                     addSource(EItemGetWayType::GetWay_Subscribe_2, goods.awardList);
                                 }};
VipLevels mxVipTable{"config/vip/qn_vipCsv", by<&VipRow::lvl>};
VipLevelPacks mxVipLevelPackTable{"config/vip/qn_vipLevelPackCsv", by<&VipLevelPackRow::lvl>,
                                  source<EItemGetWayType::GetWay_VipTequan, &VipLevelPackRow::awardList>,
                                  source<EItemGetWayType::GetWay_VipGift, &VipLevelPackRow::dailyAward>};
// The level leads the key because getVipLevelDesc hands out the rows of a level as one span and
// MaxVipLevel reads the last row; both count on rows ordered by level.
VipDescs mxViptequandescTable{"config/vip/qn_viptdescCsv", by<&VipDescRow::level, &VipDescRow::id>};
VipGoods mxVipShopTable{"config/vip/qn_vipShopCsv", by<&VipGoodsRow::goodsId>, addGoodsSources};
VipGoodsPrices mxVipGoodsPriceTable{"config/vip/qn_vipGoodsPriceCsv", by<&VipGoodsPriceRow::goodsId>};
// The key is the channel alone, so it stands for many rows, and the two lookups below walk through
// them.
VipChannelGoods mxVipChanenlGoodsTable{"config/vip/qn_vipShopChannelCsv", by<&VipChannelGoodsRow::cid>};

int VipLevels::getTiliMax() const { return getTiliMax(g_Self->getVipLevel()); }
int VipLevels::getTiliMax(int vipLevel) const {
  const VipRow* row = getRecord(vipLevel);
  return row ? row->tiliMax : MAX_TILI_RECOVER;
}

VipLevels::Exchanges VipLevels::getExchangeMax(int moneyType) const {
  return {g_Self->kMoneyHandler->getExchangesToday(moneyType), getExchangeLimit(g_Self->getVipLevel(), moneyType)};
}

// Pairs each money with its column in VipRow. A money not listed here, or a level without a row,
// gets 5, the same figure as the defaults in VipRow; a new column has no effect until it is listed
// here.
int VipLevels::getExchangeLimit(int vipLevel, int moneyType) const {
  static constexpr struct {
    EMoneyType type;
    int VipRow::*max;
  } kLimits[] = {{EMoneyType::Turntable, &VipRow::exTurntable},
                 {EMoneyType::LimitTimeHero, &VipRow::exLimitTimeHero},
                 {EMoneyType::EquipHole, &VipRow::exEquipHole},
                 {EMoneyType::Sweep, &VipRow::exSweep},
                 {EMoneyType::Visit, &VipRow::exVisit},
                 {EMoneyType::Tili, &VipRow::exTili},
                 {EMoneyType::Gold, &VipRow::exGold},
                 {EMoneyType::GradeRaceScore, &VipRow::exGradeScore},
                 {EMoneyType::LimitVipHero, &VipRow::exLimitVipHero},
                 {EMoneyType::SeasonHeroJade, &VipRow::exSeasonHeroJade}};
  const VipRow* row = getRecord(vipLevel);
  for (const auto& [type, max] : kLimits)
    if (row && type == moneyType) return row->*max;
  return 5;
}

// 0 also stands for "no level sweeps bosses", so callers must not read it as a level that may.
int VipLevels::getBossSweepVip() const {
  const auto first = findIn(records, 1, &VipRow::bossSweep);
  return first ? first->lvl : 0;
}

// The pointers lead into the table's own records and hold only as long as those stay in place.
std::vector<const VipLevelPackRow*> VipLevelPacks::getHasDailyAwardRecord() const {
  std::vector<const VipLevelPackRow*> packs;
  for (const VipLevelPackRow& row : records)
    if (!row.dailyAward.empty()) packs.push_back(&row);
  return packs;
}

std::string VipGoods::getGoodsName(int goodsId) const {
  const VipGoodsRow* goods = getRecord(goodsId);
  return goods ? goods->goodsName.str() : "";
}

int VipGoods::getGoodsType(int goodsId) const {
  const VipGoodsRow* goods = getRecord(goodsId);
  return goods ? goods->goodsType : -1;
}

std::span<const Award> VipGoods::getGoodsAwardList(int goodsId) const {
  const VipGoodsRow* goods = getRecord(goodsId);
  return goods ? std::span(goods->awardList) : std::span<const Award>();
}

// Follows referId one step only: if 10 refers to 20 and 20 to 30, the figures of 20 count for 10.
// When the referred row does not exist, the goods' own row is used.
static const VipGoodsRow* pricedGoods(int goodsId) {
  const VipGoodsRow* goods = mxVipShopTable.getRecord(goodsId);
  const VipGoodsRow* referred = goods ? mxVipShopTable.getRecord(goods->referId) : nullptr;
  return referred ? referred : goods;
}

VipGoods::Price VipGoods::getVipPrice(int goodsId) const {
  const VipGoodsRow* goods = pricedGoods(goodsId);
  return goods ? Price{goods->price, goods->priceKrw} : Price{};
}

// The experience comes from the referred row like the price, while name, type and awards are read
// from the goods' own row.
int VipGoods::getVipExp(int goodsId) const {
  const VipGoodsRow* goods = pricedGoods(goodsId);
  return goods ? goods->vipExp : 0;
}

// Searches by amount, not by goods, and compares each row's own price without following referId.
std::optional<double> VipGoods::getKrwPrice(double dollars) const {
  const auto found = findIn(records, dollars, &VipGoodsRow::price);
  return found ? std::optional(found->priceKrw) : std::nullopt;
}

std::vector<int> VipGoods::getGrowthIdList() const {
  std::vector<int> ids;
  for (const VipGoodsRow& goods : records)
    if (goods.goodsType == EGoodsType::Gift) ids.push_back(goods.goodsId);
  return ids;
}

static std::string localPrice(const VipGoodsPriceRow& row) {
  switch (g_eLanguage) {
    case ELanguageType::vi:
      return "VND:" + numText(row.priceVND);
    case ELanguageType::id:
      return "IDR:" + numText(row.priceIDR);
    case ELanguageType::ja:
      return "JPY:" + numText(row.priceJPY);
    case ELanguageType::ko:
      return "KRW:" + numText(row.priceKRWGP);
    case ELanguageType::ms:
      return "MYR:" + numText(row.priceMYR);
    case ELanguageType::th:
      return "THB:" + numText(row.priceTHB);
    default:
      return "$" + numText(row.price);
  }
}

// Takes referId as it stands, with no way back to goodsId as in pricedGoods. A row of the shop
// table therefore needs a referId that has local prices, or getPriceByGoodsId answers "-1".
static const VipGoodsPriceRow* localPricesOf(int goodsId) {
  const VipGoodsRow* goods = mxVipShopTable.getRecord(goodsId);
  return mxVipGoodsPriceTable.getRecord(goods ? goods->referId : goodsId);
}

std::string VipGoodsPrices::getPriceByGoodsId(int goodsId) const {
  const VipGoodsPriceRow* row = localPricesOf(goodsId);
  return row ? localPrice(*row) : "-1";
}

std::optional<std::string> VipGoodsPrices::getLanguagePrice(double dollars) const {
  const auto found = findIn(records, dollars, &VipGoodsPriceRow::price);
  return found ? std::optional(localPrice(*found)) : std::nullopt;
}

// Among the languages whose prices the tables know, these are asked in their own money.
static bool hasLocalPrices(int channel) {
  // For vi, id and th the answer is false although localPrice has a case for them, so their labels
  // stay in dollars.
  return channel == EChannelType::googleplay &&
         (g_eLanguage == ELanguageType::ko || g_eLanguage == ELanguageType::ja || g_eLanguage == ELanguageType::ms);
}

std::string goodsPriceLabel(int channel, int goodsId, double dollars) {
  const VipGoods::Price price = mxVipShopTable.getVipPrice(goodsId);
  // The table's won goes before everything else here: with 5900 won in the table, onestore shows
  // "KRW:5900" even if the server sent dollars.
  if (channel == EChannelType::onestore && price.won > 0) return "KRW:" + numText(price.won);
  // The row is looked for first, so that the "-1" of a missing one never becomes a label.
  if (hasLocalPrices(channel) && localPricesOf(goodsId)) return mxVipGoodsPriceTable.getPriceByGoodsId(goodsId);
  if (dollars <= 0) dollars = price.dollars;
  return dollars > 0 ? "$" + numText(dollars) : "$";
}

// What a figure such as "4.99" is there; the dollars again when nothing costs so much.
static std::string storePrice(int channel, std::string_view figure) {
  const std::string written = "$" + std::string(figure);
  const double dollars = toNumber(figure);
  // A figure that is no positive amount, such as "0", goes back as it was written.
  if (dollars <= 0) return written;
  if (hasLocalPrices(channel)) return mxVipGoodsPriceTable.getLanguagePrice(dollars).value_or(written);
  const std::optional<double> won = mxVipShopTable.getKrwPrice(dollars);
  return channel == EChannelType::onestore && won ? "KRW:" + numText(*won) : written;
}

std::string withStorePrices(int channel, std::string_view text) {
  std::string out;
  for (size_t at = 0; at < text.size();) {
    size_t end = at + 1;
    // std::isdigit needs a value that fits unsigned char; bytes of UTF-8 text can be negative as
    // plain char. In "$4.99." this loop takes the last full stop too, and the trim below gives it
    // back to be copied as ordinary text.
    while (text[at] == '$' && end < text.size() &&
           (std::isdigit(static_cast<unsigned char>(text[end])) || text[end] == '.'))
      ++end;
    // Nothing was added to end, so this is an ordinary character or a "$" without a figure, and it
    // is copied as it is.
    if (end == at + 1) {
      out += text[at++];
      continue;
    }
    // A full stop after the figure belongs to the sentence.
    while (text[end - 1] == '.') --end;
    // The trim stops at the "$" at the latest, so even "$..." leaves end at at + 1 and the walk
    // moves on.
    out += storePrice(channel, text.substr(at + 1, end - at - 1));
    at = end;
  }
  return out;
}

// The loop does not stop at a match: when a channel lists the goods twice, the last row wins.
// getGoodsIdByiapId does the same the other way round.
std::string VipChannelGoods::getIapIdBygoodsId(int channel, int goodsId) const {
  std::string product;
  for (const VipChannelGoodsRow& row : getRecords(channel))
    if (row.goodsId == goodsId) product = row.cgoodsId;
  return product;
}

int VipChannelGoods::getGoodsIdByiapId(int channel, std::string_view productId) const {
  int goods = 0;
  for (const VipChannelGoodsRow& row : getRecords(channel))
    if (row.cgoodsId == productId) goods = row.goodsId;
  return goods;
}
