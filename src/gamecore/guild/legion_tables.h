// Guilds: what they cost, what their offices may do, their levels, bosses, donations and games.
#pragma once
#include "engine/lists.h"
#include "gamecore/guild/legion_records.h"
#include "gamecore/modes/boss_hurt.h"

struct LegionBase {
  struct Icon {
    std::vector<int> iconList;
    FIELDS(iconList)
  } icon;
  int createDiamond{}, nameChangeDiamond{}, iconChangeDiamond{};
  int dailyKickLimit{};
  int quitCDHour{}, clearCDDiamond{};  // who left waits before he joins again, or pays
  struct Gift {
    int cost{}, exp{};  // exp: for the guild
    std::vector<Award> award;
    FIELDS(cost, exp, award)
  };
  struct Donate {
    int dailyCount{};
    Gift gold, diamond;
    FIELDS(dailyCount, gold, diamond)
  } donate;
  struct Dinner {
    int diamondCost{};
    FIELDS(diamondCost)
  } dinner;
  struct FreeNum {
    int member{}, adviser{}, leader{};
    int of(int office) const {
      return office == ELegionOfficial::Leader ? leader : office == ELegionOfficial::Adviser ? adviser : member;
    }
    FIELDS(member, adviser, leader)
  };
  struct RollingAward {
    int headCount{};  // the sevens thrown
    std::vector<Award> awardList;
    FIELDS(headCount, awardList)
  };
  struct Rolling {
    FreeNum freeNum;
    std::vector<int> costDiamond;  // of the n-th one that is paid (stepPrice)
    std::vector<RollingAward> rollingAward;
    std::vector<Award> awardsFor(int hits) const {
      const auto found = findIn(rollingAward, hits, &RollingAward::headCount);
      return found ? found->awardList : std::vector<Award>();
    }
    FIELDS(freeNum, costDiamond, rollingAward)
  } rolling;
  struct CombatBuff {
    int buffId{}, costDiamond{};
    FIELDS(buffId, costDiamond)
  };
  struct Boss {
    std::vector<CombatBuff> combatBuff;
    int dailyBuyNum{}, buyDiamond{};
    int priceOf(const std::vector<int>& buffIds) const {
      int sum = 0;
      for (const CombatBuff& buff : combatBuff) sum += contains(buffIds, buff.buffId) ? buff.costDiamond : 0;
      return sum;
    }
    FIELDS(combatBuff, dailyBuyNum, buyDiamond)
  } boss;
  FIELDS(icon, createDiamond, nameChangeDiamond, iconChangeDiamond, dailyKickLimit, quitCDHour, clearCDDiamond, donate,
         dinner, rolling, boss)
};
extern BaseTable<LegionBase> kLegionBaseTable;

struct LegionAuthorityRow {
  int id{};
  Text desc;
  int member{}, adviser{}, leader{};  // 1: that office may
  bool isHeldBy(int office) const {
    return (office == ELegionOfficial::Leader ? leader : office == ELegionOfficial::Adviser ? adviser : member) == 1;
  }
  FIELDS(id, desc, member, adviser, leader)
};
extern Table<LegionAuthorityRow> mxLegionAuthorityTable;

struct LegionLevelRow {
  int level{};
  int exp{};         // from the level below
  int member{};      // at most
  int donateMax{};   // that counts in a day
  int tili{};        // of a dinner
  int rollingNum{};  // that a member may pay for in a day
  FIELDS(level, exp, member, donateMax, tili, rollingNum)
};
struct LegionLevels : Table<LegionLevelRow> {
  using Table::Table;
  int getMaxLevel() const { return std::max(1, static_cast<int>(records.size())); }
  int getExpByLevel(int level) const;  // 0 without such a level
};
extern LegionLevels mxLegionLevelTable;

struct LegionBossRow {
  int bossid{};
  int tid{};                     // the unit
  std::vector<Award> awardList;  // for felling it, once
  std::vector<Award> awardShow;
  int passHurt0{}, passHurt1{};
  double passHurt() const { return passHurt0 * 1e8 + passHurt1; }  // the damage that fells it
  FIELDS(bossid, tid, awardList, awardShow, passHurt0, passHurt1)
};
extern Table<LegionBossRow> mxLegionBossTable;
extern Table<BossHurtAwardRow> mxLegionBossHurtAwardTable;

struct LegionDonateTargetRow {
  int target{};  // of a week
  std::vector<Award> awardList;
  FIELDS(target, awardList)
};
extern Table<LegionDonateTargetRow> mxLegionDonateTargetTable;
