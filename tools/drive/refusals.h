// What the server refuses, beside the control that was touched last: a button that was lit for it should have been dim,
// or its window should have said why. Lives as long as somebody plays.
#pragma once
#include <map>

#include "engine/node.h"
#include "gamelogic/messages/effects.h"

class Refusals final : public Effects {
 public:
  Refusals() { g_Effects = this; }
  ~Refusals() override { g_Effects = before_; }
  Refusals(const Refusals&) = delete;
  Refusals& operator=(const Refusals&) = delete;

  void afterTouch(std::string path, const Node& control);
  void toastError(const std::string& text, int code) override;

  std::map<std::string, int> counts;  // by control and reason

 private:
  Effects* const before_ = g_Effects;
  std::string touched_;  // empty for what looked dim
};
