/*
 * Binds the guild tables to their config files and gives some of them a function that enters their
 * awards as sources of items, under guild games, bosses or donation targets.
 */
#include "gamecore/guild/legion_tables.h"

BaseTable<LegionBase> kLegionBaseTable{"config/legion/qn_legionBaseJson", [](const LegionBase& base) {
                                         for (const auto& award : base.rolling.rollingAward)
                                           addSource(EItemGetWayType::GetWay_LegionRolling, award.awardList);
                                       }};
Table<LegionAuthorityRow> mxLegionAuthorityTable{"config/legion/qn_legionAuthorityCsv", by<&LegionAuthorityRow::id>};
LegionLevels mxLegionLevelTable{"config/legion/qn_legionLevelCsv"};
// Of a boss's two award lists only awardList is entered as a source; awardShow is not.
Table<LegionBossRow> mxLegionBossTable{"config/legion/qn_legionBossCsv",
                                       source<EItemGetWayType::GetWay_LegionBoss, &LegionBossRow::awardList>};
Table<BossHurtAwardRow> mxLegionBossHurtAwardTable{"config/legion/qn_legionBossHurtAwardCsv",
                                                   chestSource<EItemGetWayType::GetWay_LegionBoss>};
Table<LegionDonateTargetRow> mxLegionDonateTargetTable{
    "config/legion/qn_legionDonateTargetCsv",
    source<EItemGetWayType::GetWay_LegionDonateTarget, &LegionDonateTargetRow::awardList>};

int LegionLevels::getExpByLevel(int level) const {
  const LegionLevelRow* row = getRecord(level);
  // A missing row and a row that asks for no experience both give 0.
  return row ? row->exp : 0;
}
