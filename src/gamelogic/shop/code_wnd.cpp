// Where a gift code is typed.
#include "engine/edit_box.h"
#include "gamebase/base_wnd.h"
#include "gamebase/bubble.h"
#include "gamebase/player_text.h"
#include "gamebase/services.h"
#include "gamebase/text.h"
#include "gamelogic/combat/screens.h"
#include "gamelogic/messages/msg_comm.h"
#include "gamelogic/messages/send.h"
#include "gamelogic/shop/screens.h"

// Sends a typed gift code to the server. The button checks in order: an empty field gets a bubble,
// a developer code opens the combat test window, and only what is left is filtered and sent. An
// acknowledgement empties the field, unless isUnasked() holds.
class qnCodeWnd : public Wnd<qnCodeWnd> {
 public:
  static constexpr WndTraits traits{.layout = "code", .popIn = true};

  qnCodeWnd() {
    button("btnSure", [this] { onSure(); });
    whileShown({Event_Activity_Ack}, [this] {
      if (!isUnasked()) refresh();
    });
  }

  void refresh() { code_.setText(""); }

 private:
  void onSure() {
    if (code_.text().empty()) return g_Bubble.bubbleInfo(text(10790));
    if (g_Services.isDeveloperCode(code_.text())) return showCombatTestWnd();
    GS_Game_ActCode_Req(filter_spec_chars(code_.text()).text);
  }

  EditBox& code_ = at<EditBox>("edCode");
};

void showCodeWnd() { openWnd<qnCodeWnd>(); }
