/*
 * Defines the trial tables and has the unlock steps sorted by role level.
 */
#include "gamecore/modes/trial_tables.h"

BaseTable<TrialBase> kTrialBaseTable{"config/trial/qn_trialBaseJson"};
Table<TrialRow> mxTrailCsvTable{"config/trial/qn_trialCsv", source<EItemGetWayType::GetWay_Trial, &TrialRow::award>};
UnlockSteps mxTrailUnlockCsvTable{"config/trial/qn_trialUnlockCsv", sortedBy<&UnlockStepRow::roleLvl>};
