// The cipher box: four wheels of five symbols. Only the server knows the codes.
#include "gamebase/count_text.h"
#include "gamebase/text.h"
#include "gamecore/events/operate_types.h"
#include "gamelogic/events/event_wnd.h"
#include "gamelogic/events/msg_operate.h"
#include "gamelogic/events/screens.h"
#include "gamelogic/festivals/screens.h"

class qnOperate_CipherBox : public Wnd<qnOperate_CipherBox, EventWnd<CipherBox>> {
 public:
  static constexpr WndTraits traits{.layout = "operate_cipherbox", .full = true};

  qnOperate_CipherBox() {
    // The length of itemNum_ sets the number of wheels. Members are initialized before this body
    // runs, so it is already four.
    for (size_t i = 0; i < itemNum_.size(); ++i) {
      wheel(i).at<Button>("btnUp").onTap([this, i] { turn(i, 1); });
      wheel(i).at<Button>("btnDown").onTap([this, i] { turn(i, -1); });
    }
    button("btnPreview", [this] {
      if (stillRuns()) showCipherBoxAwardWnd(event()->TargetList);
    });
  }

 private:
  // Nodes are numbered from 1: index 0 is "wheel1".
  Node& wheel(size_t index) { return at("wheel" + numText(int(index) + 1)); }

  void fill(const CipherBox& event) override {
    // Count is the tries already made: 3 of 5 leave 2. At the limit the button changes its title
    // and is disabled.
    const bool mayTry = event.Count < event.LimitNum;
    at<Label>("lbAttempts").setText(text(11141) + outOf(event.LimitNum - event.Count, event.LimitNum));
    btnCheck_.setTitle(text(mayTry ? 10168 : 11142));
    btnCheck_.setEnabled(mayTry);
  }

  void turn(size_t index, int way) {
    constexpr int kSymbols = 5;
    char& symbol = itemNum_[index];
    // Adding kSymbols keeps the remainder from going negative. Down from '1': (0 - 1 + 5) % 5 = 4,
    // so '5'. Up from '5': (4 + 1 + 5) % 5 = 0, so '1'.
    symbol = char('1' + (symbol - '1' + way + kSymbols) % kSymbols);
    auto& picture = wheel(index).at<Sprite>("symbol");
    picture.swapPicture("image/qn_operate/cipherbox/cipherbox_" + std::string(1, symbol) + ".png");
    // Ends the bounce of an earlier tap, so that quick taps don't run two scalings at once.
    picture.stopActions();
    picture.run(sequence({scaleTo(0, {1, 0.4f}), scaleTo(0.15f, 1, easeBack)}));
  }

  std::string itemNum_ = "1111";
  Button& btnCheck_ = button("btnCheck", [this] {
    if (stillRuns()) GS_Operate_CipherBox_Req(uuid(), itemNum_);
  });
};

void showOperateCipherBoxWnd(const std::string& uuid) {
  openWnd<qnOperate_CipherBox>(&OperateInfo::CipherBoxList, EOperateType::CipherBox, uuid);
}
