// The choice of the picture that stands behind the player's head, and behind his row in lists.
#include "engine/list_view.h"
#include "gamebase/base_wnd.h"
#include "gamebase/known_row.h"
#include "gamecore/goods/item_tables.h"
#include "gamecore/player/game_data.h"
#include "gamecore/player/look_tables.h"
#include "gamelogic/common/money_item.h"
#include "gamelogic/common/player_head.h"
#include "gamelogic/messages/msg_comm.h"
#include "gamelogic/settings/cosmetic.h"
#include "gamelogic/settings/screens.h"

class qnPlayerStyleWnd : public Wnd<qnPlayerStyleWnd> {
 public:
  static constexpr WndTraits traits{.layout = "playerstyle", .keep = ERetainLevel::Lv2, .full = true};

  qnPlayerStyleWnd() {
    // New base info may bring another worn style, so the window goes back to that one. The answer
    // to an activation stays on the style being looked at, which can then be put on.
    registerEvent(Event_Update_BaseInfo, [this] { refresh(); });
    registerEvent(Event_Bag_PlayerStyleActive_Ack, [this] { onStyleSel(styleId_); });
  }

  void refresh() { onStyleSel(g_GameData->RoleBaseInfo->StyleId); }

 private:
  void onStyleSel(int styleId) {
    // Only this copy gets the chosen style; the card previews it before anything is sent.
    RoleBaseInfo role = *g_GameData->RoleBaseInfo;
    role.StyleId = styleId_ = styleId;
    showPlayerCard(at("card"), role);
    if (const PlayerStyleRow* style = mxPlayerStyleTable.getRecord(styleId)) describe(*style);
    // The button appears for Unlocked and Activatable only: a worn style needs no step, and a
    // locked one allows none. Its title and point tell the two cases apart.
    const Cosmetic state = styleState(styleId);
    btnUse_.visible = state == Cosmetic::Unlocked || state == Cosmetic::Activatable;
    btnUse_.setTitle(text(state == Cosmetic::Activatable ? 10166 : 11459));
    btnUse_.at("point").visible = state == Cosmetic::Activatable;
    at<ListView>("list").fill(mxPlayerStyleTable.getList(), [this](Node& cell, int id) {
      const Cosmetic mark = styleState(id);
      cell.at<Sprite>("icon").swapPicture(knownRow(mxPlayerStyleTable.getRecord(id)).icon);
      // The cover lies over every style he cannot put on yet, including one whose item he already
      // holds.
      cell.at("cover").visible = mark == Cosmetic::Activatable || mark == Cosmetic::Locked;
      showLookMarks(cell, mark, id == styleId_).onTap([this, id] { onStyleSel(id); });
    });
  }

  // A style goes by the name of its item; everybody's has none.
  void describe(const PlayerStyleRow& style) {
    // Without an item row the name and description fall back to texts 11462 and 11463, but lbGet
    // comes from the style itself.
    const PropsRow* const item = mxPropsTable.getRecord(style.propsId);
    at<Label>("lbName").setText(item ? std::string(item->name) : text(11462));
    at<Label>("lbDesc").setText(item ? std::string(item->desc) : text(11463));
    at<Label>("lbGet").setText(style.getdesc);
  }

  void onUse() {
    // The state is asked for again at the tap, not taken from the title. An activatable style is
    // first unlocked through its item; wearing it takes a second tap.
    if (styleState(styleId_) != Cosmetic::Activatable) return GS_Reset_StyleId_Req(styleId_);
    if (const PlayerStyleRow* style = mxPlayerStyleTable.getRecord(styleId_))
      GS_Bag_PlayerStyleActive_Req(style->propsId);
  }

  Button& btnUse_ = button("btnUse", [this] { onUse(); });
  mxMoneyPanel money_{at("moneyBar"), {EMoneyType::Diamond, EMoneyType::Gold}};
  // Matches no choice yet; refresh() sets the real one when the window opens.
  int styleId_ = -1;
};

void showPlayerStyleWnd() { openWnd<qnPlayerStyleWnd>(); }
