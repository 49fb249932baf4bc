// A frame or a style has just been unlocked: the player may put it on at once. The server's answer closes the window.
#include "gamebase/base_wnd.h"
#include "gamecore/player/look_tables.h"
#include "gamelogic/messages/msg_comm.h"
#include "gamelogic/settings/screens.h"

class qnActiveWnd : public Wnd<qnActiveWnd> {
 public:
  static constexpr WndTraits traits{.layout = "active", .popIn = true};

  void refresh(int itemId, bool isStyle) {
    button("btnUse", [=] {
      if (isStyle) {
        if (const PlayerStyleRow* style = mxPlayerStyleTable.getRecordByProps(itemId)) GS_Reset_StyleId_Req(style->id);
      } else if (const HeadFrameRow* frame = mxHeadFrameTable.getRecordByProps(itemId)) {
        GS_Reset_HeadFrameId_Req(frame->id);
      }
    });
  }
};

void showActiveWnd(int itemId, bool isStyle) { openWnd<qnActiveWnd>(itemId, isStyle); }
