// Buffs: what holds for a hero for some of its turns. See buff_kit.h for how their rows are written.
#pragma once
#include <span>

#include "gamecore/combat/hero.h"

struct Buff;

// Where the number of a term comes from.
struct Amount {
  enum Kind { Constant, Param1, Param2, ByLevel, OwnCountry } kind = Constant;
  double a = 0, b = 0, c = 0;  // a constant or a factor; for ByLevel the values of levels 1, 2 and 3 (param1)
  constexpr Amount() = default;
  constexpr Amount(double constant) : a(constant) {}
  constexpr Amount(Kind kind, double a, double b = 0, double c = 0) : kind(kind), a(a), b(b), c(c) {}
  constexpr Amount operator-() const { return {kind, -a, -b, -c}; }
};

// One thing that holds while a buff lasts. It is applied with an amount and taken back with the same.
struct Term {
  enum Kind {
    Nothing,
    Mark,
    Layers,
    Dealt,
    DealtBoth,
    DealtAbs,
    Taken,
    TakenBoth,
    TakenAbs,
    Rate,
    ViolentPercent,
    ViolentAbs,
    MaxHp,
    CureExtra,
    CureMp,
    KillMp,
    GainMp,
    FillPool,
    Skill0Target,
    Skill0SelfTarget,
    Skill0Mp,
    FirstDamage,
    FirstDefend,
    DeathSave,
    Show
  } kind = Nothing;
  int what = 0, more = 0;
  Amount amount{};
  bool keep = false;  // stays when the buff has gone
};

enum class Nature { Good, Debuff, BySign };  // BySign: a debuff when param1 is below 0

struct BuffDef {
  int id = 0;
  Nature nature = Nature::Good;
  bool shield = false;      // counts as a shield and goes when shields are cleared
  Pool pool = Pool::Count;  // ends when this pool is spent
  std::array<Term, 6> terms{};

  // How `give` makes one; without these with the record's parameters and turns.
  int maxLayers = 0;                                  // param1 = the holder's layers + those given, up to this
  Pool topsUp = Pool::Count;                          // a pool that still holds something is topped up instead
  bool restarts = false;                              // one that runs only starts its turns again
  int turns = 0;                                      // in place of the record's
  double (*usual)(const mxHero& attacker) = nullptr;  // param1 when none is given

  bool (*when)(Buff&) = nullptr;  // asked once, when it begins: false leaves the holder as it is
  void (*begin)(Buff&) = nullptr;
  void (*end)(Buff&) = nullptr;
  void (*frame)(Buff&) = nullptr;
  void (*newRound)(Buff&, int round) = nullptr;
  void (*roundOver)(Buff&) = nullptr;
  void (*turn)(Buff&) = nullptr;  // the holder's turn starts
};

// A family of buffs, as a file of buffs/ gives it.
using BuffRows = std::span<const BuffDef>;

struct Buff {
  const BuffDef& def;
  const BattleTables::Buff& record;
  mxHero* attacker;  // who gave it; none for what nobody gave
  mxHero& hero;      // who holds it
  Battle& battle;
  double param1, param2;
  int startRound, endRound;
  int curRound = 0;  // turns of its holder so far
  bool removeWhenDied, isShield;
  bool acts = true;  // its condition held when it began
  bool gone = false;
  double number = 0;  // for the row's own use
  std::array<double, 6> applied{};

  void begin();
  void end();
  bool is(EBuff id) const { return def.id == id; }
  bool isDebuff() const { return def.nature == Nature::Debuff || (def.nature == Nature::BySign && param1 < 0); }
  bool isEnd() const;
  bool isAllEnd() const { return isEnd() || curRound >= endRound; }
  bool isOneRoundEnd() const { return endRound - curRound == 1; }
};

// The row of a buff id; null for an id that no row has.
const BuffDef* findBuffDef(int buffId);

// For a buff that is given as its row says.
inline constexpr double USUAL = -1e300;

class mxBuffSystem {
 public:
  explicit mxBuffSystem(Battle& battle) : battle_(battle) {}

  // Gives a buff as skills do: the row says with which parameters and turns.
  Buff* give(EBuff buff, mxHero* attacker, mxHero& hero, double value = USUAL, double second = USUAL);
  Buff* createBuff(mxHero* attacker, mxHero& hero, int buffId, double param1, double param2, int turns);

  Buff* getHeroHasBuff(const mxHero& hero, int buffId) const;  // the oldest of that id
  bool heroHasBuff(const mxHero& hero, int buffId) const { return getHeroHasBuff(hero, buffId) != nullptr; }
  bool heroHasDebuff(const mxHero& hero) const;
  bool heroHasDebuffThisRound(const mxHero& hero) const;
  bool heroHasShield(const mxHero& hero) const;
  const std::vector<std::unique_ptr<Buff>>& list() const { return buffs_; }  // some may be gone

  void removeHeroBuffById(const mxHero& hero, int buffId);
  void removeHeroAllBuff(const mxHero& hero);
  int removeHeroAllDebuff(const mxHero& hero);   // only those that can be cleared; how many
  void removeHeroOneDebuff(const mxHero& hero);  // the latest of them
  void resetHeroAllDebuff(const mxHero& hero);
  void clearHeroShield(mxHero& hero);

  void update();
  void newRound(int round);
  void roundOver();
  void newHeroRoundBegin(const mxHero& hero);
  void newHeroRoundEnd(const mxHero& hero);

 private:
  template <class Visit>
  void forEach(Visit visit);
  template <class Visit>
  void forEachFromLast(Visit visit);
  template <class Test>
  bool any(const mxHero& hero, Test test) const;
  void remove(Buff& buff);
  void removeReplaced(const mxHero* attacker, const mxHero& hero, int buffId);
  void sweep();

  Battle& battle_;
  std::vector<std::unique_ptr<Buff>> buffs_;  // in the order given
  int walks_ = 0;                             // buffs leave the list when nobody walks it
  bool dirty_ = false;
};
