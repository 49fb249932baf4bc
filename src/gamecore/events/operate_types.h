// What live events there are.
#pragma once
#include "gamebase/enum.h"

// Their kinds, the ids of their records. Tabs of kinds up to NorviceRecharge can show the holiday mark.
ENUM(EOperateType, RechargeDaily = 1, RechargeDailySingle = 2, RechargeDailySum = 3, RechargeSingle = 4,
     RechargeSum = 5, ConsumDailySum = 7, ConsumSum = 8, LimitTimeHero = 9, LimitTimeShop = 10, LimitVipHero = 11,
     LoginSum = 12, DailyActive = 13, BarDrawNormal = 14, BarDrawCountry = 15, DoubleDropForce = 16,
     DoubleDropElite = 17, DoubleDropTrial = 18, Bloody = 19, PropsExchange = 20, ScratchCard = 21, JiZi = 22,
     CollectHero = 23, CipherBox = 24, BarrageCmd = 25, SuperCard = 26, LimitTimeCatcher = 27, HolidayTask = 28,
     PrayLantern = 30, ResourceExchange = 31, Fusion = 33, NorviceRecharge = 34, DailySign = 36, LuckyDiamond = 37,
     DailyTili = 38, Zhanling = 39, LoginAward = 40, LoginAward30 = 41, EndlessMine = 42, ArtVote = 43);
ENUM(EOpeartePlanType, Holiday = 1);
