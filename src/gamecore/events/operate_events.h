// The records of live events, as the server sends them. A `State` is an ECommonState unless it says otherwise, and a
// limit of 0 is none.
#pragma once
#include <string>
#include <vector>

#include "gamebase/award.h"
#include "gamecore/goals/progress.h"

struct OperateBaseInfo {
  std::string UUID;
  double StartTm{}, EndTm{};
  int Type{};  // EOpeartePlanType
  FIELDS(UUID, StartTm, EndTm, Type)
};
// What every event has. A kind with more to it derives its own record (FIELDS_OF).
struct OperateEvent {
  OperateBaseInfo BaseInfo;
  FIELDS(BaseInfo)
};

// ---- Amounts to reach: recharges, diamonds spent, days, draws, heroes ----
struct TargetEvent : OperateEvent {
  double Count{};
  std::vector<TargetEntry> TargetList;
  int BarType{};  // where draws count
  int Rarity{};   // of the heroes that count
  FIELDS_OF(OperateEvent, Count, TargetList, BarType, Rarity)
};
struct DailyActive : OperateEvent {
  int State{};
  std::vector<Award> AwardList;
  FIELDS_OF(OperateEvent, State, AwardList)
};
struct DoubleDrop : OperateEvent {
  int FuncType{};
  FIELDS_OF(OperateEvent, FuncType)
};
inline bool canDropDouble(const Award& drop) {
  const bool isExperience = drop.type == EResourceType::Money && drop.id == EMoneyType::RoleExp;
  return !isExperience && drop.type != EResourceType::Props && drop.type != EResourceType::Hero;
}

// ---- For real money ----
struct RechargeGoods {
  int GoodsId{};
  double Price{};
  int LimitNum{}, BoughtCount{};
  std::vector<Award> AwardList;
  bool isSoldOut() const { return LimitNum != 0 && BoughtCount >= LimitNum; }
  FIELDS(GoodsId, Price, LimitNum, BoughtCount, AwardList)
};
struct RechargeGift : OperateEvent {
  std::vector<RechargeGoods> GoodsList;
  FIELDS_OF(OperateEvent, GoodsList)
};
struct RechargeGiftFreeAward {
  int State{};  // 0: can be taken
  std::vector<Award> AwardList;
  FIELDS(State, AwardList)
};

// ---- Shops and exchanges: event_offer.h sees all their entries alike ----
struct TimeShopItem {
  int Index{};
  Award AwardDetail;
  int SalePrice{}, LimitNum{}, Count{};
  FIELDS(Index, AwardDetail, SalePrice, LimitNum, Count)
};
struct LimitTimeShop : OperateEvent {
  std::vector<TimeShopItem> ItemList;
  FIELDS_OF(OperateEvent, ItemList)
};

struct PropsExchangeEntry {
  int Index{}, PropsNum{}, Diamond{}, LimitNum{}, Count{};
  std::vector<Award> AwardList;
  FIELDS(Index, PropsNum, Diamond, LimitNum, Count, AwardList)
};
struct PropsExchange : OperateEvent {
  int PropsId{};
  double Count{};
  std::vector<PropsExchangeEntry> ExchangeList;
  std::vector<TargetEntry> TargetList;
  FIELDS_OF(OperateEvent, PropsId, Count, ExchangeList, TargetList)
};

// Props to collect, one of each for an award.
struct JiZiEntry {
  int Index{};
  std::vector<int> Props;
  int LimitNum{}, Count{};
  std::vector<Award> AwardList;
  FIELDS(Index, Props, LimitNum, Count, AwardList)
};
// On the wire the pair [id, rate].
struct PropsDrop {
  int id{};
  double rate{};  // percent, of an elite stage
  double campaignRate() const { return rate / 4; }
};
template <>
struct RecordCodec<PropsDrop> {
  static void read(PropsDrop& drop, const Json& value);
  static Json write(const PropsDrop& drop);
};
struct JiZi : OperateEvent {
  std::vector<PropsDrop> Props;
  std::vector<JiZiEntry> ExchangeList;
  FIELDS_OF(OperateEvent, Props, ExchangeList)
};

struct ResourceExchangeEntry {
  int Index{};
  std::vector<Award> SrcList, DstList;
  int Limit{}, Count{};
  FIELDS(Index, SrcList, DstList, Limit, Count)
};
struct ResourceExchange : OperateEvent {
  std::vector<ResourceExchangeEntry> ExchangeList;
  FIELDS_OF(OperateEvent, ExchangeList)
};

// ---- Draws ----
struct TimeHeroData {
  int HeroTid{}, OnceCost{}, OnceScore{}, TotalScore{}, LeftScore{};
  double NextFreeTm{};
  FIELDS(HeroTid, OnceCost, OnceScore, TotalScore, LeftScore, NextFreeTm)
};
struct TimeHeroScore {
  int Index{}, Score{}, LimitNum{}, Count{};
  std::vector<Award> AwardList;
  FIELDS(Index, Score, LimitNum, Count, AwardList)
};
struct LimitTimeHero : OperateEvent {
  TimeHeroData BaseData;
  std::vector<TimeHeroScore> ScoreList;
  FIELDS_OF(OperateEvent, BaseData, ScoreList)
};

