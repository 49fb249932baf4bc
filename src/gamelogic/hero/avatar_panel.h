// The hero on the stage of his window: who he is, and what has just risen in him.
#pragma once
#include <map>

#include "gamelogic/hero/hero_panel.h"

class mxHeroAvatar;
class mxUIAnimation;
class qnTipTalk;

class qnHeroDetailWnd_Avatar : public HeroPanel {
 public:
  qnHeroDetailWnd_Avatar(Node& layer, HeroHost& host);
  void speak(int talkType);

 private:
  void draw() override;
  void showCaption();
  void showChanges();
  void floatUp(int line, const std::string& change, Color color);
  void onAvatarTouch();
  void onShareHero();

  mxHeroAvatar& figure_;
  mxUIAnimation& effectUpgrade_;
  Node& changes_;
  qnTipTalk& tipTalk_;
  int lastHeroTemplateId_ = 0, lastAvatarId_ = 0;
  std::map<int, double> lastAttrs_;
  const TextStyle nameStyle_ = layer.at<Label>("caption/lbName").style();
};
