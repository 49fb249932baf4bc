// A new name for the player's role, and one for anything else that he may name.
#include "engine/edit_box.h"
#include "engine/strings.h"
#include "gamebase/base_wnd.h"
#include "gamebase/bubble.h"
#include "gamebase/text.h"
#include "gamecore/player/data_change.h"
#include "gamecore/player/game_data.h"
#include "gamecore/player/rename_price.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/common/costs.h"
#include "gamelogic/common/name_input.h"
#include "gamelogic/messages/msg_comm.h"
#include "gamelogic/settings/screens.h"
#include "gamelogic/vip/screens.h"

namespace {
// Stays open until it is closed or holds a good name.
class NameWnd : public mxBaseWnd {
 protected:
  // The button and the edit box's own finish lead to the same onConfirm(). It is called from
  // lambdas, so the derived window is complete by the time it runs.
  NameWnd(std::string winName, const WndTraits& traits) : mxBaseWnd(std::move(winName), traits) {
    closeOutside(at("panel"));
    name_.setMaxLength(MAX_ROLENAME_LEN);
    name_.onDone([this] { onConfirm(); });
    button("btnOk", [this] { onConfirm(); });
  }
  virtual void onConfirm() = 0;

  // Passes on a trimmed name that has no fault. Otherwise the fault is itself the id of the text
  // in the bubble, with 0 for none, and the window stays open with what was typed.
  void takeName(const std::function<void(const std::string&)>& take) {
    const std::string typed(trim(name_.text()));
    if (const int fault = faultOfName(typed, 10762)) return g_Bubble.bubbleInfo(text(fault));
    // The window closes before take runs, so the taker finds it already gone.
    hide();
    take(typed);
  }

  EditBox& name_ = at<EditBox>("edName");
};

class qnChangeNameWnd : public Wnd<qnChangeNameWnd, NameWnd> {
 public:
  static constexpr WndTraits traits{.layout = "changename", .keep = ERetainLevel::Lv2, .popIn = true, .stays = true};

  qnChangeNameWnd() {
    rollNamesWith(at<Button>("btnRandom"), name_);
    // Only the price is redrawn when data changes; a full refresh() would overwrite the name being
    // typed.
    whileShown({Event_Update_Data}, [this] { showCost(); });
  }

  void refresh() {
    name_.setText(g_Self->getName());
    showCost();
  }

 private:
  void showCost() {
    // A count of 0 is a free change and swaps the price for the free mark.
    const Award price = renamePrice(*g_GameData);
    at("free").visible = price.count == 0;
    at("price").visible = price.count > 0;
    showPrice(at("price"), price);
  }

  // The price comes before the name: a player who cannot pay is sent to the VIP window and his
  // name is not checked.
  void onConfirm() override {
    // A card he has, if that is the price.
    if (!g_Self->kDataChange->owns({renamePrice(*g_GameData)})) return showVipWnd();
    takeName(GS_Reset_RoleName_Req);
  }
};

class qnChangeTextWnd : public Wnd<qnChangeTextWnd, NameWnd> {
 public:
  static constexpr WndTraits traits{.layout = "change_text", .keep = ERetainLevel::Lv2, .popIn = true, .stays = true};

  // Each opening replaces the callback, so a name goes to the present caller and not to an earlier
  // one.
  void refresh(const std::string& text, std::function<void(const std::string&)> changeText) {
    name_.setText(text);
    changeText_ = std::move(changeText);
  }

 private:
  void onConfirm() override { takeName(changeText_); }

  std::function<void(const std::string&)> changeText_;
};
}  // namespace

void showChangeNameWnd() { openWnd<qnChangeNameWnd>(); }
void showChangeTextWnd(const std::string& text, std::function<void(const std::string&)> changeText) {
  openWnd<qnChangeTextWnd>(text, std::move(changeText));
}