struct VipHeroData {
  int Count{}, Lucky{}, MaxLucky{}, OnceCost{}, TenCost{}, LimitVip{};
  FIELDS(Count, Lucky, MaxLucky, OnceCost, TenCost, LimitVip)
};
struct VipHeroPrize {
  int Index{}, Rare{};
  Award AwardDetail;
  FIELDS(Index, Rare, AwardDetail)
};
struct LimitVipHero : OperateEvent {
  VipHeroData BaseData;
  std::vector<VipHeroPrize> RandList;
  std::vector<TargetEntry> TargetList;
  FIELDS_OF(OperateEvent, BaseData, RandList, TargetList)
};

struct LanternTarget {
  int Floor{}, State{};
  ::Award Award;
  FIELDS(Floor, State, Award)
};
struct LanternUltimateAward {
  int Index{}, Selected{};  // 1: the player's choice
  ::Award Award;
  FIELDS(Index, Selected, Award)
};
struct LanternUltimate {
  int State{};
  std::vector<LanternUltimateAward> UltimateAwardList;
  FIELDS(State, UltimateAwardList)
};
struct PrayLantern : OperateEvent {
  int DailyFree{};              // 0 while today's free draw is unused
  std::vector<int> UnlockList;  // prizes drawn so far
  std::vector<LanternTarget> TargetList;
  LanternUltimate Ultimate;
  FIELDS_OF(OperateEvent, DailyFree, UnlockList, TargetList, Ultimate)

  struct Progress {
    int drawn, all;
  };
  Progress getTargetProgress(int floor) const;
  bool isUnlock(int prizeId) const;
  bool isFloorGray(int floor) const;                      // the floor below has not reached its target
  int getMaxDrawId(const std::vector<int>& drawn) const;  // the last prize that the light runs over
  const LanternUltimateAward* getUltimateAward() const;   // the chosen one
};

// ---- Games ----
struct ScratchTarget : TargetEntry {
  int Prize{};  // its grade, 0 the best
  std::vector<int> CardList;
  FIELDS_OF(TargetEntry, Prize, CardList)
};
struct ScratchCard : OperateEvent {
  int PropsId{}, ResetDiamond{};
  std::vector<int> ScratchList;  // 0: covered
  std::vector<ScratchTarget> TargetList;
  FIELDS_OF(OperateEvent, PropsId, ResetDiamond, ScratchList, TargetList)
};

struct CipherTarget {
  std::string Cipher;  // empty while it is a secret
  int State{};         // 1: found
  ::Award Award;
  FIELDS(Cipher, State, Award)
};
inline Award awardForWrongCipher() { return coins(EMoneyType::Gold, 10'000); }
struct CipherBox : OperateEvent {
  int Count{}, LimitNum{};  // tries made and allowed
  std::vector<CipherTarget> TargetList;
  FIELDS_OF(OperateEvent, Count, LimitNum, TargetList)
};

struct BarrageSlogan {
  int Lang{};
  std::string Content;
  FIELDS(Lang, Content)
};
struct BarrageCmd : OperateEvent {
  std::vector<BarrageSlogan> LangList;
  int Count{}, LimitNum{};
  std::vector<Award> AwardList;
  FIELDS_OF(OperateEvent, LangList, Count, LimitNum, AwardList)
};

struct CatcherToken {
  int Id{}, Count{};
  FIELDS(Id, Count)
};
struct LimitTimeCatcher : OperateEvent {
  int CoinCount{}, FragPerCoin{}, AwardState{};
  std::vector<Award> AwardList;
  std::vector<int> HeroList;
  std::vector<CatcherToken> TargetList;
  FIELDS_OF(OperateEvent, CoinCount, FragPerCoin, AwardState, AwardList, HeroList, TargetList)
};

struct FusionScores {
  int BestScore{}, Score{}, Clean{}, HistoryScore{}, ActScore{};
  int Luck{};  // what is dealt next comes from it; see FusionMoves
  std::vector<TargetEntry> TargetList;
  FIELDS(BestScore, Score, Clean, HistoryScore, ActScore, Luck, TargetList)
};
struct FusionInfo : OperateEvent {
  FusionScores FusionBase;
  FIELDS_OF(OperateEvent, FusionBase)
};

// ---- Six days of tasks ----
inline constexpr int kHolidayDays = 6;
struct HolidayExchange {
  int Index{}, ScoreCost{}, LimitCount{}, ExchangeCount{};
  std::vector<Award> AwardList;
  FIELDS(Index, ScoreCost, LimitCount, ExchangeCount, AwardList)
};
struct HolidayTask : OperateEvent {
  int HeroId{}, Level{}, Exp{}, LowAwardLevel{}, HighAwardLevel{};
  int ActiveState{}, GoodsId{};  // 1: the paid track is bought
  int TotalScore{}, ExchangeScore{};
  std::vector<TaskEntry> TaskList;
  std::vector<HolidayExchange> ExchangeList;
  FIELDS_OF(OperateEvent, HeroId, Level, Exp, LowAwardLevel, HighAwardLevel, ActiveState, GoodsId, TotalScore,
            ExchangeScore, TaskList, ExchangeList)

  int getHolidayTaskToday(double now) const;  // 1 to 6
  int scoreLeft() const { return TotalScore - ExchangeScore; }
  bool isExchangeOpen() const;
  int affordable(const HolidayExchange& entry) const;
  bool hasTaskGiftByDay(int day, double now) const;
  bool hasTaskGift(double now) const;
  bool hasLevelGift() const;
};
