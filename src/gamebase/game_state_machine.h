// The three top states of the client and the order of a frame.
#pragma once
#include <array>
#include <functional>
#include <memory>
#include <vector>

enum GameStateId { GameState_Invalid, GameState_Logo, GameState_Login, GameState_Main, GameState_Max };

class GameState {
 public:
  virtual ~GameState() = default;
  virtual void onEnter() = 0;
  virtual void onExit() = 0;
  virtual void onUpdate(float /*dt*/) {}
  virtual void onEnterBackground() {}
  virtual void onEnterForeground() {}
  virtual bool isFighting() const { return false; }  // a battle is on the screen
};

// Fires once a period, for one frame; what a late frame is over does not count towards the next.
class Pulse {
 public:
  explicit Pulse(float period) : period_(period) {}
  void step(float dt) {
    time_ += dt;
    passed_ = time_ >= period_;
    if (passed_) time_ = 0;
  }
  bool passed() const { return passed_; }

 private:
  float period_, time_ = 0;
  bool passed_ = false;
};

class mxGameStateMachine {
 public:
  mxGameStateMachine();

  void RegisterState(int id, std::unique_ptr<GameState> state);
  // Takes effect within the next frame; the last request of a frame holds.
  void SetState(GameStateId id);
  // At once, into no state at all; a switch that was asked for is called off.
  void leaveState();
  GameStateId getCurrStateId() const { return current_; }
  bool isFighting() const { return current_ == GameState_Main && state(current_)->isFighting(); }

  // One frame. Real time, whatever the battle speed.
  void update();
  // Periodic work tests these instead of keeping timers.
  bool isOneSecondPassed() const { return oneSecond_.passed(); }
  bool isFiveSecondPassed() const { return fiveSeconds_.passed(); }
  bool isTenSecondPassed() const { return tenSeconds_.passed(); }

  void setTimeScale(float scale);
  float getTimeScale() const;

  // Runs every frame after the state, in the order in which they were added.
  void addService(std::function<void(float)> service) { services_.push_back(std::move(service)); }
  // Runs every frame before a pending switch.
  void addFrameStart(std::function<void()> start) { starts_.push_back(std::move(start)); }
  void setBackKeyHandler(std::function<void()> handler) { backKey_ = std::move(handler); }

  void appDidEnterBackground();
  void appWillEnterForeground();

 private:
  GameState* state(GameStateId id) const { return states_[size_t(id)].get(); }
  void switchState();

  std::array<std::unique_ptr<GameState>, GameState_Max> states_;
  GameStateId current_ = GameState_Invalid, next_ = GameState_Invalid;
  double lastTime_;
  Pulse oneSecond_{1}, fiveSeconds_{5}, tenSeconds_{12};
  std::vector<std::function<void(float)>> services_;
  std::vector<std::function<void()>> starts_;
  std::function<void()> backKey_;
};

extern mxGameStateMachine* g_GameStateMachine;
