// The chat: a tab for each channel, and the bar in which the player writes.
#include "engine/edit_box.h"
#include "engine/settings.h"
#include "gamebase/bubble.h"
#include "gamebase/player_text.h"
#include "gamebase/services.h"
#include "gamebase/tab_wnd.h"
#include "gamecore/guild/legion_handler.h"
#include "gamecore/player/function_unlock.h"
#include "gamecore/player/game_data.h"
#include "gamecore/player/self_role.h"
#include "gamecore/player/time_handler.h"
#include "gamecore/social/chat_handler.h"
#include "gamecore/social/chat_record.h"
#include "gamecore/social/chat_text.h"
#include "gamelogic/chat/chat_content.h"
#include "gamelogic/chat/chat_panel.h"
#include "gamelogic/chat/msg_chat.h"
#include "gamelogic/chat/private_panel.h"
#include "gamelogic/chat/screens.h"
#include "gamelogic/combat/screens.h"
#include "gamelogic/common/link_helper.h"
#include "gamelogic/login/login.h"

// Tabs have the numbers of their channels; that of the server's is never seen.
class qnChatWnd : public Wnd<qnChatWnd, mxTabWnd> {
 public:
  static constexpr WndTraits traits{.layout = "chat", .full = true};

  // Members with initialisers exist before this body runs, so `private_` can already hand over its
  // conversation. Each channel that a tab can show needs an entry in `panels_`, since panel()
  // dereferences what it finds there.
  qnChatWnd() {
    for (const int channel : {EChatType::EWorld, EChatType::EServer, EChatType::ELegion, EChatType::ESystem})
      panels_[channel] = &at("page" + numText(channel)).add(make<qnChatPanel>(channel, linesOf(channel)));
    panels_[EChatType::EPrivate] = &private_.conversation();
    initTab({"tab1", "tab2", "tab3", "tab4", "tab5"}, {"page1", "page2", "page3", "page4", "page5"}, 0);
    edText_.setMaxLength(CHAT_MAX_CHARACTERS);
    edText_.setPlaceholder(text(10709));
    edText_.setTypesOn(true);
    edText_.onDone([this] { onSend(); });
    button("btnSend", [this] { onSend(); });
    button("btnFace", [this] { showChatFaceWnd([this](const std::string& code) { sendMsg(code); }); });
    button("btnClose", [this] { onClose(); });
  }

  // Zero keeps the tab that the player left, and a window without a tab yet starts at the world
  // channel: with currTab() at 3, refresh(0) selects 3.
  void refresh(int channel) { selectTab(channel ? channel : currTab() ? currTab() : EChatType::EWorld); }

  // The partner is set before the tab is selected, because refreshObjPnl chooses between list and
  // conversation by him. The player himself doesn't become the partner.
  void showChatPrivate(const RoleBaseInfo& partner) {
    chat().addChatObjList(partner);
    if (partner.RoleId != g_Self->getPlayerId()) chat().curPrivateChatPlayerInfo = partner;
    selectTab(EChatType::EPrivate);
  }

  void onFrameUpdate(float) override { panel().slide(); }
  void onSecond() override {
    const int channel = currTab();
    const bool hasHistory = channel != EChatType::ESystem && channel != EChatType::EPrivate;
    // takePull stands first, so that a pull is used up even on a tab without history or when
    // nothing older is left, and doesn't wait there for a later second.
    if (panel().takePull() && hasHistory && !chat().isNoMoreData(channel)) reqChatData();
  }

 private:
  // With at most this many lines a tab asks for older ones as soon as it is shown: 8 lines do, 9
  // wait for a pull.
  static constexpr int kFewLines = 8;

  static mxChatHandler& chat() { return *g_Self->kChatHandler; }
  static const ChatLines& linesOf(int channel) { return chat().getChatDatasByType(channel); }
  qnChatPanel& panel() { return *panels_[currTab()]; }
  bool isPrivateTab() const { return currTab() == EChatType::EPrivate; }

  void onHide() override { chat().isPrivateChat = false; }

  // Inside a conversation the button only leads back to the list of partners: once the partner is
  // gone, doSelectTab clears isPrivateChat and shows the list.
  void onClose() {
    if (!chat().isPrivateChat) return hide();
    chat().curPrivateChatPlayerInfo.reset();
    doSelectTab();
  }

  // The branches settle isPrivateChat and the partner, which bar, title and marks then read, so
  // they must come first. Another tab drops the partner, so coming back to the private one shows
  // the list.
  void doSelectTab() override {
    if (isPrivateTab()) {
      private_.refreshObjPnl();
    } else {
      chat().curPrivateChatPlayerInfo.reset();
      chat().isPrivateChat = false;
      panel().refresh();
      if (currTab() != EChatType::ESystem && linesOf(currTab()).size() <= kFewLines) reqChatData();
    }
    at("bar").visible = isPrivateTab() ? chat().isPrivateChat : currTab() != EChatType::ESystem;
    setChatTile();
    refreshMarks();
  }

  void setChatTile() {
    at<Label>("lbTitle").setText(chat().isPrivateChat ? chat().curPrivateChatPlayerInfo->RoleName
                                                      : mxChatHandler::getChatTypeStr(currTab()));
  }

