// Attributes, bonds, suit, gems and story of a piece of equipment: <bagequipinfo name="detail"/> in a <scroll>.
//
//   qnBagEquipDetail(at("detail")).refreshDetail(equip, wearerTid);
#pragma once
#include "gamecore/player/goods.h"

class Node;
struct EquipRow;

// Of an unknown template it goes on showing what it did.
class qnBagEquipDetail {
 public:
  explicit qnBagEquipDetail(Node& node) : node_(node) {}

  void refreshDetail(const EquipInfo& equip, int wearerTid = 0);  // with a wearer: how much of the suit he has on
  void refreshFragDetail(int equipTid);                           // as it comes when it is made

 private:
  void refreshCommon(const EquipRow& row, const std::vector<Attr>& attrs, int wearerTid);
  void refreshFate(const EquipRow& row);
  void refreshSuit(int suitId, int wearerTid);
  void refreshGems(const EquipInfo& equip);

  Node& node_;
};

// "hole1" to "hole5" below the node, each with its picture "gem".
void showGemHoles(Node& holes, const EquipInfo& equip);
