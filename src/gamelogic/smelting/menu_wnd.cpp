// The way to the three uses of the furnace.
#include "gamebase/base_wnd.h"
#include "gamecore/player/function_unlock.h"
#include "gamecore/player/new_tag_handler.h"
#include "gamecore/player/self_role.h"
#include "gamelogic/common/attempt.h"
#include "gamelogic/common/money_item.h"
#include "gamelogic/smelting/screens.h"

// One table, kEntries, drives the whole window: the constructor ties each button to its screen,
// and refresh sets the marks on the same cards.
class qnDecomposeListWnd : public Wnd<qnDecomposeListWnd> {
 public:
  static constexpr WndTraits traits{.layout = "decompose_list", .keep = ERetainLevel::Lv2};

  qnDecomposeListWnd() {
    closeOutside(at("panel"));
    // The handlers keep references to entries, which is sound because kEntries is static. The
    // unlock is checked at the tap, whatever the card shows.
    for (const Entry& entry : kEntries) button(entry.button, [&entry] { attempt({unlocked(entry.func)}, entry.open); });
  }

  void refresh() {
    for (const Entry& entry : kEntries) {
      Node& card = at(entry.button);
      // One answer sets both the lock and the grey picture, so they can't disagree.
      card.at("lock").visible = card.at("picture").gray = mxFunHelper.isLockNoTip(entry.func);
      card.at("new").visible = g_Self->kNewTagHandler->isNewTag(entry.tag);
    }
  }
  // The marks may have changed while another screen was in front, so they are read again.
  void onRestoreRender() override { refresh(); }

 private:
  struct Entry {
    const char* button;
    EFuncType func;
    ENewTagType tag;
    void (*open)();
  };
  // Each button named here needs the children "lock", "picture" and "new" in the layout.
  static constexpr Entry kEntries[] = {
      {"btnHeroReset", EFuncType::SmeltHeroReset, ENewTagType::SmeltHeroReset, showHeroResetWnd},
      {"btnHeroSmelt", EFuncType::SmeltHeroFrag, ENewTagType::SmeltHeroFrag, showHeroSmeltWnd},
      {"btnEquipSmelt", EFuncType::SmeltEquipMelt, ENewTagType::SmeltEquipMelt, showEuipSmeltWnd}};

  mxMoneyPanel money_{at("moneybar"), {EMoneyType::Diamond, EMoneyType::Gold}};
};

void showDecomposeList() { openWnd<qnDecomposeListWnd>(); }
