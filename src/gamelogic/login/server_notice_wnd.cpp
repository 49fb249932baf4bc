// What the operators have to say: a list of titles, and a page for each.
#include "gamebase/base_wnd.h"
#include "gamebase/layout.h"
#include "gamebase/text.h"
#include "gamelogic/common/web_link.h"
#include "gamelogic/login/login.h"
#include "gamelogic/login/screens.h"

namespace {
constexpr int kRecommend = 1;
constexpr int kOpenedAtAll = 0;  // among the ids of the notices that were read

struct Notice {
  int Id{}, Status{};
  std::string SubTitle, Content, Link;
  FIELDS(Id, Status, SubTitle, Content, Link)
};

// Line ends come as they are, or written out with a backslash.
std::string withLineEnds(std::string content) {
  // The order matters. If the written-out "\\n" came before "\\r\\n", the "\\r" left behind would
  // turn into a second line break. Each search goes on from the place just replaced and cannot
  // loop, as a bare line feed begins none of these patterns.
  for (const std::string_view end : {"\\r\\n", "\\n", "\r\n", "\\r"})
    for (size_t at = 0; (at = content.find(end, at)) != content.npos;) content.replace(at, end.size(), "\n");
  return content;
}
}  // namespace

// One window with two views, the list and a page, of which showDetail shows just one. Reading a
// page marks its notice as read and renews the list behind it.
class qnServerNoticeWnd : public Wnd<qnServerNoticeWnd> {
 public:
  static constexpr WndTraits traits{.layout = "servernotic", .keep = ERetainLevel::Lv2, .popIn = true};

  qnServerNoticeWnd() {
    button("btnClose", [this] { onBackspace(); });
  }

  void refresh() {
    g_Login->setNoticeRead(kOpenedAtAll);
    auto notices = fromJson<std::vector<Notice>>(g_Login->noticeData);
    at("noNotice").visible = notices.empty();
    list_.fill(std::move(notices), [this](Button& cell, const Notice& notice) {
      const bool isNew = g_Login->isNoticeUnRead(notice.Id);
      cell.at<Label>("lbName").setText(notice.SubTitle);
      cell.at("new").visible = isNew;
      // The new mark goes first; a recommended notice turns hot only once it has been read.
      cell.at("hot").visible = !isNew && notice.Status == kRecommend;
      cell.onTap([this, notice] { onNoticeSel(notice); });
    });
    showDetail(false);
  }

  // Goes back one step: from a page to the list, and from the list out of the window. The close
  // button does the same.
  void onBackspace() override { detail_.visible ? showDetail(false) : hide(); }

 private:
  void showDetail(bool shown) {
    detail_.visible = shown;
    list_.visible = !shown;
  }

  // Taken by value, because refreshing the list can replace the tap handler whose copy was passed
  // in.
  void onNoticeSel(Notice notice) {
    g_Login->setNoticeRead(notice.Id);
    list_.refresh();
    detail_.at<Label>("lbName").setText(notice.SubTitle);
    detail_.at<Label>("lbContent").setText(withLineEnds(notice.Content));
    detail_.at<ScrollView>("scroll").scrollToStart();
    // Set again for each notice, so that the button opens the address of the page now shown.
    auto& link = button("btnLink", [address = notice.Link] { LinkToURL(address); });
    link.setTitle(">>" + text(11737) + "<<");
    link.visible = !notice.Link.empty();
    showDetail(true);
  }

  ListView& list_ = at<ListView>("listNotices");
  Node& detail_ = at("detail");
};

void showServerNotice() { openWnd<qnServerNoticeWnd>(); }
