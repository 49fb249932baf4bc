/*
 * Loads the trial bosses, their layers and their awards, and answers for names, texts, open days
 * and skills. A boss is a unit in a team: getBossTemplateId finds him by his place, and the hero
 * table gives his name and skills.
 */
#include "gamecore/modes/trial_boss_tables.h"

#include "gamecore/hero/hero_table.h"

TrialBosses mxTrialBossTable{"config/trialBoss/qn_trialBossCsv"};
TrialBossLayers mxTrialBossLayerTable{"config/trialBoss/qn_trialBossLayerCsv", by<&TrialBossLayerRow::layer>};
// A row is found by boss and layer together, and both of its award lists are registered as
// sources.
Table<TrialBossAwardRow> mxTrialBossAwardTable{"config/trialBoss/qn_trialBossAwardCsv",
                                               by<&TrialBossAwardRow::id, &TrialBossAwardRow::layer>,
                                               levelSource<EItemGetWayType::GetWay_TrialBoss, &TrialBossAwardRow::id,
                                                           &TrialBossAwardRow::layer, &TrialBossAwardRow::awardList>,
                                               levelSource<EItemGetWayType::GetWay_TrialBoss, &TrialBossAwardRow::id,
                                                           &TrialBossAwardRow::layer, &TrialBossAwardRow::awardshow>};

int TrialBosses::getBossTemplateId(int boss) const {
  const TrialBossRow* team = getRecord(boss);
  // An unknown team gives -1, while a boss place that is empty or not in use gives 0.
  return team ? team->unitAt(team->boss) : -1;
}
std::string TrialBosses::getTrialBossName(int boss) const {
  const HeroRow* hero = mxHeroTable.getRecord(getBossTemplateId(boss));
  return hero ? hero->name.str() : "";
}
std::string TrialBosses::getTrialBossDesc(int boss) const {
  const TrialBossRow* team = getRecord(boss);
  return team ? team->desc1.str() : "";
}
std::string TrialBosses::getTrialBossDesc2(int boss) const {
  const TrialBossRow* team = getRecord(boss);
  return team ? team->desc2.str() : "";
}

std::string TrialBosses::getOpenDays(int boss) const {
  std::string days;
  // Each day has its own text, counted from 11792: an openWeek of 1, 0, 1 gives 11792 and 11794,
  // each after a space. For an unknown boss only the closing text remains.
  if (const TrialBossRow* team = getRecord(boss))
    for (size_t day = 0; day < team->openWeek.size(); ++day)
      if (team->openWeek[day] != 0) days += " " + getStringTable(11792 + static_cast<int>(day));
  return days + getStringTable(11799);
}

bool TrialBosses::isTrialBossSkill(int skill) const {
  // Only the unit on the boss's place is looked at, so skills of his companions don't count. Teams
  // whose boss has no hero row are passed over.
  for (const TrialBossRow& team : records)
    if (const HeroRow* hero = mxHeroTable.getRecord(team.unitAt(team.boss)))
      for (int slot = 1; slot <= 5; ++slot)
        if (hero->skillId(slot) == skill) return true;
  return false;
}

int TrialBossLayers::getRoleLevelUnlock(int layer) const {
  const TrialBossLayerRow* row = getRecord(layer);
  // An unknown layer gives 0, just like a row that asks for no level.
  return row ? row->roleLvl : 0;
}
