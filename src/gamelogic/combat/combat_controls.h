// The buttons above the hero cards: pause, speed, automatic combat, focus fire and the formation's skill.
#pragma once
#include "engine/progress_bar.h"
#include "gamelogic/combat/console_kit.h"

class CombatControls {
 public:
  explicit CombatControls(Node& wnd);
  CombatControls(const CombatControls&) = delete;

  // Which of them the player has, in this battle and as far as he has come.
  void refresh(Battle& battle);
  void update(Battle& battle);

 private:
  void onSpeed();
  void updateMult();
  void onAuto();
  void onFocus();
  void updateFocus(const Battle& battle);
  void refreshLegend(const mxCombatLegend& legend);
  void updateLegendEnergy(const mxCombatLegend& legend);
  void onLegendTouch();
  bool explainLegend() const;

  Node& wnd_;
  Button &btnMuilt_ = wnd_.at<Button>("btnMuilt"), &btnAuto_ = wnd_.at<Button>("btnAuto"),
         &btnFocus_ = wnd_.at<Button>("btnFocus");
  Node& focusCd_ = wnd_.at("spriteFocusCD");
  ProgressBar& energy_ = wnd_.at<ProgressBar>("barLegend");
  mxUIAnimation& fxLegend_ = wnd_.at<mxUIAnimation>("fxLegend");
  int lastEnergyPercent_ = -1;
};
