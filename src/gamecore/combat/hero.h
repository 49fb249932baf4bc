// One fighter of a battle: what it is, how it stands, and every change that rules, skills and buffs make to it. It
// never draws; what happens to it is told to the battle's view.
#pragma once
#include <any>
#include <array>
#include <bitset>
#include <map>
#include <typeindex>

#include "gamecore/combat/battle_info.h"
#include "gamecore/combat/battle_tables.h"
#include "gamecore/combat/battle_view.h"
#include "gamecore/combat/buff_id.h"
#include "gamecore/combat/timeline.h"

class Battle;
struct SkillDef;
struct Unit;
enum class Trigger;

// ---- Modifiers. Whoever adds one takes the same amount back. ----

// What a skill is worth: a factor of the base damage and an amount on top. Heals and shields use the same two.
struct Terms {
  double ratio = 0, abs = 0;
  constexpr Terms operator*(double n) const { return {ratio * n, abs * n}; }
  constexpr Terms operator+(Terms o) const { return {ratio + o.ratio, abs + o.abs}; }
  // Strengthened by a passive: its ratio is a share of this one.
  constexpr Terms raised(Terms by) const { return {ratio * (1 + by.ratio), abs + by.abs}; }
  constexpr double of(double amount) const { return amount * ratio + abs; }
  // One of that many sections of a damage, made greater or smaller.
  constexpr double heighten(double damage, int sections) const { return damage * (1 + ratio) + abs / sections; }
  constexpr double lessen(double damage, int sections) const { return damage * (1 - ratio) - abs / sections; }
};

// Kinds of hits that damage can be raised or lowered for: by the attack, by the other hero's country and type, by the
// attacker's skill.
enum class Scope { Physic, Magic, Wei, Shu, Wuu, Qun, Li, Zi, Ti, Skill0, Skill1, Count };
// Chances in per mille, added to those of the hero's own hits (Attack) or of hits on it (Defend).
enum class RateSide { Attack, Defend, Count };
enum class RateKind { Violent, Unhit, Count };  // critical, dodged
enum class RateScope { Any, Magic, Physic, Skill0, Skill1, Count };

template <class Key, class Value>
class EnumArray {
 public:
  constexpr Value& operator[](Key key) { return values_[static_cast<size_t>(key)]; }
  constexpr const Value& operator[](Key key) const { return values_[static_cast<size_t>(key)]; }
  constexpr void fill(const Value& value) { values_.fill(value); }
  constexpr auto begin() const { return values_.begin(); }
  constexpr auto end() const { return values_.end(); }
  constexpr auto begin() { return values_.begin(); }
  constexpr auto end() { return values_.end(); }

 private:
  std::array<Value, static_cast<size_t>(Key::Count)> values_{};
};

// ---- Damage shields: pools of points that are spent before HP, in this order. ----
enum class Pool { Physic, Magic, Value, Sunshangxiang, Sunquan, Jingang, Daqiao, Qidun, Huoyanlongzhao, Count };
struct ShieldPool {
  double total = 0, left = 0;
};

// ---- Counters that skills fill and spend ----
struct HeroEnergy {
  int count = 0, maxCount = 0;  // see Pips
  bool visible = false;
  void add(int n = 1) { count = std::min(count + n, maxCount); }
  bool full() const { return count >= maxCount; }
  void clear() { count = 0; }
};
struct HeroEnergyCaopi {
  std::array<EQiziType, 5> slots{};
  bool visible = false;
  int count() const;
  void add(EQiziType stone);  // nothing when all slots are filled
  void clear() { slots = {}; }
};
struct HeroEnergySunhao {
  int baoli = 0;  // 0 to 5
  bool visible = false;
  void add(int n = 1) { baoli = std::clamp(baoli + n, 0, 5); }
};
// Damage that a skill of its owner stores up to a limit.
struct DamageStore {
  double value = 0, max = 0;
  void add(double n) { value = std::min(value + n, max); }
  int percent() const;
};

class mxHero {
 public:
  // The entry must name a template of the tables: see mxCombatPlayer, which leaves others out.
  mxHero(Battle& battle, ForceType side, const BattleHeroDetail& detail, double factor);
  mxHero(const mxHero&) = delete;
  ~mxHero();
  void loadSkill();

  Battle& battle;
  const ForceType forceType;
  BattleHeroDetail detail;
  const double attrFactor;
  const BattleTables::Hero& record;
  const Unit& unit;

