/*
 * Sends texts out for translation and shows source and result in one window, while a second window
 * picks the target language. Everything passes through the chat handler: a request leaves its kind
 * there, and the windows read kind, texts and language back. Mails take a longer way than chat
 * lines, because their line breaks have to be carried through the service as marks.
 */
#include "gamelogic/chat/translation.h"

#include "engine/scroll_view.h"
#include "engine/strings.h"
#include "gamebase/base_wnd.h"
#include "gamebase/markup.h"
#include "gamecore/player/self_role.h"
#include "gamecore/social/chat_handler.h"
#include "gamecore/social/chat_text.h"
#include "gamelogic/chat/screens.h"
#include "gamelogic/login/msg_login_server.h"

namespace {
// The translation service drops line breaks, but leaves this alone.
constexpr std::string_view kLineBreakMark = "[88]";

// The request carries only the text and the target language, so the kind is kept in the handler,
// where the language window finds it when it asks again.
void askTranslation(E_TRAN_TYPE kind, const std::string& text) {
  g_Self->kChatHandler->transType = kind;
  AS_Translate_Baidu_Req(text, g_Self->kChatHandler->defaultTransLan);
}

// Each piece gets a break behind it, which leaves one too many at the end: "a[88]b" becomes
// "a\nb\n", and the last character is then dropped.
std::string withLineBreaks(std::string_view marked) {
  std::string text;
  for (const std::string_view line : split(marked, kLineBreakMark)) (text += line) += '\n';
  text.pop_back();
  return text;
}
}  // namespace

void translateLine(std::string_view text) { askTranslation(E_TRAN_TYPE::CHAT, chatStringFilter(text)); }

// The mail is cached as it came, with its real line breaks, since the text sent out has marks in
// their place and would not do as the source column.
void translateMail(std::string_view text) {
  g_Self->kChatHandler->transMailCache = text;
  askTranslation(E_TRAN_TYPE::MAIL, replaceLineBreaks(removeColorString(text), kLineBreakMark));
}

class qnCommonTransWnd : public Wnd<qnCommonTransWnd> {
 public:
  static constexpr WndTraits traits{.layout = "common_trans", .keep = ERetainLevel::Lv2};

  qnCommonTransWnd() {
    closeOutside(at("panel"));
    button("btnLanguage", showTransSelWnd);
  }

  void refresh(int kind) {
    const mxChatHandler& chat = *g_Self->kChatHandler;
    const bool isMail = kind == E_TRAN_TYPE::MAIL;
    showColumn("source", isMail ? removeColorString(chat.transMailCache) : chat.preTransStr);
    showColumn("result", isMail ? withLineBreaks(chat.endTransStr) : chat.endTransStr);
  }

 private:
  // As high as its text, as far as there is room for two.
  void showColumn(std::string_view name, std::string text) {
    // A text 40 high still gets 70, and one 500 high gets 340 and is scrolled.
    constexpr float kLeast = 70, kMost = 340;
    auto& view = at<ScrollView>(name);
    view.at<Label>("lbText").setText(std::move(text));
    // The new text must be laid out before its height can be measured. The second settle applies
    // the changed height before the view scrolls to its start.
    settle();
    view.place().height = std::clamp(view.content().size.h, kLeast, kMost);
    view.place().changed();
    settle();
    view.scrollToStart();
  }
};

// Closed by its button, it asks for the last text again.
class qnTranSelWnd : public Wnd<qnTranSelWnd> {
 public:
  static constexpr WndTraits traits{.layout = "transtype", .keep = ERetainLevel::Lv2};

  qnTranSelWnd() {
    for (const TransLanguage& language : mxChatHandler::transList) {
      // The size is read before the chip is added, so the names run from "language1" in the order
      // of transList. The layout needs a button for each entry.
      Button& chip = *chips_.emplace_back(&at<Button>("language" + numText(int(chips_.size()) + 1)));
      chip.setTitle(language.str);
      chip.onTap([this, &language] {
        g_Self->kChatHandler->defaultTransLan = language.t_lan;
        refresh();
      });
    }
    // Tapping a chip only stores the language; the request goes out here, with the stored kind, so
    // a mail is asked for as a mail again.
    button("btnClose", [this] {
      const mxChatHandler& chat = *g_Self->kChatHandler;
      askTranslation(E_TRAN_TYPE(chat.transType), std::string(chat.preTransStr));
      hide();
    });
  }

  // Chip and language are matched by index alone, so chips_ must keep the order of transList.
  void refresh() {
    for (size_t i = 0; i < chips_.size(); ++i)
      chips_[i]->setSelected(mxChatHandler::transList[i].t_lan == g_Self->kChatHandler->defaultTransLan);
  }

 private:
  std::vector<Button*> chips_;
};

void showCommonTransWnd(int kind) { openWnd<qnCommonTransWnd>(kind); }
void showTransSelWnd() { openWnd<qnTranSelWnd>(); }
