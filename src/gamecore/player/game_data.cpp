/*
 * Defines the global player state, which starts empty, and the members of GameData that need more
 * than its header gives.
 */
#include "gamecore/player/game_data.h"

#include "gamecore/player/all_handlers.h"

Part<GameData> g_GameData;

// The header only declares the types inside many of its parts, so construction, moving and
// destruction are defined here, after the include of the handlers.
GameData::GameData() = default;
GameData::GameData(GameData&&) noexcept = default;
GameData& GameData::operator=(GameData&&) noexcept = default;
GameData::~GameData() = default;

// Lists the members for visitFields; a member added to the struct but not here is not visited.
FIELDS_IN(GameData, RoleBaseInfo, RoleCommonInfo, VipExpInfo, FuncAwardInfo, HeadFrameList, PlayerStyleList, MoneyList,
          PropsList, ItemList, BoxList, GemList, EquipFragList, HeroFragList, HeroList, EquipList, MowenList,
          TalismanList, FormationInfo, BattleLayout, LayoutInfo, EnemyTeam, HeroSoulInfo, ArtifactInfo, ArmsCast,
          ForceInfo, ForceEliteInfo, IdleInfo, PataInfo, TrialInfo, TrialBossInfo, WorldBossInfo, MirageBaseInfo,
          ArenaInfo, BgzInfo, GradeRaceInfo, BloodyBaseInfo, MineBaseInfo, BarInfo, ShopList, VipShopInfo,
          VipActivityInfo, ExchangeList, DiscountList, DailyTaskInfo, MijiTaskInfo, PeerageInfo, MonthTaskInfo,
          SeasonInfo, OverlordInfo, NoviceTask7Info, NoviceTask14Info, ActivityInfo, AccountAwardInfo, OperateInfo,
          EndlessMineBaseInfo, LegionInfo, FriendsInfo, RankAwardInfo)