  void refreshMarks() {
    if (currTab() == EChatType::ELegion) chat().notifyChat_legion = false;
    tabButton(EChatType::ELegion).at("point").visible = chat().notifyChat_legion;
    tabButton(EChatType::EPrivate).at("point").visible = !chat().notifyChat_private.empty();
    empty_.visible = isPrivateTab() ? chat().getChatObjectList().empty() : linesOf(currTab()).size() == 0;
    empty_.at("lbNothingHint").visible = isOutsideGuild();
  }

  // ---- Lines that come ----

  void OnChatNtf(const ChatRecord& line) {
    // A hidden window takes no updates; doSelectTab brings panel and marks up to date when a tab
    // is selected.
    if (!isShow()) return;
    // A channel's panel reads the handler's own list and need only be told that it changed. The
    // private panel keeps a copy of the conversation and must be given the line. Lines of other
    // channels touch no more than title and marks.
    if (line.ChatType == currTab()) isPrivateTab() ? private_.addNewChatItem(line) : panel().onNewChatDataUpdate();
    setChatTile();
    refreshMarks();
  }

  void refreshChatData() {
    if (!isShow()) return;
    panel().onNewChatDataUpdate();
    refreshMarks();
  }

  bool isOutsideGuild() const { return currTab() == EChatType::ELegion && !g_Self->kLegionHandler->isJoinedLegion(); }

  // Outside a guild the answer would say that there is nothing older, also of the one that he joins later.
  void reqChatData() {
    if (isOutsideGuild()) return;
    CS_Chat_Data_Req(currTab(), chat().askBehind(currTab()));
  }

  // ---- Writing ----

  void onSend() {
    const std::string& typed = edText_.text();
    if (typed.empty()) return g_Bubble.bubbleInfo(text(10708));
    if (g_Services.isDeveloperCode(typed)) return showCombatTestWnd();
    sendMsg(repValidText(typed));
  }

  // Typed text and chosen faces both end here. If a check fails, the text stays in the box. The
  // player's own line is built here and given to the handler, so it appears without waiting for
  // the server.
  void sendMsg(const std::string& words) {
    const auto channel = EChatType(currTab());
    if (!chat().isPrivateChat && !chat().isCdEnd(channel)) return;
    if (channel == EChatType::ELegion && g_GameData->LegionInfo->LegionId <= 0) return g_Bubble.bubbleInfo(text(10710));
    ChatRecord line = textLine(channel, *g_GameData->RoleBaseInfo, words, serverTime());
    if (chat().isPrivateChat) line.TargetId = chat().curPrivateChatPlayerInfo->RoleId;
    CS_Chat_Send_Req(channel, words, line.TargetId);
    edText_.setText("");
    // The view goes to the newest line first: standing further up, it would not follow when the
    // handler announces the new one.
    panel().showNewest();
    chat().onNewChatNtf({line});
  }

  EditBox& edText_ = at<EditBox>("edText");
  Node& empty_ = at("empty");
  std::map<int, qnChatPanel*> panels_;
  qnChatPrivatePanel private_{at("page4"), [this] { doSelectTab(); }};
  // Declared last and so destroyed first: the callbacks are let go before the panels they use.
  const std::shared_ptr<void> observing_ =
      chat().observe({[this](const ChatRecord& line) { OnChatNtf(line); }, [this] { refreshChatData(); }});
};

class qnChatFaceWnd : public Wnd<qnChatFaceWnd> {
 public:
  static constexpr WndTraits traits{.layout = "chatface", .keep = ERetainLevel::Lv2};

  qnChatFaceWnd() {
    closeOutside(at("panel"));
    // The layout must hold a button for every number from 1 to kChatFaces.
    for (int face = 1; face <= kChatFaces; ++face)
      button("face" + numText(face),
             [this, face] {
               chosen_(faceCode(face));
               hide();
             })
          .at<Sprite>("picture")
          .swapPicture(chatFacePath(face));
  }
  void refresh(std::function<void(const std::string&)> chosen) { chosen_ = std::move(chosen); }

 private:
  std::function<void(const std::string&)> chosen_;
};

class qnChatRuleWnd : public Wnd<qnChatRuleWnd> {
 public:
  static constexpr WndTraits traits{.layout = "chatrule", .keep = ERetainLevel::Lv2, .popIn = true, .stays = true};

  qnChatRuleWnd() {
    button("btnOk", [this] {
      hide();
      execLink("chat");
    });
  }
};

void showChat(int channel) { openWnd<qnChatWnd>(channel); }
void showChatRuleWnd() { openWnd<qnChatRuleWnd>(); }
void showChatFaceWnd(std::function<void(const std::string&)> chosen) { openWnd<qnChatFaceWnd>(std::move(chosen)); }

bool showChatPrivate(const RoleBaseInfo& partner) {
  if (mxFunHelper.isLockAndTip(EFuncType::Chat)) return false;
  showWnd<qnChatWnd>().showChatPrivate(partner);
  return true;
}

// The flag is stored before the rules are shown, so they come up once even if the player never
// confirms them. Otherwise execLink opens the chat, and a channel other than 0 is selected
// afterwards; if the link fails, nothing more happens.
void onChat(int channel) {
  constexpr std::string_view CONFIG_KEY_FIRST_OPEN_CHAT = "first_open_chat";
  if (g_Login->channel == EChannelType::onestore && getConfigValue(CONFIG_KEY_FIRST_OPEN_CHAT).empty()) {
    setConfigValue(CONFIG_KEY_FIRST_OPEN_CHAT, "false");
    return showChatRuleWnd();
  }
  if (execLink("chat") && channel != 0) showChat(channel);
}
