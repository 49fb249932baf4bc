// What sweeps have brought, a row for each, uncovered one after the other: the same in every mode that has stages.
#pragma once
#include "engine/scroll_view.h"
#include "gamebase/award.h"
#include "gamebase/base_wnd.h"

class qnSweepWnd : public mxBaseWnd {
 public:
  static constexpr WndTraits traits{.layout = "force_sweep", .keep = ERetainLevel::Lv2};

 protected:
  // How it is done again.
  struct Mode {
    int batch;  // so many at once
    std::string batchTitle;
    int vigor;      // for one
    int doubledAs;  // the function whose events double these drops, or 0
    std::function<void(int times)> sweep;
  };

  qnSweepWnd(std::string winName, const WndTraits& own);
  void reveal(const std::vector<std::vector<Award>>& sweeps, Mode mode);

 private:
  Award cost(int times) const { return coins(EMoneyType::Tili, mode_.vigor * times); }
  void revealRow(Node& row, size_t icons);
  void setRevealing(bool revealing);
  void showCosts();
  void sweep(int times);

  ScrollView& list_ = at<ScrollView>("sweeps");
  Mode mode_{};
};
