// VIP levels with what they allow and give, and everything that is sold for real money.
#pragma once
#include "gamebase/enum.h"
#include "gamebase/table.h"

ENUM(EGoodsType, Func = 1, Gift, Season, Subscribe, Recharge);

ENUM(EFuncGoodsType, Daily = 1, Novice, Pass);
ENUM(ESubscribeType, Subscribe = 1, SubShop);
ENUM(ERechargeGoodsType, Common = 1, VipCard, Gift);
ENUM(ECardKind, Month = 1, Week);

struct VipBase {
  struct Card {
    int goodsId{}, cardDays{};
    std::vector<Award> dailyAward;
    FIELDS(goodsId, cardDays, dailyAward)
  };
  struct VipCard {
    Card month, week;
    FIELDS(month, week)
  } vipCard;
  const Card& card(int kind) const { return kind == ECardKind::Week ? vipCard.week : vipCard.month; }
  struct TwoCard {
    std::vector<Award> dailyAward;
    FIELDS(dailyAward)
  } twoCard;  // for holding both
  struct DiamondGoods {
    int diamond{};
    std::vector<Award> awardList;
    FIELDS(diamond, awardList)
  };
  struct Subscribe {
    std::vector<Award> dailyAward, monthAward;
    std::vector<DiamondGoods> diamondShop;
    FIELDS(dailyAward, monthAward, diamondShop)
  } subscribe;
  struct DailyGoods {
    std::vector<Award> freeAward;
    int funcGoodsId{};  // all daily goods at once
    FIELDS(freeAward, funcGoodsId)
  } dailyGoods;
  struct FirstRecharge {
    int value{};  // of its gifts, as told in the heading
    std::vector<std::vector<Award>> dayAwardList;
    FIELDS(value, dayAwardList)
  } firstRecharge;
  struct NoviceGoods {
    int goodsId{};
    std::vector<std::vector<Award>> dayAwardList;
    FIELDS(goodsId, dayAwardList)
  } noviceGoods;
  FIELDS(vipCard, twoCard, subscribe, dailyGoods, firstRecharge, noviceGoods)
};
extern BaseTable<VipBase> kVipBaseTable;

// ---- VIP levels ----
struct VipRow {
  int lvl{};
  int exp{};  // VIP experience in all that reaches it
  int tiliMax{};
  // What can be exchanged for diamonds in a day, by money.
  int exTurntable{5}, exLimitTimeHero{5}, exEquipHole{5}, exSweep{5}, exVisit{5}, exTili{5}, exGold{5}, exGradeScore{5},
      exLimitVipHero{5}, exSeasonHeroJade{5};
  int bossSweep{};  // 1: bosses of the guild and of the world can be swept
  // What can be bought or done in a day.
  int arenaBuy{}, bgzBuy{}, bgzClue{}, gradeSelectBuy{}, idleFastGain{}, pataBuy{}, trialBuy{}, worldBoss{};
  FIELDS(lvl, exp, tiliMax, exTurntable, exLimitTimeHero, exEquipHole, exSweep, exVisit, exTili, exGold, exGradeScore,
         exLimitVipHero, exSeasonHeroJade, bossSweep, arenaBuy, bgzBuy, bgzClue, gradeSelectBuy, idleFastGain, pataBuy,
         trialBuy, worldBoss)
};
struct VipLevels : Table<VipRow> {
  using Table::Table;
  int getTiliMax(int vipLevel) const;
  int getTiliMax() const;  // of the player
  struct Exchanges {
    int made{}, max{};  // today
  };
  Exchanges getExchangeMax(int moneyType) const;
  int getExchangeLimit(int vipLevel, int moneyType) const;  // for a day
  int getBossSweepVip() const;                              // the first level that sweeps bosses
};
extern VipLevels mxVipTable;

struct VipLevelPackRow {
  int lvl{};
  int showDiamond{}, saleDiamond{};  // the price crossed out, and the one to pay
  std::vector<Award> awardList;
  std::vector<Award> dailyAward;  // may be empty
  FIELDS(lvl, showDiamond, saleDiamond, awardList, dailyAward)
};
struct VipLevelPacks : Table<VipLevelPackRow> {
  using Table::Table;
  std::vector<const VipLevelPackRow*> getHasDailyAwardRecord() const;
};
extern VipLevelPacks mxVipLevelPackTable;

struct VipDescRow {
  int id{}, level{};
  Text desc;
  FIELDS(id, level, desc)
};
struct VipDescs : Table<VipDescRow> {
  using Table::Table;
  std::span<const VipDescRow> getVipLevelDesc(int level) const { return getRecords(level); }
  int MaxVipLevel() const { return records.empty() ? 0 : records.back().level; }
};
extern VipDescs mxViptequandescTable;

// ---- Goods ----
struct VipGoodsRow {
  int goodsId{};
  int referId{};    // the goods whose prices it has
  int goodsType{};  // EGoodsType
  int goodsSubType{};
  Text goodsName, goodsDesc;
  std::vector<Award> awardList;
  double price{}, priceKrw{};  // dollars, and won in the store that sells for won
  int vipExp{};
  std::string icon;
  FIELDS(goodsId, referId, goodsType, goodsSubType, goodsName, goodsDesc, awardList, price, priceKrw, vipExp, icon)
};
struct VipGoods : Table<VipGoodsRow> {
  using Table::Table;
  std::string getGoodsName(int goodsId) const;  // empty for no goods
  int getGoodsType(int goodsId) const;          // -1 for no goods
  std::span<const Award> getGoodsAwardList(int goodsId) const;
  struct Price {
    double dollars{}, won{};
  };
  Price getVipPrice(int goodsId) const;
  int getVipExp(int goodsId) const;
  std::optional<double> getKrwPrice(double dollars) const;  // nothing when no goods cost so much
  std::vector<int> getGrowthIdList() const;
};
extern VipGoods mxVipShopTable;

struct VipGoodsPriceRow {
  int goodsId{};
  double price{}, priceVND{}, priceIDR{}, priceJPY{}, priceKRWGP{}, priceMYR{}, priceTHB{};
  FIELDS(goodsId, price, priceVND, priceIDR, priceJPY, priceKRWGP, priceMYR, priceTHB)
};
struct VipGoodsPrices : Table<VipGoodsPriceRow> {
  using Table::Table;
  std::string getPriceByGoodsId(int goodsId) const;  // "JPY:160", in the money of the language
  std::optional<std::string> getLanguagePrice(double dollars) const;
};
extern VipGoodsPrices mxVipGoodsPriceTable;

// The price as the store of `channel` asks it: "$4.99", "KRW:5900". `dollars` is what the server asks; without it the
// table's price stands, and a price that nobody knows is a bare "$".
std::string goodsPriceLabel(int channel, int goodsId, double dollars = 0);
// A text of rules with its "$4.99" turned into what the store of `channel` asks.
std::string withStorePrices(int channel, std::string_view text);

struct VipChannelGoodsRow {
  int cid{}, goodsId{};
  std::string cgoodsId;  // what the store calls it
  FIELDS(cid, goodsId, cgoodsId)
};
struct VipChannelGoods : Table<VipChannelGoodsRow> {
  using Table::Table;
  std::string getIapIdBygoodsId(int channel, int goodsId) const;         // empty when the store has none
  int getGoodsIdByiapId(int channel, std::string_view productId) const;  // 0 for an unknown product
};
extern VipChannelGoods mxVipChanenlGoodsTable;
