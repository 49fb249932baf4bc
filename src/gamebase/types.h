// The constants and enumerations that several features share. Their numbers stand in stored settings, in the data files
// or in messages: add members, but never renumber them. Enumerations of a single feature live beside it.
#pragma once
#include "gamebase/enum.h"

// Drawing orders far above and below all ordinary content, with room for offsets around them.
inline constexpr int ZORDER_TOP = 100'000'000;
inline constexpr int ZORDER_BOTTOM = -100'000'000;
inline constexpr int ZORDER_DARK = 10'000;  // the battle's dimming layer; heroes lifted above it get this added
// The lowest number is asked first.
inline constexpr int TOUCHPRIORITY_MIN = -100'000'000;
inline constexpr int TOUCHPRIORITY_MAX = 100'000'000;
inline constexpr int MOVE_TEST_DELTA = 20;  // a touch that moved no further is still a tap

inline constexpr const char* NOTIFY_TAG_PATH = "image/qn_common/notify.png";
inline constexpr const char* NOTIFY_I_PATH = "image/qn_common/notify_i.png";

inline constexpr int MAX_ROLE_LEVEL = 100;   // rows of the level files; what players can reach now is getMaxRoleLevel()
inline constexpr int MAX_ROLENAME_LEN = 21;  // bytes: seven Chinese characters
inline constexpr int MAX_CHAT_LEN = 150;     // bytes
inline constexpr int MAX_FRIENTS_NUM = 50;
inline constexpr int MAX_FRIENTS_ACTION = 30;
inline constexpr int MAX_TILI_RECOVER = 120;
inline constexpr int RET_OK = 0;
inline constexpr int NET_TIMEOUT = 15;  // seconds

inline constexpr int NEWTAG_STATE_CLOSE = 0;
inline constexpr int NEWTAG_STATE_OPEN = 1;
inline constexpr int NEWTAG_STATE_OPENED = 2;

// ---- Resources and their kinds ----
ENUM(EResourceType, Money = 1, Props, Item, Equip, Hero, Gem, HeroFrag, EquipFrag, Box, Mowen, Talisman);
ENUM(EMoneyType, Gold = 1, Diamond = 2, Tili = 4, HeroSoul = 11, EquipSoul = 12, BarSoldier = 13, BarGeneral = 14,
     Friendly = 15, Arena = 16, Legion = 17, Bgz = 18, Pata = 19, Food = 20, Turntable = 21, Visit = 22, Sweep = 23,
     WorldWar = 25, RoleExp = 32, HeroExp = 33, SkillExp = 34, FormationExp = 35, EquipHole = 36, Mochen = 37,
     HeroHall = 38, GradeRaceScore = 42, LimitTimeHero = 51, LimitVipHero = 52, CatcherCoin = 53, SeasonHeroJade = 54,
     SeasonHeroScore = 55, PrayLanternCoin = 56);
ENUM(EItemType, HeroXiulian = 1, HeroTupo, HeroReset, RoleNameCard, Revive, ArtifactStar, Gem, Cost, RandBox, SelectBox,
     ComposeBox);
// JiZi and Exchange are what live events let stages drop.
ENUM(EPropsType, JiZi = 1, HeadFrame = 2, Exchange = 3, PlayerStyle = 4, Fashion = 5, Artifact = 6, Pickaxe = 7,
     Drill = 8, Bomb = 9, Ore = 10);
ENUM(EBoxType, RandBox = 1, SelectBox, ComposeBox, AwardBox);
ENUM(EEquipType, Weapon = 1, Armor, Mount, Cloak, Book, Magic);
ENUM(EMowenType, Type1 = 1, Type2, Type3, Type4, Type5, Type6);
ENUM(EGoodsType, Func = 1, Gift, Season, Subscribe, Recharge);
ENUM(EQuality, White = 1, Green, Blue, Purple, Golden, Red, Orange, Colour, Max = 8);

// ---- Heroes ----
ENUM(EAttrType, STR = 1, INT, VIT, HP, PhysicAttack, PhysicDefend, MagicAttack, MagicDefend, Violent, Tough, Hit, Dodge,
     PierceDamage, Block, Speed, MinNum = 1, MaxNum = 15);
ENUM(EAttrAdditionType, Fixed = 1, Percent);
ENUM(EArmsType, Archer = 1, Cavalry, Marine, Mauler, Magic);
ENUM(ECountryType, Wei = 1, Shu, Wu, Qun);
ENUM(EHeroType, STR = 1, INT, VIT);
ENUM(EAttackType, Physic = 1, Magic);
ENUM(ERarityType, R = 1, SR, SSR);
ENUM(ESkillType, Active = 1, Passive);
ENUM(ETalkType, Introduce = 1, Win, Lose, Click);

// ---- Battles ----
ENUM(EBattleResult, Fail, Win1, Win2, Win3);
ENUM(EBattleHeroState, Boss = 1, Helper);
ENUM(ETrialType, RoundKill = 1, RoundLive, ImageFight, GoldFarming);

