// The fight to the end: runs with a team that is bought for food, until ten wins or the last shield.
#pragma once
#include <optional>
#include <vector>

#include "gamebase/enum.h"
#include "gamebase/part.h"
#include "gamecore/social/rank_handler.h"

inline constexpr int kBloodyEndlessLevel = 5, kBloodyWins = 10, kBloodyShields = 10, kBloodyTopStar = 8;
// Every hero of the mode is as good as this, but for his stars.
inline constexpr int kBloodyHeroLevel = 30, kBloodyHeroQuality = 11;

ENUM(ETeamType, Self = 1, Enemy);

struct BloodyBaseInfo {
  double StartTm{}, EndTm{};  // it is shown
  double SettleTm{};          // and played until then
  int AttackLevelId{};        // of the run under way; 0: there is none
  int PassLevelId{};
  std::vector<int> PassAward;  // levels whose award was taken
  int AttackNum{}, AttackMax{};
  double AttackRecover{};  // when the next attack comes back
  int Food{}, Shiel{}, WinCount{}, WinBest{};
  int InitFood{}, ResetFood{};  // a new run begins with both
  FIELDS(StartTm, EndTm, SettleTm, AttackLevelId, PassLevelId, AttackNum, AttackMax, AttackRecover, Food, InitFood,
         ResetFood, Shiel, WinCount, WinBest, PassAward)
};

struct BloodyHero {
  int Index{};  // the slot on the grid
  int TemplateId{}, AvatarId{};
  int Star{}, StarLevel{};  // StarLevel: copies towards the next star
  int AbilityId{};
  FIELDS(Index, TemplateId, AvatarId, Star, StarLevel, AbilityId)
};
struct BloodyTeamInfo {
  std::vector<BloodyHero> HeroList;
  const BloodyHero* at(int slot) const;
  const BloodyHero* find(int heroTid) const;
  FIELDS(HeroList)
};

struct BloodyGood {
  int Index{};
  int Type{};  // EBloodyShopSlotType
  int Tid{};   // a hero or an ability; 0 once it is bought
  int Star{}, Food{};
  int Active{}, Lock{};  // ETrueORFalse: its place is open; it stays when the shop changes
  FIELDS(Index, Type, Tid, Star, Food, Active, Lock)
};
struct BloodyShopInfo {
  std::vector<BloodyGood> SlotList;
  int RefeshFood{};
  FIELDS(SlotList, RefeshFood)
};

struct BloodyInfo {
  Part<::BloodyBaseInfo> BloodyBaseInfo;
  ::BloodyTeamInfo BloodyTeamInfo, EnemyTeamInfo;
  ::BloodyShopInfo BloodyShopInfo;
  FIELDS(BloodyBaseInfo, BloodyTeamInfo, BloodyShopInfo, EnemyTeamInfo)
};

class mxBloodyHandler {
 public:
  ::BloodyTeamInfo BloodyTeamInfo, EnemyTeamInfo;
  ::BloodyShopInfo BloodyShopInfo;
  std::optional<RankData> SelfRank;
  std::vector<RankDetail> RankList;
  int lastShiel = 0, SettleFood = 0;  // the shields before the last fight, and the food that it brought
  bool haveRedPoint = true;           // until he has looked in

  void updateBloodyInfoData(BloodyInfo info);

  const BloodyHero* getSelfHeroDetail(int heroTid) const { return BloodyTeamInfo.find(heroTid); }
  // The team as it would be with these two slots exchanged. It changes itself only by an answer.
  ::BloodyTeamInfo exchange(int from, int to) const;
  bool layerAwardGet(int level) const;
  int currentLevel() const;  // that of the run, or the one to be played next

  bool isBloodyShow() const;
  bool isSettled() const;
  bool hasRedPoint() const;
};
