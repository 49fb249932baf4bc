// Somebody who comes for half an hour every evening and never pays. He has a practice server to himself, sends it what
// a client would send, and fights its battles on Auto.
#pragma once
#include "engine/lists.h"
#include "gamecore/combat/battle_info.h"
#include "gamecore/combat/battle_result.h"
#include "practice/owned.h"
#include "practice/rules.h"

class SensiblePlayer {
 public:
  explicit SensiblePlayer(int seed);
  void playDay();
  void sleep();
  void becomeLike(int arenaRank);  // takes the team of the fellow who holds it

  const Player& self() const { return *player_; }
  const GameData& data() const { return player_->data; }
  bool isOpen(EFuncType func) const { return isOpenFor(*player_, func); }
  long long money(int type) const { return player_->count({EResourceType::Money, type}); }

  struct Fight {
    std::string mode;   // as its messages begin: "Force", "GradeRace_Select"
    std::string place;  // the mode and what is fought for: the first of a place is a first try
    int number{};       // of the stage, floor or level
    int stars{}, rounds{};
    int level{};
    double ownValue{}, enemyValue{};  // fight values; the enemy's of his last wave
    int strikes{};                    // of his formation, and their share of the damage
    double strikeShare{};
  };
  std::vector<Fight> fights;  // today's
  double fightSeconds = 0;
  // It is open, and he has not been there today.
  bool isDue(EFuncType func, std::string_view mode) const {
    return isOpen(func) && !contains(fights, mode, &Fight::mode);
  }

  // "Bar_Draw" is GS_Bar_Draw_Req. False when it is refused.
  bool ask(const std::string& request, json::object record = {});
  const Json& answer(std::string_view field) const { return at(answer_, field); }

  // What he has got and spent so far of moneys and materials, by type and id.
  struct Flow {
    double got{}, spent{};
  };
  std::map<std::pair<int, int>, Flow> flows;

  enum Outcome { NotFought = -1, Lost };  // or the stars of a victory
  static int starsOf(const BattleResult& result) {
    return result.Result == EBattleResult::Fail ? Lost : result.Result - EBattleResult::Win1 + 1;
  }
  int fight(const std::string& mode, int combatType, json::object terms = {});
  std::function<void(const std::string& mode, int number, BattleInfo& info)> beforeBattle;  // may change it
  // After a defeat there he comes back only with a stronger team, or tomorrow.
  bool wins(const std::string& mode, int combatType, json::object terms = {});

 private:
  void noteChange(int type, const std::vector<ResourceStack>& before, const std::vector<ResourceStack>& after);

  ManualClock clock_;
  World world_{RecordStore::kInMemory};
  Player* player_{};
  Json answer_;
  bool isNew_ = true;
  std::map<std::string, double> lostWith_;
};

// ---- His habits ----
void doDailyRound(SensiblePlayer& he);  // chores.cpp
void claimAll(SensiblePlayer& he);
void shopAndDraw(SensiblePlayer& he);
std::vector<int> missingGoods(const SensiblePlayer& he);      // shopping.cpp: what the growth of his team waits for
void goShopping(SensiblePlayer& he, bool isEvening = false);  // shopping.cpp; gold he spends in the evening
void raiseTeam(SensiblePlayer& he);                           // raising.cpp
void refineTeam(SensiblePlayer& he);
void visitEvents(SensiblePlayer& he);  // events.cpp
void meetOthers(SensiblePlayer& he);   // contests.cpp
void runGradeRace(SensiblePlayer& he);
bool pushOn(SensiblePlayer& he);  // fighting.cpp; false when he has got nowhere
void useAttempts(SensiblePlayer& he);
void crossMirage(SensiblePlayer& he);  // mirage.cpp
bool sweep(SensiblePlayer& he);
// The spirits that the next promotions of his team ask for, those that he lacks.
std::vector<int> wantedSpirits(const SensiblePlayer& he);