  // ---- Who it is ----
  int slot() const { return detail.Index; }
  int templateId() const { return detail.TemplateId; }
  int level() const { return std::max(detail.Level, 1); }
  int avatarId() const { return avatarId_; }
  int armsType() const { return detail.Arms ? detail.Arms->Type : 0; }
  double armsSuppress() const;
  bool isPhysicHero() const { return record.attackType == EAttackType::Physic; }
  bool isMagicHero() const { return record.attackType == EAttackType::Magic; }
  bool isMale() const { return record.sex == 1; }
  bool isCountry(int country) const { return record.country == country; }
  bool isType(int heroType) const { return record.heroType == heroType; }
  bool isHelper() const { return detail.State == EBattleHeroState::Helper; }
  bool hasBossState() const { return detail.State == EBattleHeroState::Boss; }
  bool isBigBoss() const;  // a boss of the guild or the world
  bool isLegionBoss() const;
  bool isWorldBoss() const;  // any enemy of a world-boss battle
  // Heroes are the same when they stand on the same slot of the same side.
  bool isSame(const mxHero* other) const { return other && other->forceType == forceType && other->slot() == slot(); }

  // ---- Attributes (EAttrType) ----
  double attr(int type) const { return attrs_[static_cast<size_t>(type)]; }
  double baseAttr(int type) const { return baseAttrs_[static_cast<size_t>(type)]; }
  void addAttr(int type, double n);
  void updateFightProperty();
  double getAttack() const { return attr(isPhysicHero() ? EAttrType::PhysicAttack : EAttrType::MagicAttack); }
  double speed() const { return attr(EAttrType::Speed); }
  double fightValue() const { return detail.FV; }
  double fv = 0;  // of the player who owns the team, with that player's VIP level
  int vip = 0;

  // ---- HP and MP ----
  double curHp = 0, maxHp = 0, baseMaxHp = 0;
  double curMp = 0;
  static constexpr double maxMp = 100;
  bool isDie() const { return curHp <= 0; }
  int getHpPercent() const;
  int getMpPercent() const;
  int getMsPercent() const;  // what is left of all shields
  int getZcPercent() const;  // the special bar of a few heroes
  // A signed change with all rules that apply: returns the change as shown, 0 when refused.
  double addHp(mxHero* by, double value, bool violent = false, Floating = {}, double absorbed = 0);
  void addMp(double n, bool shown = true);
  void setCurHp(double hp) { curHp = hp; }
  void addBuffMaxHp(double ratio, bool shown = true);
  void reduceBuffMaxHp(double ratio);

  // ---- Marks, states and modifiers ----
  bool is(EBuff mark) const { return marks_[markOf(mark)]; }
  void mark(EBuff mark, bool on) { marks_[markOf(mark)] = on; }
  int layers(EBuff buff) const;  // Guwu, Baonu, Rende, Yunlv
  void setLayers(EBuff buff, int layers);
  void decBaonuLayer(int n = 1);
  bool isMirrored() const { return jingxiangL == 1 || jingxiangR == 1; }
  int jingxiangL = 0, jingxiangR = 0;  // 0 no mirror, 1 bound to it, 2 the mirror is resolved
  mxHero* tiaoxinSrc = nullptr;
  double yeguiHp = 0, qinyinCureValue = 0;
  std::bitset<4> formation8, formation9;  // by country from 0: favoured against, guarded from one other country
  bool firstDeathSaves[3] = {};           // Dingfeng, round and Jingang shield

  EnumArray<Scope, double> dealt, taken;      // shares added to damage dealt; factors on damage taken
  double dealtAbs[2] = {}, takenAbs[2] = {};  // physical, magical
  EnumArray<RateSide, EnumArray<RateKind, EnumArray<RateScope, double>>> rates;
  void addTaken(Scope scope, double x);  // x of 0.3: 30% less
  void removeTaken(Scope scope, double x);
  // More damage dealt and less taken, for good: {Scope::Physic}, {Scope::Magic} or both.
  void addDealt(std::initializer_list<Scope> kinds, Terms terms);
  void addDefend(std::initializer_list<Scope> kinds, Terms terms);
  double violentPercent = 0, violentAbs = 0;  // on critical damage
  bool nextMustViolent = false;
  double nextDamageAbs = 0;  // on the next hit
  double cureExtraPercent = 0, cureExtraMp = 0, killExtraMp = 0;
  double buffRoundHpAdd = 0, buffRoundMpAdd = 0, formationRoundHpPoint = 0;
  int skill0TargetType = -1, skill0TargetSelfType = -1;  // overrides of the normal attack, -1 for none
  double skill0DamageRatio = 0, skill0SelfDamageRatio = 0, skill0AddMp = 0;
  int firstDamageBuff = 0, firstDefendBuff = 0;
  bool firstDamageFlag = true;

  // ---- Shields ----
  EnumArray<Pool, ShieldPool> pools;
  void setPool(Pool pool, double value) { pools[pool] = {value, value}; }
  bool topUpPool(Pool pool, double value);  // only a pool that still holds something
  void clearPools();                        // all but Huoyanlongzhao
  double useDamageShield(double damage, int attackType);

