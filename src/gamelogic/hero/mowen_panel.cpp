// The inscriptions that a hero wears, and the suits that they make.
#include "gamebase/slots.h"
#include "gamecore/equip/mowen_handler.h"
#include "gamelogic/hero/hero_panel.h"
#include "gamelogic/inscriptions/board.h"
#include "gamelogic/inscriptions/parts.h"
#include "gamelogic/inscriptions/screens.h"

namespace {
class qnHeroDetailWnd_Mowen : public HeroPanel {
 public:
  using HeroPanel::HeroPanel;

 private:
  void draw() override {
    board_.refresh(hero_);
    const auto worn = mxMowenHandler::caclHeroMowenSuit(hero_);
    std::vector<int> suits;
    // Only neighbours are compared, so the bonuses of one suit must stand side by side: ids 2, 2,
    // 5 give the cards 2 and 5.
    for (const SuitBonus& bonus : bonusesOf(hero_))
      if (suits.empty() || suits.back() != bonus.suit->id) suits.push_back(bonus.suit->id);
    // worn is looked up by the suit's id, not by the card's place in the row.
    fillSlots(layer.at("suits"), suits, [&worn](Node& card, int suit) { showSuit(card, suit, worn[size_t(suit)]); });
    layer.at("lbNoSuit").visible = suits.empty();
    btnChange_.at("new").visible = isBetterNewInBag();
  }

  // The best quality among the new ones is held against each one worn. With new ones of 2 and 4
  // and worn ones of 5 and 3 it is true, for 4 beats 3. A hero who wears none gets false.
  bool isBetterNewInBag() const {
    int bestNew = 0;
    for (const MowenInfo& mowen : g_GameData->MowenList)
      if (mowen.New == ETrueORFalse::True) bestNew = std::max(bestNew, mowenRowOf(mowen).quality);
    return std::ranges::any_of(hero_.MowenList,
                               [bestNew](const WornMowen& worn) { return mowenRowOf(worn.Mowen).quality < bestNew; });
  }

  qnHeroMowenComm board_{layer, [this](int type) { showMowenChangeWnd(hero_.key(), type); }};
  Button& btnChange_ = button("btnChange", [this] { showMowenChangeWnd(hero_.key()); });
};
}  // namespace

HeroPanelPtr createHeroDetailMowenPanel(Node& layer, HeroHost& host) {
  return std::make_unique<qnHeroDetailWnd_Mowen>(layer, host);
}
