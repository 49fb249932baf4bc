// What the windows of inscriptions show and do alike. They keep an inscription's id, and look up how it stands.
#pragma once
#include "gamecore/equip/mowen_tables.h"
#include "gamecore/player/goods.h"
#include "gamelogic/inscriptions/screens.h"

class ListView;
class Node;
class TabRow;

inline constexpr int kMowenRoom = 200;  // in the bag

const MowenInfo* ownedMowen(const std::string& mowenId);  // nothing when it is gone
const MowenRow& mowenRowOf(const MowenInfo& mowen);       // an empty one for an unknown template
bool isLocked(const MowenInfo& mowen);
bool isOfSuits(const MowenInfo& mowen, const MowenTicks& ticks);
int yieldOf(const MowenInfo& mowen);  // when it is broken up

// ---- Suits
struct SuitBonus {
  const MowenSuitRow* suit;
  int pieces, buffId;
  std::string line() const;  // "2 of the suit: …"
};
std::vector<SuitBonus> bonusesOf(int suitId, int pieces = 4);  // those that so many pieces bring
std::vector<SuitBonus> bonusesOf(const HeroInfo& hero);
void showSuit(Node& card, int suitId, int pieces = 4);  // <mowen_suit/>
void showBonusButtons(Node& row, const std::vector<SuitBonus>& bonuses);

// ---- One inscription: "thing", "lbName", "mainAttr" and "subAttrs"
void showMowen(Node& sheet, const MowenRow& row, const MowenInfo* owned);
void showMowenOffers(Node& node, const MowenInfo& mowen);  // <mowen_offers/>: its lock and its next level
void wearMowen(const MowenInfo& mowen, int heroTid);       // asks first when it is another's

// ---- Lists
void titlePlaces(TabRow& places);
// Of <tb_bagitem/>. A touch opens the tip, for that hero if there is one.
void fillMowens(ListView& list, const std::vector<const MowenInfo*>& mowens, int heroTid = 0);