  // ---- Counters and stores ----
  HeroEnergy energy;
  HeroEnergyCaopi energyCaopi;
  HeroEnergySunhao energySunhao;
  const DamageStore* bar = nullptr;  // what the special bar over it shows
  // What the file of a unit keeps for this hero, in a struct of its own.
  template <class Kept>
  Kept& own() const {
    std::any& kept = own_[typeid(Kept)];
    return kept.has_value() ? *std::any_cast<Kept>(&kept) : kept.emplace<Kept>();
  }

  // ---- Statistics ----
  double damageStat = 0, behitStat = 0, cureStat = 0;
  int killStat = 0;
  bool isHaveDamageStat = true;
  mxHero* lastAttacker = nullptr;

  // ---- Skills and turns ----
  std::vector<std::unique_ptr<Skill>> skillList;
  Skill* skill(int index) const;  // its own skill of that index, or none
  std::vector<Skill*> hooked;     // those that the shared rules ask: see hook.h
  Skill& learn(std::unique_ptr<Skill> skill);
  Skill* bigSkill = nullptr;
  Skill* curSkill = nullptr;
  bool roundEnded = false;
  int accumRoundCount = 0;
  int lastMpFullTime = 0;  // frames since the MP bar is full
  bool canExecQte = true;
  void clearRoundFlag();
  void roundBegin();
  void roundBeginQteNormal();
  bool hasSkillExecing() const;
  bool isExecBigSkilling() const;
  bool isExecing(Trigger trigger) const;
  bool isCanExecBigSkill() const;
  bool checkAndExecBigSkill();
  void execPassiveSkill(Trigger trigger);

  // ---- The reaction ring ----
  int lastQteLeftRound = -100, lastQteRightRound = -100;
  EQTEEval qteEval = EQTEEval::Bad;
  int qteComboCount = 0;
  mxHero* qteTarget = nullptr;
  bool isQting() const;
  void enterQte(mxHero& target);
  void comboQte();
  void setQteEval(EQTEEval eval);
  void exitQte();
  double getQteEvalDamage() const;

  // ---- Where it is and how it looks ----
  Vec2 position, fixPosition;
  bool moving = false;
  void moveTo(Vec2 to, Ticks time);
  void placeAt(int slot);  // takes another slot of its side
  Vec2 getBeattackPosition(const mxHero& attacker, int skillSeqIndex) const;
  std::string_view getIdleWeakSequence() const;
  std::string_view showSequence = ANIMATION_SEQUENCE_SHOW, reviveSequence = ANIMATION_SEQUENCE_IDLE;
  std::string_view behitSequence = ANIMATION_SEQUENCE_BEHIT;
  std::string_view idleSequence{};                       // for a hero who has another one, and never looks weak
  void play(std::string_view sequence, Ticks into = 0);  // once, then back to the idle or weak loop
  void idle();
  void playBehit(int effectId, bool shake);

  // ---- Its life on the field ----
  HeroState state = HeroState::Invalid;
  bool isReadyFight = false, isRealDied = false;
  void setCurrState(HeroState next);
  bool isReviving() const { return state == HeroState::Revive; }
  void update();
  void standDown();  // whatever it does ends, and it is back on its slot
  void clearHeroAddedProperty();
  void leave();  // its wave is over: nothing of it acts any more

  bool isGone = false;  // it left with its wave

  // What it is doing. A paused hero's timeline stands still. A line that belongs to another skill than the one under
  // way ends that skill and brings the hero home.
  Timeline timeline;
  void startLine(Ref<Line> line, Skill& source);
  void pause();
  void resume();

 private:
  void readAttributes();
  void readNpcAttributes();
  void newMyRound();
  void execSequenceSkill();
  void updateRoundEndFlag();
  void roundEnd();
  bool triggerFirstDeathAttack(double value);
  void refreshMaxHp();
  void enterState();
  void leaveDeath();
  void checkDiedEnd();
  void updateState();

  int avatarId_ = 0;
  std::array<double, 16> attrs_{}, baseAttrs_{}, addedAttrs_{};
  std::bitset<BUFF_MARKS> marks_;
  int guwu_ = 0, baonu_ = 0, rende_ = 0, yunlv_ = 0;
  double buffMaxHpAdd_ = 0;
  mutable std::map<std::type_index, std::any> own_;
  Skill* lineSource_ = nullptr;
  std::vector<int> mySkillSequence_;
  int curSkillSequenceIndex_ = -1;
  Ticks stateUntil_ = 0;
  int dieFrames_ = 0;
  bool diedEnd_ = false;
};

inline constexpr double BOSS_HP = 2147383647;  // the guild's and the world's bosses are measured by damage
// With how many HP somebody enters a battle who has so many outside of it.
double hpInBattle(double hp, int combatType, ForceType side, bool isBoss);
