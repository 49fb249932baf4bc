// A fight that runs by itself and is only there to be watched: the player's team against waves of his idle chapter's
// enemies. Nothing of it reaches the server, and it has a generator of its own, so that no battle feels it.
#pragma once
#include <functional>

#include "engine/random.h"
#include "gamecore/combat/battle_view.h"
#include "gamecore/idle/batch_gold.h"
#include "gamecore/idle/idle_effects.h"
#include "gamecore/idle/idle_hero.h"

struct IdleChapterRow;

// What a scene needs of the screen that shows it.
class IdleHost {
 public:
  virtual void showBubble(Vec2 at, ECombatBubble kind, double value) = 0;
  virtual bool isInFront() const = 0;   // otherwise it makes no sound, and few coins fall
  virtual Vec2 chestPlace() const = 0;  // where coins fly to, on the screen
  virtual Vec2 goldIconPlace() const = 0;

 protected:
  ~IdleHost() = default;
};

enum class IdleState { Invalid, Ready, Fight, Sweep };

class qnIdleSystem {
 public:
  using Side = std::vector<Ref<qnIdleHero>>;

  // Fighters stand in `field`; in `goldNode` the coins fly, and above them stands what somebody says.
  qnIdleSystem(IdleHost& host, Node& field, Node& goldNode);
  qnIdleSystem(const qnIdleSystem&) = delete;

  void start();  // both sides come in anew, the player's as he has set it up
  void update(float seconds);
  // The team charges through five enemies. `then` follows it, however it ends; that of a charge under way follows now.
  void sweep(std::function<void()> then);
  void endSweep();
  void emitGold(std::function<void()> onArrival);  // the chest is emptied into the gold icon

  IdleState getCurrStateId() const { return state_; }
  float sceneMoveSpeed() const;  // of the landscape; 0 while they fight
  bool isTalking() const { return talker_ != nullptr; }
  const Side& leftPlayer() const { return left_; }
  const Side& rightPlayer() const { return right_; }
  const qnBatchGold& batchGold() const { return batchGold_; }

  // ---- For its heroes
  Random random{commonRandom().next()};
  int nextGid() { return ++lastGid_; }
  const IdleChapterRow& chapter() const;  // of the moment
  bool isAllNpcInFight() const;
  qnIdleHero* getEnemy(int gid) const;  // the fallen, too
  // The nearest whom nobody fights yet; when all are taken, the nearest.
  const qnIdleHero* findTarget(const qnIdleHero& seeker) const;
  void calcDamage(const qnIdleHero& attacker, qnIdleHero& target);
  void showBubble(const qnIdleHero& hero, ECombatBubble kind, double value);
  void dropGold(const qnIdleHero& fallen);
  void leadCharge(const qnIdleHero& first);

 private:
  void fill(Side& side, ForceType forceType, std::vector<const HeroRow*> heroes);
  void clearHeros(Side& side);
  void refreshOwnHeros();
  void refreshWave();
  void updateFight();
  void createSweepAvatars();
  void updateSweep(float seconds);
  void runOver(Vec2 place);
  void updateTalk(float seconds);
  bool hasSkyAbove(const qnIdleHero& hero) const;
  void placeBubble();
  void pointTail();
  void hideBubble();
  Vec2 inShower(Vec2 place) const { return batchGold_.localOf(field_.worldOf(place)); }

  IdleHost& host_;
  Node& field_;
  qnBatchGold& batchGold_;
  qnIdleEffectSystem effectSystem_{field_};
  Side left_, right_;
  IdleState state_ = IdleState::Invalid;
  bool isMoving_ = false;
  int lastGid_ = 0;
  size_t lastNpcCount_ = 0;

  std::vector<Ref<Node>> sweepAvatars_;
  std::function<void()> afterSweep_;

  Node &talk_, &tail_;
  const qnIdleHero* talker_ = nullptr;
  float talkWait_ = 0;  // until the line goes, or the next may come
};

// The scene of the idle window and that of the World tab, while they exist.
inline qnIdleSystem *g_IdleSystem = nullptr, *g_GuajiSystem = nullptr;
