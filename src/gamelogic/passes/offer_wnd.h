// The base of popups that sell the paid awards of a pass: <pass_offer/>. A press goes by what holds at that moment.
#pragma once
#include "gamebase/award.h"
#include "gamebase/base_wnd.h"

class PassOfferWnd : public mxBaseWnd {
 protected:
  struct Offer {
    int goodsId;  // 0 while the server has told nothing
    bool isBought;
  };

  PassOfferWnd(std::string winName, const WndTraits& traits);
  virtual Offer offer() const = 0;

  void showOffer();
  void showPaidAwards(const Award& prize, std::vector<Award> others);  // in "listAwards"
};
