// The names of the game's events: what has happened, for whoever shows or waits for it.
#pragma once

#define GAME_EVENTS(EVENT)                                                                                                                                                       \
  /* Account service */                                                                                                                                                          \
  EVENT(Event_Account_BindPhone)                                                                                                                                                 \
  EVENT(Event_Account_ChangePwd) EVENT(Event_Account_Check) EVENT(Event_Account_CheckCode) EVENT(Event_Account_Login)                                                            \
      EVENT(Event_Account_RefreshToken) EVENT(Event_Account_Register) EVENT(Event_Account_Up)                                                                                    \
          EVENT(Event_Account_VisitorReg_Ack) /* Model updates */                                                                                                                \
      EVENT(Event_Update_ArenaCombatList) EVENT(Event_Update_ArenaInfo) EVENT(Event_Update_ArenaInfoGuide) EVENT(                                                                \
          Event_Update_BaseInfo) EVENT(Event_Update_BgzInfo) EVENT(Event_Update_BgzInfoGuide)                                                                                    \
          EVENT(Event_Update_BgzPassAward) EVENT(Event_Update_CapacityInfo) EVENT(Event_Update_CombatSpeed) EVENT(                                                               \
              Event_Update_Data) EVENT(Event_Update_Equip) EVENT(Event_Update_Force) EVENT(Event_Update_ForceElite)                                                              \
              EVENT(Event_Update_Formation) EVENT(Event_Update_FragHero) EVENT(Event_Update_FusionAwardList)                                                                     \
                  EVENT(Event_Update_GradeRaceInfo) EVENT(Event_Update_Hero) EVENT(Event_Update_HeroSoul) EVENT(                                                                 \
                      Event_Update_Idle) EVENT(Event_Update_IdleGetGain) EVENT(Event_Update_IdlePlay)                                                                            \
                      EVENT(Event_Update_IntroHero) EVENT(Event_Update_Item) EVENT(Event_Update_Mail) EVENT(                                                                     \
                          Event_Update_MailDetail) EVENT(Event_Update_MijiTask) EVENT(Event_Update_MirageFormation)                                                              \
                          EVENT(Event_Update_MirageInfo) EVENT(Event_Update_Money) EVENT(Event_Update_Mowen)                                                                     \
                              EVENT(Event_Update_NoviceTask14Info) EVENT(Event_Update_NoviceTask7Info) EVENT(                                                                    \
                                  Event_Update_Operate) EVENT(Event_Update_Overlord)                                                                                             \
                                  EVENT(Event_Update_Overlord_RankList) EVENT(Event_Update_Pata) EVENT(                                                                          \
                                      Event_Update_PataGuide) EVENT(Event_Update_PataPlay) EVENT(Event_Update_Rank)                                                              \
                                      EVENT(Event_Update_RoleCreate) EVENT(Event_Update_Season)                                                                                  \
                                          EVENT(Event_Update_Shop) EVENT(Event_Update_ShopDetail)                                                                                \
                                              EVENT(Event_Update_Talisman) EVENT(Event_Update_TargetAward)                                                                       \
                                                  EVENT(Event_Update_TrialBossInfo) EVENT(Event_Update_TrialInfo)                                                                \
                                                      EVENT(Event_Update_VipActivity) EVENT(Event_Update_VipShopInfo)                                                            \
                                                          EVENT(Event_Update_WorldBoss) /* Battle results */                                                                     \
      EVENT(Event_Arena_FightResult_Ack) EVENT(Event_Bgz_FightResult_Ack) EVENT(Event_BloodyFightResult_Ack)                                                                     \
          EVENT(Event_ForceElite_FightResult_Ack) EVENT(Event_Force_FightResult_Ack)                                                                                             \
              EVENT(Event_FriendsBoss_FightResult_Ack) EVENT(Event_Friends_FightResult_Ack)                                                                                      \
                  EVENT(Event_GS_Pata_FightResult_Ack) EVENT(Event_Idle_FightResult_Ack)                                                                                         \
                      EVENT(Event_LegionBossResult_Ack) EVENT(Event_LocalTest_FightResult_Ack)                                                                                   \
                          EVENT(Event_MirageFightResult_Ack) EVENT(Event_RandomFightResult_Ack)                                                                                  \
                              EVENT(Event_SelectFightResult_Ack) EVENT(Event_Trial_FightResult_Ack)                                                                              \
                                  EVENT(Event_UpgradeFightResult_Ack) EVENT(Event_WallFightResult_Ack)                                                                           \
                                      EVENT(Event_WorldBoss_FightResult_Ack) /* Fight previews */                                                                                \
      EVENT(Event_FightPreview_Ack) EVENT(Event_GS_Arena_FightPreview_Ack) EVENT(Event_GS_Bgz_FightPreview_Ack)                                                                  \
          EVENT(Event_GS_ForceElite_FightPreview_Ack) EVENT(Event_GS_Force_FightPreview_Ack)                                                                                     \
              EVENT(Event_GS_LegionBoss_FightPreview_Ack) EVENT(Event_GS_Pata_FightPreview_Ack)                                                                                  \
                  EVENT(Event_GS_WorldBoss_FightPreview_Ack) /* Client events */                                                                                                 \
      EVENT(Event_BalanceOver_Lose) EVENT(Event_BalanceOver_Win) EVENT(Event_RestoreRender)                                                                                      \
          EVENT(Event_Select_Server) /* Other server answers */                                                                                                                  \
      EVENT(Event_Active_HeroSoul) EVENT(Event_Activity_Ack) EVENT(Event_Activity_ArtVote_Ack) EVENT(                                                                            \
          Event_Activity_LuckyDiamondRecord_Ack) EVENT(Event_Activity_LuckyDiamond_Ack) EVENT(Event_Activity_Turntable_Ack)                                                      \
          EVENT(Event_ArmsCastConfirmAck) EVENT(Event_Artifact_Data_Ack) EVENT(Event_Bag_HeadFrameActive_Ack) EVENT(                                                             \
              Event_Bag_ItemCompose_Ack) EVENT(Event_Bag_PlayerStyleActive_Ack) EVENT(Event_BarDraw_Ack) EVENT(Event_BarTarget_Ack)                                              \
              EVENT(Event_BindAward_Ack) EVENT(Event_BloodyData_Ack) EVENT(Event_BloodyMain__Ack) EVENT(Event_BloodyPassLevelAward_Ack) EVENT(                                   \
                  Event_BloodyShopItemLock__Ack) EVENT(Event_Bloody_FightLayout_Ack) EVENT(Event_Boss_SaoDong_Ack) EVENT(Event_Chat_NewPrivateMsg)                               \
                  EVENT(Event_CommFight_Ack) EVENT(Event_Effect_BarItem) EVENT(Event_EndlessMineBase_Ack) EVENT(Event_EndlessMine_Ack) EVENT(                                    \
                      Event_EquipInherit_Ack) EVENT(Event_Exchange_Discount_Ack) EVENT(Event_Exchange_Money_Ack) EVENT(Event_FashionAwakeAck)                                    \
                      EVENT(Event_FashionResetAck) EVENT(Event_ForceEliteSaoDangAck) EVENT(Event_Force_SaoDang_Ack) EVENT(                                                       \
                          Event_FriendApply) EVENT(Event_FriendRecommend) EVENT(Event_FriendSearch) EVENT(Event_FriendsReferesh)                                                 \
                          EVENT(Event_GS_Arena_RecordList_Ack) EVENT(Event_GS_Func_UnlockAward_Ack) EVENT(                                                                       \
                              Event_GS_Idle_FastGain_Ack) EVENT(Event_GS_Pata_AwardLevel_Req) EVENT(Event_GS_Pata_BuyCombat_Ack)                                                 \
                              EVENT(Event_GS_Pata_Forward_Ack) EVENT(Event_GS_WorldBoss_FightReborn_Ack) EVENT(Event_GemCompose_Ack) EVENT(                                      \
                                  Event_GemEquipCompose_Ack) EVENT(Event_GmLimitTimeCatcher_Ack) EVENT(Event_GmLimitTimeCatcher_CoinAck) EVENT(Event_GmLimitTimeCatcher_GrabAck) \
                                  EVENT(Event_Grade_SeasonInit_Ack) EVENT(Event_HeroArmsCastAck) EVENT(                                                                          \
                                      Event_HeroResetSuccess) EVENT(Event_HolidayTask_Ack) EVENT(Event_Intro_HeroStar)                                                           \
                                      EVENT(Event_Intro_HeroStarSet) EVENT(Event_LegionApplyAck) EVENT(Event_LegionApplyListAck) EVENT(                                          \
                                          Event_LegionAux_Donate) EVENT(Event_LegionBossAck) EVENT(Event_LegionDetailAck)                                                        \
                                          EVENT(Event_LegionDinner) EVENT(Event_LegionDonateTarget) EVENT(                                                                       \
                                              Event_LegionJoinSetAck) EVENT(Event_LegionLogAck) EVENT(Event_LegionLuckCatEnd)                                                    \
                                              EVENT(Event_LegionMemberAck) EVENT(Event_LegionRecommendAck) EVENT(                                                                \
                                                  Event_LegionRollingOpenAck) EVENT(Event_LegionSearchAck) EVENT(Event_LegionTickOutAck)                                         \
                                                  EVENT(Event_LimitTimeHeroDraw_Ack) EVENT(Event_MirageEventPortal_Ack) EVENT(                                                   \
                                                      Event_MirageRefreshBuff_Ack) EVENT(Event_MowenDecompose_Ack)                                                               \
                                                      EVENT(Event_Peerage_Data_Ack) EVENT(Event_PrayLanternDraw_Ack) EVENT(                                                      \
                                                          Event_PrayLanternSelect_Ack) EVENT(Event_RandomFightStart_Ack)                                                         \
                                                          EVENT(Event_RankAward_Ack) EVENT(                                                                                      \
                                                              Event_Refresh_ServerList) EVENT(Event_Season_HeroDraw_Ack)                                                         \
                                                              EVENT(Event_Season_MonthAward_Ack) EVENT(Event_Season_TaskAck) EVENT(                                              \
                                                                  Event_SelectBoxOpen_Ack) EVENT(Event_SelectCombatList_Ack)                                                     \
                                                                  EVENT(Event_Server_Role) EVENT(Event_SetCountry_Ack) EVENT(                                                    \
                                                                      Event_SetHopeHero_Ack) EVENT(Event_SetMultLayout)                                                          \
                                                                      EVENT(Event_Smelt_EquipFrag_Ack) EVENT(                                                                    \
                                                                          Event_Smelt_EquipMeltCalc_Ack) EVENT(Event_Smelt_HeroFrag_Ack)                                         \
                                                                          EVENT(Event_Smelt_HeroResetCalc_Ack) EVENT(                                                            \
                                                                              Event_StarAward_Ack) EVENT(Event_TaskAck)                                                          \
                                                                              EVENT(Event_UpgradeBuff_Ack) EVENT(                                                                \
                                                                                  Event_UpgradeFightStart_Ack) EVENT(Event_VipHeroBox_Ack)                                       \
                                                                                  EVENT(Event_VipHeroHide_Ack) EVENT(                                                            \
                                                                                      Event_VipHero_Ack) EVENT(Event_Vip_DailyAward_Ack)                                         \
                                                                                      EVENT(Event_Vip_LevelPack_Ack) EVENT(                                                      \
                                                                                          Event_WS_Equip_Compose_Ack) EVENT(Event_WS_Equip_HoleRefresh_Ack)                      \
                                                                                          EVENT(Event_WS_Equip_StarUpgrade_Ack) EVENT(                                           \
                                                                                              Event_WS_HeroFrag_Compose_Ack)                                                     \
                                                                                              EVENT(Event_WorldEvent_AskEnd_Ack) EVENT(                                          \
                                                                                                  Event_WorldEvent_Ask_Ack)                                                      \
                                                                                                  EVENT(Event_WorldEvent_RollingEnd_Ack) EVENT(                                  \
                                                                                                      Event_WorldEvent_Rolling_Ack)                                              \
                                                                                                      EVENT(                                                                     \
                                                                                                          Event_WorldFarmland_Upgrade_Ack)                                       \
                                                                                                          EVENT(                                                                 \
                                                                                                              Event_WorldSmithy_Ack)                                             \
                                                                                                              EVENT(                                                             \
                                                                                                                  Event_WorldSmithy_Upgrade_Ack)                                 \
                                                                                                                  EVENT(                                                         \
                                                                                                                      Event_WorldWoodland_Upgrade_Ack)                           \
                                                                                                                      EVENT(                                                     \
                                                                                                                          Event_World_OpenFog_Ack)

enum GameEvent : unsigned short {
  Event_None,
#define EVENT(name) name,
  GAME_EVENTS(EVENT)
#undef EVENT
      Event_Count
};

const char* eventName(GameEvent event);
