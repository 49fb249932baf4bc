// The invitation to the operators' survey.
#include "gamebase/base_wnd.h"
#include "gamebase/services.h"
#include "gamebase/text.h"
#include "gamelogic/common/screens.h"
#include "gamelogic/common/web_link.h"

class qnInvestigationWnd : public Wnd<qnInvestigationWnd> {
 public:
  static constexpr WndTraits traits{.layout = "investigation", .keep = ERetainLevel::Lv1, .popIn = true};

  qnInvestigationWnd() {
    at<Label>("lbDesc").setText(text(11870));
    // The address is read from g_Services at the tap, not when the window is built. The handler
    // doesn't hide the window, so it is still there when the player returns.
    button("btnUrl", [] { LinkToURL(g_Services.surveyUrl); }).setTitle(text(11871));
  }
};

void showInvestigationWnd() { openWnd<qnInvestigationWnd>(); }
