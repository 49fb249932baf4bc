// The city's bar that keeps the player's next task in view. A touch takes him to where it is done, or claimed.
#pragma once
#include "engine/label.h"
#include "gamebase/events.h"

class qnDoudongEffect;

class PeerageBar {
 public:
  explicit PeerageBar(Node& bar);
  void refreshPeerage();
  void shake();

 private:
  void refreshPeerageTxt(const std::string& text);

  Node& bar_;
  Node& view_ = bar_.at("view");
  Node& strip_ = view_.add(make<Node>());
  Label &text_, &copy_;
  qnDoudongEffect& effectDoudong_;
  const EventToken answered_;
};
