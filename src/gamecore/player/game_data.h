// The player's state as the game server keeps it. It comes whole when the game is entered; afterwards answers replace
// parts of it. Read it freely: what is missing reads as empty.
//
//   g_GameData->MoneyList                  // no snapshot yet: an empty list
//   g_GameData->BgzInfo->Level             // with the header that has BgzInfo
//   g_GameData.edit().BgzInfo.set(info)    // only where an answer is handled
#pragma once
#include <vector>

#include "gamecore/player/goods.h"
#include "gamecore/player/role_info.h"

struct FuncAwardInfo {
  std::vector<int> FuncList;  // functions whose unlock award was taken
  FIELDS(FuncList)
};
struct ExchangeInfo {
  int MoneyType{}, Count{};  // exchanges made today
  FIELDS(MoneyType, Count)
};
struct DiscountInfo {
  int MoneyType{}, State{};  // 1: today's discount was used
  FIELDS(MoneyType, State)
};

struct GameData {
  Part<::RoleBaseInfo> RoleBaseInfo;
  Part<::RoleCommonInfo> RoleCommonInfo;
  Part<::VipExpInfo> VipExpInfo;
  ::FuncAwardInfo FuncAwardInfo;
  std::vector<int> HeadFrameList, PlayerStyleList;  // unlocked ones

  // Owned goods, each changed by its handler alone.
  std::vector<ResourceStack> MoneyList, PropsList, ItemList, BoxList, GemList, EquipFragList, HeroFragList;
  std::vector<HeroInfo> HeroList;
  std::vector<EquipInfo> EquipList;
  std::vector<MowenInfo> MowenList;
  std::vector<TalismanInfo> TalismanList;

  // Teams and growth.
  Part<struct FormationInfo> FormationInfo;
  Part<struct BattleLayout> BattleLayout;
  std::vector<struct LayoutInfo> LayoutInfo;
  Part<struct EnemyTeam> EnemyTeam;
  Part<struct HeroSoulInfo> HeroSoulInfo;
  Part<struct ArtifactInfo> ArtifactInfo;
  Json ArmsCast;

  // Campaign, other fights and contests.
  Part<struct ForceInfo> ForceInfo;
  Part<struct ForceEliteInfo> ForceEliteInfo;
  Part<struct IdleInfo> IdleInfo;
  Part<struct PataInfo> PataInfo;
  Part<struct TrialInfo> TrialInfo;
  Part<struct TrialBossInfo> TrialBossInfo;
  Part<struct WorldBossInfo> WorldBossInfo;
  Part<struct MirageBaseInfo> MirageBaseInfo;
  Part<struct ArenaInfo> ArenaInfo;
  Part<struct BgzInfo> BgzInfo;
  Part<struct GradeRaceInfo> GradeRaceInfo;
  Part<struct BloodyBaseInfo> BloodyBaseInfo;
  Json MineBaseInfo;

  // Tavern, shops and exchanges.
  Part<struct BarInfo> BarInfo;
  std::vector<struct ShopDetail> ShopList;
  Part<struct VipShopInfo> VipShopInfo;
  Part<struct VipActivityInfo> VipActivityInfo;
  std::vector<ExchangeInfo> ExchangeList;
  std::vector<DiscountInfo> DiscountList;

  // Tasks, seasons and events.
  Part<struct DailyTaskInfo> DailyTaskInfo;
  Part<struct MijiTaskInfo> MijiTaskInfo;
  Part<struct PeerageInfo> PeerageInfo;
  Part<struct MonthTaskInfo> MonthTaskInfo;
  Part<struct SeasonInfo> SeasonInfo;
  Part<struct OverlordInfo> OverlordInfo;
  Part<struct NoviceTaskInfo> NoviceTask7Info, NoviceTask14Info;
  Part<struct ActivityInfo> ActivityInfo;
  Part<struct AccountAwardInfo> AccountAwardInfo;
  Part<struct OperateInfo> OperateInfo;
  Part<struct EndlessMineBaseInfo> EndlessMineBaseInfo;

  // Company.
  Part<struct LegionInfo> LegionInfo;
  Part<struct FriendsInfo> FriendsInfo;
  Part<struct RankAwardInfo> RankAwardInfo;

  GameData();
  GameData(GameData&&) noexcept;
  GameData& operator=(GameData&&) noexcept;
  ~GameData();
  void visitFields(FieldVisitor& visitor);
};

// Nothing before the game is entered and after it is left.
extern Part<GameData> g_GameData;
