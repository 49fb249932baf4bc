// A sentence beside the control that was touched. The next touch takes it away.
#include <algorithm>

#include "gamebase/base_wnd.h"
#include "gamebase/layout.h"
#include "gamelogic/tips/screens.h"

class qnTipTextWnd : public Wnd<qnTipTextWnd> {
 public:
  static constexpr WndTraits traits{};

  qnTipTextWnd() {
    box_.name = "box";
    box_.anchor = {};
    closeOutside(add(make<Node>()));  // everything is outside of nothing
  }

  void refresh(const std::string& text, const Node* anchor) {
    box_.at<Label>("lbText").setText(text);
    box_.settle();
    // The box is given a size that keeps a margin of 40 free on both sides of the window, and the
    // clamp further down relies on that width.
    box_.takeSize(box_.wantedSize(size.w - 2 * kMargin));
    const Vec2 low = anchor ? localOf(anchor->worldOf({anchor->size.w / 2, 0})) : Vec2{};
    const Vec2 high = anchor ? localOf(anchor->worldOf({0, anchor->size.h})) : Vec2{};
    // The box goes under the control if it fits there. With the control's lower edge at 100, a box
    // 60 high starts at 100 - 8 - 60 = 32; one 120 high would start at -28, so it goes above the
    // control instead.
    const float below = low.y - kGap - box_.size.h;
    box_.position = {std::max(kMargin, std::min(low.x - box_.size.w / 2, size.w - kMargin - box_.size.w)),
                     below >= 0 ? below : high.y + kGap};
  }

 private:
  static constexpr float kMargin = 40, kGap = 8;
  Node& box_ = add(loadLayoutNode("tip_text"));
};

void showTextTip(const std::string& text, const Node* anchor) { openWnd<qnTipTextWnd>(text, anchor); }