// ---- Functions and how they open ----
// The numbers are the ids of the unlock file and part of stored keys. Announcements that a restart must not lose need a
// number up to SmeltGemCompose.
ENUM(EFuncType, Force = 20, Idle = 31, HeroLevel = 51, HeroQuality = 52, HeroStar = 53, HeroSkill = 54,
     HeroXiulian = 55, HeroFate = 56, HeroSoul = 57, HeroFashion = 58, Formation = 61, FormationSkill = 62, Layout = 63,
     Miji = 68, Train = 69, EquipLevel = 71, EquipStar = 74, EquipGem = 75, Mowen = 76, Artifact = 77, Talisman = 78,
     TalismanCast = 79, Shop1 = 81, Shop2 = 82, Shop3 = 83, Shop4 = 84, Bar = 91, BarHope = 92, Chat = 93, Friends = 94,
     DailyTask = 95, Peerage = 96, Overlord = 97, Rank = 98, MonthSeason = 99, Arena = 101, Pata = 102, Bgz = 103,
     Bloody = 104, Mirage = 105, CrossGradeRace = 106, CrossWorldWar = 107, WorldWarTrial = 108, FriendsCombat = 109,
     Trial = 111, TrialRoundKill = 112, TrialRoundLive = 113, TrialImageFight = 114, TrialGoldFarming = 115,
     TrialBoss = 116, ForceElite = 121, WorldBoss = 122, Legion = 131, LegionBoss = 132, ArtVote = 141,
     SmeltHeroFrag = 177, SmeltHeroReset = 178, SmeltHeroChuangong = 179, SmeltEquipMelt = 180, SmeltEquipInherit = 181,
     SmeltGemCast = 182, SmeltGemCompose = 183);
ENUM(EUnlockType, RoleLevel = 1, MainLevel);
ENUM(EFunShowTime, Home, Imm, NoTip);
ENUM(ElegionFuncType, Dinner = 1, Task = 2, Rolling = 3, Boss = 5);
ENUM(EShopType, Shop1 = 1, Shop2, Shop3, Shop4);

// Where a resource comes from. The order is the one in which sources are listed; 0 stands for "no source".
ENUM(EItemGetWayType, GetWay_ForceAward = 1, GetWay_ForceElite, GetWay_TrialBoss, GetWay_Idle, GetWay_Task,
     GetWay_Peerage, GetWay_Upgrade, GetWay_Tili, GetWay_OnlineAward, GetWay_Bar, GetWay_Shop1, GetWay_Shop2,
     GetWay_Shop3, GetWay_Shop4, GetWay_Exchange, GetWay_Box, GetWay_HeroFragSoul, GetWay_EquipFragSoul,
     GetWay_EquipSoul, GetWay_TechStar, GetWay_Arena, GetWay_Bgz, GetWay_Pata, GetWay_Trial, GetWay_WorldBoss,
     GetWay_Mirage, GetWay_Grade, GetWay_LegionBoss, GetWay_LegionParty, GetWay_LegionRolling, GetWay_LegionDonate,
     GetWay_LegionDonateTarget, GetWay_Sign, GetWay_OperateForce, GetWay_OperateElite, GetWay_OperateTrialBoss,
     GetWay_SeasonTask, GetWay_SeasonHero, GetWay_SeasonScore, GetWay_SeasonShop, GetWay_Overlord, GetWay_VipTequan,
     GetWay_VipGift, GetWay_VipDaily, GetWay_VipShop, GetWay_MonthCard, GetWay_Subscribe_1, GetWay_Subscribe_2,
     GetWay_DirectBuy);

// ---- What the server says of the player ----
ENUM(ECommonState, NO, YES, END);
ENUM(ETrueORFalse, False, True);
ENUM(EDailySignState, Signing = 1, Signed, Repair);
ENUM(EChargebackState, None, Warning, Danger);
ENUM(ERoleState, Init, Online, Offline);  // Init: there is none yet
ENUM(ELikeState, Empty, Like, Dislike);
ENUM(EEquipSlotType, Hero = 1, Bag);
ENUM(EBarType, Normal = 1, Friend, Country);
ENUM(ESeasonHeroType, First = 1);
ENUM(EFormationTip, Arena = 1, Friend, Legion, Stranger);
ENUM(ERankType, RoleLevel = 1, Force, Idle, Arena, Pata, FV, HeroSoul, WorldBoss, MaxNum = 8);
ENUM(ELegionOfficial, Member = 1, Adviser, Leader);
ENUM(EChatType, EWorld = 1, EServer, ELegion, EPrivate, ESystem);
ENUM(EChatId, Text, LegionInvite, BarShare, FormationShare, HeroShare, EquipShare, Hole5Share, HeroComment,
     BattleResult, SeasonHero);

