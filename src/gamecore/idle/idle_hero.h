// One fighter of an idle scene. The scene puts whole sides into a state; from there he goes on by himself: he comes in,
// looks for somebody to fight and strikes until that one falls. Enemies only swing, and fall.
#pragma once
#include <optional>

#include "engine/node.h"
#include "gamecore/idle/idle_define.h"

class ProgressBar;
class mxUIAnimation;
class qnIdleSystem;
struct HeroAvatarRow;

enum class IdleHeroState { Show = 1, Fight, FocusTarget, Die, MoveForward, Sweep };

class qnIdleHero : public Node {
 public:
  qnIdleHero(qnIdleSystem& scene, ForceType side, const HeroRow& hero, int avatarId, int formationIndex);

  const int gid;  // tells the heroes of a scene apart
  const ForceType forceType;
  const int formationIndex;
  const HeroRow& heroRecord;
  const double maxHp;
  double curHp = maxHp;
  int targetUniqueId = 0;
  bool isShowOk = false;    // he has set out for his place
  bool isRealDied = false;  // and is seen no more

  bool isDie() const { return curHp <= 0; }
  bool isBoss() const { return formationIndex == 3; }
  int getAvatarId() const;
  Vec2 overHead() const;                        // where numbers and words rise from, in the scene
  Vec2 bonePlace(std::string_view bone) const;  // in the scene, too

  IdleHeroState getCurrStateId() const { return state_; }
  void setCurrState(IdleHeroState state);
  void update(float seconds) override;
  void addHp(const qnIdleHero& attacker, double change, bool critical);

 private:
  bool isOwn() const { return forceType == ForceType::Left; }
  void enterShow();
  void enterDie();
  void runTo(Vec2 goal, float pace = 1);
  bool hasArrived(float seconds);  // true once, at the end of a run
  bool hasWaited(float seconds);
  void search(float seconds);
  void focusTarget();
  Vec2 getBeattackPosition(const qnIdleHero& attacker) const;
  void swing();
  void fight(float seconds);
  void fade(float seconds);

  qnIdleSystem& scene_;
  const HeroAvatarRow& avatarRecord_;
  mxUIAnimation& anim_;
  ProgressBar* hud_ = nullptr;  // enemies have one
  IdleHeroState state_ = IdleHeroState::Show;
  std::optional<Vec2> goal_;
  float wait_ = 0;  // until the next step of the state
  bool blowIsDue_ = false, killTarget_ = false;
};

// A figure on its shadow, as large as the fighters are.
mxUIAnimation& addIdleFigure(Node& holder, ForceType side, int avatarId);
