// What answers do to the client outside the player's model. It goes through here, so that a test can write it down.
#pragma once
#include <functional>
#include <string>
#include <string_view>

#include "gamebase/game_state_machine.h"

class Effects {
 public:
  virtual ~Effects() = default;
  virtual void toast(const std::string& text);
  virtual void toastError(const std::string& text, int code);
  // `show` calls the opener of that name. Write SHOW(showActiveWnd, itemId).
  virtual void open(std::string_view opener, const std::function<void()>& show);
  virtual void hide(std::string_view window);
  virtual bool isShown(std::string_view window) const;
  virtual void playSound(std::string_view path);
  virtual void setState(GameStateId state);
  // The player's state has come: whichever window waited for it takes him into the game.
  virtual void enterGame();
};

inline Effects g_RealEffects;
inline Effects* g_Effects = &g_RealEffects;

#define SHOW(opener, ...) g_Effects->open(#opener, [&] { opener(__VA_ARGS__); })
