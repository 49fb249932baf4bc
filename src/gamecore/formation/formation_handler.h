// The player's main team, and his formations.
#pragma once
#include <array>
#include <string>
#include <vector>

#include "gamebase/attr.h"
#include "gamecore/player/goods.h"
#include "gamecore/player/role_info.h"

struct BattleLayout {
  int FormationId{};
  std::vector<int> Layout;  // hero template ids by slot, 0 for an empty one
  int ZhanweiId{};
  FIELDS(FormationId, Layout, ZhanweiId)
};
struct LayoutInfo {  // a saved team
  int Index{};
  std::string Name;
  std::vector<int> Layout;
  int FormationId{};
  FIELDS(Index, Name, Layout, FormationId)
};

struct ActSkillInfo {
  int SkillId{}, Level{};
  FIELDS(SkillId, Level)
};
struct FormationDetail {
  int FormationId{}, Level{}, Grade{};
  ActSkillInfo ActSkill;
  std::vector<int> PasSkill;  // the active ones
  FIELDS(FormationId, Level, Grade, ActSkill, PasSkill)
};
struct FormationInfo {
  std::vector<FormationDetail> FormationList;  // the activated ones
  std::vector<Attr> AttrList;
  FIELDS(FormationList, AttrList)
};

// Whom the player is about to fight.
struct EnemyHero {
  int TemplateId{}, Index{}, Level{}, AvatarId{}, QualityLevel{};
  HeroArms Arms{};
  int State{};  // EBattleHeroState
  FIELDS(TemplateId, Index, Level, AvatarId, QualityLevel, Arms, State)
};
struct EnemyTeam {
  ::RoleBaseInfo RoleBaseInfo;
  std::vector<EnemyHero> HeroList;
  FIELDS(RoleBaseInfo, HeroList)
};

// Slots are numbered 1 to 9 over the 3 x 3 grid of a side; only the odd ones take heroes.
class FormationSlots {
 public:
  static constexpr int count = 12;  // the last three ride along, always empty
  // A saved team has five positions: the slots 1, 3, 5, 7 and 9.
  static FormationSlots ofPositions(const std::vector<int>& heroes);
  int& operator[](int slot) { return heroes_[static_cast<size_t>(slot - 1)]; }
  int operator[](int slot) const { return heroes_[static_cast<size_t>(slot - 1)]; }
  std::string toText() const;  // as it is sent
  bool operator==(const FormationSlots&) const = default;
  auto begin() const { return heroes_.begin(); }
  auto end() const { return heroes_.end(); }

 private:
  std::array<int, count> heroes_{};
};

class mxFormationHandler {
 public:
  FormationSlots slots;                     // windows edit it in place, then save
  std::string lastSlots;                    // as the server last confirmed it
  bool isSelfClick = false;                 // the last team saved had a hero picked, who says his line
  int lastFormationId = 0, lastLevel = -1;  // whose skill was last tried, and the skill's level before

  void reset() { slots = {}; }
  void replaceSlots(const std::vector<int>& heroes);
  bool isEmpty() const { return getWorkingHeroCount() == 0; }
  int getWorkingHeroCount() const { return static_cast<int>(getWorkingHero().size()); }
  std::vector<const HeroInfo*> getWorkingHero() const;
  bool isWorking(int heroTid) const;
  bool isInFormation(int heroTid) const { return heroTid > 0 && isWorking(heroTid); }

  void updateServerFormation(const BattleLayout& layout);
  void save();  // the team shows at once; one that is refused or lost gives way to the server's
  // Sends a team, unless the server has it already.
  void sendLayout(const FormationSlots& team);
  void onLayoutAnswered();  // before the answer's layout is taken over
  void onRefused();         // of any request: a team under way is given up for the one that the server has
  std::vector<const HeroInfo*> getSortedHeros() const;
  void onAutoFormation();

  const FormationDetail* getFormationDetail(int formationId) const;  // nothing when it is not activated
  bool isTechOpen(int formationId) const { return getFormationDetail(formationId) != nullptr; }
  const ActSkillInfo* getFormationActSkill(int formationId) const;
  bool isPassiveActive(int formationId, int skillId) const;
  double getFormationAttr(int attrType) const;

 private:
  int unanswered_ = 0;  // teams sent whose answer is still to come
};
