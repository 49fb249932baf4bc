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
inline constexpr int MAX_CHAT_LEN = 150;     // characters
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
ENUM(EEquipType, Weapon = 1, Armor, Mount, Cloak, Book, Magic);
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
ENUM(EEquipSlotType, Hero = 1, Bag);
ENUM(EFormationTip, Arena = 1, Friend, Legion, Stranger);

// Answers that the client tells apart by name; every code has its text under "EErrorCode." and the number.
ENUM(EErrorCode, AccountBindFail = 30081, SDKTokenError = 30083, UserTicketError = 30085, NotLoginGame = 30087,
     RepeatLoginGame = 30089, AlreadyLoginGame = 30091, NotInOpenTime = 30101, BagEquipLimit = 30103,
     BagMowenLimit = 30105, NothingToChange = 30183);

// ---- Accounts, channels and languages ----
ENUM(ELanguageType, zh_cn = 1, zh_tw, en, ms, vi, id, ja, ko, th, ru, de, fr, spa, pt, ph);
ENUM(EChannelType, mx = 1, visitor, googleplay, iOS, huawei, onestore, oppo, vivo, samsung, qooapp);
ENUM(ESubRoleInfoType, E_ENTER_GAME = 1, E_LOGINX, E_LVX, E_VIPX, E_PURCHASE_NEW, E_WANT_PURCHASE, E_ADJ_CREATEROLE,
     E_ADJ_ENTER_GAME, E_ADJ_PAY_SUC);

// ---- Windows ----
ENUM(ERetainLevel, Lv1 = 1, Lv2, Lv3);
ENUM(EMainTab, City = 1, World, Force, Hero, Task);
