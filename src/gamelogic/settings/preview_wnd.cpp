// Three pages on what the game holds, read one after the other.
#include "gamebase/base_wnd.h"
#include "gamebase/services.h"
#include "gamebase/text.h"
#include "gamelogic/common/web_link.h"
#include "gamelogic/settings/screens.h"

namespace {
// The two lines are text ids, turned into words only when the page is shown, so the table can be
// constexpr.
struct Page {
  const char* picture;
  int firstLine, secondLine;
};
// The order here is the order of reading, whatever the text ids say.
constexpr Page pages[] = {{"ui/image/qn_subject/preview_bg1.jpg", 11890, 11891},
                          {"ui/image/qn_subject/preview_bg2.jpg", 11888, 11889},
                          {"ui/image/qn_subject/preview_bg3.jpg", 11892, 11893}};
}  // namespace

class qnPreviewWnd : public Wnd<qnPreviewWnd> {
 public:
  static constexpr WndTraits traits{.layout = "preview", .keep = ERetainLevel::Lv1, .popIn = true};

  qnPreviewWnd() {
    button("btnKnow", [this] { onKnow(); });
    button("btnUrl", [] { LinkToURL(g_Services.previewUrl); }).visible = !g_Services.previewUrl.empty();
  }

  void refresh() {
    // Starting from zero and calling onKnow() draws the first page, so a reopened window begins
    // again.
    pagesRead_ = 0;
    onKnow();
  }

 private:
  void onKnow() {
    // pagesRead_ is also the index of the next page. Opening shows page 0, two taps show pages 1
    // and 2, and the third tap finds 3 of 3 read and closes.
    if (pagesRead_ == std::size(pages)) return hide();
    const Page& page = pages[pagesRead_++];
    at<Sprite>("spritePreview").swapPicture(page.picture);
    at<Label>("lbDesc1").setText(text(page.firstLine));
    at<Label>("lbDesc2").setText(text(page.secondLine));
  }

  size_t pagesRead_ = 0;
};

void showPreviewWnd() { openWnd<qnPreviewWnd>(); }