// Kinds of live events, the ids of their records. Tabs of kinds up to NorviceRecharge can show the holiday mark.
ENUM(EOperateType, RechargeDaily = 1, RechargeDailySingle = 2, RechargeDailySum = 3, RechargeSingle = 4,
     RechargeSum = 5, ConsumDailySum = 7, ConsumSum = 8, LimitTimeHero = 9, LimitTimeShop = 10, LimitVipHero = 11,
     LoginSum = 12, DailyActive = 13, BarDrawNormal = 14, BarDrawCountry = 15, DoubleDropForce = 16,
     DoubleDropElite = 17, DoubleDropTrial = 18, Bloody = 19, PropsExchange = 20, ScratchCard = 21, JiZi = 22,
     CollectHero = 23, CipherBox = 24, BarrageCmd = 25, SuperCard = 26, LimitTimeCatcher = 27, HolidayTask = 28,
     PrayLantern = 30, ResourceExchange = 31, Fusion = 33, NorviceRecharge = 34, DailySign = 36, LuckyDiamond = 37,
     DailyTili = 38, Zhanling = 39, LoginAward = 40, LoginAward30 = 41, EndlessMine = 42, ArtVote = 43);
ENUM(EOpeartePlanType, Holiday = 1);

// Answers that the client tells apart by name; every code has its text under "EErrorCode." and the number.
ENUM(EErrorCode, AccountBindFail = 30081, SDKTokenError = 30083, UserTicketError = 30085, NotLoginGame = 30087,
     RepeatLoginGame = 30089, AlreadyLoginGame = 30091, NotInOpenTime = 30101, BagEquipLimit = 30103,
     BagMowenLimit = 30105);

// ---- Accounts, channels and languages ----
ENUM(ELanguageType, zh_cn = 1, zh_tw, en, ms, vi, id, ja, ko, th, ru, de, fr, spa, pt, ph);
ENUM(EChannelType, mx = 1, visitor, googleplay, iOS, huawei, onestore, oppo, vivo, samsung, qooapp);
ENUM(ESubRoleInfoType, E_ENTER_GAME = 1, E_LOGINX, E_LVX, E_VIPX, E_PURCHASE_NEW, E_WANT_PURCHASE, E_ADJ_CREATEROLE,
     E_ADJ_ENTER_GAME, E_ADJ_PAY_SUC);
// What the account service's post waits for; 0 when it waits for nothing.
ENUM(EAccountPost, E_MX_MSG_LOGIN = 1, E_MX_MSG_REG, E_MX_MSG_VISITOR, E_MX_MSG_VERIFY, E_MX_MSG_AC_CHECK,
     E_MX_MSG_AC_UP, E_MX_MSG_BINDPHONE, E_MX_MSG_CHANGEPWD, E_MX_MSG_FINDBACKPWD, E_MX_MSG_REFRESH_TOKEN, E_MX_REPORT);
ENUM(E_TRAN_TYPE, CHAT = 1, MAIL);

// ---- Marks ----
ENUM(ENewTagType, Arena = 1, ArtVote, Artifact, BagBox, Bar, Bgz, DecomposeTalisman, Elite, Friend, Grade, Handbook,
     HeroFashion, HeroSoul, Idle, Legion, LegionBoss, Mowen, NoviceTask14, NoviceTask7, Overlord, Pata, Peerage, Rank,
     Season, Shop, Shop2, Shop3, Shop4, SmeltEquipInherit, SmeltEquipMelt, SmeltGemCast, SmeltGemCompose,
     SmeltHeroChuangong, SmeltHeroFrag, SmeltHeroReset, Subscribe, Task, Tech, Train, Trial, Trial2, Trial3, Trial4,
     TrialBoss, Upgrade, WorldBoss);
ENUM(ERedPointType, Artifact = 1, Bag, Bar, Bloody, Chat, City, Force, Friend, HeadFrame, Hero, HeroFashion, HeroSoul,
     Legion, Mail, Miji, NoviceTask14, NoviceTask7, Operate, Rank, Season, Shop, Task, Tech, Vip, World);

// ---- Windows ----
ENUM(ERetainLevel, Lv1 = 1, Lv2, Lv3);
ENUM(EMainTab, City = 1, World, Force, Hero, Task);
ENUM(EBarTab, Season = 1, Normal, Friend, Country, Time, E_MAX = 5);
ENUM(EHeroTab, All = 1, Force, Intelligence, Tili);
ENUM(ETaskTab, Peerage = 1, Daily, Overlord);
ENUM(ESeasonTab, Hero = 1, Task, Shop);
ENUM(ESetTab, Info = 1, Head, HeadFrame, Music);
ENUM(EVipTab, Vip = 1, Subscribe, TwoCard, Gift);
ENUM(EGetWayType, NormalItem = 1, Hero);
ENUM(EBuyConfirmType, Shop = 1, SeasonShop, SeasonScore, Subscribe);
ENUM(EBuyType, E_Pata = 1, E_Trial, E_Bgz, E_LegionBoss, E_FriendsBoss, E_WorldBoss, E_Minemelee, E_Bloody, E_Arena,
     E_Grade);
ENUM(EBatchType, E_BarGeneral = 1, E_BarSoldier, E_EndlessExchange, E_EquipHole, E_Exchange, E_GradeRaceScore,
     E_HeroHall, E_HolidayTaskScore, E_JiZi, E_LimitTimeHero, E_LimitVipHero, E_ResourceExchange, E_SeasonHeroJade,
     E_TimeShop, E_Turntable, E_Visit);
