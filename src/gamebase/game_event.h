// The names of the game's events: what has happened, for whoever shows or waits for it.
#pragma once
#include "gamebase/enum.h"

// The order gives the numbers, so a new name in the middle shifts all that follow; pass events by
// name and don't store their numbers. Event_None, which is 0, and Event_Count are no events: the
// manager won't observe or send them. Event_Count must stay last and without a value of its own,
// because it sizes the manager's array of observers. The comments between the groups become blanks
// before the macro turns the list into text, so they don't get into the names. As `using enum`
// below puts all names into the global scope, each must be unique there.
ENUM(GameEvent, Event_None,
     // Account service
     Event_Account_BindPhone, Event_Account_ChangePwd, Event_Account_Check, Event_Account_CheckCode,
     Event_Account_Login, Event_Account_RefreshToken, Event_Account_Register, Event_Account_Up,
     Event_Account_VisitorReg_Ack,
     // Model updates
     Event_Update_ArenaCombatList, Event_Update_ArenaInfo, Event_Update_ArenaInfoGuide, Event_Update_BaseInfo,
     Event_Update_BgzInfo, Event_Update_BgzInfoGuide, Event_Update_BgzPassAward, Event_Update_CapacityInfo,
     Event_Update_CombatSpeed, Event_Update_Data, Event_Update_Equip, Event_Update_Force, Event_Update_ForceElite,
     Event_Update_Formation, Event_Update_FragHero, Event_Update_FusionAwardList, Event_Update_GradeRaceInfo,
     Event_Update_Hero, Event_Update_HeroSoul, Event_Update_Idle, Event_Update_IdleGetGain, Event_Update_IdlePlay,
     Event_Update_IntroHero, Event_Update_Item, Event_Update_Mail, Event_Update_MailDetail, Event_Update_MijiTask,
     Event_Update_MirageFormation, Event_Update_MirageInfo, Event_Update_Money, Event_Update_Mowen,
     Event_Update_NoviceTask14Info, Event_Update_NoviceTask7Info, Event_Update_Operate, Event_Update_Overlord,
     Event_Update_Overlord_RankList, Event_Update_Pata, Event_Update_PataGuide, Event_Update_PataPlay,
     Event_Update_Rank, Event_Update_RoleCreate, Event_Update_Season, Event_Update_Shop, Event_Update_ShopDetail,
     Event_Update_Talisman, Event_Update_TargetAward, Event_Update_TrialBossInfo, Event_Update_TrialInfo,
     Event_Update_VipActivity, Event_Update_VipShopInfo, Event_Update_WorldBoss,
     // Battle results
     Event_Arena_FightResult_Ack, Event_Bgz_FightResult_Ack, Event_BloodyFightResult_Ack,
     Event_ForceElite_FightResult_Ack, Event_Force_FightResult_Ack, Event_FriendsBoss_FightResult_Ack,
     Event_Friends_FightResult_Ack, Event_GS_Pata_FightResult_Ack, Event_Idle_FightResult_Ack,
     Event_LegionBossResult_Ack, Event_LocalTest_FightResult_Ack, Event_MirageFightResult_Ack,
     Event_RandomFightResult_Ack, Event_SelectFightResult_Ack, Event_Trial_FightResult_Ack,
     Event_UpgradeFightResult_Ack, Event_WallFightResult_Ack, Event_WorldBoss_FightResult_Ack,
     // Fight previews
     Event_FightPreview_Ack, Event_GS_Arena_FightPreview_Ack, Event_GS_Bgz_FightPreview_Ack,
     Event_GS_ForceElite_FightPreview_Ack, Event_GS_Force_FightPreview_Ack, Event_GS_LegionBoss_FightPreview_Ack,
     Event_GS_Pata_FightPreview_Ack, Event_GS_WorldBoss_FightPreview_Ack,
     // Client events
     Event_BalanceOver_Lose, Event_BalanceOver_Win, Event_RestoreRender, Event_Select_Server,
     // Other server answers
     Event_Active_HeroSoul, Event_Activity_Ack, Event_Activity_ArtVote_Ack, Event_Activity_LuckyDiamondRecord_Ack,
     Event_Activity_LuckyDiamond_Ack, Event_Activity_Turntable_Ack, Event_ArmsCastConfirmAck, Event_Artifact_Data_Ack,
     Event_Bag_HeadFrameActive_Ack, Event_Bag_ItemCompose_Ack, Event_Bag_PlayerStyleActive_Ack, Event_BarDraw_Ack,
     Event_BarTarget_Ack, Event_BindAward_Ack, Event_BloodyData_Ack, Event_BloodyMain__Ack,
     Event_BloodyPassLevelAward_Ack, Event_BloodyShopItemLock__Ack, Event_Bloody_FightLayout_Ack,
     Event_Boss_SaoDong_Ack, Event_Chat_NewPrivateMsg, Event_CommFight_Ack, Event_Effect_BarItem,
     Event_EndlessMineBase_Ack, Event_EndlessMine_Ack, Event_EquipInherit_Ack, Event_Exchange_Discount_Ack,
     Event_Exchange_Money_Ack, Event_FashionAwakeAck, Event_FashionResetAck, Event_ForceEliteSaoDangAck,
     Event_Force_SaoDang_Ack, Event_FriendApply, Event_FriendRecommend, Event_FriendSearch, Event_FriendsReferesh,
     Event_GS_Arena_RecordList_Ack, Event_GS_Func_UnlockAward_Ack, Event_GS_Idle_FastGain_Ack,
     Event_GS_Pata_AwardLevel_Req, Event_GS_Pata_BuyCombat_Ack, Event_GS_Pata_Forward_Ack,
     Event_GS_WorldBoss_FightReborn_Ack, Event_GemCompose_Ack, Event_GemEquipCompose_Ack, Event_GmLimitTimeCatcher_Ack,
     Event_GmLimitTimeCatcher_CoinAck, Event_GmLimitTimeCatcher_GrabAck, Event_Grade_SeasonInit_Ack,
     Event_HeroArmsCastAck, Event_HeroResetSuccess, Event_HolidayTask_Ack, Event_Intro_HeroStar,
     Event_Intro_HeroStarSet, Event_LegionApplyAck, Event_LegionApplyListAck, Event_LegionAux_Donate,
     Event_LegionBossAck, Event_LegionDetailAck, Event_LegionDinner, Event_LegionDonateTarget, Event_LegionJoinSetAck,
     Event_LegionLogAck, Event_LegionLuckCatEnd, Event_LegionMemberAck, Event_LegionRecommendAck,
     Event_LegionRollingOpenAck, Event_LegionSearchAck, Event_LegionTickOutAck, Event_LimitTimeHeroDraw_Ack,
     Event_MirageEventPortal_Ack, Event_MirageRefreshBuff_Ack, Event_MowenDecompose_Ack, Event_Peerage_Data_Ack,
     Event_PrayLanternDraw_Ack, Event_PrayLanternSelect_Ack, Event_RandomFightStart_Ack, Event_RankAward_Ack,
     Event_Refresh_ServerList, Event_Season_HeroDraw_Ack, Event_Season_MonthAward_Ack, Event_Season_TaskAck,
     Event_SelectBoxOpen_Ack, Event_SelectCombatList_Ack, Event_Server_Role, Event_SetCountry_Ack,
     Event_SetHopeHero_Ack, Event_SetMultLayout, Event_Smelt_EquipFrag_Ack, Event_Smelt_EquipMeltCalc_Ack,
     Event_Smelt_HeroFrag_Ack, Event_Smelt_HeroResetCalc_Ack, Event_StarAward_Ack, Event_TaskAck, Event_UpgradeBuff_Ack,
     Event_UpgradeFightStart_Ack, Event_VipHeroBox_Ack, Event_VipHeroHide_Ack, Event_VipHero_Ack,
     Event_Vip_DailyAward_Ack, Event_Vip_LevelPack_Ack, Event_WS_Equip_Compose_Ack, Event_WS_Equip_HoleRefresh_Ack,
     Event_WS_Equip_StarUpgrade_Ack, Event_WS_HeroFrag_Compose_Ack, Event_WorldEvent_AskEnd_Ack,
     Event_WorldEvent_Ask_Ack, Event_WorldEvent_RollingEnd_Ack, Event_WorldEvent_Rolling_Ack,
     Event_WorldFarmland_Upgrade_Ack, Event_WorldSmithy_Ack, Event_WorldSmithy_Upgrade_Ack,
     Event_WorldWoodland_Upgrade_Ack, Event_World_OpenFog_Ack,
     // How many there are
     Event_Count);
using enum GameEventMembers::GameEvent;
