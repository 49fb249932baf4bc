// The player's team, the teams that he has saved, and his formations.
#include <algorithm>
#include <set>

#include "engine/font.h"
#include "engine/lists.h"
#include "engine/random.h"
#include "gamebase/award.h"
#include "gamebase/player_text.h"
#include "gamebase/version.h"
#include "gamecore/formation/formation_handler.h"
#include "gamecore/formation/formation_tables.h"
#include "practice/owned.h"
#include "practice/rules.h"

namespace {
// Limits only the adding of new places in save(); a place that already exists can be overwritten
// however full the list is.
constexpr int savedTeams = 10;

// One shape for all the requests on teams and formations. Count is read by levelUpFormation alone,
// Layout by setTeam alone.
struct FormationReq {
  int FormationId{}, Count{1};
  std::vector<int> Layout;
  FIELDS(FormationId, Count, Layout)
};

// The result refers into the stored list, so a change through it changes the player's data. Do not
// hold it across addFormation, which appends to that same list.
FormationDetail& formationOf(Player& player, int formationId) {
  auto& formations = player.data.FormationInfo.edit().FormationList;
  return needRow(findIn(formations, formationId, &FormationDetail::FormationId), ERefusal::Locked);
}

// ---- Teams ----
// Only his own heroes, each once, on cells that take heroes, and one at least.
void setTeam(Player& player, const std::vector<int>& layout) {
  // Always nine cells. A shorter layout leaves the rest at 0, and entries past the ninth are
  // ignored.
  std::vector<int> team(9);
  std::set<int> heroes;
  for (size_t cell = 0; cell < std::min(layout.size(), team.size()); ++cell) {
    if (layout[cell] == 0) continue;
    const HeroInfo& hero = heroOf(player, layout[cell]);
    // The insert comes last because it also records the hero. For a hero met a second time, say in
    // cells 0 and 3, it returns false and the team is refused.
    refuseIf(getFormationSlots[cell] == 0 || hero.FashionAwake.MasterId != 0 || !heroes.insert(hero.key()).second,
             ERefusal::NotAllowed);
    team[cell] = hero.key();
  }
  // A layout of nothing but zeros ends here. The stored team is replaced only below, after every
  // check.
  refuseIf(heroes.empty(), ERefusal::NoTeam);
  player.data.BattleLayout.edit().Layout = team;
}
void setLayout(Player& player, const FormationReq& request) { setTeam(player, request.Layout); }
// The right side of the assignment runs first, so a formation he does not own is refused before
// the choice is touched.
void setFormation(Player& player, const FormationReq& request) {
  player.data.BattleLayout.edit().FormationId = formationOf(player, request.FormationId).FormationId;
}
void setBattle(Player& player, const FormationReq& request) {
  setTeam(player, request.Layout);
  setFormation(player, request);
}

// ---- Saved teams: their places count from 1 ----
void number(std::vector<LayoutInfo>& teams) {
  // Index repeats the position that requests go by, so it must be rewritten after each move or
  // removal. When the second of three teams goes, the old third gets Index 2.
  for (size_t place = 0; place < teams.size(); ++place) teams[place].Index = static_cast<int>(place) + 1;
}
// Turns a place counted from 1 into an iterator. It holds only until the list grows or shrinks.
std::vector<LayoutInfo>::iterator savedTeam(Player& player, int index) {
  auto& teams = player.data.LayoutInfo;
  refuseIf(index < 1 || index > static_cast<int>(teams.size()), ERefusal::IllegalRequest);
  return teams.begin() + (index - 1);
}
// Overwrites a saved team, or adds one when Index is the next free place. With three teams, 1 to 3
// overwrite, 4 adds and 5 is refused by savedTeam.
void save(Player& player, const LayoutInfo& request) {
  needOpen(player, EFuncType::Layout);
  auto& teams = player.data.LayoutInfo;
  // Five entries here, not the nine cells of setTeam. Zeros stand for empty places and may repeat,
  // so they are left out of the test for doubles.
  refuseIf(request.Layout.size() != 5, ERefusal::IllegalRequest);
  for (const int hero : request.Layout)
    if (hero != 0) refuseIf(std::ranges::count(request.Layout, heroOf(player, hero).key()) > 1, ERefusal::NotAllowed);
  refuseIf(characterCount(request.Name) > MAX_ROLENAME_LEN || !isValidText(request.Name), ERefusal::BadWords);
  // The result is dropped; the call is there to refuse a formation that he does not own.
  formationOf(player, request.FormationId);
  // The empty entry gives savedTeam a place to find on the next line. This comes after all checks,
  // so no refusal leaves an empty team behind.
  if (request.Index == static_cast<int>(teams.size()) + 1 && request.Index <= savedTeams) teams.emplace_back();
  *savedTeam(player, request.Index) = request;
}
void moveToTop(Player& player, const LayoutInfo& request) {
  const auto team = savedTeam(player, request.Index);
  // Rotating only the range up to the team brings it to the front and keeps the order of the
  // others: A B C D with Index 3 becomes C A B D.
  std::rotate(player.data.LayoutInfo.begin(), team, team + 1);
  number(player.data.LayoutInfo);
}
void removeSavedTeam(Player& player, const LayoutInfo& request) {
  player.data.LayoutInfo.erase(savedTeam(player, request.Index));
  number(player.data.LayoutInfo);
}

// ---- Formations ----
// Passive skills open with the level; every formation strengthens all heroes.
void countFormations(FormationInfo& info) {
  // Skills and totals are built afresh on each call, so it can run after any change without
  // counting twice. The map also puts AttrList in order of attribute type.
  std::map<int, double> sums;
  for (FormationDetail& formation : info.FormationList) {
    const FormationRow* row = mxFormationCsvTable.getRecord(formation.FormationId);
    if (!row) continue;
    formation.PasSkill.clear();
    // The list was emptied just above, so no skill appears twice. A skill with unlock 10 is
    // missing at level 9 and present at level 10.
    for (const int skill : row->pasSkill)
      if (const FormationSkillRow* passive = mxFormationSkillCsvTable.getRecord(skill);
          passive && passive->unlock <= formation.Level)
        formation.PasSkill.push_back(skill);
    if (const FormationAttrRow* attrs = mxFormationAttrCsvTable.getRecord(row->attrId, formation.Level)) {
      // The order must follow the enumerators from HP to Speed, since the index is the type less
      // HP: at4 belongs to HP, at5 to the type after it.
      const int values[] = {attrs->at4,  attrs->at5,  attrs->at6,  attrs->at7,  attrs->at8,  attrs->at9,
                            attrs->at10, attrs->at11, attrs->at12, attrs->at13, attrs->at14, attrs->at15};
      for (int type = EAttrType::HP; type <= EAttrType::Speed; ++type) sums[type] += values[type - EAttrType::HP];
    }
  }
  info.AttrList.clear();
  // Attributes that come to zero in total are left out of the list.
  for (const auto& [type, value] : sums)
    if (value != 0) info.AttrList.push_back({static_cast<EAttrType>(type), EAttrAdditionType::Fixed, value, 0});
}

// Neither asks a price nor looks for a double; activate does both beforehand. The passive skills
// start empty because countFormations fills them in.
void addFormation(Player& player, const FormationRow& row) {
  FormationInfo& info = player.data.FormationInfo.edit();
  info.FormationList.push_back(
      {.FormationId = row.id, .Level = 1, .Grade = 1, .ActSkill = {row.actSkill, 1}, .PasSkill = {}});
  countFormations(info);
}

// A grade without a row in the table is one past the last, hence the refusal.
void payGrade(Player& player, int formationId, int grade) {
  const FormationGradeRow* row = mxFormationGradeCsvTable.getRecordByGrade(formationId, grade);
  refuseIf(!row, ERefusal::AtTheTop);
  player.pay(row->costList);
}

void activate(Player& player, const FormationReq& request) {
  needOpen(player, EFuncType::Formation);
  const FormationRow* row = mxFormationCsvTable.getRecord(request.FormationId);
  const auto& formations = player.data.FormationInfo->FormationList;
  refuseIf(!row || contains(formations, request.FormationId, &FormationDetail::FormationId), ERefusal::IllegalRequest);
  // The price of a new formation is that of its first grade.
  payGrade(player, row->id, 1);
  addFormation(player, *row);
}

void levelUpFormation(Player& player, const FormationReq& request) {
  needOpen(player, EFuncType::Formation);
  FormationDetail& formation = formationOf(player, request.FormationId);
  // The lowest of three limits counts: with 120 in the table, 100 in the version and a player of
  // level 35, the formation stops at 35.
  const int top = std::min(
      {mxFormationUpgradeCsvTable.getMaxLevel(), g_VersionMgr.getMaxRoleLevel(), player.data.RoleBaseInfo->Level});
  // At the end of its grade it waits for the next one.
  const auto mayRise = [&] {
    // A row found at the present level marks the end of a grade. If the row at level 20 has grade
    // 2, a formation of grade 2 stops there, and rises again once gradeUp has made it 3.
    const FormationGradeRow* step = mxFormationGradeCsvTable.getRecord(formation.FormationId, formation.Level);
    return formation.Level < top && !(step && step->grade == formation.Grade);
  };
  // The lambdas hold the formation by reference, so limit and price follow the level reached so
  // far.
  raise(
      player, request.Count, ERefusal::LevelTooLow, mayRise,
      [&] {
        // The price stands in the row of the level to be reached: going from 4 to 5 costs what row
        // 5 says.
        const double exp = needRow(mxFormationUpgradeCsvTable.getRecord(formation.Level + 1)).exp;
        return std::vector<Award>{coins(EMoneyType::FormationExp, exp)};
      },
      [&] { ++formation.Level; });
  // Passive skills and attributes depend on the level, so they are counted again once the rise is
  // over.
  countFormations(player.data.FormationInfo.edit());
}

void gradeUp(Player& player, const FormationReq& request) {
  needOpen(player, EFuncType::Formation);
  FormationDetail& formation = formationOf(player, request.FormationId);
  const FormationGradeRow* step = mxFormationGradeCsvTable.getRecord(formation.FormationId, formation.Level);
  // The same test that halts levelUpFormation, turned round: a grade can rise only where the level
  // is waiting for it.
  refuseIf(!step || step->grade != formation.Grade, ERefusal::LevelTooLow);
  payGrade(player, formation.FormationId, formation.Grade + 1);
  // No recount is needed, as countFormations looks at the level and not at the grade.
  ++formation.Grade;
}

// A try may fail. Each failure brings the next one nearer to success.
void raiseFormationSkill(Player& player, const FormationReq& request) {
  needOpen(player, EFuncType::FormationSkill);
  FormationDetail& formation = formationOf(player, request.FormationId);
  const FormationActSkillRow* next = mxFormationActSkillUpgradeTable.getRecord(formation.ActSkill.Level + 1);
  refuseIf(!next, ERefusal::AtTheTop);
  refuseIf(formation.Level < next->formationLvl, ERefusal::LevelTooLow);
  // Paid before the draw, so a failed try costs as much as a good one. Only the first entry of the
  // list is charged.
  player.pay({next->costList.front()});
  // Failures are kept for each formation apart. This is a reference, so the assignments below
  // store the new count.
  Json& failures = player.own["formationSkill" + numText(formation.FormationId)];
  // With a rate of 0.2 the chance is 0.2 at first, 0.4 after one failure and 0.6 after two.
  const double chance = next->rate * (1 + fromJson<int>(failures));
  if (commonRandom().fraction() < chance) {
    ++formation.ActSkill.Level;
    // The next level starts again from its own plain rate.
    failures = 0;
  } else {
    failures = fromJson<int>(failures) + 1;
  }
}

// The rows marked active are given without payGrade. The formation chosen at the start is the
// first row of the table.
void beginFormations(Player& player) {
  for (const FormationRow& row : mxFormationCsvTable.records)
    if (row.active) addFormation(player, row);
  player.data.BattleLayout.edit().FormationId = mxFormationCsvTable.records.at(0).id;
}
}  // namespace

// The name at the end of each entry is the part of the player's data that its rule changes.
extern const Feature formationFeature{
    .rules = {{"GS_Formation_SetLayout_Req", rule(setLayout), {"BattleLayout"}},
              {"GS_Formation_SetFormation_Req", rule(setFormation), {"BattleLayout"}},
              {"GS_Layout_SetBattle_Req", rule(setBattle), {"BattleLayout"}},
              {"GS_Layout_Set_Req", rule(save), {"LayoutInfo"}},
              {"GS_Layout_SortTop_Req", rule(moveToTop), {"LayoutInfo"}},
              {"GS_Layout_Remove_Req", rule(removeSavedTeam), {"LayoutInfo"}},
              {"GS_Formation_Activate_Req", rule(activate), {"FormationInfo"}},
              {"GS_Formation_LevelUpgrade_Req", rule(levelUpFormation), {"FormationInfo"}},
              {"GS_Formation_GradeUpgrade_Req", rule(gradeUp), {"FormationInfo"}},
              {"GS_Formation_ActSkillLevel_Req", rule(raiseFormationSkill), {"FormationInfo"}}},
    .func = EFuncType::Formation,
    .begin = beginFormations};
