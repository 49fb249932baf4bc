// What the codes of the cipher box bring, and which of them are found.
#include <algorithm>

#include "engine/list_view.h"
#include "engine/sprite.h"
#include "gamebase/award.h"
#include "gamebase/base_wnd.h"
#include "gamebase/slots.h"
#include "gamecore/events/operate_events.h"
#include "gamelogic/common/item.h"
#include "gamelogic/common/row_ground.h"
#include "gamelogic/events/screens.h"

// Lists the codes by state and closes with one extra row for the award that a wrong code brings.
class qnCipherBoxAwardWnd : public Wnd<qnCipherBoxAwardWnd> {
 public:
  static constexpr WndTraits traits{.layout = "cipherbox_award", .keep = ERetainLevel::Lv2, .popIn = true};

  void refresh(std::vector<CipherTarget> codes) {
    // Codes with State 0 come before those with State 1, and equal ones keep the order they were
    // given in.
    std::ranges::stable_sort(codes, {}, &CipherTarget::State);
    // The size before the extra row is added is that row's index: with five codes it is 5, and the
    // row is numbered 6.
    const int wrong = int(codes.size());
    codes.push_back({.Cipher = {}, .Award = awardForWrongCipher()});
    at<ListView>("listCodes").fill(std::move(codes), [wrong](Node& row, const CipherTarget& code, int index) {
      row.at<Box>("card").setGround(rowGround(index == wrong));
      row.at<Label>("lbNumber").setText(numText(index + 1));
      row.at("lbError").visible = index == wrong;
      row.at("code").visible = index != wrong;
      row.at("taken").visible = code.State == 1;
      qnItem(row.at("award")).refreshAward(code.Award);
      // A code without text is drawn as four zeros, which showSymbol turns into the picture
      // numbered 0.
      fillSlots(row.at("code"), code.Cipher.empty() ? std::string("0000") : code.Cipher, showSymbol);
    });
  }

 private:
  // The server's text names a picture: anything but a symbol stays a secret.
  static void showSymbol(Node& place, char symbol) {
    // '3' gives picture 3; '0', '7' or a letter gives picture 0.
    const int number = symbol >= '1' && symbol <= '5' ? symbol - '0' : 0;
    static_cast<Sprite&>(place).swapPicture("image/qn_operate/cipherbox/cipherbox_" + numText(number) + ".png");
  }
};

void showCipherBoxAwardWnd(const std::vector<CipherTarget>& codes) { openWnd<qnCipherBoxAwardWnd>(codes); }
